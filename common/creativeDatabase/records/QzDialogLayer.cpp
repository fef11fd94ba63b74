/*
 * Keeps the shared list of open dialogs: loading enters a layer, unloading or popping takes it
 * out, and the top is chosen by z-order among those that still have an engine node.
 */
#include "QzDialogLayer.h"

#include "Node.h"
#include "UserDataService.h"

void QzDialogLayer::loadCompleted() {
    QzLayer::loadCompleted();
    // A dialog that is loaded again moves to the end and stays listed once.
    std::erase(dialogLayers, this);
    dialogLayers.emplace_back(this);
}

void QzDialogLayer::unloadCompleted() { std::erase(dialogLayers, this); }

QzDialogLayer* QzDialogLayer::topDialogLayer() {
    QzDialogLayer* top = nullptr;
    // With >=, the later opened of two dialogs with equal z-order wins: at 5, 7, 7 the third is on
    // top.
    for (const auto& dialog : dialogLayers)
        if (dialog && dialog->m_pEngineNode &&
            (!top || dialog->m_pEngineNode->zOrder() >= top->m_pEngineNode->zOrder()))
            top = dialog.get();
    return top;
}

QzDialogLayer* QzDialogLayer::popTopDialogLayer() {
    QzDialogLayer* top = topDialogLayer();
    if (top) std::erase(dialogLayers, top);
    return top;
}

void QzDialogLayer::saveTopDialogNameForAnalytics() {
    const QzDialogLayer* top = topDialogLayer();
    std::string text = "No qzDialog";
    if (top)
        text = top->hasDefaultId() || top->getTargetId().empty() ? "Unnamed qzDialog" : top->getTargetId();
    WUX::UserDataService::instance().put("dialogName", text);
}

void QzUnloadCallbackDialogLayer::unloadCompleted() {
    QzDialogLayer::unloadCompleted();
    // It may replace itself, and delete this layer.
    if (const auto unloaded = m_unloaded) unloaded();
}
