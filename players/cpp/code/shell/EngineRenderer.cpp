/*
 * Starts the player when the device first offers a surface, and clears the process when a book is
 * closed. runningApplication links the two: while it is set, a further nativeInit only reports
 * lost graphics; closeBook empties it, so that the next nativeInit starts a new application.
 * Services that live as long as the process are reset one by one in closeBook, since destroying
 * the application doesn't touch them.
 */
#include "EngineRenderer.h"

#include "CMService.h"
#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "DressUpModel.h"
#include "EntryPoints.h"
#include "FeatureState.h"
#include "GameApplication.h"
#include "GameDataManager.h"
#include "GestureListener.h"
#include "IgnoreLocale.h"
#include "KeyValueStorage.h"
#include "LanguageDictionaryService.h"
#include "PaintModel.h"
#include "QZSimpleAudioEngine.h"
#include "Registrations.h"
#include "SliderKinds.h"
#include "Switches.h"
#include "TextBlock.h"
#include "TossingController.h"
#include "TurnStyle.h"
#include "Units.h"
#include "UserDataService.h"
#include "View.h"
#include "WUSlideMenu.h"

using stage::Director;

namespace {
// Outlives `main`, which may end with an open book: at exit nothing that the book uses is left.
auto& runningApplication = *new std::unique_ptr<GameApplication>;
}  // namespace

// A view that is already set is kept and only gets the new frame size. The view and the
// registrations come before the application, which runs on both.
void nativeInit(int width, int height) {
    Director& director = Director::get();
    if (runningApplication) return director.graphicsLost();
    stage::ignoreLocale();
    if (!director.hasView()) director.setView(std::make_unique<stage::View>());
    director.view().setFrameSize({float(width), float(height)});
    registerEverything();
    runningApplication = std::make_unique<GameApplication>();
    runningApplication->run();
}

void registerEngineRenderer() {
    java::registerNatives("EngineRenderer", {java::native<&nativeInit>("nativeInit")});
}

// State that outlives the application and that a book can change needs a line here, or the next
// book begins with it.
void closeBook() {
    // The stage is reset before the application goes, because the AppStarter it owns needs its
    // pages off the stage by then.
    Director::get().reset();
    runningApplication = nullptr;
    LanguageDictionaryService::instance().setLanguageDictionary(nullptr);
    WUX::FeatureStates::ofPage().endAll();
    WUX::FeatureStates::ofBook().endAll();
    PaintModel::forget();
    DressUpModel::sharedModel().clear();
    TossingHistory::instance() = {};
    QzSelectionSlider::m_savedInfo.clear();
    WUSlideMenu::m_disableAllSliders = false;
    recentScene = 0;
    stage::Counted::drainPool();
    Qz2Engine::setBaseResolution({});
    stage::TextBlock::forgetToldLetters();
    WUX::variables().clear();
    WUX::UserDataService::instance().tryAgain();
    WUX::UserDataService::instance().forget();
    WUX::KeyValueStorage::forget();
    WUX::GameDataManager::sharedGameDataManager() = {};
    WUX::CMService::setInstance(nullptr);
    WUX::CMService::setState(1);
    WUX::ConfigurationService::instance().setBookConfigFilePath("");
    audio().reset();
    qzServices::GestureListener::m_ignoreGestures = false;
    stage::Switches::clear();
}
