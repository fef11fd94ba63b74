#include "MemoryUsageManager.h"

#include <algorithm>

#include "CActionsFactory.h"
#include "ConfigurationService.h"
#include "DebugStructs.h"
#include "DeviceServices.h"
#include "Director.h"
#include "Label.h"
#include "ReportTexts.h"
#include "Scheduler.h"
#include "TextureCache.h"
#include "ToolNodes.h"

MemoryUsageManager& MemoryUsageManager::sharedManager() {
    static const auto manager = stage::make<MemoryUsageManager>();
    if (!manager->m_last) manager->sample();
    stage::Director::get().scheduler().schedule(manager.get(), "sampleTimer",
                                                [](float) { manager->sample(); }, {.delay = 0.5});
    return *manager;
}

void MemoryUsageManager::sample() {
    const uint64_t used = WUX::MemoryUsageService::getUsedMemory();
    if (m_last) m_difference = static_cast<int64_t>(used - m_last);
    m_last = used;
    m_maximum = std::max(m_maximum, used);
}

// --- The view: a layer of the book's debug menu

namespace {

// The layer is drawn for broad screens. On upright ones its controls move apart.
void arrangeMemoryView(const QzLayer& layer) {
    static stage::Weak<stage::Node> arranged;
    stage::Node* whole = layer.getEngineNode();
    if (!whole || whole == arranged.get()) return;
    arranged = whole;
    if (WUX::ConfigurationService::instance().isLandscape()) return;
    const float percent = stage::Director::get().winSize().width / 100;  // up, too
    const stage::Point aside{10 * percent, 0};
    if (std::ranges::none_of(layer.m_childObjects, [&](const auto& object) {
            return object->getEngineNode() && wouldLeave(*object->getEngineNode(), aside);
        }))
        whole->setPosition(whole->position() + aside);
    const std::pair<const char*, stage::Point> moves[]{
        {"memoryUsageLabel", {0, -1}},           {"memoryLayerCloseButton", {10, 0}},
        {"memoryUsageRefreshButton", {-7, 1}},   {"memoryUsageRefreshButtonBack", {-7, 1}},
        {"releaseUnusedTexturesButton", {0, 1}}, {"releaseUnusedTexturesButtonBack", {0, 1}},
        {"resetMaxMemoryUsageButton", {7, 1}},   {"resetMaxMemoryUsageButtonBack", {7, 1}}};
    for (const auto& [id, way] : moves) moveInWindow(nodeOf(&layer, id), way * percent);
}

void CQZRefreshMemoryUsageView(const QzActionStructRefreshMemoryUsageView&, const ActionInfo&) {
    const QzLayer* layer =
        CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(), "memoryUsageLayer");
    auto* label = dynamic_cast<stage::Label*>(nodeOf(layer, "memoryUsageLabel"));
    if (!label) return;
    MemoryUsageManager& memory = MemoryUsageManager::sharedManager();
    memory.sample();
    const auto text = [](uint64_t bytes) { return qzUtils::formatByteValue(double(bytes), false, 0); };
    label->setText(text(memory.getLastMemoryUsage()) + " Max: " + text(memory.getMaxMemoryUsage()));
    arrangeMemoryView(*layer);
}

void CQZReleaseUnusedTextures(const QzActionStructReleaseUnusedTextures&, const ActionInfo&) {
    stage::Director& director = stage::Director::get();
    director.purgeCachedData();
    director.textures().removeUnused();
}

void CQZResetMaxMemoryUsage(const QzActionStructResetMaxMemoryUsage&, const ActionInfo&) {
    MemoryUsageManager::sharedManager().resetMaxMemoryUsage();
}

}  // namespace

void registerMemoryActions(CActionsFactory& actions) {
    actions.add("refreshMemoryUsageView", CQZRefreshMemoryUsageView);
    actions.add("releaseUnusedTextures", CQZReleaseUnusedTextures);
    actions.add("resetMaxMemoryUsage", CQZResetMaxMemoryUsage);
}
