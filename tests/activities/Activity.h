/*
 * Helps tests to write pages as XML and to talk to the controllers on them. Pages are put together
 * from sprite() and atStart(), whose actions create the controller; once the page runs, send()
 * passes it a message.
 */
#pragma once

#include "ControllerStructs.h"
#include "IContentController.h"
#include "QzScene.h"
#include "RealBook.h"

// A page that hosts a controller.
struct Activity : RealBook {
    using RealBook::RealBook;
    // Of an object that runs these actions when its page starts.
    static std::string atStart(const std::string& actions) {
        return R"(<qzObject qzType="lable" qzImage="-"><qzActionsGroup qzTrigger="automatic">)" + actions +
               "</qzActionsGroup></qzObject>";
    }
    static std::string sprite(const std::string& id, const std::string& image, int x, int y,
                              const std::string& inside = "") {
        return R"(<qzObject qzType="regularSprite" qzId=")" + id + R"(" qzImage=")" + image +
               R"("><qzBasePosition x=")" + std::to_string(x) + R"(" y=")" + std::to_string(y) + R"("/>)" +
               inside + "</qzObject>";
    }
    void send(const std::string& controller, const std::string& message, const std::string& from = "") {
        Controller* found = book().getCurrentScene()->getController(controller);
        // On failure this leaves only send(); the calling test goes on.
        ASSERT_TRUE(found);
        found->handleMessage(object(from), message, {});
        // Gives the message a few frames to take effect before the caller looks.
        frames(3);
    }
};
