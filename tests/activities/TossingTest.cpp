/*
 * Plays the tossing game by drags, taps and messages, then reads the outcome from the layer's
 * children, the posted notifications and the scores in GameDataManager. Most tests open the ready
 * "feeding" playground; the others write their own food.plist and a page around it. A toss needs
 * time to land, so the checks wait for it, except where a test acts while the object is still
 * flying.
 */
#include <climits>

#include "Activity.h"
#include "GameDataManager.h"
#include "NotificationCenter.h"

using testing::HasSubstr;

namespace {

struct Tossing : Activity {
    static int score(const char* name) {
        return WUX::GameDataManager::sharedGameDataManager().scores().get(name);
    }

    // What the controller has put on the page: "fly" for a copy, "(fly)" for a spent one.
    std::string made() const {
        std::string names;
        for (const auto& each : book().getCurrentScene()->m_layers[1]->m_childObjects) {
            // Without this filter the layer's other children would be listed among the
            // controller's copies.
            if (!each->m_bGoesWithLayer) continue;
            const std::string name = std::filesystem::path(each->image.getStringSafely(0)).stem();
            names += each->getEngineNode()->opacity() == 150 ? "(" + name + ")" : name;
        }
        return names;
    }
    // Returns with the object still in the air; sideways shifts the end of the drag, not its
    // start.
    void flick(float sideways = 0) { drag({512, 184}, {512 + sideways, 330}, 0.15); }
    void toss(float sideways = 0) {
        flick(sideways);
        seconds(1.5);
    }
    // The list is the inside of the plist's dict. List and picture are written before the page
    // opens, as the start action names the list.
    void openWith(const std::string& list) {
        folders.write("content/food.plist", "<plist><dict>" + list + "</dict></plist>");
        writePicture("b.png", 40, 40);
        openPage(R"(<qzLayer qzName="l"><qzObject qzType="tossableObject" qzId="b" qzImage="b.png"/>)" +
                 atStart(R"(<qzAction qzType="initController" qzControllerName="Tossing"
                            qzControllerType="Tossing" qzParams="food.plist"/>)") +
                 "</qzLayer>");
        frames(3);
    }
};

TEST_F(Tossing, theFrogIsFedUntilItIsFull) {
    openPlayground("feeding");
    seconds(0.5);
    EXPECT_EQ(made(), "fly");
    EXPECT_TRUE(node("feeding.fly---1"));
    toss();
    EXPECT_EQ(posted("feeding.hit1"), 1);
    toss();
    EXPECT_EQ(posted("feeding.full"), 0);
    toss();
    EXPECT_EQ(posted("feeding.full"), 1);
    // Hits in a row double in worth, so three flies give 7.
    EXPECT_EQ(score("gameScore"), 1 + 2 + 4);
    EXPECT_EQ(made(), "(fly)");
    toss();
    EXPECT_EQ(posted("feeding.thrown"), 3) << "what is spent stays on the plate";

    std::string turn;
    // made() stands in the loop's step, so it is read after the tap and the wait.
    for (int i = 0; i < 6; ++i, turn += made()) {
        tap("feeding.next");
        seconds(0.3);
    }
    EXPECT_EQ(turn, "(mushroom)(snail)berryapple(flower)(fly)");
    // Two steps back from the spent fly pass the flower and reach the apple, which can still be
    // thrown.
    for (int i = 0; i < 2; ++i) send("Tossing", "prevItem");
    toss(200);
    EXPECT_EQ(played("splash"), 1);
    toss();
    toss();
    // An apple starts at 2 instead of 1, so two hits after the miss add 2 + 4.
    EXPECT_EQ(score("gameScore"), 7 + 2 + 4) << "a miss ends the streak";
    EXPECT_EQ(posted("feeding.full"), 1);

    tap("feeding.again");
    seconds(2);
    EXPECT_EQ(made(), "fly");
    // No wait follows, so the page is left in mid-flight.
    flick();
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(complaints(), "");
}

TEST_F(Tossing, aStepJustAfterATossLetsTheObjectFlyOn) {
    openPlayground("feeding");
    seconds(0.5);
    flick();
    send("Tossing", "nextItem");
    seconds(0.3);
    EXPECT_EQ(made(), "flyberry");
    seconds(1.5);
    EXPECT_EQ(made(), "berry");
    EXPECT_EQ(score("hungerLevel"), 1);
}

TEST_F(Tossing, aLongStreakEndsAtTheLargestScore) {
    openPlayground("feeding");
    seconds(0.5);
    for (int hit = 1; hit < 70; ++hit) {
        WUX::NotificationCenter::sharedNotificationCenter().post(
            "tossingEngineMoveHit",
            WUX::NotificationData::create()->set("id", std::string("feeding.apple---7")));
        // The sum 2 + 4 + 8 and so on is 2^(hit+1) - 2: 2, 6, 14. Hit 30 gives 2147483646, one
        // below INT_MAX; from hit 31 on the score has to stay there. The shift is done in 64 bits
        // because 2 << 30 no longer fits an int.
        ASSERT_EQ(score("gameScore"), hit < 31 ? (int64_t{2} << hit) - 2 : INT_MAX) << hit;
    }
}

TEST_F(Tossing, itemsTakeTurnsAtBeingSpentAndNothingPilesUpFromVisitToVisit) {
    openWith("<key>levels</key><array/><key>items</key><array><array><string>b</string></array></array>");
    // The spent state outlives the visit: were it forgotten, the opacity would be 150 each time.
    // The constant count of 3 shows that old copies are gone.
    for (const int opacity : {150, 255, 150}) {
        send("Tossing", "activate", "b");
        const auto& objects = object("b")->m_pLayer->m_childObjects;
        ASSERT_EQ(objects.size(), 3u);
        EXPECT_EQ(objects.back()->getEngineNode()->opacity(), opacity);
        turnTo("blank");
        turnTo("page");
        frames(3);
    }
}

struct BadList {
    std::string list, complaint;
};
// GoogleTest finds this by argument-dependent lookup, so it has to stay in BadList's namespace.
void PrintTo(const BadList& bad, std::ostream* out) { *out << bad.complaint; }
struct TossingList : Tossing, testing::WithParamInterface<BadList> {};

TEST_P(TossingList, isReportedAndHarmless) {
    openWith(GetParam().list);
    for (const char* message : {"activate", "prevItem", "nextItem"}) send("Tossing", message, "b");
    EXPECT_THAT(complaints(), HasSubstr(GetParam().complaint));
}

// The page has an object b but no a, so a list with a single itemA is well formed and fails at the
// search for the object.
const std::string noLevels = "<key>levels</key><array/>", itemA = "<array><string>a</string></array>";
INSTANTIATE_TEST_SUITE_P(
    Tossing, TossingList,
    testing::Values(
        BadList{noLevels, "failed to find 'items' in the QZDictionary from plist file food.plist"},
        BadList{noLevels + "<key>items</key><array><string>b</string><array/></array>", "itemData"},
        BadList{noLevels + "<key>items</key><array>" + itemA + itemA + "</array>", "item a is duplicated"},
        BadList{noLevels + "<key>items</key><array>" + itemA + "</array>", "for with id 'a'"}));

}  // namespace
