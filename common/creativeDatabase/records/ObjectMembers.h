#pragma once

#include "CBaseNumber.h"
#include "CBaseString.h"

class QzObject;

// The id of an object: evaluated once, when it is set, and filed at once, so that the object is found by it.
// Copying an object copies its id, but only the original is filed.
class CObjId : public CBaseString {
public:
    CObjId(CStrMemberContainer& object, const char* key, const MemberClass& type, const char* text)
        : CBaseString(object, key, type, text, Plain, valueType<CObjId>) {}

    void setString(const std::string& text);  // a second id is reported, and both find the object
    bool parseProperty(const MemberRow&, const std::string& text, const Attributes&, std::string&) {
        setString(text);
        return true;
    }
    bool parseAttributeValue(const MemberRow&, const std::string& text, std::string&) {
        setString(text);
        return true;
    }
};

// Which image of an object shows. Actions change it while the page is open; `restore` goes back to what
// content said, so that an expression counts afresh.
class CActiveImageIndex : public CBaseNumber<int> {
public:
    CActiveImageIndex(CStrMemberContainer& object, const char* key, const MemberClass& type, int value = 0)
        : CBaseNumber(object, key, type, value, Plain, valueType<CActiveImageIndex>), m_written(*this) {}

    int getInt() const { return get(); }
    void setInt(int value) { set(value); }
    void restore() {
        if (!m_written.atDefault()) CBaseNumber::operator=(m_written);
    }
    void forget() { reset(0); }
    void startOver() {
        forget();
        restore();
    }

    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes& attributes,
                       std::string& error) {
        return CBaseNumber::parseProperty(row, text, attributes, error) && keep();
    }
    bool parseAttributeValue(const MemberRow& row, const std::string& text, std::string& error) {
        return CBaseNumber::parseAttributeValue(row, text, error) && keep();
    }

private:
    bool keep() {
        m_written = *this;
        return true;
    }
    CBaseNumber<int> m_written;
};
