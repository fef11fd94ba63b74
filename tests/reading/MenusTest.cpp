/*
 * Opens books whose menus are shared by the pages, presses their buttons by picture name and
 * checks what is shown, posted, played or logged. SharedMenu writes the menu, a page read on
 * demand and any further pages, and then opens the book; settings and pictures that a test needs
 * are written before that. Opening a menu is followed by a wait, since its buttons slide into
 * place. Many tests end by asking for an empty error log, so a button that works but complains
 * fails as well.
 */
#include "CAppshelfActionMgr.h"
#include "CAreYouSureDialogHelper.h"
#include "CMService.h"
#include "DeviceServices.h"
#include "ObjectRegistry.h"
#include "ShownBook.h"

namespace {

using testing::HasSubstr;

// The menu stands in a file of its own; the second page is read on demand.
struct SharedMenu : ShownBook {
    // One test asks for unique ids, and that setting is static. It is taken back here so that it
    // doesn't reach the tests that follow.
    ~SharedMenu() override { ObjectRegistry::requireUniqueIds(false); }
    // The objects go into the menu's own XML, the settings into the head of the book. Both content
    // files are written first because openBook reads them.
    void open(const std::string& objects, const std::string& settings = "",
              const std::string& morePages = "") {
        folders.write("content/MirovelMenu.xml",
                      scenes("", "<qzScene><qzLayer qzName='menu'>" + objects + "</qzLayer></qzScene>"));
        folders.write("content/second.xml", "<qzScene><qzLayer qzName='own'/></qzScene>");
        openBook(scenes(settings, sceneWith("first") +
                                      "<qzSceneImport dynamic='yes'>second.xml</qzSceneImport>" + morePages));
    }
    static std::string games(const std::string& ids) {
        return "<qzObject qzType='gamesMenu' qzImage='menu' qzGamesIdList='" + ids +
               "'><qzHomeButtonPosition x='8' y='10'/></qzObject>";
    }
    static std::string settings(const std::string& ids, const std::string& direction = "down",
                                const std::string& x = "8") {
        return "<qzObject qzType='actionsMenu' qzImage='menu' qzButtonsIdList='" + ids +
               "' qzMenuOpenDirection='" + direction + "'><qzBasePosition x='" + x + "' y='90'/></qzObject>";
    }
    // The icons and the preferred language have to be there before the menu is built, as it marks
    // the language in use.
    void withLanguages(std::initializer_list<std::string> codes) {
        for (const std::string& code : codes) writePicture("language/" + code + "/lang_icon.png", 120, 120);
        WUX::LanguageService::setPreferredLanguage("en");
        open(settings("language"));
    }
};

TEST_F(SharedMenu, gamesMenuStartsEachGameOnEveryPage) {
    open(games("countingGame,memoryGame,jigsawPuzzle,paint,placementPuzzle,dressUpPuzzle"));
    const struct {
        const char *page, *game, *start;
    } cases[] = {{"first", "countingGame", "2514"},
                 {"second", "placementPuzzle", "2060"},
                 {"first", "dressUpPuzzle", "2062"},
                 {"second", "paint", "2745"}};
    // The rows alternate between the first page and the one read on demand, so the menu has to
    // work again after each turn, with a single background left over.
    for (const auto& row : cases) {
        turnTo(row.page);
        // What earlier rows posted is dropped, so the count of 1 below belongs to this row alone.
        forget();
        press("menuOpen.png", 3.5);
        // While the menu is open a second finger counts for nothing; choosing a game has to allow
        // several fingers again.
        EXPECT_FALSE(WUX::CMService::isMultipleTouchEnabled());
        press(std::string(row.game) + ".png", 2.5);
        EXPECT_EQ(posted(row.start), 1) << row.game;
        EXPECT_EQ(played("menuCloseSound"), 0);
        EXPECT_EQ(showing("menuOpen.png").opacity(), 255) << "no game begins here that would bring it back";
        EXPECT_EQ(allShowing("MenuBackground.png").size(), 1u);
        EXPECT_TRUE(WUX::CMService::isMultipleTouchEnabled());
        EXPECT_EQ(errors(), "");
    }
    post("2731");
    seconds(0.5);
    press("menuOpen.png", 3.5);
    // The last row left the book on the second page, so the home button really has to turn a page.
    press("homeButton.png", 2);
    EXPECT_EQ(page(), "first");
    EXPECT_TRUE(WUX::CMService::isMultipleTouchEnabled());
}

// A list of ids, a piece of the error it should cause (empty for none) and the number of paint
// buttons that should come of it. "Paint" with a capital is no known id, which leaves 2 of 3
// buttons, and of seven ids only six get one.
struct GamesList {
    const char *ids, *message;
    size_t buttons;
};
struct FaultyGamesMenu : SharedMenu, testing::WithParamInterface<GamesList> {};

TEST_P(FaultyGamesMenu, opensAndCloses) {
    open(games(GetParam().ids) + settings("games"));
    choose("games", 3.5);
    EXPECT_THAT(errors(), HasSubstr(GetParam().message));
    // An empty message is part of any text, so the line above proves nothing for it. This one
    // demands that the log is empty exactly when no message is expected.
    EXPECT_EQ(errors().empty(), std::string(GetParam().message).empty()) << errors();
    EXPECT_EQ(allShowing("/paint.png").size(), GetParam().buttons);
    ASSERT_EQ(var("gamesMenuIsOpen"), "1");
    tap(stage::Point{512, 50});
    seconds(2.5);
    // Both variables are joined into one text: the menu is closed, and its movement has ended.
    EXPECT_EQ(var("gamesMenuIsOpen") + var("gamesMenuOpenCloseMovement"), "00");
    EXPECT_NEAR(at("menuOpen.png").x, 0.92 * 1024, 1);
}

INSTANTIATE_TEST_SUITE_P(
    , FaultyGamesMenu,
    testing::Values(GamesList{"", "", 0}, GamesList{"paint,Paint,paint", "Id - Paint", 2},
                    GamesList{"paint,paint,paint,paint,paint,paint,paint", "Too many", 6}));

TEST_F(SharedMenu, actionsMenuSlidesInFromItsEdgeWithoutMailUnlessThatIsEnabled) {
    open(settings("sendMail,home,nothing,info", "right"));
    turnTo("second");
    press("am_open.png");
    EXPECT_TRUE(allShowing("am_mail.png").empty());
    EXPECT_THAT(errors(), HasSubstr("Wrong button Id - nothing"));
    // The unit is 0.12 of the page's height, about 92 pixels. The last button in the list stands
    // nearest the edge, at 1.5 units or 138, and home at 3.5 units or 323.
    EXPECT_NEAR(at("am_home.png").x, 3.5 * 0.12 * 768, 1);
    EXPECT_NEAR(at("am_info.png").x, 1.5 * 0.12 * 768, 1);
    EXPECT_NEAR(at("am_info.png").y, 0.9 * 768, 1);
}

TEST_F(SharedMenu, actionsMenuMailsAPictureWithoutItselfAndOpensTheInfoPage) {
    configure(R"({"orientation": "landscape", "sendMailEnabled": "yes"})");
    open(settings("camera,moreApps,info"));
    choose("more_apps");  // there is no shelf
    // A red part below 255 means the button is dimmed, since it has nowhere to lead.
    EXPECT_LT(showing("am_more_apps.png").color().r, 255);
    press("am_camera.png", 1.1);
    // The menu is hidden while the picture is taken, so the check has to come at this moment. The
    // one entry in the mail journal follows a second later.
    EXPECT_FALSE(layer("actionsMenuLayer")->visible());
    seconds(1);
    EXPECT_THAT(journal("mail"), testing::ElementsAre(HasSubstr("send")));
    choose("info");
    EXPECT_THAT(journal("analytics"), testing::Contains(HasSubstr("QZ_Button Name=QZ_Info")));
    EXPECT_THAT(journal("web"), testing::Contains(HasSubstr("example/terms")));
    EXPECT_EQ(errors(), "");
}

TEST_F(SharedMenu, pagesStripOffersWhatTheOpenPageLists) {
    writePicture("a.png", 200, 100);
    // Neither of the first two pages has a thumbnail, so the strip offers three when no list
    // limits it. The list on page a cuts it to two.
    open(settings("pages"), "",
         "<qzScene qzName='a' qzThumbnail='a.png' qzMenuPagesList='3-4'/>"
         "<qzScene qzName='b' qzThumbnail='a.png'/><qzScene qzName='c' qzThumbnail='a.png'/>");
    for (const auto& [from, thumbnails] : {std::pair("first", 3u), {"a", 2u}}) {
        turnTo(from);
        choose("pages");
        EXPECT_EQ(allShowing("/a.png").size(), thumbnails) << from;
    }
    tap(stage::Point{100, 100});
    // The tap hits the left end of the strip, and it must lead to b and not to the page that is
    // already open.
    EXPECT_TRUE(waitUntil([&] { return page() == "b"; }, 2));
}

TEST_F(SharedMenu, pagesStripRunsFromTheRightAndKeepsTheSlotOfAMissingThumbnail) {
    configure(R"({"orientation": "landscape", "forceUniqueIds": true})");
    for (const char* name : {"a.png", "b.png"}) writePicture(name, 200, 100);
    open(settings("pages"), "qzPageTurnDirectionFromLeft='YES' qzMenuPosition='up'",
         "<qzScene qzName='a' qzThumbnail='a.png'/><qzScene qzName='gap' qzThumbnail='none.png'/>"
         "<qzScene qzName='b' qzThumbnail='b.png'/><qzScene qzName='last' qzThumbnail='none.png'/>");
    choose("pages");
    // The strip starts at the right: 1024 minus half a thumbnail of 200 is 924. The second page's
    // picture is missing but keeps its 200 pixels, so b stands at 924 - 400 = 524.
    EXPECT_NEAR(at("/a.png").x, 924, 1);
    EXPECT_NEAR(at("/b.png").x, 524, 1);
    EXPECT_NEAR(at("/b.png").y, 0.8 * 768 + 50, 1);
    press("/b.png");
    EXPECT_EQ(page(), "b");
    EXPECT_EQ(errors(), "");
}

TEST_F(SharedMenu, ofSevenLanguagesATapChoosesOneAndADragNone) {
    folders.write("content/zh.lproj/Mirovel.xml", scenes("", sceneWith("translated")));
    // The first code contains quotes and a call. The empty error log at the end shows that it was
    // taken as plain text.
    withLanguages({"a\" or error(\"x", "de", "en", "es", "fr", "it", "zh"});
    choose("language", 2.5);
    // The glows follow the order of the codes, so index 2 is English, the language in use.
    EXPECT_EQ(allShowing("lang_glow.png")[2]->getEngineNode()->opacity(), 255);
    drag(at("fr/lang_icon.png"), at("en/lang_icon.png"));
    seconds(2.5);
    EXPECT_EQ(posted("2943"), 0);

    // Both places are read before the first tap, because that tap sets the change of language
    // going. The second tap comes right after it and must not count.
    const stage::Point last = at("zh/lang_icon.png"), other = at("fr/lang_icon.png");
    tap(last);
    tap(other);
    EXPECT_TRUE(waitUntil([&] { return page() == "translated"; }, 5));
    EXPECT_EQ(posted("2943"), 1);
    EXPECT_EQ(WUX::LanguageService::getPreferredLanguage(), "zh");
    EXPECT_EQ(errors(), "");
}

TEST_F(SharedMenu, languagesMenuClosesWithoutAChange) {
    configure(R"({"orientation": "landscape", "remoteLanguages": "fr,de"})");
    withLanguages({"de", "en"});
    // Each of these has to close the menu and leave English in use: the close button, the current
    // language, the back key, a failed choice followed by the current language, and a tap beside
    // the menu.
    const std::function<void()> ways[]{
        [&] { press("lang_close.png"); },
        [&] { press("en/lang_icon.png"); },
        [&] { input("key back"); },
        [&] {
            press("de/lang_icon.png", 3);  // has no pack
            EXPECT_THAT(journal("services"), testing::Not(testing::Contains("language code=de")));
            EXPECT_EQ(allShowing("lang_glow.png")[1]->getEngineNode()->opacity(), 255) << "of the one in use";
            press("en/lang_icon.png");
        },
        [&] {
            tap(stage::Point{512, 50});
        },
    };
    size_t layers = 0;
    for (const auto& close : ways) {
        choose("language");
        EXPECT_FALSE(WUX::CMService::isMultipleTouchEnabled());
        // Counted once, while the menu is open for the first time. The same number at the end
        // shows that opening it again and again doesn't pile up layers.
        if (!layers) layers = book().getCurrentScene()->m_layers.size();
        close();
        seconds(1);
        EXPECT_FALSE(layer("languagesMenuLayer"));
        EXPECT_TRUE(WUX::CMService::isMultipleTouchEnabled());
    }
    EXPECT_EQ(book().getCurrentScene()->m_layers.size(), layers);
    EXPECT_EQ(WUX::LanguageService::getPreferredLanguage(), "en");
    EXPECT_EQ(errors(), "");
}

TEST_F(SharedMenu, theSecondOfTwoTapsDoesNothingToWhatTheFirstOpens) {
    for (const char* code : {"de", "en", "fr"})
        writePicture(std::string("language/") + code + "/lang_icon.png", 120, 120);
    writePicture("a.png", 200, 100);
    // With German in use, a stray tap on the English button would be a real change and would post
    // 2943.
    WUX::LanguageService::setPreferredLanguage("de");
    // The button of the languages lies where the English one will be.
    open(settings("language,pages,home", "down", "50"), "", "<qzScene qzName='a' qzThumbnail='a.png'/>");
    const stage::Point beside{1000, 740};
    for (const char* from : {"first", "second"}) {
        turnTo(from);
        for (const auto& [button, opened] :
             {std::pair("language", "languagesMenuLayer"), {"pages", "pagesLayer"}})
            for (const double pause : {0.1, 0.4, 0.65}) {
                SCOPED_TRACE(std::string(from) + " " + button + " " + std::to_string(pause));
                press("am_open.png");
                // The place is read once, before the first tap, so that the second lands on the
                // same spot whatever lies there by then.
                const stage::Point place = at(std::string("am_") + button + ".png");
                tap(place);
                seconds(pause);
                tap(place);
                seconds(2);
                EXPECT_TRUE(layer(opened));
                EXPECT_EQ(posted("2943"), 0) << "no language is chosen";
                tap(beside);
                seconds(1);
                EXPECT_FALSE(layer(opened));
            }
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(SharedMenu, areYouSureDialogClosesWithoutErasing) {
    open(settings("home"));
    const std::function<void()> ways[]{[&] { press("SureNo.png"); }, [&] { press("SureClose.png"); },
                                       [&] { post("applicationEnterBackground"); }};
    for (const auto& close : ways) {
        // Closing takes the layer away, so each round builds the dialog into the scene again and
        // then loads it by name; the layer has to exist before it can be loaded.
        CAreYouSureDialogHelper::buildDialog(*book().getCurrentScene());
        book().loadLayer(CAreYouSureDialogHelper::layerName);
        seconds(1);
        press("am_open.png");
        // As long as the dialog is open, the button beneath it must not open the actions menu.
        EXPECT_EQ(var("actionsMenuIsOpen"), "0");
        close();
        EXPECT_FALSE(layer(CAreYouSureDialogHelper::layerName));
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(SharedMenu, appShelfIsShownOnceAndThenForgotten) {
    // The layer isn't loaded with the page, so it can only have appeared through show().
    openPage("<qzLayer qzName='appShelfLayer' qzLoadAtInit='NO'/>");
    CAppshelfActionMgr::show(book());
    EXPECT_TRUE(layer("appShelfLayer"));
    CAppshelfActionMgr::close(book());
    // After a close, a second call to show() must leave the layer unloaded.
    CAppshelfActionMgr::show(book());
    EXPECT_FALSE(layer("appShelfLayer"));
}

}  // namespace
