#pragma once

#include "ActionInfo.h"
#include "IFuncCallInterface.h"
#include "StickerBookFile.h"

template <auto Part>
bool tells(const StickerBookFile& creation) {
    return (creation.*Part).has_value();
}

// A function for content that works on the object's canvas layer, and does nothing while there is none. `run`
// takes the layer, the call's parameters, and the call. `isTold` answers whether a creation's file tells what the
// function would change.
template <class Canvas, class Parameters, class Run>
IFuncCallInterface::TFuncData canvasFunction(std::string description, Run run,
                                             bool (*isTold)(const StickerBookFile&) = nullptr) {
    return {std::move(description), [=](QzObject& self, const ActionInfo& call) {
                auto* canvas = dynamic_cast<Canvas*>(self.getEngineNode());
                const auto* parameters = dynamic_cast<const Parameters*>(call.pQzActionStruct.get());
                if (!canvas || !parameters) return;
                const StickerBookFile* kept = isTold ? canvas->creationToKeep(call) : nullptr;
                if (!kept || !isTold(*kept)) run(*canvas, *parameters, call);
            }};
}
