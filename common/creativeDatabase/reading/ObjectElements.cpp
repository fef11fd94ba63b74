// The elements of objects and actions: their records are made by type.

#include <tinyxml.h>

#include <algorithm>
#include <optional>

#include "CxmlTransformator.h"
#include "DialogStructs.h"
#include "ObjectRegistry.h"
#include "QzLayer.h"
#include "StructFactories.h"

namespace {

// What may be without an image.
constexpr int imageless[]{
    // Compared in `readObject` with the type an object has after reading. The names are turned
    // into numbers here, so each must be spelled as in the enumeration.
    valueOf(CObjectsTypeEnumData, "particles"),
    valueOf(CObjectsTypeEnumData, "placementPuzzle"),
    valueOf(CObjectsTypeEnumData, "memorizeAndPlace"),
    valueOf(CObjectsTypeEnumData, "compoundSlider"),
    valueOf(CObjectsTypeEnumData, "compoundSelectionSlider"),
    valueOf(CObjectsTypeEnumData, "precreated"),
    valueOf(CObjectsTypeEnumData, "compoundDraggableSlider"),
    valueOf(CObjectsTypeEnumData, "compoundStickerBookDraggableSlider"),
    valueOf(CObjectsTypeEnumData, "paletteSliderObject"),
    valueOf(CObjectsTypeEnumData, "adsBlockingBanner"),
    valueOf(CObjectsTypeEnumData, "dressUpSliderObject"),
    valueOf(CObjectsTypeEnumData, "compoundCategorySlider"),
    valueOf(CObjectsTypeEnumData, "timer"),
    valueOf(CObjectsTypeEnumData, "cannon"),
    valueOf(CObjectsTypeEnumData, "takePictureTogether"),
    valueOf(CObjectsTypeEnumData, "animation"),
};

std::string quoted(const std::string& text) { return '"' + text + '"'; }

// By which authors find the object in which this element stands.
std::string imageOf(const TiXmlElement& element) {
    // The search starts with the element itself, so a "qzObject" answers its own image and an
    // action that of the nearest object around it. Without such an object the answer is empty, and
    // callers then word their message differently.
    const TiXmlNode* object = &element;
    while (object && object->ValueStr() != "qzObject") object = object->Parent();
    if (!object || !object->ToElement()) return "";
    // The child element wins over the attribute. An empty "qzImage" child gives "", even if the
    // attribute has a text.
    const TiXmlElement* image = object->FirstChildElement("qzImage");
    const char* text = image ? image->GetText() : object->ToElement()->Attribute("qzImage");
    return text ? text : "";
}

}  // namespace

// "qzType" as the first attribute, another non-empty one, or the child element if there are no attributes.
std::optional<std::string> CxmlTransformator::typeOf(const TiXmlElement& element) {
    std::string room;
    if (const TiXmlAttribute* first = element.FirstAttribute()) {
        const std::string* type = element.Attribute(std::string("qzType"));
        // An empty "qzType" counts only in first place. If it comes later, or isn't there, the
        // answer is none, and a "qzType" child isn't looked for because the element has
        // attributes.
        if (type && (!type->empty() || first->NameTStr() == "qzType")) return *type;
    } else if (const TiXmlElement* child = element.FirstChildElement("qzType")) {
        return textOf(*child, room);
    }
    return {};
}

// Tells whether a "qzType" read later differs from the type its record was made with. The place
// decides the cast, so it must fit the record: objects on one side, actions on the other, and any
// other place answers false before a cast.
bool CxmlTransformator::changesType(const std::string& key, const std::string& text, Parent parent) {
    if (!(parent.place & (Object | Action)) || std::string_view(key) != "qzType") return false;
    const CBaseEnum& type = parent.place == Object ? static_cast<QzObject&>(parent.record).type
                                                   : static_cast<QzActionStructBase&>(parent.record).type;
    return text != type.getStringValue();
}

bool CxmlTransformator::readObject(const TiXmlElement& element, Parent parent) {
    auto type = typeOf(element);
    // Attributes without a usable type are an error, while an object with neither attributes nor a
    // "qzType" child becomes a regularSprite.
    if (!type && element.FirstAttribute())
        return fail(
            "qzType must be the first attribute in qzObject - in object with qzImage - " + imageOf(element),
            element);
    if (!type) type = "regularSprite";

    auto made = CCreativeStructObjectsFactory::instance().create(CObjectsTypeEnumData.resolve(*type));
    if (!made) return fail("Can't create object from type - " + quoted(*type), element);
    // The reference is taken before `made` is moved. Moving hands over the pointer and leaves the
    // object where it is, so `object` can be used to the end.
    QzObject& object = *made;
    object.m_isAuthors = true;
    if (parent.place == Layer) {
        static_cast<QzLayer&>(parent.record).add(std::move(made));
    } else {
        auto& owner = static_cast<QzObject&>(parent.record);
        // A child takes the layer of its owner, and gets it before its own content is read, so
        // that children further down can take it in turn.
        object.setLayer(owner.m_pLayer.get());
        // A label's child is reported but still read, so mistakes inside it are reported, too. It
        // isn't added to the label, and `made` keeps it until the return.
        if (owner.type.getEnum() == valueOf(CObjectsTypeEnumData, "lable"))
            tell("Labels (objects with qzType lable) can not have children.", element);
        else
            owner.m_children.push_back(std::move(made));
    }

    if (!read(element, {object, Object})) return false;
    object.close();
    // Checked last, since the image may come from an attribute or any child. The type is that of
    // the finished record, and an object that fails here has already been added to its parent.
    return object.image.getStringListSize() ||
           std::find(std::begin(imageless), std::end(imageless), object.type.getEnum()) !=
               std::end(imageless) ||
           fail("Object without qzImage is forbidden !!!!", element);
}

bool CxmlTransformator::readObjects(const TiXmlElement& element, Parent parent) {
    // In a panel the element is read like any other content. Elsewhere each child element is taken
    // for an object, whatever its tag, and the first failure ends the list.
    if (parent.place == Panel) return read(element, parent);
    for (const TiXmlElement* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
        if (!readObject(*child, parent)) return false;
    return true;
}

bool CxmlTransformator::readTag(const TiXmlElement& element, Parent parent) {
    std::string room;
    ObjectRegistry::tag(textOf(element, room), static_cast<QzObject&>(parent.record));
    return true;
}

bool CxmlTransformator::readActionsGroup(const TiXmlElement& element, Parent parent) {
    auto& groups = static_cast<QzObject&>(parent.record).m_actionGroups;
    // The group joins the object before it is read, so after a failure it remains there,
    // unfinished and not closed.
    QzActionsGroup& group = *groups.emplace_back(std::make_unique<QzActionsGroup>());
    if (!read(element, {group, Group})) return false;
    // With a name and no trigger, it waits to be called by its name.
    if (!group.name.atDefault() && group.trigger.atDefault())
        group.trigger.setFlags(valueOf(CTriggerFlagsData, "doNothing"));
    group.close();
    return true;
}

bool CxmlTransformator::readOperator(const TiXmlElement& element, Parent parent) {
    // The record's class decides whether an operator may stand here. A group takes just one, so a
    // second is refused before it could replace the first.
    const PartRow* part = parent.record.recordClass().findPart("qzOperator");
    if (!part) return fail("qzOperator under invalid action parent", element);
    if (parent.place == Group && static_cast<QzActionsGroup&>(parent.record).condition)
        return fail("Error : qzOperator already exists for actiongroup", element);
    return readPart(element, parent.record, *part);
}

bool CxmlTransformator::readAction(const TiXmlElement& element, Parent parent) {
    // Directly in a group, an action is a sequence of its own.
    if (parent.place == Group) {
        // Two actions written directly in a group thus give two sequences with one action each.
        // The inner call has the place Sequence and so passes this branch. An empty action element
        // leaves an empty sequence.
        auto& sequences = static_cast<QzActionsGroup&>(parent.record).sequences;
        QzSequenceGroup& sequence = *sequences.emplace_back(std::make_unique<QzSequenceGroup>());
        if (!readAction(element, {sequence, Sequence})) return false;
        sequence.close();
        return true;
    }
    auto& sequence = static_cast<QzSequenceGroup&>(parent.record);
    const bool hasAttributes = element.FirstAttribute();
    // An element with neither attributes nor content is skipped without an error.
    if (!hasAttributes && !element.FirstChild()) return true;

    const auto type = typeOf(element);
    // Has to come before the check for a missing type, because such a call has none.
    if (!type || type->empty())  // calls of functions were written as actions once
        if (const TiXmlElement* call = element.FirstChildElement("qzCall"))
            return readCall(element, sequence, call->GetText() ? call->GetText() : "");
    if (!type) {
        const std::string image = imageOf(element);
        if (hasAttributes)
            return fail("qzType must be the first attribute in qzAction - in object with qzImage - " + image,
                        element);
        return fail(
            image.empty() ? "qzType not found!!!" : "qzType not found - in object with qzImage - " + image,
            element);
    }

    const int id = CActionTypeEnumData.resolve(*type);
    auto action = CCreativeStructActionsFactory::instance().create(id);
    // An unknown type doesn't stop the reading: a message action takes its place in the sequence,
    // and the element's content is skipped. The message isn't made by the factory, so its type is
    // set by hand.
    if (!action) {
        // Whoever plays the group hears of it, too.
        tell("Can't create action from type - " + quoted(*type), element);
        auto message = std::make_unique<QzActionStructErrorMessage>();
        message->type.setEnum(valueOf(CActionTypeEnumData, "showErrorMessage"));
        message->messageText.setString("Action " + *type + " is unkown");
        message->messageHeader.setString("Unkown action");
        sequence.actions.push_back(std::move(message));
        return true;
    }
    QzActionStructBase& made = *sequence.actions.emplace_back(std::move(action));
    // The flag holds for this one action. The result is kept in `done`, so that the flag is
    // cleared after a failure as well.
    m_asWritten = id == valueOf(CActionTypeEnumData, "runqzFunction");
    const bool done = read(element, {made, Action});
    m_asWritten = false;
    return done;
}

// Follows the same order as actions do: with attributes, the first must be "qzCall"; without them,
// a child of that name is needed; an empty element is skipped.
bool CxmlTransformator::readFunctionCall(const TiXmlElement& element, Parent parent) {
    auto& sequence = static_cast<QzSequenceGroup&>(parent.record);
    std::string room;
    if (const TiXmlAttribute* first = element.FirstAttribute()) {
        if (first->NameTStr() == "qzCall") return readCall(element, sequence, first->ValueStr());
        return fail("qzCall must be the first attribute in qzFunctionCall - in object with qzImage - " +
                        imageOf(element),
                    element);
    }
    if (!element.FirstChild()) return true;
    if (const TiXmlElement* call = element.FirstChildElement("qzCall"))
        return readCall(element, sequence, textOf(*call, room));
    const std::string image = imageOf(element);
    return fail(
        image.empty() ? "qzCall not found!!!" : "qzCall not found - in object with qzImage - " + image,
        element);
}

// `call` is the id of an object, a point, and the name of its function.
bool CxmlTransformator::readCall(const TiXmlElement& element, QzSequenceGroup& sequence,
                                 const std::string& call) {
    const size_t point = call.find('.');
    // The name is passed with its point: "lamp.blink" asks the factory for ".blink". The first
    // point counts, and a call without one fails like an unknown function.
    auto action = point == call.npos ? nullptr : CDynamicSturctFactory::instance().create(call.substr(point));
    if (!action) return fail("Can't create function call from type - " + quoted(call), element);
    QzActionStructBase& made = *sequence.actions.emplace_back(std::move(action));
    // The whole element is read into the new action, in the same way as an action made by type.
    return read(element, {made, Action});
}
