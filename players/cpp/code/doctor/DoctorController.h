#pragma once

#include <functional>

#include "ControllersContainer.h"
#include "CreativeStructInterface.h"
#include "GameScope.h"
#include "SceneObjects.h"

namespace DoctorGame {

using Params = std::vector<std::string>;
int intParam(const Params& params, size_t index);  // the number that it begins with, otherwise 0

// What all controllers of the doctor game share. A constructor names the messages that it takes, finds its
// objects and starts its machine. Below, "N" is the controller's name.
class DoctorController : public Controller {
public:
    void handleTouchBegan(QzObject* object) final;
    void handleTouchMoved(QzObject* object) final;
    void handleTouchEnded(QzObject* object) final;
    void handleMessage(QzObject* object, const std::string& message, const Params& params) final;
    void clean() override;

protected:
    // What stands around the word in the alert about an unknown message.
    struct Unknown {
        std::string before, after = {};
    };
    static Unknown sentTo(const std::string& who) { return {"Unknown message sent to " + who + " (", ")"}; }
    DoctorController(const ControllerContext& context, Unknown unknown);

    // --- From content
    void onMessage(const std::string& word, std::function<void(const Params&)> handler);
    // Only with an object.
    void onMessage(const std::string& word, std::function<void(const Object&, const Params&)> handler);
    void takeTouchMessages();     // "touchesBegan", "touchesMoved" and "touchesEnded"
    void takeZoomedInMessages();  // "zoomedInTouchBegan" and "zoomedInTouchMoved"
    virtual void touchBegan(const Object&) {}
    virtual void touchMoved(const Object&) {}
    virtual void touchEnded(const Object&) {}

    // --- Objects
    std::string fullName(const std::string& suffix) const { return m_prefix + suffix; }
    Object find(const std::string& id) const;
    Object require(const std::string& what, const std::string& id) const;  // alerts "what (id) not found"
    ObjectList findTargets() const;
    bool idIs(const Object& object, const std::string& suffix) const {
        return idOf(object) == fullName(suffix);
    }
    bool idBegins(const Object& object, const std::string& suffix) const {
        return idOf(object).starts_with(fullName(suffix));
    }
    bool isTool(const Object& object) const { return idIs(object, "tool"); }
    bool isTarget(const Object& object) const { return idBegins(object, "target."); }
    bool isPatch(const Object& object) const { return idBegins(object, "patch."); }
    bool mayActivate(const Object& object, const std::string& who) const;  // isTarget, or an alert
    // "arm" of "N.target.arm". The prefix is cut by its length alone; an id that is too short stays whole.
    std::string ownName(const Object& target) const;
    std::string getTargetName(const Object& target) const { return ownName(target) + "."; }

    // False when an object is missing.
    bool isOver(const Object& moved, const Object& area) const;
    bool isTouched(const Object& object) const { return object && m_creative.isObjectTouched(object.get()); }
    Object firstUnderTool(const ObjectList& targets) const;

    // --- To content. What goes to the whole scene comes from the tool, unless a sender is named.
    void postAsIs(const std::string& name, const Object& sender) const;
    void post(const std::string& word, const Object& sender) const { postAsIs(fullName(word), sender); }
    void post(const std::string& word) const { post(word, m_tool); }      // "N.word"
    void postAbout(const Object& target, const std::string& word) const;  // "N.arm.word"
    void tell(const Object& target, const std::string& word) const;       // "N.word.specific", to it alone
    void postAndTell(Object target, const std::string& word) const;
    void report(Object target, const std::string& word) const;  // post, postAbout, tell
    void reportPickUp(const ObjectList& targets) const;  // "toolpickedup": post; postAbout and tell for each
    static void xmlError(const std::string& text);
    void unrecognized(const std::string& who, const Object& activated) const;

    // --- Progress
    void setIsCured(bool cured) const { setFlag("IsChecked", cured); }
    void setIsCuredFirstTime(bool cured) const { setFlag("IsCheckedFirstTime", cured); }
    bool getIsCured() const { return m_creative.getVariable(name() + "IsChecked") == "1"; }
    // Reported once: when it is completed, or else when the page is left. Never while it is `untracked`.
    enum Completion { untracked, unused, touched, partial, completed };
    void setCompletionState(Completion state);
    virtual void noteTouch();
    void finish() { setCompletionState(completed), post("allvisited"), setIsCured(true); }
    void strikeOff(ObjectList& targets, const Object& treated);  // partial, and finished after the last

    CreativeStructInterface& m_creative;
    std::string m_prefix;  // "N."
    Object m_tool;
    WUX::GameScope m_scope;

private:
    struct Message {
        std::string word;
        std::function<void(QzObject*, const Params&)> handler;
    };
    bool isGiven(const QzObject* object, const std::string& word) const;
    void setFlag(const char* suffix, bool value) const;
    void sendFlurryInfo();

    stage::Weak<QzScene> m_scene;
    std::vector<Message> m_messages;
    Unknown m_unknown;
    Completion m_completion = untracked;
    bool m_reportPending = true;
};

}  // namespace DoctorGame
