#pragma once

#include <string>

namespace CCreativeStructHelper {

// The reference of the content language for authors, one HTML page: every record with its keys, their ranges
// and defaults, and the elements that it may hold.
std::string membersReport();
void getMirovelMembersReport();  // as a mail

}  // namespace CCreativeStructHelper
