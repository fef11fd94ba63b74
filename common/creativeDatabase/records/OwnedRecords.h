#pragma once

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "RecordClass.h"

// What a record consists of beside its members. With these types a record needs no copy operations of its
// own: the compiler's do the right thing. A part that names an element is read and written with its record:
//
//     OwnedRecords<QzOctave> octaves{*this, "qzOctaveList"};
//     OwnedRecord<QzActionsGroup> keyActionGroup{*this, "qzKeyActionGroup", "qzActionsGroup"};
//
// The second one stands in an element of its own inside the one that tells what it is for. Objects, actions
// and layers are no such parts: their class depends on what their element says, so the reader makes them.

template <class T>
std::unique_ptr<T> copyOf(const T& record) {  // of the same class, with all its members
    return std::unique_ptr<T>(static_cast<T*>(record.createCopy()));
}

template <class T>
inline constexpr PartType pointerPart{
    [](void* part) -> CStrMemberContainer& {
        T& pointer = *static_cast<T*>(part);
        pointer.reset(new typename T::element_type);
        return *pointer;
    },
    [](const void* part) {
        const T& pointer = *static_cast<const T*>(part);
        return std::vector<const CStrMemberContainer*>(pointer ? 1 : 0, pointer.get());
    },
};

template <class T>
inline constexpr PartType listPart{
    [](void* part) -> CStrMemberContainer& {
        using Pointer = typename T::value_type;
        return *static_cast<T*>(part)->emplace_back(Pointer(new typename Pointer::element_type));
    },
    [](const void* part) {
        std::vector<const CStrMemberContainer*> records;
        for (const auto& record : *static_cast<const T*>(part)) records.push_back(record.get());
        return records;
    },
};

// A part that a record owns, or null. Copying the record copies it.
template <class T>
class OwnedRecord : public std::unique_ptr<T> {
public:
    using std::unique_ptr<T>::unique_ptr;
    using std::unique_ptr<T>::operator=;
    OwnedRecord() = default;
    OwnedRecord(CStrMemberContainer& record, const char* element, const char* inner = nullptr) {
        RecordClass::declarePart(record, this, element, inner, pointerPart<OwnedRecord>);
    }
    OwnedRecord(OwnedRecord&&) = default;
    OwnedRecord& operator=(OwnedRecord&&) = default;
    OwnedRecord(const OwnedRecord& other) : std::unique_ptr<T>(other ? copyOf(*other) : nullptr) {}
    OwnedRecord& operator=(const OwnedRecord& other) {
        if (this != &other) std::unique_ptr<T>::operator=(other ? copyOf(*other) : nullptr);
        return *this;
    }
};

// A part that copies of the record share, or null.
template <class T>
class SharedRecord : public std::shared_ptr<T> {
public:
    using std::shared_ptr<T>::operator=;
    SharedRecord(CStrMemberContainer& record, const char* element, const char* inner = nullptr) {
        RecordClass::declarePart(record, this, element, inner, pointerPart<SharedRecord>);
    }
};

// Parts that a record owns, in the order of the content. Copying the record copies them.
template <class T, class Pointer = std::unique_ptr<T>>
class OwnedRecords : public std::vector<Pointer> {
public:
    OwnedRecords() = default;
    OwnedRecords(CStrMemberContainer& record, const char* element) {
        RecordClass::declarePart(record, this, element, nullptr, listPart<OwnedRecords>);
    }
    OwnedRecords(OwnedRecords&&) = default;
    OwnedRecords& operator=(OwnedRecords&&) = default;
    OwnedRecords(const OwnedRecords& other) : std::vector<Pointer>() {
        this->reserve(other.size());
        for (const auto& record : other) this->push_back(copyOf(*record));
    }
    OwnedRecords& operator=(const OwnedRecords& other) {
        OwnedRecords copy(other);
        this->swap(copy);
        return *this;
    }
    Pointer take(const T* record) {  // out of the list; null when it isn't in there
        const auto found =
            std::find_if(this->begin(), this->end(), [&](const auto& own) { return own.get() == record; });
        if (found == this->end()) return nullptr;
        Pointer taken = std::move(*found);
        this->erase(found);
        return taken;
    }
};

// Fields of this very record: a copy starts with their initial values, an assigned one keeps its own.
template <class Fields>
class NotCopied : public Fields {
public:
    NotCopied() = default;
    NotCopied(const NotCopied&) : Fields() {}
    NotCopied& operator=(const NotCopied&) { return *this; }
};
