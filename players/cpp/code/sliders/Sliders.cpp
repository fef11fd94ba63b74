#include "Sliders.h"

#include "QzCategorySlider.h"
#include "SliderKinds.h"

void CQZCompoundSlider(QzSlider& slider, const CompoundPlace& place) { slider.init(place.scene); }

void registerSliders() {
    auto& objects = CCreativeStructObjectsFactory::instance();
    objects.add<QzMenuItemObject>("menuItem");
    objects.add<QzSlider>("compoundSlider");
    objects.add<QzSelectionSlider>("compoundSelectionSlider");
    objects.add<QzDraggableSlider>("compoundDraggableSlider");
    objects.add<QzDressUpSlider>("dressUpSliderObject");
    objects.add<QzCategorySlider>("compoundCategorySlider");
    CCompundsFactory::instance().add(
        "compoundSlider compoundSelectionSlider compoundDraggableSlider dressUpSliderObject "
        "compoundCategorySlider",
        CQZCompoundSlider);
}
