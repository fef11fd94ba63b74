#pragma once

#include "StrictStateMachine.h"
#include "TargetGroupController.h"

namespace DoctorGame {

// Is called from inside the request or the message that moves the tray, after the tray's own notification.
class ITrayControllerObserver {
public:
    virtual void onTrayEntering() {}
    virtual void onTrayExiting() {}

protected:
    virtual ~ITrayControllerObserver() = default;
};

// "Tray": the object "common.tray", which takes what comes off the patient. The controller posts "tray.enter"
// and "tray.exit"; content moves the tray, and then sends "entered" or "exited". Of the requests that come
// while it moves, the last one is carried out afterwards.
class TrayController : public DoctorController {
public:
    static constexpr const char* objectId = "common.tray";

    explicit TrayController(const ControllerContext& context);
    void enter() { m_machine.process("EvEnter"); }
    void exit() { m_machine.process("EvExit"); }
    bool isShown() const { return m_machine.isIn("Shown"); }
    bool isHidden() const { return m_machine.isIn("Hidden"); }
    void setObserver(ITrayControllerObserver* observer) { m_observer = observer; }  // the only one, or null
    const ITrayControllerObserver* observer() const { return m_observer; }

private:
    using Machine = StrictStateMachine<TrayController>;
    static const Machine::Table& table();
    void entering();
    void exiting();
    void turnBack() { m_turnsBack = true; }
    void carryOn() { m_turnsBack = false; }
    bool turnsBack() { return m_turnsBack; }

    Machine m_machine{*this, table(), "Tray"};
    Object m_trayObject;
    ITrayControllerObserver* m_observer = nullptr;
    bool m_turnsBack = false;
};

// A controller that works with the scene's tray, which must have been made before it under the name "tray".
class TrayUser : public TargetGroupController, public ITrayControllerObserver {
public:
    template <class T>
    static void addType(ControllersFactory& controllers, const std::string& type) {
        controllers.addRegistration(type, [](const ControllerContext& context) -> stage::Ptr<Controller> {
            if (trayOf(context)) return stage::make<T>(context);
            xmlError("Controller " + context.name + " requires tray controller, but it is not created yet");
            return nullptr;
        });
    }
    void clean() override;

protected:
    TrayUser(const ControllerContext& context, Unknown unknown);

    void callTray();     // observed
    void dismissTray();  // unobserved, unless another one waits for it
    bool isOverTray(const Object& object) const { return m_tray->isShown() && isOver(object, m_trayObject); }
    bool isTrayEnabled() const { return m_trayObject && m_trayObject->enabled.getBool(); }

    // Sends the tray away with the object; `carriedAway` follows at once. Another controller may observe the
    // tray meanwhile, for what another finger holds.
    void putOnTray(const Object& object);
    virtual void carriedAway(const Object&) {}
    void onTrayExiting() override;

    const stage::Ptr<TrayController> m_tray;
    Object m_trayObject;

private:
    static TrayController* trayOf(const ControllerContext& context);
    Object m_onTray;
};

}  // namespace DoctorGame
