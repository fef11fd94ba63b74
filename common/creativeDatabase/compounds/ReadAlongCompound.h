#pragma once

#include "LabelStructs.h"

struct CompoundPlace;

// One word of a narrated text. The words of a layer light up one after the other while the narration plays:
// each waits for a notification of its own, stays lit for its time, and calls the next one.
void CQZCompoundReadAlong(QzObjectStructReadAlong& word, const CompoundPlace& place);
