/*
 * Opens and closes several books within one process and checks that nothing but their own saved
 * state passes from one to the next. Each book has a folder of its own; open() writes its files
 * there, makes the folder the current one and starts the engine, and closeBook() ends it. Between
 * the two the tests send notifications, to which the actions in the page respond. The same steps
 * are run for a second book because leftovers of the first, such as listeners, scripts or
 * variables, would only show there.
 */
#include <gmock/gmock.h>

#include "Application.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Clock.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "EngineRenderer.h"
#include "Files.h"
#include "FindLayers.h"
#include "FrameLoop.h"
#include "FullDisk.h"
#include "Journal.h"
#include "LocalNotificationManager.h"
#include "QZSimpleAudioEngine.h"
#include "QzEngineRestartScene.h"
#include "Run.h"
#include "ScriptExecutionInterface.h"
#include "TestFolders.h"
#include "View.h"

using stage::Director;

namespace {

// An app that plays one book after the other.
struct BooksInARow : Run {
    static std::string load(const char* variable) {
        return "<qzAction qzType='loadVariable' qzVariable='" + std::string(variable) + "'/>";
    }
    static std::string set(const std::string& variable, const std::string& value) {  // and keeps it
        return "<qzAction qzType='setVariable' qzSave='1' qzVariable='" + variable +
               "'><qzOperator qzConst='" + value + "'/></qzAction>";
    }
    // Continues the text of open(), which places the actions inside an open group. So this closes
    // that group, opens its own and leaves it for open() or the next when() to close. Plain
    // actions must therefore stand before the first when().
    static std::string when(const std::string& notification, const std::string& actions) {
        return "</qzActionsGroup><qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" +
               notification + "'>" + actions;
    }
    // The actions belong to the only object of the first page, while ofBook is put behind that
    // page, at the level of the scenes.
    void open(const TestFolders& book, const std::string& shape, const std::string& actions,
              const std::string& ofBook = "") {
        book.write("content/config.json", "{\"orientation\": \"" + shape + "\"}");
        book.use();
        // An app asks for it to choose its window.
        EXPECT_EQ(WUX::ConfigurationService::instance().isLandscape(), shape == "landscape");
        book.write(
            "content/Mirovel.xml",
            "<qzScenes><qzScene qzName='page'><qzLayer qzName='main'><qzObject qzType='lable' qzImage='-'>"
            "<qzActionsGroup qzTrigger='automatic'>" +
                actions + "</qzActionsGroup></qzObject></qzLayer></qzScene>" + ofBook + "</qzScenes>");
        // The window is square on purpose: the size of the scene has to follow from the
        // orientation, 1024 x 768 or 768 x 1024.
        nativeInit(768, 768);
        seconds(1);
    }
    static std::string var(const char* name) { return WUX::CVarsContainer::instance().getStringVar(name); }
};

TEST_F(BooksInARow, knowNothingOfEachOther) {
    const TestFolders first, second;
    open(first, "landscape", set("stars", "7"));
    EXPECT_EQ(var("stars"), "7");
    EXPECT_EQ(Director::get().winSize(), (stage::Size{1024, 768}));
    // Both flags are raised only to see that the next book starts without them.
    stage::Application::quit();
    stage::Application::fail();
    closeBook();

    open(second, "portrait", load("stars"));
    // The variable was saved in the folder of the first book, so here it reads as 0, and as 7 once
    // that folder is in use again.
    EXPECT_EQ(var("stars"), "0");
    EXPECT_EQ(Director::get().winSize(), (stage::Size{768, 1024}));
    EXPECT_FALSE(stage::Application::quitting() || stage::Application::failed());
    closeBook();

    open(first, "landscape", load("stars"));
    EXPECT_EQ(var("stars"), "7");
    closeBook();
}

// What the app and the engine tell a book reaches the second one, too, and only that.
TEST_F(BooksInARow, playAlike) {
    const TestFolders books[2];
    // Two seconds are enough for a page turn that the notification may start.
    const auto post = [&](const char* name) {
        WUX::CMService::sendToNotificationCenter(name);
        seconds(2);
    };
    const auto page = [] { return CCreativeStructHelper::getCurrentSceneNameSafe(); };
    auto& reminders = WUX::LocalNotificationManager::sharedManager();
    for (const TestFolders& book : books) {
        book.write("content/packages/pond/pond.manifest", "<Dependencies/>");
        // The script listens to the sound manager and appends the owner of each sound to a global.
        // Two calls for one sound would thus read ballball.
        book.write("content/packages/pond/Ear.bvr", R"(return Behavior.createBehavior("Ear", function(self)
            heard = ""
            function self:initOnce()
                registrationManager:registerToService("ApplicationObject", "Ear", "soundManager")
            end
            function self:onPlay(owner) heard = heard .. owner end
            return self
        end))");
        open(book, "portrait",
             when("recent", "<qzAction qzType='goToRecentScene'/>") +
                 when("photo", "<qzAction qzType='pickImage' qzImagePickerSource='gallery'/>") +
                 when("second", "<qzAction qzType='moveToScene' qzSceneName='second'/>"),
             R"(<qzScene qzName='second'><qzBackBehaviour qzBehavior='moveToScene' qzSceneName='page'/>
                <qzLayer qzName='main'><qzObject qzType='lable' qzImage='&#xE123;'>
                    <qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='leave'>
                    <qzAction qzType='moveToScene' qzSceneName='page'/>
                </qzActionsGroup></qzObject></qzLayer></qzScene><qzBehavior qzName='Ear'/>)");
        // There is no recent page at the start of a book, so the page stays. In the second pass
        // this also shows that the visits of the first book are forgotten.
        post("recent");
        EXPECT_EQ(page(), "page");
        post("second");
        // The label on the second page consists of a single letter from the private use area,
        // which the fonts don't have. The message must appear for the second book as well.
        EXPECT_THAT(journal("log"), testing::Contains(testing::HasSubstr("No font has the letter")));
        key("back");
        seconds(2);
        EXPECT_EQ(page(), "page");

        // ElementsAre allows no further entries, so the ones before the pause have to go.
        stage::Journal::clear();
        stage::FrameLoop loop;
        loop.enterBackground();
        loop.leaveBackground();
        EXPECT_THAT(journal("notification"), testing::ElementsAre("post name=applicationEnterBackground",
                                                                  "post name=applicationEnterForground"));

        audio().playEffect(book.writeSound("content/a.wav"), 1, "ball");
        std::string heard;
        CQZActionsInterfaces::ms_pScriptExecution->evaluate("return heard", heard);
        EXPECT_EQ(heard, "ball");

        // The second book must not find the reminder that the first one has planned.
        EXPECT_FALSE(stage::readFile(book / "state/reminders.plist"));
        reminders.scheduleNotification("feed", stage::Clock::now() + 60, "", "", {});
        post("second");
        // This group belongs to the second page and leads back, for the group that answers to
        // photo is on the first page.
        post("leave");
        // Not sent with post(), whose two seconds would give the picker time to answer.
        WUX::CMService::sendToNotificationCenter("photo");
        frames(2);
        EXPECT_THAT(journal("focus"), testing::Contains("start name=ImagePickerController"));
        closeBook();  // before the answer comes
    }
    open(books[0], "portrait", "");
    // The reminder was set for a minute ahead during the first pass, so it falls due within this
    // one, though its book has been closed in between.
    seconds(60);
    EXPECT_THAT(journal("reminder"), testing::Contains("due id=feed text="));
    closeBook();
}

TEST_F(BooksInARow, saveTheirVariablesOnceAFrame) {
    const TestFolders books[2];
    const auto saved = std::make_shared<int>(0);
    // The listener holds a weak pointer only, so a call after the end of the test finds no counter
    // and does nothing.
    stage::onFileChanged([counted = std::weak_ptr(saved)](const std::string& path) {
        if (const auto count = counted.lock()) *count += path.ends_with("/userdata.plist");
    });
    for (const TestFolders& book : books) {
        const auto begin = [&] {
            // Loading both variables at the start brings the saved values back, which the checks
            // after each reopening rely on.
            open(book, "portrait",
                 load("pears") + load("plums") +
                     when("pick", set("pears", "3") + set("plums", "5") + set("pears", "4")) +
                     when("eat", set("plums", "1")));
        };
        begin();
        *saved = 0;
        WUX::CMService::sendToNotificationCenter("pick");
        frame();
        // Three variables are set in this frame, one of them twice, but the file is written a
        // single time.
        EXPECT_EQ(*saved, 1);
        WUX::CMService::sendToNotificationCenter("eat");
        // The new value of the plums hasn't been saved by the end of a frame, so closing the book
        // must do it. Pears 4 and plums 1 read as 41.
        Director::get().step();  // the frame doesn't end
        closeBook();
        begin();
        EXPECT_EQ(var("pears") + var("plums"), "41");
        WUX::CMService::sendToNotificationCenter("pick");
        {
            // The save at the end of this frame fails. The values must count as unsaved still, so
            // that closing the book writes them: 4 and 5, read as 45.
            const FullDisk full;
            frame();
        }
        closeBook();  // there is room again
        begin();
        EXPECT_EQ(var("pears") + var("plums"), "45");
        closeBook();
    }
}

TEST_F(BooksInARow, mayBeLeftWhileTheyReadAPage) {
    const TestFolders book;
    const auto begin = [&] {
        open(book, "portrait",
             when("again",
                  "<qzAction qzType='moveToSceneAsync' qzSceneName='page'"
                  " qzOnCompletedNotification='here'/>") +
                 when("here", set("here", "1")));
    };
    const auto read = [] { WUX::CMService::sendToNotificationCenter("again"); };
    begin();
    read();
    // The page is still being read when the book closes.
    frame();
    closeBook();
    begin();
    // The book is replaced with no frame or one frame in between, and the page is asked for right
    // after. The notice of its completion must not reach the book that takes over, so the variable
    // stays empty.
    for (const int frames : {0, 1}) {  // between the end of the page and that of its book
        stage::Director::get().replaceScene(QzEngineRestartScene::create(false, false));
        this->frames(frames);
        read();
        seconds(1);
        EXPECT_EQ(var("here"), "") << frames;
    }
    // With no restart in the way the same request does complete, which shows that the checks above
    // didn't pass for lack of a listener.
    read();
    seconds(1);
    EXPECT_EQ(var("here"), "1");
    closeBook();
}

TEST_F(BooksInARow, mayEndWithTheApp) {
    const TestFolders book;
    // Runs in a process of its own. exit() destroys the static objects while the book is open, and
    // that must still end with code 0.
    EXPECT_EXIT((open(book, "portrait", ""), std::exit(0)), testing::ExitedWithCode(0), "");
}

}  // namespace
