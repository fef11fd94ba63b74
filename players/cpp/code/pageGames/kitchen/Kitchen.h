#pragma once

#include "CCompundsFactory.h"
#include "GroupBuilder.h"
#include "NewActions.h"

// The steps of a recipe: mixing, baking, biting, blending and drinking. Each is a compound that gives groups
// to the objects that it names, and leaves out the steps of those that aren't there.
void registerMixing();
void registerBaking();
void registerBiting();
void registerDrinks();

// What the steps share.
namespace kitchen {

// The touch indicator is a hand that shows what to do next.
inline constexpr const char* stopIndicator = "2832";
inline constexpr const char* hideIndicator = "2833";
inline constexpr const char* buttonIsOn = "onOffButtonIsOn";  // variable

// Null for "0", and with a message for an unknown id.
QzObject* find(const QzScene& scene, const CBaseString& id);
QzObject* find(const QzLayer& layer, const CBaseString& id);

// Posts one of the two names; without a tolerance the moved object must lie on the other one's picture.
GroupBuilder::Action isInPlace(const std::string& movedId, const std::string& placeId, int tolerance,
                               const std::string& inPlace, const std::string& notInPlace);
GroupBuilder::Action tiltTowards(const QzObject& dragged, const QzObject& goal, float degrees);
GroupBuilder::Action glideHome(const QzObject& object, float seconds);
GroupBuilder::Action arriveAt(Percentages point, float seconds, const std::string& notification);

// The author's first group for the indicator plays when the page starts, the next ones on these names.
void cueIndicator(QzObject& indicator, std::initializer_list<const char*> cues);
// Shows and enables the way to the next page; null is none.
void offerNextScene(QzObject* next, const std::string& notification);
// However the game has switched the object when its page is left, the next visit finds it like this.
void startsEnabled(QzObject& object, bool enabled);
void stopGroup(QzActionsGroup& group);  // if it plays; it may start again at once

}  // namespace kitchen
