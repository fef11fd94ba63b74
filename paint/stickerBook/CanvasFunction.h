#pragma once

#include "ActionInfo.h"
#include "IFuncCallInterface.h"

// A function for content that works on the object's canvas layer, and does nothing while there is none. `run`
// takes the layer, the call's parameters, and the call.
template <class Canvas, class Parameters, class Run>
IFuncCallInterface::TFuncData canvasFunction(std::string description, Run run) {
    return {std::move(description), [run](QzObject& self, const ActionInfo& call) {
                auto* canvas = dynamic_cast<Canvas*>(self.getEngineNode());
                const auto* parameters = dynamic_cast<const Parameters*>(call.pQzActionStruct.get());
                if (canvas && parameters) run(*canvas, *parameters, call);
            }};
}
