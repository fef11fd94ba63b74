#pragma once

#include <memory>
#include <optional>

#include "Layer.h"
#include "PixelAwareBaseSprite.h"

class QzUnloadCallbackDialogLayer;

// The colour ring of the scene file "drawingPallate". It slides up over the page and takes every touch. For
// the book it is a dialog: whoever unloads that, the back key too, closes the ring.
class PallateColorSelectionViewController : public stage::Layer {
public:
    using Answer = std::function<void(std::optional<stage::Color3> chosen)>;

    ~PallateColorSelectionViewController() override;
    // False, with a log line, when the scene file lacks something. The offset is in points.
    using Layer::init;
    bool init(float scale, stage::Point offset);
    // The answer comes when it has slid away. An initial colour that is transparent isn't chosen.
    void displayPallateSelectionWithInitialColor(stage::Color4 color, Answer answer);
    void closePalateImmediately();  // without an answer

    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent&) override;
    void onTouchCancelled(stage::Touch&, const stage::TouchEvent&) override { _currentColor->setOpacity(0); }

private:
    void showColor(stage::Color4 color);
    void dismissModal();

    // Nodes of the scene file, which is its child.
    stage::Sprite *_currentColor = nullptr, *_closeButton = nullptr;
    PixelAwareBaseSprite* _colorRing = nullptr;

    std::shared_ptr<QzUnloadCallbackDialogLayer> m_dialogLayer;
    Answer m_answer;
};
