#pragma once

#include <cstdint>
#include <limits>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Attributes.h"

class CBaseEnumData;
class CStrMemberContainer;
class FileList;
class TiXmlElement;
struct MemberRow;

// What is the same wherever a property is used: its meaning for authors, its range, its vocabulary. One
// constant for each property, declared beside the first record that uses it; its name is "C" and the key
// without its prefix:
//
//     inline constexpr MemberClass CZOrder{"The Z-Order of the object"};
//     inline constexpr MemberClass COpacity{"The object opacity level (0=transparent 255=solid)", 0, 255};
//     inline constexpr MemberClass CEffectType{"The effect", CEffectTypeEnumData};
struct MemberClass {
    static constexpr double unlimited = std::numeric_limits<double>::infinity();

    struct Range {
        double min = -unlimited, max = unlimited;
    };

    constexpr explicit MemberClass(const char* text, double least = -unlimited, double most = unlimited)
        : MemberClass(text, least, most, {least, most}) {}
    // For a value that may be beyond what makes sense.
    constexpr MemberClass(const char* text, double least, double most, Range sensible)
        : description(text), min(least), max(most), told(sensible) {}
    constexpr MemberClass(const char* text, double least, Range sensible)
        : MemberClass(text, least, unlimited, sensible) {}
    constexpr MemberClass(const char* text, const CBaseEnumData& vocabulary)
        : description(text), names(&vocabulary) {}

    const char* description;
    double min = -unlimited, max = unlimited;
    Range told = {};  // by the reference
    const CBaseEnumData* names = nullptr;
};

// How one record uses a property.
enum MemberFlags : uint8_t {
    Plain = 0,
    Check = 1,  // `validate` tests its range
    File = 2,   // names a file that the record needs (a list: each entry)
};
constexpr MemberFlags operator|(MemberFlags a, MemberFlags b) {
    return static_cast<MemberFlags>(uint8_t(a) | uint8_t(b));
}

// What can be done with a member without knowing its type.
struct ValueType {
    bool (*parse)(void*, const MemberRow&, const std::string& text, const Attributes&, std::string& error);
    bool (*parseAttribute)(void*, const MemberRow&, const std::string& text, std::string& error);
    void (*write)(const void*, const MemberRow&, TiXmlElement& parent);
    void (*copy)(void* to, const void* from);
    bool (*equal)(const void*, const void*);
    bool (*atDefault)(const void*);
    bool (*valid)(const void*, const MemberClass&);
    void (*files)(const void*, FileList&);
    std::string (*cells)(const void*,
                         const MemberClass&);  // type, range and value, as cells of the reference
};

template <class T>
inline constexpr ValueType valueType{
    [](void* m, const MemberRow& row, const std::string& text, const Attributes& attributes,
       std::string& error) { return static_cast<T*>(m)->parseProperty(row, text, attributes, error); },
    [](void* m, const MemberRow& row, const std::string& text, std::string& error) {
        return static_cast<T*>(m)->parseAttributeValue(row, text, error);
    },
    [](const void* m, const MemberRow& row, TiXmlElement& parent) {
        static_cast<const T*>(m)->AddMembersToXml(row, parent);
    },
    [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); },
    [](const void* a, const void* b) { return static_cast<const T*>(a)->isEqual(*static_cast<const T*>(b)); },
    [](const void* m) { return static_cast<const T*>(m)->atDefault(); },
    [](const void* m, const MemberClass& type) { return static_cast<const T*>(m)->validate(type); },
    [](const void* m, FileList& files) { static_cast<const T*>(m)->AddResourcesToList(files); },
    [](const void* m, const MemberClass& type) { return static_cast<const T*>(m)->documentation(type); },
};

// One member of a record class.
struct MemberRow {
    const char* key;
    const MemberClass* type;
    const ValueType* value;
    uint32_t offset;  // from the record to the member
    MemberFlags flags;

    void* in(CStrMemberContainer& record) const { return reinterpret_cast<char*>(&record) + offset; }
    const void* in(const CStrMemberContainer& record) const {
        return reinterpret_cast<const char*>(&record) + offset;
    }
};

// What can be done with a part of a record without knowing the class of the records in it.
struct PartType {
    CStrMemberContainer& (*add)(void* part);  // a new record; where there is room for one, instead of the old
    std::vector<const CStrMemberContainer*> (*records)(const void* part);
};

// One part of a record class: records of one class, each written as an element inside the record's element.
struct PartRow {
    const char* element;
    const char* inner;  // if not null, `element` is wrapped around the record's own one, which has this name
    const PartType* type;
    uint32_t offset;  // from the record to the part

    CStrMemberContainer& addTo(CStrMemberContainer& record) const {
        return type->add(reinterpret_cast<char*>(&record) + offset);
    }
    auto recordsIn(const CStrMemberContainer& record) const {
        return type->records(reinterpret_cast<const char*>(&record) + offset);
    }
};

// The members of one class of records, found by key. Built when the class is first asked about: one record is
// constructed for it, whose members declare themselves. A record itself carries nothing of this.
class RecordClass {
public:
    const MemberRow* find(std::string_view key) const;
    std::span<const MemberRow> members() const { return m_rows; }    // as declared, inherited ones first
    std::span<const uint16_t> writing() const { return m_writing; }  // their order in XML
    std::span<const uint16_t> documenting() const { return m_documenting; }  // their order in the reference
    std::span<const PartRow> parts() const { return m_parts; }               // as declared
    const PartRow* findPart(std::string_view element) const;

    // Slips in the declarations of all classes built so far: a key declared twice, an order that names a key
    // which isn't declared. The log tells each.
    static int slips() { return s_slips; }

    // Called by every member's constructor; does something only while a class is being built.
    static void declare(CStrMemberContainer& record, const void* member, const char* key,
                        const MemberClass& type, const ValueType& value, MemberFlags flags) {
        if (s_building) [[unlikely]]
            s_building->add(record, {key, &type, &value, 0, flags}, member);
    }
    static void declarePart(CStrMemberContainer& record, const void* part, const char* element,
                            const char* inner, const PartType& type) {
        if (s_building && &record == s_building->m_sample) [[unlikely]]
            s_building->m_parts.push_back({element, inner, &type, offsetIn(record, part)});
    }
    // Called by every record's constructor: the first one is the record that stands for the class.
    static void begin(CStrMemberContainer* record) {
        if (s_building && !s_building->m_sample) [[unlikely]]
            s_building->m_sample = record;
    }

    // `construct` makes one record and destroys it. The orders are keys separated by blanks; "..." stands for
    // the inherited members, which come first otherwise. Members that aren't named follow.
    RecordClass(void (*construct)(), const RecordClass* inherited, const char* writeOrder,
                const char* rowOrder);

private:
    void add(CStrMemberContainer& record, MemberRow row, const void* member);
    static uint32_t offsetIn(const CStrMemberContainer& record, const void* field) {
        return static_cast<uint32_t>(static_cast<const char*>(field) -
                                     reinterpret_cast<const char*>(&record));
    }
    std::vector<uint16_t> order(std::span<const uint16_t> inherited, const char* keys) const;

    static inline RecordClass* s_building = nullptr;  // engine thread only, like the records
    static inline int s_slips = 0;
    CStrMemberContainer* m_sample = nullptr;
    std::vector<MemberRow> m_rows;
    std::vector<PartRow> m_parts;
    std::vector<uint16_t> m_byKey, m_writing, m_documenting;
};
