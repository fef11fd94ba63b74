/*
 * Sets an object's id and files the object in the registry, finding the object from the address of
 * the id itself.
 */
#include "ObjectMembers.h"

#include "AuthorMessage.h"
#include "ObjectRegistry.h"
#include "QzObject.h"
#include "XmlExpressionEvaluator.h"
#include "XmlText.h"

void CObjId::setString(const std::string& text) {
    if (!atDefault())
        authorMessage("qzId should be unique, was: " + getString() + " changed to: " + text +
                          " Please check if qzId was define twice for same object",
                      "Error");
    // Must come before the filing, as the registry reads the id back from the object.
    CBaseString::setString(WritingSource::isOn() ? text : XmlExpressionEvaluator::evaluateString(text));

    // The member stands at the same place in every object.
    static const uint32_t offset = QzObject::ownClass().find("qzId")->offset;
    // Steps back from the member to the record around it, so a CObjId may only stand as the "qzId"
    // member of a QzObject.
    auto* record = reinterpret_cast<CStrMemberContainer*>(reinterpret_cast<char*>(this) - offset);
    ObjectRegistry::add(static_cast<QzObject&>(*record));
}
