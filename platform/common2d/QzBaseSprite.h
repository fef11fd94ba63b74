#pragma once

#include <optional>

#include "NodeLoader.h"
#include "Sprite.h"

namespace VodiradOdov {

// What the games' fingers tap and drag: items, plates, needles, buttons.
class QzBaseSprite : public stage::Sprite {
public:
    static QzBaseSprite* create() { return stage::createPooled<QzBaseSprite>(); }
    static QzBaseSprite* create(const std::string& path) { return stage::createPooled<QzBaseSprite>(path); }
    static void registerZvbNodeLoader(WUX::NodeLoaderLibrary& library);  // as the class "QzBaseSprite"

    bool isEnabled() const { return m_enabled; }
    void setEnabled(bool enabled) { m_enabled = enabled; }
    bool isTouched(const stage::Touch& touch) const;       // never while it is hidden or disabled
    bool isTouchingObject(const stage::Node* node) const;  // their boxes overlap, under whatever parents
    void moveToTouch(const stage::Touch& touch);

    // Where it belongs, in the parent's space: the first position that it was given, unless set.
    stage::Point getBasePosition() const { return m_basePosition.value_or(position()); }
    void setBasePosition(stage::Point position) { m_basePosition = position; }
    stage::Action* getGoToAction() const;  // a new action that takes it there

    void bringToFront();
    void bringToBack();

    using Sprite::setPosition;
    void setPosition(stage::Point position) override;

private:
    std::optional<stage::Point> m_basePosition;
    bool m_enabled = true;
};

}  // namespace VodiradOdov
