#include "QzSequenceGroup.h"

std::string QzSequenceGroup::getChildren() const {
    return "<tr><td><a href=\"#Actions\">qzActionList</a></td><td>An array that hold all actions</td></tr>";
}

void QzSequenceGroup::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    // A call of an object's function has no type by which it could be read again.
    for (const auto& action : actions)
        action->addTo(element, action->getType().empty() ? "qzFunctionCall" : "qzAction");
}
