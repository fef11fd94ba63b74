#include "SliderKinds.h"

#include <algorithm>

#include "CMService.h"
#include "GameHelpers.h"
#include "PostNotification.h"
#include "WUSelectionSlideMenu.h"

using namespace stage;

std::string QzDressUpSlider::lookForThumbnail(const std::string& picture, size_t index) const {
    const std::string designed =
        WUX::CMService::lookForFile(categoryName.getString() + "_" + std::to_string(index) + "_Designed.png");
    return designed.empty() ? QzSlider::lookForThumbnail(picture, index) : designed;
}

// --- The carousel

namespace {
void sendStopOnPageNotification(int page) {
    postNotification("selectionSliderStopOnPage_" + std::to_string(page));
}
}  // namespace

WUSlideMenu* QzSelectionSlider::create(Size itemSize, Size menuSize) {
    auto* made = WUSelectionSlideMenu::menuWithItemsIndent(itemSize.width, int(numberOfItemInCol.getFloat()),
                                                           menuSize, isLooped.getBool());
    made->scaleRatioChange = scaleRatioChange.getFloat();
    made->droppingSpeed = dropingSpeed.getFloat();
    if (!centerPosition.atDefault()) made->centerPosition = xPercentageToPoint(centerPosition.getFloat());
    if (!numberOfItemsInPage.atDefault()) made->itemsPerPage = numberOfItemsInPage.getInt();
    made->slideStoppedWithCenteredItem = [made, sliderName = name.getString()](Node& item) {
        SliderSavedInfo& saved = m_savedInfo[sliderName];
        saved.savedShift = made->getShift();
        if (made->itemsPerPage > 0) {
            const auto& items = made->children();
            saved.savedPage =
                int(std::find(items.begin(), items.end(), &item) - items.begin()) / made->itemsPerPage;
            sendStopOnPageNotification(saved.savedPage);
        }
        postNotification("selectionSliderStopOnItem_" + std::to_string(item.tag()));
    };
    return made;
}

void QzSelectionSlider::itemAdjustment(WUSlideMenu& menu) {
    const SliderSavedInfo saved = m_savedInfo[name.getString()];
    if (saved.savedShift != 0) {
        menu.setShift(saved.savedShift);
        menu.arrangeItems();
    }
    sendStopOnPageNotification(saved.savedPage);
}

// --- Dragging out

WUSlideMenu* QzDraggableSlider::create(Size itemSize, Size menuSize) {
    return DraggableItemSlideMenu::menuWithItemsIndent(itemSize, menuSize, isLooped.getBool(),
                                                       !isHorizontal.getBool());
}

void QzDraggableSlider::setDelegate(DraggableItemSlideMenuDelegate* delegate) {
    if (DraggableItemSlideMenu* shown = getDraggableItemSlideMenu()) shown->dragDelegate = delegate;
}

void QzDraggableSlider::onItemSelected(MenuItem& item) {
    playSound();
    if (DraggableItemSlideMenu* shown = getDraggableItemSlideMenu()) shown->itemSelected(item);
}
