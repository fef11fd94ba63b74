#pragma once

#include "QzCategorySlider.h"
#include "QzStickerBook.h"
#include "SliderKinds.h"

inline constexpr MemberClass CStickerBookId{"Sticker book id"};
inline constexpr MemberClass CColorPalette{"The value is empty All we need is the attributes of the rgba"};

// Stickers to tap, or to drag into a sticker book. The n-th "qzSticker" is what its n-th menu item gives.
class QzStickerBookDraggableSlider : public Declared<QzStickerBookDraggableSlider, QzDraggableSlider> {
public:
    CBaseStringList sticker{*this, "qzSticker", CSticker, File};
    CBaseString stickerBookId{*this, "qzStickerBookId", CStickerBookId};

    stage::Node* createEngineNode(QzLayer* layer) override;
    void AddResourcesToList(FileList& files) const override;
};

// Sets the brush of a sticker book: a magic wand for random colours, a pencil for each colour, and an eraser.
// Its variable counts them in this order. A colour is the attributes "r", "g" and "b", in percent.
class QzPaletteSlider : public Declared<QzPaletteSlider, QzCategorySlider> {
public:
    CBaseString stickerBookId{*this, "qzStickerBookId", CStickerBookId};
    CMultipleItem pencilImage{*this, "qzPencilImage", CImages, File};  // one to tint, and one to lie over it
    CBaseStringList colorPalette{*this, "qzColorPalette", CColorPalette};
    CMultipleItem eraserImage{*this, "qzEraserImage", CImages, File};  // normal, and pressed
    CMultipleItem magicWandImage{*this, "qzMagicWandImage", CImages, File};

    QzPaletteSlider() { selectedItemHeight.setFloat(15); }

protected:
    void createItems(QzScene& scene) override;
    void addMenuItems(QzLayer* layer, WUSlideMenu& menu) override;
    void onItemSelected(stage::MenuItem& item) override;
    int indexOf(const stage::Node& item) const override;

private:
    stage::Color4 colorAt(size_t index) const;
    stage::Sprite* pencil(size_t index) const;
};
