/*
 * Holds what the steps of a recipe have in common: finding the objects they name, making ready
 * actions, and adding small sets of groups. The makers of actions only fill in a record, which
 * takes effect when a group plays it. The other helpers change the object they are given at once,
 * and their groups do the rest while the page runs.
 */
#include "Kitchen.h"

#include "Action.h"
#include "ActionInfo.h"
#include "CurrentPage.h"
#include "FeatureState.h"
#include "qzLog.h"

namespace kitchen {

namespace {
template <class Place>
QzObject* findIn(const Place& place, const std::string& id) {
    QzObject* object = CCreativeStructHelper::getObjectByQzId(&place, id);
    // The id "0" stands for an object that is left out on purpose, so it gives no message; callers
    // have to test for null either way.
    if (!object && id != "0")
        qzLog(6, "QZ", "Can't find object with qzId %s in %s", id.c_str(), place.name.getString().c_str());
    return object;
}

// A type of its own keeps these clean-ups apart from the page state of other features.
struct SwitchedObjects : WUX::FeatureState {};
}  // namespace

QzObject* find(const QzScene& scene, const CBaseString& id) { return findIn(scene, id.getString()); }
QzObject* find(const QzLayer& layer, const CBaseString& id) { return findIn(layer, id.getString()); }

GroupBuilder::Action isInPlace(const std::string& movedId, const std::string& placeId, int tolerance,
                               const std::string& inPlace, const std::string& notInPlace) {
    return action<QzActionStructIsInPlace>("isObjectInPlace", [&](auto& a) {
        a.movedObjectId.setString(movedId);
        a.placedObjectId.setString(placeId);
        a.inPlaceTolerance.setInt(tolerance);
        a.inPlaceNotification.setString(inPlace);
        a.notInPlaceNotification.setString(notInPlace);
    });
}

GroupBuilder::Action tiltTowards(const QzObject& dragged, const QzObject& goal, float degrees) {
    return action<QzActionStructRotateToDistance>("rotateAccordingToDistance", [&](auto& a) {
        a.baseObjectId.setString(dragged.id.getString());
        a.toObjectId.setString(goal.id.getString());
        a.actionRotateAngle.setFloat(degrees);
    });
}

GroupBuilder::Action glideHome(const QzObject& object, float seconds) {
    return springy(moveTo(object.basePosition.getPos(), seconds));
}

GroupBuilder::Action arriveAt(Percentages point, float seconds, const std::string& notification) {
    auto move = moveTo(point, seconds);
    // The name belongs to the move itself, so a move to the object's own position serves as a
    // timer.
    move->notificationIdentifyer.setString(notification);
    return move;
}

// A later group starts with the page, too, but waits "for ever": it holds its place, so its cue is heard only
// after the indicator has been stopped once.
void cueIndicator(QzObject& indicator, std::initializer_list<const char*> cues) {
    // Groups and cues are matched by position: the second group gets the first cue. With four
    // groups and two cues the fourth keeps its own trigger, and with two groups the second cue is
    // unused.
    const auto& groups = indicator.m_actionGroups;
    if (!groups.empty()) GroupBuilder(*groups[0]).on("automatic");
    for (size_t i = 1; i < groups.size() && i <= cues.size(); ++i)
        GroupBuilder(*groups[i]).onNotification(cues.begin()[i - 1]).orOn("automatic").after(50000);
}

void offerNextScene(QzObject* next, const std::string& notification) {
    if (!next) return;
    // Only the enabling is taken back at page start; whether the object is hidden until then is up
    // to the page's content.
    notificationGroup(*next, notification).then(show(), enable());
    group(*next, "automatic").then(disable());
}

void startsEnabled(QzObject& object, bool enabled) {
    // This serves the first visit; the group below restores the value at the end of each one. It
    // has to play at every trigger, since the object may be disabled when the page starts.
    object.enabled.setBool(enabled);
    group(object, "automatic").atEveryTrigger().then(call([enabled](ActionInfo& info) {
        WUX::pageState<SwitchedObjects>().scope.atEnd([enabled, switched = info.pQzObject] {
            if (switched) switched->enabled.setBool(enabled);
        });
    }));
}

void stopGroup(QzActionsGroup& group) {
    // The run is stopped before it is let go, and a group that isn't playing is left as it is.
    if (group.m_run) group.m_run->stop();
    group.m_run = nullptr;
}

}  // namespace kitchen
