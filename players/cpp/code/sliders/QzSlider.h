#pragma once

#include "Components.h"
#include "SliderStructs.h"
#include "WUMenuItemImage.h"
#include "WUSlideMenu.h"

class QzScene;

inline constexpr MemberClass CUpdateOnSelect{"Determine if the select item should update slider"};

// An item of a slider. It usually lies in a layer that is never loaded: the slider shows it, and its groups
// play on the slider's picture of it.
class QzMenuItemObject : public Declared<QzMenuItemObject, QzObject> {
public:
    CFirstImage selectedImage{*this, "qzSelectedImage", CImages, File};
    CFirstImage disabledImage{*this, "qzDisabledImage", CImages, File};
    CBaseBool updateOnSelect{*this, "qzUpdateOnSelect", CUpdateOnSelect, true};
    CBaseInt sortOrder{*this, "qzSortOrder", CIntValue};

    void AddResourcesToList(FileList& files) const override;
};

// What a slider has only while it is shown.
struct SliderOnPage {
    struct Item {
        stage::Weak<QzMenuItemObject> object;
        stage::Weak<WUMenuItemImage> node;
        std::string normalFile, selectedFile;
    };
    std::vector<Item> m_shownItems;  // in the menu's order
    int m_nextTag = 0;
};

// Shows menu items of its page in a slide menu. A tap plays the item's "onMenuSelected" groups, then one of
// the slider's sounds. An item's tag is its index in "qzObjectsIdList", whatever its sort order.
//
// Kinds of sliders override the steps in which the menu is built: `create`, `addMenuItems`, `itemAdjustment`.
class QzSlider : public Declared<QzSlider, SliderKeys>,
                 public WUX::ISliderComponent,
                 public NotCopied<SliderOnPage> {
public:
    void init(QzScene& scene);  // when the book is loaded

    Appearance appearance() const override;
    stage::Node* createEngineNode(QzLayer* layer) override;
    WUSlideMenu* menu() const { return dynamic_cast<WUSlideMenu*>(getEngineNode()); }
    void reset() override;
    void unloadPartially() override;

    // --- Scripts. Positions count from 1, as the items are shown. Changes last until the page is left.
    using QzObject::getComponent;
    WUX::ComponentHandle* getComponent(const std::string& component) override;
    WUX::ComponentHandle* getComponent(const std::string& component, const std::string& itemId) override;
    void enableAnimation() override;
    void disableAnimation() override;
    void setAnimationDuration(float seconds) override;
    void addItemAt(const std::string& itemId, int position) override;
    void addItemLast(const std::string& itemId) override { addItemAt(itemId, numberOfItems() + 1); }
    void addItemFirst(const std::string& itemId) override { addItemAt(itemId, 1); }
    void removeItemWithID(const std::string& itemId) override;
    void removeItemAt(int position) override;
    void removeItemLast() override { removeItemAt(numberOfItems()); }
    void removeItemFirst() override { removeItemAt(1); }
    int numberOfItems() override { return static_cast<int>(m_shownItems.size()); }

protected:
    virtual void createItems(QzScene& scene);
    virtual WUSlideMenu* create(stage::Size itemSize, stage::Size menuSize);  // without items
    virtual void addMenuItems(QzLayer* layer, WUSlideMenu& menu);
    virtual void itemAdjustment(WUSlideMenu&) {}  // once they are arranged
    virtual std::string lookForThumbnail(const std::string& picture, size_t index) const;
    virtual float selectedColor() const { return 0.66f; }  // how far a pressed item darkens
    virtual void onItemSelected(stage::MenuItem&) { playSound(); }

    void playSound() const;
    const Item* itemShownBy(const stage::Node& node) const;
    static bool hasImage(const std::string& picture, size_t index);  // tells authors when it hasn't

private:
    Item makeItem(QzLayer* layer, QzMenuItemObject& object, size_t index);
    void unloadItems();
    void moveWithPositiveSpeed();
    void moveWithNegativeSpeed();

    std::vector<stage::Weak<QzMenuItemObject>> m_itemObjects;  // as content lists them
};
