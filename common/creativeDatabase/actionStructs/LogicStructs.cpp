/*
 * Gives the variable action a child row for its operator.
 */
#include "LogicStructs.h"

#include "XmlText.h"

std::string QzActionStructVariable::getChildren() const {
    return childRow("qzOperator", "Operator", "What the variable is set to");
}
