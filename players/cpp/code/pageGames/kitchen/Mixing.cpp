/*
 * Builds a cooking compound out of touch and notification groups, and supplies the two animation
 * actions these groups start. Builder hangs the groups on ingredients, mixture, shaker or pin, and
 * indicator; from then on the objects work together through notifications and variables. Dropped
 * ingredients raise a count, and the full count brings in a waiting shaker. While the shaker or
 * pin moves over the plate, the actions run in small steps, keep their progress in page state and
 * finally post the notification that offers the next scene.
 */
#include <algorithm>
#include <cmath>
#include <optional>

#include "Actions.h"
#include "Alerts.h"
#include "AuthorMessage.h"
#include "BuildObjects.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "ColorStructs.h"
#include "CookingStructs.h"
#include "FeatureState.h"
#include "FindObjects.h"
#include "GameActionStructs.h"
#include "ITouchPointProvider.h"
#include "Journal.h"
#include "Kitchen.h"
#include "Numbers.h"
#include "ObjectSounds.h"
#include "PostNotification.h"
#include "Ranges.h"

// Ingredients are dragged onto a plate. A shaker then stirs the mixture through its images, or a rolling pin
// rolls it out to its full size.

namespace kitchen::mixing {
namespace {

// --- Notifications
constexpr const char* firstIngredientArrived = "2820";
constexpr const char* ingredientArrived = "2821";
// Stands behind the new count in the list of steps, while ingredientArrived stands before it. The
// shaker listens to this one because it compares the count.
constexpr const char* ingredientCounted = "ingredientCounted";
constexpr const char* shakerOnPlate = "2822";
constexpr const char* shakerOffPlate = "2823";
constexpr const char* nextFrame = "2824";
// Posted at each step of the shaker over the plate, even when the mixing is finished, so the
// mixture goes on turning.
constexpr const char* stirred = "2825";
constexpr const char* pinOnPlate = "2827";
constexpr const char* ingredientReturned = "2855";
constexpr const char* mixingPageStarted = "2880";
constexpr const char* allIngredientsArrived = "2881";
constexpr const char* mixed = "2882";
constexpr const char* rollingPageStarted = "2883";
constexpr const char* rolled = "2884";
constexpr const char* colorMixture = "replaceMixingColor";

// There are numbers for ten entries of the list; the next ones belong to other notifications.
std::string droppedOnPlate(size_t entry) {
    // Entry 3 gives 2803, but entry 10 gives ingredientInPlace10, since 2810 is what
    // droppedElsewhere returns for entry 0.
    return entry < 10 ? std::to_string(2800 + entry) : "ingredientInPlace" + std::to_string(entry);
}
std::string droppedElsewhere(size_t entry) {
    // The numbers end at 2819, just below firstIngredientArrived.
    return entry < 10 ? std::to_string(2810 + entry) : "ingredientNotInPlace" + std::to_string(entry);
}

// --- Variables
constexpr const char* ingredientsOnPlate = "numberOfIngedientInPlace";
constexpr const char* firstIsOnPlate = "firstIngredientInPlace";
std::string isOnPlateNow(size_t entry) { return "ingredientIsOnPlate" + std::to_string(entry); }  // 0 or 1
constexpr const char* frameIndex = "mixingFrameIndex";
// The condition for the stirring sounds in addMixingObject spells this name out, so both must
// change together.
constexpr const char* stirringIsHeard = "stiringSoundOn";
constexpr const char* colorVariables[] = {"mixingRedVariable", "mixingGreenVariable", "mixingBlueVariable"};

// The new value comes from a script line, for example "return (mixingFrameIndex+1)".
GroupBuilder::Action countUp(const std::string& variable) {
    return setVariableBy(variable, "return (" + variable + "+1)");
}

// --- The compound

class Builder {
public:
    // Members are initialized in the order of their declaration, so m_game and m_place are ready
    // when getPlateObject() reads them. Keep m_plate behind them.
    Builder(QzObjectStructIngredientMixing& game, const CompoundPlace& place)
        : m_game(game), m_place(place), m_plate(getPlateObject()) {}

    // The order matters: the shaker needs the number of ingredients found, the pin counts the
    // layer's children once the mixture has joined them, and the indicator takes the position of
    // the first ingredient.
    void build() {
        m_game.type.setEnum(-1);
        group(m_plate, "automatic").then(notify(rolls() ? rollingPageStarted : mixingPageStarted));
        for (size_t entry = 0; entry < m_game.ingredienObjectsIdList.getStringListSize(); ++entry)
            if (QzObject* ingredient = getIngredient(entry)) setTouchActionsForIngrediens(*ingredient, entry);
        if (m_game.mixingImage.getStringListSize()) addMixingObject();
        if (QzObject* shaker = find(m_place.scene, m_game.shakerObjectId))
            rolls() ? addRollingObject(*shaker) : addShakerObject(*shaker);
        offerNextScene(find(m_place.scene, m_game.nextSceneObjectId), rolls() ? rolled : mixed);
        if (QzObject* indicator = find(m_place.layer, m_game.touchIndicator)) addTouchIndicator(*indicator);
    }

private:
    bool rolls() const { return m_game.shakerType.getString() == "rollingPin"; }

    GroupBuilder::Action isOnPlate(const QzObject& moved, const std::string& yes,
                                   const std::string& no) const {
        return isInPlace(moved.id.getString(), m_plate.id.getString(), m_game.inPlaceTolerance.getInt(), yes,
                         no);
    }

    // m_plate is a reference and needs an object in any case. Without a plate, a hidden label at
    // -10, -10 takes its part, so that the rest of the compound can still be built.
    QzObject& getPlateObject() const {
        if (m_game.mixingPlateObjectId.atDefault())
            authorMessage("qzMixingPlateObjectId property is missing from compoundIngredientMixing compound",
                          "Missing property in XML");
        if (QzObject* plate = find(m_place.scene, m_game.mixingPlateObjectId)) return *plate;
        QzObject& dummy = CCreativeStructHelper::addHiddenLabel(m_place.layer, "Dummy Plate Object");
        dummy.basePosition.setPos({-10, -10});
        return dummy;
    }

    // An entry may be a range of ids, and the first object found stands for it. A single unknown
    // id is enough to drop the whole entry, after a message.
    QzObject* getIngredient(size_t entry) const {
        const std::string ids = m_game.ingredienObjectsIdList.getStringSafely(entry);
        std::string missing;
        const auto found = CCreativeStructHelper::getObjectsByQzId(qzUtils::getVectorFromRange(ids),
                                                                   &m_place.scene, nullptr, &missing);
        if (missing.empty()) return found.empty() ? nullptr : found[0];
        stage::messageBox("Can't find object with qzId " + ids, "Error in qzIngredienObjectsIdList");
        return nullptr;
    }

    // Gives an ingredient its drag and its drop. On release one of two notifications is sent, and
    // groups on the ingredient itself hear it, move it and keep the count.
    void setTouchActionsForIngrediens(QzObject& ingredient, size_t entry) {
        const std::string onPlate = droppedOnPlate(entry), elsewhere = droppedElsewhere(entry);
        // Turns count the ingredients found, while entry is the position in the list. If entry 1
        // is missing, entry 2 gets turn 1 but still uses notification 2802.
        const int turn = m_ingredients++;
        // In a queue an ingredient answers touches while the count equals its turn: the one with
        // turn 2 waits until two are on the plate. Its own arrival makes the count 3, which locks
        // it there.
        const auto touched = [&](GroupBuilder::Trigger trigger) {
            GroupBuilder made = group(ingredient, trigger);
            return m_game.queueIngredients.getBool() ? made.whenIs(ingredientsOnPlate, turn) : made;
        };
        int tilt = 0;
        stage::leadingNumber(m_game.ingredienObjectsIdList.getAttribute(entry, "rotation"), tilt);

        // The ingredient's own first group now plays on arrival, held back by 0.4 seconds, the
        // length of the glide to the plate. This comes before the groups below are made, so the
        // first one is still the one the ingredient came with.
        if (!ingredient.m_actionGroups.empty()) {
            QzActionsGroup& own = GroupBuilder(*ingredient.m_actionGroups[0]).onNotification(onPlate).get();
            GroupBuilder(own).first(delay(0.4f)).get().sequences[0]->setGenerated(true);
        }
        touched("onTouchesBegan")
            .then(playSound(m_game.touchSound.getString()))
            .then(playSound(m_game.stretchSound.getString()), notify(hideIndicator));
        touched("onTouchesMoved").then(moveToTouch(), tiltTowards(ingredient, m_plate, float(tilt)));
        touched("onTouchesEnded").then(isOnPlate(ingredient, onPlate, elsewhere), stopSound());

        auto glide = moveTo(m_plate.basePosition.getPos(), 0.4f);
        glide->actionEaseMode.setEnum("easeOut");
        // Each counts once, however often it is dropped there.
        const std::string isThere = isOnPlateNow(entry), others = ingredientsOnPlate + (" - " + isThere);
        // The old flag is taken off before 1 is added. With a count of 2 and flag 0 the drop gives
        // 3 and flag 1; dropping it there again gives 3 - 1 + 1 = 3. The count must be worked out
        // before the flag changes.
        notificationGroup(ingredient, onPlate)
            .then(std::move(glide), notify(ingredientArrived),
                  setVariableBy(ingredientsOnPlate, "return (" + others + " + 1)"), setVariable(isThere, "1"),
                  notify(ingredientCounted));
        // The variable stays 1 until the page starts again, so later arrivals don't repeat the
        // notification, even if the first ingredient has been taken away.
        notificationGroup(ingredient, onPlate)
            .whenIs(firstIsOnPlate, 0)
            .then(notify(firstIngredientArrived), setVariable(firstIsOnPlate, "1"));
        // An ingredient taken off the plate lowers the count by its flag of 1. One that was not
        // there has flag 0 and changes nothing.
        notificationGroup(ingredient, elsewhere)
            .then(setVariableBy(ingredientsOnPlate, "return (" + others + ")"), setVariable(isThere, "0"),
                  glideHome(ingredient, 0.8f), playSound(m_game.snapBackSound.getString()),
                  springy(turnHome(ingredient, 0.8f)))
            .then(notify(ingredientReturned));

        // The counting formulas subtract this flag, so it needs a value before the first drop.
        group(ingredient, "automatic").then(setVariable(isThere, "0"));
        // What follows is shared by the ingredients, so the first one found does it for them.
        if (turn != 0) return;
        m_firstIngredient = &ingredient;
        group(ingredient, "automatic")
            .then(setVariable(firstIsOnPlate, "0"), setVariable(ingredientsOnPlate, "0"));
    }

    // The mixture is a single picture with the frames as its images. It stays hidden until the
    // ingredients have arrived, and from then on it reacts to what the shaker or pin reports.
    void addMixingObject() {
        const CMultipleItem& frames = m_game.mixingImage;
        QzObject& mixture =
            CCreativeStructHelper::addPicture(m_place.layer, frames, m_game.basePosition.getPos());
        mixture.imageGroupIndex = m_game.imageGroupIndex;
        mixture.visible.setBool(false);
        // Rolling out starts at half size and ends at scale 1, see rollOut().
        if (rolls()) mixture.scale.setFloat(0.5f);

        group(mixture, "automatic")
            .then(setVariable(frameIndex, "0"), setVariable(stirringIsHeard, "0"),
                  rolls() ? nullptr : showImage(0));
        // The compound's group is switched to wait for a notification, and a copy on the mixture
        // starts with the page instead.
        if (!m_game.m_actionGroups.empty()) {  // the author's first group is meant for the mixture
            QzActionsGroup& written = GroupBuilder(*m_game.m_actionGroups[0]).on("notification").get();
            GroupBuilder(*mixture.m_actionGroups.emplace_back(std::make_unique<QzActionsGroup>(written)))
                .on("automatic");
        }
        notificationGroup(mixture, allIngredientsArrived).then(show());
        notificationGroup(mixture, nextFrame).then(nextImage());
        notificationGroup(mixture, colorMixture)
            .then(action<QzActionStructDurationRgbVars>("colorVars", [&](auto& a) {
                a.redPercentage.setString(colorVariables[0]);
                a.greenPercentage.setString(colorVariables[1]);
                a.bluePercentage.setString(colorVariables[2]);
                a.actionDuration = m_game.coloringDuration;
            }));

        // As many frames are heard, all at once, as the first one has attributes.
        const size_t attributes = frames.getParamAttribute(0).size();
        // The index stops at the number of frames, because no group matches it there: with 4
        // frames, 0 to 3 are counted up and 4 stays.
        for (size_t frame = 0; frame < frames.getStringListSize(); ++frame) {
            notificationGroup(mixture, nextFrame).whenIs(frameIndex, int(frame)).then(countUp(frameIndex));
            if (frame < attributes)
                notificationGroup(mixture, stirred)
                    .when("return (stiringSoundOn == 0) or (stiringSoundOn == nil)")
                    .then(playSound(frames.getAttribute(frame, "sound"), 50),
                          setVariable(stirringIsHeard, "1"));
        }
        // Clearing the variable lets the sounds start afresh when the shaker comes back over the
        // plate. Until then it keeps the many stirring steps from starting them again and again.
        notificationGroup(mixture, shakerOffPlate).then(stopSound(), setVariable(stirringIsHeard, "0"));
        notificationGroup(mixture, stirred).then(rotate(30, 0.5f));
        notificationGroup(mixture, pinOnPlate)
            .then(action<QzActionStructRollingAnimation>("rollingAnimation", [&](auto& a) {
                a.actionDuration = m_game.mixingDuration;
                if (attributes < 2) return;
                a.upSound.setString(frames.getAttribute(0, "upSound"));
                a.downSound.setString(frames.getAttribute(0, "downSound"));
            }));
    }

    // It waits outside the window for the last ingredient.
    void addShakerObject(QzObject& shaker) {
        shaker.zOrder.setInt(500);
        // With no ingredients to wait for, the shaker is there from the start.
        if (m_ingredients == 0) {
            group(shaker, "automatic").then(show());
        } else {
            group(shaker, "automatic").then(moveTo({-100, -100}, 0));
            // Putting an ingredient on the plate twice can report the full count twice, so the
            // shaker's entry is limited to one time.
            notificationGroup(shaker, ingredientCounted)
                .whenIs(ingredientsOnPlate, m_ingredients)
                .times(1)
                .then(delay(2))
                .then(show(), moveTo(shaker.basePosition.getPos(), 0), notify(allIngredientsArrived));
        }
        const bool appears = m_game.shakerType.getString() == "appearDisappear";
        group(shaker, "onTouchesBegan")
            .then(playSound(m_game.touchSound.getString()), appears ? show() : nullptr)
            .then(playSound(m_game.stretchSound.getString()));
        // Each move asks anew whether the shaker is over the plate, so stirring goes on only while
        // the finger moves.
        group(shaker, "onTouchesMoved").then(moveToTouch(), isOnPlate(shaker, shakerOnPlate, shakerOffPlate));
        // Home is outside the game's reach for the plate test, so leaving is reported here by hand
        // to stop the sound.
        group(shaker, "onTouchesEnded").then(glideHome(shaker, 0.8f)).then(notify(shakerOffPlate));
        auto stir = action<QzActionStructMixingAnimation>("mixingAnimation");
        // CQZMixingAnimation divides the duration by this number; with no images it is 0 and the
        // mixing makes no progress.
        stir->numberOfFrames.setInt(int(m_game.mixingImage.getStringListSize()));
        stir->actionDuration = m_game.mixingDuration;
        notificationGroup(shaker, shakerOnPlate).then(std::move(stir), stopSound());
    }

    void addRollingObject(QzObject& pin) {
        // The mixture, if there is one, is already among the children counted here.
        pin.zOrder.setInt(int(m_place.layer.m_childObjects.size()) - 1);
        group(pin, "onTouchesMoved").then(moveToTouch(), isOnPlate(pin, pinOnPlate, ""));
        group(pin, "onTouchesEnded").then(glideHome(pin, 0.8f));
    }

    void addTouchIndicator(QzObject& indicator) {
        // With no ingredient found, the indicator keeps the position it was given.
        if (m_firstIngredient) indicator.basePosition = m_firstIngredient->basePosition;
        cueIndicator(indicator, {});
        if (!m_game.queueIngredients.getBool()) notificationGroup(indicator, hideIndicator).then(hide());
    }

    QzObjectStructIngredientMixing& m_game;
    const CompoundPlace& m_place;
    QzObject& m_plate;
    // The one with turn 0, or null when none was found.
    const QzObject* m_firstIngredient = nullptr;
    int m_ingredients = 0;  // that were found
};

void CQZCompoundIngredientMixing(QzObjectStructIngredientMixing& game, const CompoundPlace& place) {
    // The builder is gone after this line. What remains are the groups it hung on the objects, so
    // nothing that runs later may refer to the builder.
    Builder(game, place).build();
}

// --- The actions: each is one move of the finger

struct Stirring : WUX::FeatureState {
    // Begins at 1 because the first image is already showing.
    int frame = 1;
    float seconds = 0;  // since the last frame
    bool finished = false;
};

// One step of stirring, run for each shakerOnPlate. The time is counted in steps, not read from a
// clock, so a resting finger makes no progress.
void CQZMixingAnimation(const QzActionStructMixingAnimation& data, const ActionInfo&) {
    postNotification(stirred);
    Stirring& state = WUX::pageState<Stirring>();
    const int frames = data.numberOfFrames.getInt();
    if (state.finished || frames <= 0) return;
    // A step counts as 0.1 seconds. With 4 frames and a duration of 1 the limit is 0.25, so the
    // third step changes the image, and the ninth brings frame to 4 and ends the mixing.
    state.seconds += 0.1f;
    if (state.seconds > data.actionDuration.getFloat() / float(frames)) {
        postNotification(nextFrame);
        state.seconds = 0;
        ++state.frame;
    }
    // A single frame is finished at the first step, since frame starts at 1.
    if (state.frame < frames) return;
    state.finished = true;
    postNotification(mixed);
    // A color variable counts as set from 1 upwards, or from -1 downwards. One of the three is
    // enough to color the mixture.
    const auto isSet = [](const char* color) { return std::abs(WUX::variables().getFloatVar(color)) >= 1; };
    if (std::ranges::any_of(colorVariables, isSet)) postNotification(colorMixture);
}

struct Rolling : WUX::FeatureState {
    // Empty until the first step, which has no way to measure yet.
    std::optional<stage::Point> lastPoint;
    enum Direction { none, up, down } direction = none;
    bool finished = false;
};

// The axes share the growth as they share the way of the finger.
void rollOut(stage::Node& dough, stage::Point way, float duration) {
    // Without a duration the dough gets its full size at once, and an axis that is already larger
    // keeps its scale.
    if (duration <= 0) return dough.setScale(std::max(dough.scaleX(), 1.f), std::max(dough.scaleY(), 1.f));
    // The growth of one step for both axes together. With a duration of 1, going from 0.5 to 1 on
    // both takes at least 20 steps.
    const float growth = 0.05f / duration;
    const float across = std::abs(std::trunc(way.x)), along = std::abs(std::trunc(way.y));
    // A way of 3 across and 1 along gives a quarter of the growth to the height and the rest to
    // the width. Testing for 0 also avoids dividing 0 by 0 when the finger has hardly moved; the
    // width then gets it all.
    const float upwards = along == 0 ? 0 : growth * along / (across + along);
    const auto grown = [](float scale, float by) { return scale < 1 ? std::min(scale + by, 1.f) : scale; };
    dough.setScale(grown(dough.scaleX(), growth - upwards), grown(dough.scaleY(), upwards));
}

// The work is packed into a call that runs later on the mixture's node, so the sounds, object and
// duration are copied into it rather than read from data.
stage::Action* CQZRollingAnimation(const QzActionStructRollingAnimation& data, const ActionInfo& info) {
    return stage::Call::create([upSound = data.upSound.getString(), downSound = data.downSound.getString(),
                                object = info.pQzObject,
                                duration = data.actionDuration.getFloat()](stage::Node* dough) {
        stage::Point point;
        const ITouchPointProvider* touch = CQZActionsInterfaces::ms_pTouchPointProvider;
        if (!touch || !touch->getTouchPoint(point)) return;
        Rolling& state = WUX::pageState<Rolling>();
        const auto last = std::exchange(state.lastPoint, point);
        if (!last) return;

        // A sound marks a change of direction. The first move has nothing to compare with and
        // stays silent, and a purely sideways move keeps the direction.
        if (point.y != last->y) {
            const auto now = point.y > last->y ? Rolling::up : Rolling::down;
            const auto before = std::exchange(state.direction, now);
            if (before != Rolling::none && before != now)
                playSoundOf(object.get(), now == Rolling::up ? upSound : downSound);
        }
        // The step that completes the size doesn't report it; the next one does, and the flag
        // keeps further steps from repeating it.
        if (dough->scaleX() < 1 || dough->scaleY() < 1)
            rollOut(*dough, point - *last, duration);
        else if (!std::exchange(state.finished, true))
            postNotification(rolled);
    });
}

}  // namespace
}  // namespace kitchen::mixing

void registerMixing() {
    using namespace kitchen::mixing;
    // The action names must match those that Builder writes into its groups.
    CCompundsFactory::instance().add("compoundIngredientMixing", CQZCompoundIngredientMixing);
    CActionsFactory::instance().add("mixingAnimation", CQZMixingAnimation);
    CActionsFactory::instance().add("rollingAnimation", CQZRollingAnimation);
}
