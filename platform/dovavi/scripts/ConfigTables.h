#pragma once

#include <string>

#include "PropertyList.h"

namespace WUX {

// The settings that scripts read as `config:get("levels/2/speed")`.
class ConfigTables {
public:
    static ConfigTables* initFromPlistFile(const std::string& name);  // new; null when there is no such list

    // Keys, and places in lists counted from 1. Null when missing.
    const stage::PropertyValue* get(const std::string& path) const;

private:
    explicit ConfigTables(stage::Dictionary* root) : m_root(root) {}
    stage::Ptr<stage::Dictionary> m_root;
};

}  // namespace WUX
