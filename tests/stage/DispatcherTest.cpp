/*
 * Feeds fingers, keys and text to the dispatcher and checks who hears them, in which order and how
 * often. Input only queues up until a frame runs; hear runs that frame and hands over what the
 * listeners wrote into the shared list. The listeners are built here with a name, which they write
 * down when a touch begins, and with a phase and position for what follows. Several tests change
 * listeners, nodes or settings while touches are under way, to see what is still delivered.
 */
#include <gmock/gmock.h>

#include "Director.h"
#include "Dispatcher.h"
#include "Run.h"

using namespace stage;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct DispatcherTest : Run {
    std::vector<std::string> heard;  // since the last `hear`
    Dispatcher& dispatcher = Director::get().dispatcher();

    // Runs one frame to deliver the queued input, then takes the list and leaves an empty one, so
    // each call tells only what is new.
    std::vector<std::string> hear() {
        frame();
        return std::exchange(heard, {});
    }

    // The answer of began decides whether the listener hears the rest of the touch; claims is that
    // answer. A touch that isn't claimed leaves just the name in the list.
    Ptr<TouchListener> listener(const std::string& name, bool claims = false, bool swallows = false) {
        const auto note = [=, this](const char* phase) {
            return [=, this](Touch& touch, const TouchEvent&) {
                heard.push_back(name + phase + std::to_string(static_cast<int>(touch.location().x)));
            };
        };
        auto result = make<TouchListener>();
        result->began = [=, this](Touch&, const TouchEvent&) { return heard.push_back(name), claims; };
        result->moved = note(" moved ");
        result->ended = note(" ended ");
        result->cancelled = note(" cancelled ");
        result->swallow = swallows;
        return result;
    }

    Ptr<MultiTouchListener> allAtOnce(const std::string& name) {
        const auto note = [=, this](const char* phase) {
            return [=, this](const MultiTouchListener::Touches& touches, const TouchEvent&) {
                std::string line = name + phase;
                for (const auto& touch : touches) line += " " + std::to_string(touch->id());
                heard.push_back(line);
            };
        };
        auto result = make<MultiTouchListener>();
        result->began = note(" began");
        result->moved = note(" moved");
        result->ended = note(" ended");
        result->cancelled = note(" cancelled");
        return result;
    }

    // The handle made here ends with the statement, so from then on the dispatcher's own hold
    // keeps the listener alive.
    void listen(const std::string& name, int priority) { dispatcher.add(listener(name).get(), priority); }
    Node* listen(const std::string& name, Node* parent, int z = 0, float globalZ = 0) {
        Node* node = Node::create();
        node->setGlobalZ(globalZ);
        parent->addChild(node, z);
        dispatcher.add(listener(name).get(), node);
        return node;
    }
};

TEST_F(DispatcherTest, fixedPrioritiesSurroundWhatIsDrawnTopmostFirst) {
    // This listener takes all fingers as a list. It is heard after those for single touches, in
    // spite of its priority of -9.
    dispatcher.add(allAtOnce("all at once").get(), -9);
    listen("late", 1000), listen("early", -1), listen("earliest", std::numeric_limits<int>::min());
    // Of two listeners with the same priority the one added later is heard first, just as the
    // later of two siblings lies on top.
    listen("early, newer", -1);
    Node* low = listen("low", scene);
    Node* high = listen("high", scene, 5);
    listen("above low", low, 1);
    listen("behind low", low, -1);
    listen("behind low, nearer", low, -1);
    listen("behind high", high, -3);
    // The global z of 1 lifts this node above the whole scene, although it is a child of low with
    // a z of 0.
    listen("lifted", low, 0, 1);
    // A node outside the running scene isn't drawn, and its listener hears nothing.
    listen("off the stage", Node::create());

    down(10, 10);
    EXPECT_THAT(hear(),
                ElementsAre("earliest", "early, newer", "early", "lifted", "high", "behind high", "above low",
                            "low", "behind low, nearer", "behind low", "late", "all at once began 1"));
}

TEST_F(DispatcherTest, onlyClaimersHearTheRestAndASwallowerEndsTheSearch) {
    // The first listener doesn't claim the touch and so misses its end. The second claims it but
    // lets it pass. The third also swallows it, which keeps it from both listeners behind, the one
    // for lists included.
    dispatcher.add(listener("looks on").get(), -3);
    dispatcher.add(listener("claims", true).get(), -2);
    dispatcher.add(listener("swallows", true, true).get(), -1);
    dispatcher.add(listener("too late", true).get(), 1);
    dispatcher.add(allAtOnce("too late as well").get(), 1);
    tap(10, 10);
    EXPECT_THAT(hear(),
                ElementsAre("looks on", "claims", "swallows", "claims ended 10", "swallows ended 10"));
}

TEST_F(DispatcherTest, aFingerMovesOncePerFrameAndBeforeItLifts) {
    dispatcher.add(listener("", true).get(), 1);
    down(10, 10), move(20, 10), move(30, 10);
    EXPECT_THAT(hear(), ElementsAre("", " moved 30"));
    EXPECT_THAT(hear(), IsEmpty());
    // Moves of one finger are merged into the latest, but a pending one is delivered before the
    // finger lifts. So 40 is dropped, 50 comes before the end at 60, and the new touch gets a move
    // of its own.
    move(40, 10), move(50, 10), up(60, 10), down(70, 10), move(80, 10);
    EXPECT_THAT(hear(), ElementsAre(" moved 50", " ended 60", "", " moved 80"));
}

TEST_F(DispatcherTest, fingersOfOneFrameAndPhaseComeAsOneList) {
    dispatcher.add(allAtOnce("").get(), 1);
    // The third finger joins the first two although a move came in between, since that move can
    // wait until all have begun.
    down(10, 10, 1), down(20, 10, 2), move(30, 10, 2), down(40, 10, 3);
    EXPECT_THAT(hear(), ElementsAre(" began 1 2 3", " moved 2"));
    // Here the two liftings can't share a list: finger 2 has a move that must come before its own
    // end, but after that of finger 1.
    up(10, 10, 1), move(20, 10, 2), up(20, 10, 2), down(10, 10, 1);
    EXPECT_THAT(hear(), ElementsAre(" ended 1", " moved 2", " ended 2", " began 1"));
}

TEST_F(DispatcherTest, listenersComeAndGoInsideCallbacks) {
    const auto removed = listener("removed", true), added = listener("added", true),
               owner = listener("owner", true);
    dispatcher.add(owner.get(), -2);
    dispatcher.add(removed.get(), -1);
    // Both changes are made while the touch is being handed round. The removed listener is skipped
    // at once, and the added one has to wait for the next touch.
    owner->began = [&](Touch&, const TouchEvent&) {
        dispatcher.remove(removed.get());
        dispatcher.add(added.get(), 1);
        return true;
    };
    down(10, 10);
    EXPECT_THAT(hear(), IsEmpty());
    // The owner removes itself at the move, so the lifting in the same frame no longer reaches it.
    owner->moved = [&](Touch&, const TouchEvent&) { dispatcher.remove(owner.get()); };
    move(20, 10), up(30, 10);
    EXPECT_THAT(hear(), IsEmpty());
    down(10, 10);
    EXPECT_THAT(hear(), ElementsAre("added"));
}

// The handler takes away its own node and drains the pool, which leaves the dispatcher as the one
// that keeps the node alive until the handler returns. The node's older listener would have been
// next, but it is dropped with the node.
TEST_F(DispatcherTest, aNodeMayGoInsideItsOwnHandler) {
    Weak<Node> node = listen("", scene);
    const auto last = listener("", true);
    last->began = [&](Touch&, const TouchEvent&) {
        node->removeFromParent();
        Counted::drainPool();
        heard.push_back(node ? "alive" : "dead");
        return true;
    };
    dispatcher.add(last.get(), node.get());
    tap(10, 10);
    EXPECT_THAT(hear(), ElementsAre("alive"));
    EXPECT_FALSE(node);
}

TEST_F(DispatcherTest, aListenerEndsWithItsNodeAlsoAtAFixedPriority) {
    const auto bound = listener("heard");
    Ptr<Node> node = Node::create();  // never on the stage
    dispatcher.add(bound.get(), node.get());
    // A fixed priority frees the listener from the drawing order, so it is heard though its node
    // is on no stage. It still belongs to the node and is let go when that dies.
    dispatcher.setPriority(bound.get(), -5);
    tap(10, 10);
    EXPECT_THAT(hear(), ElementsAre("heard"));
    node = nullptr;
    frame();
    // The one reference left is the test's own handle.
    EXPECT_EQ(bound->references(), 1);
    tap(10, 10);
    EXPECT_THAT(hear(), IsEmpty());
}

TEST_F(DispatcherTest, withoutMultipleTouchOnlyTheFirstFingerCounts) {
    dispatcher.add(listener("", true).get(), 1);
    down(10, 10, 1), down(20, 10, 2);
    frame();
    heard.clear();
    dispatcher.setMultipleTouch(false);
    // Fingers that were already down when the setting changed are followed to their end, while the
    // third one is ignored.
    down(30, 10, 3), move(15, 10, 1), move(25, 10, 2);
    EXPECT_THAT(hear(), ElementsAre(" moved 15", " moved 25"));
    // Once fingers 1 and 2 have lifted, finger 4 is the first again. Finger 3 is still down, but
    // it was never heard and doesn't count; finger 5 comes while 4 is down and is ignored.
    up(10, 10, 1), up(20, 10, 2), move(35, 10, 3), down(40, 10, 4), down(50, 10, 5), up(30, 10, 3);
    EXPECT_THAT(hear(), ElementsAre(" ended 10", " ended 20", ""));
    EXPECT_TRUE(heard.empty());
}

TEST_F(DispatcherTest, fingersAreCancelledOnceAndHeardAnewAfterwards) {
    dispatcher.add(listener("", true).get(), 1);
    down(10, 10, 1);
    frame();
    heard.clear();
    // Finger 2 is still in the queue when touches are switched off. As nobody heard it begin, only
    // finger 1 is cancelled, and input that comes while they are off is dropped.
    down(20, 10, 2);
    dispatcher.setEnabled(false);
    move(30, 10, 1), up(30, 10, 1), down(40, 10, 3);
    EXPECT_THAT(hear(), ElementsAre(" cancelled 10"));
    dispatcher.setEnabled(true);
    move(50, 10, 3), down(60, 10, 1), down(70, 10, 1);  // a lifting that the window missed
    EXPECT_THAT(hear(), ElementsAre("", " cancelled 60", ""));
}

TEST_F(DispatcherTest, keysAndTextComeBeforeTouches) {
    dispatcher.add(listener("touch").get(), 1);
    dispatcher.on("key back", [&] { heard.push_back("back"); });
    dispatcher.setTypist([&](const std::string& text) { heard.push_back(text); });
    // The tap is queued first and still heard last, because text and keys are handed out before
    // touches.
    tap(10, 10), dispatcher.text("né"), key("back");
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_THAT(hear(), ElementsAre("né", "back", "touch"));
}

TEST_F(DispatcherTest, handlersOfEventsMayEndEachOther) {
    // The first handler needs the number of the second, which is only known after both are added,
    // so it is captured by reference.
    int second = 0;
    dispatcher.on("event", [&] { dispatcher.off(second), heard.push_back("first"); });
    second = dispatcher.on("event", [&] { heard.push_back("second"); });
    dispatcher.emit("event"), dispatcher.emit("other");
    EXPECT_THAT(heard, ElementsAre("first"));
}

}  // namespace
