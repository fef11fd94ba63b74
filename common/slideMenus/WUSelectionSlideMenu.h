#pragma once

#include <optional>

#include "WUSlideMenu.h"

// A horizontal slide menu that comes to rest with one item centred. Items grow towards its middle.
class WUSelectionSlideMenu : public WUSlideMenu {
public:
    static WUSelectionSlideMenu* menuWithItemsIndent(float itemWidth, int rows, stage::Size menuSize,
                                                     bool looped);

    float scaleRatioChange = 0.1f;        // by so much the middle item is larger, the outer ones smaller
    std::optional<float> centerPosition;  // where items come to rest; the middle unless given
    int itemsPerPage = 0;                 // only the first item of a page is centred; 0 = any item
    float droppingSpeed = 5;              // a slower glide turns into a drift to the nearest item
    std::function<void(stage::Node& item)> slideStoppedWithCenteredItem;

    using Node::addChild;
    void addChild(Node* child, int z, int tag) override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent& event = {}) override;
    void onTouchMoved(stage::Touch& touch, const stage::TouchEvent& event = {}) override;

protected:
    void handleSpeedTick() override;
    void arrangeItemsInternally() override;
    bool isLongEnoughToLoop() const override;

private:
    float centre() const { return centerPosition.value_or(contentSize().width / 2); }

    stage::Point m_itemBaseScale;  // of the child that was added last
};
