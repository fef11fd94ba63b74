/*
 * Checks the node tree: the order of children, moves between parents, clean-up, transforms,
 * opacity and components. Most tests build a small tree, change it and read it back at once,
 * because order and transforms must be right without waiting for a frame. Those about actions,
 * timers and components run frames and read notes(), where the number before a note is its frame
 * since the last reading.
 */
#include "Node.h"

#include <gmock/gmock.h>

#include <cmath>

#include "Actions.h"
#include "Director.h"
#include "Run.h"
#include "Scheduler.h"

using namespace stage;
using testing::ElementsAre;

namespace {

struct Nodes : Run {
    Node* make(int tag, int z = 0) {
        Node* node = Node::create();
        node->setTag(tag);
        node->setZOrder(z);
        return node;
    }
    static std::vector<int> tags(const Node* parent) {
        std::vector<int> result;
        for (const auto& child : parent->children()) result.push_back(child->tag());
        return result;
    }
};

TEST_F(Nodes, childrenStandInDrawingOrderAtAnyTime) {
    Node* parent = add(Node::create());
    for (const auto& [tag, z] : std::vector<std::pair<int, int>>{{1, 0}, {2, -5}, {3, 7}, {4, 0}})
        parent->addChild(make(tag, z));
    // Sorted by z, and by order of adding where z is equal: 1 and 4 both have 0, so 1 comes first.
    EXPECT_THAT(tags(parent), ElementsAre(2, 1, 4, 3));
    // The z stays 0, but reordering puts node 1 behind its equals, giving 2, 4, 1, 3. Node 2 then
    // goes after 3, which also has 7.
    parent->reorderChild(parent->childByTag(1), 0);
    parent->childByTag(2)->setZOrder(7);
    EXPECT_THAT(tags(parent), ElementsAre(4, 1, 3, 2));
    // The index decides here, not the z: node 5 was made with 9 and still stands second, and the
    // highest z below remains 7. An index past the end, such as 99, means the last place.
    parent->insertChildAt(1, make(5, 9));
    parent->insertChildAt(99, make(6));
    EXPECT_THAT(tags(parent), ElementsAre(4, 5, 1, 3, 2, 6));
    EXPECT_EQ(parent->highestChildZ(), 7);
    // The arguments are z and tag, so the node made with tag 7 now has 4. There are two nodes with
    // tag 4 for the removal below, which takes the first.
    parent->addChild(make(7), 1, 4);
    EXPECT_THAT(tags(parent), ElementsAre(4, 5, 1, 4, 3, 2, 6));
    parent->removeChildByTag(4);
    EXPECT_THAT(tags(parent), ElementsAre(5, 1, 4, 3, 2, 6)) << "one at a time";
}

TEST_F(Nodes, aRemovedNodeCanBeAddedElsewhereInTheSameFrame) {
    Node* from = add(Node::create());
    Node* to = add(Node::create());
    Node* moving = make(1);
    from->addChild(moving);
    moving->run(Sequence::create(Delay::create(0.1), Call::create([this] { note("still running"); })));
    frames(2);
    // Passing false skips the clean-up, so the running sequence moves along with the node.
    moving->removeFromParent(false);
    to->addChild(moving);
    frames(2);
    // Not removed first: addChild itself must take the node away from its old parent.
    from->addChild(moving);
    EXPECT_TRUE(to->children().empty());
    frames(5);
    // The delay of 0.1 seconds ran on through both moves instead of beginning again.
    EXPECT_EQ(notes(), "7 still running");

    // A node may not become its own child nor its parent's parent, which would close the tree into
    // a ring. These calls and the one with null must change nothing.
    moving->addChild(moving);
    from->addChild(nullptr);
    moving->addChild(from);
    EXPECT_EQ(moving->parent(), from);
}

TEST_F(Nodes, cleanUpEndsWhatTheSubtreeRunsAndItWorksWhenAddedAnew) {
    // The Ptr keeps the canvas alive while it has no parent.
    const Ptr<Node> canvas = add(Node::create());
    Node* brush = make(1);
    canvas->addChild(brush);
    const auto work = [&] {
        brush->run(RepeatForever::create(Call::create([this] { note("action"); })));
        Director::get().scheduler().schedule(brush, "timer", [this](float) { note("timer"); }, {});
    };
    work();
    canvas->removeFromParent(false);
    frame();
    EXPECT_EQ(notes(), "1 timer") << "timers ignore the stage";
    add(canvas.get());
    frame();
    EXPECT_EQ(notes(), "1 timer, 1 action");
    // Removal with clean-up ends the action and the timer, although both belong to the child brush
    // and not to the canvas itself.
    canvas->removeFromParent();
    add(canvas.get());
    frame();
    EXPECT_EQ(notes(), "");
    work();
    frame();
    EXPECT_EQ(notes(), "1 timer, 1 action");
}

struct Place {
    const char* what;
    std::function<void(Node&)> set;
    Point corner, farCorner;  // of its own rectangle, in the parent's space
};

TEST_F(Nodes, transformsAreRightAtOnce) {
    // The node is 4 by 2 at (10, 20). Turned by 90 degrees, its far corner (4, 2) goes to (2, -4),
    // thus (12, 16). With scale (2, 1) and -90 degrees it is first (8, 2), then (-2, 8), thus (8,
    // 28); turning first would give (6, 24).
    const Place places[] = {
        {"by its corner", [](Node&) {}, {10, 20}, {14, 22}},
        {"by its anchor",
         [](Node& n) {
             // The anchor lies at (2, 2) in the node and stands on (10, 20), so the corner is at
             // (8, 18).
             n.setAnchor({0.5f, 1});
         },
         {8, 18},
         {12, 20}},
        {"the anchor as a pivot only",
         [](Node& n) {
             // The position is now that of the unscaled corner, and the anchor is just the fixed
             // point (12, 21). Three times the half size is (6, 3), which gives (6, 18) to (18,
             // 24).
             n.setAnchor({0.5f, 0.5f}), n.setIgnoreAnchor(true), n.setScale(3);
         },
         {6, 18},
         {18, 24}},
        {"turned clockwise", [](Node& n) { n.setRotation(90); }, {10, 20}, {12, 16}},
        {"mirrored and stretched", [](Node& n) { n.setScaleX(-1), n.setScaleY(2); }, {10, 20}, {6, 24}},
        {"turned after scaling", [](Node& n) { n.setScale(2, 1), n.setRotation(-90); }, {10, 20}, {8, 28}},
    };
    for (const Place& place : places) {
        SCOPED_TRACE(place.what);
        Node* node = Node::create();  // without a parent
        node->setContentSize({4, 2});
        node->setPosition(10, 20);
        place.set(*node);
        const Point corner = node->toWorld({0, 0}), far = node->toWorld({4, 2}), back = node->toNode(far);
        EXPECT_NEAR(corner.distance(place.corner), 0, 1e-4);
        EXPECT_NEAR(far.distance(place.farCorner), 0, 1e-4);
        EXPECT_NEAR(back.distance({4, 2}), 0, 1e-4);
        // Mirroring and turning can swap the corners: the mirrored node has its own corner at x =
        // 10 and the far one at 6, so the greater must be sought.
        EXPECT_NEAR(node->boundingBox().maxX(), std::max(corner.x, far.x), 1e-4);
        EXPECT_NEAR(node->boundingBox().minY(), std::min(corner.y, far.y), 1e-4);
    }
}

// Boards grow from a scale of 0, and are touched meanwhile.
TEST_F(Nodes, whatHasNoSizeIsNotHitAndOddNumbersAreRefused) {
    Node* parent = add(Node::create());
    Node* node = make(1);
    parent->addChild(node);
    node->setContentSize({100, 100});
    parent->setScale(0);
    // A scale of 0 has no inverse, so toNode must answer with a point outside any real rectangle
    // rather than one that counts as a hit.
    EXPECT_FALSE((Rect{0, 0, 100, 100}).contains(node->toNode({0, 0})));

    node->setPosition(3, 4);
    // One bad coordinate refuses the whole point: y stays 4 and does not become 5. Each of the
    // four refused calls leaves one line in the log.
    node->setPosition(NAN, 5);
    node->setScale(INFINITY);
    node->setRotation(NAN);
    node->setContentSize({NAN, 1});
    EXPECT_EQ(node->position(), (Point{3, 4}));
    EXPECT_EQ(node->scale(), 1);
    EXPECT_EQ(node->rotation(), 0);
    EXPECT_EQ(node->contentSize(), (Size{100, 100}));
    EXPECT_EQ(journal("log").size(), 4u);
}

TEST_F(Nodes, opacityPassesOnOnlyWhereItCascades) {
    Node* page = add(Node::create());
    Node* box = Node::create();
    Node* toy = Node::create();
    page->addChild(box), box->addChild(toy);
    page->setOpacity(128), box->setOpacity(128), toy->setOpacity(200);
    EXPECT_EQ(toy->shownOpacity(), 200);
    box->setCascadeOpacity(true);
    // 200 * 128 / 255 is about 100. The page's 128 does not count until the page cascades too,
    // which halves it again to 50.
    EXPECT_EQ(toy->shownOpacity(), 100);
    page->setCascadeOpacity(true);
    EXPECT_EQ(toy->shownOpacity(), 50);

    box->setVisible(false);
    EXPECT_TRUE(toy->visible());
    EXPECT_FALSE(toy->shown());
}

TEST_F(Nodes, componentsAreUpdatedOnTheStage) {
    struct Behaviour : Component {
        Run* run;
        explicit Behaviour(Run* r) : Component("behaviour"), run(r) {}
        void update(float) override {
            run->note("update");
            // The component removes itself during its own update, so the caller has to keep it
            // alive until update returns.
            owner()->removeComponent("behaviour");
        }
    };
    const Ptr<Node> node = Node::create();
    node->addComponent(new Behaviour(this));
    // Gives up the reference that came with new, which leaves the component to the node alone.
    node->component("behaviour")->release();
    frame();
    add(node.get());
    frames(3);
    // Frame 1 passed off the stage without an update. Frame 2 brought the single one, since the
    // component was gone afterwards.
    EXPECT_EQ(notes(), "2 update");
    EXPECT_EQ(node->component("behaviour"), nullptr);
}

}  // namespace
