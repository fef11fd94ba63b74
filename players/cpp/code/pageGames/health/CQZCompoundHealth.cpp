/*
 * Shows the average health of the book's objects as five points on a panel that slides in and out
 * with its button. A page worker builds the button, the panel and the flying pictures once, as
 * objects whose groups talk through notifications and script variables. The health action updates
 * count, total and average, compares each point with what the page shows, and posts a notification
 * for each that differs. The point's groups then record the new filling, wait for the panel and
 * pop up the image. Count, total and average outlive the page; the panel's state and the shown
 * points start afresh on each.
 */
#include "CQZCompoundHealth.h"

#include <algorithm>
#include <array>
#include <limits>

#include "BuildObjects.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "DataStructs.h"
#include "FeatureState.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "ImageStructs.h"
#include "NewActions.h"
#include "PageWorkers.h"
#include "PanelStructs.h"
#include "PostNotification.h"
#include "qzLog.h"

namespace CQZCompoundHealth {

// Gives a level from 1 to 5, with exact halves going down: 2.5 stays at 2 and 2.6 gives 3.
// Anything up to 1.5, also below 0, gives 1, and anything above 4.5 gives 5.
int getRoundedHealth(float value) {
    int level = 1;
    while (level < 5 && value > float(level) + 0.5f) ++level;
    return level;
}

namespace {
using CCreativeStructHelper::addPicture;
using Meter = QzObjectStructHealthCompound;

constexpr int points = 5;
// The order matters: the value is an index into the names in fillPoint, and it is also stored as a
// number in the variable of the point.
enum Filling { empty, half, full };

// --- Notifications
constexpr const char* open = "openHealthNotification";
constexpr const char* slidePanelIn = "openHealthPanelNotification";
constexpr const char* close = "closeHealthNotification";
constexpr const char* closeIfDue = "checkIfNeedToCloseHealthPanel";

std::string fillPoint(int point, Filling filling) {
    constexpr const char* names[] = {"healthClearPointNotification", "healthHalfPointNotification",
                                     "healthPointNotification"};
    return names[filling] + std::to_string(point);
}
std::string changePoint(int point) { return "healthPointChanges" + std::to_string(point); }
std::string glow(int point) { return "showHealthGlowNotification" + std::to_string(point); }

// --- Variables
constexpr const char* panelState = "healthPanelIsOpen";
// The script texts in createButton compare with 1 for opened and 2 for sliding, so these values
// can't be reordered without changing the texts.
enum PanelState { closed, opened, sliding };
constexpr const char* countdown = "healthCountDownVar";  // seconds until the panel closes; −1: it doesn't
constexpr const char* counter = "healtObjectsCounter";
constexpr const char* average = "averageHealthValue";
constexpr const char* total = "totalHealthValue";
constexpr const char* finishFlyingY = "healthFinishFlyingPosY";
std::string fillingOf(int point) { return "healthPointFilling" + std::to_string(point); }

GroupBuilder::Action set(const char* variable, int value) {
    return setVariable(variable, std::to_string(value));
}

GroupBuilder::Action slide(const CBaseXYPos& way, float sign) {
    return springy(moveBy(way.getPos() * sign, 1));
}

// --- The layers

// The sums go on from page to page.
void initVariables(const Meter& meter, QzObject& object) {
    const auto once = [&](const char* variable, int value) {
        group(object, "automatic")
            .when("return (" + std::string(variable) + " == nil)")
            .then(set(variable, value));
    };
    const int count = meter.numberOfHelthObjectsOnStart.getInt(),
              each = meter.averageHealthValueOnStart.getInt();
    once(counter, count);
    once(average, each);
    // The total has to match the other two, as later changes are added to it: 3 objects with 4
    // each start with 12.
    once(total, each * count);
    group(object, "automatic").then(set(panelState, closed), set(countdown, -1));
    once(finishFlyingY, 120);
}

void addButtonChild(const Meter& meter, QzObject& button) {
    QzObject& symbol = *button.m_children.emplace_back(std::make_unique<QzObject>());
    symbol.image.setStringList(meter.buttonImage.getStringSafely(0));
    symbol.basePosition = meter.buttonRelativePos;
    // The symbol is turned over at once and then springs back for a second, so it ends as it stood
    // before.
    notificationGroup(symbol, close).then(rotate(180, 0)).then(springy(rotate(-180, 1)));
}

void createButton(const Meter& meter) {
    QzObject& button =
        addPicture(*meter.buttonLayer, meter.buttonBgImage.getStringSafely(0), meter.buttonBgPos.getPos());
    // Seconds until the panel closes by itself. With 3 the countdown goes 3, 2, 1, 0 and the panel
    // closes at 0; the next tick makes it -1, which means idle.
    const int stayOpen = meter.stayOpen.getInt();
    initVariables(meter, button);
    // The state is set to sliding before the slide starts. Until it is opened, neither this group
    // nor the next one accepts another touch or notification, so the button can't be moved twice.
    // The check at the end catches a countdown that ran out during the slide.
    notificationGroup(button, open)
        .orOn("onTouchesBegan")
        .whenIs(panelState, closed)
        .then(set(countdown, stayOpen), set(panelState, sliding), slide(meter.buttonMove, 1),
              playSound(meter.panelOpenSound.getString()), notify(slidePanelIn))
        .then(set(panelState, opened))
        .then(notify(closeIfDue));
    // Asking for a panel that is open already just starts its countdown again.
    notificationGroup(button, open).whenIs(panelState, opened).then(set(countdown, stayOpen));
    notificationGroup(button, close)
        .then(set(panelState, sliding), slide(meter.buttonMove, -1),
              playSound(meter.panelCloseSound.getString()))
        .then(set(panelState, closed));
    // A countdown that runs out while the panel slides waits at 0.
    group(button, "automatic")
        .every(1)
        .then(setVariableBy(countdown,
                            "if healthCountDownVar>0 then return (healthCountDownVar-1) "
                            "elseif healthCountDownVar==0 and healthPanelIsOpen==2 then return 0 "
                            "else return -1 end"))
        .then(notify(closeIfDue));
    // With 0 the panel opens with the page and has no group that closes it when the time is up, so
    // the button isn't needed and is hidden.
    if (stayOpen == 0) {
        button.visible.setBool(false);
        group(button, "automatic").then(notify(open));
    } else {
        notificationGroup(button, closeIfDue)
            .when("return (healthCountDownVar == 0 and healthPanelIsOpen == 1)")
            .then(notify(close));
    }
    group(button, "automatic").then(action<QzActionStructValue>("healthAction"));  // shows the points
    if (meter.buttonImage.getStringListSize()) addButtonChild(meter, button);
}

// A point waits for the panel and for the points before it, then pops up with its newest image: changes may
// come before, while and after the panel slides in.
void addChangeAnimation(const Meter& meter, QzObject& shown, int point, Filling filling,
                        const std::string& image) {
    // Recorded at once and apart from the delayed groups below, so that a change which comes
    // during their wait already counts when they end.
    notificationGroup(shown, fillPoint(point, filling))
        .atEveryTrigger()
        .then(setVariable(fillingOf(point), std::to_string(filling)));
    for (const PanelState panel : {closed, opened, sliding}) {
        GroupBuilder change = notificationGroup(shown, fillPoint(point, filling)).whenIs(panelState, panel);
        // The panel may be sliding either way. After a second it has arrived: if it was closing,
        // the notification opens it again, and if it was opening, its countdown starts afresh.
        if (panel == sliding) change.then(delay(1)).then(notify(open));
        // Point 3 waits 0.3 seconds with an open panel, 1.3 with a closed one, and 2.3 with a
        // sliding one, counting the second above.
        change.then(delay(float(point - 1) * 0.15f + (panel == opened ? 0.f : 1.f)))
            .then(notify(changePoint(point)));
    }
    // Of several changes in quick succession only the newest is shown: the group for an older
    // filling no longer matches the recorded value and doesn't run.
    GroupBuilder appear = notificationGroup(shown, changePoint(point))
                              .whenIs(fillingOf(point), filling)
                              .then(filling == empty ? hide() : show())
                              .then(scaleTo(0, 0), playSound(meter.changeSound.getString()))
                              .then(changeTexture(image));
    // An emptied point stays hidden at scale 0, which uncovers the empty picture that createPoint
    // puts in the same place. Only a full point glows.
    if (filling != empty)
        appear.then(springy(scaleTo(1, 0.5f)), filling == full ? notify(glow(point)) : nullptr);
}

void createPoint(const Meter& meter, int point) {
    // The first point stands at the base itself. A base of (10, 20) and a delta of (5, 0) put the
    // third at (20, 20).
    const Percentages place = meter.pointsBasePos.getPos() + meter.pointsDeltaPos.getPos() * float(point - 1);
    const auto add = [&](const CFirstImage& image) -> QzObject& {
        return addPicture(*meter.panelLayer, image.getStringSafely(0), place);
    };

    QzObject& halo = add(meter.glowPointImage);
    halo.scale.setFloat(0);
    notificationGroup(halo, glow(point)).then(springy(scaleTo(1.2f, 0.5f))).then(scaleTo(0, 0.5f));
    add(meter.emptyPointImage);
    QzObject& shown = add(meter.emptyPointImage);
    shown.visible.setBool(false);
    shown.parallelActionsGroup.setInt(2);  // the next change may come while the point still pops up
    addChangeAnimation(meter, shown, point, empty, meter.emptyPointImage.getStringSafely(0));
    addChangeAnimation(meter, shown, point, half, meter.halfPointImage.getStringSafely(0));
    addChangeAnimation(meter, shown, point, full, meter.pointImage.getStringSafely(0));
}

void createPanel(const Meter& meter) {
    QzObject& panel =
        addPicture(*meter.panelLayer, meter.panelImage.getStringSafely(0), meter.panelBasePos.getPos());
    // Moves the whole layer, so that the points travel with the panel. The button is on another
    // layer and moves by its own groups.
    notificationGroup(panel, slidePanelIn).onLayer().then(slide(meter.panelMove, 1));
    notificationGroup(panel, close).onLayer().then(slide(meter.panelMove, -1));
    notificationGroup(panel, update)
        .atEveryTrigger()
        .then(action<QzActionStructValue>("healthAction", [](auto& a) {
            a.floatValue.setFloat("healthValue");
            a.oldFloatValue.setFloat("oldHealthValue");
        }));
    for (int point = 1; point <= points; ++point) createPoint(meter, point);
}

// The first image is that of the highest level.
void addFlyingHealthObjects(const Meter& meter) {
    constexpr Percentages parked{-100, -100};
    const auto flyTo = [](const char* height, float seconds) {
        auto move = moveTo({}, seconds);
        move->finalPosition.setPos(startFlyingX, height);
        return move;
    };
    // The images count down from level 5: the first answers to the notification for 5, the second
    // to that for 4. After a flight the picture is parked off the page and made solid again, or
    // the next flight would be invisible.
    int level = points;
    for (const std::string& image : meter.flyingImages.getStringList())
        notificationGroup(addPicture(*meter.buttonLayer, image, parked), fly + std::to_string(level--))
            .then(flyTo(startFlyingY, 0), playSound(meter.flyingSound.getString()))
            .then(flyTo(finishFlyingY, 1), fadeOut(1))
            .then(moveTo(parked, 0), fadeIn(0));
}

// The button's symbol and the flying pictures aren't asked for, since the meter works without
// them: no symbol is added and nothing flies.
bool hasAllImages(const Meter& meter) {
    for (const CFirstImage* image : {&meter.buttonBgImage, &meter.panelImage, &meter.pointImage,
                                     &meter.halfPointImage, &meter.glowPointImage, &meter.emptyPointImage})
        if (!image->getStringListSize()) return false;
    return true;
}

// All scenes that show the meter share its two layers.
void expand(QzScenes& book, QzScene& scene) {
    Meter* meter = book.m_pHealthCompound.get();
    if (!meter || !book.executeWorkers.getBool() || !scene.showHealth.getBool()) return;
    if (!hasAllImages(*meter))
        return qzLog(6, "QZ", "%s shows no health: an image of qzHealthCompound isn't named",
                     scene.name.getString().c_str());
    // Read once before sharing, because the first share sets panelLayer; a later look would take
    // the button's layer for an existing one too. Only the first scene builds the objects, as the
    // others get the same layers and would otherwise double them.
    const bool isNew = !meter->panelLayer;
    const auto share = [&](std::shared_ptr<QzLayer>& layer, const char* name) {
        if (isNew) {
            CCreativeStructHelper::addLayer(scene, name);
            layer = scene.m_layers.back();
        } else if (std::ranges::count(scene.m_layers, layer) == 0) {
            scene.m_layers.push_back(layer);
        }
    };
    share(meter->panelLayer, "helthPanelLayer");
    share(meter->buttonLayer, "helthButtonLayer");
    if (!isNew) return;
    createButton(*meter);
    createPanel(*meter);
    addFlyingHealthObjects(*meter);
}

// --- The action

struct ShownPoints : WUX::FeatureState {
    // All start as empty, which matches the hidden pictures of a page that has just opened. The
    // first health action therefore announces just the points that aren't empty.
    std::array<Filling, points> fillings{};
};

void showAverage(float value) {
    bool changed = false;
    for (int point = 1; point <= points; ++point) {
        // An average of 2.5 gives two full points, a half one and two empty ones; at 2.6 the third
        // is full as well.
        const Filling filling = value <= float(point - 1)      ? empty
                                : value <= float(point) - 0.5f ? half
                                                               : full;
        if (std::exchange(WUX::pageState<ShownPoints>().fillings[size_t(point - 1)], filling) == filling)
            continue;
        postNotification(fillPoint(point, filling));
        changed = true;
    }
    // Posted after the points, whose groups choose their delay by the state that the panel had
    // before it was asked to open.
    if (changed) postNotification(open);
}

// One change from the book's queue, otherwise the action's own. A value in place of a removed one doesn't
// count as another object.
void CQZHealth(const QzActionStructValue& data, const ActionInfo&) {
    IContentController* book = CQZActionsInterfaces::ms_pContentController;
    if (!book) return;
    constexpr float none = std::numeric_limits<float>::max();
    auto [added, removed] = book->popHealthValues();
    // The largest float marks a value that the queue didn't supply. Only if both are missing do
    // the action's own values count.
    if (added == none && removed == none) {
        added = data.floatValue.getFloat();
        removed = data.oldFloatValue.getFloat();
    }
    const float change = added - removed;
    float count = WUX::variables().getFloatVar(counter), sum = WUX::variables().getFloatVar(total) + change;
    // With 3 objects and a total of 12, adding 2 gives 4 objects, a total of 14 and an average of
    // 3.5. Adding 5 in place of 3 raises the total by 2 and leaves the count alone. A negative
    // change with nothing removed takes one object away.
    if (removed == 0 && change != 0) count += change > 0 ? 1.f : -1.f;
    // If either falls below 0 both start again from 0, so that count and total still belong
    // together; the average is then 0 without a division.
    if (sum < 0 || count < 0) sum = count = 0;
    const float mean = count > 0 ? sum / count : 0;
    WUX::variables().setVar(counter, count);
    WUX::variables().setVar(average, mean);
    WUX::variables().setVar(total, sum);
    qzLog(3, "QZ", "Tovan CQZHealth::update added:%.2f removed:%.2f\naverageValue:%.2f/%.0f=%.2f\n",
          double(change), double(removed), double(sum), double(count), double(mean));
    showAverage(mean);
}

}  // namespace
}  // namespace CQZCompoundHealth

void registerHealth() {
    PageWorkers::add(CQZCompoundHealth::expand);
    // The groups in createButton and createPanel use the action by this name, so it has to be
    // changed in all three places.
    CActionsFactory::instance().add("healthAction", CQZCompoundHealth::CQZHealth);
}
