/*
 * Converts between Value and JNI's types in both directions. Texts and number arrays are copied,
 * while other objects are held by a global reference that goes with the last copy of the Object.
 * What `toJava` creates are local references, which the caller's frame or the return to Java
 * frees.
 */
#include "Value.h"

#include "VMService.h"

namespace java {

namespace {
// Java's own conversion: JNI's functions for texts speak a dialect of UTF-8 that spoils emoji.
jstring encoding(JNIEnv* environment) { return environment->NewStringUTF("UTF-8"); }

jobject makeText(JNIEnv* environment, const std::string& text) {
    // The length is passed along, so a text may contain zero bytes.
    const auto length = static_cast<jsize>(text.size());
    jbyteArray bytes = environment->NewByteArray(length);
    environment->SetByteArrayRegion(bytes, 0, length, reinterpret_cast<const jbyte*>(text.data()));
    jclass type = environment->FindClass("java/lang/String");
    jmethodID constructor = environment->GetMethodID(type, "<init>", "([BLjava/lang/String;)V");
    return environment->NewObject(type, constructor, bytes, encoding(environment));
}

jobject makeArray(JNIEnv* environment, const std::vector<int>& numbers) {
    const auto length = static_cast<jsize>(numbers.size());
    jintArray array = environment->NewIntArray(length);
    environment->SetIntArrayRegion(array, 0, length, numbers.data());
    return array;
}
}  // namespace

Value fromJava(JNIEnv* environment, jstring text) {
    // Null becomes the empty Value, which `as<std::string>` reads as "": callers can't tell the
    // two apart that way.
    if (!text) return {};
    jmethodID getBytes =
        environment->GetMethodID(environment->GetObjectClass(text), "getBytes", "(Ljava/lang/String;)[B");
    auto* bytes =
        static_cast<jbyteArray>(environment->CallObjectMethod(text, getBytes, encoding(environment)));
    std::string result(static_cast<size_t>(environment->GetArrayLength(bytes)), '\0');
    environment->GetByteArrayRegion(bytes, 0, static_cast<jsize>(result.size()),
                                    reinterpret_cast<jbyte*>(result.data()));
    return result;
}

Value fromJava(JNIEnv* environment, jintArray numbers) {
    if (!numbers) return {};
    std::vector<int> result(static_cast<size_t>(environment->GetArrayLength(numbers)));
    environment->GetIntArrayRegion(numbers, 0, static_cast<jsize>(result.size()), result.data());
    return result;
}

Value fromJava(JNIEnv* environment, jobject object) {
    if (!object) return {};
    // Results of calls arrive here as plain objects, so texts are recognised at run time. Anything
    // else, an int array too, becomes an Object.
    if (environment->IsInstanceOf(object, environment->FindClass("java/lang/String")))
        return fromJava(environment, static_cast<jstring>(object));
    // A local reference would end with the frame of the call. The last copy may be dropped on
    // another thread, and an environment belongs to one thread, so the deleter asks for its own.
    return Object(environment->NewGlobalRef(object), [](jobject kept) {
        if (JNIEnv* mine = VMService::instance().getEnv()) mine->DeleteGlobalRef(kept);
    });
}

jvalue toJava(JNIEnv* environment, const Value& value) {
    // All zero at first, so an empty Value passes as null, 0 or false. The type must fit the
    // signature, as nothing is converted: an int 1 passed for an "F" would arrive as about
    // 1.4e-45.
    jvalue result{};
    if (const bool* flag = std::get_if<bool>(&value)) result.z = *flag;
    if (const int* number = std::get_if<int>(&value)) result.i = *number;
    if (const float* number = std::get_if<float>(&value)) result.f = *number;
    if (const auto* text = std::get_if<std::string>(&value)) result.l = makeText(environment, *text);
    if (const auto* numbers = std::get_if<std::vector<int>>(&value))
        result.l = makeArray(environment, *numbers);
    // Lent, not copied: the Value must outlive the call.
    if (const Object* object = std::get_if<Object>(&value)) result.l = object->get();
    return result;
}

}  // namespace java
