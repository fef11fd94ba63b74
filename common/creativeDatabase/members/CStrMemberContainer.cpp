/*
 * Carries out the generic work of a record by walking the rows of its RecordClass. A row knows
 * key, flags and value type of a member, and row.in() finds that member in a given record, so one
 * table serves every object of the class. Reading goes by key, the reference and the XML by their
 * own orders, and the contained records are written after the members.
 */
#include "CStrMemberContainer.h"

#include <tinyxml.h>

#include <memory>

#include "Journal.h"
#include "XmlText.h"

bool CStrMemberContainer::putVal(const std::string& key, const std::string& value,
                                 const std::string& parentName, std::string& error,
                                 const Attributes& attributes) {
    // A closed record skips the lookup and so fails with the same error as for an unknown key.
    const MemberRow* row = m_closed ? nullptr : recordClass().find(key);
    if (row) return row->value->parse(row->in(*this), *row, value, attributes, error);
    error = "Property <" + key + "> under <" + parentName +
            ">\nis not part of XML struct.\n The Value of this node is " + value;
    return false;
}

bool CStrMemberContainer::putAttributeVal(const std::string& key, const std::string& value,
                                          const std::string& parentName, std::string& error) {
    const MemberRow* row = m_closed ? nullptr : recordClass().find(key);
    if (row) return row->value->parseAttribute(row->in(*this), *row, value, error);
    error = "Attribute: " + key + " under <" + parentName +
            ">\nis not part of XML struct.\n The Value of this node is " + value;
    return false;
}

std::string CStrMemberContainer::toString(const RecordClass* common) const {
    // The defaults that authors get are those of a new record, whatever this one holds.
    const std::unique_ptr<CStrMemberContainer> fresh(createNew());
    std::string text;
    // The order is a list of indexes into members(), not of rows.
    for (const uint16_t i : recordClass().documenting()) {
        const MemberRow& row = recordClass().members()[i];
        if (common && common->find(row.key)) continue;
        text += std::string("<tr><td>") + row.key + "</td><td>";
        // Descriptions are plain text and get escaped; the cells below bring their own markup and
        // must not be.
        TiXmlBase::EncodeString(row.type->description, &text);
        text += "</td><td>" + row.value->cells(row.in(*fresh), *row.type) + "</td></tr>";
    }
    return text;
}

bool CStrMemberContainer::validate() const {
    // Members without Check are passed over, and the first one out of range ends the loop.
    for (const MemberRow& row : recordClass().members())
        if (row.flags & Check && !row.value->valid(row.in(*this), *row.type)) return false;
    return true;
}

void CStrMemberContainer::AddMembersToXml(TiXmlElement& element) const {
    for (const uint16_t i : recordClass().writing()) {
        const MemberRow& row = recordClass().members()[i];
        if (!row.value->atDefault(row.in(*this))) row.value->write(row.in(*this), row, element);
    }
    // With an inner name, each record gets an outer element of its own: two records give two outer
    // elements with one inner element each, not one that holds both.
    for (const PartRow& part : recordClass().parts())
        for (const CStrMemberContainer* record : part.recordsIn(*this))
            if (part.inner)
                record->addTo(addElement(element, part.element), part.inner);
            else
                record->addTo(element, part.element);
}

void CStrMemberContainer::addTo(TiXmlElement& parent, const char* name) const {
    // The test comes before the element is made, so a generated record leaves out itself and
    // everything below it.
    if (!m_generated) AddMembersToXml(addElement(parent, name));
}

void CStrMemberContainer::AddResourcesToList(FileList& files) const {
    for (const MemberRow& row : recordClass().members())
        if (row.flags & File) row.value->files(row.in(*this), files);
}

void CStrMemberContainer::assignShared(const CStrMemberContainer& other) {
    stage::log(5, "QZ", "%s takes over what it shares with %s", typeid(*this).name(), typeid(other).name());
    for (const MemberRow& row : recordClass().members()) {
        // The same key isn't enough: copy works on one value type, so a key that is a number here
        // and a text in the other record is left as it is.
        const MemberRow* theirs = other.recordClass().find(row.key);
        if (theirs && theirs->value == row.value) row.value->copy(row.in(*this), theirs->in(other));
    }
}
