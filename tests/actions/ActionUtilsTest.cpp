/*
 * Checks the helpers that measure, raise, fade and place nodes, on a layer with a ball at order 3
 * and a bush at order 7. load() gives the objects their nodes, so what the nodes should take from
 * the objects is set before it, and sizes and places of nodes after it.
 */
#include "ActionUtils.h"

#include "PlayingBook.h"
#include "TestFolders.h"
#include "Units.h"

namespace {

using stage::Point;
using stage::Rect;

struct ActionUtils : PlayingBook {
    QzObject& ball = addObject(layer, "ball", 3);
    QzObject& bush = addObject(layer, "bush", 7);
};

TEST_F(ActionUtils, measureWhatIsVisible) {
    load();
    const stage::Node& plane = *layer.getEngineNode();
    for (QzObject* object : {&ball, &bush}) object->getEngineNode()->setContentSize({100, 50});
    bush.getEngineNode()->setPosition(200, 100);
    // The bush reaches to 200 + 100 and 100 + 50; the middle is half of that. Hidden nodes do not
    // count.
    EXPECT_EQ(getLayerRect(plane), (Rect{0, 0, 300, 150}));
    EXPECT_EQ(calculateGroupOfObjectMiddlePosition({&ball, &bush}), (Point{150, 75}));
    bush.getEngineNode()->setVisible(false);
    EXPECT_EQ(getLayerRect(plane), (Rect{0, 0, 100, 50}));
    ball.getEngineNode()->setVisible(false);
    EXPECT_EQ(getLayerRect(plane), Rect{});
}

TEST_F(ActionUtils, raiseAndFadeObjects) {
    ball.opacity.setInt(128);
    load();
    pumpUpTransformableZOrder(ball);
    // One above the bush at 7.
    EXPECT_EQ(ball.getEngineNode()->zOrder(), 8);
    EXPECT_EQ(ids(layer), "bush ball ");
    for (const bool in : {false, true}) {
        fadeInOutLayerByName(getScene(), "grass", in, 0.5f);
        seconds(1);
        // Fading in ends at the object's own opacity, not at 255.
        EXPECT_EQ(ball.getEngineNode()->opacity(), in ? 128 : 0);
        EXPECT_EQ(bush.getEngineNode()->opacity(), in ? 255 : 0);
    }
}

TEST_F(ActionUtils, startTheBookWithoutACurtain) {
    const TestFolders empty;
    changeResolutionAndStartBook([this] { note("size"); }, [this] { note("book"); });
    EXPECT_EQ(notes(), "0 size, 0 book");
}

TEST_F(ActionUtils, keepAZoomedLayerOnTheWindow) {
    load();
    stage::Node& plane = *layer.getEngineNode();
    plane.setContentSize({1024, 768});
    plane.setScale(2);
    float cut = 0;
    // Doubling about the middle leaves 512 to spare sideways and 384 upwards, so 600 is cut and
    // -100 stays.
    EXPECT_EQ(calculatePos(layer, plane, {600, -100}, cut), (Point{512, -100}));
    EXPECT_TRUE(pointInPolygon({0.5, 0.5}, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}));
    EXPECT_FALSE(pointInPolygon({1.5, 0.5}, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}));
    EXPECT_FALSE(pointInPolygon({0, 0}, {}));
}

}  // namespace
