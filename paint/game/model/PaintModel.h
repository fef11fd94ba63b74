#pragma once

#include <optional>

#include "MagicColor.h"
#include "PaintConfiguration.h"
#include "StickerMgr.h"

// The three sizes are the numbers of the brushes' pictures.
enum eBrushMode {
    eBrushModeBucket,
    eBrushModeSmall,
    eBrushModeMedium,
    eBrushModeLarge = 4,
    eBrushModeStickers
};
enum eActiveButton { eActiveButtonBucket, eActiveButtonBrush, eActiveButtonStickers };

// The tools, the painting and its stickers. There is one for the process: each paint page goes on where the
// one before has stopped.
class PaintModel : public PaintConfiguration {
public:
    static constexpr const char *textureChangedNotification = "paintTextureChangedNotification",
                                *brushTypeChangedNotification = "brushTypeChangedNotification";

    static PaintModel& sharedModel();
    static void forget();  // for tests: a run begins with an empty canvas

    // --- Colours. The game needs a brush colour and a texture; without them it doesn't start.
    bool isPlayable() const { return !getBrushColorsArray().empty() && !getTexturesArray().empty(); }
    int getCurrentColorIndex() const { return _currentColorIndex; }  // −1 = no marker is chosen yet
    bool setCurrentColorIndex(int index);                 // false, with a log line, when there is none
    bool setCurrentColorByName(const std::string& name);  // likewise
    const ColorDescriptor& getCurrentColor() const;
    stage::Color4 nextBrushColor();  // a magic colour drifts with each call, or leaps with the bucket
    stage::Color4 getRandomMagicColor() { return _magicColor.leap(); }
    stage::Color3 getCurrentCustomBrushColor() const { return _currentCustomBrushColor; }
    void setCurrentCustomBrushColor(stage::Color3 color) { _currentCustomBrushColor = color; }

    // --- Tools. Setting a texture or a brush type posts its notification, also for the current one.
    int getCurrentBrushTextureIndex() const { return _currentBrushTextureIndex; }
    void setCurrentBrushTextureIndex(int index);
    const TextureDescriptor& getCurrentBrushTexture() const;
    int getCurrentBrushTypeIndex() const { return _currentBrushTypeIndex; }
    void setCurrentBrushTypeIndex(int index);
    eBrushMode getCurrentBrushMode() const;  // among the stickers a finger paints with the last size
    void setCurrentBrushMode(eBrushMode mode);
    eBrushMode getPreviouslySelectedBrushMode() const { return _previouslySelectedBrushMode; }  // a size
    bool isBrushInUse() const {
        return _currentBrushMode != eBrushModeBucket && _currentBrushMode != eBrushModeStickers;
    }
    eActiveButton getCurrentActiveButton() const { return _currentActiveButton; }
    void setCurrentActiveButton(eActiveButton button) { _currentActiveButton = button; }

    // --- The painting
    WUPaintEngine& getDefaultPaintEngine() const { return *_paintEngine; }
    StickerMgr* getStickerMgr() const { return _stickerMgr.get(); }  // null without stickers
    void resetPainting();                                            // and the stickers
    void setBackgroundImage(stage::Image image);                     // empty = none
    void setBackgroundColor(stage::Color3 color);                    // instead of the image

    // --- The drawing of a category that is being coloured: outlines, mask and base picture
    struct Drawing {
        const DrawingCategoryDescriptor* category;
        int page;
    };
    const std::optional<Drawing>& getDrawing() const { return _drawing; }
    bool loadDrawing(int category, int page);  // false, with a log line, when there is no such category
    void removeDrawing();
    void forgetDrawing() { _drawing.reset(); }  // other outlines have taken its place

private:
    PaintModel();

    int _currentColorIndex = 0, _currentBrushTextureIndex = 0, _currentBrushTypeIndex = 0;
    stage::Color3 _currentCustomBrushColor{57, 181, 74};
    MagicColor _magicColor;
    eBrushMode _currentBrushMode = eBrushModeMedium, _previouslySelectedBrushMode = eBrushModeMedium;
    eActiveButton _currentActiveButton = eActiveButtonBrush;

    stage::Ptr<StickerMgr> _stickerMgr;
    stage::Ptr<WUPaintEngine> _paintEngine;
    std::optional<Drawing> _drawing;
    bool _backgroundIsOfDrawing = false;
};

inline PaintModel& paintModel() { return PaintModel::sharedModel(); }
