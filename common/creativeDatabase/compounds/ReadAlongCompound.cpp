/*
 * Turns the words of a text into a chain of notifications. Word n listens to the call with its
 * number, takes the highlight colour, waits, and then calls word n + 1; the call after the last
 * word ends the reading. The first expanded word that has a sound file also adds the objects that
 * play the sound, start the chain and turn the page. The script variable readingMode decides
 * whether any of this runs: at 0 the text is read out, at 1 it rests.
 */
#include "ReadAlongCompound.h"

#include <algorithm>

#include "BuildObjects.h"
#include "CCompundsFactory.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "qzLog.h"

namespace {

constexpr const char* reading = "return (readingMode == 0)";
// The highlights ask only for readingMode, so with blockReadAlongSound set the words still light
// up, but without sound.
constexpr const char* readingAloud = "return ((readingMode == 0) and (blockReadAlongSound == 0))";

std::string callTo(int word) { return std::to_string(Notification::firstWord + word); }

// Only carries groups.
QzObject& addHidden(QzLayer& layer, const std::string& name) {
    QzObject& object = CCreativeStructHelper::addHiddenLabel(layer, name);
    object.setGenerated(true);
    return object;
}

// The word that names the sound also begins the reading and turns the page after it.
void addNarration(const QzObjectStructReadAlong& word, int number, const CompoundPlace& place) {
    QzObject& sound = addHidden(place.layer, "soundSync");
    notificationGroup(sound, callTo(number)).when(readingAloud).then(playSound(word.file.getString()));
    // Stops what runs on this object, which is the sound, while the words stop through groups of
    // their own.
    notificationGroup(sound, Notification::stopReading).then(stopRunningActions());

    // A child who has the text read sooner ends this wait, or two voices would speak. The wait is alone on its object,
    // since all that plays there ends with it.
    QzObject& wait = addHidden(place.layer, "readAlongStarter");
    group(wait, "automatic")
        .when("return ((readingMode == 0) and (blockReadAlong == 0))")
        .after(word.startTime.getFloat() + place.book.readAlongDelay.getFloat())
        .then(notify(callTo(0)));
    notificationGroup(wait, Notification::readAgain).when(reading).then(stopRunningActions());

    QzObject& start = addHidden(place.layer, "readAlongSyncer");
    notificationGroup(start, Notification::readAgain).when(reading).then(notify(callTo(0)));
    group(start, "automatic").when("return (readingMode == 1)").then(notify(Notification::readingEnded));

    qzPrint("CQZCompoundReadAlong::addAutoReadingPageTrunObject");
    const float ofScene = place.scene.autoPageTurnTime.getFloat();
    QzObject& turn = addHidden(place.layer, "autoPageTurn");
    group(turn, "automatic")
        .when("return (autoReadingMode == 1)")
        .after(ofScene != 0 ? ofScene : place.book.autoPageTurnTime.getFloat())
        .then(action("nextScene"));
    notificationGroup(turn, Notification::turnPageSoon).then(delay(2)).then(action("nextScene"));
    notificationGroup(turn, Notification::turnPageLater).then(delay(4)).then(action("nextScene"));
}

}  // namespace

void CQZCompoundReadAlong(QzObjectStructReadAlong& word, const CompoundPlace& place) {
    QzLayer& layer = place.layer;
    int number = 0, words = 0;  // of this kind: both kinds may stand on a layer, as two texts
    // Counts the words of the same type before this one and in all. For types A, B, A, A the last
    // word has number 2 of 3. The words must therefore keep their type until the whole layer is
    // expanded.
    for (const auto& object : layer.m_childObjects) {
        if (object.get() == &word) number = words;
        words += object->type.getEnum() == word.type.getEnum();
    }
    // The flag lies on the layer, so a second word with a file adds no second narration.
    if (!word.file.getString().empty() && !layer.m_bSoundSyncAdded) {
        layer.m_bSoundSyncAdded = true;
        addNarration(word, number, place);
    }

    notificationGroup(word, callTo(number))
        .when(reading)
        .then(
            tint(layer.redHighlight.getInt(), layer.greenHighlight.getInt(), layer.blueHighlight.getInt(), 0))
        .then(delay(std::max(0.f, word.stopTime.getFloat() - word.startTime.getFloat())))
        .then(notify(Notification::wordIsOver), notify(callTo(number + 1)));
    notificationGroup(word, Notification::wordIsOver)
        .then(tint(layer.redPercentage.getInt(), layer.greenPercentage.getInt(),
                   layer.bluePercentage.getInt(), 0));
    notificationGroup(word, Notification::stopReading).then(stopRunningActions());
    if (word.parallelActionsGroup.getInt() != 1) word.parallelActionsGroup.setInt(1);

    // Added by the first word alone, so that there is one such object for a text. With 3 words,
    // numbered 0 to 2, it answers call 3, which the last word sends.
    if (number == 0)
        notificationGroup(addHidden(layer, "finishReadALongObject"), callTo(words))
            .when(readingAloud)
            .then(notify(Notification::readingEnded), notify(Notification::panelSlidesOut),
                  notify(Notification::panelButtonCloses), setVariable("finishReadAlong", "1"));
}
