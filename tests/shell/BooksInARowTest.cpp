#include "Application.h"
#include "CMService.h"
#include "CVarsContainer.h"
#include "Director.h"
#include "EngineRenderer.h"
#include "Run.h"
#include "TestFolders.h"
#include "View.h"

using stage::Director;

namespace {

// An app that plays one book after the other.
struct BooksInARow : Run {
    static std::string load(const char* variable) {
        return "<qzAction qzType='loadVariable' qzVariable='" + std::string(variable) + "'/>";
    }
    void open(const TestFolders& book, const std::string& shape, const std::string& actions) {
        book.use();
        book.write("content/config.json", "{\"orientation\": \"" + shape + "\"}");
        book.write(
            "content/Mirovel.xml",
            "<qzScenes><qzScene qzName='page'><qzLayer qzName='main'><qzObject qzType='lable' qzImage='-'>"
            "<qzActionsGroup qzTrigger='automatic'>" +
                actions + "</qzActionsGroup></qzObject></qzLayer></qzScene></qzScenes>");
        nativeInit(768, 768);
        seconds(1);
    }
    static std::string var(const char* name) { return WUX::CVarsContainer::instance().getStringVar(name); }
};

TEST_F(BooksInARow, knowNothingOfEachOther) {
    const TestFolders first, second;
    const std::string keep =
        "<qzAction qzType='setVariable' qzVariable='stars' qzSave='1'><qzOperator qzConst='7'/>"
        "</qzAction>";
    open(first, "landscape", keep);
    EXPECT_EQ(var("stars"), "7");
    EXPECT_EQ(Director::get().winSize(), (stage::Size{1024, 768}));
    stage::Application::quit();
    stage::Application::fail();
    closeBook();

    open(second, "portrait", load("stars"));
    EXPECT_EQ(var("stars"), "0");
    EXPECT_EQ(Director::get().winSize(), (stage::Size{768, 1024}));
    EXPECT_FALSE(stage::Application::quitting() || stage::Application::failed());
    closeBook();

    open(first, "landscape", load("stars"));
    EXPECT_EQ(var("stars"), "7");
    closeBook();
}

TEST_F(BooksInARow, mayBeLeftWhileTheyReadAPage) {
    const TestFolders book;
    const auto again = [&] {
        open(book, "portrait",
             "</qzActionsGroup><qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='again'>"
             "<qzAction qzType='moveToSceneAsync' qzSceneName='page' qzOnCompletedNotification='here'/>"
             "</qzActionsGroup><qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='here'>"
             "<qzAction qzType='setVariable' qzVariable='here'><qzOperator qzConst='1'/></qzAction>");
        WUX::CMService::sendToNotificationCenter("again");
        frame();
    };
    again();
    closeBook();
    again();
    seconds(1);
    EXPECT_EQ(var("here"), "1");
    closeBook();
}

TEST_F(BooksInARow, mayEndWithTheApp) {
    const TestFolders book;
    EXPECT_EXIT((open(book, "portrait", ""), std::exit(0)), testing::ExitedWithCode(0), "");
}

}  // namespace
