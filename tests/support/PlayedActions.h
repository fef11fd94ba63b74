#pragma once

#include "ActionXml.h"
#include "PlayingBook.h"

// Plays actions as content writes them, on an object of an open book.
//
//     play("scaleBy", "<qzScaleXBy>3</qzScaleXBy>");
//     frame();
struct PlayedActions : PlayingBook {
    QzObject& ball = addObject(layer, "ball");

    void play(const std::string& type, const std::string& xml = "", const char* on = "object") {
        ball.m_actionGroups.clear();
        QzActionsGroup& group = ::group(ball, "onTap").then(actionFrom(type, xml)).get();
        group.applyOn.setEnum(CApplyOnEnumData.resolve(on));
        group.autoActionRunEvery.setFloat(4);
        if (!ball.getEngineNode()) load();
        EXPECT_TRUE(touch(ball)) << type;
    }
};
