/*
 * Plays message boxes and the parental gate in a real book, mostly by taps at screen points. A box
 * is opened by an action of the page, and its answer comes back as a notification that the tests
 * count; a gate holds back the action after it until it is passed. The pages are written as XML
 * inside the tests, and time must run between opening and tapping.
 */
#include "FindLayers.h"
#include "Label.h"
#include "ParentalGateManager.h"
#include "PlayedActions.h"
#include "RealBook.h"

namespace {

using DialogActions = PlayedActions;

TEST_F(RealBook, aMessageBoxIsAnsweredOnce) {
    // The title becomes part of the first notification, so yesSleep? and yesEat? tell which box
    // was answered. There are three buttons but two notifications: Later closes the box and posts
    // neither.
    const auto question = [](const std::string& trigger, const std::string& title) {
        return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + trigger +
               "'><qzAction qzType='showMessageBox' qzTitle='" + title +
               R"('><qzText>Pip is tired.</qzText>
            <qzButtonText>Yes</qzButtonText><qzButtonText>No</qzButtonText><qzButtonText>Later</qzButtonText>
            <qzNotificationIdentifyerList>yes)" +
               title + R"(</qzNotificationIdentifyerList>
            <qzNotificationIdentifyerList>no</qzNotificationIdentifyerList></qzAction></qzActionsGroup>)";
    };
    openPage("<qzLayer qzName='bed'><qzObject qzType='lable' qzImage='z'>" + question("sleep", "Sleep?") +
             question("eat", "Eat?") + "</qzObject></qzLayer>");
    const stage::Point yes{332, 292}, no{512, 292}, later{692, 292}, beside{10, 10};
    // The second tap of a row falls where a button was and must not count. In {no, yes, 0, 1} the
    // first tap posts no, and the yes after it finds no box. A tap beside the box closes it
    // without an answer.
    const struct {
        stage::Point first, second;
        int yes, no;
    } cases[] = {{yes, yes, 1, 0}, {no, yes, 0, 1}, {later, no, 0, 0}, {beside, no, 0, 0}};
    for (const auto& row : cases) {
        forget();
        post("sleep");
        post("eat");  // one is enough
        seconds(1);
        tap(row.first);
        tap(row.second);
        seconds(1);
        EXPECT_EQ(std::pair(posted("yesSleep?"), posted("no")), std::pair(row.yes, row.no));
        // One layer is the page's own, so the box has taken its layer away.
        EXPECT_EQ(book().getCurrentScene()->m_layers.size(), 1);
    }
    // A box left open when the page is turned must not block the next one.
    post("sleep");
    turnTo("blank");
    turnTo("page");
    post("eat");
    seconds(1);
    tap(yes);
    EXPECT_EQ(posted("yesEat?"), 1);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(RealBook, aMessageBoxSpeaksTheLanguageOfTheChild) {
    // Each text is translated into itself in brackets, so an untranslated one would show up
    // without them.
    std::string list = "<plist><dict>", shown;
    for (const char* text : {"Sleep?", "Pip is tired.", "Yes", "No"})
        list += "<key>" + std::string(text) + "</key><string>(" + text + ")</string>";
    folders.write("content/language.plist", list + "</dict></plist>");
    openPage(R"(<qzLayer qzName="bed"><qzObject qzType="lable" qzImage="z">
        <qzActionsGroup qzTrigger="automatic"><qzAction qzType="showMessageBox" qzTitle="Sleep?">
        <qzText>Pip is tired.</qzText><qzButtonText>Yes</qzButtonText><qzButtonText>No</qzButtonText>
        </qzAction></qzActionsGroup></qzObject></qzLayer>)");
    seconds(1);
    // A std::function, because the lambda calls itself. It reads a node before its children, which
    // gives the order of the expected text.
    const std::function<void(const stage::Node&)> read = [&](const stage::Node& node) {
        if (const auto* label = dynamic_cast<const stage::Label*>(&node)) shown += label->text();
        for (const auto& child : node.children()) read(*child);
    };
    read(*CCreativeStructHelper::getLayer(book().getCurrentScene(), "messageBox")->getEngineNode());
    EXPECT_EQ(shown, "(Sleep?)(Pip is tired.)(Yes)(No)");
}

TEST_F(RealBook, aBookWithoutFilesOfItsOwnShowsTheWholeGate) {
    configure(R"({"orientation": "landscape", "parentalGateFrequency": "always"})");
    openPage(R"(<qzLayer qzName="shop"><qzObject qzType="lable" qzId="shop" qzImage="shop">
        <qzBasePosition x="5" y="5"/><qzActionsGroup><qzAction qzType="startBookshelf"/>
        <qzAction qzType="sendNotification" qzNotificationIdentifyer="passed"/></qzActionsGroup></qzObject></qzLayer>)");
    tap("shop");
    seconds(1);
    // The notification stands behind the action that opens the gate and has to wait.
    EXPECT_EQ(posted("passed"), 0);
    for (int i = 0; i < 4; ++i) tap(stage::Point{737, 346});  // the octopus
    EXPECT_TRUE(waitFor("passed"));

    int failed = 0;
    ParentalExternalGateManager::createReadAndTapGate({}, [&] { ++failed; });
    seconds(1);
    // Going to the background and back ends the open gate as failed, and just once.
    input("background");
    input("foreground");
    seconds(1);
    EXPECT_EQ(failed, 1);
    EXPECT_EQ(errors(), "");
}

}  // namespace
