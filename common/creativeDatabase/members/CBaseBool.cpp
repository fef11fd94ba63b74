#include "CBaseBool.h"

#include "XmlExpressionEvaluator.h"
#include "XmlText.h"

CBaseBool& CBaseBool::operator=(const CBaseBool& other) {
    if (this != &other)
        m_question = other.m_question ? std::make_unique<std::string>(*other.m_question) : nullptr;
    m_value = other.m_value;
    m_atDefault = other.m_atDefault;
    return *this;
}

bool CBaseBool::ask() const {
    if (XmlExpressionEvaluator::isScript(*m_question))
        return XmlExpressionEvaluator::evaluateBool(*m_question);
    const std::string value = XmlExpressionEvaluator::evaluateString(*m_question);
    return value == "YES" || value == "yes";
}

void CBaseBool::setBool(bool value) {
    m_question = nullptr;
    m_value = value;
    m_atDefault = false;
}

bool CBaseBool::setBool(const std::string& text) {
    if (text == "YES" || text == "yes") return setBool(true), true;
    if (text == "NO" || text == "no") return setBool(false), true;
    if (!XmlExpressionEvaluator::isVariableText(text) && !XmlExpressionEvaluator::isScript(text))
        return false;
    m_question = std::make_unique<std::string>(text);
    m_atDefault = false;
    return true;
}

bool CBaseBool::parse(const MemberRow& row, const std::string& text, const char* what, std::string& error) {
    if (setBool(text)) return true;
    error = std::string("Wrong value in ") + what + ": " + row.key + " value: " + text +
            "\n Posible values \"YES\" \"NO\"";
    return false;
}

void CBaseBool::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    addElement(parent, row.key, m_question && WritingSource::isOn() ? *m_question : getString());
}
