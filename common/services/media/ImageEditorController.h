#pragma once

#include "GestureListener.h"
#include "Image.h"
#include "Menu.h"
#include "Sprite.h"

// Hears once how the editor was closed, unless its page was left first.
class ImageEditorObserver : public virtual stage::Counted {
public:
    virtual void ImageEditorOnSuccess(stage::Image image) = 0;
    virtual void ImageEditorOnCancel() = 0;
};

// Lies over the page while the child moves and zooms a photo, and takes every touch.
//
//     ImageEditorController::create()->editImage(this, photo, canvas->contentSize());
class ImageEditorController : public stage::Layer, public qzServices::GestureListener {
public:
    static ImageEditorController* create() { return stage::createPooled<ImageEditorController>(); }
    bool init() override;

    // Opens on the running scene. The result is what the window shows of the image, cut to the target size.
    // The observer isn't kept alive.
    void editImage(ImageEditorObserver* observer, const stage::Image& image, stage::Size targetSize);

    void onLeaveStage() override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override;

    stage::Node* getGestureNode() override { return m_imageSprite.get(); }
    void onPinch(float scale, stage::Point focus) override;
    void panGestureStarted() override;
    void onPan(stage::Point way) override;

private:
    void placeImage(stage::Point wanted);
    void doneButtonPressed();
    void backButtonPressed();
    void closeEditor();

    stage::Weak<ImageEditorObserver> m_observer;
    stage::Size m_targetSize;
    stage::Ptr<stage::Sprite> m_imageSprite;
    stage::Point m_imagePanStart;
    stage::Ptr<stage::Menu> m_buttonsMenu;
    stage::Weak<stage::Touch> m_menuTouch;
};
