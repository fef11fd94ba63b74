/*
 * Reads scene files into nodes and plays the timelines in them, first through the reader and its
 * animation manager, then through book objects. A reader builds the nodes, hands them to whoever
 * declared outlets for them, and keeps the manager that runs the timelines on the root. Much of
 * the checking is done by time: after a number of frames or seconds, positions, scales and picture
 * heights must match the keys in the file.
 */
#include <gmock/gmock.h>

#include "CVarsContainer.h"
#include "EnginePage.h"
#include "GroupBuilder.h"
#include "ImageStructs.h"
#include "Journal.h"
#include "QzObjectStructAnimation.h"
#include "RegistrationManager.h"
#include "WUSprite.h"
#include "ZvbSimpleReader.h"

using stage::Node;

namespace {

struct Animations : EnginePage {
    Animations() : EnginePage(200, 200) {
        picture("ball.png", 20, 20, {255, 0, 0, 255});
        picture("tree.png", 20, 40, {0, 160, 0, 255});
        // The ball is written first but has z 2, so tests find it as the last child and the tree
        // as the first. roll moves the ball by 80 in a second and changes its height from 20 to 40
        // halfway; grow names the same ball by its outlet, m_ball.
        folders.write("content/meadow.zvbi", R"(
            <zvbi>
              <node class="Meadow" size="100,50" outlet="m_meadow">
                <sprite name="ball" outlet="m_ball" image="ball.png" pos="10,10" z="2">
                  <prop name="$points" type="int" value="3"/>
                </sprite>
                <sprite class="WUSprite" name="tree" image="tree.png" pos="50,10" scale="0.5"/>
                <menu><item handler="go" normal="ball.png" pos="30,30"/></menu>
              </node>
              <timeline name="roll" length="1">
                <track node="ball" property="pos" keys="0:10,10 1:90,10"/>
                <track node="ball" property="image" keys="0:ball.png 0.5:tree.png"/>
              </timeline>
              <timeline name="grow" length="0.5">
                <track node="m_ball" property="pos" keys="0:0,40"/>
                <track node="tree" property="scale" keys="0:1 0.5:2,3"/>
              </timeline>
            </zvbi>)");
    }
};

// Binds its own members; its owner gets the rest.
struct Meadow : Node, WUX::ZvbObject {
    static Meadow* create() { return stage::createPooled<Meadow>(); }
    Meadow() { addOutlet("m_ball", &ball); }
    stage::Sprite* ball = nullptr;
};
// Asks for m_ball as well, which Meadow takes first, and wants m_meadow as a sprite, which a
// Meadow isn't; both pointers must stay null.
struct Owner : WUX::ZvbObject {
    Owner() {
        addOutlet("m_ball", &ball);
        addOutlet("m_meadow", &meadow);
        addMenuHandler("go", this, &Owner::go);
    }
    void go(stage::MenuItem*) { ++pressed; }
    Node* ball = nullptr;
    stage::Sprite* meadow = nullptr;
    int pressed = 0;
};

TEST_F(Animations, sceneFilesGiveNodesToThoseWhoWantThem) {
    const auto classes = stage::make<WUX::NodeLoaderLibrary>();
    classes->registerClass<Meadow>("Meadow");
    Owner owner;
    WUX::ZvbSimpleReader reader(classes.get());
    auto* meadow = dynamic_cast<Meadow*>(reader.readNodeWithOwner("meadow", &owner));
    ASSERT_NE(meadow, nullptr);
    ASSERT_NE(meadow->ball, nullptr);
    EXPECT_EQ(meadow->ball, meadow->children().back().get());
    EXPECT_EQ(owner.ball, nullptr);
    EXPECT_EQ(owner.meadow, nullptr);  // it is no sprite
    Run::add(meadow);
    tap(30, 30);
    frame();
    EXPECT_EQ(owner.pressed, 1);

    // Nodes nested 100000 deep and never closed must give null, not exhaust the stack.
    std::string deep = "<zvbi>";
    for (int i = 0; i < 100000; ++i) deep += "<node>";
    folders.write("content/deep.zvbi", deep);
    EXPECT_EQ(reader.readNode("deep"), nullptr);
    EXPECT_EQ(reader.readNode("nowhere"), nullptr);
}

TEST_F(Animations, mistakesAreToldWithTheirPlace) {
    folders.write("content/wrong.zvbi", R"(<zvbi><node name="root">
        <sprit pos="here" colour="1,2,3"/></node>
        <timeline name="go" length="1"><track node="roof" property="pos" keys="0:1,1"/></timeline></zvbi>)");
    stage::Journal::clear();
    // Mistakes don't keep the rest from being read: a root still comes back.
    ASSERT_NE(WUX::ZvbSimpleReader().readNode("wrong.zvbi"), nullptr);
    std::string told;
    for (const stage::Journal::Entry& entry : stage::Journal::entries("log")) told += entry.line() + "\n";
    for (const char* mistake : {"line 2: nobody knows colour", "line 2: there is no sprit",
                                "line 2: pos can't be here", "line 3: there is no pos of roof"})
        EXPECT_NE(told.find(std::string("wrong.zvbi, ") + mistake), told.npos) << mistake << "\n" << told;
}

TEST_F(Animations, timelinesRunSideBySide) {
    WUX::ZvbSimpleReader reader;
    Node* root = Run::add(reader.readNode("meadow"));
    WUX::WUZVBAnimationManager& timelines = *reader.getAnimationManager();
    struct : WUX::ZvbAnimationDelegate {
        std::string ended;
        void completedAnimationSequenceNamed(WUX::WUZVBAnimationManager&, const std::string& name) override {
            ended += name + " ";
        }
    } delegate;
    timelines.setDelegate(&delegate);
    const auto& ball = dynamic_cast<stage::Sprite&>(*root->children().back());
    timelines.runAnimations("roll");
    // There is no such timeline. It counts as ended, but the delegate hears of it in a later
    // frame, not within this call.
    timelines.runAnimations("flood");
    EXPECT_EQ(delegate.ended, "");
    frames(16);
    EXPECT_EQ(delegate.ended, "flood ");
    // A quarter of a second into roll: 10 + 80 * 0.25 = 30. Sixteen frames make fifteen steps of a
    // sixtieth, as the first one only starts the timeline.
    EXPECT_NEAR(ball.position().x, 30, 0.1f);
    timelines.runAnimations("grow");  // the later one wins
    frames(16);
    EXPECT_EQ(ball.position(), (stage::Point{0, 40}));
    // roll has passed its half second and still changes the picture to the tree, 40 high; grow has
    // taken over the position alone.
    EXPECT_EQ(ball.contentSize().height, 40);
    seconds(1);
    EXPECT_EQ(delegate.ended, "flood grow roll ");
    // grow ended first, so the position belongs to roll again and rests on its last key.
    EXPECT_EQ(ball.position(), (stage::Point{90, 10}));
    EXPECT_EQ(ball.contentSize().height, 40);
    timelines.resetAnimations("roll", false);
    EXPECT_EQ(ball.position(), (stage::Point{10, 10}));
    EXPECT_EQ(ball.contentSize().height, 20);
    timelines.runAnimations("roll");
    timelines.runAnimations("grow", true);  // alone
    seconds(2);
    // The second roll was cut off by grow, and a timeline that is cut off isn't reported as ended.
    EXPECT_EQ(delegate.ended, "flood grow roll grow ");
}

TEST_F(Animations, timelinesFollowEachOther) {
    WUX::ZvbSimpleReader reader;
    Node* root = Run::add(reader.readNode("meadow"));
    WUX::WUZVBAnimationManager& timelines = *reader.getAnimationManager();
    const Node &ball = *root->children().back(), &tree = *root->children().front();
    timelines.runAnimations("grow");
    seconds(1);
    EXPECT_EQ(ball.position(), (stage::Point{0, 40}));
    EXPECT_EQ(tree.scaleY(), 3);
    timelines.runAnimations("roll", 0.5, true);  // glides to its beginning
    // roll has no track for the tree, which jumps back to its scale in the file at once, while the
    // ball glides.
    EXPECT_EQ(tree.scaleY(), 0.5f);
    frames(16);
    // Half of the glide from 0,40 to 10,10.
    EXPECT_EQ(ball.position(), (stage::Point{5, 25}));
    root->pause();
    seconds(1);
    root->resume();
    frames(30);
    // The paused second doesn't count. Thirty frames are half a second: the first quarter ends the
    // glide and the second brings roll to 10 + 80 * 0.25 = 30.
    EXPECT_NEAR(ball.position().x, 30, 0.1f);
}

// Games take a part out of what they read, and show that elsewhere.
TEST_F(Animations, timelinesGoWithTheirRoot) {
    WUX::ZvbSimpleReader reader;
    const stage::Ptr<Node> root = reader.readNode("meadow");
    const stage::Ptr<WUX::WUZVBAnimationManager> timelines = reader.getAnimationManager();
    const stage::Ptr<Node> tree = root->children().front();
    // The tree becomes the root, so timelines wait until it is shown, and the track for the ball
    // finds nothing to move.
    timelines->setRootNode(tree.get());
    timelines->runAnimations("grow");
    seconds(1);
    EXPECT_EQ(tree->scaleY(), 0.5f);
    Run::add(tree.get());
    seconds(1);
    EXPECT_EQ(tree->scaleY(), 3);
    EXPECT_EQ(root->children().back()->position(), (stage::Point{10, 10}));
}

TEST_F(Animations, spritesHearNotificationsWhileTheyAreShown) {
    auto& center = WUX::NotificationCenter::sharedNotificationCenter();
    const stage::Ptr<WUX::WUSprite> sprite = WUX::WUSprite::create();
    int heard = 0;
    sprite->observe("rain", [&](const std::string&, WUX::NotificationData*) { ++heard; });
    center.post("rain");
    EXPECT_EQ(heard, 0);
    for (int visit = 1; visit <= 2; ++visit) {
        Run::add(sprite.get());
        center.post("rain");
        // Counting one for each visit also shows that entering again doesn't register the observer
        // twice.
        EXPECT_EQ(heard, visit);
        sprite->removeFromParent();
        center.post("rain");
        EXPECT_EQ(heard, visit);
    }
}

TEST_F(Animations, objectsPlayTheirTimelines) {
    auto& object = dynamic_cast<QzObjectStructAnimation&>(add("animation", "", {50, 50}));
    object.path.setString("meadow.zvbi");
    object.flipX.setBool(true);
    show();
    ASSERT_NE(object.getEngineNode(), nullptr);
    EXPECT_EQ(object.getEngineNode()->scaleX(), -1);

    QzObject& listener = add("regularSprite", "ball.png", {10, 10});
    notificationGroup(listener, "2050");
    engine.newSprite(&layer, &listener, 1, false);

    // Two rounds of one second each. The second start, with nine rounds, must change nothing, so
    // roll is over after 1.5 + 0.6 = 2.1 seconds.
    object.startAnimations("roll", "2050", false, 2, false);
    seconds(1.5);
    object.startAnimations("roll", "", false, 9, false);  // it plays already
    EXPECT_EQ(listener.m_triggerCount, 0);
    EXPECT_TRUE(object.isAnimationRunning("roll"));
    seconds(0.6);
    EXPECT_FALSE(object.isAnimationRunning("roll"));

    // The next visit starts afresh.
    object.startAnimations("roll", "", false, -1, false);
    seconds(3);
    EXPECT_TRUE(object.isAnimationRunning("roll"));
    // -1 plays without end. After the reset a single round has to end by itself, which a leftover
    // of the endless one would prevent.
    engine.removeSprite(&layer, &object);
    object.reset();
    engine.newSprite(&layer, &object, 1, false);
    object.startAnimations("roll", "", false, 1, false);
    seconds(1.1);
    EXPECT_FALSE(object.isAnimationRunning("roll"));

    // Scripts stop it at the end of its round, and hear of that.
    struct : AnimationManager {
        std::string heard;
        void onStopAnimation(const std::string& notification) override { heard += notification; }
    } scripts;
    object.id.setString("meadow");
    object.startAnimations("roll", "2051", false, -1, false);
    seconds(1.5);
    // The stop comes in the middle of the second round, so the notification is due at 2 seconds,
    // not at once.
    scripts.stopAnimation("meadow", "roll");
    EXPECT_EQ(scripts.heard, "");
    seconds(0.6);
    EXPECT_EQ(scripts.heard, "2051");
    EXPECT_FALSE(object.isAnimationRunning("roll"));
    // scripts ends with this test, so the shared pointer is turned back to the lasting manager.
    QzObjectStructAnimation::ms_pAnimationManager = &AnimationManager::getInstance();
}

TEST_F(Animations, thatAreMissingAreToldInAnyBook) {
    auto& object = dynamic_cast<QzObjectStructAnimation&>(add("animation", "", {50, 50}));
    // With an empty path there is no node, only a message; the unknown timeline below adds the
    // second one.
    EXPECT_EQ(object.createEngineNode(&layer), nullptr);
    object.path.setString("meadow.zvbi");
    show();
    object.startAnimations("fly", "", false, 1, false);
    EXPECT_FALSE(object.isAnimationRunning("fly"));
    EXPECT_THAT(journal("message"), testing::ElementsAre(testing::HasSubstr("qzPath is empty"),
                                                         testing::HasSubstr("animation:fly doesn't exist")));
}

TEST_F(Animations, showAuthorsOneTimelineAfterTheOther) {
    auto& object = dynamic_cast<QzObjectStructAnimation&>(add("animation", "", {50, 50}));
    object.path.setString("meadow.zvbi");
    show();
    QzActionStructStartAnimation next;
    next.type.setEnum("startAnimationDebugPlayer");
    // The same action is played each time and moves on by one timeline. The file has two, so after
    // grow it begins again with roll.
    for (const char* name : {"roll", "grow", "roll"}) {
        engine.playAction(&layer, &object, &next);
        frame();
        EXPECT_TRUE(object.isAnimationRunning(name)) << name;
        EXPECT_EQ(WUX::CVarsContainer::instance().getStringVar("debugPlayerTimeline"), name);
        seconds(1.1);
    }
}

}  // namespace
