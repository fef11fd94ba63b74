#pragma once

#include <functional>

#include "FeatureState.h"
#include "ImagePickerController.h"

// Hears the answers to the book's plain requests for a photo, and calls back whatever they are. There is one,
// `WUX::bookState<ImagePickerSceneSwitcher>()`. Its callback stays, so it must hold its objects weakly.
class ImagePickerSceneSwitcher : public WUX::FeatureState, public IImagePickerObserver {
public:
    std::function<void()> callback;

    void imagePickerOnSuccessfulPick(const stage::Image&, const ImagePickerManipulationState&) override {
        imagePickerOnPickingCancelled();
    }
    void imagePickerOnPickingCancelled() override {
        if (const auto call = callback) call();
    }
};
