#include "CBaseStringList.h"

#include <algorithm>
#include <span>

#include "CMService.h"
#include "FileList.h"
#include "XmlExpressionEvaluator.h"
#include "XmlText.h"

CBaseStringList& CBaseStringList::operator=(const CBaseStringList& other) {
    if (this != &other) m_list = other.m_list ? std::make_unique<List>(*other.m_list) : nullptr;
    return *this;
}

CBaseStringList::List& CBaseStringList::list() {
    if (!m_list) m_list = std::make_unique<List>();
    return *m_list;
}

std::string CBaseStringList::read(const Item& item) {
    std::string text = XmlExpressionEvaluator::evaluateString(item.text);
    return item.isResource ? WUX::CMService::lookForFile(text) : text;
}

std::vector<std::string> CBaseStringList::getStringList() const {
    std::vector<std::string> texts;
    if (m_list)
        for (const Item& item : m_list->items) texts.push_back(read(item));
    return texts;
}

std::string CBaseStringList::getStringSafely(size_t index) const {
    return index < getStringListSize() ? read(m_list->items[index]) : std::string();
}

const std::string& CBaseStringList::asWritten(size_t index) const {
    static const std::string none;
    return index < getStringListSize() ? m_list->items[index].text : none;
}

void CBaseStringList::add(const std::string& text, const Attributes& attributes) {
    if (attributes["isResource"] == "yes") setIsResource();
    list().items.push_back({text, attributes, m_list->isResource});
    m_list->isSet = true;
}

void CBaseStringList::addString(const std::string& item) { list().items.push_back({item, {}}); }

void CBaseStringList::addStringToStart(const std::string& item) {
    list().items.insert(list().items.begin(), {item, {}});
}

void CBaseStringList::clearStringList() {
    if (m_list) m_list->items.clear();
}

bool CBaseStringList::beginsWith(const CBaseStringList& other) const {
    const size_t size = other.getStringListSize();
    return size > 0 && size <= getStringListSize() &&
           std::ranges::equal(other.m_list->items, std::span(m_list->items).first(size),
                              [](const Item& a, const Item& b) {  // colours are nothing but attributes
                                  return a.text == b.text &&
                                         (!a.text.empty() || a.attributes == b.attributes);
                              });
}

void CBaseStringList::setIsResource() { list().isResource = true; }

const Attributes& CBaseStringList::getParamAttribute(size_t index) const {
    static const Attributes none;
    return index < getStringListSize() ? m_list->items[index].attributes : none;
}

void CBaseStringList::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    for (const Item& item : m_list->items) {
        Attributes attributes = item.attributes;
        if (item.isResource && !attributes.has("isResource")) attributes.add("isResource", "yes");
        addElement(parent, row.key, item.text, attributes);
    }
}

void CBaseStringList::AddResourcesToList(FileList& files) const {
    for (const std::string& file : getStringList()) files.add(file);
}
