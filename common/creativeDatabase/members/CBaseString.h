#pragma once

#include <memory>
#include <string>
#include <vector>

#include "RecordClass.h"

// A text, kept as written and evaluated at every read: "#name" gives a variable, "script:name" what a script
// function returns. The attribute isResource="yes" makes it the name of a file, resolved at every read.
class CBaseString {
public:
    CBaseString(CStrMemberContainer& record, const char* key, const MemberClass& type, const char* text = "",
                MemberFlags flags = Plain)
        : CBaseString(record, key, type, text, flags, valueType<CBaseString>) {}
    CBaseString(const CBaseString& other) { *this = other; }
    CBaseString& operator=(const CBaseString& other);

    const std::string& getString() const;  // valid until the next read or change
    const std::string& asWritten() const { return m_value ? m_value->text : *m_default; }
    void setString(std::string text);
    bool isResource() const { return m_value && m_value->isResource; }
    void setIsResource();

    // The attributes of the elements that the text was read from, one entry for each element that had any.
    void addAttributes(const Attributes& attributes);
    const std::vector<Attributes>& getParamsAttribute() const;
    const Attributes& getParamAttribute(size_t index) const;  // empty past the end

    bool atDefault() const { return !m_value || !m_value->isSet; }
    bool parseProperty(const MemberRow&, const std::string& text, const Attributes& attributes, std::string&);
    bool parseAttributeValue(const MemberRow&, const std::string& text, std::string&);
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;
    bool isEqual(const CBaseString& other) const { return getString() == other.getString(); }
    bool validate(const MemberClass&) const { return true; }
    void AddResourcesToList(FileList& files) const;
    std::string documentation(const MemberClass&) const;

protected:
    CBaseString(CStrMemberContainer& record, const char* key, const MemberClass& type, const char* text,
                MemberFlags flags, const ValueType& valueType)
        : m_default(*text ? &shared(text) : &empty) {
        RecordClass::declare(record, this, key, type, valueType, flags);
    }

private:
    struct Value {
        std::string text;
        std::string current;  // what the last read gave, for texts that are evaluated
        std::vector<Attributes> attributes;
        bool isSet = false, isPlain = true, isResource = false;
    };
    Value& value();
    std::string evaluated() const;
    static const std::string& shared(const char* literal);
    static const std::string empty;

    const std::string* m_default;  // most texts of a record are never set, and cost no more than this
    std::unique_ptr<Value> m_value;
};
