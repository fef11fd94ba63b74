#pragma once

#include <string>

#include "NameTable.h"
#include "RecordClass.h"

// What words of a closed vocabulary have in common, one of them or several: they are held as a number.
template <class Table>
class CBaseWord {
public:
    CBaseWord(CStrMemberContainer& record, const char* key, const MemberClass& type, int value,
              MemberFlags flags, const ValueType& valueType)
        : m_names(static_cast<const Table*>(type.names)), m_value(value) {
        RecordClass::declare(record, this, key, type, valueType, flags);
    }
    auto getStringValue() const { return m_names->getString(m_value); }  // "" for a value without a name

    bool atDefault() const { return m_atDefault; }
    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes&, std::string& error) {
        return parse(row, text, "property", error);
    }
    bool parseAttributeValue(const MemberRow& row, const std::string& text, std::string& error) {
        return parse(row, text, "attribute", error);
    }
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;
    bool isEqual(const CBaseWord& other) const { return m_value == other.m_value; }
    bool validate(const MemberClass&) const { return true; }
    void AddResourcesToList(FileList&) const {}
    std::string documentation(const MemberClass&) const;

protected:
    int get() const { return m_value; }
    void set(int value) {
        m_value = value;
        m_atDefault = false;
    }
    bool set(const std::string& text);  // false for an unknown word, which leaves no value

private:
    bool parse(const MemberRow& row, const std::string& text, const char* what, std::string& error);

    const Table* m_names;
    int m_value;
    bool m_atDefault = true;
};

// One word; −1 after an unknown one.
class CBaseEnum : public CBaseWord<CBaseEnumData> {
public:
    CBaseEnum(CStrMemberContainer& record, const char* key, const MemberClass& type, int value = -1,
              MemberFlags flags = Plain)
        : CBaseWord(record, key, type, value, flags, valueType<CBaseEnum>) {}
    int getEnum() const { return get(); }
    void setEnum(int value) { set(value); }
    bool setEnum(const std::string& name) { return set(name); }
};

// A set of flags, written as names joined with "+"; none after an unknown one.
class CBaseFlags : public CBaseWord<CBaseFlagsData> {
public:
    CBaseFlags(CStrMemberContainer& record, const char* key, const MemberClass& type, int flags = 0,
               MemberFlags memberFlags = Plain)
        : CBaseWord(record, key, type, flags, memberFlags, valueType<CBaseFlags>) {}
    int getFlags() const { return get(); }
    void setFlags(int flags) { set(flags); }
    bool setFlags(const std::string& names) { return set(names); }
};
