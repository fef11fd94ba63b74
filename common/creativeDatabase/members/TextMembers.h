#pragma once

#include "CBaseNumber.h"
#include "CBaseString.h"
#include "CBaseStringList.h"
#include "FileList.h"

// Texts and lists with a rule of their own, used by many records.

// A web address: "http://" becomes "https://" as it is set.
class CUrl : public CBaseString {
public:
    CUrl(CStrMemberContainer& record, const char* key, const MemberClass& type, const char* text = "",
         MemberFlags flags = Plain)
        : CBaseString(record, key, type, text, flags, valueType<CUrl>) {}
    static std::string upgraded(const std::string& address);
    void setString(const std::string& text) { CBaseString::setString(upgraded(text)); }
    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes& attributes,
                       std::string& error) {
        return CBaseString::parseProperty(row, upgraded(text), attributes, error);
    }
    bool parseAttributeValue(const MemberRow& row, const std::string& text, std::string& error) {
        return CBaseString::parseAttributeValue(row, upgraded(text), error);
    }
};

// Named values, written as the attributes of the element; variables and script calls in them are evaluated.
class CProperties : public CBaseString {
public:
    CProperties(CStrMemberContainer& record, const char* key, const MemberClass& type, const char* text = "",
                MemberFlags flags = Plain)
        : CBaseString(record, key, type, text, flags, valueType<CProperties>) {}
    Attributes getParamAttribute(size_t index) const;
};

// Parameters of a script method in one text. Authors are told when it is over its limit; it is kept anyway.
class CDataParameters : public CBaseString {
public:
    CDataParameters(CStrMemberContainer& record, const char* key, const MemberClass& type,
                    const char* text = "", MemberFlags flags = Plain)
        : CBaseString(record, key, type, text, flags, valueType<CDataParameters>) {}
    bool parseProperty(const MemberRow& row, const std::string& text, const Attributes& attributes,
                       std::string& error);
};

// A picture whose element may also say how large it is shown and which page it leads to.
class CSingleImage : public CBaseString {
public:
    struct Placement {
        float scaleX = 1, scaleY = 1;
        int moveToScene = 0;
    };
    CSingleImage(CStrMemberContainer& record, const char* key, const MemberClass& type, const char* text = "",
                 MemberFlags flags = Plain)
        : CBaseString(record, key, type, text, flags, valueType<CSingleImage>) {}
    Placement getAttributes() const;
};

// A list whose items may be locked: until the level `getAttributeUnlockLevel` is reached they show their lock
// image. Scripts find an item by its image id.
class CMultipleItem : public CBaseStringList {
public:
    CMultipleItem(CStrMemberContainer& record, const char* key, const MemberClass& type,
                  MemberFlags flags = Plain)
        : CBaseStringList(record, key, type, flags, valueType<CMultipleItem>) {}
    const std::string& getAttributeLockImage(size_t index) const {
        return getAttribute(index, "qzLockImage");
    }
    const std::string& getAttributeUnlockLevel(size_t index) const {
        return getAttribute(index, "qzUnlockLevel");
    }
    const std::string& getAttributeImageId(size_t index) const { return getAttribute(index, "qzImageId"); }
};

// A list of images of which only the first one is ever shown.
class CFirstImage : public CBaseStringList {
public:
    CFirstImage(CStrMemberContainer& record, const char* key, const MemberClass& type,
                MemberFlags flags = Plain)
        : CBaseStringList(record, key, type, flags, valueType<CFirstImage>) {}
    void AddResourcesToList(FileList& files) const { files.add(getStringSafely(0)); }
};
