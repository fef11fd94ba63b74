/*
 * Maps the names of games to their loaders in one registry for the whole program; a loader must be
 * added before get can create its game.
 */
#include "CExternalGameLayerFactory.h"

#include "qzLog.h"

namespace WUX {

CExternalGameLayerFactory& CExternalGameLayerFactory::instance() {
    static CExternalGameLayerFactory factory;
    return factory;
}

void CExternalGameLayerFactory::add(const std::string& name, std::unique_ptr<IExternalLayerLoader> loader) {
    // Frees an earlier loader of that name.
    m_loaders[name] = std::move(loader);
}

std::set<std::string> CExternalGameLayerFactory::names() const {
    std::set<std::string> names;
    for (const auto& [name, loader] : m_loaders) names.insert(name);
    return names;
}

IExternalLayer* CExternalGameLayerFactory::get(const std::string& name,
                                               const ExternalLayerConfig& config) const {
    const auto found = m_loaders.find(name);
    // The loader's answer is passed on unchecked, so a known name alone doesn't promise a layer.
    if (found != m_loaders.end()) return found->second->create(config);
    qzLog(6, "QZ", "There is no game called %s", name.c_str());
    return nullptr;
}

}  // namespace WUX
