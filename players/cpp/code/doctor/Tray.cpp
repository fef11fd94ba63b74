/*
 * Runs the tray's movement as a state machine, and lets several controllers share the one tray
 * through a single observer pointer. A user calls the tray and becomes its observer, then either
 * dismisses it or puts an object on it. When the tray starts to leave, the observer hands over its
 * object, or calls the tray back if it still waits for one.
 */
#include "Tray.h"

namespace DoctorGame {

const TrayController::Machine::Table& TrayController::table() {
    using T = TrayController;
    // Requests made during a movement only set or clear m_turnsBack; the message that ends the
    // movement then picks the next state. For example, EvExit while Entering sets the flag, so
    // EvEntered leads to Exiting instead of Shown. The rows guarded by turnsBack must stay ahead
    // of the unconditional ones for the same event.
    static const Machine::Table table{{
                                          {"Hidden", "tray hidden"},
                                          {"Entering", "tray entering", &T::entering},
                                          {"Shown", "tray shown"},
                                          {"Exiting", "tray exiting", &T::exiting},
                                      },
                                      {
                                          {"Hidden", "EvEnter", always, nothing, "Entering"},
                                          {"Entering", "EvEnter", always, &T::carryOn},
                                          {"Entering", "EvExit", always, &T::turnBack},
                                          {"Entering", "EvEntered", &T::turnsBack, nothing, "Exiting"},
                                          {"Entering", "EvEntered", always, nothing, "Shown"},
                                          {"Shown", "EvExit", always, nothing, "Exiting"},
                                          {"Exiting", "EvEnter", always, &T::turnBack},
                                          {"Exiting", "EvExit", always, &T::carryOn},
                                          {"Exiting", "EvExited", &T::turnsBack, nothing, "Entering"},
                                          {"Exiting", "EvExited", always, nothing, "Hidden"},
                                      }};
    return table;
}

TrayController::TrayController(const ControllerContext& context)
    : DoctorController(context, sentTo("Tray Controller")), m_trayObject(require("Tray object", objectId)) {
    onMessage("entered", [this](const Params&) { m_machine.process("EvEntered"); });
    onMessage("exited", [this](const Params&) { m_machine.process("EvExited"); });
    m_machine.start();
}

void TrayController::entering() {
    carryOn();
    postAsIs("tray.enter", m_trayObject);
    if (m_observer) m_observer->onTrayEntering();
}

void TrayController::exiting() {
    // The flag is cleared before the observer is told, because the observer may call enter() from
    // there, and that sets the flag again. Clearing it later would lose the request.
    carryOn();
    postAsIs("tray.exit", m_trayObject);
    if (m_observer) m_observer->onTrayExiting();
}

// --- Its users

TrayController* TrayUser::trayOf(const ControllerContext& context) {
    // Null too if the controller of that name is of another type; addType then makes no user, so
    // m_tray can be used without a check.
    return dynamic_cast<TrayController*>(context.others.getController("tray"));
}

TrayUser::TrayUser(const ControllerContext& context, Unknown unknown)
    : TargetGroupController(context, std::move(unknown)), m_tray(trayOf(context)) {}

void TrayUser::clean() {
    m_tray->setObserver(nullptr);
    TargetGroupController::clean();
}

void TrayUser::callTray() {
    m_tray->setObserver(this);
    if (!m_tray->isShown()) m_tray->enter();  // another finger may have called it
}

void TrayUser::dismissTray() {
    // A tray without an observer may be sent away as well, but not one that another user observes.
    if (m_tray->observer() && m_tray->observer() != this) return;
    m_tray->setObserver(nullptr);
    if (!m_tray->isHidden()) m_tray->exit();
}

void TrayUser::putOnTray(const Object& object) {
    m_onTray = object;
    m_tray->exit();
    // If this user is the observer, exit() on a shown tray has already emptied m_onTray through
    // onTrayExiting. What is still there, for instance because another user observes, is delivered
    // here, so carriedAway runs once per object.
    if (m_onTray) carriedAway(std::exchange(m_onTray, {}));
}

void TrayUser::onTrayExiting() {
    if (!m_onTray) return m_tray->enter();  // another one sends it away, but this one still waits for it
    carriedAway(std::exchange(m_onTray, {}));
    m_tray->setObserver(nullptr);
}

}  // namespace DoctorGame
