#pragma once

#include <jni.h>

namespace java {

// The Java machine, if there is one. Any thread.
class VMService {
public:
    static VMService& instance();

    void setVM(JavaVM* machine);  // registers the entry points there
    JavaVM* vm() const { return m_machine; }
    JNIEnv* getEnv() const;  // of the calling thread, which is attached; null without a machine
    void detachThread() const;

    // A class of the app by its simple name, and the one object that it offers as `instance()`. Null when
    // there is none. The references belong to the caller.
    jclass findClass(const char* name) const;
    jobject getSingleton(const char* name) const;

private:
    JavaVM* m_machine = nullptr;
};

}  // namespace java

namespace WUX {
using java::VMService;
}  // namespace WUX
