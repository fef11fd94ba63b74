#pragma once

#include <string>
#include <vector>

class QzObject;

namespace WUX {
class IBehaviorTarget;
}

// Finds the objects of all loaded pages by id, and behaviour targets by tag. An object enters when its id is
// set and leaves both when it dies.
class ObjectRegistry {
public:
    // Files the object under its id. A second object with an id is reported; with unique ids it isn't filed.
    // Generated objects may share theirs.
    static bool add(QzObject& object);
    static const std::vector<QzObject*>& withId(const std::string& id);  // the newest comes last
    static void requireUniqueIds(bool required);
    // Objects that are read while one lives will replace those with their ids, and are filed only then.
    struct ReadingReplacements {
        ReadingReplacements();
        ~ReadingReplacements();
    };

    static void tag(const std::string& tag, WUX::IBehaviorTarget& target);
    static const std::vector<WUX::IBehaviorTarget*>& withTag(const std::string& tag);  // likewise

    static std::vector<std::string> tagsOf(const QzObject& object);

    static void remove(QzObject& object);
};
