#pragma once

#include <jni.h>

#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace java {

// An object of the Java side. It lives there as long as a copy of this lives here; an empty one is null.
using Object = std::shared_ptr<_jobject>;

// What passes between the two sides: nothing, basic types, texts, arrays of whole numbers, objects.
using Value = std::variant<std::monostate, bool, int, float, std::string, std::vector<int>, Object>;
using Values = std::vector<Value>;

// The value as the type asked for; false, 0, "" or null when it is of another one.
template <class T>
T as(const Value& value) {
    const T* found = std::get_if<T>(&value);
    return found ? *found : T{};
}

inline Value fromJava(JNIEnv*, jboolean value) { return value != 0; }
inline Value fromJava(JNIEnv*, jint value) { return value; }
inline Value fromJava(JNIEnv*, jfloat value) { return value; }
Value fromJava(JNIEnv* environment, jstring text);
Value fromJava(JNIEnv* environment, jintArray numbers);
Value fromJava(JNIEnv* environment, jobject object);  // a text when it is one
jvalue toJava(JNIEnv* environment, const Value& value);

}  // namespace java
