/*
 * Dresses a doll through the controller named "doll" and checks what it wears. The page adds the
 * categories and starts the controller, the garments register as the objects that show a category,
 * and messages or scripts then choose items by number. The width of a garment tells which item is
 * on. Other tests tap through a playground page, turn pages to see what is kept, or send messages
 * that must be refused.
 */
#include <gmock/gmock.h>

#include "CQZActionsInterfaces.h"
#include "Controller.h"
#include "FeatureState.h"
#include "PlayedGame.h"
#include "SavedDesigns.h"
#include "ScriptExecutionInterface.h"

using testing::HasSubstr;

namespace {

struct Outfits : PlayedGame {
    // "hat" and "hood" show group 1 and 2, the images of each are 100 and 60 wide, and a hood hides the hat.
    void openDoll(const std::string& init = "", const std::string& behaviour = "") {
        writePicture("60.png", 60, 60);
        const auto add = [](const std::string& name, const std::string& rest) {
            return "<qzAction qzType='addDressUpCategory' qzCategoryName='" + name + "' " + rest + "/>";
        };
        const auto garment = [](const std::string& id, const std::string& group) {
            // The garment starts invisible. Its images are red.png from thing as item 0 and 60.png
            // as item 1.
            return thing(id, 70, 50, list("qzImage", {"60.png"}),
                         "qzVisible='NO' qzImageGroupIndex='" + group + "'");
        };
        // A script later finds the categories in the order in which they are added here, the hat
        // first and the hood second.
        openGame(garment("hat", "1") + garment("hood", "2") +
                     thing("chest", 20, 20,
                           behaviour + "<qzActionsGroup qzTrigger='automatic'>" +
                               add("hat", "qzCategoryType='image' qzImageGroupIndex='1'") +
                               add("hood",
                                   "qzCategoryType='image' qzImageGroupIndex='2' qzEnableHideCategory='NO' "
                                   "qzDependencyCategory='hat'") +
                               add("room", "qzCategoryType='layer' qzSceneName='page' qzLayerName='attic'") +
                               add("outfit", "qzCategoryType='preset'") +
                               "<qzAction qzType='initDressUpController' qzControllerName='doll' "
                               "qzControllerType='DressUp' " +
                               init + "/></qzActionsGroup>"),
                 "<qzLayer qzName='attic'/>");
        // Sent after the page is open, since the controller has to exist. Each garment is its own
        // sender, because the controller compares the sender's image group with that of the
        // category.
        for (const char* id : {"hat", "hood"}) send("registerObject", {id}, id);
    }
    void send(const std::string& message, const std::vector<std::string>& params = {},
              const char* from = "chest") {
        book().getCurrentScene()->getController("doll")->handleMessage(object(from), message, params);
    }
    // A garment that is off has no node, which counts as a width of 0.
    static float shown(const std::string& id) { return node(id) ? node(id)->contentSize().width : 0; }
    static std::string answer(const std::string& script) {
        std::string result;
        // A true result from evaluate means that the script didn't run through, and whatever it
        // left in the result is dropped.
        return CQZActionsInterfaces::ms_pScriptExecution->evaluate(script, result) ? "failed" : result;
    }
};

TEST_F(Outfits, pipChoosesClothesAndAPlaceAndKeepsThem) {
    openPlayground("outfits");
    seconds(0.5);
    for (const char* choice : {"outfits_bobble", "outfits_green", "outfits_pond", "outfits_skates"})
        tap(choice);
    // The chosen item first flies to the doll as a copy, so the shoes have no node yet right after
    // the tap.
    EXPECT_FALSE(node("outfits_shoes")) << "they are on their way";
    seconds(0.7);
    EXPECT_EQ(played("bubble"), 4);
    EXPECT_TRUE(leavesNothingBehind());

    turnTo("playground/outfits");
    seconds(0.5);
    EXPECT_EQ(object("outfits_hat")->getActiveImageName(), "playground/wardrobe/bobble.png");
    EXPECT_TRUE(node("outfits_hat") && node("outfits_shirt")->color() == stage::Color3(137, 198, 102));
    EXPECT_TRUE(isLoaded("outfits_atThePond") && !isLoaded("outfits_atHome"));
    // One tap on the king swaps the bobble for the crown. The second tap takes off the hat and the
    // shoes but leaves the shirt.
    tap("outfits_king");
    frames(2);
    EXPECT_EQ(object("outfits_hat")->getActiveImageName(), "playground/wardrobe/crown.png");
    tap("outfits_king");
    frames(2);
    EXPECT_FALSE(node("outfits_hat") || node("outfits_shoes"));
    EXPECT_TRUE(node("outfits_shirt"));
    EXPECT_EQ(complaints(), "");
}

TEST_F(Outfits, whoWoreNothingIsDressedAtTheNextVisit) {
    openPlayground("outfits");
    for (int visit = 1; visit <= 2; ++visit) {
        seconds(0.5);
        // The first tap puts the hat on and the second takes it off, so the second visit starts
        // with nothing worn.
        for (int onAndOff = 1; onAndOff <= 2; ++onAndOff) {
            tap("outfits_bobble");
            seconds(0.7);
            EXPECT_EQ(bool(node("outfits_hat")), onAndOff == 1) << visit;
        }
        turnTo("blank");
        turnTo("playground/outfits");
    }
}

TEST_F(Outfits, stayOnWhereThePageAddsItsCategoriesAtEachVisit) {
    openDoll();
    send("setItem", {"hat", "1"});
    // The garments registered once, in openDoll. The later visits have to dress them from what was
    // kept, although the page adds its categories again each time.
    for (int visit = 2; visit <= 4; ++visit) {
        turnTo("blank"), turnTo("page");
        EXPECT_EQ(shown("hat"), 60) << visit;
        EXPECT_EQ(shown("hood"), 0) << visit;
    }
}

TEST_F(Outfits, anItemGoesOnAndOffAndHidesWhatDependsOnIt) {
    openDoll();
    // "-1" goes on to the next item, which is the first one when nothing is worn.
    send("setItem", {"hat", "-1"});
    EXPECT_EQ(shown("hat"), 100) << "the first one";
    // This must leave item 0 off, as the "00" that follows puts it on instead of taking it off.
    send("setItem", {"hat", "-2"});
    forget();
    // "00" is read as item 0, but the notifications below carry the text just as it was sent.
    send("setItem", {"hat", "00"});
    EXPECT_EQ(shown("hat"), 100);
    EXPECT_EQ(var("hat_isCategoryVisible"), "1");
    send("setItem", {"hat", "00"});
    EXPECT_TRUE(shown("hat") == 0 && !object("hat")->enabled.getBool());
    EXPECT_EQ(var("hat_isCategoryVisible"), "0");
    for (const char* name : {"Selected(category:hat,item:00)", "Selected(category:hat)",
                             "Unselected(category:hat,item:00)", "Unselected(category:hat)"})
        EXPECT_EQ(posted(std::string("dressUpItem") + name), 1) << name;

    send("setDefaultItem", {"hat", "1"});
    // Choosing a worn item again takes a hat off but not the hood, whose category has
    // qzEnableHideCategory='NO'.
    for (int twice = 0; twice < 2; ++twice) send("setItem", {"hood", "1"});
    EXPECT_TRUE(shown("hood") == 60 && shown("hat") == 0);
    // Back to the defaults: the hood has none and goes, and the hat returns with item 1, which is
    // 60 wide.
    send("reset");
    EXPECT_TRUE(shown("hood") == 0 && shown("hat") == 60);

    IDressUpWardrobe& ofDesigner = *WUX::findState<IDressUpWardrobe>();
    // Group 2 is that of the hood, so this puts on its item 0 and hides the hat once more.
    ofDesigner.changeCategoryItem(ofDesigner.getCategoryNameFromCategoryGroupIndex(2), 0);
    EXPECT_TRUE(shown("hood") == 100 && shown("hat") == 0);
    EXPECT_EQ(complaints(), "");
}

TEST_F(Outfits, theLaterChoiceHoldsAgainstACopyThatStillFlies) {
    openDoll("qzUseSetItemAnimation='YES'");
    // Each case has the width that must be left: choosing item 1 again takes it off, resetAll
    // clears the doll, and the new default is item 0 with 100. The first two end with no hat, so
    // the next one starts bare.
    const std::pair<std::vector<std::string>, float> later[] = {
        {{"setItem", "hat", "1"}, 0}, {{"resetAll"}, 0}, {{"setDefaultItem", "hat", "0"}, 100}};
    for (const auto& [message, width] : later) {
        send("setItem", {"hat", "1"});
        // The copy is still in the air after 0.2 seconds. If it landed regardless of the later
        // message, the width would be 60.
        seconds(0.2);
        send(message[0], {message.begin() + 1, message.end()});
        seconds(0.6);
        EXPECT_EQ(shown("hat"), width) << message[0];
    }
}

TEST_F(Outfits, wrongMessagesAreToldAndChangeNothing) {
    openDoll();
    // Item 1 is put on first, so a message that is refused but still changes the hat would show in
    // its width.
    send("setItem", {"hat", "1"});
    // The hat has items 0 and 1 and the room has the single layer 0, so 2 and 1 are the first
    // numbers past the end. The chest is the sender throughout, and its image group isn't that of
    // the hat.
    const std::pair<std::vector<std::string>, const char*> cases[] = {
        {{"dance"}, "Unknown message sent to DressUpController (dance)"},
        {{"setItem", "hat"}, "with 1 parameters instead of >=2"},
        {{"setItem", "cape", "0"}, "with a category that doesn't exist - cape"},
        {{"setItem", "hat", "2"}, "hat has no item 2"},
        {{"setItem", "outfit", "0"}, "outfit has no item 0"},
        {{"setDefaultItem"}, "with 0 parameters instead of 2"},
        {{"registerObject", "cape"}, "with unexist category - cape"},
        {{"registerObject", "hat"}, "The image group index of the object chest doesn't match"},
        {{"setItem", "room", "1"}, "Layer index 1 doesn't exist in the layer category"},
    };
    for (const auto& [message, told] : cases) {
        forget();
        send(message[0], {message.begin() + 1, message.end()});
        EXPECT_THAT(complaints(), HasSubstr(told));
        EXPECT_EQ(shown("hat"), 60) << told;
    }
    EXPECT_FALSE(isLoaded("attic"));
}

TEST_F(Outfits, aScriptChoosesAndItsHandlesEndWithWhatTheyHold) {
    folders.write("content/packages/doll/doll.manifest", "<Dependencies/>");
    // The hook runs at each start of the controller and first moves the handles of the visit
    // before to oldDoll and oldHat. These are empty at the first visit.
    folders.write("content/packages/doll/DressUpBehavior.bvr", R"(
        return Behavior.createBehavior("DressUpBehavior", function(self)
            function self:onInitController(controller)
                oldDoll, oldHat = doll, hat
                doll, hat = controller, controller:getCategories()[1]
            end
            return self
        end))");
    openDoll("qzBehaviorId='chest'", "<qzBehavior qzName='DressUpBehavior'/>");
    // Joins two answers: the id of the object that shows the hat, and the category that the hood
    // hides, both "hat".
    EXPECT_EQ(
        answer(
            "return hat:getPlaceHolders()[1]:getTargetId() .. doll:getCategories()[2]:getDependencies()[1]"),
        "hathat");
    answer("doll:setItem('hat', '1', true) return 0");
    EXPECT_EQ(shown("hat"), 60);
    // The third argument keeps the change quiet, so no selection is posted. A number like -7 takes
    // the item off.
    answer("doll:setItem('hat', '-7', true) return 0");
    EXPECT_EQ(shown("hat"), 0);
    EXPECT_EQ(posted("dressUpItemSelected(category:hat)"), 0);
    EXPECT_EQ(complaints(), "");

    turnTo("blank");
    turnTo("page");
    seconds(0.2);
    // The handles of the first visit answer nil instead of failing, while the new hat gives its
    // name.
    EXPECT_EQ(
        answer("return tostring(oldDoll:getCategories()) .. tostring(oldHat:getName()) .. hat:getName()"),
        "nilnilhat");
}

}  // namespace
