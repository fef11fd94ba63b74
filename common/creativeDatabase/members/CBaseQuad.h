#pragma once

#include <array>
#include <string>

#include "RecordClass.h"

struct QZRect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const QZRect&) const = default;
};

// Each component is a percentage, 0 to 100.
struct QZColor4 {
    float r = 0, g = 0, b = 0, a = 0;
    bool operator==(const QZColor4&) const = default;
};

// What rectangles and colours have in common: four plain numbers, written as attributes.
template <class T>
class CBaseQuad {
public:
    CBaseQuad(CStrMemberContainer& record, const char* key, const MemberClass& type, T value,
              MemberFlags flags, const ValueType& valueType)
        : m_value(value) {
        RecordClass::declare(record, this, key, type, valueType, flags);
    }

    bool atDefault() const { return m_atDefault; }
    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes& attributes,
                       std::string& error);
    bool parseAttributeValue(const MemberRow& row, const std::string& text, std::string& error);
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;
    bool isEqual(const CBaseQuad& other) const { return m_value == other.m_value; }
    bool validate(const MemberClass&) const;
    void AddResourcesToList(FileList&) const {}
    std::string documentation(const MemberClass&) const;

protected:
    const T& get() const { return m_value; }
    void set(const T& value) {
        m_value = value;
        m_atDefault = false;
    }

private:
    std::array<float, 4> numbers() const;

    T m_value;
    bool m_atDefault = true;
};

class CBaseRect : public CBaseQuad<QZRect> {
public:
    CBaseRect(CStrMemberContainer& record, const char* key, const MemberClass& type, QZRect value = {},
              MemberFlags flags = Plain)
        : CBaseQuad(record, key, type, value, flags, valueType<CBaseRect>) {}
    const QZRect& getRect() const { return get(); }
    void setRect(const QZRect& value) { set(value); }
};

class CBaseColor : public CBaseQuad<QZColor4> {
public:
    CBaseColor(CStrMemberContainer& record, const char* key, const MemberClass& type, QZColor4 value = {},
               MemberFlags flags = Plain)
        : CBaseQuad(record, key, type, value, flags, valueType<CBaseColor>) {}
    const QZColor4& getColor() const { return get(); }
    void setColor(const QZColor4& value) { set(value); }
};
