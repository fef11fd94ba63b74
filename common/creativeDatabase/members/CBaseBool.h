#pragma once

#include <memory>
#include <string>

#include "RecordClass.h"

// YES or NO, or a variable ("#name") or script call that is asked at every read. A variable counts as true
// only when it holds "YES" or "yes".
class CBaseBool {
public:
    CBaseBool(CStrMemberContainer& record, const char* key, const MemberClass& type, bool value = false,
              MemberFlags flags = Plain)
        : m_value(value) {
        RecordClass::declare(record, this, key, type, valueType<CBaseBool>, flags);
    }
    CBaseBool(const CBaseBool& other) { *this = other; }
    CBaseBool& operator=(const CBaseBool& other);

    bool getBool() const { return m_question ? ask() : m_value; }
    std::string getString() const { return getBool() ? "YES" : "NO"; }
    void setBool(bool value);
    bool setBool(const std::string& text);  // false, and nothing changed, for a text that is no bool
    void setBool(const char*) = delete;     // would be taken for a truth value

    bool atDefault() const { return m_atDefault; }
    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes&, std::string& error) {
        return parse(row, text, "property", error);
    }
    bool parseAttributeValue(const MemberRow& row, const std::string& text, std::string& error) {
        return parse(row, text, "attribute", error);
    }
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;
    bool isEqual(const CBaseBool& other) const { return getBool() == other.getBool(); }
    bool validate(const MemberClass&) const { return true; }
    void AddResourcesToList(FileList&) const {}
    std::string documentation(const MemberClass&) const {
        return "BOOL</td><td>YES/NO</td><td>" + getString();
    }

private:
    bool parse(const MemberRow& row, const std::string& text, const char* what, std::string& error);
    bool ask() const;

    std::unique_ptr<std::string> m_question;
    bool m_value = false, m_atDefault = true;
};
