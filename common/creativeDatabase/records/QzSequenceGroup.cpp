#include "QzSequenceGroup.h"

#include "XmlText.h"

std::string QzSequenceGroup::getChildren() const {
    return childRow("qzAction", "Actions", "An action") +
           childRow("qzFunctionCall", "Actions",
                    "A function of an object, which \"qzCall\" names: object id, point, function");
}

void QzSequenceGroup::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    // A call of an object's function has no type by which it could be read again.
    for (const auto& action : actions)
        action->addTo(element, action->getType().empty() ? "qzFunctionCall" : "qzAction");
}
