#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "DebugDrawing.h"
#include "ForEachLayer.h"
#include "IGraphicInteface.h"
#include "TextField.h"

// What authors see over the objects of a page: where they are touched, a grid, how much room they take.

namespace {

void toggle(bool& shown) { shown = !shown; }

void toggleTouchAreas(const QzScene* scene, bool onlyEditable) {
    forEachLayer(scene, [=](const QzLayer& layer) {
        for (const auto& object : layer.m_childObjects) {
            auto* drawing = dynamic_cast<DebugDrawing*>(object->getEngineNode());
            if (drawing && (!onlyEditable || object->editable.getBool())) toggle(drawing->m_showTouchArea);
        }
    });
}

void CQZDebugShowTouchArea(const QzActionStructBase&, const ActionInfo& info) {
    toggleTouchAreas(info.pQzScene.get(), false);
}

// Done when the group starts: the actions before it see it, too.
stage::Action* CQZToggleEditingMode(const QzActionStructBase&, const ActionInfo& info) {
    toggleTouchAreas(info.pQzScene.get(), true);
    const IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    if (stage::Node* page = engine ? engine->getMainLayer() : nullptr) page->removeChildByTag(editingMenuTag);
    return nullptr;
}

// --- Of a single object. Text fields show by themselves which of them is chosen.

DebugDrawing* drawingOf(const ActionInfo& info) {
    stage::Node* node = info.pQzObject->getEngineNode();
    return dynamic_cast<stage::TextField*>(node) ? nullptr : dynamic_cast<DebugDrawing*>(node);
}

template <bool shown>
void setTouchArea(const QzActionStructBase&, const ActionInfo& info) {
    if (DebugDrawing* drawing = drawingOf(info)) drawing->m_showTouchArea = shown;
}

template <bool DebugDrawing::*shown>
void toggleOne(const QzActionStructBase&, const ActionInfo& info) {
    if (DebugDrawing* drawing = drawingOf(info)) toggle(drawing->*shown);
}

}  // namespace

void registerOutlineActions(CActionsFactory& actions) {
    actions.add("showTouchArea", CQZDebugShowTouchArea);
    actions.add("toggleEditingMode", CQZToggleEditingMode);
    actions.add("showSingleTouchArea", setTouchArea<true>);
    actions.add("hideSingleTouchArea", setTouchArea<false>);
    actions.add("showGrid", toggleOne<&DebugDrawing::m_showGrid>);
    actions.add("showRect", toggleOne<&DebugDrawing::m_showRect>);
}
