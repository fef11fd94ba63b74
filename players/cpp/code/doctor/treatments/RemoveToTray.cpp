/*
 * Carries one object at a time to the tray, without a state machine. m_carried is the whole state:
 * set when a touch begins, and emptied when the object reaches the tray or is dropped, so a drag
 * ends in only one of the two ways.
 */
#include "Tray.h"

namespace DoctorGame {

// "RemoveToTray": any object whose touches it gets can be carried to the tray, while that is enabled:
// "target.toolpickedup", then either "target.ontray" and "target.exit" or "target.tooldropped".
class RemoveToTrayController : public TrayUser {
public:
    explicit RemoveToTrayController(const ControllerContext& context)
        : TrayUser(context, sentTo("RemoveToTray")) {
        // Only the check is made; no list of activated objects is kept.
        onMessage("activate",
                  [this](const Object& object, const Params&) { mayActivate(object, "RemoveToTray"); });
        takeTouchMessages();
        m_trayObject = find(TrayController::objectId);
    }

private:
    void touchBegan(const Object& object) override {
        m_carried = object;
        announce(object, "toolpickedup");
        callTray();
        m_tray->setObserver(nullptr);
    }

    void touchMoved(const Object&) override {
        if (!isTrayEnabled() || !isOverTray(m_carried)) return;
        announce(m_carried, "ontray");
        m_tray->setObserver(this);
        // Emptying m_carried here makes touchEnded() return early, so an object left on the tray
        // is not also reported as dropped. The observer is set just before, having been taken off
        // at pick-up.
        putOnTray(std::exchange(m_carried, {}));
    }
    void carriedAway(const Object& object) override { announce(object, "exit", true); }

    void touchEnded(const Object&) override {
        if (!m_carried) return;
        dismissTray();
        announce(std::exchange(m_carried, {}), "tooldropped", true);
    }

    void announce(const Object& object, const std::string& word, bool byName = false) const {
        post("target." + word, object);
        if (byName && object) post("target." + getTargetName(object) + word, object);
        tell(object, "target." + word);
    }

    Object m_carried;
};

void registerRemoveToTray(ControllersFactory& controllers) {
    TrayUser::addType<RemoveToTrayController>(controllers, "RemoveToTray");
}

}  // namespace DoctorGame
