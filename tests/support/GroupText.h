#pragma once

#include <tinyxml.h>

#include "Numbers.h"
#include "QzObject.h"

inline std::string valuesText(const TiXmlElement& element) {  // all but the type
    std::string text;
    for (const TiXmlElement* e = element.FirstChildElement(); e; e = e->NextSiblingElement()) {
        if (e->ValueStr() == "qzType") continue;
        if (e->GetText()) text += std::string(" ") + e->GetText();
        for (const TiXmlAttribute* a = e->FirstAttribute(); a; a = a->Next())
            text += std::string(" ") + a->Value();
        text += valuesText(*e);
    }
    return text;
}

// What groups do, as one reads it: "onTouchesBegan: playSound boing.mp3 + rotate 0.2 -10, rotate 0.2 20".
// Actions tell what isn't at its default, in the order of the XML; "+" joins those that play together.
inline std::string groupText(const QzActionsGroup& group) {
    std::string text = group.trigger.getStringValue();
    if (const std::string name = group.notificationIdentifyer.getString(); !name.empty()) text += " " + name;
    if (group.condition) text += " if " + group.condition->script.getString().substr(7);
    if (!group.triggerDelay.atDefault()) text += " after " + stage::text(group.triggerDelay.getFloat());
    const char* separator = ": ";
    for (const auto& sequence : group.sequences) {
        for (const auto& action : sequence->actions) {
            TiXmlElement element("qzAction");
            action->AddMembersToXml(element);
            text += separator + action->getType() + valuesText(element);
            separator = " + ";
        }
        separator = ", ";
    }
    return text;
}

inline std::string groupsText(const QzObject& object) {  // a line for each
    std::string text;
    for (const auto& group : object.m_actionGroups) text += groupText(*group) + "\n";
    return text;
}
