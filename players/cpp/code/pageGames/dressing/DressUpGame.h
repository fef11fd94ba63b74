#pragma once

#include <memory>
#include <vector>

#include "DressUpSlideMenus.h"
#include "Layer.h"
#include "MiscCallBacks.h"

// What the decks of a page remember between two choices. The decks themselves belong to `PuzzleGame`.
class DressUpGame : public MiscCallBacks {
public:
    static DressUpGame& instance() { return WUX::pageState<DressUpGame>(); }

    // The layers that take touches now take none for a while. A later pause prolongs an earlier one.
    void pauseTouch(const std::vector<stage::Node*>& layers, double seconds);

    int selections = 0;      // since the deck was opened, or since the last notification of so many
    bool itemAdded = false;  // since the last one was taken off, or the category changed
    stage::Weak<CDressUpSlideMenu> slide;
    std::unique_ptr<QzObject> stamp;  // stands for the chosen item of a slider, which is no object

private:
    std::vector<stage::Weak<stage::Layer>> m_paused;
    int m_pause = 0;
};

void registerDressUpGame();
