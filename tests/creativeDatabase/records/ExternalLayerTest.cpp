/*
 * Follows the link between a layer, the game it shows and the script behaviour that wants the
 * game's results. The fixture acts as the behaviour manager, so when the layer asks for unloading
 * or loading the request comes back to it and is done at once. Results travel from the game's
 * callback to the layer, on to the behaviour named in setCallback(), and into a Lua global that
 * heard() reads.
 */
#include "Behavior.h"
#include "BehaviorResource.h"
#include "IBehaviorManager.h"
#include "LuaLuncher.h"
#include "NoGame.h"
#include "OpenBook.h"
#include "QzExternalLayer.h"
#include "TestFolders.h"

namespace {

// A game that tells what is asked of it.
struct Game : NoGame {
    explicit Game(Run& t) : test(t) {}
    void start(const std::map<std::string, std::string>& values) override {
        // Throws if there is no "level", so start() must be given one.
        test.note("start " + values.at("level"));
    }
    void sendNotification(const std::string& name, const std::map<std::string, std::string>&) override {
        test.note(name);
    }
    // Kept so that tests can send results through it, and can see that it is set to nullptr when
    // the layer lets go.
    void setCallback(IExternalLayerCallback* listener) override { callback = listener; }
    void pause() override { test.note("pause"); }

    Run& test;
    IExternalLayerCallback* callback = nullptr;
};

struct ExternalLayer : OpenBook, IBehaviorManager {
    ExternalLayer() {
        CQZActionsInterfaces::ms_pBehaviorManager = this;
        layer->name.setString("game");
        garden.m_layers.push_back(layer);
        // The script stores the score in a global variable, the one place where the test can see
        // that the behaviour was called.
        folders.write("content/Door.bvr", R"(
            return function() return { onExternalLayerNotify = function(_, results) heard = results.score end } end)");
        scripts.run("Behavior = { _sessionData = {} }");
        const std::unique_ptr<WUX::BehaviorResource> resource(scripts.loadBehaviorResource("Door.bvr"));
        behavior.reset(resource->createBehavior(layer.get()));
        host();
    }
    ~ExternalLayer() override {
        // Both owners of the layer, the book and the fixture, let go of it while the manager is
        // still registered and the game and behaviour still exist.
        book.m_scenes.clear();
        layer = nullptr;
        CQZActionsInterfaces::ms_pBehaviorManager = nullptr;
    }
    void host() {
        game = stage::make<Game>(*this);
        layer->setIExternalLayer(game.get());
        layer->m_pEngineNode = game->getMainView();
    }
    std::string heard() {
        if (game->callback) game->callback->notify({{"score", "7"}}, nullptr);
        std::string score;
        // Reading also clears the global, so an empty answer means that nobody was called this
        // time, whatever came before.
        scripts.evaluate("local h = heard heard = nil return h", score);
        return score;
    }

    void unloadLayer(const std::string&) override {
        // Unloading is over before this returns, so a reload() is complete as soon as the call
        // comes back.
        layer->reset();
        layer->unloadCompleted();
    }
    // Puts a new game into the layer, which is how the reload test gets a second one.
    int loadLayer(const std::string&, float, float, int, bool, bool) override { return host(), 1; }

    void addBehavior(WUX::IBehaviorTarget*, const QzBehavior*) override {}
    void addLayerBehavior(QzLayer*, const QzBehavior*) override {}
    WUX::Behavior* addBehaviorFromCache(WUX::IBehaviorTarget*, const QzBehavior*) override { return nullptr; }
    void addBehaviorResource(const std::string&) override {}
    void initBehaviors() override {}
    WUX::Behavior* getBehavior(const std::string& target, const std::string& name) const override {
        return target == "door" && name == "Door" ? behavior.get() : nullptr;
    }
    WUX::Behavior* getBehaviorOf(const WUX::IBehaviorTarget& target, const std::string& name) const override {
        return getBehavior(target.getTargetId(), name);
    }
    std::vector<WUX::Behavior*> getBehaviorsList(const WUX::IBehaviorTarget&) const override { return {}; }
    void destroyBehaviors(WUX::IBehaviorTarget*) override {}
    void removeBehaviorsOfTarget(WUX::IBehaviorTarget*) override {}

    const TestFolders folders;
    // Declared before behavior, so that it is destroyed after it: the behaviour needs its Lua
    // state to the end.
    WUX::LuaLuncher scripts;
    std::unique_ptr<WUX::Behavior> behavior;
    QzScene& garden = addScene("garden");
    std::shared_ptr<QzExternalGameLayer> layer = std::make_shared<QzExternalGameLayer>();
    stage::Ptr<Game> game;
};

TEST_F(ExternalLayer, resultsReachTheBehaviourThatSubscribed) {
    EXPECT_EQ(heard(), "");
    // There is no behaviour called Window, so the results are dropped without an error.
    layer->setCallback(true, "door", "Window");
    EXPECT_EQ(heard(), "");
    layer->setCallback(true, "door", "Door");
    EXPECT_EQ(heard(), "7");

    // Holds on to the first game, to show that the layer has taken its callback back.
    const stage::Ptr<Game> old = game;
    layer->reload();
    EXPECT_EQ(notes(), "0 pause");
    EXPECT_NE(old, game);
    EXPECT_EQ(old->callback, nullptr);
    EXPECT_EQ(heard(), "7") << "a new game, and still subscribed";
    // The layer must notice that the behaviour no longer exists and not call a stale pointer.
    behavior = nullptr;
    EXPECT_EQ(heard(), "") << "the behaviour is gone";
    // The layer has two owners, so it ends only when both have dropped it.
    book.m_scenes.clear();
    layer = nullptr;
    EXPECT_EQ(game->callback, nullptr) << "games may outlive their page";
}

TEST_F(ExternalLayer, aGameThatIsGoneIsLeftAlone) {
    layer->start(WUX::MapWrapper::Map{{"level", "2"}});
    layer->sendNotification("hint", {});
    EXPECT_EQ(notes(), "0 start 2, 0 hint");
    // The layer doesn't keep its game alive. Once the game is gone the layer must report none, and
    // pause() and reload() must do nothing.
    game = nullptr;  // its view has left the stage
    frame();
    EXPECT_EQ(layer->getIExternalLayer(), nullptr);
    layer->pause();
    layer->reload();
    host();
    layer->setCallback(false, "", "");
    layer->pause();
    EXPECT_EQ(notes(), "") << "let go of until the layer is loaded again";
}

}  // namespace
