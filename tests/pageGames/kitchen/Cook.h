#pragma once

#include <cmath>

#include "GameScope.h"
#include "Node.h"
#include "RealBook.h"

// A child in the kitchen, whose finger stays down while it stirs, pours and rubs.
struct Cook : RealBook {
    // Takes the object to a point and goes round it until the notification comes.
    bool circle(const std::string& id, stage::Point middle, float radius, const std::string& until,
                double atMost = 20) {
        bool came = false;
        WUX::GameScope listening;
        listening.observe(until, [&] { came = true; });
        const stage::Point from = place(id);
        down(from.x, from.y);
        frames(2);
        stage::Point at;
        float angle = 0;
        waitUntil(
            [&] {
                angle += 0.2f;
                at = middle + stage::Point{std::cos(angle), std::sin(angle)} * radius;
                move(at.x, at.y);
                return came;
            },
            atMost);
        up(at.x, at.y);
        frames(3);
        return came;
    }

    void goOn(const std::string& arrow, const std::string& to) {
        seconds(1);
        tap(arrow);
        seconds(2);
        ASSERT_EQ(page(), "playground/" + to);
    }

    // A red square of 40 points, and what stands inside its element.
    std::string square(const std::string& id, int x, int y, const std::string& attributes = "",
                       const std::string& inside = "") {
        writePicture("square.png", 40, 40);
        return "<qzObject " +
               std::string(attributes.find("qzType") == std::string::npos ? "qzType='regularSprite' " : "") +
               attributes + " qzId='" + id + "'><qzImage>square.png</qzImage><qzBasePosition x='" +
               std::to_string(x) + "' y='" + std::to_string(y) + "'/>" + inside + "</qzObject>";
    }
    static std::string layer(const std::string& objects) {
        return "<qzLayer qzName='table'>" + objects + "</qzLayer>";
    }
    static std::string on(const std::string& notification, const std::string& action) {
        return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + notification +
               "'><qzAction " + action + "/></qzActionsGroup>";
    }
};
