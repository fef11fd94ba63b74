/*
 * Pauses and resumes parts of the running page on behalf of several grabbers. A count per service,
 * shared by the grabbers, lets the first holder pause and the last one resume. Each grabber
 * remembers what it took, so its stop gives back just that.
 */
#include "FocusGrabber.h"

#include "Director.h"
#include "Dispatcher.h"
#include "Journal.h"
#include "QZSimpleAudioEngine.h"
#include "Scene.h"

namespace WUX {

namespace {
std::map<PauseService, int> holders;
// Weak, as a node may be gone before the scene goes on.
std::vector<stage::Weak<stage::Node>> pausedNodes;

void pauseTree(stage::Node& node) {
    if (!node.paused()) {  // whoever paused it himself resumes it himself
        node.pause();
        pausedNodes.emplace_back(&node);
    }
    for (const auto& child : node.children()) pauseTree(*child);
}

void setPaused(PauseService service, bool paused) {
    auto& sounds = audio();
    stage::Director& director = stage::Director::get();
    switch (service) {
        case PauseService::scene:
            // The list is emptied as it is walked, so the next pause starts afresh. Nodes added to
            // the scene after a pause aren't in it and run on.
            for (const auto& node : std::exchange(pausedNodes, {}))
                if (node) node->resume();
            if (paused && director.runningScene()) pauseTree(*director.runningScene());
            break;
        case PauseService::touches:
            director.dispatcher().setEnabled(!paused);
            break;
        case PauseService::effects:
            paused ? sounds.pauseAllEffects("focus") : sounds.resumeAllEffects("focus");
            break;
        case PauseService::music:
            paused ? sounds.pauseBackgroundMusic("focus") : sounds.resumeBackgroundMusic("focus");
    }
}
}  // namespace

FocusGrabber::FocusGrabber(std::map<PauseService, bool> services, std::string name)
    : m_services(std::move(services)), m_name(std::move(name)) {}

void FocusGrabber::onStart() {
    if (!m_held.empty()) return;
    stage::Journal::add("focus", "start", {{"name", m_name}});
    for (const auto& [service, required] : m_services)
        if (required) {
            // Noted here because m_services may change before the stop; giving back by that map
            // would upset the counts.
            m_held.push_back(service);
            if (++holders[service] == 1) setPaused(service, true);
        }
}

void FocusGrabber::onStop() {
    if (m_held.empty()) return;
    stage::Journal::add("focus", "stop", {{"name", m_name}});
    for (const PauseService service : std::exchange(m_held, {}))
        if (--holders[service] == 0) setPaused(service, false);
}

}  // namespace WUX
