/*
 * Checks the helpers that turn percentages into places on the screen, draw random numbers and
 * reorder the children of a node.
 */
#include "GameHelpers.h"

#include "Director.h"
#include "Run.h"
#include "View.h"

using namespace stage;

namespace {

struct GameHelpers : Run {};

TEST_F(GameHelpers, percentagesFollowTheWindowAndWhatItShows) {
    EXPECT_EQ(percentageToLocation({-25, 125}), (Point{-256, 960}));
    EXPECT_EQ(xPercToAbsoluteScreenPoint(100), 1024);
    EXPECT_EQ(xScaleToAbsoluteScreenScale(1), 1);
    View& view = Director::get().view();
    view.setFrameSize({512, 768});
    view.setDesignResolution(1024, 768, View::Policy::noBorder);
    // The window is half as wide as the design but as high, and noBorder fills it at scale 1. So
    // 512 of the 1024 units are seen, from 256 to 768.
    EXPECT_EQ(xPercToAbsoluteScreenPoint(0), 256);
    EXPECT_EQ(xPercToAbsoluteScreenPoint(100), 768);
    EXPECT_EQ(xScaleToAbsoluteScreenScale(1), 0.5f);
}

TEST_F(GameHelpers, randomWholeNumbersReachAllButTheUpperBound) {
    int seen = 0;
    for (int i = 0; i < 200; ++i) seen |= 1 << getRandomIntInRange(5, 2);
    // The bounds may come in either order. Bits 2, 3 and 4 are set, and 5 is left out.
    EXPECT_EQ(seen, 0b11100);
    EXPECT_EQ(getRandomIntInRange(3, 3), 3);
}

TEST_F(GameHelpers, nodesComeToTheFrontAndGoToTheBack) {
    Node* nodes[4];
    const int z[] = {0, 0, 0, 3};
    for (int i = 0; i < 4; ++i) {
        nodes[i] = Node::create();
        nodes[i]->setTag(i);
        scene->addChild(nodes[i], z[i]);
    }
    const auto order = [this] {
        std::string result;
        for (const auto& child : scene->children()) result += std::to_string(child->tag());
        return result;
    };
    bringNodeToBack(nodes[2]);
    EXPECT_EQ(order(), "2013");
    bringNodeToFront(nodes[0]);
    EXPECT_EQ(order(), "2130");
    bringNodeToBack(nodes[3]);
    EXPECT_EQ(order(), "3210");
    // Going behind nodes of order 0 costs the node its own order of 3.
    EXPECT_EQ(nodes[3]->zOrder(), 0);
}

}  // namespace
