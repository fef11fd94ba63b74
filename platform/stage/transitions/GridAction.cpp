/*
 * Puts the action's own sheet on the scene it starts on, where it stays after the action until
 * StopGrid passes null or another sheet replaces it.
 */
#include "GridAction.h"

#include "Journal.h"
#include "Scene.h"

namespace stage {

static void setSheet(Node* node, BentPage* sheet) {
    if (auto* scene = dynamic_cast<Scene*>(node))
        scene->setSheet(sheet);
    else
        log(6, "stage", "only a whole scene can be bent");
}

void GridAction::init(int columns, int rows, double seconds) {
    IntervalAction::init(seconds);
    m_sheet = make<BentPage>();
    // Needed before the first update, since crossings exist only from here on.
    m_sheet->flatten(columns, rows);
}

void GridAction::start(Node* node) {
    IntervalAction::start(node);
    if (m_sheet) setSheet(node, m_sheet.get());
}

void StopGrid::update(float) { setSheet(target(), nullptr); }

}  // namespace stage
