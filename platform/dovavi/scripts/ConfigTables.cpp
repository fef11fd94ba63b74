#include "ConfigTables.h"

#include <sstream>

#include "CMService.h"
#include "Numbers.h"

using namespace stage;

namespace WUX {

ConfigTables* ConfigTables::initFromPlistFile(const std::string& name) {
    Dictionary* root = Dictionary::createWithContentsOfFile(CMService::lookForFile(name));
    return root ? new ConfigTables(root) : nullptr;
}

const PropertyValue* ConfigTables::get(const std::string& path) const {
    const PropertyValue* value = m_root.get();
    std::istringstream steps(path);
    for (std::string step; value && std::getline(steps, step, '/');) {
        int place = 0;
        if (const auto* dictionary = dynamic_cast<const Dictionary*>(value))
            value = dictionary->objectForKey(step);
        else if (const auto* list = dynamic_cast<const PropertyArray*>(value);
                 list && readNumber(step, place))
            value = list->objectAtIndex(static_cast<size_t>(place) - 1);
        else
            value = nullptr;
    }
    return value;
}

}  // namespace WUX
