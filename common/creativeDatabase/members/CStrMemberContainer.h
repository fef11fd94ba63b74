#pragma once

#include <concepts>
#include <string>
#include <typeinfo>

#include "RecordClass.h"
#include "Weak.h"

// Base of every record read from the content XML: book, scene, layer, object, action group, the parameters of
// an action. A record's properties are its member fields; each says in one line beside the field which key it
// has, what it means, its default and what else the record does with it. Reading, copying, writing back,
// checking, the reference and the list of files follow from that line.
//
//     struct QzActionStructOpacity : Declared<QzActionStructOpacity, QzActionStructBase> {
//         CBaseInt opacity{*this, "qzOpacity", COpacity, 0, Check};
//     };
//
// The records that it consists of are fields, too, with the name of their element (OwnedRecords.h):
//
//     OwnedRecords<QzSequenceGroup> sequences{*this, "qzSequenceGroup"};
//
// A field is named as its key without the prefix. Beside its fields a record may state
//
//     static constexpr const char* writeOrder = "qzB qzA";      // order in XML, when not that of the fields
//     static constexpr const char* rowOrder = "qzB qzA ...";    // order in the reference, likewise
//
// and override any of the virtual functions below for what doesn't follow from the fields.
class CStrMemberContainer : public stage::Watched {
public:
    CStrMemberContainer() { RecordClass::begin(this); }
    // A copy can be filled by key again.
    CStrMemberContainer(const CStrMemberContainer& other) : Watched(), m_generated(other.m_generated) {}
    CStrMemberContainer& operator=(const CStrMemberContainer& other) {
        m_generated = other.m_generated;
        return *this;
    }
    virtual ~CStrMemberContainer() = default;

    virtual const RecordClass& recordClass() const = 0;

    // Sets the member with this key from the text and attributes of an element, or from an attribute of the
    // record's own element. False, and the reason in `error`, when there is no such member or it refuses.
    bool putVal(const std::string& key, const std::string& value, const std::string& parentName,
                std::string& error, const Attributes& attributes = {});
    bool putAttributeVal(const std::string& key, const std::string& value, const std::string& parentName,
                         std::string& error);
    // Once a record is read, no key is known any more.
    void close() { m_closed = true; }
    bool closed() const { return m_closed; }

    // Made by a load-time pass, not by an author: not saved with the book, made anew when it is loaded.
    bool isGenerated() const { return m_generated; }
    void setGenerated(bool generated) { m_generated = generated; }

    virtual std::string getType() const { return ""; }
    virtual std::string getChildren() const { return ""; }  // rows of the reference for child elements
    // Rows of the reference, one for each member; without those that `common` has, too.
    std::string toString(const RecordClass* common = nullptr) const;
    virtual bool validate() const;                              // the members marked Check are in their range
    virtual void AddMembersToXml(TiXmlElement& element) const;  // what isn't at its default, then its parts
    void addTo(TiXmlElement& parent, const char* name) const;   // as an element of its own, if not generated
    virtual void AddResourcesToList(FileList& files) const;     // the members marked File

    // From a record of the same class everything is taken, from another class what both share.
    virtual void assign(const CStrMemberContainer& other) = 0;
    virtual CStrMemberContainer* createNew() const = 0;
    virtual CStrMemberContainer* createCopy() const = 0;

protected:
    void assignShared(const CStrMemberContainer& other);

private:
    bool m_closed = false, m_generated = false;
};

// Makes T a record class on top of Base.
template <class T, class Base = CStrMemberContainer>
class Declared : public Base {
public:
    using Base::Base;
    using DeclaredAs = T;

    const RecordClass& recordClass() const override { return ownClass(); }
    static const RecordClass& ownClass();

    void assign(const CStrMemberContainer& other) override {
        if (typeid(other) == typeid(T) && typeid(*this) == typeid(T))
            static_cast<T&>(*this) = static_cast<const T&>(other);
        else
            this->assignShared(other);
    }
    CStrMemberContainer* createNew() const override { return new T; }
    CStrMemberContainer* createCopy() const override { return new T(static_cast<const T&>(*this)); }
};

template <class T, class Base>
const RecordClass& Declared<T, Base>::ownClass() {
    // Orders are inherited as static members; only those that T itself states are its own.
    static const RecordClass recordClass = [] {
        const RecordClass* inherited = nullptr;
        const char *writeOrder = "", *rowOrder = "";
        if constexpr (requires { typename Base::DeclaredAs; })
            if constexpr (!std::is_abstract_v<Base>) inherited = &Base::ownClass();
        if constexpr (requires { T::writeOrder; }) {
            writeOrder = T::writeOrder;
            if constexpr (requires { Base::writeOrder; })
                if (&T::writeOrder == &Base::writeOrder) writeOrder = "";
        }
        if constexpr (requires { T::rowOrder; }) {
            rowOrder = T::rowOrder;
            if constexpr (requires { Base::rowOrder; })
                if (&T::rowOrder == &Base::rowOrder) rowOrder = "";
        }
        return RecordClass([] { T record; }, inherited, writeOrder, rowOrder);
    }();
    return recordClass;
}
