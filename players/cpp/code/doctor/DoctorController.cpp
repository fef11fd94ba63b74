/*
 * Carries messages and touches from content to a controller and its notifications back to the
 * scene. Messages run the handlers that the constructor registered with onMessage; touches end in
 * the virtual touchBegan, touchMoved and touchEnded, whether they come as direct calls or as
 * messages. Notifications get the controller's name as prefix and usually m_tool as sender. Along
 * the way the completion state is kept, from which a single usage event is sent, on completion or
 * in clean.
 */
#include "DoctorController.h"

#include "Alerts.h"
#include "Analytics.h"
#include "Numbers.h"
#include "QzScene.h"
#include "qzLog.h"

namespace DoctorGame {

int intParam(const Params& params, size_t index) {
    int number = 0;
    if (index < params.size()) stage::leadingNumber(params[index], number);
    return number;
}

DoctorController::DoctorController(const ControllerContext& context, Unknown unknown)
    : Controller(context.name),
      m_creative(context.creative),
      m_prefix(concatControllerNameToSuffix("")),
      m_scene(&context.scene),
      m_unknown(std::move(unknown)) {}

void DoctorController::clean() {
    m_scope.end();
    sendFlurryInfo();
}

// --- From content

bool DoctorController::isGiven(const QzObject* object, const std::string& word) const {
    if (!object) qzLog(6, "QZ", "%s: \"%s\" came without an object", name().c_str(), word.c_str());
    return object;
}

void DoctorController::handleTouchBegan(QzObject* object) {
    if (!isGiven(object, "touchesBegan")) return;
    noteTouch();
    touchBegan(object);
}

void DoctorController::handleTouchMoved(QzObject* object) {
    if (isGiven(object, "touchesMoved")) touchMoved(object);
}

void DoctorController::handleTouchEnded(QzObject* object) {
    if (!isGiven(object, "touchesEnded")) return;
    noteTouch();
    touchEnded(object);
}

// All handlers registered for the word run, in the order of registration. They must not register
// further messages, because the loop walks m_messages itself.
void DoctorController::handleMessage(QzObject* object, const std::string& message, const Params& params) {
    bool known = false;
    for (const auto& [word, handler] : m_messages) {
        if (word != message) continue;
        known = true;
        handler(object, params);
    }
    if (!known) xmlError(m_unknown.before + message + m_unknown.after);
}

void DoctorController::onMessage(const std::string& word, std::function<void(const Params&)> handler) {
    m_messages.push_back({word, [handler](QzObject*, const Params& params) { handler(params); }});
}

void DoctorController::onMessage(const std::string& word,
                                 std::function<void(const Object&, const Params&)> handler) {
    // A message without its object still counts as known: it is logged, and the alert about
    // unknown messages stays away.
    m_messages.push_back({word, [=, this](QzObject* object, const Params& params) {
                              if (isGiven(object, word)) handler(object, params);
                          }});
}

void DoctorController::takeTouchMessages() {
    m_messages.push_back({"touchesBegan", [this](QzObject* object, auto&) { handleTouchBegan(object); }});
    m_messages.push_back({"touchesMoved", [this](QzObject* object, auto&) { handleTouchMoved(object); }});
    m_messages.push_back({"touchesEnded", [this](QzObject* object, auto&) { handleTouchEnded(object); }});
}

void DoctorController::takeZoomedInMessages() {
    m_messages.push_back(
        {"zoomedInTouchBegan", [this](QzObject* object, auto&) { handleTouchBegan(object); }});
    m_messages.push_back(
        {"zoomedInTouchMoved", [this](QzObject* object, auto&) { handleTouchMoved(object); }});
}

// --- Objects

Object DoctorController::find(const std::string& id) const {
    return m_creative.findObjectInScene(m_scene.get(), id);
}

Object DoctorController::require(const std::string& what, const std::string& id) const {
    const Object object = find(id);
    if (!object) xmlError(what + " (" + id + ") not found");
    return object;
}

ObjectList DoctorController::findTargets() const {
    ObjectList targets;
    for (QzObject* target : m_creative.findObjectsInScene(m_scene.get(), fullName("target.")))
        targets.add(target);
    return targets;
}

bool DoctorController::mayActivate(const Object& object, const std::string& who) const {
    if (isTarget(object)) return true;
    xmlError(who + " illegal activation (" + idOf(object) + "). Must start with: " + fullName("target."));
    return false;
}

// With a controller named "Lamp" the prefix has 12 characters: "Lamp.target.arm" gives "arm", but
// "Lamp.patch.arm" gives "rm". Check isTarget first where other ids can occur.
std::string DoctorController::ownName(const Object& target) const {
    const std::string id = idOf(target);
    const size_t prefix = fullName("target.").size();
    return id.size() < prefix ? id : id.substr(prefix);
}

bool DoctorController::isOver(const Object& moved, const Object& area) const {
    return moved && area && m_creative.checkCollision(moved.get(), area.get(), false);
}

// When the tool covers several targets, the one added to the list first wins, not the nearest.
Object DoctorController::firstUnderTool(const ObjectList& targets) const {
    return targets.first([this](const Object& target) { return isOver(m_tool, target); });
}

// --- To content

void DoctorController::postAsIs(const std::string& notification, const Object& sender) const {
    m_creative.executeNotification(notification, sender.get());
}

void DoctorController::postAbout(const Object& target, const std::string& word) const {
    if (target) post(getTargetName(target) + word);
}

void DoctorController::tell(const Object& target, const std::string& word) const {
    if (target) m_creative.executeTargetedNotification(fullName(word + ".specific"), target.get());
}

// The target is taken by value because post lets content react, which may change the member that
// the caller passed. If the object is deleted meanwhile, the weak copy is null and tell skips it.
void DoctorController::postAndTell(Object target, const std::string& word) const {
    post(word);
    tell(target, word);
}

// Goes from the general to the particular: the whole scene hears the bare word, then the word with
// the target's name, and last the target alone. The copy of the target serves as in postAndTell.
void DoctorController::report(Object target, const std::string& word) const {
    post(word);
    postAbout(target, word);
    tell(target, word);
}

void DoctorController::reportPickUp(const ObjectList& targets) const {
    post("toolpickedup");
    // Walks a copy, so that listeners may change the list meanwhile. An object deleted on the way
    // turns null in the copy too, and both calls pass over it.
    for (const Object& target : targets.all()) {
        postAbout(target, "toolpickedup");
        tell(target, "toolpickedup");
    }
}

void DoctorController::xmlError(const std::string& text) { WUX::qz_alert_user("XML Error", text + "\n"); }

void DoctorController::unrecognized(const std::string& who, const Object& activated) const {
    xmlError(who + " was asked to activate an object with unrecofnized ID: " + idOf(activated));
}

// --- Progress

void DoctorController::setFlag(const char* suffix, bool value) const {
    // There is no dot between name and suffix, unlike in notifications: "Lamp" gives
    // "LampIsChecked".
    m_creative.setVariable(name() + suffix, value ? "1" : "0");
}

void DoctorController::setCompletionState(Completion state) {
    m_completion = state;
    if (state == completed) sendFlurryInfo();
}

// Only lifts unused to touched, so a later touch can't take back partial or completed, and an
// untracked controller stays untracked.
void DoctorController::noteTouch() {
    if (m_completion == unused) m_completion = touched;
}

// Partial is set before the check, and finish replaces it after the last target. Deleted objects
// don't count in empty(), so with two targets, one of them deleted, treating the other completes
// the work.
void DoctorController::strikeOff(ObjectList& targets, const Object& treated) {
    targets.remove(treated);
    setCompletionState(partial);
    if (targets.empty()) finish();
}

void DoctorController::sendFlurryInfo() {
    // The exchange stands last so that a call without tracking or scene doesn't use up the one
    // report.
    if (m_completion == untracked || !m_scene || !std::exchange(m_reportPending, false)) return;
    // Indexed by Completion, so the order must follow that enum. The empty first entry belongs to
    // untracked, which returned above.
    constexpr const char* words[]{"", "QZ_Unused", "QZ_Touched", "QZ_Partial", "QZ_Completed"};
    const std::string event = "QZ_QZ_ToolUsage" + m_scene->name.getString();
    const std::string value = name() + "_" + words[m_completion];
    qzPrint("Tool Usage Analytic, event name: %s param value: %s", event.c_str(), value.c_str());
    WUX::Analytics::logEvent(false, event, WUX::Analytics::Pairs{{"QZ_UsageParam", value}}, 1);
}

}  // namespace DoctorGame
