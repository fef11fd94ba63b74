/*
 * Plays pages and dialogs in several page shapes and compares where their pictures and texts come
 * to rest. The landscape shape is measured first, and its counts are the allowance for the same
 * page or dialog in the other shapes, so these comparisons fail when a shape adds misplaced
 * things, not when it merely has some. The counting walks the scene's node tree twice, ten frames
 * apart, and leaves out what still moves. Further tests look at picture sizes, a resized window,
 * the parental gate and panels that a book brings itself.
 */
#include <algorithm>
#include <map>
#include <set>

#include "CAreYouSureDialogHelper.h"
#include "Director.h"
#include "Files.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "ImageEditorController.h"
#include "InputScript.h"
#include "Label.h"
#include "ParentalGateManager.h"
#include "QzScenes.h"
#include "RealBook.h"
#include "Sprite.h"
#include "StarsDialog.h"
#include "TextureCache.h"
#include "View.h"
#include "WUSlideMenu.h"

namespace {

using stage::Node;
using stage::Rect;

// The player's pictures and texts that have come to rest, by the picture's name or the text. Of each it
// counts those that the page's edge cuts off or hides, and those that hang over the edge of the panel below
// them. What is hidden or cut off in the sample's shape as well is meant so.
struct EveryShape : RealBook {
    using Places = std::map<std::string, int>;

    EveryShape() : RealBook(shapes::upright) {
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(stage::installedFile("resources")))
            if (file.path().extension() == ".png") m_files.push_back(file.path());
    }

    // The keys of the result join a thing's name with what is wrong about it. Things of the same
    // name add up, and one thing can be counted under two keys, once for the page and once for its
    // panel.
    Places misplaced() {
        std::map<const stage::Texture*, std::string> pictures;
        for (const std::string& file : m_files)
            if (const stage::Texture* picture = stage::Director::get().textures().get(file))
                pictures[picture] = nameOf(file);
        std::set<const Node*> authors;
        // The search serves as a plain walk here: the callback returns false for each object, so
        // no match ends it early.
        findObject(book().getCurrentScene()->m_layers, [&](const QzObject& object) {
            if (object.m_isAuthors) authors.insert(object.getEngineNode());
            return false;
        });
        std::vector<Thing> things;
        const Node& page = *stage::Director::get().runningScene();
        collect(page, pictures, authors, things);
        frames(10);
        std::map<const Node*, Rect> later;
        std::vector<Thing> again;
        collect(page, pictures, authors, again);
        // A node that is gone by the second walk gets an empty box from the look-up below. That
        // differs from its first box, as collect keeps nothing of 1 point or less, so the node is
        // skipped like one that moves. Nodes are mere keys here and must not be read, because ten
        // frames may have ended them.
        for (const Thing& thing : again) later[thing.node] = thing.box;

        const stage::Size size = stage::Director::get().winSize();
        const Thing* panel = nullptr;
        Places result;
        for (const Thing& thing : things) {
            const Rect& box = thing.box;
            if (later[thing.node] != box || isScenery(thing.name)) continue;  // the former flies
            // The panel is noted before the size check, so that one as large as the page still
            // counts as the panel of what follows it in the walk, until the next panel comes. The
            // pointer stays valid because the list no longer grows.
            if (isPanel(thing.name)) panel = &thing;
            // What covers the page is meant to be larger.
            if (box.width >= size.width || box.height >= size.height) continue;
            if (!covers({0, 0, size.width, size.height}, box))
                ++result[thing.name + " lies outside the page"];
            if (panel && !covers(panel->box, box)) ++result[thing.name + " lies beside " + panel->name];
        }
        return result;
    }

    // Of the first node that shows the picture; 0 when there is none.
    static stage::Size sizeOf(const std::string& picture) {
        std::vector<Thing> things;
        // Names of labels carry quotation marks, so a text that reads just like this name can't be
        // taken for the picture.
        if (const stage::Texture* texture = stage::Director::get().textures().get(picture))
            collect(*stage::Director::get().runningScene(), {{texture, "it"}}, {}, things);
        const auto found = std::ranges::find(things, "it", &Thing::name);
        return found == things.end() ? stage::Size{} : found->box.size();
    }

    std::vector<std::string> m_files;  // all of the player's pictures

private:
    // The box is in the scene's coordinates, so boxes of nodes with different parents can be
    // compared.
    struct Thing {
        const Node* node;
        std::string name;
        Rect box;
    };

    // Gives both drawings of a picture one key: rating_panel_portrait and rating_panel both become
    // rating_panel. Without the suffix, find returns npos and substr keeps the whole name. The
    // upright shapes are checked against counts from landscape by this name, which would miss if
    // the suffix stayed.
    static std::string nameOf(const std::string& file) {
        std::string name = std::filesystem::path(file).stem();
        return name.substr(0, name.find("_portrait"));
    }
    static bool isPanel(const std::string& name) {
        return std::set<std::string>{"rating_panel",    "msgBoxBackground", "Gate_ReadAndTap_BG",
                                     "lang_background", "am_background",    "AreYouSureBackground"}
            .contains(name);
    }
    // Belts go on beyond the edge, and something covers where they end.
    static bool isScenery(const std::string& name) {
        return name.starts_with("belt") || name.starts_with("cover");
    }
    // All but an eighth of it, which may be a shadow or a round corner.
    static bool covers(const Rect& area, const Rect& box) {
        // Width and height are checked separately, as products to avoid a division. A box 80 wide
        // that sticks out by 10 shares 70, and 70 * 8 = 560 equals 80 * 7, so it passes; sticking
        // out by 11 gives 552 and fails.
        const stage::Size shared = area.intersected(box).size();
        return shared.width * 8 >= box.width * 7 && shared.height * 8 >= box.height * 7;
    }
    // Adds parents before their children and siblings in their order in the tree. The search for
    // the panel in misplaced relies on this order.
    static void collect(const Node& node, const std::map<const stage::Texture*, std::string>& pictures,
                        const std::set<const Node*>& authors, std::vector<Thing>& things) {
        // Leaving here drops the whole branch, so children of a hidden or fully transparent node
        // are not counted either.
        if (!node.visible() || node.opacity() == 0 || authors.contains(&node)) return;
        if (dynamic_cast<const WUSlideMenu*>(&node)) return;  // what lies outside is reached by scrolling
        const Rect box = node.nodeToWorld() * Rect{0, 0, node.contentSize().width, node.contentSize().height};
        std::string name;
        // The quotation marks keep a text apart from a picture of the same name.
        if (const auto* label = dynamic_cast<const stage::Label*>(&node)) name = '"' + label->text() + '"';
        if (const auto* sprite = dynamic_cast<const stage::Sprite*>(&node))
            if (const auto found = pictures.find(sprite->texture()); found != pictures.end())
                name = found->second;
        // A node without a name is not recorded, but its children are still visited, as plain
        // containers hold most of what is looked for.
        if (!name.empty() && box.width > 1 && box.height > 1) things.push_back({&node, name, box});
        for (const auto& child : node.children()) collect(*child, pictures, authors, things);
    }
};

// Landscape is not among them, because it is the measure for the others.
constexpr PageShape otherShapes[]{shapes::upright, shapes::fine, shapes::fineUpright, shapes::wide,
                                  shapes::tall};

// Each part has every so many pages, so that they can run side by side.
struct PlaygroundPart : EveryShape, testing::WithParamInterface<size_t> {
    static constexpr size_t parts = 5;
};

TEST_P(PlaygroundPart, staysOnThePage) {
    openPlayground("doors");
    std::vector<std::string> pages;
    const auto& scenes = book().getScenes()->m_scenes;
    // The step runs over all scenes, not just the playground's: part 2 looks at scenes 2, 7, 12
    // and so on, and keeps those whose names fit. Together the parts reach each scene once.
    for (size_t i = GetParam(); i < scenes.size(); i += parts)
        if (const std::string name = scenes[i]->name.getString(); name.starts_with("playground/"))
            pages.push_back(name);
    const auto visit = [&](const std::string& page) {
        turnTo(page);
        seconds(2);
        return misplaced();
    };
    restart(shapes::landscape);
    std::map<std::string, Places> usual;
    // This must be complete before the first restart in another shape, or the allowances would be
    // missing.
    for (const std::string& page : pages) usual[page] = visit(page);
    for (const PageShape& shape : otherShapes) {
        restart(shape);
        // A key that landscape did not have is created with 0, so a newly misplaced thing fails at
        // its first occurrence. With 2 in landscape, 2 still pass and 3 fail; fewer are fine.
        for (const std::string& page : pages)
            for (const auto& [what, count] : visit(page))
                EXPECT_LE(count, usual[page][what]) << what << ", on " << page << ", " << shape.name;
    }
}
// The end of the range is exclusive, so the parameters are 0 to 4, one for each part.
INSTANTIATE_TEST_SUITE_P(, PlaygroundPart, testing::Range<size_t>(0, PlaygroundPart::parts));

TEST_F(EveryShape, noPictureIsTooWideForTheChipsOfSmallComputers) {
    for (const std::string& file : m_files) {
        // The longer side decides: 2048 by 2048 passes, 2049 by 10 does not.
        const stage::Size size = stage::Image::size(file);
        EXPECT_LE(std::max(size.width, size.height), 2048) << file;
    }
}

// An open page is shown whole in a window that is resized. The next one fills it, and nothing on it is squeezed.
TEST_F(EveryShape, followsItsWindow) {
    writePicture("ball.png", 10, 10);
    openPage(R"(<qzLayer qzName="all"><qzObject qzType="regularSprite" qzId="ball" qzImage="ball.png">
        <qzBasePosition x="100" y="100"/></qzObject></qzLayer>)");
    // Each point is where the ball, at the page's far corner, is expected in a window of 390 by
    // 390 while the page stays open. In the wide shape the page keeps the full width; with equal
    // strips of 105 above and below it is 180 high, and 105 + 180 = 285. The tall shape has the
    // axes exchanged.
    for (const auto& [shape, open] :
         {std::pair(shapes::wide, stage::Point{390, 285}), {shapes::tall, {285, 390}}}) {
        restart(shape);
        turnTo("page");
        stage::View& view = stage::Director::get().view();
        // Works out the position anew at each call, so the same expression serves before and after
        // the page is turned.
        const auto corner = [&] { return view.toFrame({place("ball").x, place("ball").y, 0, 0}).origin(); };
        // A size without area comes in between, and the next size must still lead to the right
        // layout.
        view.setFrameSize({0, 0});  // hidden
        view.setFrameSize({390, 390});
        EXPECT_LT((corner() - open).length(), 1) << shape.name;
        turnTo("page");
        EXPECT_LT((corner() - stage::Point{390, 390}).length(), 1) << shape.name;
        EXPECT_EQ(node("ball")->boundingBox().size(), (stage::Size{10, 10})) << shape.name;
    }
}

TEST_F(EveryShape, letsGrownUpsThroughTheGate) {
    openPage("");
    for (const PageShape& shape : otherShapes) {
        restart(shape);
        turnTo("page");
        int passed = 0;
        ParentalExternalGateManager::createReadAndTapGate([&] { ++passed; });
        seconds(1);
        // The places are percentages, and the gate is laid out differently in landscape and
        // upright shapes. All four taps together must lead to exactly one call.
        for (int i = 0; i < 4; ++i)
            tap(percentageToLocation(shape.landscape ? stage::Point{72, 45} : stage::Point{79.5f, 47}));
        seconds(1);
        EXPECT_EQ(passed, 1) << shape.name;
    }
}

struct EveryDialog : EveryShape {
    // Builds one page from which the dialogs can be reached: a notification for the message box, a
    // games menu, an actions menu and an empty layer for the stars. A second page has the actions
    // menu opening to the left.
    void open() {
        for (const char* code : {"de", "en", "fr"})
            writePicture(std::string("language/") + code + "/lang_icon.png", 120, 120);
        openPage(R"(<qzLayer qzName="all">
        <qzObject qzType="lable" qzImage="z"><qzActionsGroup qzTrigger="notification" qzNotificationIdentifyer="box">
            <qzAction qzType="showMessageBox" qzTitle="Sleep?"><qzText>Pip is tired.</qzText><qzButtonText>Yes</qzButtonText>
                <qzButtonText>No</qzButtonText><qzButtonText>Later</qzButtonText></qzAction></qzActionsGroup></qzObject>
        <qzObject qzType="gamesMenu" qzImage="menu"
            qzGamesIdList="countingGame,memoryGame,findItemInScene,placementPuzzle,paint,jigsawPuzzle">
            <qzStartMenuButtonPosition x="8" y="90"/><qzHomeButtonPosition x="90" y="10"/></qzObject>
        <qzObject qzType="actionsMenu" qzImage="menu" qzButtonsIdList="language,mute,pages,home,rateUs"
            qzMenuOpenDirection="down"><qzBasePosition x="92" y="93"/></qzObject></qzLayer>
        <qzLayer qzName="starsDialog" qzLoadAtInit="NO"/>)",
                 R"(<qzScene qzName="across"><qzLayer qzName="all">
        <qzObject qzType="actionsMenu" qzImage="menu" qzButtonsIdList="language,mute,pages,home,rateUs"
            qzMenuOpenDirection="left"><qzBasePosition x="95" y="93"/></qzObject></qzLayer></qzScene>)");
    }

    void press(const std::string& picture) {
        stage::Point place;
        findObject(book().getCurrentScene()->m_layers, [&](const QzObject& object) {
            // The engine node is tested first because middleOf needs one. Comparing the end of the
            // path lets callers give the bare file name.
            const bool isIt = object.getEngineNode() && object.image.getStringSafely(0).ends_with(picture);
            if (isIt) place = stage::InputScript::middleOf(*object.getEngineNode());
            return isIt;
        });
        tap(place);
    }

    // The panel is a path within the book's content; an empty one means that the test of a book's
    // own panels passes the dialog over.
    struct Dialog {
        const char* name;
        std::function<void()> open;
        const char* panel = "";
    };
    // The functions expect the page named page to be shown, which visit sees to. The languages are
    // reached through the actions menu, which gets two seconds to open before its button is
    // pressed.
    const std::vector<Dialog> dialogs{
        {"the gate", [] { ParentalExternalGateManager::createReadAndTapGate({}); },
         "packages/parental_gate/Gate_ReadAndTap_BG.png"},
        {"the message box", [&] { post("box"); }, "platform/misc/messageBox/msgBoxBackground.png"},
        {"the stars", [] { CStarsDialogActionMgr::instance().show(5); },
         "platform/games/StarsDialog/rating_panel.png"},
        {"the games menu", [&] { press("menuOpen.png"); }, "platform/games/gamesmenu/MenuBackground.png"},
        {"the actions menu", [&] { press("am_open.png"); }, "platform/actionsmenu/am_background.png"},
        {"the actions menu across the page", [&] { turnTo("across"), press("am_open.png"); }},
        {"the languages", [&] { press("am_open.png"), seconds(2), press("am_language.png"); }},
        {"the question before a drawing is erased",
         [&] {
             CAreYouSureDialogHelper::buildDialog(*book().getCurrentScene());
             book().loadLayer(CAreYouSureDialogHelper::layerName);
         },
         "platform/games/paint/AreYouSureBackground.png"},
        {"the photo editor", [] {
             ImageEditorController::create()->editImage(nullptr, stage::Image(600, 600), {600, 600});
         }}};

    void visit(const Dialog& dialog) {
        // The detour over the blank page makes the turn to the page a real one, so the dialog of
        // the previous visit is left behind.
        turnTo("blank");
        turnTo("page");
        dialog.open();
        // The name is a char pointer, so one side has to be a std::string for the texts to be
        // compared instead of the addresses.
        seconds(dialog.name == std::string("the stars") ? 2.5 : 4);
    }
};

TEST_F(EveryDialog, staysOnThePageAndItsPanel) {
    open();
    restart(shapes::landscape);
    std::map<std::string, Places> usual;
    // The comma makes the visit come first, so the dialog is at rest when it is measured.
    for (const Dialog& dialog : dialogs) visit(dialog), usual[dialog.name] = misplaced();
    for (const PageShape& shape : otherShapes) {
        restart(shape);
        for (const Dialog& dialog : dialogs) {
            visit(dialog);
            for (const auto& [what, count] : misplaced())
                EXPECT_LE(count, usual[dialog.name][what])
                    << what << ", in " << dialog.name << ", " << shape.name;
        }
    }
}

TEST_F(EveryDialog, showsABooksOwnPanelAsItWasDrawn) {
    for (const Dialog& dialog : dialogs)
        if (*dialog.panel) writePicture(dialog.panel, 600, 400);
    open();
    restart(shapes::fineUpright);
    for (const Dialog& dialog : dialogs) {
        if (!*dialog.panel) continue;
        visit(dialog);
        // The file has to be named by its full path in the book, as the texture is looked up by
        // path.
        const stage::Size size = sizeOf(folders / (std::string("content/") + dialog.panel));
        EXPECT_NEAR(size.width, 600, 1) << dialog.name;
        EXPECT_NEAR(size.height, 400, 1) << dialog.name;
        // These installed pictures must not appear over a book's own panel. A width of 0 is
        // sizeOf's answer when no visible node shows the picture.
        for (const char* drawn : {"StarsDialog/rating_hollow.png", "paint/AreYouSureQuestion.png"})
            EXPECT_EQ(sizeOf(stage::installedFile(std::string("resources/platform/games/") + drawn)).width,
                      0);
    }
}

}  // namespace
