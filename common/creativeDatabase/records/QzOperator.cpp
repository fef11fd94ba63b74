#include "QzOperator.h"

#include "XmlText.h"

std::string QzOperator::getChildren() const { return childRow("qzOperator", "Operator", "The operands"); }

void QzOperator::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    for (const auto& operand : operands) operand->addTo(element, "qzOperator");
}
