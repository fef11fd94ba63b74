/*
 * Checks how log events reach observers: at once on the engine thread, and through the posted
 * calls from other threads. Heard joins what it is told into one string, so order and repetition
 * show.
 */
#include "Logger.h"

#include <gtest/gtest.h>

#include <thread>

#include "Post.h"

using namespace WUX;

namespace {

struct Heard : IDebugLayerObserver {
    std::string all;
    bool leave = false;
    void OnDebugEvent(tLogModuleEnum module, const std::string& text, const std::string& level) override {
        all += std::to_string(module) + text + level + " ";
        if (leave) Logger::instance().unregisterObserver(this);
    }
    void OnDebugEvent(const std::string& module, const std::string& text, const std::string& level) override {
        all += module + text + level + " ";
    }
};

TEST(Logger, observersHearEventsOnTheEngineThread) {
    stage::markEngineThread();
    Logger& logger = Logger::instance();
    Heard heard;
    logger.registerObserver(&heard);
    // Registering twice must not make an event heard twice.
    logger.registerObserver(&heard);
    logger.logEvent(4, ":a:", 40);
    // Actions is known as module 3 and arrives with that number, while Own arrives under its name.
    logger.logEvent("Actions", ":b:", 0);
    logger.logEvent("Own", ":c:", 60);
    std::thread([&] { logger.logEvent(0, ":d:", 10); }).join();
    EXPECT_EQ(heard.all, "4:a:Warning 3:b:Trace Own:c:Critical ");
    // From here on the observer unregisters itself from within its own callback.
    heard.leave = true;
    stage::runPosted();
    EXPECT_EQ(heard.all, "4:a:Warning 3:b:Trace Own:c:Critical 0:d:Info ");
    logger.logEvent(4, "e", 40);
    EXPECT_EQ(heard.all, "4:a:Warning 3:b:Trace Own:c:Critical 0:d:Info ");
}

}  // namespace
