/*
 * Tries the bridge to Java while there is no virtual machine: the signatures it derives from C++
 * functions, calls going out, and calls coming in through java::enter. Outgoing calls give empty
 * values, yet a request for a photo still gets its answer in a later frame. The incoming calls
 * land in static functions registered by name. These registrations outlast the fixture, so the
 * destructor puts the platform's own back.
 */
#include <gmock/gmock.h>

#include <future>

#include "Call.h"
#include "EntryPoints.h"
#include "Numbers.h"
#include "PlatformCallbacks.h"
#include "Run.h"

namespace {

// A player that listens, and no Java side.
struct Java : Run {
    // Registered functions are static and have no object, so they find the running test through
    // this pointer.
    static inline Java* now;
    static void setVar(const std::string& name, float value) { now->note(name + "=" + stage::text(value)); }
    static float getVar(std::string name) { return static_cast<float>(name.size()); }
    // True only if the list, the number and the flag have all arrived intact.
    static bool picked(const std::vector<int>& pixels, int width, bool flipped) {
        return static_cast<int>(pixels.size()) == width && flipped;
    }
    static void cancelled() { now->note("cancelled"); }

    Java() {
        now = this;
        java::registerNatives("TestWrapperJni",
                              {java::native<&setVar>("setVar"), java::native<&getVar>("getVar"),
                               java::native<&picked>("picked")});
        java::registerNatives("ImagePickerWrapperJni", {java::native<&cancelled>("notifyPickingCancelled")});
    }
    ~Java() override { registerPlatformCallbacks(); }
};

TEST_F(Java, signaturesFollowFromFunctions) {
    EXPECT_EQ(java::native<&setVar>("setVar").signature, "(Ljava/lang/String;F)V");
    EXPECT_EQ(java::native<&picked>("picked").signature, "([IIZ)Z");
    EXPECT_EQ(java::native<&cancelled>("x").signature, "()V");
}

TEST_F(Java, withoutAMachineCallsGiveNothingAndRequestsAreStillAnswered) {
    EXPECT_FALSE(java::call<bool>("CameraService", "isCameraSupported", "()Z"));
    EXPECT_EQ(java::call<std::string>("GameLevelData", "getDataFileContent",
                                      "(Ljava/lang/String;)Ljava/lang/String;", "balloons"),
              "");
    java::call("CameraService", "pickFromGallery", "(II)V", 0, 0);
    EXPECT_EQ(notes(), "");
    frame();
    EXPECT_EQ(notes(), "1 cancelled");
}

TEST_F(Java, entryPointsRunOnTheEngineThreadWithConvertedArguments) {
    // The calls come from a second thread while this one keeps drawing frames until they are done.
    // Waiting without frames would leave the engine thread no chance to carry them out.
    auto other = std::async(std::launch::async, [] {
        java::enter("TestWrapperJni", "setVar", {"apples", 3.f});
        return java::as<float>(java::enter("TestWrapperJni", "getVar", {"four"}));
    });
    while (other.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) frame();
    EXPECT_EQ(other.get(), 4);
    EXPECT_THAT(notes(), testing::HasSubstr("apples=3"));
    // On the engine thread itself the result is there without a frame in between.
    EXPECT_TRUE(java::as<bool>(java::enter("TestWrapperJni", "picked", {std::vector<int>{1, 2}, 2, true})));
}

}  // namespace
