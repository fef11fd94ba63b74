#pragma once

#include "GameScope.h"
#include "PuzzleActionStructs.h"
#include "PuzzlePieces.h"
#include "WUSlideMenu.h"

// The two menus of the dress-up game, which its builder makes and fills. They talk through notifications.

// A slide menu with two arrows beside it. Every touch posts "SlideMenuTouched".
class CArrowsSlideMenu : public WUSlideMenu, public WUSlideMenuProtocol {
public:
    CArrowsSlideMenu() { setTouchDelegate(this); }
    void upOrLeftSelected() { setSpeed(-10); }  // for the callbacks of the arrows
    void downOrRightSelected() { setSpeed(10); }
    void informTouch(WUSlideMenu*) override;

    stage::Weak<stage::Menu> arrowsMenu;
    stage::Weak<QzObjectStructPlacementPuzzle> puzzleStruct;

protected:
    // Actions hold their data weakly, so the menu keeps that of its last tap.
    QzActionStructDressupTouchEnded& newAction(const char* type, int category);
    void play(QzObject* target);

    WUX::GameScope m_scope;

private:
    std::unique_ptr<QzActionStructDressupTouchEnded> m_action;
    std::unique_ptr<QzObjectStructPuzzle> m_touchedObject;
};

// The clothes of one category; an item's tag is its index there. It slides the deck's layers away and back
// when the categories menu asks for that.
class CDressUpSlideMenu : public CArrowsSlideMenu {
public:
    static CDressUpSlideMenu* menuWithItemsIndent(stage::Size itemSize, stage::Size menuSize, bool looped,
                                                  bool vertical, const Items& items = {}) {
        return stage::createPooled<CDressUpSlideMenu>(itemSize, menuSize, looped, vertical, items);
    }
    CDressUpSlideMenu();

    std::vector<stage::Weak<QzObject>> dressUpObjects;  // that show the category; actions play on the first
    int categoryIndex = 0;
    std::string categoryParticles, categoryType;

    void dressUpObjectSelected(const stage::MenuItem& item);  // for the callbacks of the items

private:
    void showOrHideOperation(const WUX::NotificationData& request);

    bool m_hidden = false;
};

// An item's tag is the index of its category, and its disabled image is its plain look. The first one begins
// as the selected one. A tap on the selected one hides the deck or shows it again.
class CCategoriesSlideMenu : public CArrowsSlideMenu {
public:
    static CCategoriesSlideMenu* menuWithItemsIndent(stage::Size itemSize, stage::Size menuSize, bool looped,
                                                     bool vertical, const Items& items = {}) {
        return stage::createPooled<CCategoriesSlideMenu>(itemSize, menuSize, looped, vertical, items);
    }
    CCategoriesSlideMenu();

    stage::Weak<QzObject> targetObject;  // actions play on it

    using Node::addChild;
    void addChild(Node* child, int z, int tag) override;
    void categorySelected(stage::MenuItem& item);  // for the callbacks of the items

private:
    void executeDressupCategoriesTouchEndedAction(bool fromVariable);

    int m_selectedCategory = 0;
};
