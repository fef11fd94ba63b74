/*
 * Runs the jigsaw from the start command to its end. CQZJigsawPuzzleAction receives the commands:
 * start gathers pictures and settings, turns to the game's own page if asked to, and sets up the
 * manager as a state of the current page; the others go to the running manager. The board's
 * callback then leads to startPuzzleStruct, and every picture, whether from an arrow, the dialog
 * or a success, passes through buildPuzzleStruct. A non-null m_jigsaw means that a game is
 * running. Over a page, end() dismantles everything itself; on a page of its own it just turns
 * back.
 */
#include "JigsawGame.h"

#include "CActionsFactory.h"
#include "CJigsawPuzzleHelper.h"
#include "FindLayers.h"
#include "FindObjects.h"
#include "PostNotification.h"
#include "TextureCacheManager.h"
#include "qzLog.h"

namespace {
using Builder = CJigsawPuzzleHelper;

constexpr const char* ownSceneName = "jigsaw_puzzle";

void fadeToScene(int index) {
    MiscCallBacks::book().goTo(index, valueOf(CPageTransitionEnumData, "fade"), 1, true);
}

// A book may bring it. Otherwise it is added behind the last page, and takes its music from each game anew.
QzScene& ownScene(QzScenes& book, const QzObjectStructJigsawPuzzle& jigsaw, const QzScene& caller) {
    QzScene* scene = CCreativeStructHelper::getScene(&book, ownSceneName);
    if (!scene) {
        scene = &book.add(std::make_unique<QzScene>());
        scene->setGenerated(true);
        scene->name.setString(ownSceneName);
        CGamesHelper::addLayer(*scene, "jigsawPuzzleInSeparateSceneLayer");
    }
    // A scene that the book brings keeps its own music and back key.
    if (!scene->isGenerated()) return *scene;
    scene->backgroundMusicFile = jigsaw.backgroundMusicFile;
    scene->backgroundMusicVolume.setFloat(jigsaw.backgroundMusicVolume.getFloat());
    CGamesHelper::leadBackKey(*scene, caller);
    return *scene;
}

// A state of the page on which the game is played, so leaving that page ends it.
class CJigsawPuzzleActionMgr : public MiscCallBacks, WUX::ICacheable {
public:
    // The state object can outlive its game when this was played over a page, so finding it is not
    // enough: end() leaves it with a null m_jigsaw.
    static CJigsawPuzzleActionMgr* running() {
        auto* game = WUX::findState<CJigsawPuzzleActionMgr>();
        return game && game->m_jigsaw ? game : nullptr;
    }

    // The page that it comes from may be unloaded meanwhile: the game takes along what it needs.
    static void start(QzObjectStructJigsawPuzzle& jigsaw) {
        if (running() || OpenGame::isOn()) return;
        // Pictures and settings must be made before the page turns, as they are read from the
        // objects of the calling page.
        Builder::Collection pictures = Builder(jigsaw, scene()).createPuzzleCollection();
        if (pictures.empty()) {
            qzLog(6, "QZ", "The jigsaw has no picture");
            return postNotification(Notification::gameEnded);
        }
        auto settings = copyOf(jigsaw);
        const int caller = book().getSceneIndex();
        if (settings->openInNewScene.getBool()) {
            const QzScene& own = ownScene(*book().getScenes(), *settings, scene());
            fadeToScene(CCreativeStructHelper::getSceneIndex(book().getScenes(), &own));
            // If the index has not changed, the page did not turn, and nothing has been set up yet
            // that would need undoing.
            if (book().getSceneIndex() == caller) return;
        }
        // pageState is asked for after the turn, so the game belongs to the page it is played on
        // and not to the caller.
        WUX::pageState<CJigsawPuzzleActionMgr>().setUp(std::move(settings), std::move(pictures), caller);
    }

    void toNext(bool openDialogAtEnd) {
        // Adding to m_index, not subtracting from the size, keeps the unsigned comparison right.
        // With three pictures and m_index 2, 3 < 3 fails: the right arrow dims, and after a
        // success the dialog opens for another choice.
        if (m_index + 1 < m_pictures.size()) {
            buildPuzzleStruct(m_index + 1);
        } else {
            postNotification(Builder::dimNext);
            if (openDialogAtEnd) openSelectionDialog();
        }
        WUX::variables().setVar(Builder::isAfterSuccess, 0);
        WUX::variables().setVar(Builder::buttonsAnswer, 1);
    }

    void toPrev() {
        if (m_index > 0)
            buildPuzzleStruct(m_index - 1);
        else
            postNotification(Builder::dimPrevious);
        WUX::variables().setVar(Builder::buttonsAnswer, 1);
    }

    void toIndex(size_t index) {
        if (index >= m_pictures.size()) return;
        postNotification(Notification::closeSelection);
        WUX::variables().setVar(Builder::isAfterSuccess, 0);
        buildPuzzleStruct(index);
    }

    void openSelectionDialog() {
        if (book().checkIfLayerIsLoaded(Builder::dialogLayers.dialog)) return;
        // The dialog is built once per game, on first use, and shown again after that.
        if (!std::exchange(m_hasDialog, true)) builder().buildSelectionDialog(m_pictures);
        // The opening sound belongs to a dialog that comes before the first picture, not to one
        // opened between pictures.
        if (!m_built) play(m_jigsaw->gameOpenSound.getString());
        postNotification(Notification::selectionToggled);
        SelectionDialog::show(Builder::dialogLayers);
    }

    // A child who wants none of the pictures is done with the game.
    void closeSelectionDialog() {
        WUX::variables().setVar(Builder::buttonsAnswer, 1);
        if (!m_built) end();
    }

    // While the board fades out, no picture and no dialog may open: they would take the page again.
    bool isClosing() const { return m_isClosing; }

    void end() {
        // Nothing is cleaned up here on the game's own page: leaving it ends the state, and onEnd
        // does the rest.
        if (m_jigsaw->openInNewScene.getBool()) return fadeToScene(m_caller);
        if (!m_built && CCreativeStructHelper::checkIfMenuExistInScene(&scene()))
            postNotification(Notification::gameEnded);  // as a deck does when it closes
        WUX::TextureCacheManager::getInstance().removeObject(this);
        // The puzzle is taken down before its layers are given back, the same order as in
        // buildPuzzleStruct.
        PuzzleGame::instance().takeDown();
        m_pieces.giveBack();
        m_board.giveBack();
        scope.end();
        m_jigsaw = nullptr;
        m_pictures.clear();
        // Another game may have become the open one by now, and that one must not be ended.
        if (OpenGame::is(PuzzleGame::instance())) OpenGame::end();
    }

    void onEnd() override {
        // The layers go with their page, so they are dropped from the lists without being given
        // back.
        m_pieces.forget();
        m_board.forget();
    }

private:
    Builder builder() const { return Builder(*m_jigsaw, scene()); }

    // What the choice will show
    void getTextures(std::set<std::string>& files) override {
        for (size_t i = 0; i < m_pictures.size(); ++i) {
            m_pictures[i]->getTextures(files);
            files.insert(JigsawGrid::ofPicture(i).mask("full_TN"));
        }
    }

    // The instructions are said for the first picture only.
    void setUp(std::unique_ptr<QzObjectStructJigsawPuzzle> jigsaw, Builder::Collection pictures, int caller) {
        m_jigsaw = std::move(jigsaw);
        m_pictures = std::move(pictures);
        // This must follow the assignment of m_pictures, which getTextures walks through.
        WUX::TextureCacheManager::getInstance().cacheObject(this, nullptr);  // while the page turns
        m_caller = caller;
        m_index = 0;
        m_built = m_hasDialog = m_isClosing = false;
        // From here on the action lets nothing but `end` through, until the close button sends it
        // after its delay.
        scope.observe(Builder::boardGoes, [this] { m_isClosing = true; });

        QzScenes& root = *book().getScenes();
        // The old values are captured by value before the lines below change them, so the book
        // gets them back however the game ends.
        scope.atEnd(
            [&root, plays = root.m_instructionsPlayCount, stopsMusic = root.gamesStopBackgroundMusic] {
                root.m_instructionsPlayCount = plays;
                root.gamesStopBackgroundMusic = stopsMusic;
            });
        // One less than the maximum leaves exactly one playing: with a maximum of 3 the count
        // starts at 2.
        root.m_instructionsPlayCount = root.maxNumberToPlayGameInstructions.getInt() - 1;
        if (m_jigsaw->openInNewScene.getBool()) root.gamesStopBackgroundMusic.setBool(false);
        scope.setMultiTouch(false);
        OpenGame::begin(PuzzleGame::instance());
        WUX::variables().setVar(Builder::buttonsAnswer, 0);

        // The callback looks the game up again and captures no pointer, since the game may be over
        // by the time the page has started.
        builder().buildPuzzleBoard(m_board, [] {
            if (auto* game = running()) game->startPuzzleStruct();
        });
        m_board.load();
    }

    void startPuzzleStruct() {
        postNotification(Builder::boardComes);
        // It has to be 0 before dialogComesSoon is posted, because the group that opens the dialog
        // checks it.
        WUX::variables().setVar(Builder::isAfterSuccess, 0);
        if (m_jigsaw->showSelectionDialogAtStartup.getBool())
            postNotification(Builder::dialogComesSoon);
        else
            buildPuzzleStruct(0);
    }

    // Replaces the current picture. The old puzzle and its layer go first, then the new pieces are
    // built, and only then is isOpen posted: the outline that listens to it and counts the time to
    // memorize is made in between. The index also picks the cut, so the picture at index 5 gets
    // the grid at 5 % 4 = 1, three columns by two rows.
    void buildPuzzleStruct(size_t index) {
        m_index = index;
        m_built = true;
        WUX::variables().setVar(PuzzleGame::isOpen, 0);
        PuzzleGame::instance().takeDown();
        m_pieces.giveBack();
        builder().buildPuzzleObjects(m_pieces, *m_pictures[index], JigsawGrid::ofPicture(index));
        postNotification(CCreativeStructHelper::getNotificationId(m_jigsaw->puzzleGameType).isOpen);
        WUX::variables().setVar(Builder::buttonsAnswer, 1);
    }

    std::unique_ptr<QzObjectStructJigsawPuzzle> m_jigsaw;  // null while none is played
    Builder::Collection m_pictures;
    BorrowedLayers m_board, m_pieces;
    size_t m_index = 0;
    int m_caller = 0;  // the page
    bool m_built = false, m_hasDialog = false, m_isClosing = false;
};

void CQZJigsawPuzzleAction(const QzActionStructJigsawPuzzle& data, const ActionInfo&) {
    qzPrint("CQZJigsawPuzzleAction::update actionType=%d --->", int(data.command));
    if (data.command == JigsawCommand::start) {
        if (auto* jigsaw = gameOf(data)) CJigsawPuzzleActionMgr::start(*jigsaw);
        return;
    }
    CJigsawPuzzleActionMgr* game = CJigsawPuzzleActionMgr::running();
    // Commands may arrive late, from a delay that was still running, so a missing game is ignored.
    if (!game || (game->isClosing() && data.command != JigsawCommand::end)) return;
    switch (data.command) {
        case JigsawCommand::end:
            return game->end();
        case JigsawCommand::toIndex:
            return game->toIndex(data.puzzleIndex);
        case JigsawCommand::toNext:
        case JigsawCommand::toNextOrDialog:
            return game->toNext(data.command == JigsawCommand::toNextOrDialog);
        case JigsawCommand::toPrev:
            return game->toPrev();
        case JigsawCommand::openSelectionDialog:
            return game->openSelectionDialog();
        case JigsawCommand::closeSelectionDialog:
            return game->closeSelectionDialog();
        default:  // a game ends with its page, so there is never anything to clean
            return;
    }
}
}  // namespace

void registerJigsawGame() {
    CCompundsFactory::instance().addForEachScene("jigsawPuzzle", Builder::CQZCompoundJigsawPuzzle);
    CActionsFactory::instance().add("jigsawPuzzle", CQZJigsawPuzzleAction);
}
