#pragma once

#include <array>

#include "GroupBuilder.h"

class QzObjectStructDelayedItem;

// Small pieces of behaviour that many boards and menus share.
namespace CCreativeStructHelper {

// --- Added to a group: the object pulses for 0.7 seconds around its scale, with a sound unless it is "".
void addButtonAnimation(GroupBuilder group, const std::string& sound, bool goHome, float scale);
// Only the width pulses. Then the page turns: on for a positive direction, back for a negative one.
void addArrowAnimation(GroupBuilder group, const std::string& sound, int direction, float scale);

// --- A strip of items that a finger drags and that glides on after it. The variable "isMoving" tells a drag
// from a tap: it is 1 from the first movement to the end of the touch.
struct Strip {
    float margin;                              // how far it may go beyond its ends, in points
    std::array<std::string, 4> notifications;  // that it posts as it scrolls and when it reaches an end
};
// For each object that the finger may begin on. A movement across the strip by more than the threshold posts
// the other notification.
void createSmoothToXObjectActions(QzObject& object, const Strip& strip, float crossThreshold = 0,
                                  const std::string& crossNotification = "");
void createSmoothToYObjectActions(QzObject& object, const Strip& strip, float crossThreshold = 0,
                                  const std::string& crossNotification = "");
// What its arrows post moves it, by three tenths of the window's width or a quarter of its height, but not
// beyond its ends: the left arrow to the right, to show what is on the left.
void addArrowLeftAndRightNotification(QzObject& object, const Strip& strip, const std::string& leftArrow,
                                      const std::string& rightArrow);
void addArrowUpAndDownNotification(QzObject& object, const Strip& strip, const std::string& upArrow,
                                   const std::string& downArrow);
// The arrow posts `tap`; it is dimmed while there is nothing more to scroll to.
void addMenuArrowsActions(QzObject& arrow, const std::string& brighten, const std::string& dim,
                          const std::string& tap);

// What shows in the place of a picture that is still on its way; null without the picture of the wheel.
std::unique_ptr<QzObject> CreateActivityIndicatorObject(QzObjectStructDelayedItem& item);

}  // namespace CCreativeStructHelper
