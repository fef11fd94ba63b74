#pragma once

#include "CPuzzleHelper.h"
#include "DressUpSlideMenus.h"
#include "PictureStructs.h"

// Builds the decks of the three kinds of dressing up: one with an item for each image or colour of the
// objects that the game names, and beside it one with the categories, if there are any. Items are objects of
// the page (the classic deck) or, with "qzUsingNewSlider", items of a slide menu.
class CDressUpHelper : public CPuzzleHelper {
public:
    using CPuzzleHelper::CPuzzleHelper;

    void createDressUp();
    // Fills the main deck anew. False when it shows that category already, or there is no deck.
    bool replaceCategory(int category, bool forced);

private:
    static constexpr const char *itemsLayer = "dressUpLayerDeck", *categoriesLayer = "dressUpCategoriesLayer",
                                *categoriesArrowsLayer = "dressUpCategoriesArrowsLayer";
    struct Item {
        size_t index = 0;  // of the image or colour
        std::string image;
        Attributes attributes;  // of the image
        bool isThumbnail = true;
        const QzColorObject* colors = nullptr;  // it shows their tinted thumbnail under the image
    };

    void createItems() override;
    bool fillsFromTop() const override { return true; }
    stage::Rect getCategoriesDeckRect(DeckRect which) const override;
    bool isSlider() const { return m_puzzle.usingNewSlider.getBool(); }

    // --- The main deck, in DressUpItems.cpp
    void createDressUpObjects(QzLayer& layer, int category);
    std::vector<Item> itemsOf(const CGroupOfObjectsIdList& source) const;
    QzObjectStructPuzzle& addClassicItem(QzLayer& layer, const CGroupOfObjectsIdList& source,
                                         const Item& item, int category) const;
    bool addLockImage(QzObjectStructPuzzle& piece, const CMultipleItem& list, size_t entry,
                      stage::Point middle) const;
    static void addSliderItem(CDressUpSlideMenu& slide, const Item& item);
    void letScroll(QzObject& item, const Arrows& arrows) const;

    // --- The rest, in CDressUpHelper.cpp
    Arrows categoryArrows() const;
    std::vector<std::pair<std::string, std::string>> categoryImages() const;  // normal and selected
    void createCategoriesObjects(QzLayer& layer) const;
    void addSlides();
    template <class Slide>
    Slide* addSlide(const char* layer, int tag, stage::Rect area, float visibleItems) const;
    void addSlideArrows(CArrowsSlideMenu& slide, const char* layer, stage::Rect area,
                        const Arrows& arrows) const;
    bool isUpright() const;
    void raiseNewItems(QzLayer& layer, size_t kept) const;
};
