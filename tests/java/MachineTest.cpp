/*
 * Runs the player together with a real Java virtual machine and follows calls in both directions:
 * photos, recordings, banners, gestures, dialogs and settings. Machine starts one virtual machine
 * for its suite and lends it to VMService for the length of a test. Microphone starts one with
 * other settings, and so needs a program to itself. Java's answers arrive in static functions
 * registered as natives, which write notes marked with the frame. Time moves through frame(),
 * seconds() and the clock, but Java's recording threads run in real time, and the microphone test
 * has to wait for them.
 */
#include <dlfcn.h>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sanitizer/lsan_interface.h>
#include <sys/inotify.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <climits>
#include <functional>
#include <future>
#include <thread>

#include "AdGeneratorService.h"
#include "Application.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Call.h"
#include "Clock.h"
#include "Director.h"
#include "Dispatcher.h"
#include "Drawn.h"
#include "EngineRenderer.h"
#include "EntryPoints.h"
#include "Enumerations.h"
#include "FindLayers.h"
#include "FullDisk.h"
#include "GestureListener.h"
#include "IBannerAds.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "IPlatformDialogManager.h"
#include "Image.h"
#include "Journal.h"
#include "LuaDelegates.h"
#include "Machine.h"
#include "NoGame.h"
#include "NotificationCenter.h"
#include "Numbers.h"
#include "Paths.h"
#include "PlatformCallbacks.h"
#include "Post.h"
#include "QZSimpleAudioEngine.h"
#include "QzExternalLayer.h"
#include "Switches.h"
#include "TestFolders.h"
#include "VMService.h"

// Java hears through this function of ALSA's. Here a microphone can fall silent without hanging.
static std::atomic<int> blocksHeard = INT_MAX;
// Being defined in the program itself, this is found before the library's function of the same
// name. The real one is looked up through the library's own handle, as a plain call would come
// back here.
extern "C" long snd_pcm_readi(void* microphone, void* samples, unsigned long count) {
    static void* const alsa = dlopen("libasound.so.2", RTLD_LAZY);
    static const auto read = reinterpret_cast<decltype(&snd_pcm_readi)>(dlsym(alsa, "snd_pcm_readi"));
    // The count drops before the read, so a block that is still being waited for is already
    // counted. At 0 it stays there, and the caller is told that nothing is available yet.
    return blocksHeard > 0 ? --blocksHeard, read(microphone, samples, count) : -EAGAIN;
}

namespace {

// A program has one machine.
bool startMachine(const TestFolders& folders, bool headless) {
    // The leak check can't look through the machine's memory: it comes now instead of at the end.
#ifdef __SANITIZE_ADDRESS__
    __lsan_do_leak_check();
#endif
    // Gives false if no machine could be started, as when the program already has one.
    return java::startMachine({paths::build + "/java", folders / "state", folders / "documents", headless});
}

// The Java side is really there, with photos, level data and a book's documents.
struct Machine : Drawn {
    // Shared by the tests of the suite and deleted after the last one, because the machine keeps
    // working in these folders.
    static inline TestFolders* folders;
    static inline JavaVM* machine;
    static inline Machine* now;

    static void SetUpTestSuite() {
        folders = new TestFolders;
        startMachine(*folders, true);
        // Kept here, since the destructor of a test sets the service's own pointer to null.
        machine = java::VMService::instance().vm();
    }
    static void TearDownTestSuite() { delete folders; }

    static void picked(const std::vector<int>& argb, int width, int height, bool, float, float, float,
                       float) {
        char text[64];
        // A picture wider than two pixels is noted with the second pixel of its top row, as in 4x2
        // ff112233. A smaller one is noted by its size alone.
        std::snprintf(text, sizeof text, width > 2 ? "%dx%d %x" : "%dx%d", width, height, argb[1]);
        now->note(text);
    }
    // The colours in its corners, from the top left.
    static void corners(const std::vector<int>& argb, int width, int height, bool, float, float, float,
                        float) {
        std::string text = std::to_string(width) + "x" + std::to_string(height) + " ";
        for (const int place : {0, width - 1, width * (height - 1), width * height - 1}) {
            // Asks whether a colour is strong rather than exact, since JPEG changes the values a
            // little. Red with green is taken for white, and blue is what remains when neither is
            // strong.
            const auto has = [&](int shift) { return (argb[size_t(place)] >> shift & 255) > 127; };
            text += has(16) ? has(8) ? 'w' : 'r' : has(8) ? 'g' : 'b';
        }
        now->note(text);
    }
    static void cancelled() { now->note("cancelled"); }
    static void stopped() { now->note("stopped"); }
    static void shown() { now->note("shown"); }
    static void hidden() { now->note("hidden"); }

    Machine() : Drawn(1024, 768) {
        now = this;
        java::VMService::instance().setVM(machine);
        notes();  // frames count from here
    }
    ~Machine() override {
        // The book closes while Java can still be reached, because a recording that is running is
        // saved at that moment. The machine is taken away last.
        closeBook();
        registerPlatformCallbacks();  // in place of those with which the test listened
        java::VMService::instance().setVM(nullptr);
    }
};

TEST_F(Machine, textsPassUnchanged) {
    folders->write("state/levels/game.plist",
                   "<plist><dict><key>title</key><string>Ünï 🎈 &lt;</string></dict></plist>");
    // This file exists just above the levels, so the empty answer to ../secret.plist below is not
    // for want of a file.
    folders->write("state/secret.plist", "<plist><dict><key>title</key><string>x</string></dict></plist>");
    const auto title = [](const char* list) {
        return WUX::GameDataConfigDelegate::getSharedInstance()->getData(list, "title");
    };
    // The balloon lies outside the first 65536 characters, which Java's own form of UTF-8 writes
    // differently. It must come back in ordinary UTF-8, and the entity as a plain sign.
    EXPECT_EQ(title("game.plist"), "Ünï 🎈 <");
    EXPECT_EQ(title("missing.plist"), "");
    EXPECT_EQ(title("../secret.plist"), "");
}

TEST_F(Machine, aRequestedPhotoArrivesInALaterFrame) {
    java::registerNatives("ImagePickerWrapperJni", {java::native<&picked>("notifySuccessfulPick"),
                                                    java::native<&cancelled>("notifyPickingCancelled")});
    // The shared folders have no photos yet, and the other photo tests write theirs into folders
    // of their own.
    EXPECT_FALSE(java::call<bool>("CameraService", "isCameraSupported", "()Z"));
    java::call("CameraService", "pickFromGallery", "(II)V", 0, 0);
    frame();
    EXPECT_EQ(notes(), "1 cancelled");

    std::filesystem::create_directories(*folders / "state/photos");
    stage::Image photo(4, 2);
    for (uint8_t& byte : photo.bytes()) byte = 255;
    // This is the pixel that picked() prints: 17, 34, 51 are 11, 22, 33 in hexadecimal, behind ff
    // for opaque.
    photo.setPixel(1, 0, {17, 34, 51, 255});
    photo.save(*folders / "state/photos/a.png");
    // A size of 0 x 0 asks for the photo as it is. For 2 x 2 the 4x2 photo stays whole, since its
    // shorter side is already 2. Both answers come in the same frame, and none before it.
    java::call("CameraService", "pickFromGallery", "(II)V", 0, 0);
    java::call("CameraService", "pickFromGallery", "(II)V", 2, 2);
    EXPECT_EQ(notes(), "");
    frame();
    EXPECT_EQ(notes(), "1 4x2 ff112233, 1 4x2 ff112233") << "it covers the size asked for";
}

// What a camera writes into a JPEG, in either order of bytes.
std::string exif(bool smallFirst, int orientation) {
    // Writes a number in the chosen order of bytes: 0x112 in two bytes becomes 01 12, or 12 01
    // with the small end first.
    const auto number = [&](int value, size_t bytes) {
        std::string text;
        for (size_t i = 0; i < bytes; ++i) {
            const size_t place = smallFirst ? i : bytes - 1 - i;
            text += static_cast<char>(value >> (8 * place));
        }
        return text;
    };
    // An entry takes twelve bytes. The value needs two of its last four, and zeros fill up the
    // rest.
    const auto entry = [&](int tag, int value) {
        return number(tag, 2) + number(3, 2) + number(1, 4) + number(value, 2) + number(0, 2);
    };
    // The length 6 is given because the mark ends in zero bytes. The orientation stands between
    // two other entries, so a reader has to walk the list and can't just take the first one.
    return std::string("Exif\0\0", 6) + (smallFirst ? "II" : "MM") + number(42, 2) + number(8, 4) +
           number(3, 2) + entry(0x106, 2) + entry(0x112, orientation) + entry(0x128, 2) + number(0, 4);
}

TEST_F(Machine, photosStandUprightHoweverTheCameraWasHeld) {
    java::registerNatives("ImagePickerWrapperJni", {java::native<&corners>("notifySuccessfulPick")});
    // While this book exists, photos are looked for in its folders and not in those the machine
    // was started with.
    const TestFolders book;
    // Its file has these corners, behind these parts. It is picked in its own size, and to cover 16 x 48.
    const auto pick = [&](bool lies, const char* stored, const std::vector<std::string>& parts) {
        const int width = lies ? 64 : 32, height = lies ? 32 : 64;
        stage::Image photo(width, height);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                // The four letters are the quarters of the file, row by row. In a 64 x 32 file the
                // pixel at 40, 5 lies in the upper right and takes the second letter.
                const char color = stored[2 * (y >= height / 2) + (x >= width / 2)];
                const auto part = [&](char own) { return uint8_t(color == own || color == 'w' ? 255 : 0); };
                photo.setPixel(x, y, {part('r'), part('g'), part('b'), 255});
            }
        // Writing it empty gives the path and creates the folders, so that the photo can be saved
        // there.
        const std::string file = book.write("state/photos/me.jpg");
        photo.save(file);
        // The parts are put in afterwards, as the bytes of a finished file: behind its first two,
        // which mark the start of a JPEG. A part's length counts its own two bytes, and as the
        // upper one is fixed at zero, a part may have at most 253 bytes.
        std::string jpeg = *stage::readFile(file), front;
        for (const std::string& part : parts)
            front += std::string("\xFF\xE1\0", 3) + static_cast<char>(part.size() + 2) + part;
        book.write("state/photos/me.jpg", jpeg.insert(2, front));
        // To cover 16 x 48, the upright 32 x 64 is scaled by the larger of 16/32 and 48/64, which
        // gives 24 x 48.
        java::call("CameraService", "pickFromGallery", "(II)V", 0, 0);
        java::call("CameraService", "pickFromGallery", "(II)V", 16, 48);
        frame();
        return notes();
    };
    // How the upright picture rgbw lies in the file for the orientations 1 to 8. For 6 the file
    // has g and w above r and b; a quarter turn clockwise brings r to the top left and g beside
    // it.
    const char* const stored[] = {"rgbw", "grwb", "wbgr", "bwrg", "rbgw", "gwrb", "wgbr", "brwg"};
    for (int orientation = 1; orientation <= 8; ++orientation)
        for (const bool smallFirst : {false, true})
            EXPECT_EQ(pick(orientation > 4, stored[orientation - 1], {exif(smallFirst, orientation)}),
                      "1 32x64 rgbw, 1 24x48 rgbw")
                << orientation << smallFirst;

    const std::string good = exif(false, 6);
    EXPECT_EQ(pick(true, "gwrb", {"http://", good}), "1 32x64 rgbw, 1 24x48 rgbw") << "behind another part";
    // Replaces the four bytes that say where the list of entries begins, so that it points far
    // behind the end of the part.
    const std::string far = std::string(good).replace(10, 4, "far!");
    // Orientations outside 1 to 8, a part cut off inside the orientation entry, a list out of
    // reach and a bare mark leave the photo as it is stored. Its 64 x 32 must then grow by 48/32
    // to cover 16 x 48, which makes 96 x 48.
    for (const std::string& broken :
         {exif(false, 0), exif(true, 9), good.substr(0, 30), far, good.substr(0, 6)})
        EXPECT_EQ(pick(true, "rgbw", {broken}), "1 64x32 rgbw, 1 96x48 rgbw");
}

TEST_F(Machine, photosThatCannotBeReadAreTold) {
    java::registerNatives("ImagePickerWrapperJni", {java::native<&cancelled>("notifyPickingCancelled")});
    // The first two have the name and the beginning of a photo but no picture, while the last is
    // no photo at all.
    const struct {
        const char *name, *content;
        bool isPhoto;
    } cases[]{{"me.heic", "ftypheic", true}, {"me.png", "\x89PNG\r\n\x1A\n", true}, {".nomedia", "", false}};
    for (const auto& [name, content, isPhoto] : cases) {
        const TestFolders book;
        book.write(std::string("state/photos/") + name, content);
        stage::Journal::clear();
        // A file that looks like a photo is enough for the camera to count as there, even if it
        // can't be read. Picking it ends as cancelled, with one line in the log that names the
        // file. Where there is just .nomedia, it is cancelled without a line.
        EXPECT_EQ(java::call<bool>("CameraService", "isCameraSupported", "()Z"), isPhoto) << name;
        java::call("CameraService", "pickFromGallery", "(II)V", 0, 0);
        frame();
        EXPECT_EQ(notes(), "1 cancelled");
        EXPECT_EQ(journal("log").size(), isPhoto) << name;
        for (const std::string& line : journal("log")) EXPECT_THAT(line, testing::HasSubstr(name));
    }
}

TEST_F(Machine, photosStayOnTheirPage) {
    const auto paint = [](const std::string& file, stage::Color4 color) {
        stage::Image image(200, 200);
        for (int i = 0; i < 200 * 200; ++i) image.setPixel(i % 200, i / 200, color);
        image.save(file);
    };
    const TestFolders book;
    std::filesystem::create_directories(book / "state/photos");
    paint(book / "state/photos/me.png", {17, 34, 51, 255});
    paint(book / "content/hat.png", {200, 100, 50, 255});
    // A tap on the hat asks for a photo. When there is one, the player goes on to the album, where
    // the photo fills the object background in the layer frame.
    book.write("content/Mirovel.xml", R"(<qzScenes><qzScene qzName="mirror"><qzLayer qzName="glass">
        <qzObject qzType="regularSprite" qzImage="hat.png"><qzBasePosition x="50" y="50"/>
        <qzActionsGroup qzTrigger="onTap"><qzAction qzType="pickImage" qzSourcePath="hat.png" qzOverlayOpacity="128"
            qzImagePickerSource="camera" qzNextSceneOnSuccess="album" qzTargetLayer="frame"/></qzActionsGroup>
        </qzObject></qzLayer></qzScene>
        <qzScene qzName="album"><qzLayer qzName="frame">
        <qzObject qzType="precreated" qzId="background"><qzBasePosition x="10" y="10"/></qzObject>
        </qzLayer></qzScene></qzScenes>)");
    nativeInit(1024, 768);
    seconds(0.5);
    // The page is 768 points wide and 1024 high, so this is its middle, where the hat is.
    tap(384, 512);
    seconds(1);
    IContentController& player = *CQZActionsInterfaces::ms_pContentController;
    EXPECT_EQ(player.getSceneIndex(), 1);
    // The picture laid over the camera is the painted hat, c86432 being its 200, 100, 50, at the
    // opacity given in the page.
    EXPECT_THAT(journal("java"), testing::Contains("camera text=front, overlay 200x200 of ffc86432 at 128"));
    // Gives an empty size while the object has no node on the stage, so a photo that is gone can't
    // pass for one of the right size.
    const auto photo = [] {
        const stage::Node* node = CCreativeStructHelper::getObjectByQzId("background")->getEngineNode();
        return node && node->onStage() ? node->contentSize() : stage::Size{};
    };
    EXPECT_EQ(photo(), (stage::Size{200, 200}));
    for (const int page : {0, 1}) player.goTo(page, 4, 0, false), seconds(0.5);
    EXPECT_EQ(photo(), (stage::Size{200, 200})) << "at the next visit";
}

TEST_F(Machine, aRecordingCountsAsRunningUntilItIsStopped) {
    java::registerNatives("AudioRecorder", {java::native<&stopped>("notifyStopRecord")});
    const auto recording = [] { return java::call<bool>("AudioRecorder", "isRecording", "()Z"); };
    const std::string file = *folders / "documents/page/voice.3gp";
    auto& sounds = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();

    stage::Clock::advance(365 * 24 * 3600);  // the book was never closed
    java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", "page/voice", 2);
    seconds(3);
    // The limit of two seconds has passed: the page is told, and the file is there with its two
    // seconds. The recorder itself goes on counting as busy until stop() is called.
    EXPECT_THAT(notes(), testing::EndsWith(" stopped"));
    EXPECT_TRUE(recording());
    EXPECT_NEAR(sounds.getFileDuration(file), 2, 0.05);
    java::call("AudioRecorder", "stop", "()V");
    EXPECT_FALSE(recording());

    const int watch = inotify_init1(IN_NONBLOCK);
    inotify_add_watch(watch, (*folders / "documents/page").c_str(), IN_DELETE);
    java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", "page/voice", 10);
    seconds(1);
    java::call("AudioRecorder", "stop", "()V");
    char deleted[1024];
    // The watch doesn't block, so a negative result means that no deletion was seen in the folder
    // while the recording was replaced.
    EXPECT_LT(read(watch, deleted, sizeof deleted), 0) << "the old one is there until the new one is";
    close(watch);
    java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", "page/voice", 10);
    java::call("AudioRecorder", "stop", "()V");  // nothing was heard, and the old one stays
    // The engine may still hold the sound of this name from an earlier look, so it is dropped
    // before the length is asked for again.
    sounds.unloadEffect(file);
    EXPECT_NEAR(sounds.getFileDuration(file), 1, 0.05);
    // Long enough for the ten seconds of the recordings above to run out. As they were stopped by
    // hand, no late notice may follow.
    seconds(10);
    EXPECT_EQ(notes(), "");

    java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", "page/voice", 2);
    seconds(1.9);  // the page stopped it at the limit, but its late frames were made up for
    java::call("AudioRecorder", "stop", "()V");
    sounds.unloadEffect(file);
    // Compared exactly, unlike the others: 1.9 seconds under a limit of 2 are filled up to the
    // full length.
    EXPECT_EQ(sounds.getFileDuration(file), 2) << "or the loop slides out of time";

    const TestFolders next;  // an app's second book
    // The same name now leads to the documents of the new folders.
    java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", "page/voice", 10);
    seconds(3);
    java::call("AudioRecorder", "stop", "()V");
    EXPECT_NEAR(sounds.getFileDuration(next / "documents/page/voice.3gp"), 3, 0.05);
}

TEST_F(Machine, aRecordingThatCannotBeSavedLeavesTheFilesAlone) {
    java::registerNatives("AudioRecorder", {java::native<&stopped>("notifyStopRecord")});
    folders->write("documents/page/voice.3gp", "before");
    // With this link, away/voice leads out of the documents though its name doesn't show it, while
    // ../voice does so openly.
    std::filesystem::create_directory_symlink(*folders / "state", *folders / "documents/away");
    const auto files = filesBelow(*folders / "");
    for (const char* name : {"page/voice", "page/new", "away/voice", "../voice"}) {
        stage::Journal::clear();
        java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", name, 10);
        seconds(1);
        {
            // The disk is full only inside these braces, while stop() tries to save.
            const FullDisk full(2000);
            java::call("AudioRecorder", "stop", "()V");
        }
        frame();
        // Neither may the old recording have changed nor may a half-written file remain.
        EXPECT_EQ(filesBelow(*folders / ""), files) << name;
        EXPECT_EQ(journal("java").size(), 1u) << name;
        EXPECT_THAT(journal("log"), testing::ElementsAre(testing::HasSubstr("Can't write"))) << name;
    }
    // The folders are shared with the other tests of the suite.
    std::filesystem::remove(*folders / "documents/away");

    // At 44100 samples of two bytes a second, 30000 seconds make 2646000000 bytes, and an array in
    // Java ends at 2147483647. Nothing is saved then, but the recorder must still be able to save
    // the one second that follows.
    for (const double time : {30000, 1}) {  // the first one is larger than anything Java can hold
        java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", "page/voice", 100000);
        stage::Clock::advance(time);
        java::call("AudioRecorder", "stop", "()V");
        EXPECT_EQ(filesBelow(*folders / "") == files, time > 1);
    }
}

TEST_F(Machine, anAnimalRepeatsWhatItHeardBeforeTheBookWentToTheBackground) {
    stage::Image(200, 200).save(*folders / "content/pip.png");
    folders->write("content/Mirovel.xml", R"(<qzScenes><qzScene qzName="pond"><qzLayer qzName="all">
        <qzObject qzType="recordable" qzImage="pip.png" qzRecordImageRecord="pip.png" qzRecordTime="5">
        <qzBasePosition x="50" y="80"/><qzRecordImagePos x="50" y="50"/></qzObject></qzLayer></qzScene></qzScenes>)");
    nativeInit(1024, 768);
    seconds(0.5);
    auto& sounds = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
    for (const int time : {1, 2}) {
        tap(384, 512);
        seconds(time);
        // The first absence is longer than the five seconds a recording may last. If time in the
        // background counted, the file would be longer than what was heard before it.
        for (const int away : {20, 1}) {
            stage::Application::get()->enteredBackground();
            stage::Clock::advance(away);
            stage::Application::get()->willEnterForeground();
        }
        seconds(0.1);
        // The name is made from the picture and from the place of the record image, 50 and 50 in
        // the page.
        EXPECT_NEAR(sounds.getFileDuration(*folders / "documents/pip_png_50_50_0_0.3gp"), time, 0.1);
        EXPECT_EQ(sounds.voices().size(), 1u) << "it is played";
    }
    tap(384, 512);
    seconds(3);
    // Closing takes the place of the second tap. The destructor closes the book once more, which
    // has to do no harm.
    closeBook();
    EXPECT_NEAR(sounds.getFileDuration(*folders / "documents/pip_png_50_50_0_0.3gp"), 3, 0.1)
        << "also when it closes";
}

TEST_F(Machine, switchesGestures) {
    const stage::Gestures& gestures = stage::Director::get().dispatcher().gestures();
    java::call("EngineActivity", "setPinchGestureEnabled", "(Z)V", true);
    java::call("EngineActivity", "setPanGestureEnabled", "(ZI)V", true, 2);
    java::call("EngineActivity", "setActiveRect", "(FFFF)V", 10.f, 20.f, 300.f, 400.f);
    // What Java asks for is in force after a frame. Switching pinch and pan on leaves tap and
    // rotate off, and pinch can be switched off again by itself.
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
    // Without the switch there is no banner to show, and the caller learns it from the result.
    EXPECT_FALSE(show());
    stage::Switches::set("banner 90");
    EXPECT_TRUE(show());
    EXPECT_EQ(java::call<float>("HubkitBannersServiceWrapper", "getAdHeight", "()F"), 90);
    frames(2);
    // The banner is the one child of the scene. It comes and goes a frame after the call, so the
    // notes say 1 and, after two frames and the call to hide it, 3.
    EXPECT_EQ(scene->children().size(), 1);
    java::call("HubkitBannersServiceWrapper", "hide", "()V");
    frames(2);
    EXPECT_EQ(scene->children().size(), 0);
    EXPECT_EQ(notes(), "1 shown, 3 hidden");
}

// What the player is told, in order. It must hear everything on the engine thread.
struct Heard : qzServices::GestureListener, IBannerAds {
    using Recognizer = qzServices::GestureRecognizer;
    // Joins the player at the places where it reports: gestures, banners, notifications, finished
    // sounds and new graphics. They all end in one text, which shows the order between them.
    Heard() {
        for (const Gesture each : {Recognizer::pinch, Recognizer::tap, Recognizer::pan, Recognizer::rotate})
            Recognizer::Instance().listen(*this, each);
        CQZActionsInterfaces::ms_pBannerAds = this;
        for (const char* name : {"CameraTookPicture", "2944"})
            WUX::NotificationCenter::sharedNotificationCenter().addObserver(
                name, this, [this](const std::string& posted, WUX::NotificationData*) { add(posted); });
        qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().setFinishedHandler(
            [this](const std::string& file, const std::string& owner) { add(file + " of " + owner); });
        stage::Director::get().dispatcher().on("event_renderer_recreated", [this] { add("new graphics"); });
    }
    ~Heard() override {
        // This object is about to go, so the player's pointer to it and the observer that calls it
        // are taken back.
        CQZActionsInterfaces::ms_pBannerAds = nullptr;
        WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
    }
    // The check stands here because the notes of all the listeners pass through this method.
    void add(const std::string& what) {
        EXPECT_TRUE(stage::onEngineThread()) << what;
        all += what + ", ";
    }
    void add(const char* what, std::initializer_list<float> numbers) {
        std::string line = what;
        for (const float number : numbers) line += " " + stage::text(number);
        add(line);
    }

    void pinchGestureStarted() override { add("pinch"); }
    void onPinch(float scale, stage::Point focus) override { add("by", {scale, focus.x, focus.y}); }
    void panGestureStarted() override { add("pan"); }
    void onPan(stage::Point way) override { add("by", {way.x, way.y}); }
    void onSwipe(stage::Point speed, stage::Point from, stage::Point to) override {
        add("swipe", {speed.x, speed.y, from.x, from.y, to.x, to.y});
    }
    void rotateGestureStarted() override { add("turn"); }
    void onRotation(float radians) override { add("by", {radians}); }
    void onTap() override { add("tap"); }
    void gestureEnded(Gesture gesture) override { add(std::string("end ") + gestureTypeToString(gesture)); }
    void showBannerAdsAndScale() override { add("banner"); }
    void hideBannerAdsAndScale() override {}

    std::string all;
};

TEST_F(Machine, callsThePlayerFromThreadsOfItsOwn) {
    const TestFolders book;
    // The book opens at its second page, so the index asked for below is 1 and not the 0 of an
    // empty answer. It also has the dialog that the questions about leaving need.
    book.write("content/Mirovel.xml", R"(<qzScenes qzStartScene="1">
        <qzPlatformDialog qzType="exitApp" qzName="leave?"/>
        <qzScene qzName="cover"/><qzScene qzName="garden"><qzLayer qzName="grass"/></qzScene></qzScenes>)");
    const auto onOtherThread = [this](const auto& calls) {
        auto other = std::async(std::launch::async, [&] {
            calls();
            // A thread that has been attached to the machine must be detached before it ends.
            java::VMService::instance().detachThread();
        });
        while (other.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready) frame();
        // One more frame for work that was handed over without waiting for it.
        frame();
    };
    onOtherThread([] { java::call("EngineRenderer", "nativeInit", "(II)V", 1024, 768); });
    seconds(0.5);

    // Made after the player has started, since starting it puts its own banner service where this
    // one goes.
    Heard heard;
    onOtherThread([] {
        const char* const player = "ActionUtilsWrapperJni";
        // The name isn't plain ASCII, and 3.5 has an exact value as a float, so it can be compared
        // directly.
        java::call(player, "setVar", "(Ljava/lang/String;F)V", "Äpfel", 3.5f);
        EXPECT_EQ(java::call<float>(player, "getVar", "(Ljava/lang/String;)F", "Äpfel"), 3.5f);
        EXPECT_EQ(java::call<int>(player, "getSceneIndex", "()I"), 1);
        EXPECT_TRUE(java::call<bool>(player, "displayGateBeforeRateUs", "(Ljava/lang/String;)Z", "link"));
        java::call(player, "finishedPlayingSound", "(Ljava/lang/String;Ljava/lang/String;)V", "quack",
                   "duck");
        for (const char* method : {"hideExitDialog", "notifyCameraTookPicture", "scaleScene",
                                   "scaleSceneToFullScreen", "onAppshelfStartAnimationEnded"})
            java::call(player, method, "()V");
    });
    // The text is emptied in passing, and the gestures below begin with a clean one. Asking for
    // the full screen leaves no trace, because hiding the banner does nothing in this listener.
    EXPECT_EQ(std::exchange(heard.all, ""), "quack of duck, 2944, CameraTookPicture, banner, ");

    // Without a shelf to show, the player asks whether to leave.
    for (const char* question : {"showExitDialog", "startBookshelf"}) {
        const IPlatformDialogManager& dialogs = *CQZActionsInterfaces::ms_pPlatformDialogManager;
        constexpr int exitApp = valueOf(CPlatformDialogTypeEnumData, "exitApp");
        onOtherThread([&] { java::call("ActionUtilsWrapperJni", question, "()V"); });
        // Either question brings up the dialog from the book, and the back button then closes it
        // instead of asking again.
        EXPECT_TRUE(dialogs.isDialogLoaded(exitApp)) << question;
        onOtherThread([] { java::call("ActionUtilsWrapperJni", "backButtonPressed", "()V"); });
        EXPECT_FALSE(dialogs.isDialogLoaded(exitApp)) << question;
    }

    onOtherThread([] {
        const auto tell = [](const char* method, const char* signature, auto... values) {
            java::call("GestureWrapperJni", method, signature, values...);
        };
        tell("notifyPinchStarted", "()V");
        tell("notifyPinch", "(FFF)V", 1.5f, 10.f, 20.f);
        // The numbers stand for gestures: 0 pinch, 1 tap, 2 pan, 3 rotate. The 99 further down is
        // none of them and must pass without a word.
        tell("notifyGestureEnded", "(I)V", 0);
        tell("notifyPanStarted", "()V");
        // Of these four numbers the listener gets the first two, the way moved.
        tell("notifyPan", "(FFFF)V", 3.f, 4.f, 0.f, 0.f);
        tell("notifySwipe", "(FFFFFF)V", 1.f, 2.f, 3.f, 4.f, 5.f, 6.f);
        tell("notifyGestureEnded", "(I)V", 2);
        tell("notifyRotateStarted", "()V");
        tell("notifyRotation", "(F)V", 0.5f);
        tell("notifyGestureEnded", "(I)V", 3);
        tell("notifyTap", "()V");
        tell("notifyGestureEnded", "(I)V", 1);
        tell("notifyGestureEnded", "(I)V", 99);
        // The player is already running, so this second start counts as new graphics and must not
        // open the book again.
        java::call("EngineRenderer", "nativeInit", "(II)V", 1024, 768);
    });
    EXPECT_EQ(heard.all,
              "pinch, by 1.5 10 20, end pinch, pan, by 3 4, swipe 1 2 3 4 5 6, end pan, turn, by 0.5, "
              "end rotate, tap, end tap, new graphics, ");
    EXPECT_THAT(journal("java"), testing::Not(testing::Contains(testing::StartsWith("skipped"))));
}

// The page is 1024 points high on a screen of 768 pixels; the second one wants no advertisements.
TEST_F(Machine, pagesMakeRoomForTheBanner) {
    const TestFolders book;
    // The label sits at 90 percent of the height, where a tap tells whether touches follow the
    // scaled page. Its second group waits for a notification that scales the content itself.
    const auto page = [](const char* name, const char* ads) {
        return "<qzScene qzName='" + std::string(name) + "' qzShowAdsInScene='" + ads + R"('>
            <qzLayer qzName='meadow'><qzObject qzType='lable' qzImage='here' qzFontSize='40'>
            <qzBasePosition x='50' y='90'/><qzActionsGroup qzTrigger='onTap'>
            <qzAction qzType='setVariable' qzVariable='touched'><qzOperator qzConst='1'/></qzAction>
            </qzActionsGroup><qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='shrink'>
            <qzAction qzType='scaleScene' qzScaleX='0.5' qzScaleY='0.5'/>
            </qzActionsGroup></qzObject></qzLayer></qzScene>)";
    };
    book.write("content/Mirovel.xml", "<qzScenes>" + page("busy", "YES") + page("quiet", "NO") +
                                          page("busy too", "YES") + "</qzScenes>");
    nativeInit(1024, 768);
    seconds(0.5);
    IContentController& player = *CQZActionsInterfaces::ms_pContentController;
    auto& banner = dynamic_cast<qzServices::AdGeneratorService&>(*CQZActionsInterfaces::ms_pBannerAds);
    const auto layout = [] {
        const stage::Node& all = *CQZActionsInterfaces::ms_pGraphicInteface->getMainLayer();
        return stage::text(all.scaleY()) + " at " + stage::text(all.position().y);
    };
    // The variable is reset before the tap, so an earlier hit can't count. A few frames let the
    // action run.
    const auto isHitAt = [&](float y) {
        player.setVar("touched", 0);
        tap(384, y);
        frames(3);
        return player.getFloatVar("touched") == 1;
    };
    const auto callback = [this](const char* name) {
        return [this, name](bool success) { note(std::string(name) + (success ? "" : " in vain")); };
    };
    EXPECT_EQ(layout(), "1 at 0") << "there is no banner";
    notes();
    banner.showBannerAdsAndScale(callback("shown"));
    // With no banner to be had, whoever waits is told at once that it was in vain.
    EXPECT_EQ(notes(), "0 shown in vain");

    // These 192 pixels are 256 of the page's points, as 768 pixels show 1024. That leaves 768 of
    // 1024, a scale of 0.75, and the middle moves up by half of 256.
    stage::Switches::set("banner 192");
    banner.showBannerAdsAndScale(callback("first"));
    banner.showBannerAdsAndScale(callback("second"));
    frame();
    // The banner counts as shown after one frame. The page takes half a second to make room, and
    // both callbacks come when that is done, 30 frames later.
    EXPECT_TRUE(banner.bannerAdsShown());
    seconds(0.5);
    EXPECT_EQ(notes(), "30 first, 30 second");
    EXPECT_EQ(layout(), "0.75 at 128");
    // The page now begins 256 points up and is 768 high, so its 90 percent have moved there.
    EXPECT_TRUE(isHitAt(256 + 0.9f * 768));

    player.goTo(2, 4, 0.5, false);  // the next page comes with its room
    frame();
    EXPECT_EQ(layout(), "0.75 at 128");
    seconds(1);
    EXPECT_EQ(layout(), "0.75 at 128");
    // This page wants no banner: it goes, and the page has its full height back.
    player.goTo(1, 4, 0.5, false);
    seconds(1.5);
    EXPECT_EQ(layout(), "1 at 0");
    EXPECT_FALSE(banner.bannerAdsShown());
    EXPECT_TRUE(isHitAt(0.9f * 1024));

    // Scripts know better. Whoever hides it at once ends the wait for it.
    player.setVar("SHOW_ADS_IN_SCENE", 1);
    stage::Switches::set("bannerAtTop on");
    notes();
    // Both calls fall in the same frame. The first is answered immediately and as a success,
    // though the banner is already on its way out; the second when the page has moved back.
    banner.showBannerAdsAndScale(callback("shown"));
    banner.hideBannerAdsAndScale(callback("hidden"));
    seconds(0.6);
    EXPECT_EQ(notes(), "0 shown, 30 hidden");
    banner.showBannerAdsAndScale();
    seconds(0.5);
    // With the banner at the top, the page moves down by the same half.
    EXPECT_EQ(layout(), "0.75 at -128");
    banner.hideBannerAdsAndScale();
    // A page turn doesn't lose who waits.
    banner.showBannerAdsAndScale(callback("kept"));
    notes();
    player.goTo(0, 4, 0, true);
    seconds(1);
    EXPECT_THAT(notes(), testing::EndsWith(" kept"));

    // The banner goes for a scale of the content's own.
    ASSERT_EQ(layout(), "0.75 at -128");
    player.sendNotification("shrink", nullptr);
    seconds(1);
    // The page's own scale of 0.5 replaces the one made for the banner, without a shift.
    EXPECT_EQ(layout(), "0.5 at 0");
    EXPECT_FALSE(banner.bannerAdsShown());
}

// Its results are what it was given.
struct FishGame : NoGame {
    // Puts together the setting and the parameter, for example "carp 2". A game without a level
    // fails here, as at() throws.
    void init(const ExternalLayerConfig& given, IExternalLayerCallback*) override {
        results = given.dictionary->stringForKey("fish") + " " + given.parameters.at("level");
    }
    void setCallback(IExternalLayerCallback* listener) override { callback = listener; }
    void start(const std::map<std::string, std::string>& values) override {
        // Answers during start(), so the callback has to be set before it, as the script below
        // does.
        if (callback) callback->notify({{"caught", results + " " + values.at("bait")}}, this);
    }
    IExternalLayerCallback* callback = nullptr;
    std::string results;
};

// The Java side may know newer settings than the book.
TEST_F(Machine, givesPagesTheirGamesAndSettings) {
    const TestFolders book;
    const auto fish = [](const char* kind) {
        return "<plist><dict><key>fish</key><string>" + std::string(kind) + "</string></dict></plist>";
    };
    // Both sides know the pond, and Java's carp must win over the book's old boot. For the sea
    // Java has a list without a fish, and there the book's herring counts.
    book.write("state/levels/pond.plist", fish("carp"));
    book.write("state/levels/sea.plist", "<plist><dict/></plist>");
    book.write("content/pond.plist", fish("old boot"));
    book.write("content/sea.plist", fish("herring"));
    book.write("content/packages/fishing/fishing.manifest", "<Dependencies/>");
    // The behaviour adds each result to one variable, so that the order and number of starts can
    // be read from it.
    book.write("content/packages/fishing/Angler.bvr", R"(
        return Behavior.createBehavior("Angler", function(self)
            function self:start()
                local game = self._behaviorTarget:getComponent("IExternalLayerProxy")
                game:setCallback(true, self._behaviorTarget:getTargetId(), "Angler")
                game:start({ bait = "worm" })
            end
            function self:onExternalLayerNotify(results)
                vars:setVar("caught", vars:getStringVar("caught") .. results.caught .. ", ")
            end
            return self
        end))");
    // The parameter is computed by a script, 1 + 1 giving 2. The sea names its level twice, and
    // the first one, 3, is what the game gets.
    book.write("content/Mirovel.xml", R"(<qzScenes>
        <qzScene qzName="water">
            <qzExternalGameLayer qzName="pond" qzType="fishing" qzConfigurationFile="pond.plist">
                <qzInitParam name="level" valueScript="return 1 + 1"/><qzBehavior qzName="Angler"/>
            </qzExternalGameLayer>
            <qzExternalGameLayer qzName="sea" qzMiniGame="fishing" qzConfigurationFile="sea.plist">
                <qzInitParam name="level" valueScript="return 3"/><qzInitParam name="level" valueScript="return 4"/>
                <qzBasePosition x="50" y="25"/><qzBehavior qzName="Angler"/>
            </qzExternalGameLayer>
        </qzScene><qzScene qzName="land"><qzLayer qzName="grass"/></qzScene></qzScenes>)");
    registerGame<FishGame>("fishing");
    // The variables are shared by the program, and the script appends to what it finds there.
    WUX::CVarsContainer::instance().clear();
    // Empties the variable after reading it, so that each call returns just what was caught since
    // the last one.
    const auto caught = [] {
        const std::string all = WUX::CVarsContainer::instance().getStringVar("caught");
        WUX::CVarsContainer::instance().setVar("caught", "", true);
        return all;
    };
    nativeInit(1024, 768);
    seconds(0.5);
    EXPECT_EQ(caught(), "carp 2 worm, herring 3 worm, ");

    IContentController& player = *CQZActionsInterfaces::ms_pContentController;
    // A weak pointer turns false once the node is gone, which is how the end of the game is seen
    // below.
    const stage::Weak<stage::Node> sea =
        CCreativeStructHelper::getLayer(player.getCurrentScene(), "sea")->getEngineNode();
    ASSERT_TRUE(sea);
    EXPECT_EQ(sea->position(), (stage::Point{384, 256}));
    player.unloadLayer("sea");
    frame();
    EXPECT_FALSE(sea) << "the game ends with its layer";
    player.loadLayer("sea", 0, 0, -1, true, false);
    // Loading the layer starts the game before the call returns, and so does reloading it: no
    // frame passes in between.
    EXPECT_EQ(caught(), "herring 3 worm, ");
    dynamic_cast<QzExternalLayer&>(*CCreativeStructHelper::getLayer(player.getCurrentScene(), "sea"))
        .reload();
    EXPECT_EQ(caught(), "herring 3 worm, ");
    player.goTo(1, 4, 0, false);
    seconds(0.5);
    player.goTo(0, 4, 0, false);
    seconds(0.5);
    // Coming back to the page starts both games anew.
    EXPECT_EQ(caught(), "carp 2 worm, herring 3 worm, ");
}

// Here it isn't headless, and what its microphone hears comes from a file.
struct Microphone : Drawn {
    Microphone() : Drawn(1024, 768) {}
};

TEST_F(Microphone, recordsWhatComesFromItAndElseLeavesTheOlderRecording) {
    const TestFolders book;
    const auto plugIn = [&](const std::string& hears) {
        const std::string settings =
            "pcm.!default { type file file /dev/null slave.pcm { type null } infile ";
        // ALSA reads its settings from the file named in the environment. Here it gets a device
        // that plays into nothing and records from the given file. Each source has a settings file
        // of its own.
        setenv("ALSA_CONFIG_PATH", book.write("alsa" + hears, settings + hears + " }").c_str(), 1);
    };
    plugIn("/dev/zero");
    ASSERT_TRUE(startMachine(book, false)) << "this test needs a program of its own";
    stage::Image(200, 200).save(book / "content/pip.png");
    book.write("content/Mirovel.xml", R"(<qzScenes><qzScene qzName="pond"><qzLayer qzName="all">
        <qzObject qzType="recordable" qzImage="pip.png" qzRecordImageRecord="pip.png" qzRecordTime="2">
        <qzBasePosition x="50" y="80"/><qzRecordImagePos x="50" y="50"/></qzObject></qzLayer></qzScene></qzScenes>)");
    nativeInit(1024, 768);
    seconds(0.5);
    // The 10000 bytes of sound last about 0.11 seconds; behind them there is silence, and such a
    // recording must not be kept.
    const std::string loudspeaker =  // where there is no microphone: the end of what the page has played
        book.write("loudspeaker", std::string(10'000, 'x') + std::string(1'000'000, '\0'));
    const std::string file = book / "documents/pip_png_50_50_0_0.3gp";
    // What the file held after the last recording, or nothing while there is no file. The next
    // recording is judged against it.
    std::optional<std::string> kept;
    const auto record = [&](const std::string& hears, double time, bool isKept, size_t messages,
                            const std::function<void()>& wake = {}) {
        SCOPED_TRACE(hears + " " + std::to_string(time));
        plugIn(hears);
        stage::Journal::clear();
        const int before = blocksHeard;
        tap(384, 512);
        seconds(0.05);
        if (wake) wake();
        // Time stands still until the first block is heard: then the second is asked for.
        while (blocksHeard > before - 2 && hears != "/missing" && !HasFailure()) {
            EXPECT_THAT(journal("java"), testing::Not(testing::Contains(testing::HasSubstr("Exception"))));
            std::this_thread::yield();
        }
        // The first 0.05 seconds have already passed above.
        seconds(time - 0.05);
        // Under the limit of two seconds a second tap ends the recording. Beyond it, the page has
        // ended it by itself.
        if (time < 2) tap(384, 512);
        seconds(0.5);
        const auto recording = stage::readFile(file);
        // To be kept means that the file has changed. The random source makes two equal recordings
        // practically impossible.
        EXPECT_EQ(recording != kept, isKept);
        kept = recording;
        EXPECT_EQ(journal("log").size(), messages);
    };
    // Once with no recording before, when none may appear, and once with an older one, which has
    // to survive the bad ones.
    for (const bool hasOlder : {false, true}) {
        if (hasOlder) record("/dev/urandom", 0.4, true, 0), record("/dev/urandom", 3, true, 0);
        record("/dev/urandom", 0.1, false, 0);  // a double tap
        for (const std::string& hears : {loudspeaker, std::string("/dev/zero"), std::string("/missing")})
            record(hears, 3, false, 1);
    }
    // The last one kept ran for three seconds but was limited to two: 44 bytes of header and 2 x 2
    // x 44100 of samples, 176444 together.
    EXPECT_EQ(kept.value_or("").size(), 44 + 2 * 2 * 44100) << "two seconds, in which loops stay in time";

    blocksHeard = 11;  // half a second
    record("/dev/urandom", 1.9, false, 1);

    // As a headset that takes long to open, at worst until the end: so does a pipe, until somebody writes into it.
    for (const auto& [sleeps, isKept] : {std::pair(1.0, true), {1.7, false}}) {
        const std::string headset = book / ("headset" + std::to_string(sleeps));
        mkfifo(headset.c_str(), 0600);
        int voice = 0;
        blocksHeard = 11;
        // With the wait for the headset, the two taps are 1.8 seconds apart in both cases. Opened
        // after 1 second there is enough left to be kept; after 1.7 there is just a tenth of a
        // second.
        record(headset, 1.8 - sleeps, isKept, !isKept, [&, wait = sleeps] {
            seconds(wait);
            voice = open(headset.c_str(), O_RDWR);
            // These bytes fit into a pipe's usual 65536, so the write doesn't wait for a reader.
            EXPECT_EQ(write(voice, std::string(60'000, 'x').data(), 60'000), 60'000);
        });
        close(voice);
    }
    blocksHeard = INT_MAX;

    // As a sound server that gives half a second, and then doesn't answer until the recording is over.
    const struct {
        // The same half second is worth keeping or not depending on the rest. Out of 1.9 seconds
        // it doesn't replace an older recording, out of 0.9 it does, and out of 1.5 it is kept
        // where there is no older one.
        bool hasOlder;
        double time;
        bool isKept;
    } cases[]{{true, 1.9, false}, {true, 0.9, true}, {false, 1.5, true}};
    for (const auto& each : cases) {
        const std::string hangs = book / ("hangs" + std::to_string(&each - cases));
        mkfifo(hangs.c_str(), 0600);
        // Opened for reading and writing, the pipe has a writer as long as this stays open. Java's
        // read then waits instead of finding the end. The 44100 bytes are half a second.
        const int server = open(hangs.c_str(), O_RDWR);
        EXPECT_EQ(write(server, std::string(44100, 'x').data(), 44100), 44100);
        if (!each.hasOlder) std::filesystem::remove(file), kept.reset();
        record(hangs, each.time, each.isKept, !each.isKept);
        // With the writer gone, the read that was waiting can come to its end.
        close(server);
        plugIn("/dev/urandom");
        // Two taps start and stop a recording. They are repeated until the file changes, since the
        // recorder may still be tied up in the old read, and the next case needs it free.
        while (!HasFailure() && stage::readFile(file) == kept)  // until it answers again
            for (int taps = 0; taps < 2; ++taps) tap(384, 512), seconds(0.5);
        kept = stage::readFile(file);
    }
    // In the same order as in Machine's destructor: the book closes while Java can still be
    // reached.
    closeBook();
    java::VMService::instance().setVM(nullptr);
}

}  // namespace
