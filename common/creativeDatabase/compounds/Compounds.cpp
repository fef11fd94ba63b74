/*
 * Expanders that turn touch pictures, tips, hot spots and the ending into plain objects with
 * action groups, and the registration of all compounds. Fields such as rotate, scale and duration
 * are parameters of the effect here, so an expander reads them first, builds its groups from them
 * and only then sets the values that the object starts with. Groups are built in steps: what
 * stands in one then() belongs together, the next then() follows it.
 */
#include "Compounds.h"

#include <algorithm>
#include <cmath>

#include "AuthorMessage.h"
#include "CCompundsFactory.h"
#include "CompoundStructs.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "PageWorkers.h"
#include "PagesLayer.h"
#include "ReadAlongCompound.h"
#include "SceneStructs.h"
#include "qzLog.h"

namespace {

// --- Pictures that stay plain pictures: their groups are saved with them, what made these groups is not.

void becomePicture(QzObjectStructCompound& picture) {
    // A default record supplies the values, so a saved picture is read back as a plain one and
    // isn't expanded on top of its saved groups. Call it last: duration and numberOfActions are
    // lost afterwards.
    static const QzObjectStructCompound plain;
    picture.type = plain.type;
    picture.duration = plain.duration;
    picture.numberOfActions = plain.numberOfActions;
}

// Each time costs two actions.
int timesOf(const QzObjectStructCompound& picture) {
    // The limit keeps a group at 2000 such actions. Too high a number is reported and cut, and
    // loading goes on; a negative one silently becomes 0.
    constexpr int most = 1000;
    const int times = picture.numberOfActions.getInt();
    if (times > most)
        authorMessage("qzNumberOfActions can't be " + std::to_string(times) + ": " + std::to_string(most) +
                          " are played",
                      "XML Error");
    return std::clamp(times, 0, most);
}

// It stands upright, and its rotation in content says how far it swings.
void CQZCompoundsJiggle(QzObjectStructCompound& picture, const CompoundPlace&) {
    qzPrint("CQZCompoundsJiggle::actionGroups");
    const int swings = timesOf(picture);
    const float width = picture.rotate.getFloat();
    // One step out, two for each swing, one back. With 1.2 seconds and 2 swings that is 6 steps of
    // 0.2; a width of 20 leads through -10, 10, -10, 10, -10 to 0. Without swings the divisor is
    // still 2.
    const float seconds = picture.duration.getFloat() / float(2 * swings + 2);

    GroupBuilder touched = group(picture, "onTouchesBegan").saved();
    touched.then(playSound(picture.file.getString()), rotate(-width / 2, seconds));
    for (int i = 0; i < swings; ++i) touched.then(rotate(width, seconds)).then(rotate(-width, seconds));
    touched.then(rotate(width / 2, seconds));

    // The width is in the groups by now. Left in the record, it would tilt the picture, and the
    // swings would no longer be centred on upright.
    picture.rotate.setFloat(0);
    becomePicture(picture);
}

void CQZCompoundsSnapBack(QzObjectStructCompoundSnapBack& picture, const CompoundPlace&) {
    qzPrint("CQZCompoundsSnapBack::actionGroups");
    const float seconds = picture.duration.getFloat(), tilt = picture.rotate.getFloat();
    // Whole turns only, with their sign: 800 gives 720, -400 gives -360, and 90 gives 0. A turn by
    // such an angle ends at the tilt it began with. Below a full turn there is nothing to spin,
    // and a tilted picture is turned home instead.
    const float turns = 360 * std::trunc(tilt / 360);  // on its way home, where it is tilted as before
    group(picture, "onTouchesBegan").saved().then(playSound(picture.file.getString()));
    group(picture, "onTouchesMoved").saved().then(moveToTouch());
    // The home position is read now, at load time, so dragging the picture later doesn't change
    // where it returns to. The third sound waits for the way home.
    group(picture, "onTouchesEnded")
        .saved()
        .then(moveTo(picture.basePosition.getPos(), seconds),
              tilt != 0 && turns == 0 ? turnHome(picture, seconds) : rotate(turns, seconds),
              playSound(picture.secondFile.getString()))
        .then(playSound(picture.thirdFile.getString()));

    // The tilt stays in the record, unlike that of a jiggling picture, since here it is also how
    // the picture stands at rest.
    static const QzObjectStructCompoundSnapBack plain;
    picture.type = plain.type;
    picture.duration = plain.duration;
    picture.secondFile = plain.secondFile;
    picture.thirdFile = plain.thirdFile;
}

// It has its natural size, and its scale in content says how far it shrinks or grows.
GroupBuilder shrinkAndGrow(QzObjectStructCompound& picture) {
    const int times = timesOf(picture);
    // Each time has two halves: 3 seconds and 3 times make 6 steps of 0.5. With 0 times the
    // quotient is of no use, but the loop below doesn't run either and the group stays empty.
    const float scale = picture.scale.getFloat(), seconds = picture.duration.getFloat() / float(2 * times);

    GroupBuilder touched = group(picture, "onTouchesBegan").saved();
    for (int i = 0; i < times; ++i) {
        // Only the first round has a sound, and only if content names one; nullptr stands for no
        // action.
        const bool sounds = i == 0 && !picture.file.atDefault();
        touched.then(scaleTo(scale, seconds), sounds ? playSound(picture.file.getString()) : nullptr)
            .then(scaleTo(1, seconds));
    }
    // Must follow the read of the scale above: from now on it is the size at rest, to which every
    // round returns.
    picture.scale.setFloat(1);
    becomePicture(picture);
    return touched;
}

void CQZCompoundsShrinkAndGrow(QzObjectStructCompound& picture, const CompoundPlace&) {
    qzPrint("CQZCompoundsShrinkAndGrow::actionGroups");
    shrinkAndGrow(picture);
}

// Hidden until the page is asked for its tips.
void CQZCompoundTip(QzObjectStructCompound& tip, const CompoundPlace&) {
    qzPrint("CQZCompoundTip::actionGroups");
    // These values replace those from content and have to be set before shrinkAndGrow reads them:
    // three times down to a tenth and back, half a second each way. Then show() is put in front of
    // the steps and hide() behind them, and the notification becomes a further trigger of the same
    // group.
    tip.visible.setBool(false);
    tip.scale.setFloat(0.1f);
    tip.duration.setFloat(3);
    tip.numberOfActions.setInt(3);
    shrinkAndGrow(tip).onNotification("2000").first(show()).then(hide());
}

// --- Others

Percentages wayOf(const QzObjectStructHotSpot& spot) {
    // Percentages with y pointing up. Any other direction gives no way at all, so the picture
    // stays under the finger.
    switch (spot.moveDirection.getEnum()) {
        case valueOf(CMoveDirectionEnumData, "topLeft"):
            return {-5, 5};
        case valueOf(CMoveDirectionEnumData, "topRight"):
            return {5, 5};
        case valueOf(CMoveDirectionEnumData, "bottomLeft"):
            return {-5, -5};
        case valueOf(CMoveDirectionEnumData, "bottomRight"):
            return {5, -5};
    }
    return {0, 0};
}

// An invisible area: the picture pops up under the finger, turns upright and vanishes.
void CQZCompoundHotSpot(QzObjectStructHotSpot& spot, const CompoundPlace&) {
    qzPrint("CQZCompoundHotSpot::actionGroups");
    const std::string moveTo = spot.moveTo.getString();
    // With "topRight", "toTouch" starts 5 up and 5 to the right of the finger and comes back by
    // -5, -5 within the second; "touch" stays in place; any other value starts at the finger and
    // ends 5, 5 away.
    const bool moves = moveTo != "touch", hops = moveTo == "toTouch";  // there first, and back as it grows
    const auto [x, y] = wayOf(spot);
    // Without a tilt there would be nothing to turn upright, so 0 counts as 60 degrees.
    if (spot.rotate.getFloat() == 0) spot.rotate.setFloat(60);
    const float angle = spot.rotate.getFloat();
    // Both toggles below rely on this: the first shows the picture only because it starts hidden,
    // the second hides it again.
    spot.visible.setBool(false);
    spot.basePosition.setPos({-100, -100});

    GroupBuilder touched = group(spot, "onTouchesBegan");
    touched.then(moveToTouch(), scaleTo(0.1f, 0));
    if (hops) touched.then(moveBy({x, y}, 0));
    // The last step gives the tilt back at once, so that the next touch starts from the same
    // angle. Without it each touch would turn the picture further.
    touched.then(toggleVisibility())
        .then(scaleTo(1, 1), moves ? moveBy(hops ? Percentages{-x, -y} : Percentages{x, y}, 1) : nullptr,
              rotate(-angle, 1), playSound(spot.file.getString()))
        .then(delay(0.5f))
        .then(toggleVisibility(), rotate(angle, 0));
}

// Who turns the last page gets to see its first group, then the first page. "10013" tells the player that
// there is nothing to turn to.
void CQZCompoundTheEnd(QzObject& end, const CompoundPlace&) {
    const bool isPicture = end.image.getStringSafely(0).find(".png") != std::string::npos;
    end.type.setEnum(isPicture ? "regularSprite" : "lable");
    end.setGenerated(true);  // for the id only: a book may have several endings
    end.id.setString("10013");
    end.setGenerated(false);
    if (end.m_actionGroups.empty()) return;
    // Only the first group is extended: it keeps its own triggers and steps, and the page turn to
    // scene 0 comes after them. An ending without groups gets no way back to the start.
    GroupBuilder(*end.m_actionGroups[0])
        .onNotification(Notification::bookEnds)
        .then(action<QzActionStructMoveToScene>("moveToScene", [](auto& a) {
            a.sceneId.setInt(0);
            a.transitionType.setEnum("pageTurn");
        }));
}

}  // namespace

void registerBlockingView(CCompundsFactory& compounds);
void registerMainMenu(CCompundsFactory& compounds);
void registerMusicalInstrument(CCompundsFactory& compounds);

// Call it once and before books are loaded: the factory keeps duplicates, so a second call would
// run each expander twice on an object.
void registerCompounds() {
    auto& compounds = CCompundsFactory::instance();
    compounds.add("compoundJiggle", CQZCompoundsJiggle);
    compounds.add("compoundSnapBack", CQZCompoundsSnapBack);
    compounds.add("compoundShrinkAndGrow", CQZCompoundsShrinkAndGrow);
    compounds.add("compoundTip", CQZCompoundTip);
    compounds.add("compoundHotspot", CQZCompoundHotSpot);
    compounds.add("compoundTheEnd", CQZCompoundTheEnd);
    compounds.add("compoundManualReadAlong compoundReadAlong", CQZCompoundReadAlong);
    registerBlockingView(compounds);
    registerMainMenu(compounds);
    registerMusicalInstrument(compounds);
    // No expander but a page worker, which is run for layers of this name after compounds were
    // expanded.
    PageWorkers::addForLayer(PagesLayer::name, CreativeStruct::BuildMenuPagesLayer::buildPagesLayer);
}
