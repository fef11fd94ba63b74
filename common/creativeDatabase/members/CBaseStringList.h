#pragma once

#include <memory>
#include <string>
#include <vector>

#include "RecordClass.h"

// A list of texts, written as the same element repeated. Each item keeps its text as written, and the
// attributes of its element; both are evaluated or resolved when they are read.
class CBaseStringList {
public:
    CBaseStringList(CStrMemberContainer& record, const char* key, const MemberClass& type,
                    MemberFlags flags = Plain)
        : CBaseStringList(record, key, type, flags, valueType<CBaseStringList>) {}
    CBaseStringList(const CBaseStringList& other) { *this = other; }
    CBaseStringList& operator=(const CBaseStringList& other);

    size_t getStringListSize() const { return m_list ? m_list->items.size() : 0; }
    std::vector<std::string> getStringList() const;
    std::string getStringSafely(size_t index) const;  // "" outside the list
    const std::string& asWritten(size_t index) const;

    void setStringList(const std::string& item) { add(item, {}); }  // appends one item
    void addString(const std::string& item);         // appends; what was never read or set stays unwritten
    void addStringToStart(const std::string& item);  // likewise
    void clearStringList();
    bool beginsWith(const CBaseStringList& other) const;  // which isn't empty
    void setIsResource();                                 // the items added from now on are files

    // The attributes of an item's element; empty for an item without any, and outside the list.
    const Attributes& getParamAttribute(size_t index) const;
    const std::string& getAttribute(size_t index, const char* name) const {
        return getParamAttribute(index)[name];
    }

    bool atDefault() const { return !m_list || !m_list->isSet; }
    bool parseProperty(const MemberRow&, const std::string& text, const Attributes& attributes,
                       std::string&) {
        add(text, attributes);
        return true;
    }
    bool parseAttributeValue(const MemberRow&, const std::string& text, std::string&) {
        add(text, {});
        return true;
    }
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;
    bool isEqual(const CBaseStringList& other) const { return getStringList() == other.getStringList(); }
    bool validate(const MemberClass&) const { return true; }
    void AddResourcesToList(FileList& files) const;
    std::string documentation(const MemberClass&) const { return "STRING LIST</td><td></td><td>"; }

protected:
    CBaseStringList(CStrMemberContainer& record, const char* key, const MemberClass& type, MemberFlags flags,
                    const ValueType& valueType) {
        RecordClass::declare(record, this, key, type, valueType, flags);
    }

private:
    struct Item {
        std::string text;
        Attributes attributes;
        bool isResource = false;
    };
    struct List {
        std::vector<Item> items;
        bool isSet = false, isResource = false;
    };
    List& list();
    void add(const std::string& text, const Attributes& attributes);
    static std::string read(const Item& item);

    std::unique_ptr<List> m_list;
};
