/*
 * Turns the objects of a page into targets of a search and puts them back afterwards. A walk over
 * the scene's layers yields weak pointers to the wanted objects. These then get a group that
 * reports the touch, while their own touch groups get conditions that silence them. Objects that
 * aren't wanted can lose their touch area. What is changed is noted in three lists, from which
 * restore undoes it; the enabled state of the failure layer is set directly and isn't among them.
 */
#include "SearchedPage.h"

#include <array>

#include "CFindItemInSceneHelper.h"
#include "ForEachLayer.h"
#include "GroupBuilder.h"
#include "NewActions.h"

using namespace CFindItemInSceneHelper;

namespace {
// A part of the name is enough, so a layer with a longer name that contains it matches too.
bool isCalled(const QzLayer& layer, const char* part) {
    return layer.name.getString().find(part) != std::string::npos;
}

template <class Use>
void forEachObject(const Layers& layers, bool blocking, const Use& use) {
    for (const auto& layer : layers) {
        // Ends the walk of this list, so the layers after this one are left out together with it.
        if (blocking && isCalled(*layer, "pageControlLayer")) return;
        if (!isCalled(*layer, buttonLayer) && !isCalled(*layer, failureLayer) &&
            !isCalled(*layer, instructionsLayer))
            for (const auto& object : layer->m_childObjects) use(*object);
        // Also reached for the game's own layers: their direct objects are skipped, but their
        // sublayers are still walked.
        forEachObject(layer->m_subLayers, blocking, use);
    }
}

bool has(const QzActionsGroup& group, GroupBuilder::Trigger trigger) {
    return group.trigger.getFlags() & trigger.flag;
}

// Saved values are matched to these fields by position, so saving and restoring both depend on
// this order.
std::array<CBaseFloat*, 9> touchAreaOf(QzObject& o) {
    return {&o.bottomLeftX, &o.bottomLeftY, &o.bottomRightX, &o.bottomRightY, &o.topLeftX,
            &o.topLeftY,    &o.topRightX,   &o.topRightY,    &o.touchRadius};
}

// Writes one bracketed term of a script condition: "~=" and 3 give "(name ~= 3)", which can be
// joined with "and".
std::string compare(const char* variable, const char* how, size_t value) {
    return std::string("(") + variable + " " + how + " " + std::to_string(value) + ")";
}
}  // namespace

SearchedPage::Objects SearchedPage::objectsOf(const QzScene& scene, const std::vector<std::string>& ids,
                                              bool blocking) {
    // The result follows the order of the layers, not that of the ids. Several objects with the
    // same id are all taken.
    Objects objects;
    forEachObject(scene.m_layers, blocking, [&](QzObject& object) {
        if (std::ranges::count(ids, object.id.getString())) objects.emplace_back(&object);
    });
    return objects;
}

// --- Groups

void SearchedPage::holdBack(QzActionsGroup& group, const std::string& condition) {
    // A group that already has a condition isn't noted either. This lets restore clear the
    // condition of every noted group without losing one that belongs to the page.
    if (group.condition) return;
    GroupBuilder(group).when("return " + condition);
    m_heldBack.emplace_back(&group);
}

// Before all others: an object may play only one group at a time.
void SearchedPage::addSuccessGroup(QzObject& object, const std::string& condition) {
    m_added.remember(object, group(object, "onTouchesBegan")
                                 .when("return " + condition)
                                 .then(findItem(FindItemCommand::success))
                                 .get());
    // The new group was appended last; the rotation brings it to the front and keeps the order of
    // the others. It must therefore run right after the group is added.
    std::rotate(object.m_actionGroups.begin(), object.m_actionGroups.end() - 1, object.m_actionGroups.end());
}

void SearchedPage::fixActionsGroupBlockingGame(QzObject& object) {
    for (const auto& own : object.m_actionGroups)
        if (has(*own, "onTouchesBegan") || has(*own, "onTouchesMoved") || has(*own, "onTouchesEnded"))
            holdBack(*own, compare(isActive, "==", 0));
    addSuccessGroup(object, compare(isActive, "==", 1));
}

void SearchedPage::fixActionsGroupNoBlockingGame(QzObject& object, size_t index) {
    const std::string notAskedFor = compare(activeItem, "~=", index),
                      notFound = compare(foundItem, "~=", index);
    // With index 2, the object's own groups run freely while neither variable is 2. Once
    // activeItem is 2, its touch-began and touch-moved groups are silent. While foundItem is 2,
    // its moved and ended groups are silent, so the touch that found it doesn't set them off. A
    // group with several triggers keeps the first condition it gets here.
    bool hearsEnd = false;
    for (const auto& own : object.m_actionGroups) {
        if (has(*own, "onTouchesBegan")) holdBack(*own, notAskedFor);
        if (has(*own, "onTouchesMoved")) holdBack(*own, "(" + notAskedFor + " and " + notFound + ")");
        if (has(*own, "onTouchesEnded")) holdBack(*own, notFound);
        hearsEnd |= has(*own, "onTouchesEnded") || has(*own, "onTouchesMoved");
    }
    // Sets foundItem back when the finger is lifted, or the object's own moved and ended groups
    // would stay silent. No index is ever -1. It is added after the loop, since adding to the list
    // during the walk would invalidate the iteration.
    if (hearsEnd)
        m_added.remember(object, group(object, "onTouchesEnded")
                                     .when("return " + compare(foundItem, "==", index))
                                     .then(setVariable(foundItem, "-1"))
                                     .get());
    addSuccessGroup(object,
                    "(" + compare(isActive, "==", 1) + " and " + compare(activeItem, "==", index) + ")");
}

// --- Touch areas

void SearchedPage::disableObjects(const QzScene& scene, const Objects& except) {
    // Without this, a second call would save the emptied areas as if they were the original ones.
    restoreTouchAreas();
    forEachObject(scene.m_layers, true, [&](QzObject& object) {
        if (std::none_of(except.begin(), except.end(), [&](const auto& free) { return free == &object; }))
            disable(object);
    });
}

// Its area has no circle, and corners that all lie in one point.
void SearchedPage::disable(QzObject& object) {
    TouchArea& saved = m_savedTouchAreas.emplace_back(&object);
    for (CBaseFloat* value : touchAreaOf(object)) {
        // Copied as whole CBaseFloat values before the field is overwritten, not as plain numbers.
        saved.values.push_back(*value);
        value->setFloat(0);
    }
    // The loop has written 0 here as well; the value of a fresh object replaces it.
    object.touchRadius = QzObject().touchRadius;
}

void SearchedPage::restoreTouchAreas() {
    // Objects that have been deleted meanwhile are skipped, and the list ends up empty, so a
    // repeated call does nothing.
    for (; !m_savedTouchAreas.empty(); m_savedTouchAreas.pop_back()) {
        const auto& [object, values] = m_savedTouchAreas.back();
        for (size_t i = 0; object && i < values.size(); ++i) *touchAreaOf(*object.get())[i] = values[i];
    }
}

void SearchedPage::changeFailureLayerState(const QzScene& scene, bool on) {
    forEachLayer(&scene, [&](QzLayer& layer) {
        if (isCalled(layer, failureLayer))
            for (const auto& object : layer.m_childObjects) object->enabled.setBool(on);
    });
}

void SearchedPage::restore() {
    restoreTouchAreas();
    m_added.remove();
    // The list is emptied before the walk, and groups that no longer exist are passed over.
    for (const auto& group : std::exchange(m_heldBack, {}))
        if (group) group->condition = nullptr;
}
