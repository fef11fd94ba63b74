#include "QzSequenceGroup.h"

std::string QzSequenceGroup::getChildren() const {
    return "<tr><td><a href=\"#Actions\">qzActionList</a></td><td>An array that hold all actions</td></tr>";
}
