/*
 * Builds a row of picture buttons on the main layer and swaps the picture of one object when a
 * button is picked. Each button's tag is its index in the object's image list, and the shared
 * callback passes that tag to the image replacer. The row itself has a fixed tag, by which opening
 * a new one removes the old one.
 */
#include "EditingMenu.h"

#include <algorithm>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "DebugDrawing.h"
#include "IGraphicInteface.h"
#include "IImageReplacer.h"
#include "ImageMenuItem.h"
#include "Menu.h"
#include "QzObject.h"
#include "Sprite.h"

using namespace stage;
using Interfaces = CQZActionsInterfaces;

bool isEdited(const QzObject& object) {
    const auto* drawing = dynamic_cast<const DebugDrawing*>(object.getEngineNode());
    return drawing && drawing->m_showTouchArea && object.editable.getBool() &&
           dynamic_cast<const Sprite*>(object.getEngineNode());
}

void openEditingMenu(QzObject& object) {
    constexpr float left = 50, middle = 80, gap = 5;
    Node* page = Interfaces::ms_pGraphicInteface ? Interfaces::ms_pGraphicInteface->getMainLayer() : nullptr;
    if (!page) return;
    page->removeChildByTag(editingMenuTag);

    // The object is held weakly: if it has gone by then, the row just closes.
    const auto pick = [edited = Weak<QzObject>(&object)](MenuItem* item) {
        if (edited && Interfaces::ms_pImageReplacer)
            Interfaces::ms_pImageReplacer->replaceSpriteImage(edited.get(), item->tag());
        item->parent()->removeFromParent();
    };
    Menu* menu = Menu::create();
    // The object needs a node here; isEdited() is false without one.
    const Node& shown = *object.getEngineNode();
    float end = left;
    for (int i = 0; i < static_cast<int>(object.image.getStringListSize()); ++i) {
        const std::string file = WUX::CMService::lookForFile(object.image.getStringSafely(size_t(i)));
        if (i == object.activeImageIndex.getInt() || file.empty()) continue;
        MenuItem* item = ImageMenuItem::create(file, file, "", pick);
        item->setScale(shown.scaleX(), shown.scaleY());
        const Size size = item->boundingBox().size();
        // A picture 40 wide is centred at 50 + 20 = 70, and the next one starts at 95.
        item->setPosition(end + size.width / 2, std::max(middle, size.height / 2 + gap));
        end += size.width + gap;
        menu->addChild(item, 0, i);
    }
    if (!menu->children().empty()) page->addChild(menu, page->highestChildZ() + 1, editingMenuTag);
}
