#pragma once

#include "GameScope.h"
#include "GestureListener.h"
#include "MagicColor.h"
#include "QzPaint.h"
#include "StickerEngine.h"

struct ActionInfo;

// What a paint object shows: fingers draw and fill on it, and zoom and move it. Its touches come from the
// layer of the page, through the record.
class PaintMgr : public stage::Layer, public qzServices::GestureListener {
public:
    static stage::Color4 colorOf(float red, float green, float blue, float alpha);  // from percentages

    using Layer::init;
    bool init(QzPaint& object, bool withPaintEngine);
    void onEntryFinished() override;
    void onLeaveStage() override;
    StickerEngine& stickerEngine() const { return *m_stickerEngine; }

    // --- For content. A file that isn't found is none.
    void setTextureImage(const std::string& name);
    void setColoringImage(const std::string& name);  // another one clears the painting
    void setBrushImage(const std::string& name);     // without one, fingers don't even fill
    void setMask(const std::string& name);
    void stampImageOnCanvas(const std::string& name);
    void setDrawActionType(int type) { m_drawActionType = type; }  // 0 draws, others fill
    void setDrawMode(int mode) { m_isDiscrete = mode != 0; }       // dabs, and one fill for each touch
    void setBrushColor(stage::Color4 color);
    void setRandomColor() { m_randomColorMode = true; }
    void setBackgroundColor(stage::Color4 color);
    virtual void resetPainting();
    // A stroke that content draws: after the finger or, once a painting object is set, after the caller.
    void setPaintingObject(QzObject* object) { m_paintingObject = object; }
    void startPaint();
    void paint(QzObject* caller);
    // While the page sets itself up, it changes nothing that the file of an opened creation tells. This is that
    // file if the call belongs to the setup, else null. Until the first finger all calls do, later only those of
    // groups that the page had started before.
    const StickerBookFile* creationToKeep(const ActionInfo& call) const;
    void keepPainting();  // which new outlines would clear

    // --- For the record
    virtual void restore(const StickerBookFile& file);
    // Writes new pictures of what a child has made, and tells the file of all that is shown.
    virtual bool savePictures(const std::string& folder, StickerBookFile& file) const;

    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) override;
    void onTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override;

    const QzLayer* getGestureLayer() const override;
    void pinchGestureStarted() override;
    void onPinch(float scale, stage::Point focus) override;
    void panGestureStarted() override;
    void onPan(stage::Point way) override;
    void onTap() override;

protected:
    static stage::Point panned(const stage::Node& space, stage::Point start, stage::Point way);
    void playSound(const std::string& name);  // until the page is left; a missing file is silent

    std::vector<stage::Weak<stage::Touch>> m_fingers;  // that began in the paint area and are down
    bool m_paintOnTouch = true;                        // else nothing is painted where a touch begins
    size_t m_maxPaintTouches = SIZE_MAX;  // with more fingers down, none paints until all have lifted
    bool m_hadTooManyFingers = false;

private:
    struct ZoomSound {
        std::string path;
        double endsAt = 0;
    };

    WUPaintEngine* canvas() const { return m_stickerEngine->getPaintEngine(); }
    bool fillsOncePerTouch() const { return m_isDiscrete && m_drawActionType != 0; }
    void doPaint(const stage::Touch& touch, bool isBegin);
    void doPaint(stage::Point from, stage::Point to);
    void chooseRandomFill();
    void addRandomParticlesOnPoint(stage::Point point);
    void playZoomSound(ZoomSound& sound);
    void moveCanvasTo(stage::Point position);

    stage::Weak<QzPaint> m_object;
    stage::Ptr<StickerEngine> m_stickerEngine;
    stage::Rect m_paintArea;
    std::string m_coloringImagePath, m_brushImagePath, m_textureImagePath, m_maskPath;
    std::optional<StickerBookFile> m_creation;  // as it was opened
    std::optional<double> m_firstFinger;        // when it came, after the canvas and the page turn
    float m_secondsSinceTurn = 0;
    stage::Color4 m_brushColor{255, 0, 0, 255};
    int m_drawActionType = 0;
    bool m_isDiscrete = false, m_randomColorMode = false;
    MagicColor m_randomColor;
    unsigned m_moves = 0;

    stage::Weak<QzObject> m_paintingObject;
    stage::Point m_lastPaintPoint;

    float m_pinchStartScale = 1;
    stage::Point m_panStartPosition;
    ZoomSound m_zoomIn, m_zoomOut;
    WUX::GameScope m_scope;
};
