#pragma once

#include <cstddef>
#include <type_traits>
#include <utility>

#include "Weak.h"

namespace stage {

// Base of everything that several owners share: nodes, actions, textures, dictionaries.
//
// An object is born with a count of 1. `Ptr` keeps a count, `Weak` watches without one. Factories named
// `create` answer a plain pointer whose count belongs to the end-of-frame pool: whoever wants to keep the
// object holds it in a `Ptr`.
//
// Always inherit it virtually: many classes reach it twice (an action that is also a callback object), and
// there must be one count per object. Engine thread only; constructors and destructors need no engine.
class Counted : public Watched {
public:
    Counted() = default;
    Counted(const Counted&) : Watched() {}  // a copy has owners of its own
    Counted& operator=(const Counted&) { return *this; }
    virtual ~Counted() = default;

    void retain();
    void release();
    void autorelease();  // hands one count to the pool, which drops it at the end of the frame
    int references() const { return m_owner ? m_owner->references() : m_count; }

    // An object held by value inside another forwards its count, so that whoever holds the member keeps
    // the whole alive.
    void ownedBy(Counted* owner) { m_owner = owner; }
    bool isPartOf(const Counted* whole) const {
        return m_owner && (m_owner == whole || m_owner->isPartOf(whole));
    }

    // Drops what was handed to the pool; objects released meanwhile go with it.
    static void drainPool();

private:
    int m_count = 1;
    Counted* m_owner = nullptr;
};

// Keeps an object alive.
template <class T>
class Ptr {
public:
    Ptr() = default;
    Ptr(std::nullptr_t) {}
    Ptr(T* object) : m_object(object) {
        if (m_object) m_object->retain();
    }
    Ptr(const Ptr& other) : Ptr(other.m_object) {}
    Ptr(Ptr&& other) noexcept : m_object(std::exchange(other.m_object, nullptr)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ptr(const Ptr<U>& other) : Ptr(other.get()) {}
    ~Ptr() {
        if (m_object) m_object->release();
    }
    Ptr& operator=(Ptr other) noexcept {
        std::swap(m_object, other.m_object);
        return *this;
    }

    // Takes over the count that the caller holds.
    static Ptr adopt(T* object) {
        Ptr result;
        result.m_object = object;
        return result;
    }

    T* get() const { return m_object; }
    T* operator->() const { return m_object; }
    T& operator*() const { return *m_object; }
    explicit operator bool() const { return m_object != nullptr; }
    bool operator==(const Ptr& other) const { return m_object == other.m_object; }
    bool operator==(const T* other) const { return m_object == other; }

private:
    T* m_object = nullptr;
};

template <class T, class... Args>
Ptr<T> make(Args&&... args) {
    return Ptr<T>::adopt(new T(std::forward<Args>(args)...));
}

// Drops a count at the end of the frame instead of now.
template <class T>
void releaseLater(const Ptr<T>& object) {
    if (!object) return;
    object->retain();
    object->autorelease();
}

// What a factory named `create` answers: a new object, initialised and pooled, or null when `init` refuses.
template <class T, class... Args>
T* createPooled(Args&&... args) {
    const auto object = make<T>();
    if constexpr (std::is_void_v<decltype(object->init(std::forward<Args>(args)...))>)
        object->init(std::forward<Args>(args)...);
    else if (!object->init(std::forward<Args>(args)...))
        return nullptr;
    releaseLater(object);
    return object.get();
}

}  // namespace stage
