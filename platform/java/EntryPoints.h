#pragma once

#include <type_traits>
#include <utility>

#include "Value.h"

namespace java {

// A function of the player that the Java side calls, made by `native` below.
struct Native {
    using Function = Value (*)(const Values&);
    std::string name, signature;
    void* entry;        // what Java calls, on a thread of its own
    Function function;  // what then runs on the engine thread
    bool answers;
};

// Publishes the player's functions as the native methods of a Java class:
//
//     java::registerNatives("ActionUtilsWrapperJni", {java::native<&setVar>("setVar"),
//                                                     java::native<&getVar>("getVar")});
//
// They are plain functions that take bool, int, float, std::string and std::vector<int> and answer nothing or
// one of the first four. On whatever thread Java calls, they run on the engine thread, between frames. Who
// needs a result waits for it, at most a second, then gets 0 or false; on that thread it comes at once.
void registerNatives(const std::string& type, std::vector<Native> natives);
void publishNatives();  // to a Java machine that came later

// Enters the player as Java would: for the program that starts it, and for answers without a Java side.
Value enter(const std::string& type, const std::string& name, const Values& arguments = {});
Value enter(Native::Function function, bool answers, Values arguments);

// --- How an entry point follows from the function

template <class T>
struct Type;
template <>
struct Type<void> {
    using Java = void;
    static constexpr const char* code = "V";
};
template <>
struct Type<bool> {
    using Java = jboolean;
    static constexpr const char* code = "Z";
};
template <>
struct Type<int> {
    using Java = jint;
    static constexpr const char* code = "I";
};
template <>
struct Type<float> {
    using Java = jfloat;
    static constexpr const char* code = "F";
};
template <>
struct Type<std::string> {
    using Java = jstring;
    static constexpr const char* code = "Ljava/lang/String;";
};
template <>
struct Type<std::vector<int>> {
    using Java = jintArray;
    static constexpr const char* code = "[I";
};

// Lines in the log when a function is entered and left.
struct Trace {
    explicit Trace(const char* function) : name(function) { log(" -->"); }
    ~Trace() { log(" <--"); }
    Trace(const Trace&) = delete;
    void log(const char* mark) const;
    const char* name;
};

template <auto Function>
struct EntryPoint;

template <class R, class... A, R (*Function)(A...)>
struct EntryPoint<Function> {
    template <class T>
    using Plain = std::remove_cvref_t<T>;

    static constexpr bool answers = !std::is_void_v<R>;

    static typename Type<R>::Java JNICALL entry([[maybe_unused]] JNIEnv* environment, jobject,
                                                typename Type<Plain<A>>::Java... arguments) {
        [[maybe_unused]] const Value result = enter(&run, answers, {fromJava(environment, arguments)...});
        if constexpr (std::is_same_v<R, std::string>)
            return static_cast<jstring>(toJava(environment, result).l);
        else if constexpr (answers)
            return as<R>(result);
    }

    static Value run(const Values& arguments) {
        const Trace trace(called);
        return run(arguments, std::index_sequence_for<A...>());
    }
    static inline const char* called = "";  // by Java

    template <size_t... Index>
    static Value run([[maybe_unused]] const Values& arguments, std::index_sequence<Index...>) {
        if constexpr (answers)
            return Function(as<Plain<A>>(arguments[Index])...);
        else
            return Function(as<Plain<A>>(arguments[Index])...), Value();
    }

    static Native native(const char* name) {
        called = name;
        return {name, (std::string("(") + ... + Type<Plain<A>>::code) + ")" + Type<R>::code,
                reinterpret_cast<void*>(&entry), &run, answers};
    }
};

template <auto Function>
Native native(const char* name) {
    return EntryPoint<Function>::native(name);
}

}  // namespace java
