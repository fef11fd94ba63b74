/*
 * Fills in the fields of an action group, one call for each, and returns the builder so that calls
 * can be chained. The builder holds only a reference: copies of it write into the same group, and
 * the group must outlive them. The free functions at the end create the group in its object first.
 */
#include "GroupBuilder.h"

GroupBuilder& GroupBuilder::on(Trigger trigger) {
    m_group.trigger.setFlags(trigger.flag);
    return *this;
}

GroupBuilder& GroupBuilder::orOn(Trigger trigger) {
    // Adds to the flags, where on() replaces them.
    m_group.trigger.setFlags(m_group.trigger.getFlags() | trigger.flag);
    return *this;
}

GroupBuilder& GroupBuilder::onNotification(const std::string& name) {
    m_group.notificationIdentifyer.setString(name);
    return on("notification");
}

GroupBuilder& GroupBuilder::orNotification(const std::string& name) {
    // A group has room for one name, so this replaces an earlier one.
    m_group.notificationIdentifyer.setString(name);
    return orOn("notification");
}

GroupBuilder& GroupBuilder::when(const std::string& condition) {
    // A new operator each time: a second when() or whenIs() replaces the first condition, they
    // don't add up.
    m_group.condition = std::make_unique<QzOperator>();
    m_group.condition->script.setString(condition);
    return *this;
}

GroupBuilder& GroupBuilder::whenIs(const std::string& variable, int value) {
    // For "menuIsOpen" and 0 the script is "return (menuIsOpen == 0)".
    return when("return (" + variable + " == " + std::to_string(value) + ")");
}

GroupBuilder& GroupBuilder::after(float seconds) {
    m_group.triggerDelay.setFloat(seconds);
    return *this;
}

GroupBuilder& GroupBuilder::every(float seconds) {
    m_group.autoActionRunEvery.setFloat(seconds);
    return *this;
}

GroupBuilder& GroupBuilder::times(int most) {
    m_group.maxNumberOfTimesToRun.setInt(most);
    return *this;
}

GroupBuilder& GroupBuilder::atEveryTrigger() {
    m_group.m_bAlwaysRun = true;
    return *this;
}

GroupBuilder& GroupBuilder::onLayer() {
    m_group.applyOn.setEnum(valueOf(CApplyOnEnumData, "layer"));
    return *this;
}

GroupBuilder& GroupBuilder::onScene() {
    m_group.applyOn.setEnum(valueOf(CApplyOnEnumData, "scene"));
    return *this;
}

GroupBuilder& GroupBuilder::named(const std::string& name) {
    m_group.name.setString(name);
    return *this;
}

GroupBuilder& GroupBuilder::saved() {
    // Undoes the mark that group() and copyOfGroup() set.
    m_group.setGenerated(false);
    return *this;
}

GroupBuilder group(QzObject& object, GroupBuilder::Trigger trigger) {
    // The object owns the group through a pointer, so the builder's reference stays good when more
    // groups are added.
    auto& added = *object.m_actionGroups.emplace_back(std::make_unique<QzActionsGroup>());
    added.setGenerated(true);
    return GroupBuilder(added).on(trigger);
}

GroupBuilder notificationGroup(QzObject& object, const std::string& notification) {
    return group(object, "notification").onNotification(notification);
}

GroupBuilder copyOfGroup(QzObject& object, const QzActionsGroup& original) {
    auto& added = *object.m_actionGroups.emplace_back(copyOf(original));
    added.setGenerated(true);
    // Sets no trigger, unlike group(), so as not to replace what the copy brings along.
    return GroupBuilder(added);
}
