#pragma once

#include "CleaningStructs.h"

// Rubs dirt away. How far each spot has got stands in its record.
namespace CQZCleanMgr {

void initData(const QzObjectStructCleanObject& tool);  // all its dirt is fresh again
void onTouchMoved(const QzObjectStructCleanObject& tool);

}  // namespace CQZCleanMgr
