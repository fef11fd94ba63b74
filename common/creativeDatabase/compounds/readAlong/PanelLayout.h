#pragma once

#include "CCompundsFactory.h"
#include "Director.h"
#include "GameHelpers.h"
#include "IGraphicsInfoInterface.h"
#include "NewActions.h"

// What the text panel and the recording panel are laid out with. Boxes and places are in points.
struct PanelLayout : CompoundPlace {
    IGraphicsInfoInterface& graphics;
    stage::Size window = stage::Director::get().winSize();

    stage::Rect measure(QzObject& object) const {  // empty when it can't be shown
        stage::Rect box;
        graphics.getSpriteBoundingBox(&scene, &layer, &object, box, false);
        return box;
    }
};

namespace ReadAlongNames {
constexpr const char *recordingLayer = "RecordNew", *closeRecordingPanel = "2741";
}

// The button in a lower corner of the frame, with its glow.
void addRecordButton(const PanelLayout& panel, const stage::Rect& frame, bool inLeftCorner);
// The layer that this button opens beside the text.
void addRecordLayer(const PanelLayout& panel, int frameOpacity);
// Where a box of this size stands: below the text or, where the window ends, above it; at its right end, unless
// the buttons are there. Only a text that fills the window is covered.
stage::Rect besideText(const PanelLayout& panel, stage::Size size);
