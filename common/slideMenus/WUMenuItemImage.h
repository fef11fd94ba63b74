#pragma once

#include <string>

#include "SpriteMenuItem.h"

class QzLayer;
class QzObject;

// The item of a slider. It darkens while it is held and flashes dark when it is tapped. The notification
// NAME.popMenuItem makes it vanish and bounce back.
class WUMenuItemImage : public stage::SpriteMenuItem {
public:
    // From picture files, "" for none.
    static WUMenuItemImage* create(const std::string& normal, const std::string& selected,
                                   const std::string& disabled, Callback callback, const std::string& name);
    ~WUMenuItemImage() override;

    float darkenFactor = 0.66f;

    // Lays the children of an object over the item; their positions count from its middle.
    void buildObjectChildList(QzLayer* layer, const QzObject& object, Node& parent);
    void popUp();

    void setOpacity(uint8_t opacity) override;    // of its children, too
    void setColor(stage::Color3 color) override;  // of its three pictures
    void selected() override;
    void unselected() override;
    void activate() override;

private:
    struct Darkened {
        stage::Weak<Node> node;
        stage::Color3 plain, dark;
    };
    void addOverlay(Node& node, Node& parent, int z) const;
    void setObjectColorDeep(bool dark);
    void setObjectColorSoon(bool dark);
    void darken(Node& node);

    std::vector<Darkened> m_darkened;
    stage::Point m_restingScale;
};
