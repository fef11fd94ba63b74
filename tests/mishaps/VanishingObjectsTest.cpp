/*
 * Lets objects, layers and pages disappear while their own scripts, actions or games are still at
 * work. Scripts given to script() remove or add objects from within start, reset and destroy, and
 * other tests do it through actions. Afterwards the ids left in the layer, the notes and an empty
 * error text show that the rest went on undisturbed.
 */
#include "CxmlTransformator.h"
#include "Files.h"
#include "InputScript.h"
#include "SmallBook.h"

using testing::HasSubstr;
using testing::Not;

namespace {

struct VanishingObjects : SmallBook {};

TEST_F(VanishingObjects, farewellsMayChangeTheirLayer) {
    // The list of objects changes by twenty at a time while the layer is saying goodbye to them.
    // Since c removes what a has added, a and d are left.
    script(R"(function hooks.a_reset() remove("b") for i = 1, 20 do add("new" .. i) end end
              function hooks.c_destroy() remove("c") for i = 1, 20 do remove("new" .. i) end end)");
    const std::string objects =
        hook + thing("a", hook) + thing("b", hook) + thing("c", hook) + thing("d", hook);
    openPage(layer("main", objects));
    for (const bool byPageTurn : {true, false}) {
        said();
        byPageTurn ? turnTo("page") : book().unloadLayer("main");
        // The last object must still get both farewells, though the list before it has changed.
        EXPECT_THAT(said(), HasSubstr("d.reset d.destroy"));
        EXPECT_EQ(idsIn("main"), "a d ");
        // Brings b and c back for the second round. Without c, nothing would remove the objects
        // that a adds.
        restart();
        turnTo("page");
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(VanishingObjects, scriptsMayRemoveTheirOwnObject) {
    // remove returns true, so the condition of a holds and its action is stopped only by the
    // object being gone. The second group of a must stay silent too. In d, the script of a part
    // removes the object around it.
    openPage(
        layer("main",
              hook +
                  thing("a", on("2101", "<qzOperator qzScript='return remove(\"a\")'/>" + set("aPlayed")) +
                                 on("2101", set("aPlayed"))) +
                  thing("b", "<qzActionsGroup qzTrigger='automatic'>" +
                                 set("b", "qzScript='return remove(\"b\")'") + "</qzActionsGroup>") +
                  thing("c", "<qzVisibleScript>return remove('c')</qzVisibleScript>") +
                  thing("d", parts(thing("part", "<qzVisibleScript>return remove('d')</qzVisibleScript>"))) +
                  thing("e")));
    post("2101");
    EXPECT_EQ(idsIn("main"), "e ");
    // The nodes have to go along with their objects.
    EXPECT_EQ(layerNamed("main").getEngineNode()->children().size(), 1u);
    EXPECT_EQ(var("aPlayed"), "");
    EXPECT_EQ(errors(), "");
}

TEST_F(VanishingObjects, aCannonBallMayEndItsOwnWorld) {
    const std::string objects =
        thing("shot", on("2101", act("unLoadLayer", "qzData='main'")) +
                          on("2102", act("moveToScene", "qzSceneName='blank'"))) +
        thing("cannon", "", "qzType='cannon' qzCannonballId='shot' qzStartFireNotificationId='fire'");
    openPage(layer("main", objects));
    for (const char* end : {"2101", "2102"}) {
        post("fire"), frames(4);
        // Shot, cannon and the ball just fired. The first is the shot itself, which carries the
        // same groups as the ball.
        ASSERT_EQ(layerNamed("main").m_childObjects.size(), 3u);
        layerNamed("main").m_childObjects[0]->stopHandlingNotifications();  // only the ball answers
        post(end), seconds(1);
        turnTo("page");
        EXPECT_EQ(idsIn("main"), "shot cannon ") << end;
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(VanishingObjects, aScriptMayLeaveThePageWhileAGameMovesItsPiece) {
    script(R"(function back()
        return hooks.targets.ApplicationObject:getComponent("IApplicationComponent"):activateBackButton() end)");
    const std::string dragBegan = "2044";
    // The hook given beside the page is what enters ApplicationObject in hooks.targets. Dragging
    // the piece posts 2044, whose script leaves for blank while the drag is still going on.
    openPage("<qzBackBehaviour qzBehavior='moveToScene' qzSceneName='blank'/>" +
                 layer("main", thing("1", on(dragBegan, "<qzOperator qzScript='return back()'/>")) +
                                   thing("game", "",
                                         "qzType='placementPuzzle' qzImage='red.png' qzObjectsIdList='1' "
                                         "qzGameStartButton='red.png' qzMenuBackgroundImage='red.png' "
                                         "qzMenuIsOpenOnStart='YES'")),
             hook);
    ASSERT_TRUE(waitUntil([] { return var("PuzzleIsOpen") == "1"; }));
    const stage::Point piece = stage::InputScript::middleOf(
        *layerNamed("puzzleDeckItemsLayer").m_childObjects.back()->getEngineNode());
    drag(piece, {512, piece.y});
    EXPECT_EQ(page(), "blank");
    EXPECT_EQ(errors(), "");
}

TEST_F(VanishingObjects, everyRemainingObjectStartsOnce) {
    // When a removes itself, b moves up to its place, and counting on to the next index would skip
    // b. c is removed before its turn and must not start.
    script(R"(function hooks.a_start() remove("a") end function hooks.b_start() remove("c") end)");
    openPage(layer("main", hook + thing("a", hook) + thing("b", hook) + thing("c", hook) + thing("d", hook)));
    const std::string all = said();
    EXPECT_THAT(all, testing::MatchesRegex("a.start .*b.start .*d.start main.start "));
    EXPECT_THAT(all, Not(HasSubstr("c.start")));
}

TEST_F(VanishingObjects, anIndicatorMayClearItself) {
    openPage(layer(
        "main",
        thing("12900",
              on("2101", act("loadLayer", "qzData='main' qzClearActivityIndicators='YES' qzZIndex='5'")))));
    post("2101");
    EXPECT_EQ(idsIn("main"), "");
    // The order is still set although the object that carried the action has cleared itself away.
    EXPECT_EQ(layerNamed("main").getEngineNode()->zOrder(), 5);
}

TEST_F(VanishingObjects, actionsBesideADeletionPlayAndTheirSoundEndsWithThePage) {
    // The deletion comes first, so the steps after it run without their object. The sound is
    // endless and must still end with the page.
    openPage(
        layer("main", thing("a", on("2101", "<qzSequenceGroup>" + act("deleteObject") + set("done") +
                                                act("playSound", "qzFile='tone.wav' qzActionRepeat='-1'") +
                                                "</qzSequenceGroup>"))));
    post("2101");
    EXPECT_FALSE(object("a"));
    EXPECT_EQ(var("done"), "1");
    EXPECT_EQ(played("tone"), 1);
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(VanishingObjects, aScriptTidiesUpAsItsPageIsLeft) {
    // The layer starts twice and ends twice below, so an object that missed its removal would
    // still be listed at the end.
    script(R"(function hooks.main_start() add("made") end function hooks.main_destroy() remove("made") end)");
    openPage(layer("main", hook));
    turnTo("blank");
    turnTo("page");
    book().unloadLayer("main");
    EXPECT_EQ(idsIn("main"), "");
}

TEST_F(VanishingObjects, emittedCopiesGoWithTheirNodeAndAreNeverSaved) {
    // The copy would live for 60 seconds, so it is still there when the layer is left.
    openPage(layer("main", thing("a", on("2101", act("emitObject", "qzDuration='60'")))));
    const std::function<void()> leavings[]{[&] { turnTo("page"); },
                                           [&] { book().unloadLayer("main"), book().loadLayer("main"); }};
    for (const auto& leave : leavings) {
        post("2101");
        EXPECT_EQ(idsIn("main"), "a a ");
        ASSERT_TRUE(CxmlTransformator::writeXml(0, layerNamed("main"), {}, folders / "saved.xml", false));
        const std::string saved = *stage::readFile(folders / "saved.xml");
        // Without this, the next check would also hold for a file with no object at all, as both
        // searches would return npos.
        EXPECT_NE(saved.find("<qzObject>"), saved.npos);
        // First and last find are the same, so exactly one object was saved.
        EXPECT_EQ(saved.find("<qzObject>"), saved.rfind("<qzObject>"));
        leave();
        EXPECT_EQ(idsIn("main"), "a ");
    }
}

}  // namespace
