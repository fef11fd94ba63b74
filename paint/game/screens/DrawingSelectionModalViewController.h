#pragma once

#include "ModalMenuBase.h"

// The screen of colouring pages: first the categories, then the pages of one. The category "clear" takes the
// drawing away, and the pages of "bg_colors" are the background colours.
class DrawingSelectionModalViewController : public ModalMenuBase {
public:
    static void loadDrawing(ModalMenuDelegate& delegate, int category, int page);  // without a screen

private:
    void build() override;
    WUSlideMenu* addThreeColumns(const std::string& name, const std::vector<stage::Node*>& pictures,
                                 const Choice& chosen);
    void categorySelected(int index);
    void paintingSelected(int category, int page);
    void backButtonPressed();
    void slideMenus(float way, std::function<void()> then);

    stage::Ptr<stage::Menu> m_categoriesMenu, m_pagesMenu, m_buttonsMenu;
    bool m_isAnimating = false;
};
