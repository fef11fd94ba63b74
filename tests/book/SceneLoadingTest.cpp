/*
 * Checks how a page is loaded in the background and then turned to, including what happens when
 * requests collide or fail. The first page has one action group for each notification, and ask()
 * sends these by name. The third page shows a picture that no other page uses, so its texture
 * tells whether that page's pictures are still held.
 */
#include <gmock/gmock.h>

#include "Image.h"
#include "PlayedBook.h"
#include "TextureCache.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

// The first page asks for others by notifications.
struct SceneLoading : PlayedBook {
    SceneLoading() {
        stage::Image(4, 4).save(folders / "content/cat.png");
        folders.write(
            "content/third.xml",
            page("third",
                 "<qzLayer qzName='cat'><qzObject qzType='regularSprite' qzImage='cat.png'/></qzLayer>"));
        // The action is pasted in with its quotes, so it can bring further attributes along, as
        // "prepare" does. "fourth" names a page that this book doesn't have.
        const auto asks = [](const std::string& name, const std::string& action) {
            return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + name +
                   "'><qzAction qzType='moveToSceneAsync' qzSceneName=" + action + "/></qzActionsGroup>";
        };
        open("",
             "<qzLayer qzName='doors'><qzObject qzType='lable' qzImage='doors'>" + asks("turn", "'third'") +
                 asks("turn too", "'second'") + asks("again", "'first'") + asks("nowhere", "'fourth'") +
                 asks("prepare", "'third' qzOnCompletedNotification='turn too'") + "</qzObject></qzLayer>");
    }
    // Lets no frame pass, so two requests in a row meet before the first can finish.
    void ask(const char* name) { book.sendNotification(name, nullptr); }
};

TEST_F(SceneLoading, turnsThePageWhenTheOtherOneIsReady) {
    ask("turn");
    // The earlier request wins: this one is only logged and the book ends on "third".
    ask("turn too");
    seconds(0.2);
    EXPECT_THAT(journal("log"), Contains(HasSubstr("another MoveToSceneAsync has not finished")));
    EXPECT_TRUE(book.getInTransition());
    seconds(1.2);
    EXPECT_EQ(name(), "third");
    EXPECT_TRUE(reacts());
    EXPECT_THAT(journal("analytics"), Contains("end name=QZ_Scene_Async_Load_02"));
}

TEST_F(SceneLoading, tellsThatAPageIsReadyInsteadOfTurning) {
    auto& textures = stage::Director::get().textures();
    ask("prepare");
    for (int i = 0; i < 30 && !book.getInTransition(); ++i) {  // "turn too" goes on from here
        // Throws out unused textures in every frame, so cat.png only survives if the loading holds
        // on to it until the page is ready.
        textures.removeUnused();
        frame();
    }
    EXPECT_TRUE(book.getScenes()->m_scenes[2]->m_bImported);
    EXPECT_TRUE(textures.get("cat.png"));
    seconds(1.2);
    EXPECT_EQ(name(), "second");
}

TEST_F(SceneLoading, givesWayToWhoTurnsThePageMeanwhile) {
    ask("turn");
    frame();
    // The direct turn wins over the loading begun a frame earlier, and the picture loaded for the
    // third page must not stay in use.
    book.goTo(1, fade, 0, false);
    seconds(1.5);
    EXPECT_EQ(name(), "second");
    stage::Director::get().textures().removeUnused();
    EXPECT_FALSE(stage::Director::get().textures().get("cat.png"));

    book.goTo(0, fade, 1, false);
    frames(3);
    // A request made during a turn must not lead away from the page that is being opened.
    ask("turn");  // while it turns
    seconds(1.5);
    EXPECT_EQ(name(), "first");
}

TEST_F(SceneLoading, goesOnAfterAPageThatCannotBeLoaded) {
    ask("nowhere");
    seconds(0.2);
    EXPECT_THAT(journal("log"), Contains(HasSubstr("MoveToSceneAsync failed to find scene fourth")));
    // Replaced after the book has opened, which still has an effect because this file is read only
    // when the page is needed.
    folders.write("content/third.xml", "<qzScene");
    ask("turn");
    seconds(0.2);
    EXPECT_THAT(journal("log"), Contains(HasSubstr("MoveToSceneAsync failed to load scene third")));
    // A failed loading must leave the open page usable and let a later request through.
    EXPECT_TRUE(reacts());
    ask("again");  // the open page itself
    seconds(1.5);
    EXPECT_EQ(journal("book").size(), 2u);
}

}  // namespace
