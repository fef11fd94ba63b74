/*
 * Supplies the child row for an operator's operands, which are operators themselves.
 */
#include "QzOperator.h"

#include "XmlText.h"

std::string QzOperator::getChildren() const { return childRow("qzOperator", "Operator", "The operands"); }
