/*
 * Turns the book from one page to another. A request goes to turnToScene, which loads the page and
 * has openPage leave the old one, build the new one and start the transition. After it,
 * onSceneLoaded and initiateScene take over: popup first, then automatic actions, then a timer
 * that switches touches on. m_turn follows this from building through playing and waiting to none,
 * and decides which calls are turned away. Until openPage stores the new index and page,
 * m_sceneIndex and m_page still mean the page being left, so its steps can't be reordered freely.
 */
#include "AdGeneratorService.h"
#include "BehaviorManager.h"
#include "BreadCrumbs.h"
#include "CActionsManager.h"
#include "CBook.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "Director.h"
#include "FeatureState.h"
#include "FindLayers.h"
#include "ForEachLayer.h"
#include "GameHelpers.h"
#include "HubkitMoreAppsManager.h"
#include "IBannerAds.h"
#include "IPlatformDialogManager.h"
#include "IPopups.h"
#include "Journal.h"
#include "Layer.h"
#include "Logger.h"
#include "PageResets.h"
#include "PageStatistics.h"
#include "QzDialogLayer.h"
#include "ReadAlongPanel.h"
#include "ReadAlongSounds.h"
#include "RecordingActions.h"
#include "SceneSaveFileOperations.h"
#include "ScriptExecutionInterface.h"
#include "SoundActions.h"
#include "SplashManager.h"
#include "TextureCacheManager.h"
#include "TraceScope.h"
#include "TransitionBlocker.h"
#include "TurnStyle.h"
#include "Units.h"
#include "UserDataService.h"
#include "VarsModificationScheduler.h"
#include "View.h"
#include "qzLog.h"

// How the book gets from one page to the next.

using CCreativeStructHelper::getScene;
using WUX::CMService;

namespace {
constexpr int fade = valueOf(CPageTransitionEnumData, "fade");
constexpr const char* source = "players/cpp/code/book";

// What the layers of a page look like when it is left, if they shall look so at the next visit.
void setLayerState(const QzScene& scene) {
    forEachLayer(&scene, [](QzLayer& layer) {
        const stage::Node* node = layer.getEngineNode();
        // A layer without a node was not built, so there is nothing to read from it.
        if (!node || !layer.saveLayerDisplaySettings.getBool()) return;
        const auto [x, y] = locationToPercentage(node->position());
        layer.basePosition.setPos({x, y});
        layer.scale.setFloat(node->scale());
        layer.rotate.setFloat(node->rotation());
    });
}

void closeDialogs() {
    // Entries that are null go first, so that only dialogs which are still there cause the error
    // below.
    std::erase(QzDialogLayer::dialogLayers, nullptr);  // those of the book before
    // The exchange empties the list while testing it, so the error is logged once and the next
    // page starts with an empty list.
    if (!std::exchange(QzDialogLayer::dialogLayers, {}).empty())
        WUX::Logger::instance().logEvent(
            WUX::logErrors, "Not all qzDialogLayers were unloaded before scene transition", WUX::levelError);
    if (IPlatformDialogManager* dialogs = CQZActionsInterfaces::ms_pPlatformDialogManager)
        dialogs->unloadAllDialogs();
}

// The window may have been resized since the last page was opened.
void fitWindow(QzScenes& book, IGraphicsInfoInterface& graphics) {
    // Setting the same size under the same policy again lets the view work out its design size for
    // the window as it is now. Panels are fitted again only if that changed the size.
    stage::View& view = stage::Director::get().view();
    const stage::Size before = view.designSize();
    view.setDesignResolution(before.width, before.height, view.policy());
    Qz2Engine::setBaseResolution(view.designSize());
    if (view.designSize() != before) fitReadAlongPanels(book, graphics, before);
}

// For reports of what a child did last.
void rememberScene(const QzScene& scene) {
    auto& data = WUX::UserDataService::instance();
    data.put("sceneName", scene.name.getString());
    data.put("dialogName", "No qzDialog");
    data.put("sceneStartTime", std::to_string(static_cast<int64_t>(stage::Clock::now())));
    data.put("sceneBackgroundTime", "0");
}
}  // namespace

// --- Requests

void CBook::goTo(int scene, int transition, float duration, bool force) {
    turnToScene(scene, transition, duration, force);
}

void CBook::goToNext() {
    const QzScene* scene = getCurrentScene();
    if (!scene) return;
    // The style and length of the turn come from the page that is still open, not from the one to
    // come.
    const auto [transition, seconds] = turnForward(*getScenes(), *scene);
    // If the neighbour is the open page itself or no page at all, turnToScene leaves the book
    // where it is.
    goTo(neighbourPage(*getScenes(), m_sceneIndex, 1), transition, seconds, false);
}

void CBook::goToPrevious() {
    const QzScene* scene = getCurrentScene();
    if (!scene) return;
    const auto [transition, seconds] = turnBackward(*getScenes(), *scene);
    goTo(neighbourPage(*getScenes(), m_sceneIndex, -1), transition, seconds, false);
}

// Gives false without a book. A caller may hand over content that is parsed already; turnToScene
// has none and passes null.
bool CBook::loadScene(int scene, std::shared_ptr<const ContentFile> parsed) {
    return getScenes() && m_dynamicScenesMgr.loadScene(*getScenes(), scene, std::move(parsed));
}

// --- The turn

bool CBook::turnToScene(int index, int transition, float duration, bool force) {
    const WUX::ScopedCrumbClass crumb("AppFlow", "turnToScene - sceneIndex " + std::to_string(index), source,
                                      0);
    // Asking for the open page counts as success without doing anything. With force, page 3 can be
    // opened from page 3: it is left and built again.
    if (index == m_sceneIndex && !force) return true;
    if (!getScene(getScenes(), index)) {
        stage::log(6, "QZ", "there is no page %d to turn to", index);
        return false;
    }
    // Only building turns a request away, because openPage is then halfway between two pages and a
    // nested turn would change the index and page under it. While a turn is playing or waiting, a
    // new one may start.
    if (m_turn == Turn::building) {  // scripts that say goodbye to the page before may ask for another one
        stage::log(5, "QZ", "page %d isn't opened: another one is just being built", index);
        return false;
    }
    qzPrint("CBook::turnToScene (scene:%d) type %d duration %f-->", index, transition, double(duration));
    const TimedPageTurn timed(index);
    fitWindow(*getScenes(), m_engine);             // compounds are expanded for it
    if (!loadScene(index, nullptr)) return false;  // authors know why; the open page goes on
    m_behaviors.initBehaviors();

    // Kept here because openPage moves m_sceneIndex on before it knows whether the new page can be
    // shown.
    const int left = m_sceneIndex;
    // Set only after loading has worked, so that a page which can't be loaded leaves the state of
    // the open page untouched.
    m_turn = Turn::building;
    const bool opened = openPage(index, transition, duration);
    if (!opened) stage::log(6, "QZ", "page %d can't be shown", index);
    // If the new page fails, the page before is built again with a fade of 0 seconds; -1 means
    // that there was none. Once either page opens, the turn goes on and onSceneLoaded continues
    // it. The result is still false when only the old page came back.
    if (opened || (left != -1 && openPage(left, fade, 0)))
        m_turn = Turn::playing;
    else
        endTurn();
    qzPrint("CBook::turnToScene <--");
    return opened;
}

// The index must name an existing page, as the scene is used without a test. Gives false if no
// scene could be put on the stage; by then the index and the page have changed all the same.
bool CBook::openPage(int index, int transition, float duration) {
    CMService::setKeyboardEnabled(false);
    QzScene& scene = *getScene(getScenes(), index);
    BreadCrumbLog("AppFlow", "turnToScene - trasitioned scene name is  " + scene.name.getString(), source, 0);

    leavePage(scene);
    // Has to come before initNewScene, whose scripts and scheduled changes may call functions of
    // the new page.
    CQZActionsInterfaces::ms_pFunctionsManager = &m_dynamicScenesMgr.functionsOf(index);
    std::unique_ptr<CPage> page = initNewScene(scene);
    // Must happen before m_sceneIndex changes, or the page just prepared would be reset instead of
    // the one left.
    if (QzScene* left = getScene(getScenes(), m_sceneIndex)) cleanPreviousScene(*left);
    WUX::FeatureStates::ofPage().endAll();  // what the farewells of the page before have made
    m_sceneIndex = index;
    // Lets go of the page before. The engine and the actions were given the new one in
    // initNewScene, so neither depends on the old one any more.
    m_page = std::move(page);

    m_engine.clean();
    // Called with true before the transition; the call with false follows in initiateScene, when
    // the transition is over.
    m_page->populatePage(true);
    if (QzEngineScene* next = m_engine.getNextScene()) {
        next->setBook(this);
        IPopups* popups = CQZActionsInterfaces::ms_pPopups;
        IBannerAds* banner = CQZActionsInterfaces::ms_pBannerAds;
        if (banner && !(popups && popups->isPopUpInView())) banner->scaleNewPage(*next->getMainLayer());
        if (popups && popups->isReadyToShowPopup()) {
            // The high z-order keeps the blocker above the layers of the page. initiateScene
            // removes it again.
            m_blocker = TransitionBlocker::create();
            next->getMainLayer()->addChild(m_blocker.get(), 100000);
        }
    }
    // The waiting scene becomes the active one here, so whatever is done to it through
    // getNextScene has to stand above.
    const bool shown = switchScenes(transition, duration);
    m_behaviors.addBehaviorComponent();

    rememberScene(scene);
    if (!qzServices::HubkitMoreAppsManager::isInView()) CMService::setMultipleTouchEnabled(true);
    for (const char* name : {"recordLayerOpen", "gamesMenuIsOpen", "recording"})
        WUX::variables().setVar(name, 0);
    WUX::TextureCacheManager::getInstance().removeObject(&scene);
    const IBannerAds* banner = CQZActionsInterfaces::ms_pBannerAds;
    CMService::sendToNotificationCenter(banner && banner->bannerAdsShown() ? "bannerAdsShown"
                                                                           : "bannerAdsHidden");
    if (index != 0) {  // what happened before won't explain a crash on this page
        WUX::CrashAnalyticsToolHandler::instance().clear();
        BreadCrumbLog("CrumbsClear", "CLEARED (OLD) BREADCRUMBS ", source, 0);
    }
    return shown;
}

// Works on the page still named by m_sceneIndex. When the first page opens there is none, and the
// steps that need one are skipped.
void CBook::leavePage(QzScene& next) {
    WUX::FeatureStates::ofPage().endAll();
    const QzScene* left = getCurrentScene();
    // Reads position, scale and rotation from the engine nodes, so it runs before anything of the
    // page is taken down.
    if (left) setLayerState(*left);
    if (QzEngineScene* open = m_engine.getActiveScene()) open->setBook(nullptr);  // its time is over
    // A timer left from the last turn would otherwise call enableLayersTouch in the middle of this
    // one.
    m_touchTimer = {};
    m_engine.clean();
    m_engine.clearWorld();
    m_engine.stopAllActions();
    stopSounds();
    if (left && CQZPlaySoundAction::m_bRecording) resumeMusicAfterRecording(*getScenes(), *left);
    stopRecord();
    logSceneAnalyticsEvents(*getScenes(), &next, left);
    closeDialogs();
    m_sceneTransitionPublisher.invokeAllSubscribers();
}

// Hands the new page to the actions and the engine before any script runs, since scripts work
// through m_actions. The member m_page still holds the page before and is null only for the first
// one; the tests below recognise the start of a book by that.
std::unique_ptr<CPage> CBook::initNewScene(QzScene& scene) {
    const TraceScope trace("CBook::initNewScene");
    auto page = std::make_unique<CPage>(m_engine, m_actions, m_behaviors, *getScenes(), scene);
    m_actions.setPage(page.get());
    m_engine.setPageInterface(page.get());
    m_engine.newPageScene();
    CCreativeStructHelper::initOnNewPage(&scene);
    SceneSaveFileOperations::showPhoto(scene);
    // Pages may share a text, of which each has its own recording.
    CCreativeStructHelper::replaceSoundFiles(scene, getScenes()->m_bUseRecordedSound);
    // Happens at the start of a book, on whatever page it opens, and at each return to the start
    // page.
    if (!m_page || &scene == getScene(getScenes(), startIndex())) resetReadingMode(*getScenes());
    if (WUX::ScriptExecutionInterface* scripts = m_actions.getScriptExecute())
        for (const std::string& script : scene.initScript.getStringList()) scripts->run(script);
    // Scheduled changes may need functions of the first page, which then shows what became of the variables.
    if (auto* changes = CQZActionsInterfaces::ms_pVarsModificationScheduler; changes && !m_page)
        changes->catchUp();
    return page;
}

// Objects that were moved are returned first, so that the loop over the layers finds them where
// they belong. Their controllers go last.
void CBook::cleanPreviousScene(QzScene& scene) {
    scene.returnMovedObjects();
    forEachLayer(&scene, [](QzLayer& layer) {
        layer.forEachObject([](QzObject& object) {
            // Precreated objects are passed over; those of every other type are reset.
            if (object.type.getEnum() != valueOf(CObjectsTypeEnumData, "precreated")) object.reset();
        });
        layer.reset();
    });
    scene.cleanControllers();
}

// The engine can only replace one scene by another, so the first page is activated and run here,
// and its transition and duration are not used.
bool CBook::switchScenes(int transition, float duration) {
    if (m_engine.getActiveScene()) return m_engine.switchScenes(transition, duration) == 0;
    m_engine.activateNextScene();  // the first page
    qzPrint("********* %s *******", stage::Director::get().runningScene() ? "replaceScene" : "runWithScene");
    if (m_engine.getActiveScene()) stage::Director::get().runScene(m_engine.getActiveScene());
    // If no scene was waiting, activating it has left the active scene null, and the result is
    // false.
    return m_engine.getActiveScene();
}

// --- After the transition

void CBook::onSceneExit() { m_dynamicScenesMgr.unloadScene(*getScenes(), m_sceneIndex); }

void CBook::onSceneLoaded() {
    // Comes first, because initiateScene ignores calls in any other state, and the popup's
    // callback might follow at once.
    m_turn = Turn::waiting;
    updateAdsInScene();
    // The callback may outlive the book; the weak pointer then turns it into nothing.
    if (IPopups* popups = CQZActionsInterfaces::ms_pPopups)
        popups->showPopup([this, alive = stage::Weak<PageTurner>(this)] {
            if (alive) initiateScene();
        });
    else
        initiateScene();
    if (m_sceneLoaded) m_sceneLoaded();
}

void CBook::initiateScene() {
    // Lets a page start only once: endTurn sets the state to none, so a second call for the same
    // page ends here.
    if (m_turn != Turn::waiting) return;
    // The state stays at waiting, so a later call can still start the page when the splash is
    // gone.
    if (SplashManager::instance().getSplashIsActive())
        return BreadCrumbLog("AppFlow", "CBook: initiateScene - returning because splash is active", source,
                             0);
    BreadCrumbLog("AppFlow", "CBook: initiateScene", source, 0);
    if (m_blocker) m_blocker->removeFromParent();
    m_engine.clean();
    // The rest of the page has to be there before the automatic actions start, as they may play on
    // its objects.
    m_page->populatePage(false);
    m_page->startAutomaticActionsOnAllLayers();
    showBannerOfNewLanguage();
    CMService::setState(1);
    endTurn();
    stage::Journal::add("book", "page",
                        {{"index", m_sceneIndex}, {"name", getCurrentScene()->name.getString()}});
}

// The one place where a page turn ends, whatever became of it.
void CBook::endTurn() {
    // Touches come on only after touchDelay. turnToScene also calls this when neither page could
    // be opened, so they come back even then.
    m_turn = Turn::none;
    m_touchTimer = stage::Timer(touchDelay, [this] { enableLayersTouch(); });
}

void CBook::updateAdsInScene() const {
    IBannerAds* banner = CQZActionsInterfaces::ms_pBannerAds;
    if (!banner) return;
    // Without an open page only isActive decides. With a popup in view and ads allowed, neither
    // branch runs and the banner stays as it is.
    const QzScene* scene = getCurrentScene();
    const IPopups* popups = CQZActionsInterfaces::ms_pPopups;
    if (!banner->isActive() || (scene && !scene->showAdsInScene.getBool()))
        banner->hideBannerAdsAndScale();
    else if (!popups || !popups->isPopUpInView())  // it comes when the popup is closed
        banner->showBannerAdsAndScale();
    qzServices::AdGeneratorService::blockingViewSendNotification();  // also when the banner stays as it is
}

// The banner was hidden while the book changed its language.
void CBook::showBannerOfNewLanguage() {
    // The start page decides whether there are ads, not the open one. Setting the variable back to
    // 0 makes this happen once for each change of language, even if there is no banner to show.
    const QzScene* first = getScene(getScenes(), startIndex());
    if (!first || !first->showAdsInScene.getBool() || WUX::variables().getFloatVar("inSetLanguage") != 1)
        return;
    if (IBannerAds* banner = CQZActionsInterfaces::ms_pBannerAds) banner->showBannerAdsAndScale();
    WUX::variables().setVar("inSetLanguage", 0);
}

// Runs from the timer that endTurn starts. Layers without a node, or with one that isn't a
// stage::Layer, are skipped by the cast.
void CBook::enableLayersTouch() {
    if (auto* changes = CQZActionsInterfaces::ms_pVarsModificationScheduler) changes->pageIsOpen();
    forEachLayer(getCurrentScene(), [](QzLayer& layer) {
        if (auto* node = dynamic_cast<stage::Layer*>(layer.getEngineNode())) node->setTouchEnabled(true);
    });
}
