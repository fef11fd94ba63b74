/*
 * Ties two sliders to the sticker books of the open page through a shared id. The sticker slider
 * hands its files and their sounds to each matching book before its own node is built. The palette
 * builds a menu of wand, pencils and eraser, and turns a tap into a brush setting on each matching
 * book that has a canvas. The tag of a menu item carries the choice from the building of the menu
 * to the tap. Books are looked up anew each time, so neither slider keeps a pointer to one.
 */
#include "StickerBookSliders.h"

#include <algorithm>

#include "ForEachLayer.h"
#include "ImageMenuItem.h"
#include "Numbers.h"
#include "PaintMgr.h"

using namespace stage;

namespace {
constexpr int magicWandTag = 4142014, eraserTag = 4142015;  // a pencil's is the index of its colour

// Those on the open page.
std::vector<QzStickerBook*> stickerBooks(const std::string& id) {
    // Plain pointers into the layers: use them at once, as they don't keep the books alive.
    std::vector<QzStickerBook*> books;
    forEachLayer(CCreativeStructHelper::getCurrentScene(), [&](const QzLayer& layer) {
        for (const auto& object : layer.m_childObjects)
            if (auto* book = dynamic_cast<QzStickerBook*>(object.get()); book && book->id.getString() == id)
                books.push_back(book);
    });
    return books;
}

// Empty for one image, but also for three or more; callers then do without a second.
std::string secondOfTwo(const CMultipleItem& images) {
    return images.getStringListSize() == 2 ? images.getStringSafely(1) : "";
}
}  // namespace

// --- Stickers

Node* QzStickerBookDraggableSlider::createEngineNode(QzLayer* layer) {
    std::vector<StickerBookSupplies::Offer> offers;
    for (size_t i = 0; i < sticker.getStringListSize(); ++i)
        offers.push_back({sticker.getStringSafely(i), sticker.getAttribute(i, "soundFile")});
    // An assignment, not an addition: of two sliders with the same book id, the one built later
    // wins.
    for (QzStickerBook* book : stickerBooks(stickerBookId.getString())) book->m_stickerAttributes = offers;
    return QzDraggableSlider::createEngineNode(layer);
}

void QzStickerBookDraggableSlider::AddResourcesToList(FileList& files) const {
    QzDraggableSlider::AddResourcesToList(files);
    for (size_t i = 0; i < sticker.getStringListSize(); ++i) files.add(sticker.getAttribute(i, "soundFile"));
}

// --- The palette

void QzPaletteSlider::createItems(QzScene&) {
    if (colorPalette.getStringListSize()) hasImage(pencilImage.getStringSafely(0), 0);
}

Color4 QzPaletteSlider::colorAt(size_t index) const {
    const auto part = [&](const char* channel) {
        float percentage = 0;
        leadingNumber(colorPalette.getAttribute(index, channel), percentage);
        return percentage;
    };
    return PaintMgr::colorOf(part("r"), part("g"), part("b"), 100);
}

Sprite* QzPaletteSlider::pencil(size_t index) const {
    const std::string tinted = pencilImage.getStringSafely(0), over = secondOfTwo(pencilImage);
    Sprite* lead = Sprite::create(tinted);
    // Without a second image the first serves twice, untinted in front of its tinted copy. A
    // missing lead leaves `front` null as well, so one check covers both.
    Sprite* front = lead ? Sprite::create(over.empty() ? tinted : over) : nullptr;
    if (!front) return nullptr;
    const Color4 color = colorAt(index);
    lead->setColor({color.r, color.g, color.b});
    lead->setPosition(front->contentSize().width / 2, front->contentSize().height / 2);
    front->addChild(lead, -1);
    return front;
}

void QzPaletteSlider::addMenuItems(QzLayer*, WUSlideMenu& menu) {
    // Held weakly, so a tap that comes after the palette is gone does nothing.
    const auto tapped = [palette = Weak<QzPaletteSlider>(this)](MenuItem* item) {
        if (palette) palette->onItemSelected(*item);
    };
    const auto addTool = [&](const CMultipleItem& images, int z, int tag) {
        if (images.getStringListSize())
            menu.addChild(ImageMenuItem::create(images.getStringSafely(0), secondOfTwo(images), "", tapped),
                          z, tag);
    };
    const int colors = static_cast<int>(colorPalette.getStringListSize());
    // With three colours the wand gets z 0, the pencils 0 to 2 and the eraser 4. Wand and first
    // pencil share 0, so the wand has to be added first.
    addTool(magicWandImage, 0, magicWandTag);
    for (int i = 0; i < colors; ++i)
        if (Sprite* picture = pencil(i))
            menu.addChild(SpriteMenuItem::create(picture, nullptr, nullptr, tapped), i, i);
    addTool(eraserImage, colors + 1, eraserTag);
}

int QzPaletteSlider::indexOf(const Node& item) const {
    const auto& items = item.parent()->children();
    // The place among the siblings, not the tag: behind a wand the first pencil is 1, though its
    // tag is 0.
    return static_cast<int>(std::find(items.begin(), items.end(), &item) - items.begin());
}

void QzPaletteSlider::onItemSelected(MenuItem& item) {
    for (const QzStickerBook* book : stickerBooks(stickerBookId.getString())) {
        PaintMgr* canvas = book->paintMgr();
        if (!canvas) continue;
        if (item.tag() == magicWandTag)
            canvas->setRandomColor();
        else  // black erases, as long as that is the colour of the canvas
            canvas->setBrushColor(item.tag() == eraserTag ? Color4{0, 0, 0, 255} : colorAt(item.tag()));
    }
    // Reached even when no book matches or none has a canvas, so the base class hears of every
    // tap.
    QzCategorySlider::onItemSelected(item);
}
