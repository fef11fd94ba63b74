#include "QzOperator.h"

std::string QzOperator::getChildren() const {
    return "<tr><td><a href=\"#Scene\">qzOperandsList</a></td><td>need to add description</td></tr>";
}
