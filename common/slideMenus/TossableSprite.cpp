/*
 * Ties the sprite's updates to its time on the stage: they start after the base class has entered
 * and stop before it leaves.
 */
#include "TossableSprite.h"

#include "Director.h"
#include "Scheduler.h"

void TossableSprite::onEnterStage() {
    Sprite::onEnterStage();
    stage::Director::get().scheduler().scheduleUpdate(this);
}

void TossableSprite::onLeaveStage() {
    stage::Director::get().scheduler().unscheduleUpdate(this);
    Sprite::onLeaveStage();
}
