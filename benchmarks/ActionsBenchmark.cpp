/*
 * Measures two costs of action groups without drawing anything: starting and finishing one group
 * on each of 10,000 objects, and posting a notification for which nobody on the page listens. Page
 * ties the parts together: events enter through the manager, playActionGroup hands a group on to
 * the GroupPlayer, and the manager is that player's observer. The director and the executor
 * pointer are shared by the whole process, so a Page sets them up when it is made and clears them
 * when it goes.
 */
#include <benchmark/benchmark.h>

#include "CActionsManager.h"
#include "CQZActionsInterfaces.h"
#include "Clock.h"
#include "Director.h"
#include "GroupBuilder.h"
#include "GroupPlayer.h"
#include "NewActions.h"
#include "NoGraphics.h"
#include "RuntimeActions.h"
#include "Scene.h"
#include "View.h"

namespace {

// A page with one layer whose objects play.
struct Page : NoGraphics, IPage {
    explicit Page(int objects) {
        stage::Clock::startAt(0);
        stage::Director& director = stage::Director::get();
        director.setView(std::make_unique<stage::View>());
        stage::Scene* running = stage::Scene::create();
        director.runScene(running);
        frame();
        layer->m_pEngineNode = running;
        CQZActionsInterfaces::ms_pExecutor = &manager;
        manager.setPage(this);
        player.setPage(this);
        player.setObserver(&manager);
        for (int i = 0; i < objects; ++i) {
            QzObject* object = layer->add(std::make_unique<QzObject>());
            stage::Node* node = stage::Node::create();
            running->addChild(node);
            object->m_pEngineNode = node;
        }
    }
    ~Page() override {
        // The static pointer leads to a member of this page and would dangle once the members are
        // destroyed.
        CQZActionsInterfaces::ms_pExecutor = nullptr;
        // The records refer to nodes of the running scene through m_pEngineNode, so they go before
        // the director is reset.
        layer = nullptr;
        stage::Director::get().reset();
    }
    static void frame() {
        stage::Director::get().step();
        stage::Director::get().endFrame();
    }
    void playActionGroup(QzLayer* on, QzObject* object, QzActionsGroup* group, float delay,
                         bool fromPreviousStart, stage::Action* extra) override {
        player.playActionGroup(on, object, group, delay, fromPreviousStart, extra);
    }
    QzScene* getScene() const override { return &scene; }
    QzScenes* getScenes() const override { return nullptr; }

    // Mutable because getScene is const, yet hands out a pointer through which the scene can be
    // changed.
    mutable QzScene scene;
    std::unique_ptr<QzLayer> layer = std::make_unique<QzLayer>();
    GroupPlayer player{*this};
    CActionsManager manager{*this, nullptr};
};

void startAndFinishGroups(benchmark::State& state) {
    constexpr int groups = 10'000;
    registerRuntimeActions();
    Page page(groups);
    for (const auto& object : page.layer->m_childObjects)
        group(*object, "onTap").then(moveTo({50, 50}, 0), rotate(90, 0)).then(hide());
    for (auto _ : state) {
        for (const auto& object : page.layer->m_childObjects)
            page.manager.notify(IEventObserver::tap, 1, page.layer.get(), object.get());
        // One frame follows all 10,000 taps, so an iteration covers the taps and what the groups
        // do in that frame.
        Page::frame();
    }
    // Makes the report count groups per second instead of rounds of 10,000.
    state.SetItemsProcessed(state.iterations() * groups);
}
BENCHMARK(startAndFinishGroups)->Unit(benchmark::kMillisecond);

void postAmongListenersForOthers(benchmark::State& state) {
    registerRuntimeActions();
    Page page(1000);
    int i = 0;
    for (const auto& object : page.layer->m_childObjects) {
        // The names run from 2000 to 2999, so none of them matches the 9999 posted below.
        notificationGroup(*object, std::to_string(2000 + i++)).then(hide());
        object->registerNotificationHandlers();
    }
    for (auto _ : state) page.manager.executeNotification("9999");
}
BENCHMARK(postAmongListenersForOthers);

}  // namespace
