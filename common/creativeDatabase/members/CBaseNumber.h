#pragma once

#include <string>
#include <utility>

#include "Expression.h"
#include "RecordClass.h"

// What numbers have in common: a plain value, or an expression that is evaluated at every read.
template <class T>
class CBaseNumber {
public:
    CBaseNumber(CStrMemberContainer& record, const char* key, const MemberClass& type, T value,
                MemberFlags flags, const ValueType& valueType)
        : m_value(value) {
        RecordClass::declare(record, this, key, type, valueType, flags);
    }
    CBaseNumber(const CBaseNumber& other)
        : m_atDefault(other.m_atDefault), m_isExpression(other.m_isExpression) {
        if (m_isExpression)
            m_expression = new Expression(*other.m_expression);
        else
            m_value = other.m_value;
    }
    CBaseNumber& operator=(const CBaseNumber& other) {
        if (this != &other) {
            this->~CBaseNumber();
            new (this) CBaseNumber(other);
        }
        return *this;
    }
    ~CBaseNumber() {
        if (m_isExpression) delete m_expression;
    }

    bool atDefault() const { return m_atDefault; }
    bool isExpression() const { return m_isExpression; }
    std::string text() const;  // the expression as written, or the number

    // Used through the table of the record's class.
    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes&, std::string& error) {
        return parse(row, text, "property", error);
    }
    bool parseAttributeValue(const MemberRow& row, const std::string& text, std::string& error) {
        return parse(row, text, "attribute", error);
    }
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;
    bool isEqual(const CBaseNumber& other) const { return get() == other.get(); }
    bool validate(const MemberClass& type) const;
    void AddResourcesToList(FileList&) const {}
    std::string documentation(const MemberClass& type) const;

protected:
    T get() const { return m_isExpression ? evaluate() : m_value; }
    void set(T value) {
        if (m_isExpression) delete m_expression;
        m_isExpression = m_atDefault = false;
        m_value = value;
    }
    void set(const std::string& expression) {
        auto* fresh = new Expression(expression);
        if (m_isExpression) delete m_expression;
        m_isExpression = true;
        m_atDefault = false;
        m_expression = fresh;
    }
    void reset(T value) {  // as if nobody had set it
        set(value);
        m_atDefault = true;
    }

private:
    bool parse(const MemberRow& row, const std::string& text, const char* what, std::string& error);
    T evaluate() const;

    union {
        T m_value;
        Expression* m_expression;  // owned
    };
    bool m_atDefault = true, m_isExpression = false;
};

class CBaseInt : public CBaseNumber<int> {
public:
    CBaseInt(CStrMemberContainer& record, const char* key, const MemberClass& type, int value = 0,
             MemberFlags flags = Plain)
        : CBaseNumber(record, key, type, value, flags, valueType<CBaseInt>) {}
    int getInt() const { return get(); }
    void setInt(int value) { set(value); }
    void setInt(const std::string& expression) { set(expression); }
};

class CBaseFloat : public CBaseNumber<float> {
public:
    CBaseFloat(CStrMemberContainer& record, const char* key, const MemberClass& type, float value = 0,
               MemberFlags flags = Plain)
        : CBaseNumber(record, key, type, value, flags, valueType<CBaseFloat>) {}
    float getFloat() const { return get(); }
    void setFloat(float value) { set(value); }
    void setFloat(const std::string& expression) { set(expression); }
};
