#include "LogicStructs.h"

std::string QzActionStructVariable::getChildren() const {
    return "<tr><td><a href=\"#Operator\">qzOperator</a></td><td>Works out the value</td></tr>";
}

void QzActionStructVariable::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    if (variableOperator) variableOperator->addTo(element, "qzOperator");
}
