/*
 * Runs a hot dog stand through whole levels and through its edge cases. The fixture writes changed
 * settings before it opens a level, finds out what a customer wants by comparing the pictures in
 * the bubbles with known textures, and prepares and delivers that dish by dragging nodes. Tests
 * either loop over serve() until the money reaches a goal, or take the steps one by one to control
 * the timing. Results are read from the score, the sounds played and the notifications posted.
 */
#include "Arcade.h"
#include "Director.h"
#include "GameDataManager.h"
#include "Sprite.h"
#include "TextureCache.h"

namespace {

struct Serving : Arcade {
    static constexpr const char* settings = "miniGames/serving/servingConfiguration.plist";

    void open(const Values& changes, const std::string& level = "1") {
        changeKeys(settings, changes);
        openGame("hotDogServing", {{"initLevel", level}});
        go();
    }
    void go() {
        seconds(0.6);
        tap("m_goButton");
    }
    static int money() {
        return WUX::GameDataManager::sharedGameDataManager().scores().get("vodiradOdovScore");
    }
    // Compares texture pointers, not pixels, which relies on the cache giving one texture for one
    // path. The cast is to a reference, so a node that is no Sprite throws std::bad_cast instead
    // of giving false.
    static bool shows(const stage::Node* node, const std::string& picture) {
        return dynamic_cast<const stage::Sprite&>(*node).texture() ==
               stage::Director::get().textures().add("miniGames/serving/images/" + picture + ".png");
    }

    // The picture of a dish that somebody waits for.
    const stage::Node* waitForOrder() {
        // Stays null if no order turns up in time. The failed expectation is recorded here, and
        // serve() checks the pointer before it uses it.
        const stage::Node* wanted = nullptr;
        EXPECT_TRUE(waitUntil([&] {
            // A dish counts only while it is visible and the bubble's parent is at full scale, so
            // a bubble that is still growing or shrinking is passed over. The assignment inside
            // bool() keeps the first match for the caller.
            for (const stage::Node* bubble : nodes("m_requestItemsPlaceholder"))
                for (const auto& dish : bubble->children())
                    if (dish->visible() && bubble->parent()->scale() == 1) return bool(wanted = dish.get());
            return false;
        }));
        return wanted;
    }
    void give(const std::string& dish, const stage::Node* order) { drag(place(dish), order->toWorld({})); }
    // The sausage needs its time on the grill before it may go into the bun, since a raw one is
    // sent back to its plate. With the usual settings 2.6 seconds are enough and don't burn it.
    void grill() {
        drag("m_hotDog", "m_grill");
        seconds(2.6);
        drag("m_hotDog", "m_bun");
    }
    // Sodas are tried first and end the method, because they need no grilling. For a hot dog the
    // wanted dressings are added before the bun is handed over; a plain one matches none of the
    // pictures and goes out as it is.
    void serve() {
        const stage::Node* order = waitForOrder();
        ASSERT_TRUE(order);
        for (const auto& [soda, cup] :
             Values{{"red", "m_redDrink"}, {"green", "m_greenDrink"}, {"yellow", "m_yellowDrink"}})
            if (shows(order, "orders/" + soda + "Soda")) return give(cup, order), seconds(0.3);
        grill();
        // The dish with two dressings has a picture of its own, which matches neither single one,
        // so it needs this separate check. It then takes mustard and ketchup but no mayo.
        const bool both = shows(order, "orders/hotdog_ketchup_mustard");
        for (const std::string dressing : {"mustard", "ketchup", "mayo"})
            if (shows(order, "orders/hotdog_" + dressing) || (both && dressing != "mayo"))
                drag("m_" + dressing + "Bottle", "m_bun");
        give("m_bun", order);
        seconds(0.3);
    }
};

TEST_F(Serving, allLevelsArePlayedInThePlayground) {
    openPlayground("hotdogs");
    // Each goal is the money at which that level is won. HasFailure() ends the inner loop when no
    // order comes, which would otherwise repeat forever.
    for (const auto& [goal, card] : {std::pair{60, "won"}, {130, "won"}, {220, "wonAll"}}) {
        go();
        while (money() < goal && !HasFailure()) serve();
        tapCard(card);
    }
    EXPECT_EQ(events("VodiradOdov"),
              "VodiradOdovWin Level=1\nVodiradOdovWin Level=2\nVodiradOdovWin Level=3\n");
    EXPECT_EQ(played("failure"), 0);
    // After the last level the game is back at level 1 with a full clock.
    EXPECT_EQ(textOf("m_currentLevel") + " " + textOf("m_digitalTimer"), "1 1:30");
    go();
    waitForOrder();
    // The page is left in the middle of things, with a customer waiting and a sausage on the
    // grill, so that their cleanup is checked too.
    drag("m_hotDog", "m_grill");
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

using UprightServing = Upright<Serving>;
TEST_F(UprightServing, isWonWithAllThatIsOnTheCounter) {
    open({}, "3");
    while (money() < 220 && !HasFailure()) serve();
    EXPECT_TRUE(waitFor("vodiradOdov-success-lastLevel", 3));
    EXPECT_EQ(errors(), "");
}

TEST_F(Serving, anOrderPaysByMoodAndACustomerLeavesWhenPatienceEnds) {
    // Plain buns with a sausage, at 50 for each of the two.
    open({{"value", "50"},
          {"requestIndex", "0"},
          {"moneyGoal", "1000"},
          {"minTimeForCustomerLeaving", "10"},
          {"maxTimeForCustomerLeaving", "10"}});
    // Bun and sausage make 100, and the rest depends on the wait: 10 more at once, 4 after 5 of
    // the 10 seconds, nothing after 8.
    for (const auto& [waited, pay] : {std::pair{0, 110}, {5, 104}, {8, 100}}) {
        // Grilling comes before the search for an order, so that no cooking time falls between
        // seeing the order and serving it.
        grill();
        const stage::Node* order = waitForOrder();
        const int before = money();
        seconds(waited);
        give("m_bun", order);
        // The score changes with the drop itself, so it is read before any more time passes.
        EXPECT_EQ(money() - before, pay);
        seconds(0.3);
    }
    EXPECT_EQ(played("Losing_heart"), 3);
    waitForOrder();
    // 110 + 104 + 100 = 314, which is 31.4 percent of the goal of 1000.
    EXPECT_NEAR(barPercent(), 31.4, 0.01);
    seconds(9.5);
    // The three served customers have made this sound too, so only the fourth one is the customer
    // who ran out of patience.
    EXPECT_EQ(played("costumer_leaving"), 3);
    seconds(0.4);
    EXPECT_EQ(played("costumer_leaving"), 4);
}

TEST_F(Serving, aWrongDishGoesBackAndTheClockRunsOut) {
    // Makes a hidden node visible but leaves it disabled, so the drag below has something to take
    // hold of and must still have no effect.
    changeText("miniGames/serving/hotdogServing.zvbi", R"(visible="no" enabled="no")", R"(enabled="no")");
    open({{"levelTime", "14"}, {"requestIndex", "1"}});
    EXPECT_FALSE(node("m_debugWin"));
    drag("m_mustardBottle", "m_bun");  // it is there, but the level doesn't switch it on
    grill();
    const stage::Point home = place("m_bun");
    give("m_bun", waitForOrder());
    seconds(0.3);
    EXPECT_EQ(played("failure"), 1) << "the ketchup is missing";
    EXPECT_EQ(place("m_bun"), home);
    EXPECT_TRUE(waitFor("vodiradOdov-failure"));
    EXPECT_EQ(played("clock_1_sec"), 11);
    EXPECT_EQ(textOf("m_digitalTimer"), "0:00");
    EXPECT_EQ(events("VodiradOdov"), "VodiradOdovLose Level=1\n");
    drag("m_ketchupBottle", "m_bun");
    // Zero covers both bottles: the mustard that was never enabled and the ketchup dragged after
    // the level had ended.
    EXPECT_EQ(played("dressing_picking"), 0);
}

TEST_F(Serving, aPaymentJustBeforeTheEndIsReportedOnce) {
    // With a goal of 0 any payment is enough, and the bar must still come out at 100. Payment and
    // clock can both end this level within a second, yet only one success may be posted.
    open({{"levelTime", "6"}, {"requestIndex", "0"}, {"moneyGoal", "0"}});
    grill();
    const stage::Node* order = waitForOrder();
    waitUntil([] { return textOf("m_digitalTimer") == "0:01"; });
    give("m_bun", order);
    seconds(3);
    EXPECT_EQ(barPercent(), 100);
    EXPECT_EQ(posted("vodiradOdov-success-notLastLevel"), 1);
}

TEST_F(Serving, moneyThatIsStillFlyingWinsNothingOnTheNextPage) {
    open({{"requestIndex", "0"}, {"moneyGoal", "1"}});
    grill();
    give("m_bun", waitForOrder());
    // The money is in the score already, while the win has not been announced yet. Leaving the
    // page in between must drop it.
    ASSERT_GT(money(), 0);
    fadeToAnotherPage();
    EXPECT_EQ(posted("vodiradOdov-success-notLastLevel"), 0);
}

TEST_F(Serving, aSausageBurnsUnlessItIsLiftedInTime) {
    open({{"burnTime", "3"}});
    const stage::Point plate = place("m_hotDog");
    drag("m_hotDog", "m_bun");
    seconds(0.3);
    EXPECT_EQ(place("m_hotDog"), plate) << "a raw one goes into no bun";
    drag("m_hotDog", "m_grill");
    seconds(5);
    // Lifted before it burns and dropped where nothing takes it, the sausage returns to the grill
    // and its burn time of 3 seconds starts anew: after 3 seconds it still looks done, half a
    // second later it is burnt.
    drag(place("m_hotDog"), {255, 500});
    seconds(3);
    EXPECT_EQ(place("m_hotDog"), place("m_grill"));
    EXPECT_TRUE(shows(node("m_hotDog"), "hotdogMaking/HD_stage1"));
    seconds(0.5);
    // The bun refuses a burnt sausage, which is why it is still empty at the end.
    drag("m_hotDog", "m_bun");
    EXPECT_TRUE(shows(node("m_hotDog"), "hotdogMaking/HD_stage2"));
    seconds(2);
    EXPECT_EQ(played("poof"), 1);
    EXPECT_EQ(place("m_hotDog"), plate);
    EXPECT_TRUE(shows(node("m_bun"), "hotdogMaking/emptyBunOpen"));
}

TEST_F(Serving, theBunComesBackFromTheTrashWhileASodaIsServed) {
    open({{"requestIndex", "5"}}, "2");
    const stage::Point home = place("m_bun");
    grill();
    drag("m_mustardBottle", "m_bun");
    const stage::Node* order = waitForOrder();
    drag("m_bun", "m_trashCan");
    // The quick drag of 0.1 seconds delivers the soda while the bun is still on its way back. The
    // 11 is the soda's pay alone.
    drag(place("m_greenDrink"), order->toWorld({}), 0.1);
    seconds(1);
    EXPECT_EQ(money(), 11);
    EXPECT_EQ(place("m_bun"), home);
    EXPECT_TRUE(shows(node("m_bun"), "hotdogMaking/emptyBunOpen"));
    EXPECT_FALSE(node("m_mustardDressing"));
}

TEST_F(Serving, thereAreNoMoreCustomersThanPlaces) {
    open({{"maxCustomersAtOnce", "9"}, {"minTimeForNewCustomer", "0"}, {"maxTimeForNewCustomer", "0"}});
    seconds(5);
    EXPECT_EQ(nodes("m_bubble").size(), 3);
}

TEST_F(Serving, thereAreNoMoreCustomersThanTypes) {
    // Type 17 doesn't exist. The types that remain allow two customers, although three are
    // permitted and none has to wait to come in.
    changeText(settings, "<string>2</string><string>3</string>", "<string>17</string>");
    open({{"maxCustomersAtOnce", "3"}, {"minTimeForNewCustomer", "0"}, {"maxTimeForNewCustomer", "0"}});
    seconds(5);
    EXPECT_EQ(nodes("m_bubble").size(), 2);
    EXPECT_THAT(errors(), testing::HasSubstr("no entry 17"));
}

TEST_F(Serving, withoutRequestsNobodyComesAndAnAuthorCanStillWin) {
    open({{"requestQuantity", "0"}, {"showDebugLayer", "true"}}, "3");
    seconds(5);
    EXPECT_FALSE(node("m_customerNode"));
    EXPECT_THAT(errors(), testing::HasSubstr("Nobody comes"));
    // Both buttons are tapped in a row, and only the first may decide the level.
    tap("m_debugWin");
    tap("m_debugLoose");
    EXPECT_EQ(posted("vodiradOdov-success-lastLevel"), 1);
    EXPECT_EQ(posted("vodiradOdov-failure"), 0);
}

}  // namespace
