/*
 * Calls Java methods by name through JNI and turns a missing machine, class or method, or an
 * exception, into an empty Value, so that callers run the same with and without Java. `callMethod`
 * opens a frame for local references, `tryClass` tries a static method and then the singleton's,
 * `tryCall` resolves the method and clears exceptions, and `run` converts arguments and result. A
 * call by class name that fails is noted in the journal and, for the requests in `laterAnswers`,
 * answered through `enter`.
 */
#include "Call.h"

#include <cstring>

#include "EntryPoints.h"
#include "Journal.h"
#include "VMService.h"

namespace java {

namespace {

// Requests whose answer comes through an entry point, and the one that says "nothing came of it".
constexpr struct {
    // The answer's names must be those given to `registerNatives`, else `enter` finds nobody and
    // no answer comes. It is entered without arguments, so its function must take none.
    const char *type, *method, *answerType, *answer;
} laterAnswers[] = {
    {"CameraService", "pickFromGallery", "ImagePickerWrapperJni", "notifyPickingCancelled"},
    {"CameraService", "takePicture", "ImagePickerWrapperJni", "notifyPickingCancelled"},
    {"CameraService", "pickImage", "ImagePickerWrapperJni", "notifyPickingCancelled"},
    {"AudioRecorder", "start", "AudioRecorder", "notifyStopRecord"},
    {"HubkitBannersServiceWrapper", "hide", "HubkitBannersServiceDelegateJni", "onBannerHidden"},
};

// Frees every reference made since.
struct LocalFrame {
    JNIEnv* environment;
    explicit LocalFrame(JNIEnv* mine) : environment(mine) { environment->PushLocalFrame(32); }
    // Null means that no reference is carried out of the frame: by now a result is a Value, which
    // holds a copy or a global reference.
    ~LocalFrame() { environment->PopLocalFrame(nullptr); }
};

// On the object, or on the class when there is none.
Value run(JNIEnv* environment, jclass type, jobject object, jmethodID method, char result,
          const Values& arguments) {
    std::vector<jvalue> values;
    for (const Value& argument : arguments) values.push_back(toJava(environment, argument));
    const auto go = [&](auto onObject, auto onClass) {
        return object ? (environment->*onObject)(object, method, values.data())
                      : (environment->*onClass)(type, method, values.data());
    };
    // The letter is the return type in JNI's signatures. The default takes objects ('L') and
    // arrays ('[') alike; long and double have no case, so signatures passed here must not return
    // them.
    switch (result) {
        case 'V':
            go(&JNIEnv::CallVoidMethodA, &JNIEnv::CallStaticVoidMethodA);
            return {};
        case 'Z':
            return fromJava(environment, go(&JNIEnv::CallBooleanMethodA, &JNIEnv::CallStaticBooleanMethodA));
        case 'I':
            return fromJava(environment, go(&JNIEnv::CallIntMethodA, &JNIEnv::CallStaticIntMethodA));
        case 'F':
            return fromJava(environment, go(&JNIEnv::CallFloatMethodA, &JNIEnv::CallStaticFloatMethodA));
        default:
            return fromJava(environment, go(&JNIEnv::CallObjectMethodA, &JNIEnv::CallStaticObjectMethodA));
    }
}

// False when there is no such method, or it threw.
bool tryCall(JNIEnv* environment, jclass type, jobject object, const char* method, const char* signature,
             const Values& arguments, Value& result) {
    jmethodID found = object ? environment->GetMethodID(type, method, signature)
                             : environment->GetStaticMethodID(type, method, signature);
    // A failed lookup leaves an exception pending, and JNI allows hardly any call until it is
    // cleared.
    environment->ExceptionClear();
    if (!found) return false;
    // The character after the bracket picks the kind of call: "(I)V" gives 'V',
    // "()Ljava/lang/String;" gives 'L'.
    result = run(environment, type, object, found, std::strchr(signature, ')')[1], arguments);
    if (!environment->ExceptionCheck()) return true;
    environment->ExceptionDescribe();
    environment->ExceptionClear();
    return false;
}

// Answers what went wrong, or null.
const char* tryClass(JNIEnv* environment, const char* type, const char* method, const char* signature,
                     const Values& arguments, Value& result) {
    const VMService& service = VMService::instance();
    jclass found = service.findClass(type);
    if (!found) return "class is null";
    if (tryCall(environment, found, nullptr, method, signature, arguments, result)) return nullptr;
    // A static method that threw leads here too. Classes whose static methods succeed are never
    // asked for `instance()`.
    jobject object = service.getSingleton(type);
    if (!object) return "service is null";
    return tryCall(environment, found, object, method, signature, arguments, result)
               ? nullptr
               : "method is null, or threw";
}

}  // namespace

Value callMethod(const char* type, const char* method, const char* signature, const Values& arguments) {
    if (JNIEnv* environment = VMService::instance().getEnv()) {
        const LocalFrame frame(environment);
        Value result;
        stage::log(3, "java", "%s::%s --->", type, method);
        const char* fault = tryClass(environment, type, method, signature, arguments, result);
        stage::log(3, "java", "%s::%s %s%s", type, method, fault ? "ERROR " : "<---", fault ? fault : "");
        if (!fault) return result;
    }
    // Reached without a machine and after a fault. For CameraService.takePicture, `enter` then
    // runs notifyPickingCancelled, so that whoever asked for a picture still hears an end.
    stage::Journal::add("java", "skipped", {{"method", std::string(type) + "." + method}});
    for (const auto& later : laterAnswers)
        if (std::string_view(later.type) == type && std::string_view(later.method) == method)
            enter(later.answerType, later.answer);
    return {};
}

Value callMethod(const Object& object, const char* method, const char* signature, const Values& arguments) {
    Value result;
    // An empty object is skipped like a missing machine. Only instance methods are found here, and
    // no later answer is made up.
    if (JNIEnv* environment = VMService::instance().getEnv(); environment && object) {
        const LocalFrame frame(environment);
        if (tryCall(environment, environment->GetObjectClass(object.get()), object.get(), method, signature,
                    arguments, result))
            return result;
    }
    stage::Journal::add("java", "skipped", {{"method", method}});
    return {};
}

}  // namespace java
