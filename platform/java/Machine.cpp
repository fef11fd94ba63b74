/*
 * Starts a Java machine inside the program and gives its Desktop class the native methods it
 * needs: settings, journal, message boxes, timers, gestures and a strip in place of a banner.
 * `startMachine` loads the library, creates the machine, registers the functions and only then
 * hands the machine to VMService, which publishes them. Except for `now`, they are reached through
 * `enter` and so run on the engine thread, which is why their static state needs no lock.
 */
#include "Machine.h"

#include <dlfcn.h>

#include <cmath>
#include <map>
#include <vector>

#include "Call.h"
#include "Clock.h"
#include "Director.h"
#include "Dispatcher.h"
#include "EntryPoints.h"
#include "Files.h"
#include "IgnoreLocale.h"
#include "Journal.h"
#include "Overlay.h"
#include "PropertyList.h"
#include "Scheduler.h"
#include "Switches.h"
#include "VMService.h"
#include "View.h"

namespace java {

namespace {
// --- The native methods of Desktop.java

std::string setting(const std::string& name) { return stage::Switches::get(name); }
void note(const std::string& event, const std::string& text) {
    stage::Journal::add("java", event, {{"text", text}});
}
void error(const std::string& text) { stage::log(6, "QZ", "%s", text.c_str()); }
void message(const std::string& text, const std::string& title) { stage::messageBox(text, title); }
jint JNICALL now(JNIEnv*, jobject) {  // answers on any thread at once: recorders measure with it
    // Whole milliseconds, rounded: 12.3456 seconds give 12346.
    return static_cast<jint>(std::llround(stage::Clock::monotonic() * 1000));
}
void fileChanged(const std::string& path) { stage::fileChanged(path); }

std::string listText(const std::string& content, const std::string& key) {
    const stage::Dictionary* list =
        stage::Dictionary::createWithContentsOfFile(content.data(), content.size());
    return list ? list->stringForKey(key) : "";
}

void wake(int task, float seconds) {
    static std::map<int, stage::Timer> timers;
    // One timer per task number: a second request replaces the entry of the first. If `run` asks
    // for the same task again, that request is posted and so comes after the erase below, which
    // would otherwise drop the new timer.
    timers[task] = stage::Timer(seconds, [task] {
        call("Desktop", "run", "(I)V", task);
        timers.erase(task);
    });
}

// At most one strip at a time: the old one is closed first, and a height of 0 or less does no more
// than that.
void showBanner(float pixels, bool atTop) {
    static stage::Weak<stage::Overlay> shown;
    if (shown) shown->close();
    if (pixels <= 0) return;
    stage::Director& director = stage::Director::get();
    const stage::Size window = director.winSize();
    // From pixels of the view to units of the scene: 90 pixels in a view 1280 high, with a scene
    // 640 high, give 45. At the top the strip then starts at 640 - 45 = 595, as y counts from the
    // bottom.
    const float height = pixels * window.height / director.view().frameSize().height;
    const auto strip = stage::make<stage::Overlay>();
    strip->init({128, 128, 128, 255});
    strip->setContentSize({window.width, height});
    strip->setPosition(0, atTop ? window.height - height : 0);
    strip->show();
    shown = strip;
}

stage::Gestures& gestures() { return stage::Director::get().dispatcher().gestures(); }

void enableGesture(int gesture, bool on, int fewestFingers) {
    constexpr int mostFingers = 10;
    const auto kind = static_cast<stage::Gestures::Gesture>(gesture);
    if (!on) return gestures().disable(kind);
    // Only panning takes a number of fingers; for other gestures `fewestFingers` is ignored.
    kind == stage::GestureSink::pan ? gestures().enable(kind, fewestFingers, mostFingers)
                                    : gestures().enable(kind);
}

void setActiveRect(float x, float y, float width, float height) {
    gestures().setActiveRect({x, y, width, height});
}

// An entry point can't return a rectangle, so Java fetches it in four calls: 0 is x, 1 y, 2 width,
// 3 height. Other numbers are not allowed.
float activeRect(int number) {
    const stage::Rect rect = gestures().activeRect();
    const float numbers[] = {rect.x, rect.y, rect.width, rect.height};
    return numbers[number];
}

using CreateMachine = jint (*)(JavaVM**, void**, void*);

CreateMachine findMachine() {
    const char* home = getenv("JAVA_HOME");
    // The library is never closed, since the machine runs from its code. JAVA_HOME, when set, is
    // the only place tried.
    void* library =
        dlopen(home ? (std::string(home) + "/lib/server/libjvm.so").c_str() : JAVA_MACHINE, RTLD_NOW);
    return library ? reinterpret_cast<CreateMachine>(dlsym(library, "JNI_CreateJavaVM")) : nullptr;
}
}  // namespace

bool startMachine(const Phone& phone) {
    const std::string settings[] = {"-Djava.class.path=" + phone.classes,
                                    "-Dmirovel.state=" + phone.state,
                                    "-Dmirovel.documents=" + phone.documents,
                                    "-Dmirovel.headless=" + std::string(phone.headless ? "true" : "false"),
                                    "-Djava.awt.headless=true",
                                    "-XX:+UseSerialGC",
                                    "-Xrs"};
    std::vector<JavaVMOption> options;
    // The options point into the strings of `settings`, which must therefore live until the
    // machine is created.
    for (const std::string& setting_ : settings)
        options.push_back({const_cast<char*>(setting_.c_str()), nullptr});
    // JNI_FALSE: an option that the machine doesn't know makes the start fail instead of being
    // passed over.
    JavaVMInitArgs arguments{JNI_VERSION_1_6, static_cast<jint>(options.size()), options.data(), JNI_FALSE};
    JavaVM* machine = nullptr;
    void* environment = nullptr;
    const CreateMachine create = findMachine();
    stage::ignoreLocale();  // else Java finds no folder with an umlaut where the system's locale is missing
    if (!create || create(&machine, &environment, &arguments) != JNI_OK) {
        stage::log(6, "java", "there is no Java machine");
        return false;
    }
    // Made by hand, without a function for the engine thread: Java calls `now` directly, and
    // `enter` by name doesn't find it.
    const Native clock{"now", "()I", reinterpret_cast<void*>(&now), nullptr, true};
    registerNatives("Desktop", {native<&setting>("setting"), native<&note>("note"), native<&error>("error"),
                                native<&message>("message"), native<&listText>("listText"), clock,
                                native<&fileChanged>("fileChanged"), native<&enableGesture>("enableGesture"),
                                native<&setActiveRect>("setActiveRect"), native<&activeRect>("activeRect"),
                                native<&wake>("wake"), native<&showBanner>("showBanner")});
    // Publishes everything registered so far, the functions of Desktop above included, so they are
    // bound before the program calls into that class.
    VMService::instance().setVM(machine);
    const jclass found = VMService::instance().findClass("Desktop");
    if (!found) stage::log(6, "java", "no classes in %s", phone.classes.c_str());
    return found;
}

}  // namespace java
