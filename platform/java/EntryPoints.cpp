/*
 * Keeps the table of functions that Java may call, binds them to Java classes and brings each call
 * to the engine thread. `registerNatives` binds at once if there is a machine and fills the table
 * in any case; `publishNatives` binds the whole table to a machine that came later. `enter` by
 * name serves callers without Java from the same table and then takes the same path as a call from
 * Java.
 */
#include "EntryPoints.h"

#include <chrono>
#include <future>
#include <map>
#include <mutex>

#include "Journal.h"
#include "Post.h"
#include "VMService.h"

namespace java {

namespace {
// Guards `table` only. It is not recursive, so `enter` lets go of it before the function runs,
// which may itself register or enter something.
std::mutex lock;
std::map<std::string, std::vector<Native>> table;

void publish(const std::string& type, const std::vector<Native>& natives) {
    const VMService& service = VMService::instance();
    JNIEnv* environment = service.getEnv();
    jclass found = service.findClass(type.c_str());
    // Without a machine `environment` is null, but then so is the class, and nothing below runs.
    if (!found) return;
    for (const Native& native : natives) {
        // One at a time, so that a method the class doesn't declare costs only itself.
        const JNINativeMethod method{const_cast<char*>(native.name.c_str()),
                                     const_cast<char*>(native.signature.c_str()), native.entry};
        if (environment->RegisterNatives(found, &method, 1) != 0)
            stage::log(5, "java", "%s has no native method %s%s", type.c_str(), native.name.c_str(),
                       native.signature.c_str());
        environment->ExceptionClear();
    }
    environment->DeleteLocalRef(found);
}
}  // namespace

void registerNatives(const std::string& type, std::vector<Native> natives) {
    publish(type, natives);
    std::lock_guard guard(lock);
    auto& known = table[type];
    known.insert(known.begin(), natives.begin(), natives.end());  // the latest counts, as in Java
}

void publishNatives() {
    std::lock_guard guard(lock);
    // Backwards, because the table has the newest first and in Java the last registration wins.
    for (const auto& [type, natives] : table) publish(type, {natives.rbegin(), natives.rend()});
}

void Trace::log(const char* mark) const { stage::log(3, "java", "%s%s", name, mark); }

Value enter(const std::string& type, const std::string& name, const Values& arguments) {
    Native found{};
    {
        std::lock_guard guard(lock);
        for (const Native& native : table[type])
            if (!found.function && native.name == name) found = native;
    }
    if (found.function) return enter(found.function, found.answers, arguments);
    stage::log(5, "java", "nobody listens to %s.%s", type.c_str(), name.c_str());
    return {};
}

Value enter(Native::Function function, bool answers, Values arguments) {
    // Posted even from the engine thread; the copied arguments outlive the call.
    if (!answers) return stage::post([=] { function(arguments); }), Value();
    if (stage::onEngineThread()) return function(arguments);

    // Whoever gives up takes the question along: it isn't asked any more.
    const auto question = std::make_shared<std::packaged_task<Value()>>([=] { return function(arguments); });
    std::future<Value> answer = question->get_future();
    stage::post([asked = std::weak_ptr(question)] {
        if (const auto alive = asked.lock()) (*alive)();
    });
    // A question that has already begun when the second is over still runs to its end, but its
    // result is dropped.
    return answer.wait_for(std::chrono::seconds(1)) == std::future_status::ready ? answer.get() : Value();
}

}  // namespace java
