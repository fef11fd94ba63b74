/*
 * Holds the one Java machine and gives each thread its own JNI environment, classes and
 * singletons. Everything goes through `getEnv`, so without a machine the lookups quietly give
 * null.
 */
#include "VMService.h"

#include <string>

#include "EntryPoints.h"

namespace java {

VMService& VMService::instance() {
    static VMService service;
    return service;
}

void VMService::setVM(JavaVM* machine) {
    // Set first, because `publishNatives` finds its environment through this field.
    m_machine = machine;
    publishNatives();
}

JNIEnv* VMService::getEnv() const {
    void* environment = nullptr;
    // Attached as a daemon, a thread doesn't keep the machine from shutting down.
    if (m_machine && m_machine->GetEnv(&environment, JNI_VERSION_1_6) == JNI_EDETACHED)
        m_machine->AttachCurrentThreadAsDaemon(&environment, nullptr);
    return static_cast<JNIEnv*>(environment);
}

void VMService::detachThread() const {
    if (m_machine) m_machine->DetachCurrentThread();
}

jclass VMService::findClass(const char* name) const {
    JNIEnv* environment = getEnv();
    jclass found =
        environment ? environment->FindClass((std::string("mirovel/platform/") + name).c_str()) : nullptr;
    // A class that isn't found leaves an exception pending, which would spoil the caller's next
    // JNI call.
    if (environment) environment->ExceptionClear();
    return found;
}

jobject VMService::getSingleton(const char* name) const {
    jclass type = findClass(name);
    if (!type) return nullptr;
    JNIEnv* environment = getEnv();
    jmethodID instance = environment->GetStaticMethodID(
        type, "instance", (std::string("()Lmirovel/platform/") + name + ";").c_str());
    jobject object = instance ? environment->CallStaticObjectMethod(type, instance) : nullptr;
    environment->ExceptionClear();
    environment->DeleteLocalRef(type);
    return object;
}

}  // namespace java
