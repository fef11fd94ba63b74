/*
 * Sets up an engine for each test and passes its fingers and keys to the dispatcher. The
 * constructor puts clock, random numbers, journal, file resolver and log into a known state before
 * it builds view and scene; the destructor ends what the test left running. Frames are counted, so
 * that notes can say when a callback came.
 */
#include "Run.h"

#include <cmath>
#include <iostream>

#include "Clock.h"
#include "Director.h"
#include "Dispatcher.h"
#include "EngineRenderer.h"
#include "FeatureState.h"
#include "Journal.h"
#include "MessageBox.h"
#include "PaintModel.h"
#include "Post.h"
#include "Random.h"
#include "View.h"

using namespace stage;

void resetProcess() { closeBook(); }

Run::Run(float width, float height) {
    Clock::startAt(start);
    Random::fixSeed(1);
    Journal::clear();
    setFileResolver({});  // names are plain paths, unless the test has folders of its own
    printLog(false);
    Director& director = Director::get();
    auto view = std::make_unique<View>();
    view->setFrameSize({width, height});
    director.setView(std::move(view));
    scene = Scene::create();
    director.runScene(scene);
    // Brings the scene onto the stage. The count then starts at 0, so the first frame a test asks
    // for is number 1.
    frame();
    m_frame = 0;
}

Run::~Run() {
    // Features are ended while the stage still stands, before the director is reset.
    WUX::FeatureStates::ofPage().endAll();
    WUX::FeatureStates::ofBook().endAll();
    PaintModel::forget();
    Director::get().reset();
    printLog(true);
    // The log was silent during the test, so its entries are printed from the journal now.
    if (HasFailure())
        for (const std::string& line : journal("log")) std::cerr << line << '\n';
    setMessagePanel({});
    Clock::followComputer();
}

void Run::frames(int count) {
    Director& director = Director::get();
    for (int i = 0; i < count; ++i) {
        // Counted before the step, so that a callback inside it notes the number of its own frame.
        ++m_frame;
        director.step();
        director.draw();
        director.endFrame();
    }
}

void Run::seconds(double time) {
    frames(static_cast<int>(std::lround(time / Director::get().frameInterval())));
}

void Run::down(float x, float y, int finger) {
    // Tests give points of the page; the dispatcher wants them as the view counts them, which
    // differs when the page is scaled or has borders.
    Director::get().dispatcher().fingerDown(finger, Director::get().view().toView({x, y}));
}

void Run::move(float x, float y, int finger) {
    Director::get().dispatcher().fingerMoved(finger, Director::get().view().toView({x, y}));
}

void Run::up(float x, float y, int finger) {
    Director::get().dispatcher().fingerUp(finger, Director::get().view().toView({x, y}));
}

void Run::key(const std::string& name) { Director::get().dispatcher().key(name); }

void Run::note(const std::string& what) {
    m_notes += (m_notes.empty() ? "" : ", ") + std::to_string(m_frame) + " " + what;
}

std::string Run::notes() {
    m_frame = 0;
    return std::exchange(m_notes, "");
}

std::vector<std::string> Run::journal(std::string_view area) {
    std::vector<std::string> result;
    for (const Journal::Entry& entry : Journal::entries(area)) {
        std::string line = entry.event;
        for (const auto& [name, value] : entry.values) line += " " + name + "=" + value;
        result.push_back(line);
    }
    return result;
}
