/*
 * Registers the paint object, the book and both sliders under their names, and enters the two
 * sliders as compounds of the slider kind as well.
 */
#include "StickerBookTypes.h"

#include "Sliders.h"
#include "StickerBookSliders.h"
#include "StructFactories.h"

void registerStickerBook() {
    auto& objects = CCreativeStructObjectsFactory::instance();
    objects.add<QzPaint>("paint");
    objects.add<QzStickerBook>("stickerBook");
    objects.add<QzStickerBookDraggableSlider>("compoundStickerBookDraggableSlider");
    objects.add<QzPaletteSlider>("paletteSliderObject");
    CCompundsFactory::instance().add("compoundStickerBookDraggableSlider paletteSliderObject",
                                     CQZCompoundSlider);
}
