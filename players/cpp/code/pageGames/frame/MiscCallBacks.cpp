/*
 * Gives the managers of a page's games their common tools for sounds, particles and chance, and
 * tracks which game is open. The open game is a pointer in a state of the page: begin sets it,
 * isOn and is read it, end clears it. The same state remembers whether the words were to be hidden
 * and whether that paused the music, for end and for a page turn in the middle of a game.
 */
#include "MiscCallBacks.h"

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "FindLayers.h"
#include "IParticlesSystemProvider.h"
#include "ParticleSystem.h"
#include "PostNotification.h"
#include "QZSimpleAudioEngine.h"
#include "ReadAlongActions.h"
#include "qzLog.h"

namespace {
struct GameState : WUX::FeatureState {
    // Once end has cleared the pointer this does nothing, so the music is resumed here just for a
    // game that is still open when the page goes.
    void onEnd() override {
        if (game && pausedMusic) audio().resumeBackgroundMusic();
    }
    const MiscCallBacks* game = nullptr;  // only compared
    bool hidesWords = false, pausedMusic = false;
};
}  // namespace

IContentController& MiscCallBacks::book() { return *CQZActionsInterfaces::ms_pContentController; }
QzScene& MiscCallBacks::scene() { return *book().getCurrentScene(); }
QzLayer* MiscCallBacks::layer(const std::string& name) {
    return CCreativeStructHelper::getLayer(&scene(), name);
}

void MiscCallBacks::play(const std::string& file) {
    // A file that isn't found is logged but still handed on to the scope.
    if (!file.empty() && WUX::CMService::lookForFile(file).empty())
        qzLog(6, "QZ", "can not find file:%s", file.c_str());
    scope.playEffect(file);
}

void MiscCallBacks::play(const std::string& file, double delay) {
    scope.after(delay, [this, file] { play(file); });
}

float MiscCallBacks::playInTurn(const std::vector<std::string>& files) {
    float seconds = 0;
    // Lengths of 2 and 3 seconds give starts at 0 and 2 and the answer 5. A file of length 0
    // doesn't hold up the next one.
    for (const std::string& file : files) {
        play(file, seconds);
        seconds += lengthOf(file);
    }
    return seconds;
}

float MiscCallBacks::lengthOf(const std::string& file) { return audio().getFileDuration(file); }

std::string MiscCallBacks::anyOf(const CBaseStringList& list) {
    return list.getStringSafely(size_t(stage::Random::below(int(list.getStringListSize()))));
}

stage::Node* MiscCallBacks::addParticles(const std::string& file, const QzObject* of, stage::Node* parent,
                                         int z, stage::Point position) {
    IParticlesSystemProvider* provider = CQZActionsInterfaces::ms_pParticlesSystemProvider;
    if (!provider || !parent || file.empty()) return nullptr;
    auto* particles = dynamic_cast<stage::ParticleSystem*>(provider->produceParticleSystem(of, file, false));
    if (!particles) return nullptr;
    particles->removeWhenFinished = true;
    particles->setPosition(position);
    parent->addChild(particles, z);
    return particles;
}

void logMissingGame(const QzActionStructBase& data) {
    qzLog(6, "QZ", "The action %s belongs to a game's object; content can't start a game with it",
          data.type.getStringValue());
}

// --- The open game

void OpenGame::begin(const MiscCallBacks& game, bool hidesWords) {
    GameState& state = WUX::pageState<GameState>();
    // While a game is open, a further begin changes nothing, even if it comes from another game.
    if (state.game) return;
    state.game = &game;
    state.hidesWords = hidesWords;
    state.pausedMusic = false;
    if (!hidesWords) return;
    // Music that was paused before the game began must stay so; it counts as paused by the game
    // only if it went from playing to paused while the words were being hidden.
    const bool wasPaused = audio().isBackgroundMusicPaused();
    CQZReadAlongAction::hide(*MiscCallBacks::book().getScenes(), MiscCallBacks::scene());
    state.pausedMusic = !wasPaused && audio().isBackgroundMusicPaused();
}

bool OpenGame::isOn() { return WUX::pageState<GameState>().game; }
bool OpenGame::is(const MiscCallBacks& game) { return WUX::pageState<GameState>().game == &game; }

void OpenGame::end() {
    GameState& state = WUX::pageState<GameState>();
    // Returns early only for an open game that left the words alone. With no game open, the words
    // are still shown again.
    if (std::exchange(state.game, nullptr) && !state.hidesWords) return;
    CQZReadAlongAction::unHide(*MiscCallBacks::book().getScenes(), MiscCallBacks::scene(), false);
}

bool OpenGame::goOnReading(bool finished) {
    if (WUX::variables().getFloatVar("autoReadingMode") != 1) return false;
    postNotification(finished ? Notification::turnPageLater : Notification::turnPageSoon);
    return true;
}
