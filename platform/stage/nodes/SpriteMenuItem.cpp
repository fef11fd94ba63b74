/*
 * Shows one of up to three picture nodes, as the item's enabled and selected state asks. Each
 * change of a picture or of that state ends in showImage, which works the choice out anew from the
 * base class, so the order of the changes doesn't matter. The pictures are children of the item,
 * and replace keeps slots and children in step.
 */
#include "SpriteMenuItem.h"

#include <algorithm>

namespace stage {

bool SpriteMenuItem::init(Node* normal, Node* selected, Node* disabled, Callback callback) {
    setNormalImage(normal);
    setSelectedImage(selected);
    setDisabledImage(disabled);
    return init(std::move(callback));
}

void SpriteMenuItem::setNormalImage(Node* image) {
    replace(m_normal, image);
    setContentSize(image ? image->contentSize() : Size{});
}

void SpriteMenuItem::selected() {
    MenuItem::selected();
    showImage();
}

void SpriteMenuItem::unselected() {
    MenuItem::unselected();
    showImage();
}

void SpriteMenuItem::setEnabled(bool enabled) {
    MenuItem::setEnabled(enabled);
    showImage();
}

void SpriteMenuItem::replace(Ptr<Node>& image, Node* by) {
    const Ptr<Node> old = std::exchange(image, by);
    // One node may fill two slots, so the old one leaves the children when no slot holds it any
    // more.
    if (old && old != m_normal && old != m_pressed && old != m_disabled) removeChild(old.get());
    if (by && by->parent() != this) {
        // Below children that were added before.
        const auto behind = std::count_if(children().begin(), children().end(),
                                          [](const auto& child) { return child->zOrder() < 0; });
        by->setZOrder(0);
        insertChildAt(static_cast<size_t>(behind), by);
    }
    // Puts the picture's lower left corner on the item's origin, whatever its anchor: 100 wide
    // with anchor 0.5 stands at x = 50.
    if (by)
        by->setPosition(by->anchor().x * by->contentSize().width, by->anchor().y * by->contentSize().height);
    showImage();
}

void SpriteMenuItem::showImage() {
    const Ptr<Node>& wanted = !enabled() ? m_disabled : isSelected() ? m_pressed : m_normal;
    const Ptr<Node>& shown = wanted ? wanted : m_normal;
    for (const auto& image : {m_normal, m_pressed, m_disabled})
        if (image) image->setVisible(image == shown);
}

}  // namespace stage
