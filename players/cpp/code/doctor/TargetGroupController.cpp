/*
 * Counts the activated members that each target group still has, and tells content when the tool
 * comes over a group, leaves it or completes it. Activation raises the count and each finished
 * member lowers it. The tool can enter only a group that still has a count, and while one group is
 * current no other is looked for.
 */
#include "TargetGroupController.h"

namespace DoctorGame {

namespace {
constexpr std::string_view groupPrefix = "targetsgroup.";

std::string getGroupTargetName(const Object& group) {
    const std::string id = idOf(group);
    // "targetsgroup.G" becomes "G.", ready for a word to follow; an id shorter than the 13
    // characters of the prefix is kept whole.
    return (id.size() < groupPrefix.size() ? id : id.substr(groupPrefix.size())) + ".";
}
}  // namespace

void TargetGroupController::addToGroup(const Object& target, const Params& params, const std::string& what) {
    if (params.empty()) return;
    const Object group = require(what, std::string(groupPrefix) + params[0]);
    if (!group) return;
    m_groupOfTarget[target] = group;
    ++m_remainingInGroup[group];
}

void TargetGroupController::removeGroupFromList(Object group) {
    // With two members added, the first call leaves 1 and returns, and the second reaches 0 and
    // announces the end.
    if (!group || --m_remainingInGroup[group] > 0) return;
    m_remainingInGroup.erase(group);
    m_currentGroup = {};
    postAboutGroup(group, "allvisited", group);
    postAboutGroup(group, "exit", group);
    postAsIs("common.exit", group);
}

void TargetGroupController::toolOverTargetsGroup() {
    if (m_currentGroup) return;
    m_currentGroup =
        m_remainingInGroup.first([this](const Object& group, int) { return isOver(m_tool, group); });
    postAboutGroup(m_currentGroup, "enter", m_tool);
}

void TargetGroupController::leaveGroup() {
    if (!m_currentGroup) return;
    // The current group is cleared before its exit is posted.
    postAboutGroup(std::exchange(m_currentGroup, {}), "exit", m_tool);
    postAsIs("common.exit", m_tool);
}

void TargetGroupController::leaveGroupBriefly() {
    if (m_currentGroup) postAsIs(getGroupTargetName(std::exchange(m_currentGroup, {})) + "exit", m_tool);
}

void TargetGroupController::postAboutGroup(const Object& group, const std::string& word,
                                           const Object& sender) const {
    if (!group) return;
    const std::string notification = getGroupTargetName(group) + word;
    postAsIs(notification, sender);
    post(notification, sender);
}

}  // namespace DoctorGame
