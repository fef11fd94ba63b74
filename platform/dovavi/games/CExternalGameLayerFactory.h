#pragma once

#include <memory>
#include <set>

#include "IExternalLayer.h"

namespace WUX {

// The games that pages can show, by name. Filled by the player at start-up.
class CExternalGameLayerFactory {
public:
    static CExternalGameLayerFactory& instance();

    void add(const std::string& name,
             std::unique_ptr<IExternalLayerLoader> loader);  // replaces an earlier one
    std::set<std::string> names() const;
    IExternalLayer* get(const std::string& name, const ExternalLayerConfig& config) const;  // null if unknown

private:
    std::map<std::string, std::unique_ptr<IExternalLayerLoader>> m_loaders;
};

}  // namespace WUX

using WUX::CExternalGameLayerFactory;
