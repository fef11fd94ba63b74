#pragma once

#include "Sprite.h"
#include "TossingEngine.h"

// A sprite that can be thrown. While it is on the stage it steps its engine once per frame, drawn or not.
class TossableSprite : public stage::Sprite {
public:
    static TossableSprite* spriteWithFile(const std::string& file) {  // null when it can't be loaded
        return stage::createPooled<TossableSprite>(file);
    }
    TossingEngine* getEngine() { return &m_engine; }

    void onEnterStage() override;
    void onLeaveStage() override;
    void update(float) override { m_engine.moveAndScale(); }

private:
    TossingEngine m_engine;
};
