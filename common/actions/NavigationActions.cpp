/*
 * Decides which page comes next and how it is turned, then asks the content controller to turn.
 * Requests to go on, back or to a certain page pass through turnPage, which drops the page's games
 * if a turn has begun. The forward actions note the page being left in recentScene, and
 * goToRecentScene reads it later. That number is shared by the whole file and outlives the page.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "FindLayers.h"
#include "GamesOnPage.h"
#include "IContentController.h"
#include "INotificationExecutor.h"
#include "PageTurns.h"
#include "SceneStructs.h"
#include "qzLog.h"

// Turning pages.

using Interfaces = CQZActionsInterfaces;

namespace {
// Transition and time are chosen separately, so a page may set one and leave the other to the
// book.
PageTurn turn(const CBaseEnum& transition, const CBaseEnum& ofBook, const CBaseFloat& time,
              const CBaseFloat& timeOfBook) {
    // A time of 0 counts as not given: with 0 on the page and 0.8 in the book, the turn takes 0.8.
    // A page therefore can't ask for an immediate turn this way.
    return {(transition.atDefault() ? ofBook : transition).getEnum(),
            (time.getFloat() == 0 ? timeOfBook : time).getFloat()};
}
}  // namespace

PageTurn turnForward(const QzScenes& book, const QzScene& scene) {
    return turn(scene.transactionNext, book.transactionNext, scene.transactionNextTime,
                book.transactionNextTime);
}

PageTurn turnBackward(const QzScenes& book, const QzScene& scene) {
    return turn(scene.transactionPrev, book.transactionPrev, scene.transactionPrevTime,
                book.transactionPrevTime);
}

namespace {

int recentScene = 0;  // the page that was last left by going on or by a jump

// The games of the page are forgotten only when it is really left.
template <class Ask>
void turnPage(const Ask& ask) {
    IContentController* book = Interfaces::ms_pContentController;
    if (!book) return;
    // The controller may ignore the request, so the state before and after is compared. A turn
    // that was already running doesn't count as a new one, and the games are left alone.
    const bool wasTurning = book->getInTransition();
    ask(*book);
    if (!wasTurning && book->getInTransition()) GamesOnPage::current() = {};
}

void goTo(int scene, PageTurn how) {
    turnPage([&](IContentController& book) { book.goTo(scene, how.transition, how.seconds, true); });
}

int indexOf(const ActionInfo& info) {
    return CCreativeStructHelper::getSceneIndex(info.pQzScenes.get(), info.pQzScene.get());
}

stage::Action* CQZMoveToScene(const QzActionStructMoveToScene& data, const ActionInfo& info) {
    // This id stands for the page itself, which is then opened anew.
    constexpr int thisPage = 1000000;
    if (!info.pQzScenes || !info.pQzScene) return nullptr;
    // Noted when the action is made, not when it runs, and even if the name below turns out to be
    // unknown.
    recentScene = indexOf(info);
    const int id = data.sceneId.getInt();
    // A name wins over an id. An unknown name gives a negative number and is refused below, while
    // a negative id becomes page 0.
    const int scene = !data.sceneName.atDefault() ? CCreativeStructHelper::findSceneByName(
                                                        info.pQzScenes.get(), data.sceneName.getString())
                      : id == thisPage ? recentScene
                                       : std::max(id, 0);
    if (scene < 0) {
        qzLog(6, "QZ", "Invalid scene name in qzSceneName: %s.", data.sceneName.getString().c_str());
        return nullptr;
    }
    // The same page is reopened in no time. Otherwise a record without a time takes that of the
    // page or the book, but the transition stays the record's own.
    PageTurn how{data.transitionType.getEnum(), data.transactionNextTime.getFloat()};
    if (id == thisPage)
        how.seconds = 0;
    else if (data.transactionNextTime.atDefault())
        how.seconds = turnForward(*info.pQzScenes.get(), *info.pQzScene.get()).seconds;
    // Whether a turn is running is asked only now, since one may have begun after the action was
    // made. The request is then dropped, not kept for later.
    return stage::Call::create([=] {
        const IContentController* book = Interfaces::ms_pContentController;
        if (book && !book->getInTransition()) return goTo(scene, how);
        qzPrint("CQZMoveToScene::Do not try to switch page in case we are already in page turn (%d, %f)",
                scene, double(how.seconds));
    });
}

// After the last page comes the first one. A page that ends the book says so instead.
void nextPage(const QzScenes& book, const QzScene& scene) {
    const char *const endOfBook = "10013", *const bookEnds = "2035";
    if (WUX::CVarsContainer::instance().getFloatVar("backFromBackground") == 1) return;
    if (CCreativeStructHelper::getObjectByQzId(&scene, endOfBook)) {
        if (Interfaces::ms_pExecutor) Interfaces::ms_pExecutor->executeNotification(bookEnds);
        return;
    }
    // With 12 pages, the last has index 11, so next is 12 and the turn goes to 0. A next page
    // given by name replaces this number.
    int next = CCreativeStructHelper::getSceneIndex(&book, &scene) + 1;
    if (!scene.nextSceneName.atDefault()) {
        const std::string name = scene.nextSceneName.getString();
        next = CCreativeStructHelper::findSceneByName(&book, name);
        if (next < 0) return qzLog(6, "QZ", "Invalid scene name in qzNextSceneName: %s.", name.c_str());
    }
    goTo(next < int(book.m_scenes.size()) ? next : 0, turnForward(book, scene));
}

// The page is noted at once, but the turn waits until the action's place in the sequence comes.
stage::Action* CQZMoveToNextPagelAction(const QzActionStructBase&, const ActionInfo& info) {
    recentScene = indexOf(info);
    return stage::Call::create([info] {
        if (info.pQzScenes && info.pQzScene) nextPage(*info.pQzScenes.get(), *info.pQzScene.get());
    });
}

// Going back leaves recentScene as it was.
void CQZMoveToPrevPageAction(const QzActionStructBase&, const ActionInfo&) {
    turnPage([](IContentController& book) { book.goToPrevious(); });
}

// Doesn't note the page it leaves, so a second call goes to the same page again. Before anything
// was noted, that is page 0.
void CQZGoToRecentScene(const QzActionStructBase&, const ActionInfo& info) {
    if (info.pQzScenes && info.pQzScene)
        goTo(recentScene, turnBackward(*info.pQzScenes.get(), *info.pQzScene.get()));
}

}  // namespace

// These are the words content uses, so "previoseScene" has to keep its spelling.
void registerNavigationActions(CActionsFactory& actions) {
    actions.add("moveToScene", CQZMoveToScene);
    actions.add("nextScene", CQZMoveToNextPagelAction);
    actions.add("previoseScene", CQZMoveToPrevPageAction);
    actions.add("goToRecentScene", CQZGoToRecentScene);
}
