#pragma once

#include "QzObject.h"
#include "Sprite.h"

// What an object has that shows its picture through a mask. Games set everything but the mask.
class MaskedPicture {
public:
    CMultipleItem maskImage;

    stage::Rect maskRect;     // the part of the picture under the mask
    bool useMaskRect = true;  // the mask covers the whole picture, and both are cut to that part
    stage::Point maskPosition;
    stage::Ptr<stage::Sprite> sourceSprite;  // the whole picture; its pieces share it
    stage::Ptr<stage::Texture> cutPicture;   // once it was shown; copies share it

protected:
    explicit MaskedPicture(CStrMemberContainer* record) : maskImage(*record, "qzMaskImage", CImages, File) {}
};

template <class T, class Base>
class Masked : public Declared<T, Base>, public MaskedPicture {
public:
    Masked() : MaskedPicture(this) {}
    void reset() override {
        sourceSprite = nullptr;
        cutPicture = nullptr;
        Base::reset();
    }
    QzObject::Appearance appearance() const override { return {.takesFlips = false, .includesParts = true}; }
};

class QzObjectStructMaskedItem : public Masked<QzObjectStructMaskedItem, QzObject> {};

// A piece of a puzzle or of a doll's clothes. The games keep its state here.
class QzObjectStructPuzzle : public Declared<QzObjectStructPuzzle, QzObject> {
public:
    void initOnNewPage() override {
        QzObject::initOnNewPage();
        placed = false;
    }

    stage::Point offsetAt(float ownScale) const {
        return baseScale != 0 ? contentOffset * (ownScale / baseScale) : stage::Point{};
    }

    bool placed = false;
    stage::Point contentOffset;             // of the middle of all its parts from its position, on the page
    float pieceHeight = 0, pieceWidth = 0;  // of all its parts, unscaled
    float baseScale = 1;                    // that it has on the page
    int dressUpItemIndex = 0;               // within its category
    int categoryIndex = 0;
    bool animationRunning = false;
};

class QzObjectStructPuzzleMasked : public Masked<QzObjectStructPuzzleMasked, QzObjectStructPuzzle> {};
