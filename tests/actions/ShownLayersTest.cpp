/*
 * Checks the helpers that measure, raise, fade, stack and pan layers and that draw them into
 * textures. The ActionUtils tests first load a page with two objects on one layer, because the
 * nodes they change exist only from then on. Mails overrides two hooks of the page to watch how a
 * mail is sent by a passing object. DrawnLayers works without a book and counts pixels on a small
 * canvas.
 */
#include "NodeAreas.h"
#include "QzTransformableObject.h"
#include "ResolutionChange.h"
#include "ShownLayers.h"

#include "CaptureStructs.h"
#include "ColorLayer.h"
#include "Configured.h"
#include "Drawn.h"
#include "Mail.h"
#include "PlayingBook.h"
#include "RenderTexture.h"
#include "Units.h"

namespace {

using stage::Point;
using stage::Rect;

struct ActionUtils : PlayingBook {
    // The numbers are z-orders: the ball starts below the bush.
    QzObject& ball = addObject(layer, "ball", 3);
    QzObject& bush = addObject(layer, "bush", 7);
};

TEST_F(ActionUtils, measureWhatIsVisible) {
    load();
    const stage::Node& plane = *layer.getEngineNode();
    for (QzObject* object : {&ball, &bush}) object->getEngineNode()->setContentSize({100, 50});
    bush.getEngineNode()->setPosition(200, 100);
    // The ball covers 0 to 100 by 0 to 50 and the bush 200 to 300 by 100 to 150, so both together
    // span 300 x 150 with the middle at (150, 75). Invisible nodes don't count, and with none left
    // the rectangle is empty.
    EXPECT_EQ(getLayerRect(plane), (Rect{0, 0, 300, 150}));
    EXPECT_EQ(calculateGroupOfObjectMiddlePosition({&ball, &bush}), (Point{150, 75}));
    bush.getEngineNode()->setVisible(false);
    EXPECT_EQ(getLayerRect(plane), (Rect{0, 0, 100, 50}));
    ball.getEngineNode()->setVisible(false);
    EXPECT_EQ(getLayerRect(plane), Rect{});
}

TEST_F(ActionUtils, raiseAndFadeObjects) {
    // Fading in must end at the object's own opacity and not at 255, so one object gets a
    // different value.
    ball.opacity.setInt(128);
    load();
    pumpUpTransformableZOrder(ball);
    // One above the highest on the layer, which is the bush with 7.
    EXPECT_EQ(ball.getEngineNode()->zOrder(), 8);
    EXPECT_EQ(ids(layer), "bush ball ");
    // Out first and then in, as the second round has to bring back what the first took away. The
    // second of waiting covers the half second of the fade.
    for (const bool in : {false, true}) {
        fadeInOutLayerByName(getScene(), "grass", in, 0.5f);
        seconds(1);
        EXPECT_EQ(ball.getEngineNode()->opacity(), in ? 128 : 0);
        EXPECT_EQ(bush.getEngineNode()->opacity(), in ? 255 : 0);
    }
}

TEST_F(ActionUtils, stackLayersBesideOthers) {
    QzLayer& sky = addLayer(getScene()->m_layers, "sky");
    load();
    layer.getEngineNode()->setZOrder(10);
    for (const bool before : {true, false}) {
        // A part of the name is enough to find the layer that is called "grass" above. Before it
        // means one z-order lower, 10 - 1 = 9, and after it one higher.
        loadLayerBeforeAfterLayer(getScene(), "sky", "gras", before);
        EXPECT_EQ(sky.getEngineNode()->zOrder(), before ? 9 : 11);
    }
    // The name "sky" has an s too, but the older layer is found. An empty name finds nothing.
    EXPECT_EQ(getIteractiveLayer(getScene(), "s"), layer.getEngineNode());
    EXPECT_EQ(getIteractiveLayer(getScene(), ""), nullptr);
}

struct Mails : ActionUtils, Configured {
    Mails() { allow("yes"); }
    void allow(const std::string& whether) { configure(R"({"sendMailEnabled": ")" + whether + "\"}"); }
    void playActionGroup(QzLayer* on, QzObject* object, QzActionsGroup* mail, float delay,
                         bool fromPreviousStart, stage::Action* extra) override {
        // The cast to a reference throws if the group's first action isn't a mail. After the note
        // the call goes on to the base, so that the mail is really sent.
        const auto& data = dynamic_cast<QzActionSendMail&>(*mail->sequences[0]->actions[0]);
        note(data.recepient.getString() + " " + data.subject.getString());
        ActionUtils::playActionGroup(on, object, mail, delay, fromPreviousStart, extra);
    }
    // Takes the object out of the page's data, so that the test can see by the ids that it has
    // gone.
    void removeSprite(QzLayer* from, QzObject* object) override { from->remove(*object); }
};

TEST_F(Mails, areSentByAnObjectThatGoesAgain) {
    load();
    sendMail("pip@example.com", "Hello");
    // The sender is a third object on the layer, and one frame later it has gone.
    EXPECT_EQ(layer.m_childObjects.size(), 3);
    frame();
    EXPECT_EQ(notes(), "0 pip@example.com Hello");
    EXPECT_EQ(ids(layer), "ball bush ");

    // Only the exact word "yes" switches mails on. Now nothing is played, and the journal still
    // holds a single message.
    allow("Yes");
    sendMail("pip@example.com", "Hello");
    EXPECT_EQ(notes(), "");
    EXPECT_EQ(journal("message").size(), 1);
}

TEST_F(ActionUtils, keepAZoomedLayerOnTheWindow) {
    load();
    stage::Node& plane = *layer.getEngineNode();
    plane.setContentSize({1024, 768});
    plane.setScale(2);
    float cut = 0;
    // At scale 2 the layer grows from its middle and sticks out of the window by 512 at the sides
    // and 384 above and below. So 600 is cut to 512, while -100 may stay.
    EXPECT_EQ(calculatePos(layer, plane, {600, -100}, cut), (Point{512, -100}));
    // This leaves 50 points on each side of a picture whose middle lies to the right and above.
    plane.setIgnoreAnchor(true);
    plane.setAnchor({0.5f, 0.5f});
    // Doubled, 562 x 434 becomes 1124 x 868, which is 100 more than the window in both directions.
    // So x may run only from -562 to -462 and y from -434 to -334.
    layer.panBoundingBox.setRect({75, 75, 562, 434});
    EXPECT_EQ(calculatePos(layer, plane, {0, 0}, cut), (Point{-462, -334}));
    EXPECT_EQ(calculatePos(layer, plane, {-900, -900}, cut), (Point{-562, -434}));
    EXPECT_TRUE(pointInPolygon({0.5, 0.5}, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}));
    EXPECT_FALSE(pointInPolygon({1.5, 0.5}, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}));
    // A polygon without corners contains nothing.
    EXPECT_FALSE(pointInPolygon({0, 0}, {}));
}

struct DrawnLayers : Drawn {};

TEST_F(DrawnLayers, comeIntoThePictureByTheirCorner) {
    auto* plane = add(stage::Layer::create());
    auto* dot = stage::ColorLayer::create({255, 0, 0, 255}, 4, 4);
    dot->setPosition(20, 10);
    plane->addChild(dot);
    plane->setPosition(3, 5);
    plane->setScale(2);
    auto* canvas = stage::RenderTexture::create(8, 8);
    // Returns how many of the 64 pixels are red. The call with a null layer must draw nothing and
    // change nothing.
    const auto reds = [&](bool unscaled, std::optional<Point> corner) {
        canvas->begin(0, 0, 0, 0);
        visitLayerOnTexture(plane, unscaled, corner);
        visitLayerOnTexture(nullptr, unscaled, corner);
        canvas->end();
        int count = 0;
        const stage::Image image = canvas->newImage();
        for (int y = 0; y < 8; ++y)
            for (int x = 0; x < 8; ++x) count += image.pixel(x, y).r == 255;
        return count;
    };
    // The given corner of the layer lands in the canvas's corner. Without its scale the dot covers
    // 4 x 4 = 16 pixels there; with the corner 2 further right, half of it is cut off. Without a
    // corner the dot lies beyond the 8 x 8 canvas.
    EXPECT_EQ(reds(true, Point{20, 10}), 16);
    EXPECT_EQ(reds(true, Point{22, 10}), 8);
    EXPECT_EQ(reds(true, {}), 0);
    // Drawing moves and scales the layer only for the moment; afterwards both values must be as
    // before.
    EXPECT_EQ(plane->position(), (Point{3, 5}));
    EXPECT_EQ(plane->scale(), 2);
}

}  // namespace
