/*
 * Runs the frames and owns what they share: scheduler, actions, input, caches, renderer and scene.
 * framesDue tells how many steps time asks for, step plays one of them, draw shows the result, and
 * endFrame runs the notices and empties the pool. A change of scene is just noted when asked for
 * and happens at the end of a step, so code that runs during the step keeps its scene. The state
 * lies in one object, which lets reset swap it as a whole.
 */
#include "Director.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "ActionManager.h"
#include "Clock.h"
#include "Dispatcher.h"
#include "Drawing.h"
#include "Files.h"
#include "Font.h"
#include "FrameCache.h"
#include "FrameStatistics.h"
#include "Journal.h"
#include "Post.h"
#include "Renderer.h"
#include "Scene.h"
#include "Scheduler.h"
#include "TextureCache.h"
#include "Transition.h"
#include "View.h"

namespace stage {

struct Director::State {
    std::unique_ptr<View> view;
    std::unique_ptr<Renderer> renderer;
    Scheduler scheduler;
    ActionManager actions;
    Dispatcher dispatcher;
    TextureCache textures;
    FrameCache frames;
    Ptr<Scene> scene;
    Ptr<Transition> transition, next;  // the one that runs, and the one that waits for its place in the frame
    std::vector<std::function<void()>> notices;
    double interval = 1.0 / 60;
    uint64_t frame = 0;
    double due = 0;  // when the next frame begins, for `framesDue`
    double moment = 0, pace = 1;  // intervals from one moment to the next
    bool paused = false;
    std::optional<FrameStatistics> statistics;  // while they are shown
    bool depthTest = false, perspective = false;
    // Never empty, as modelView and loadMatrix use the last one without asking.
    std::vector<Mat4> matrices{Mat4()};
};

Director& Director::get() {
    static auto* director = new Director;  // outlives every static object that uses it
    return *director;
}

Director::Director() : m(std::make_unique<State>()) {
    onFileChanged([](const std::string& path) {
        // The path is copied because the work may run later: caches are touched on the engine
        // thread, and a notice from another thread is posted there. An empty path empties the
        // whole texture cache.
        const auto forget = [path] {
            TextureCache& textures = get().textures();
            path.empty() ? textures.removeAll() : textures.remove(path);
            get().frames().fileChanged(path);
        };
        onEngineThread() ? forget() : post(forget);
    });
}
Director::~Director() = default;

bool Director::hasView() const { return m->view != nullptr; }
View& Director::view() { return *m->view; }
void Director::setView(std::unique_ptr<View> view) { m->view = std::move(view); }
// Without a view the size is 0, so layout code can ask before there is a window.
Size Director::winSize() const { return m->view ? m->view->designSize() : Size{}; }
double Director::frameInterval() const { return m->interval; }
void Director::setFrameInterval(double seconds) {
    // Zero or less is ignored, since framesDue divides by the interval.
    if (seconds > 0) m->interval = seconds;
}
bool Director::paused() const { return m->paused; }
void Director::setPaused(bool paused) { m->paused = paused; }
bool Director::statistics() const { return m->statistics.has_value(); }
void Director::setStatistics(bool shown) {
    // Asking for the present state changes nothing, so figures being gathered aren't lost;
    // switching on begins with fresh ones.
    if (shown != statistics()) m->statistics = shown ? std::make_optional<FrameStatistics>() : std::nullopt;
}

Scheduler& Director::scheduler() { return m->scheduler; }
ActionManager& Director::actions() { return m->actions; }
Dispatcher& Director::dispatcher() { return m->dispatcher; }
TextureCache& Director::textures() { return m->textures; }
FrameCache& Director::frames() { return m->frames; }
bool Director::hasRenderer() const { return m->renderer != nullptr; }
Renderer& Director::renderer() { return *m->renderer; }
void Director::setRenderer(std::unique_ptr<Renderer> renderer) { m->renderer = std::move(renderer); }

// Takes effect at once and is also remembered, since draw sets it again after beginFrame. The
// projection is handled in the same way.
void Director::setDepthTest(bool on) {
    m->depthTest = on;
    gl::depthTest(on);
}

void Director::setProjection2D() {
    m->perspective = false;
    gl::perspective(false);
}

void Director::setProjection3D() {
    m->perspective = true;
    gl::perspective(true);
}

// Puts a copy of the top matrix on the stack, which loadMatrix can then replace without harm to
// the one below.
void Director::pushMatrix() { m->matrices.push_back(modelView()); }
void Director::loadMatrix(const Mat4& matrix) { m->matrices.back() = matrix; }
void Director::popMatrix() {
    if (m->matrices.size() > 1) m->matrices.pop_back();
}
const Mat4& Director::modelView() const { return m->matrices.back(); }

// Pictures come back when next drawn; what was drawn into textures is for those to renew who hear the event.
void Director::graphicsLost() {
    if (!m->renderer) return;
    // The new renderer is in place before the event, so those who hear it can already draw with
    // it.
    m->renderer = Renderer::create();
    dispatcher().emit("event_renderer_recreated");
}

void Director::purgeCachedData() { Font::purge(); }

// --- Scenes. Each change is a transition, one without a picture takes no time: there is one order of events.

void Director::runScene(Scene* scene) { replaceScene(scene); }

// A null scene is noticed in the other replaceScene, which finds a transition without an incoming
// scene.
void Director::replaceScene(Scene* scene) { replaceScene(make<Transition>(0, scene).get()); }

void Director::replaceScene(Transition* transition) {
    if (!transition || !transition->incoming()) return log(6, "stage", "there is no scene to change to");
    // Of several requests before the change, the last one counts.
    m->next = transition;
}

Scene* Director::runningScene() const { return m->scene.get(); }

void Director::changeScene() {
    // Taken out first, so a request made by a scene's events below is kept for the next frame and
    // not lost.
    const Ptr<Transition> next = std::exchange(m->next, nullptr);
    if (m->transition && !m->paused) m->transition->step(m->interval);
    if (next) {
        // The running transition ends before another begins, so two never overlap. This happens
        // too when the wanted scene is already the current one, and then nothing else follows.
        if (m->transition) m->transition->finish();
        if (next->incoming() != m->scene) begin(next.get());
    }
    if (m->transition && m->transition->finished()) m->transition = nullptr;
}

void Director::begin(Transition* transition) {
    m->transition = transition;
    // The new scene is the running one before it hears onEnterStage, so runningScene gives the
    // right answer inside that event.
    transition->m_outgoing = std::exchange(m->scene, transition->m_incoming);
    m->scene->onEnterStage();
    transition->begin();
    // A change without a picture is over here, and changeScene drops it in the same frame.
    if (transition->seconds() <= 0) transition->finish();
}

// --- Frames

int Director::framesDue() {
    constexpr int most = 5;
    const double late = Clock::monotonic() - m->due;
    if (late < 0) return 0;
    // With 60 frames a second and 0.04 seconds late, 2.4 intervals have passed and 3 frames are
    // due. `due` moves on by whole intervals, so the beat doesn't drift with the times of the
    // calls.
    const double frames = std::floor(late / m->interval) + 1;
    m->due += std::max(frames, 0.0) * m->interval;
    const double played = std::min<double>(frames, most);
    // After a long stop no more than 5 frames are played: for 12 due, each moves `moment` on by
    // 2.4 intervals. It thus keeps up with real time while the game's own clock gets one interval
    // a frame.
    m->pace = frames / played;
    return static_cast<int>(played);
}

double Director::moment() const { return m->moment; }

void Director::step() {
    Journal::setFrame(++m->frame);
    m->moment += m->pace * m->interval;
    Clock::advance(m->interval);
    // The scheduler hears of a pause as a frame of no length.
    m->scheduler.beginFrame(m->paused ? 0 : m->interval);
    // The wait comes before runPosted, so what is posted during it still runs in this frame.
    if (Clock::standsStill()) waitForBackground();
    runPosted();
    // Input arrives during a pause as well; otherwise a button that ends the pause could not be
    // pressed.
    m->dispatcher.deliver(runningScene());
    if (!m->paused) {
        m->scheduler.step();
        m->actions.step(m->interval);
    }
    // Last, after the old scene has had its updates and actions, and outside the pause, so a
    // paused game can still change scenes.
    changeScene();
}

void Director::draw() {
    if (!m->renderer || !m->view) return;
    const Size page = winSize();
    m->renderer->beginFrame(page, m->view->toFrame({0, 0, page.width, page.height}));
    // Set after beginFrame, and just where switched on.
    if (m->perspective) gl::perspective(true);
    if (m->depthTest) gl::depthTest(true);
    // A running transition draws in place of the scene. The statistics come afterwards and so lie
    // on top.
    if (m->transition)
        m->transition->draw(*m->renderer);
    else if (m->scene)
        m->scene->visit(*m->renderer, {}, 0);
    if (m->statistics) m->statistics->draw(*m->renderer);
    m->renderer->endFrame();
}

void Director::endFrame() {
    // Notices stay in the list and run at the end of each frame until reset. The pool is emptied
    // after them, so pooled objects last through the notices.
    for (size_t i = 0; i < m->notices.size(); ++i) m->notices[i]();
    Counted::drainPool();
}

uint64_t Director::frame() const { return m->frame; }

void Director::onFrameEnd(std::function<void()> notice) { m->notices.push_back(std::move(notice)); }

// Takes everything down in the order of a normal end: the waiting change is dropped, the running
// one finished, and the scene leaves the stage before its cleanup. Actions, posted work and the
// pool go next, while the old state is still in place.
void Director::reset() {
    m->next = nullptr;
    if (m->transition) m->transition->finish();
    m->transition = nullptr;
    // The scene is no longer the running one while it hears that it leaves, but the pointer here
    // keeps it alive until cleanup is done.
    if (const Ptr<Scene> scene = std::exchange(m->scene, nullptr)) {
        scene->onLeaveStage();
        scene->cleanup();
    }
    m->actions.removeAll();
    dropPosted();
    Counted::drainPool();
    // What the old state holds may still use the director when it is released.
    const auto old = std::exchange(m, std::make_unique<State>());
    // The renderer is carried over into the new state. View, caches, notices, pause and frame
    // interval are not, and have to be set again.
    m->renderer = std::move(old->renderer);
    Journal::setFrame(0);
}

}  // namespace stage
