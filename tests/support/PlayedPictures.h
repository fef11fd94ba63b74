#pragma once

#include "ActionXml.h"
#include "EnginePage.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "Touch.h"

// Actions that need real layers and pictures, on a page of 200 x 200 points.
//
//     QzObject& ball = add("regularSprite", "ball.png", {50, 50});
//     show();
//     play(ball, "scaleScene", "<qzScaleX>0.5</qzScaleX>");
//     frame();
struct PlayedPictures : EnginePage {
    PlayedPictures() : EnginePage(200, 200) { picture("ball.png", 20, 20, {255, 0, 0, 255}); }

    // It works on the object, or else on its layer.
    void play(QzObject& object, const std::string& type, const std::string& xml = "", bool onLayer = false) {
        QzActionsGroup& group = *played.emplace_back(std::make_unique<QzActionsGroup>());
        if (onLayer) group.applyOn.setEnum(valueOf(CApplyOnEnumData, "layer"));
        GroupBuilder(group).then(actionFrom(type, xml));
        engine.playActionGroup(&layer, &object, &group, 0, false, nullptr);
    }
    static stage::Point seen(const QzObject& object) {
        const stage::Node& node = *object.getEngineNode();
        return node.parentToWorld() * node.position();
    }
    static stage::Ptr<stage::Touch> finger(stage::Point place) {
        return stage::make<stage::Touch>(1, stage::Point{place.x, 200 - place.y});
    }

    std::vector<std::unique_ptr<QzActionsGroup>> played;
};
