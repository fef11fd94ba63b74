/*
 * Passes the audio engine's reports about owned effects on to one ISoundManager; the handler keeps
 * the bare pointer, so the manager has to live until another call replaces it.
 */
#include "ScriptServices.h"

#include "QZSimpleAudioEngine.h"

using qzSimpleAudioEngine::QZSimpleAudioEngine;

namespace WUX {

void ISoundManager::setInstance(ISoundManager* manager) {
    using Change = QZSimpleAudioEngine::Change;
    const auto report = [manager](Change change, const std::string& owner, const std::string& file) {
        switch (change) {
            case Change::start:
                return manager->onPlay(owner, file);
            case Change::pause:
                return manager->onPause(owner, file);
            case Change::resume:
                return manager->onResume(owner, file);
            case Change::stop:
            case Change::end:
                return manager->onStop(owner, file);
            // ISoundManager has no method for volume, so the change is dropped.
            case Change::volume:
                break;
        }
    };
    // Null installs an empty handler, since the lambda would call through the pointer unchecked.
    audio().setOwnerHandler(manager ? report : QZSimpleAudioEngine::OwnerReport());
}

}  // namespace WUX
