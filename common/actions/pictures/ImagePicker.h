#pragma once

#include <memory>

#include "ActionInfo.h"
#include "CaptureStructs.h"
#include "ColorLayer.h"
#include "ImagePickerController.h"
#include "Sprite.h"

// Covers the page while the child takes or chooses a photo, and puts the photo where content wants it.
class CQZPickImageCallback : public stage::ColorLayer, public IImagePickerObserver {
public:
    void setRequest(const QzActionStructPickImage& data, const stage::Image& overlay, bool showBannersAfter);

    virtual bool opensPicker() const { return true; }
    virtual void invokePickImage();
    void imagePickerOnSuccessfulPick(const stage::Image& photo,
                                     const ImagePickerManipulationState& state) override;
    void imagePickerOnPickingCancelled() override;

protected:
    stage::Sprite* overlaySprite() const;
    stage::Rect targetRect() const;  // a place on the page, and a size in pixels
    QzScene* nextScene() const;      // that of a success, with its layers; null when there is none
    bool save(const stage::Image& photo) const;  // false, with a log line, when it isn't kept
    // Goes on, on the next page or on this one.
    void close(const std::string& notification, int scene, int transition = moveInR, float seconds = 0);

    static constexpr int moveInR = valueOf(CPageTransitionEnumData, "moveInR");
    std::unique_ptr<const QzActionStructPickImage> m_data;
    int m_sceneOnSuccess = -1, m_sceneOnCancel = -1;  // a page may change its name when it is read

private:
    stage::Image m_overlay;
    bool m_showBannersAfter = false;
};

// The action that opens the picker. It is told what then hears the answer.
stage::Action* pickImage(const QzActionStructPickImage& data, const ActionInfo& info,
                         CQZPickImageCallback* (*createCallBack)());
