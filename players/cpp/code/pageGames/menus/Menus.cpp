/*
 * Holds what the menus share: their registration, the adding of a menu's layer to a page, the
 * report of wrong ids and a short block on touches.
 */
#include "Menus.h"

#include <algorithm>
#include <limits>

#include "Actions.h"
#include "CQZActionsInterfaces.h"
#include "IGraphicInteface.h"
#include "Journal.h"
#include "Layer.h"

void registerActionsMenu();
void registerGamesMenu();
void registerLanguagesMenu();

namespace {
// Claims each touch that reaches it by returning true; the lowest possible priority number puts it
// ahead of other layers.
struct TouchCatcher : stage::Layer {
    TouchCatcher() { setTouchPriority(std::numeric_limits<int>::min()); }
    bool onTouchBegan(stage::Touch&, const stage::TouchEvent&) override { return true; }
};
}  // namespace

// Compares pointers, so the same layer is never listed twice; null is ignored.
void addMenuLayer(Layers& layers, const std::shared_ptr<QzLayer>& menu) {
    if (menu && std::ranges::find(layers, menu) == layers.end()) layers.push_back(menu);
}

void reportWrongButtonId(const std::string& id, const std::string& key) {
    const std::string text = "Wrong button Id - " + id;
    // The text goes through "%s" because an id could contain a percent sign.
    stage::log(6, "QZ", "%s", text.c_str());
    stage::messageBox(text, "Error in " + key);
}

void ignoreSecondTap() {
    const IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    stage::Node* page = engine ? engine->getMainLayer() : nullptr;
    if (!page) return;
    auto* catcher = stage::createPooled<TouchCatcher>();
    catcher->setTouchEnabled(true);
    page->addChild(catcher);
    // The catcher removes itself after 0.75 seconds, so nobody has to keep it.
    catcher->run(stage::Sequence::create(stage::Delay::create(0.75f), stage::RemoveSelf::create()));
}

void registerMenus() {
    registerActionsMenu();
    registerGamesMenu();
    registerLanguagesMenu();
}
