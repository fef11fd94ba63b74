#pragma once

#include <memory>

#include "CExternalGameLayerFactory.h"
#include "GameResults.h"
#include "GameScope.h"
#include "GameSettings.h"
#include "Layer.h"
#include "SceneRoot.h"

// What arcade games share. A game is a controller with the rules, a view, and a model if it has settings:
//
//     struct Butterflies : arcade::GameController {
//         bool build(const ExternalLayerConfig&) override;
//         void swing() { report(arcade::levelResults(true, true)); }
//     };
//     struct Meadow : arcade::ViewOf<Butterflies> {
//         arcade::Outlet<arcade::QzBaseSprite> m_net{*this, "m_net"};
//         bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override {
//             if (m_net->isTouched(touch)) game().swing();
//             return true;
//         }
//     };
//     bool Butterflies::build(const ExternalLayerConfig&) {
//         return readView<Meadow>("miniGames/butterflies/butterflies.zvbi", "Meadow");
//     }
//     …
//     arcade::registerGame<Butterflies>("butterflies", arcade::levelNames("butterflies"));
//
// The page holds the view, and the view its controller. When the view leaves the stage, or its page begins to
// turn, the game is over: it stands still, and its touches, sounds, timers and observers end.
namespace arcade {

class GameView;

// A game that plays by itself from its creation on, and takes no orders from the page.
class Game : public IExternalLayer {
public:
    void start(const std::map<std::string, std::string>&) override {}
    void sendNotification(const std::string&, const std::map<std::string, std::string>&) override {}
    void destroy() override {}
    void pause() override {}
    void resume() override {}

protected:
    virtual ~Game() = default;
};

class GameController : public virtual stage::Counted, public WUX::ZvbObject, public Game {
public:
    void init(const ExternalLayerConfig& config, IExternalLayerCallback* callback) final;  // which it owns
    void setCallback(IExternalLayerCallback* callback) final { m_callback = callback; }
    stage::Node* getMainView() final { return m_mainView.get(); }

    virtual void onGameEnter() {}  // the view has entered the stage
    bool levelHasEnded() const { return m_hasEnded; }

    WUX::GameScope scope;  // for the view as well

protected:
    // Reads the model and makes the view. False, after one log line (see `refuse`), when there is no game.
    virtual bool build(const ExternalLayerConfig& config) = 0;

    template <class View>
    View* readView(const std::string& file, const std::string& className,
                   WUX::NodeLoaderLibrary* otherClasses = nullptr) {
        View* view = readScene<View>(file, className, this, otherClasses);
        if (view) setView(*view);
        return view;
    }
    void setView(GameView& view);  // for one that is made in code

    // True the first time only; then all timers of the scope are cancelled.
    bool endLevel();
    // Whoever hears of it may unload the game, which lives to the end of the frame.
    void report(const Results& results);
    // Reports `levelResults`, then logs the analytics event `game` + "Win" or "Lose".
    void reportLevel(bool won, const Level& level, const std::string& game);

private:
    std::unique_ptr<IExternalLayerCallback> m_ownCallback;
    IExternalLayerCallback* m_callback = nullptr;
    stage::Weak<stage::Node> m_mainView;
    bool m_hasEnded = false;
};

// A layer that hears fingers before the page does, until its game is over. A cancelled touch counts as ended.
class TouchedLayer : public stage::Layer {
public:
    TouchedLayer() { setTouchPriority(1); }
    void onEnterStage() override;
    void onLeaveStage() override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override {
        onTouchEnded(touch, event);
    }

protected:
    virtual void onGameOver() { setTouchEnabled(false); }  // may come twice; overriders call it
};

class GameView : public TouchedLayer, public SceneRoot {
public:
    void onEnterStage() override;

    // A place in percent of the game's own page, in points of the view. That page has the size of the scene
    // file's root, or the book's where the file gives none, and is scaled as a whole to fit into the book's.
    stage::Point pagePoint(stage::Point percent) const;

protected:
    virtual void onFirstEntry() {}  // before the controller's `onGameEnter`
    void onGameOver() override;
    GameController& controller() const { return *m_controller; }
    WUX::GameScope& scope() const { return m_controller->scope; }

private:
    friend class GameController;
    stage::Ptr<GameController> m_controller;  // null in the constructor
    bool m_hasEntered = false;
};

template <class Controller>
class ViewOf : public GameView {
protected:
    Controller& game() const { return static_cast<Controller&>(controller()); }
};

template <class Controller>
class GameLoader : public IExternalLayerLoader {
public:
    explicit GameLoader(ResultNaming naming) : m_naming(std::move(naming)) {}
    IExternalLayer* create(const ExternalLayerConfig& config) override {
        return stage::createPooled<Controller>(config, new ResultCallback(m_naming));
    }

private:
    ResultNaming m_naming;
};

template <class Controller>
void registerGame(const std::string& name, ResultNaming naming) {
    CExternalGameLayerFactory::instance().add(name,
                                              std::make_unique<GameLoader<Controller>>(std::move(naming)));
}

}  // namespace arcade
