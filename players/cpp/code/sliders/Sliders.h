#pragma once

#include "CCompundsFactory.h"

class QzSlider;

void CQZCompoundSlider(QzSlider& slider, const CompoundPlace& place);  // the expander of every kind
void registerSliders();
