#pragma once

#include "QzObject.h"

// Writes an action group into an object, in the order in which it plays:
//
//     group(button, "onTouchesBegan").when("return (menuIsOpen == 0)")
//         .then(scaleTo(0.9f, 0.1f), playSound(click))
//         .then(notify(Notification::turnPageSoon));
//
// Each `then` waits for the one before; what stands in one `then` plays together, and null is no action. The
// actions are in NewActions.h. What is written counts as generated: it isn't saved with the book, but made
// anew when the book is loaded.
class GroupBuilder {
public:
    // A trigger by name, checked at compile time.
    struct Trigger {
        consteval Trigger(const char* name) : flag(valueOf(CTriggerFlagsData, name)) {}
        int flag;
    };
    using Action = std::unique_ptr<QzActionStructBase>;

    explicit GroupBuilder(QzActionsGroup& group) : m_group(group) {}

    template <class... Actions>
    GroupBuilder& then(Actions... actions) {
        return add(m_group.sequences.size(), std::move(actions)...);
    }
    template <class... Actions>
    GroupBuilder& first(Actions... actions) {  // before all others
        return add(0, std::move(actions)...);
    }

    GroupBuilder& on(Trigger trigger);
    GroupBuilder& orOn(Trigger trigger);  // besides those that it has
    GroupBuilder& onNotification(const std::string& name);
    GroupBuilder& orNotification(const std::string& name);  // beside the trigger that it has
    GroupBuilder& when(const std::string& condition);  // a script that returns whether the group may play
    GroupBuilder& whenIs(const std::string& variable, int value);
    GroupBuilder& after(float seconds);  // an automatic group, from the start of its page
    GroupBuilder& every(float seconds);  // plays again this long after its last start
    GroupBuilder& times(int most);
    GroupBuilder& atEveryTrigger();  // whatever limits it has
    GroupBuilder& onLayer();         // plays on the layer, not on the object
    GroupBuilder& onScene();
    GroupBuilder& named(const std::string& name);
    GroupBuilder& saved();  // like one that an author wrote

    QzActionsGroup& get() { return m_group; }

private:
    template <class... Actions>
    GroupBuilder& add(size_t index, Actions... actions) {
        auto sequence = std::make_unique<QzSequenceGroup>();
        ((actions ? sequence->actions.push_back(std::move(actions)) : void()), ...);
        m_group.sequences.insert(m_group.sequences.begin() + static_cast<ptrdiff_t>(index),
                                 std::move(sequence));
        return *this;
    }

    QzActionsGroup& m_group;
};

// A new group, behind those that the object has.
GroupBuilder group(QzObject& object, GroupBuilder::Trigger trigger);
GroupBuilder notificationGroup(QzObject& object, const std::string& notification);
GroupBuilder copyOfGroup(QzObject& object, const QzActionsGroup& original);
