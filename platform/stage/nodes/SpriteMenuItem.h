#pragma once

#include "MenuItem.h"

namespace stage {

// A menu item that shows one of three pictures: normal, selected (a finger rests on it), disabled. Any may be
// missing (then the normal one stays), and one node may serve twice. The item has the normal picture's size;
// its other children lie above the pictures, or behind them with a z below 0.
class SpriteMenuItem : public MenuItem {
public:
    static SpriteMenuItem* create(Node* normal, Node* selected = nullptr, Node* disabled = nullptr,
                                  Callback callback = {}) {
        return createPooled<SpriteMenuItem>(normal, selected, disabled, std::move(callback));
    }
    using MenuItem::init;
    virtual bool init(Node* normal, Node* selected, Node* disabled, Callback callback);

    Node* normalImage() const { return m_normal.get(); }
    Node* selectedImage() const { return m_pressed.get(); }
    Node* disabledImage() const { return m_disabled.get(); }
    void setNormalImage(Node* image);
    void setSelectedImage(Node* image) { replace(m_pressed, image); }
    void setDisabledImage(Node* image) { replace(m_disabled, image); }

    void selected() override;
    void unselected() override;
    void setEnabled(bool enabled) override;

private:
    void replace(Ptr<Node>& image, Node* by);
    void showImage();

    Ptr<Node> m_normal, m_pressed, m_disabled;
};

}  // namespace stage
