/*
 * Writes ready-made behaviour into objects: pulsing buttons and arrows, strips that scroll by
 * finger or by arrow, and the wheel shown while a picture is on its way. Nothing plays here; the
 * functions only add groups and actions, which run later on touches, notifications or time.
 * Horizontal and vertical scrolling share one implementation, with an Axis holding what differs.
 * The groups of a strip work together through the variables "isMoving" and "isScrolling", so these
 * names must match in all of them.
 */
#include "CannedGroups.h"

#include "BookshelfStructs.h"
#include "CMService.h"
#include "Director.h"
#include "NewActions.h"
#include "qzLog.h"

namespace {
// A tenth of a second each, so the seven steps of an animation below take 0.7 seconds.
auto pulse(float x, float y) { return eased(scaleXy(x, y, 0.1f), "easeInOut"); }

using Info = QzActionStructLayerInfo;

// What differs between the two directions. The members of the action are named by pointers to
// members, so one function can fill in either the X or the Y fields.
struct Axis {
    // `follow` serves both the dragging finger and the arrow steps; `glide` runs once the finger
    // is lifted.
    ActionType follow, glide;
    float Info::*margin;
    std::array<std::string, 4> Info::*notifications;
    float followDuration;
};
constexpr Axis axisX{"moveToTouchX", "smoothScrollX", &Info::edgeOffsetX, &Info::notificationsX, 0.5f};
constexpr Axis axisY{"moveToTouchY", "smoothScrollY", &Info::edgeOffsetY, &Info::notificationsY, 0};

// Sets what dragging, gliding and arrow steps have in common, so that the margin and the
// notifications are the same however the strip is moved.
std::unique_ptr<Info> scroll(ActionType type, const Axis& axis, const CCreativeStructHelper::Strip& strip) {
    return action<Info>(type, [&](Info& info) {
        info.*axis.margin = strip.margin;
        info.*axis.notifications = strip.notifications;
    });
}

// The same action as for dragging, but with a fixed distance in touchStep. The sign gives the
// direction.
std::unique_ptr<Info> step(float points, const Axis& axis, const CCreativeStructHelper::Strip& strip) {
    auto made = scroll(axis.follow, axis, strip);
    made->touchStep = points;
    made->touchMoveDuration = 0.5f;
    return made;
}

// A touch resets "isMoving", a movement sets it through the follow action, and the end of the
// touch starts the glide if it is 1. After a mere tap it is still 0, so the strip doesn't glide.
void scrollWithFinger(QzObject& object, const Axis& axis, const CCreativeStructHelper::Strip& strip,
                      float crossThreshold, const std::string& crossNotification) {
    auto follow = scroll(axis.follow, axis, strip);
    follow->touchMoveDuration = axis.followDuration;
    follow->scrollThreshold = crossThreshold;
    follow->scrollNotification = crossNotification;
    // The follow action carries the variable and its new value itself, so no separate setVariable
    // is needed in the group for movements. All of this must be set before the action is moved
    // into its group below.
    follow->variable.setString("isMoving");
    follow->variableOperator = std::make_unique<QzOperator>();
    follow->variableOperator->constant.setString("1");

    group(object, "onTouchesBegan")
        .then(action("smoothScrollStop"), setVariable("isMoving", "0"), setVariable("isScrolling", "1"));
    group(object, "onTouchesMoved").onLayer().when("return (isScrolling == 1)").then(std::move(follow));
    // Clears "isMoving" in the same step that starts the glide, so the condition holds once for
    // each drag.
    group(object, "onTouchesEnded")
        .onLayer()
        .when("return (isMoving == 1)")
        .then(setVariable("isMoving", "0"), scroll(axis.glide, axis, strip));
}
}  // namespace

namespace CCreativeStructHelper {

void addButtonAnimation(GroupBuilder group, const std::string& file, bool goHome, float scale) {
    group.then(playSound(file));
    // The factors apply to the resting scale: with 0.5 the steps go to 0.575, 0.325, 0.55 and so
    // on. The last factor must be 1, or the object would stay at another size after the animation.
    for (const float size : {1.15f, 0.65f, 1.1f, 0.8f, 1.05f, 0.95f, 1.f})
        group.then(pulse(size * scale, size * scale));
    if (goHome) group.then(goToScene(0));
}

void addArrowAnimation(GroupBuilder group, const std::string& file, int direction, float scale) {
    group.then(playSound(file));
    // The height is set to the resting scale in each step: with 0.5 the first one gives a width of
    // 0.6 and a height of 0.5.
    for (const float width : {1.2f, 0.7f, 1.15f, 0.85f, 1.05f, 0.95f, 1.f})
        group.then(pulse(width * scale, scale));
    // A direction of 0 turns no page and leaves just the animation.
    if (direction > 0) group.then(action("nextScene"));
    if (direction < 0) group.then(action("previoseScene"));
}

void createSmoothToXObjectActions(QzObject& object, const Strip& strip, float crossThreshold,
                                  const std::string& crossNotification) {
    scrollWithFinger(object, axisX, strip, crossThreshold, crossNotification);
}

void createSmoothToYObjectActions(QzObject& object, const Strip& strip, float crossThreshold,
                                  const std::string& crossNotification) {
    scrollWithFinger(object, axisY, strip, crossThreshold, crossNotification);
}

void addArrowLeftAndRightNotification(QzObject& object, const Strip& strip, const std::string& leftArrow,
                                      const std::string& rightArrow) {
    const float fifth = stage::Director::get().winSizeInPixels().width / 5;
    notificationGroup(object, leftArrow).onLayer().then(step(fifth, axisX, strip));
    notificationGroup(object, rightArrow).onLayer().then(step(-fifth, axisX, strip));
    // Called after both groups are in place, since it is their notifications that need handlers.
    object.registerNotificationHandlers();
}

void addArrowUpAndDownNotification(QzObject& object, const Strip& strip, const std::string& upArrow,
                                   const std::string& downArrow) {
    const float quarter = stage::Director::get().winSizeInPixels().height / 4;
    notificationGroup(object, upArrow).onLayer().then(step(-quarter, axisY, strip));
    notificationGroup(object, downArrow).onLayer().then(step(quarter, axisY, strip));
    object.registerNotificationHandlers();
}

void addMenuArrowsActions(QzObject& arrow, const std::string& brighten, const std::string& dim,
                          const std::string& tap) {
    group(arrow, "onTouchesBegan").then(notify(tap));
    // The arrow stays visible when dimmed: it goes to 100 of 255, not to 0.
    notificationGroup(arrow, dim).then(fadeTo(100, 0.3f));
    notificationGroup(arrow, brighten).then(fadeTo(255, 0.3f));
    arrow.registerNotificationHandlers();
}

// A wheel that turns on the waiting picture, or alone.
std::unique_ptr<QzObject> CreateActivityIndicatorObject(QzObjectStructDelayedItem& item) {
    constexpr const char* wheelPicture = "platform/misc/activityindicator.png";
    const std::string wheelFile = WUX::CMService::lookForFile(wheelPicture);
    // Without the wheel there is nothing to show, so the caller gets null and has to check for it.
    if (wheelFile.empty()) {
        qzLog(3, "QZ", "CCreativeStructHelper::CreateActivityIndicatorObject - missing resource %s",
              wheelPicture);
        return nullptr;
    }
    auto indicator = std::make_unique<QzObjectActivityIndicator>();
    indicator->setGenerated(true);
    // A plain pointer to the caller's item: the item must live at least as long as the indicator
    // uses it.
    indicator->delayedItem = &item;
    indicator->id.setString("12900");
    indicator->preserveAspectRatio.setBool(true);
    // The waiting picture's own position counts if it was set; otherwise the indicator takes the
    // place of the item.
    indicator->basePosition =
        item.waitingImageBasePosition.atDefault() ? item.basePosition : item.waitingImageBasePosition;
    group(*indicator, "automatic").every(0.2f).then(action("loadIfExistOnDisk"));

    const std::string picture = item.waitingBackgroudImage.getString();
    // Without a waiting picture the indicator is the wheel itself. With one, the indicator shows
    // the picture and the wheel becomes its child, so that only the wheel turns and not the
    // picture.
    QzObject* wheel = indicator.get();
    if (!picture.empty()) {
        indicator->image.setStringList(picture);
        indicator->scaleX = item.scaleX;
        indicator->scaleY = item.scaleY;
        wheel = indicator->m_children.emplace_back(std::make_unique<QzObject>()).get();
        wheel->basePosition = item.activityIndicatorXYPos;
        // Puts the wheel in front of the picture.
        wheel->zOrder.setInt(1);
    }
    wheel->image.setStringList(wheelFile);
    // Jumps of 22.5 degrees, 16 to a full turn; at one every 0.05 seconds a turn takes 0.8
    // seconds.
    group(*wheel, "automatic").every(0.05f).then(rotate(22.5f, 0));
    return indicator;
}

}  // namespace CCreativeStructHelper
