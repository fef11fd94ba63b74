#include <gmock/gmock.h>
#include <sanitizer/lsan_interface.h>

#include "Call.h"
#include "Director.h"
#include "Dispatcher.h"
#include "EntryPoints.h"
#include "Image.h"
#include "Machine.h"
#include "QZSimpleAudioEngine.h"
#include "Run.h"
#include "Switches.h"
#include "TestFolders.h"
#include "VMService.h"

namespace {

// The Java side is really there, with photos, level data and a book's documents. A program has one machine.
struct Machine : Run {
    static inline TestFolders* folders;
    static inline JavaVM* machine;
    static inline Machine* now;

    static void SetUpTestSuite() {
        // The leak check can't look through the machine's memory: it comes now instead of at the end.
#ifdef __SANITIZE_ADDRESS__
        __lsan_do_leak_check();
#endif
        folders = new TestFolders;
        java::startMachine({JAVA_CLASSES, *folders / "state", *folders / "documents", true});
        machine = java::VMService::instance().vm();
    }
    static void TearDownTestSuite() { delete folders; }

    static void picked(const std::vector<int>& argb, int width, int height, bool, float, float, float,
                       float) {
        char text[64];
        std::snprintf(text, sizeof text, width > 2 ? "%dx%d %x" : "%dx%d", width, height, argb[1]);
        now->note(text);
    }
    static void cancelled() { now->note("cancelled"); }
    static void stopped() { now->note("stopped"); }
    static void shown() { now->note("shown"); }
    static void hidden() { now->note("hidden"); }

    Machine() {
        now = this;
        java::VMService::instance().setVM(machine);
    }
    ~Machine() override { java::VMService::instance().setVM(nullptr); }
};

TEST_F(Machine, textsPassUnchanged) {
    folders->write("state/levels/game.plist",
                   "<plist><dict><key>title</key><string>Ünï 🎈 &lt;</string></dict></plist>");
    folders->write("state/secret.plist", "<plist><dict><key>title</key><string>x</string></dict></plist>");
    const auto levels =
        java::call<java::Object>("ServiceManager", "getGameLevelData", "()Lmirovel/platform/GameLevelData;");
    const auto title = [&](const char* list) {
        return java::call<std::string>(
            levels, "getData", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;", list, "title");
    };
    EXPECT_EQ(title("game.plist"), "Ünï 🎈 <");
    EXPECT_EQ(title("missing.plist"), "");
    EXPECT_EQ(title("../secret.plist"), "");
}

TEST_F(Machine, aRequestedPhotoArrivesInALaterFrame) {
    java::registerNatives("ImagePickerWrapperJni", {java::native<&picked>("notifySuccessfulPick"),
                                                    java::native<&cancelled>("notifyPickingCancelled")});
    EXPECT_FALSE(java::call<bool>("CameraService", "isCameraSupported", "()Z"));
    java::call("CameraService", "pickFromGallery", "(II)V", 0, 0);
    frame();
    EXPECT_EQ(notes(), "1 cancelled");

    std::filesystem::create_directories(*folders / "state/photos");
    stage::Image photo(4, 2);
    for (uint8_t& byte : photo.bytes()) byte = 255;
    photo.setPixel(1, 0, {17, 34, 51, 255});
    photo.save(*folders / "state/photos/a.png");
    java::call("CameraService", "pickFromGallery", "(II)V", 0, 0);
    java::call("CameraService", "pickFromGallery", "(II)V", 2, 2);
    EXPECT_EQ(notes(), "");
    frame();
    EXPECT_EQ(notes(), "1 4x2 ff112233, 1 2x1");
}

TEST_F(Machine, aRecordingCountsAsRunningUntilItIsStopped) {
    java::registerNatives("AudioRecorder", {java::native<&stopped>("notifyStopRecord")});
    const auto recording = [] { return java::call<bool>("AudioRecorder", "isRecording", "()Z"); };
    const std::string file = *folders / "documents/page/voice.3gp";
    auto& sounds = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();

    java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", "page/voice", 2);
    seconds(3);
    EXPECT_THAT(notes(), testing::EndsWith(" stopped"));
    EXPECT_TRUE(recording());
    EXPECT_NEAR(sounds.getFileDuration(file), 2, 0.05);
    java::call("AudioRecorder", "stop", "()V");
    EXPECT_FALSE(recording());

    java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", "page/voice", 10);
    seconds(1);
    java::call("AudioRecorder", "stop", "()V");
    sounds.unloadEffect(file);
    EXPECT_NEAR(sounds.getFileDuration(file), 1, 0.05);
    seconds(10);
    EXPECT_EQ(notes(), "");
}

TEST_F(Machine, switchesGestures) {
    const stage::Gestures& gestures = stage::Director::get().dispatcher().gestures();
    java::call("EngineActivity", "setPinchGestureEnabled", "(Z)V", true);
    java::call("EngineActivity", "setPanGestureEnabled", "(ZI)V", true, 2);
    java::call("EngineActivity", "setActiveRect", "(FFFF)V", 10.f, 20.f, 300.f, 400.f);
    frame();
    EXPECT_TRUE(gestures.enabled(stage::GestureSink::pinch) && gestures.enabled(stage::GestureSink::pan));
    EXPECT_FALSE(gestures.enabled(stage::GestureSink::tap) || gestures.enabled(stage::GestureSink::rotate));
    EXPECT_EQ(gestures.activeRect(), (stage::Rect{10, 20, 300, 400}));
    java::call("EngineActivity", "setPinchGestureEnabled", "(Z)V", false);
    frame();
    EXPECT_FALSE(gestures.enabled(stage::GestureSink::pinch));
}

TEST_F(Machine, theBannerIsAsHighAsTheSwitchSays) {
    java::registerNatives("HubkitBannersServiceDelegateJni",
                          {java::native<&shown>("onBannerShown"), java::native<&hidden>("onBannerHidden")});
    const auto show = [] { return java::call<bool>("HubkitBannersServiceWrapper", "show", "()Z"); };
    EXPECT_FALSE(show());
    stage::Switches::set("banner 90");
    EXPECT_TRUE(show());
    EXPECT_EQ(java::call<float>("HubkitBannersServiceWrapper", "getAdHeight", "()F"), 90);
    frames(2);
    EXPECT_EQ(scene->children().size(), 1);
    java::call("HubkitBannersServiceWrapper", "hide", "()V");
    frames(2);
    EXPECT_EQ(scene->children().size(), 0);
    EXPECT_EQ(notes(), "1 shown, 3 hidden");
}

}  // namespace
