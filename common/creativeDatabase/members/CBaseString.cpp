#include "CBaseString.h"

#include <unordered_map>

#include "CMService.h"
#include "FileList.h"
#include "XmlExpressionEvaluator.h"
#include "XmlText.h"

const std::string CBaseString::empty;

const std::string& CBaseString::shared(const char* literal) {
    static std::unordered_map<const char*, std::string> texts;
    const auto found = texts.find(literal);
    return found != texts.end() ? found->second : texts.emplace(literal, literal).first->second;
}

CBaseString& CBaseString::operator=(const CBaseString& other) {
    m_default = other.m_default;
    if (this != &other) m_value = other.m_value ? std::make_unique<Value>(*other.m_value) : nullptr;
    return *this;
}

CBaseString::Value& CBaseString::value() {
    if (!m_value) m_value = std::make_unique<Value>(Value{*m_default, {}, {}});
    return *m_value;
}

const std::string& CBaseString::getString() const {
    if (!m_value) return *m_default;
    if (m_value->isPlain && !m_value->isResource) return m_value->text;
    std::string text = evaluated();
    if (m_value->isResource) text = WUX::CMService::lookForFile(text);
    return m_value->current = std::move(text);
}

std::string CBaseString::evaluated() const {
    return m_value->isPlain ? m_value->text : XmlExpressionEvaluator::evaluateString(m_value->text);
}

void CBaseString::setString(std::string text) {
    Value& v = value();
    v.isPlain = !XmlExpressionEvaluator::isVariableText(text) && !XmlExpressionEvaluator::isScript(text);
    v.text = std::move(text);
    v.isSet = true;
}

void CBaseString::setIsResource() { value().isResource = true; }

void CBaseString::addAttributes(const Attributes& attributes) {
    value().attributes.push_back(attributes);
    if (attributes["isResource"] == "yes") setIsResource();
}

const std::vector<Attributes>& CBaseString::getParamsAttribute() const {
    static const std::vector<Attributes> none;
    return m_value ? m_value->attributes : none;
}

const Attributes& CBaseString::getParamAttribute(size_t index) const {
    static const Attributes none;
    return index < getParamsAttribute().size() ? getParamsAttribute()[index] : none;
}

bool CBaseString::parseProperty(const MemberRow&, const std::string& text, const Attributes& attributes,
                                std::string&) {
    if (!attributes.empty()) addAttributes(attributes);
    setString(text);
    return true;
}

bool CBaseString::parseAttributeValue(const MemberRow&, const std::string& text, std::string&) {
    setString(text);
    return true;
}

void CBaseString::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    // A file keeps its name, not the path it has on this device.
    const std::string text = WritingSource::isOn() ? asWritten() : evaluated();
    if (m_value->attributes.empty()) addElement(parent, row.key, text);
    for (const Attributes& attributes : m_value->attributes) addElement(parent, row.key, text, attributes);
}

void CBaseString::AddResourcesToList(FileList& files) const {
    if (!atDefault()) files.add(getString());
}

std::string CBaseString::documentation(const MemberClass&) const {
    return "STRING</td><td></td><td>" + asWritten();
}
