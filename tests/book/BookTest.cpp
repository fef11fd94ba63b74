#include <gmock/gmock.h>

#include "CQZActionsInterfaces.h"
#include "FindObjects.h"
#include "IPopups.h"
#include "Image.h"
#include "PlayedBook.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

TEST_F(PlayedBook, turnsItsPages) {
    ASSERT_TRUE(open());
    EXPECT_EQ(name(), "first");
    EXPECT_TRUE(reacts());

    book.goToNext();
    EXPECT_TRUE(book.getInTransition());
    seconds(1);
    EXPECT_FALSE(book.getInTransition());
    EXPECT_EQ(name(), "second");
    EXPECT_TRUE(reacts());

    book.goTo(2, 99, 0.5, false);  // an unknown transition
    seconds(1);
    EXPECT_EQ(name(), "third");
    EXPECT_TRUE(reacts());

    book.goToPrevious();
    seconds(1);
    EXPECT_EQ(name(), "second");
    EXPECT_TRUE(reacts());
    book.startBook(fade);
    seconds(1.3);
    EXPECT_THAT(journal("book"),
                ElementsAre("page index=0 name=first", "page index=1 name=second", "page index=2 name=third",
                            "page index=1 name=second", "page index=0 name=first"));
}

TEST_F(PlayedBook, turnsOnInTheMiddleOfATurn) {
    ASSERT_TRUE(open());
    book.goTo(1, fade, 1, false);
    seconds(0.5);
    book.goTo(2, fade, 1, false);
    seconds(0.5);
    EXPECT_TRUE(book.getInSceneTransition());
    seconds(1);
    EXPECT_THAT(journal("book"), ElementsAre("page index=0 name=first", "page index=2 name=third"));
    EXPECT_TRUE(reacts());
}

// A script that says goodbye to its page may ask for another one than that which is being built.
TEST_F(PlayedBook, opensOnePageAtATime) {
    ASSERT_TRUE(open());
    struct Farewell : ILayerObserver {
        explicit Farewell(CBook& opened) : book(opened) {}
        void onLoad(QzLayer*) override {}
        void onReset(QzLayer*) override { book.goTo(2, fade, 0, false); }
        void onDestroy(QzLayer*) override {}
        CBook& book;
    } farewell(book);
    book.getScenes()->m_scenes[0]->m_layers[0]->addObserver(&farewell);
    book.goTo(1, fade, 0, false);
    seconds(0.5);
    EXPECT_EQ(name(), "second");
    EXPECT_TRUE(reacts());
}

TEST_F(PlayedBook, hearsNoTouchesWhileAPageTurns) {
    ASSERT_TRUE(open());
    book.goTo(1, fade, 0, false);
    for (int i = 0; i < 600 && book.getInTransition(); ++i) frame();
    book.goTo(2, fade, 1, false);  // though touches were about to be heard again
    seconds(0.3);
    EXPECT_FALSE(reacts());
    seconds(1);
    EXPECT_TRUE(reacts());
}

TEST_F(PlayedBook, staysUsableWhenAPageCannotBeOpened) {
    ASSERT_TRUE(open());
    const auto stillWorks = [&] {
        seconds(1);
        EXPECT_EQ(name(), "first");
        EXPECT_FALSE(book.getInTransition() || book.getInSceneTransition());
        EXPECT_TRUE(reacts());
    };
    book.goToPrevious();  // there is none
    stillWorks();

    folders.write(
        "content/third.xml",
        "<qzScene qzName='third'><qzLayer qzName='pond'>"
        "<qzBehavior qzName='Frog'/><qzObject qzType='lable' qzImage='x'><qzBehavior qzName='Frog'/>"
        "</qzObject></qzLayer>\n<qzWrong/></qzScene>");
    book.goTo(2, fade, 0.5, false);
    stillWorks();
    EXPECT_THAT(journal("message").back(), HasSubstr("third.xml\nin line #2"));

    // Too late to stay: the engine's scene is gone when the page is built. The one before is built anew.
    struct : ILayerObserver {
        void onLoad(QzLayer*) override { CQZActionsInterfaces::ms_pGraphicInteface->activateNextScene(); }
        void onReset(QzLayer*) override {}
        void onDestroy(QzLayer*) override {}
    } thief;
    book.getScenes()->m_scenes[1]->m_layers[0]->addObserver(&thief);
    book.goTo(1, fade, 0.5, false);
    stillWorks();
}

TEST_F(PlayedBook, startsAPageWhenItsPopupIsClosed) {
    struct : IPopups {
        bool isReadyToShowPopup() override { return true; }
        void showPopup(std::function<void()> callback) override { closed = std::move(callback); }
        void showPopupOnSessionStart() override {}
        void showPopupAt(const std::string&) override {}
        void resetSession() override {}
        void toggleAnnouncements() override {}
        std::function<void()> closed;
    } popups;
    ASSERT_TRUE(open());
    CQZActionsInterfaces::ms_pPopups = &popups;
    book.goToNext();
    seconds(1);
    EXPECT_FALSE(reacts());
    EXPECT_TRUE(book.getInTransition());
    CQZActionsInterfaces::ms_pPopups = nullptr;
    popups.closed();
    seconds(0.2);
    EXPECT_TRUE(reacts());
    EXPECT_FALSE(book.getInTransition());
}

TEST_F(PlayedBook, keepsNothingOfABookThatCannotBeRead) {
    EXPECT_FALSE(open("<qzLayer"));
    EXPECT_EQ(book.getScenes(), nullptr);
    EXPECT_TRUE(open());
    EXPECT_EQ(name(), "first");
}

TEST_F(PlayedBook, loadsAndUnloadsLayers) {
    ASSERT_TRUE(open("", R"(<qzLayer qzName='menu' qzLoadAtInit='NO'>
        <qzObject qzType='lable' qzImage='yes' qzId='yes'><qzBasePosition x='20' y='20'/></qzObject>
        <qzLayers><qzLayer qzName='shown'/><qzLayer qzName='hidden' qzLoadAtInit='NO'/></qzLayers>
        </qzLayer>)"));
    struct : ILayerObserver {
        void onLoad(QzLayer*) override {}
        void onReset(QzLayer* layer) override {
            CQZActionsInterfaces::ms_pContentController->unloadLayer(layer);
        }
        void onDestroy(QzLayer*) override {}
    } closer;  // as scripts that close what is closing already
    book.getCurrentScene()->m_layers[1]->addObserver(&closer);
    EXPECT_FALSE(book.checkIfLayerIsLoaded("menu"));
    EXPECT_EQ(book.loadLayer("shown", 0, 0, -1, true, false), 0);  // what it stands on isn't there
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_GT(book.loadLayer("menu", 0, 0, -1, true, false), 0);
        EXPECT_EQ(book.loadLayer("menu", 0, 0, -1, true, false), 0);  // again
        EXPECT_TRUE(book.checkIfLayerIsLoaded("shown"));
        EXPECT_FALSE(book.checkIfLayerIsLoaded("hidden"));
        EXPECT_TRUE(CCreativeStructHelper::getObjectByQzId("yes")->getEngineNode());
        book.unloadLayer("menu");
        EXPECT_FALSE(book.checkIfLayerIsLoaded("menu") || book.checkIfLayerIsLoaded("shown"));
    }
}

TEST_F(PlayedBook, showsAWheelWhileAPictureIsOnItsWay) {
    const auto picture = [&](const std::string& file) {
        std::filesystem::create_directories(std::filesystem::path(folders / file).parent_path());
        stage::Image(4, 4).save(folders / file);
        stage::fileChanged(folders / file);
    };
    picture("content/platform/misc/activityindicator.png");
    picture("content/frame.png");
    ASSERT_TRUE(open("", "<qzLayer qzName='shop'><qzObject qzType='delayed' qzImage='" +
                             (folders / "documents/cover.png") +
                             "' qzWaitingBackgroudImage='frame.png'/></qzLayer>"));
    const auto shown = [&] {
        std::string all;
        for (const auto& object : book.getCurrentScene()->m_layers[1]->m_childObjects)
            all += object->getType() + (object->getEngineNode() ? " shown " : " ");
        return all;
    };
    for (int visit = 0; visit < 3; ++visit) {
        EXPECT_EQ(shown(), "regularSprite shown delayed ") << visit;
        book.goTo(0, fade, 0, true);
        frames(3);
    }
    picture("documents/cover.png");
    book.goTo(0, fade, 0, true);
    frames(3);
    EXPECT_EQ(shown(), "regularSprite delayed shown ");
}

TEST_F(PlayedBook, forgetsPagesThatWereLeftLongAgo) {
    for (const char* name : {"fourth", "fifth"})
        folders.write("content/" + std::string(name) + ".xml", page(name, ""));
    const std::string import = "<qzSceneImport dynamic='yes'>";
    ASSERT_TRUE(open("<qzScenesCachingDepth>1</qzScenesCachingDepth>" + import +
                     "fourth.xml</qzSceneImport>" + import + "fifth.xml</qzSceneImport>"));
    const auto read = [&] {
        std::string all;
        for (const auto& at : book.getScenes()->m_scenes) all += at->m_layers.empty() ? '-' : 'x';
        return all;
    };
    std::string history;
    for (const int index : {2, 3, 4, 3, 2}) {
        book.goTo(index, fade, 0.1f, true);
        seconds(0.5);
        history += read() + " ";
    }
    EXPECT_EQ(history, "xxx-- xxxx- xx-xx xx-xx xxxx- ");
    book.goTo(4, fade, 1, true);
    book.goTo(3, fade, 0, true);  // in the middle of that turn
    seconds(0.5);
    EXPECT_EQ(read(), "xx-xx");
}

TEST_F(PlayedBook, keepsTheOpenPageEvenIfNoneShallBeKept) {
    ASSERT_TRUE(open("<qzScenesCachingDepth>-1</qzScenesCachingDepth>"));
    EXPECT_THAT(journal("log"), Contains(HasSubstr("scenesCachingDepth >= 0")));
    book.goTo(2, fade, 0, false);
    seconds(0.2);
    EXPECT_TRUE(reacts());
}

}  // namespace
