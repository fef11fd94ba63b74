/*
 * Builds a page from nested strings: act() goes into on(), on() into thing(), and thing() into
 * layer(), whose text is handed over when the book is opened. The constructor writes the files
 * such pages need. The Lua behaviour and the functions of a test meet in the table hooks: the
 * behaviour enters its targets there and calls the functions it finds. What it notes collects
 * until said() takes it.
 */
#pragma once

#include "CVarsContainer.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "Node.h"
#include "QZSimpleAudioEngine.h"
#include "RealBook.h"

// The real book, with short ways to write a page. It has "red.png" and "blue.png" (100 x 100), "tone.wav",
// and the behaviour "Hook", which notes what happens to its target in the variable "said" and then calls the
// script function named after both: `hooks.ball_start`. `add(id)` and `remove(id)` work on the layer "main".
struct SmallBook : RealBook {
    using Text = const std::string&;

    SmallBook() {
        writePicture("red.png", 100, 100);
        writePicture("blue.png", 100, 100, {0, 0, 255, 255});
        folders.writeSound("content/tone.wav");
        folders.write("content/packages/hooks/hooks.manifest", "<Dependencies/>");
        // A note is page, id, event and a space, such as "one:ball.start ". The script function is
        // looked up after noting, and a missing one is skipped. Targets are kept by id, so a later
        // target with the same id replaces the earlier one.
        folders.write("content/packages/hooks/Hook.bvr", R"(
            return Behavior.createBehavior("Hook", function(self)
                self:property { name = "page", initial = "" }
                local function happens(what)
                    local id = self._behaviorTarget:getTargetId()
                    vars:setVar("said", vars:getStringVar("said") .. self.page .. id .. "." .. what .. " ")
                    if hooks[id .. "_" .. what] then hooks[id .. "_" .. what]() end
                end
                function self:initOnce() hooks.targets[self._behaviorTarget:getTargetId()] = self._behaviorTarget end
                function self:start() happens("start") end
                function self:reset() happens("reset") end
                function self:destroy() happens("destroy") end
                function self:onTouchBegan() happens("touch") return false end
                function self:hello() happens("hello") end
                return self
            end))");
        script("");
    }
    // Replaces hooks.lua as a whole, so it is called before the book is opened. The functions of
    // the test come last and can use remove and add. Both need a Hook on the layer main. remove
    // returns true, so it can serve as a condition that holds.
    void script(Text hooks) const {
        folders.write("content/packages/hooks/hooks.lua", R"(
            hooks = { targets = {} }
            function remove(id) hooks.targets.main:removeChildObjectWithId(id) return true end
            function add(id) hooks.targets.main:createObjectAsChild { qzType = "regularSprite", qzId = id, qzImage = "red.png" } end
            )" + hooks);
    }

    static inline const std::string hook = "<qzBehavior qzName='Hook'/>";
    static std::string layer(Text name, Text inside, Text attributes = "") {
        return "<qzLayer qzName='" + name + "' " + attributes + ">" + inside + "</qzLayer>";
    }
    // Given attributes replace the default ones entirely, so they have to name the type again.
    static std::string thing(Text id, Text inside = "",
                             Text attributes = "qzType='regularSprite' qzImage='red.png'") {
        return "<qzObject " + attributes + " qzId='" + id + "'><qzBasePosition x='50' y='50'/>" + inside +
               "</qzObject>";
    }
    static std::string parts(Text objects) { return "<qzObjects>" + objects + "</qzObjects>"; }
    static std::string on(Text notification, Text inside) {
        return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + notification + "'>" +
               inside + "</qzActionsGroup>";
    }
    // Values stand between single quotes and aren't escaped, so a script inside an attribute uses
    // double quotes.
    static std::string act(Text type, Text attributes = "", Text inside = "") {
        return "<qzAction qzType='" + type + "' " + attributes + ">" + inside + "</qzAction>";
    }
    static std::string set(Text variable, Text value = "qzConst='1'") {
        return act("setVariable", "qzVariable='" + variable + "'", "<qzOperator " + value + "/>");
    }

    QzLayer& layerNamed(Text name) const {
        return *CCreativeStructHelper::getLayer(book().getCurrentScene(), name);
    }
    // Each id is followed by a space: "a d " for two objects, "" for none.
    std::string idsIn(Text name) const {
        std::string ids;
        for (const auto& each : layerNamed(name).m_childObjects) ids += each->getTargetId() + " ";
        return ids;
    }
    // Reading empties the notes, so the next call tells what happened since this one.
    std::string said() const {
        const std::string text = var("said");
        WUX::CVarsContainer::instance().setVar("said", "", false);
        return text;
    }
    static auto& audio() { return qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine(); }
};
