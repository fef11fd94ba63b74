/*
 * Starts the whole player on a small book written to a test folder, with behaviours in Lua that
 * append what they are told to the shared variable "said". The tests then send touches, gestures
 * and page turns and compare the text. As said() also empties the variable, each check covers what
 * happened since the one before, and the order of the words is the order of the calls.
 */
#include <gmock/gmock.h>

#include "AppStarter.h"
#include "CVarsContainer.h"
#include "Configured.h"
#include "Director.h"
#include "Dispatcher.h"
#include "NotificationCenter.h"
#include "Run.h"
#include "UserDataService.h"

namespace {

// A book whose behaviours write down what happens to them.
struct LivingPages : Run, Configured {
    LivingPages() {
        // The container is shared, so words from an earlier test would otherwise be read here.
        WUX::CVarsContainer::instance().clear();
        configure(R"({"orientation": "landscape"})");
        folders.write("content/packages/pond/pond.manifest", "<Dependencies/>");
        // "update" is said in the third frame alone, which keeps the text short. A touch counts as
        // a hop even where onTouchBegan returns false, right of x = 500. The hops are persistent,
        // whereas frames begins at 0 with each start.
        folders.write("content/packages/pond/Frog.bvr", R"(
            return Behavior.createBehavior("Frog", function(self)
                self:property { name = "hops", initial = 0, persistency = "persistent" }
                local frames = 0
                local function say(what)
                    vars:setVar("said", vars:getStringVar("said") .. self._behaviorTarget:getTargetId() .. "." .. what .. " ")
                end
                function self:start() frames = 0 say("start" .. self.hops) end
                function self:update()
                    frames = frames + 1
                    if frames == 3 then say("update") end
                end
                function self:onTouchBegan(touch) self.hops = self.hops + 1 return touch.location.x < 500 end
                function self:onTouchEnded() say("ended") end
                function self:onBackButton() say("back") return true end
                function self:destroy() say("destroy") end
                return self
            end))");
        folders.write("content/Mirovel.xml", R"(<qzScenes>
            <qzScene qzName="pond"><qzLayer qzName="water">
                <qzObject qzType="lable" qzImage="frog" qzId="frog"><qzBasePosition x="50" y="50"/>
                    <qzBehavior qzName="Frog"/></qzObject>
                <qzObject qzType="lable" qzImage="tap" qzId="tap" qzFontSize="80"><qzBasePosition x="75" y="50"/>
                    <qzActionsGroup><qzAction qzType="sendNotification" qzNotificationIdentifyer="2500"/>
                    </qzActionsGroup></qzObject>
                <qzBehavior qzName="Frog"/>
            </qzLayer></qzScene>
            <qzScene qzName="hill"><qzBehavior qzName="Frog"/><qzLayer qzName="grass"/></qzScene></qzScenes>)");
        // Hops stored earlier would spoil the expected "start0".
        WUX::UserDataService::instance().forget();
    }
    ~LivingPages() override { stage::Director::get().reset(); }

    static std::string said() {
        const std::string all = WUX::CVarsContainer::instance().getStringVar("said");
        WUX::CVarsContainer::instance().setVar("said", "", true);
        return all;
    }
};

TEST_F(LivingPages, tellTheirBehavioursWhatHappens) {
    auto player = std::make_unique<Player::AppStarter>();
    ASSERT_TRUE(player->startContent());
    seconds(0.5);
    // At the start the object comes before its layer, but in updates the layer comes first.
    EXPECT_EQ(said(), "frog.start0 water.start0 water.update frog.update ");

    WUX::NotificationCenter::sharedNotificationCenter().addObserver(
        "2500", this, [&](const std::string&, WUX::NotificationData*) { note("button"); });
    tap(200, 384);  // the layer's behaviour takes it
    // At 75 percent of a width of 1024 lies the object "tap", whose action posts 2500.
    tap(768, 384);  // and leaves that one to the objects
    frames(2);
    // The observer captures this and must not outlive the fixture.
    WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
    EXPECT_THAT(notes(), testing::EndsWith("button"));
    // The second touch was refused at its beginning, so its end isn't told to the behaviour.
    EXPECT_EQ(said(), "water.ended ");

    player->book().goTo(1, 4, 0, false);
    // Checked without a frame in between: the behaviours are destroyed within goTo itself.
    EXPECT_EQ(said(), "frog.destroy water.destroy ");
    seconds(0.5);
    EXPECT_EQ(said(), "");
    player->book().goTo(0, 4, 0, false);
    seconds(0.1);
    // Both taps reached the water's behaviour, hence 2; neither touched the frog, which stays at
    // 0.
    EXPECT_EQ(said(), "frog.start0 water.start2 water.update frog.update ");

    // An empty scene takes over for a frame before the player goes, so that the director no longer
    // shows the book's page by then.
    stage::Director::get().replaceScene(scene = stage::Scene::create());
    frame();
    player = nullptr;
    // Throws away the words of the farewell, so that the next check sees the new player alone.
    said();
    player = std::make_unique<Player::AppStarter>();  // another day
    ASSERT_TRUE(player->startContent());
    frames(5);
    // The count of 2 can come from storage only, as the first player is gone.
    EXPECT_THAT(said(), testing::HasSubstr("water.start2"));
    stage::Director::get().replaceScene(scene = stage::Scene::create());
    frame();
}

// What a behaviour takes moves nothing; the layer does the rest.
TEST_F(LivingPages, areAskedFirstAboutGestures) {
    folders.write("content/packages/pond/Net.bvr", R"(
        return Behavior.createBehavior("Net", function(self)
            local function say(what) vars:setVar("said", vars:getStringVar("said") .. what .. " ") end
            function self:onGestureStarted(name) say(name) end
            function self:onPinch(_, scale, x, y) say(x .. "|" .. y) return scale > 1.15 end
            function self:onPan(x, y) say(x .. "|" .. y) return true end
            function self:onSwipe(speedX, speedY, from, to) say("swipe " .. to.x - from.x) return true end
            function self:onGestureEnded(name) say("end " .. name) end
            function self:onGestureCancelled() say("cancelled") end
            return self
        end))");
    folders.write("content/Mirovel.xml", R"(<qzScenes><qzScene qzName="pond">
        <qzLayer qzName="water" qzListenToPinchGesture="YES" qzListenToPanGesture="YES" qzEnableScrollPan="YES">
            <qzBehavior qzName="Net"/></qzLayer></qzScene></qzScenes>)");
    Player::AppStarter player;
    ASSERT_TRUE(player.startContent());
    seconds(0.5);
    stage::Dispatcher& dispatcher = stage::Director::get().dispatcher();
    const stage::Node& water = *player.book().getCurrentScene()->m_layers[0]->getEngineNode();

    dispatcher.gestures().makePinch({512, 384}, 1.21f);  // in two steps
    frame();
    EXPECT_EQ(said(), "pinch 512|384 512|384 end pinch ");
    // The steps reach 1.1 and then 1.21. The first is below the script's 1.15 and is left to the
    // layer; the second is taken, so the layer stays at 1.1.
    EXPECT_NEAR(water.scale(), 1.1, 0.001);

    // Leaves the finger down, so that the caller decides how the gesture ends.
    const auto drag = [&] {
        down(500, 384);
        for (const float x : {520.f, 540.f}) {
            frame();
            move(x, 384);
        }
        frame();
    };
    drag();
    up(540, 384);
    frame();
    // The first 20 points go into recognising the pan, so the script hears of the second 20 alone,
    // and the swipe counts from 520 to 540.
    EXPECT_EQ(said(), "pan 20|0 swipe 20 end pan ");
    drag();
    // The finger is never lifted: instead of a swipe and an end the script has to hear that the
    // gesture was cancelled.
    dispatcher.setEnabled(false);  // the app leaves the screen
    frame();
    EXPECT_EQ(said(), "pan 20|0 cancelled ");
    // The layer may scroll by panning, but onPan returned true each time and so kept it in place.
    EXPECT_EQ(water.position(), stage::Point());
}

}  // namespace
