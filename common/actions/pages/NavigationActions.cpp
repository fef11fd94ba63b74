/*
 * Turns the pages of the open book: to a page given by index or name, to the next, previous or
 * recently left one, or to one whose pictures are loaded beforehand. The handlers registered at
 * the end read their data and the page they stand on, and turn through the global content
 * controller; while that is null, no page turns. A jump and a step forward store the index of the
 * page they leave in recentScene, which goToRecentScene reads. A load beside the open page goes
 * from start through import to onCompleted, and is held in the book's state so that a second one
 * is refused.
 */
#include "Actions.h"
#include "Analytics.h"
#include "AuthorMessage.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "ContentFile.h"
#include "FeatureState.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "Post.h"
#include "PostNotification.h"
#include "Scene.h"
#include "SceneStructs.h"
#include "TraceScope.h"
#include "TurnStyle.h"
#include "qzLog.h"

// Turning pages.

using Interfaces = CQZActionsInterfaces;

namespace {
// Transition and time fall back to the book's separately. A time of 0 counts as not given: a page
// with a fade and time 0, in a book with 1.5 seconds, fades for 1.5 seconds.
TurnStyle turn(const CBaseEnum& transition, const CBaseEnum& ofBook, const CBaseFloat& time,
               const CBaseFloat& timeOfBook) {
    return {(transition.atDefault() ? ofBook : transition).getEnum(),
            (time.getFloat() == 0 ? timeOfBook : time).getFloat()};
}
}  // namespace

// Steps before it tests, so the starting page isn't considered. From page 3, with page 4 named
// "jigsaw_puzzle", direction 1 gives 5. The loop also ends where getScene finds no page, and
// callers have to deal with that index themselves.
int neighbourPage(const QzScenes& book, int index, int direction) {
    for (index += direction; const QzScene* scene = CCreativeStructHelper::getScene(&book, index);
         index += direction)
        if (const std::string name = scene->name.getString(); name != "paint_game" && name != "jigsaw_puzzle")
            break;
    return index;
}

TurnStyle turnForward(const QzScenes& book, const QzScene& scene) {
    return turn(scene.transactionNext, book.transactionNext, scene.transactionNextTime,
                book.transactionNextTime);
}

TurnStyle turnBackward(const QzScenes& book, const QzScene& scene) {
    return turn(scene.transactionPrev, book.transactionPrev, scene.transactionPrevTime,
                book.transactionPrevTime);
}

namespace {

// Reads the global pointer once, so that the test and the call concern the same controller.
template <class Ask>
void turnPage(const Ask& ask) {
    if (IContentController* book = Interfaces::ms_pContentController) ask(*book);
}

void goTo(int scene, TurnStyle how) {
    turnPage([&](IContentController& book) { book.goTo(scene, how.transition, how.seconds, true); });
}

int indexOf(const ActionInfo& info) {
    return CCreativeStructHelper::getSceneIndex(info.pQzScenes.get(), info.pQzScene.get());
}

// Target and style are settled when the action is created, but whether the book can turn is asked
// when the returned call runs. Null is returned when book or page is missing, or when a name isn't
// found.
stage::Action* CQZMoveToScene(const QzActionStructMoveToScene& data, const ActionInfo& info) {
    constexpr int thisPage = 1000000;
    if (!info.pQzScenes || !info.pQzScene) return nullptr;
    // Stored ahead of the lookup, so it changes even if the name is unknown or the turn is dropped
    // later.
    recentScene = indexOf(info);
    const int id = data.sceneId.getInt();
    // A name wins over an id. Without a name, 1000000 stands for the page itself and a negative id
    // becomes 0, so below zero can come only from a failed search by name.
    const int scene = !data.sceneName.atDefault() ? CCreativeStructHelper::findSceneByName(
                                                        info.pQzScenes.get(), data.sceneName.getString())
                      : id == thisPage ? recentScene
                                       : std::max(id, 0);
    if (scene < 0) {
        qzLog(6, "QZ", "Invalid scene name in qzSceneName: %s.", data.sceneName.getString().c_str());
        return nullptr;
    }
    TurnStyle how{data.transitionType.getEnum(), data.transactionNextTime.getFloat()};
    // Showing the same page again takes no time. Other jumps that give no time borrow the one for
    // turning forward from this page.
    if (id == thisPage)
        how.seconds = 0;
    else if (data.transactionNextTime.atDefault())
        how.seconds = turnForward(*info.pQzScenes.get(), *info.pQzScene.get()).seconds;
    qzPrint("CQZMoveToScene::Applied-->");
    // Captures copies of the target and the style, so the call needs neither the data nor the page
    // when it runs.
    return stage::Call::create([=] {
        qzPrint("CQZMoveToScene::execute -->");
        const IContentController* book = Interfaces::ms_pContentController;
        // A jump asked for during a turn is dropped, not kept for later.
        if (!book || book->getInTransition())
            return qzPrint(
                "CQZMoveToScene::Do not try to switch page in case we are already in page turn (%d, %f)",
                scene, double(how.seconds));
        qzPrint("CQZMoveToScene::Moving to scene");
        goTo(scene, how);
    });
}

// After the last page comes the first one. A page that ends the book says so instead.
void nextPage(const QzScenes& book, const QzScene& scene) {
    const TraceScope trace("CQZMoveToNextPagelAction::execute");
    const char* const endOfBook = "10013";
    if (WUX::variables().getFloatVar("backFromBackground") == 1)
        return qzPrint("CQZMoveToNextPagelAction::execute backFromBackground - ignoring");
    // Tested ahead of the target, so an object with this id ends the book even where nextSceneName
    // is set.
    if (CCreativeStructHelper::getObjectByQzId(&scene, endOfBook)) {
        return postNotification(Notification::bookEnds);
    }
    // The neighbour is a first choice, which a valid nextSceneName replaces; an unknown name turns
    // no page at all.
    int next = neighbourPage(book, CCreativeStructHelper::getSceneIndex(&book, &scene), 1);
    if (!scene.nextSceneName.atDefault()) {
        const std::string name = scene.nextSceneName.getString();
        next = CCreativeStructHelper::findSceneByName(&book, name);
        if (next < 0) return qzLog(6, "QZ", "Invalid scene name in qzNextSceneName: %s.", name.c_str());
    }
    // In a book of 8 pages, page 7 gets 8 as its neighbour. That isn't below 8, so the book goes
    // to page 0.
    goTo(next < int(book.m_scenes.size()) ? next : 0, turnForward(book, scene));
}

stage::Action* CQZMoveToNextPagelAction(const QzActionStructBase&, const ActionInfo& info) {
    qzPrint("In MoveToNextScene apply data");
    recentScene = indexOf(info);
    // Keeps its own copy of info and tests the pointers on running, since the book may change
    // between creation and execution.
    return stage::Call::create([info] {
        if (info.pQzScenes && info.pQzScene) nextPage(*info.pQzScenes.get(), *info.pQzScene.get());
    });
}

// Leaves recentScene as it is, and the choice of page and style to the controller.
void CQZMoveToPrevPageAction(const QzActionStructBase&, const ActionInfo&) {
    const TraceScope trace("CQZMoveToPrevPageAction::execute");
    turnPage([](IContentController& book) { book.goToPrevious(); });
}

// Turns in the backward style of the page it leaves. recentScene isn't written, so calling it
// twice leads to the same page.
void CQZGoToRecentScene(const QzActionStructBase&, const ActionInfo& info) {
    const TraceScope trace("CQZGoToRecentScene::execute");
    if (info.pQzScenes && info.pQzScene)
        goTo(recentScene, turnBackward(*info.pQzScenes.get(), *info.pQzScene.get()));
}

// --- A page is read beside the open one, and turned to when its pictures are there, too

struct SceneLoading : WUX::ITextureCacheCallback, std::enable_shared_from_this<SceneLoading> {
    // Members are initialised in the order of their declaration. The index is looked up by name,
    // so name has to stay declared before it.
    SceneLoading(const QzActionStructMoveToSceneAsync& data, QzScenes& book)
        : name(data.sceneName.getString()),
          notification(data.onCompletedNotification.getString()),
          index(CCreativeStructHelper::findSceneByName(&book, name)),
          scenes(&book),
          page(openPage()) {}

    void start();
    void import(std::shared_ptr<const ContentFile> parsed);
    void onCompleted() override;

    static stage::Scene* openPage() {
        return Interfaces::ms_pGraphicInteface ? Interfaces::ms_pGraphicInteface->getActiveScene() : nullptr;
    }
    // Pads one digit with a zero: index 7 ends in "07", index 12 in "12". Start and end of the
    // timed event must build the same text to belong together.
    std::string event() const {
        return (index < 10 ? "QZ_Scene_Async_Load_0" : "QZ_Scene_Async_Load_") + std::to_string(index);
    }

    const std::string name, notification;
    const int index;
    const stage::Weak<QzScenes> scenes;
    const stage::Weak<stage::Scene> page;

    static std::shared_ptr<SceneLoading>& current();  // one at a time
    // Only the load held in current() may go on. One that was replaced or cleared meanwhile stops
    // at its next step.
    bool bookIsGone() const { return current().get() != this; }
    static constexpr const char* error = "moveToSceneAsync error";
};

struct BesideOpenPage : WUX::FeatureState {
    std::shared_ptr<SceneLoading> loading;
};

std::shared_ptr<SceneLoading>& SceneLoading::current() { return WUX::bookState<BesideOpenPage>().loading; }

// Looks up the file name here, finds and parses the file in the background, and posts the result
// to import. shared_from_this needs an owner, so this can't be called from the constructor.
void SceneLoading::start() {
    WUX::Analytics::logEvent(true, event());
    const QzScene* scene = CCreativeStructHelper::getScene(scenes.get(), index);
    // The file name is copied into the job, which therefore doesn't touch the page's record. A
    // page that is already imported gets an empty name and so a null result.
    stage::inBackground([self = shared_from_this(),
                         file = scene && !scene->m_bImported ? scene->m_importFile : ""]() mutable {
        const std::string path = file.empty() ? "" : WUX::CMService::lookForFile(file);
        const auto parsed = path.empty() ? nullptr : std::make_shared<const ContentFile>(path);
        // Moving self hands over the job's reference instead of leaving a second one in the
        // background; the lambda is mutable for this.
        stage::post([self = std::move(self), parsed] { self->import(parsed); });
    });
}

void SceneLoading::import(std::shared_ptr<const ContentFile> parsed) {
    if (bookIsGone()) return;
    qzPrint("CQZMoveToSceneAsync::parseScenes on scene %s", name.c_str());
    IContentController* book = Interfaces::ms_pContentController;
    const bool loaded = scenes && book && book->loadScene(index, std::move(parsed));
    // On success the cache gets this object as its callback, and current() stays set until
    // onCompleted. On failure it is cleared below, or no later request could start.
    if (QzScene* scene = loaded ? CCreativeStructHelper::getScene(scenes.get(), index) : nullptr)
        return WUX::TextureCacheManager::getInstance().cacheObject(scene, shared_from_this());
    authorMessage("MoveToSceneAsync failed to " + std::string(loaded ? "find" : "load") + " scene " + name,
                  error);
    WUX::Analytics::endTimedEvent(event());
    current() = nullptr;
}

// Who has turned the page meanwhile stays there.
void SceneLoading::onCompleted() {
    if (bookIsGone()) return;
    qzPrint("CQZMoveToSceneAsync::onCompleted on scene %s", name.c_str());
    // Cleared before anything is posted, so a listener finds the place free for another load.
    // Members are still read below, so the caller must hold a reference of its own.
    current() = nullptr;
    WUX::Analytics::endTimedEvent(event());
    const IContentController* book = Interfaces::ms_pContentController;
    // With a notification the page isn't turned here; whoever listens decides.
    if (!notification.empty()) {
        postNotification(notification);
    } else if (page && page.get() == openPage() && book && !book->getInTransition()) {
        // Reached only if the page open at the start is still open and at rest. Otherwise the
        // pictures just cached are given up again.
        goTo(index, {valueOf(CPageTransitionEnumData, "fade"), 1});
    } else {
        WUX::TextureCacheManager::getInstance().removeObject(
            CCreativeStructHelper::getScene(scenes.get(), index));
    }
}

void CQZMoveToSceneAsync(const QzActionStructMoveToSceneAsync& data, const ActionInfo& info) {
    qzPrint("CQZMoveToSceneAsync::update on scene %s", data.sceneName.getString().c_str());
    const IContentController* book = Interfaces::ms_pContentController;
    if (!book || book->getInTransition() || !info.pQzScenes) return;
    if (SceneLoading::current())
        return authorMessage(
            "Can not run a new MoveToSceneAsync while another MoveToSceneAsync has not finished",
            SceneLoading::error);
    // Stored before it starts, because import compares itself with current().
    SceneLoading::current() = std::make_shared<SceneLoading>(data, *info.pQzScenes.get());
    SceneLoading::current()->start();
}

}  // namespace

// The strings are the keys of the handlers, so another spelling would be another action,
// "previoseScene" included.
void registerNavigationActions(CActionsFactory& actions) {
    actions.add("moveToScene", CQZMoveToScene);
    actions.add("moveToSceneAsync", CQZMoveToSceneAsync);
    actions.add("nextScene", CQZMoveToNextPagelAction);
    actions.add("previoseScene", CQZMoveToPrevPageAction);
    actions.add("goToRecentScene", CQZGoToRecentScene);
}
