#pragma once

#include "PlayingBook.h"
#include "RecordXml.h"
#include "StructFactories.h"

// Plays actions as content writes them, on an object of an open book.
//
//     play("scaleBy", "<qzScaleXBy>3</qzScaleXBy>");
//     frame();
struct PlayedActions : PlayingBook {
    QzObject& ball = addObject(layer, "ball");

    void play(const std::string& type, const std::string& xml = "", const char* on = "object") {
        auto made = CCreativeStructActionsFactory::instance().create(CActionTypeEnumData.resolve(type));
        ASSERT_TRUE(made) << type;
        made->type.setEnum(type);
        EXPECT_EQ(fill(*made, xml), "") << type;
        ball.m_actionGroups.clear();
        QzActionsGroup& group = ::group(ball, "onTap").then(std::move(made)).get();
        group.applyOn.setEnum(CApplyOnEnumData.resolve(on));
        group.autoActionRunEvery.setFloat(4);
        if (!ball.getEngineNode()) load();
        EXPECT_TRUE(touch(ball)) << type;
    }
};
