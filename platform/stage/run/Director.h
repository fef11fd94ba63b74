#pragma once

#include <functional>
#include <memory>

#include "Counted.h"
#include "Values.h"

namespace stage {

class ActionManager;
class Dispatcher;
class FrameCache;
class Renderer;
class Scene;
class Scheduler;
class TextureCache;
class Transition;
class View;

// The one engine: owns its services, the running scene and the order of a frame.
//
// A frame is one step of the frame interval, in a window and headless alike: posted functions; input;
// scheduler; actions and components; a pending scene change and the transition; drawing; sound notices;
// the release pool.
class Director {
public:
    static Director& get();

    bool hasView() const;
    View& view();
    void setView(std::unique_ptr<View> view);
    Size winSize() const;  // the design size, in points
    Size winSizeInPixels() const { return winSize(); }
    float contentScaleFactor() const { return 1; }
    double frameInterval() const;
    void setFrameInterval(double seconds);
    bool paused() const;
    void setPaused(bool paused);  // input and drawing go on, the time stands still
    bool statistics() const;
    void setStatistics(bool shown);

    // A change takes effect at its place in the frame, not inside the call, and holds the new scene at once.
    // The last call of a frame wins.
    void runScene(Scene* scene);
    void replaceScene(Scene* scene);
    void replaceScene(Transition* transition);
    // The incoming scene from the moment the change takes effect, never the transition itself; may be null.
    Scene* runningScene() const;

    Scheduler& scheduler();
    ActionManager& actions();
    Dispatcher& dispatcher();
    TextureCache& textures();
    FrameCache& frames();
    bool hasRenderer() const;  // without one nothing is drawn; all the rest works
    Renderer& renderer();
    void setRenderer(std::unique_ptr<Renderer> renderer);

    // For an app's own drawing. They hold for all that is drawn until they are set back.
    void setDepthTest(bool on);
    void setProjection2D();
    void setProjection3D();

    // What custom drawing and `Node::visit()` start from.
    void pushMatrix();
    void loadMatrix(const Mat4& matrix);
    void popMatrix();
    const Mat4& modelView() const;

    void purgeCachedData();
    void graphicsLost();

    // --- For the program that runs the engine
    // How many frames have come due on the computer's clock since the last call: one per interval, at most 5
    // before the next picture. What is late beyond that is dropped.
    int framesDue();
    // The moment that a frame stands for, in seconds of the run. Those that come due together follow each other at
    // once, but their moments are as far apart as what fingers do in them.
    double moment() const;
    void step();      // one frame without drawing: everything up to the transition
    void draw();      // the picture of the current state, into the view
    void endFrame();  // sound notices and the release pool
    uint64_t frame() const;
    void onFrameEnd(std::function<void()> notice);  // sound notices; runs in each endFrame
    // Ends the running scene and everything scheduled, so that a run (or a test) starts afresh.
    void reset();

private:
    struct State;
    Director();
    ~Director();
    void changeScene();
    void begin(Transition* transition);

    std::unique_ptr<State> m;
};

}  // namespace stage
