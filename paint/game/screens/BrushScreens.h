#pragma once

#include "ModalMenuBase.h"

// A grid of brushes from one sprite sheet, in which the current one is marked. It closes soon after a choice.
class BrushScreen : public ModalMenuBase {
protected:
    struct Look {
        std::string background, sheet, frameEnding;
        std::string unselectedFile;  // "" = the frame "empty_selection.png"
        int columns, borderZ;
        float cellHeight;
        stage::Point borderIndent, stateIndent, closeButton;  // in percent
    };
    void buildWith(Look look, const std::vector<TextureDescriptor>& brushes, int current);
    virtual void choose(int index, const std::string& name) = 0;

private:
    stage::Node* pictureOf(const std::string& name, bool isCurrent) const;
    void updateSlideMenu(int current);
    void selectedBrush(int index);
    void prepareToMoveBackToDrawing();

    Look m_look;
    std::vector<TextureDescriptor> m_brushes;
    stage::Ptr<WUSlideMenu> m_slideMenu;
    bool m_selectionMade = false;
};

// The textures.
class MoreBrushesModalMenuController : public BrushScreen {
    void build() override;
    void choose(int index, const std::string& name) override;
};

class BrushesTypeModalMenuController : public BrushScreen {
    void build() override;
    void choose(int index, const std::string& name) override;
};
