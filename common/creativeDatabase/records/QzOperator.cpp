#include "QzOperator.h"

std::string QzOperator::getChildren() const {
    return "<tr><td><a href=\"#Scene\">qzOperandsList</a></td><td>need to add description</td></tr>";
}

void QzOperator::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    for (const auto& operand : operands) operand->addTo(element, "qzOperator");
}
