#pragma once

#include "Sprite.h"
#include "ZVBDynamicProperties.h"
#include "ZvbObject.h"

namespace WUX {

// The sprite that scene files of animated objects are made of.
class WUSprite : public stage::Sprite, public ZVBDynamicProperties, public ZvbObject {
public:
    static WUSprite* create() { return stage::createPooled<WUSprite>(); }
};

}  // namespace WUX
