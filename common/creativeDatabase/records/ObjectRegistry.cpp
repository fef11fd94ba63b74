#include "ObjectRegistry.h"

#include "AuthorMessage.h"
#include "Journal.h"
#include "Logger.h"
#include "QzObject.h"

namespace {
struct Registry {
    NameIndex<QzObject> objects;
    NameIndex<WUX::IBehaviorTarget> targets;
    bool uniqueIds = false, readsReplacements = false;
};

Registry& registry() {
    static auto& instance =
        *new Registry;  // objects of static records leave it after everything else is gone
    return instance;
}
}  // namespace

bool ObjectRegistry::add(QzObject& object) {
    const std::string& id = object.id.getString();
    if (id == "-1") return false;  // stands for no id
    if (!withId(id).empty() && !object.isGenerated()) {
        if (registry().readsReplacements) return false;
        const std::string message = "qzId should be unique: '" + id + "'";
        WUX::Logger::instance().logEvent(WUX::logErrors, message,
                                         registry().uniqueIds ? WUX::levelError : WUX::levelWarning);
        if (registry().uniqueIds) {
            authorMessage(message, "Error");
            return false;
        }
        stage::log(6, "QZ", "%s", message.c_str());
        ShowOnce("qzID duplication", message);
    }
    registry().objects.add(id, &object);
    return true;
}

const std::vector<QzObject*>& ObjectRegistry::withId(const std::string& id) {
    return registry().objects.find(id);
}

void ObjectRegistry::requireUniqueIds(bool required) { registry().uniqueIds = required; }

ObjectRegistry::ReadingReplacements::ReadingReplacements() { registry().readsReplacements = true; }
ObjectRegistry::ReadingReplacements::~ReadingReplacements() { registry().readsReplacements = false; }

void ObjectRegistry::tag(const std::string& tag, WUX::IBehaviorTarget& target) {
    registry().targets.add(tag, &target);
}

const std::vector<WUX::IBehaviorTarget*>& ObjectRegistry::withTag(const std::string& tag) {
    return registry().targets.find(tag);
}

std::vector<std::string> ObjectRegistry::tagsOf(const QzObject& object) {
    return registry().targets.namesOf(&object);
}

void ObjectRegistry::remove(QzObject& object) {
    registry().objects.remove(&object);
    registry().targets.remove(&object);
}
