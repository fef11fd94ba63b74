/*
 * Turns one instrument of a page into ordinary objects and action groups, so that playing it needs
 * nothing but notifications and the script variable octave. A touch on an octave button sets that
 * variable and tells the buttons and the hidden objects to change their pictures. A touch on a key
 * sends the key's own notification, on which the hidden object plays the sound stored for the
 * current octave. The notification numbers are handed out in one fixed order, and the octaves must
 * have theirs before the groups of the buttons and the hidden objects are built.
 */
#include <algorithm>

#include "BuildObjects.h"
#include "CCompundsFactory.h"
#include "FeatureState.h"
#include "FindLayers.h"
#include "GroupBuilder.h"
#include "MusicStructs.h"
#include "NewActions.h"
#include "Numbers.h"
#include "SoundStructs.h"
#include "qzLog.h"

// Keys and octave buttons are objects of the page; the instrument wires them up. Behind each key hides an
// object that plays its sound in the chosen octave, and shows that octave's interaction image.

using namespace CCreativeStructHelper;

namespace {

using Instrument = QzObjectStructCompoundMusicalInstrument;

constexpr const char* octaveVariable = "octave";

// Each instrument of a book has notifications of its own, and the same ones when its page is read again.
class InstrumentNumbers : public WUX::FeatureState {
public:
    int firstOf(const Instrument& instrument, const QzScene& scene, int count) {
        // Counts the instruments up to and including this one, since the search ends when it meets
        // the instrument itself. The first of a scene thus has place 1.
        int earlier = 0;
        findObject(scene.m_layers, [&](const QzObject& object) {
            earlier += dynamic_cast<const Instrument*>(&object) != nullptr;
            return &object == &instrument;
        });
        // A known place keeps its stored number, and count then has no effect. For a new place the
        // whole block is reserved: if the first instrument needs 12 numbers it gets 2623 to 2634,
        // and the next new one starts at 2635.
        const auto [entry, isNew] = m_first.try_emplace({scene.m_sceneIndex, earlier}, m_next);
        if (isNew) m_next += count;
        return entry->second;
    }

private:
    int m_next = 2623;
    std::map<std::pair<int, int>, int> m_first;  // by scene and place among its instruments
};

// The variable is set to the text of the button's id but compared as a number, so the ids of an
// instrument's buttons need different leading numbers.
int numberOf(const QzOctave& octave) {
    int number = 0;
    stage::leadingNumber(octave.butonId.getString(), number);
    return number;
}

// The octave's or note's own setting wins; the general one stands in only for an empty text.
std::string eitherText(const CBaseString& own, const CBaseString& general) {
    return (own.getString().empty() ? general : own).getString();
}

QzObject* findPartOfInstrument(const QzScene& scene, const std::string& id) {
    QzObject* found =
        findObject(scene.m_layers, [&](const QzObject& object) { return object.id.getString() == id; });
    if (!found) qzLog(6, "QZ", "Could not find object with id %s", id.c_str());
    return found;
}

void addOctaveGroups(QzObject& button, const Instrument& instrument, const QzOctave& octave,
                     const std::string& changed) {
    // The variable is set one step before the second notification, because the groups that listen
    // to it compare octave with their own number. Sent earlier, it would mark the button that was
    // chosen before.
    group(button, "onTouchesBegan")
        .then(notify(octave.octaveNotification), setVariable(octaveVariable, octave.butonId.getString()))
        .then(notify(changed));
    notificationGroup(button, changed)
        .whenIs(octaveVariable, numberOf(octave))
        .then(changeTexture(eitherText(octave.octaveMarkedImage, instrument.octaveMarkedImage)));
    // The counterpart of the group above: every other button goes back to its first picture, so
    // one touch updates the whole row without knowing which button was marked.
    notificationGroup(button, changed)
        .when("return (octave ~= " + std::to_string(numberOf(octave)) + ")")
        .then(changeTexture(button.image.getStringSafely(0)));
}

void addActionGroupsToKeyObject(const Instrument& instrument, QzObject& key, const std::string& touched) {
    // One copy for each octave, with the octave as its condition, so a touch runs just the group
    // of the chosen one. An octave without a group takes the instrument's, and where both are null
    // nothing is copied.
    for (const auto& octave : instrument.octaves)
        if (const auto& model = octave->keyActionGroup ? octave->keyActionGroup : instrument.keyActionGroup)
            copyOfGroup(key, *model).whenIs(octaveVariable, numberOf(*octave));
    key.m_bReleaseTouchOnExit = true;  // a finger glides from key to key
    group(key, "onTouchesBegan").then(notify(touched));
    // A key with a single picture has no pressed look. The return comes after the group that sends
    // the notification, so such a key still sounds.
    if (key.image.getStringListSize() < 2) return;
    notificationGroup(key, touched)
        .then(changeTexture(key.image.getStringSafely(1)))
        .then(delay(instrument.keyPressedDuration.getFloat()))
        .then(changeTexture(key.image.getStringSafely(0)));
}

// With a picture this is a sprite at the key's place. Without one it is an invisible label a whole
// window height lower, for example at y -70 for a key at y 30, which still carries the groups that
// play the sounds.
std::unique_ptr<QzObject> newObjectBehind(const QzObject& key, const std::string& image) {
    auto hidden = CCreativeStructObjectsFactory::instance().create(
        image.empty() ? valueOf(CObjectsTypeEnumData, "lable")
                      : valueOf(CObjectsTypeEnumData, "regularSprite"));
    const auto [x, y] = key.basePosition.getPos();
    hidden->setGenerated(true);
    hidden->image.setStringList(image.empty() ? "dummy" : image);
    hidden->visible.setBool(!image.empty());
    hidden->basePosition.setPos({x, image.empty() ? y - 100 : y});
    return hidden;
}

std::unique_ptr<QzObject> createHiddenObject(const Instrument& instrument, const QzObject& key,
                                             const std::string& touched) {
    std::unique_ptr<QzObject> hidden;
    for (const auto& octave : instrument.octaves) {
        const auto note = std::ranges::find_if(octave->soundLists, [&](const auto& list) {
            return list->keyObjectId.getString() == key.id.getString();
        });
        // An octave that has no sound for this key adds no groups, so the key is silent while that
        // octave is chosen.
        if (note == octave->soundLists.end()) continue;
        const std::string image = eitherText((*note)->interActionImage, octave->interActionImage);
        // Created with the picture of the first octave that has the key. The keys come from the
        // first octave's list, so this is the octave that the page starts with, and no octave
        // notification is needed at the start.
        if (!hidden) hidden = newObjectBehind(key, image);

        const auto& own = octave->interactionActionGroup;
        // The copied group is made to listen to the key's notification, whatever identifier its
        // model had, because the touch arrives at the key and not at this object.
        if (const auto& model = own ? own : instrument.interactionActionGroup)
            copyOfGroup(*hidden, *model)
                .whenIs(octaveVariable, numberOf(*octave))
                .get()
                .notificationIdentifyer.setString(touched);
        notificationGroup(*hidden, touched)
            .whenIs(octaveVariable, numberOf(*octave))
            .then(action<QzActionStructPlaySound>("playSound", [&](auto& a) {
                a.file.setStringList((*note)->soundFile.getString());
                a.stopDuringTransition.setBool(false);
            }));
        // Needs no condition on the variable, since this notification belongs to one octave alone.
        notificationGroup(*hidden, octave->octaveNotification).then(changeTexture(image));
    }
    return hidden;
}

void CQZCompoundMusicalInstrument(Instrument& instrument, const CompoundPlace& place) {
    if (instrument.octaves.empty())
        return qzLog(6, "QZ", "An instrument of the page %s has no qzOctaveList",
                     place.scene.name.getString().c_str());
    const QzOctave& first = *instrument.octaves[0];
    // One number for the change of octave, one for each octave, one left free and one for each
    // key. With 2 octaves and 8 keys from 2623: 2623 for the change, 2624 and 2625 for the
    // octaves, 2627 to 2634 for the keys.
    const int count = int(instrument.octaves.size() + first.soundLists.size()) + 2;
    int number = WUX::bookState<InstrumentNumbers>().firstOf(instrument, place.scene, count);
    const std::string changed = std::to_string(number++);

    group(addHiddenLabel(place.layer, "MusicalInstrumentInitObject"), "automatic")
        .then(setVariable(octaveVariable, first.butonId.getString()))
        .then(notify(changed));
    for (const auto& octave : instrument.octaves) {
        // Stored even when the button is missing, because the hidden objects read it later and the
        // numbers of the keys must not shift.
        octave->octaveNotification = std::to_string(number++);
        if (QzObject* button = findPartOfInstrument(place.scene, octave->butonId.getString()))
            addOctaveGroups(*button, instrument, *octave, changed);
    }
    for (const auto& note : first.soundLists) {
        const std::string touched = std::to_string(++number);  // one number after the octaves' is left free
        QzObject* key = findPartOfInstrument(place.scene, note->keyObjectId.getString());
        if (!key) continue;
        addActionGroupsToKeyObject(instrument, *key, touched);
        // The key may lie on another layer than the instrument, so its own layer is looked up and
        // receives the hidden object.
        getLayerOfObject(&place.scene, key)->add(createHiddenObject(instrument, *key, touched), key);
    }
    // The object stays on its layer and loses only its type, so firstOf still counts it when a
    // later instrument of the page looks for its place.
    instrument.type.setEnum(-1);
}

}  // namespace

void registerMusicalInstrument(CCompundsFactory& compounds) {
    compounds.add("compoundMusicalInstruments", CQZCompoundMusicalInstrument);
}
