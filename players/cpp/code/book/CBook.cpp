/*
 * Takes a book from its files to its first page and away again. `loadXml` reads and checks
 * everything before the book is adopted, `start` prepares it once and turns to a page, and
 * `deleteBook` ends what runs before it frees the page and the book. After that another book can
 * be loaded. The remaining methods hand out queued health values and serve authors with debug
 * views and reports.
 */
#include "CBook.h"

#include <limits>

#include "Activities.h"
#include "Alerts.h"
#include "Analyzer.h"
#include "BehaviorManager.h"
#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "FeatureState.h"
#include "ImagePickerController.h"
#include "LoadPasses.h"
#include "ObjectRegistry.h"
#include "PageStatistics.h"
#include "QZSimpleAudioEngine.h"
#include "ReadAlongScanner.h"
#include "TextureCache.h"
#include "TraceScope.h"
#include "Units.h"
#include "qzLog.h"

bool CBook::loadXml(const BookPaths& paths) {
    const TraceScope trace("CBook::loadXml()", "---");
    // One book at a time: `deleteBook` must come before the next load.
    if (m_roots) return false;
    WUX::variables().setVar("isAndroid", 1);
    qzPrint("Loading XMLs...%s %s %s", paths.book.c_str(), paths.pageControl.c_str(), paths.menu.c_str());
    ObjectRegistry::requireUniqueIds(WUX::ConfigurationService::instance().getBool("forceUniqueIds"));
    // The book is built in a local and adopted when both steps succeed. After a failure `m_roots`
    // is still empty and loading can be tried again.
    auto roots = std::make_unique<BookRoots>();
    if (!readBook(paths, *roots) || !CCreativeStructHelper::finishBook(*roots)) return false;
    m_roots = std::move(roots);
    if (getScenes()->scenesCachingDepth.getInt() < 0)
        WUX::qz_assert(__FILE__, __LINE__, "m_scenesCachingDepth >= 0");
    // Activities are checked if the book executes workers. Faults are shown to the author, but
    // loading goes on.
    const std::string faults = getScenes()->executeWorkers.getBool() ? faultsOfActivities(*getScenes()) : "";
    if (!faults.empty()) {
        stage::log(6, "QZ", "%s", faults.c_str());
        stage::messageBox(faults, "XML Error");
    }
    // Behaviours are made here once the book is read and adopted; a load that failed above has
    // already returned.
    m_behaviors.initBehaviors();
    // The book can switch debug mode on, but not off if it was on before.
    m_debugMode |= getScenes()->showDebugMenu.getBool();
    if (m_debugMode) WUX::variables().setVar("showDebugMenu", 1);
    if (ImagePickerController::isCameraSupported()) WUX::variables().setVar("isCameraSupported", 1);
    stage::Director::get().textures().removeUnused();  // of what was only measured
    qzPrint("CBook::loadXml() Load finished.");
    return true;
}

// A negative start scene counts as the first one: -1 gives 0, while 3 stays 3. A book must be
// loaded.
int CBook::startIndex() const { return std::max(getScenes()->startScene.getInt(), 0); }

bool CBook::start(float duration, int transition, int wanted) {
    const TraceScope trace("CBook::start()", "---");
    if (!getScenes()) return false;
    m_engine.setDebugMode(m_debugMode);
    // Panels are measured for these pages, not for those of the book before.
    Qz2Engine::setBaseResolution(stage::Director::get().winSize());
    // The scan runs at the first start of a book. Later starts skip it until `deleteBook` clears
    // the flag.
    if (!std::exchange(m_bStartPrepared, true)) {
        qzPrint("ReadAlongScanner...");
        CreativeStruct::ReadAlongScanner(m_engine).run(*getScenes());
    }
    // A negative `wanted` means the book's own start scene: with start scene 2, -1 turns to 2 and
    // 5 turns to 5.
    return turnToScene(wanted < 0 ? startIndex() : wanted, transition, duration, true);
}

void CBook::deleteBook() {
    // The states of the page end before those of the book, and both while page and book still
    // exist, so their ending can still use them.
    WUX::FeatureStates::ofPage().endAll();
    WUX::FeatureStates::ofBook().endAll();
    // Statistics, sounds and recording need the current scene, so this comes before the page is
    // released.
    if (m_page) {
        logSceneAnalyticsEvents(*getScenes(), nullptr, getCurrentScene());
        stopSounds();
        stopRecord();
        qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().stopBackgroundMusic();
    }
    m_turn = Turn::none;
    // The page goes before the book, whose scenes it uses.
    m_page = nullptr;
    m_roots = nullptr;
    m_bStartPrepared = false;
    m_engine.setDebugMode(false);
}

void CBook::startBook(int transition) { start(1, transition); }

// Hands out the values in the order they came in. With (3, 4) and (5, 6) queued, two calls return
// them in turn; the next returns the largest float twice, which stands for "none".
std::pair<float, float> CBook::popHealthValues() {
    constexpr float none = std::numeric_limits<float>::max();
    if (m_healthValues.empty()) return {none, none};
    const auto oldest = m_healthValues.front();
    m_healthValues.pop_front();
    return oldest;
}

void CBook::showSceneMemoryDebug(int scene) {
    if (const QzScenes* book = getScenes()) m_engine.showSceneMemDebug(scene, book->appName.getString());
}

// On a device nothing is erased: authors tidy up the book that they deliver.
void CBook::generateReports(bool erase) {
    const QzScenes* book = getScenes();
    // With `erase` set the method ends here, so no report is sent either.
    if (!book || erase) return;
    // The files of pages that weren't open yet are no waste.
    for (int i = 0; i < static_cast<int>(book->m_scenes.size()); ++i) loadScene(i);
    qzServices::Analyzer(*book).sendMail();
}
