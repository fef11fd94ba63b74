#include "LogicStructs.h"

#include "XmlText.h"

std::string QzActionStructVariable::getChildren() const {
    return childRow("qzOperator", "Operator", "What the variable is set to");
}

void QzActionStructVariable::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    if (variableOperator) variableOperator->addTo(element, "qzOperator");
}
