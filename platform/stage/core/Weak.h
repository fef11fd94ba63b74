#pragma once

#include <utility>

namespace stage {

// Base of what others may watch with `Weak`. Engine thread only.
class Watched {
protected:
    Watched() = default;
    Watched(const Watched&) {}  // a copy has watchers of its own
    Watched& operator=(const Watched&) { return *this; }
    ~Watched();
    void markDead();  // for objects that are out of reach before their destructor runs

private:
    friend class Life;
    struct Watch {
        int holders;  // the object itself and its watchers; the last one frees the mark
        bool alive;
    };
    Watch* watch() const;
    static void drop(Watch* watch);

    mutable Watch* m_watch = nullptr;
};

// Watches whether an object lives, without knowing its type.
class Life {
public:
    Life() = default;
    explicit Life(const Watched* object);
    Life(const Life& other);
    Life(Life&& other) noexcept : m_watch(std::exchange(other.m_watch, nullptr)) {}
    ~Life();
    Life& operator=(Life other) noexcept {
        std::swap(m_watch, other.m_watch);
        return *this;
    }
    bool alive() const { return m_watch && m_watch->alive; }

private:
    Watched::Watch* m_watch = nullptr;
};

template <class T>
class Ptr;

// Becomes null when the object dies. A class that reaches `Watched` twice says by a function `watched()`
// which one counts.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(std::nullptr_t) {}
    Weak(T* object) : m_life(watched(object)), m_object(object) {}
    Weak(T* object, const Watched* asLongAs)
        : m_life(asLongAs), m_object(object) {}  // which must not outlive it
    Weak(const Ptr<T>& object) : Weak(object.get()) {}

    T* get() const { return m_life.alive() ? m_object : nullptr; }
    T* operator->() const { return get(); }
    explicit operator bool() const { return m_life.alive(); }
    bool operator==(const T* other) const { return get() == other; }

private:
    static const Watched* watched(const T* object) {
        if constexpr (requires { object->watched(); })
            return object ? object->watched() : nullptr;
        else
            return object;
    }

    Life m_life;
    T* m_object = nullptr;
};

}  // namespace stage
