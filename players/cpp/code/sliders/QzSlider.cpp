/*
 * Builds a scrolling menu from the item objects that the content lists, and lets notifications and
 * scripts steer it. init resolves the ids and must come first; createEngineNode then makes the
 * menu, turns the objects into nodes and gives a derived slider its say in itemAdjustment.
 * m_itemObjects is the list as written, m_shownItems the row as it stands, which must keep the
 * order of the menu's items because positions index both. A tap runs the item's own trigger and
 * then onItemSelected.
 */
#include "QzSlider.h"

#include <algorithm>

#include "AuthorMessage.h"
#include "CActionsManager.h"
#include "CQZActionsInterfaces.h"
#include "CallMethod.h"
#include "ComponentHandle.h"
#include "CurrentPage.h"
#include "GameHelpers.h"
#include "GroupBuilder.h"
#include "Journal.h"
#include "Proportions.h"
#include "QZSimpleAudioEngine.h"
#include "Random.h"
#include "Ranges.h"
#include "Units.h"

using namespace stage;

namespace {
void sliderError(const char* text) { authorMessage(text, "Slider error"); }

// Null when the id is unknown and also when it belongs to an object of another type.
QzMenuItemObject* findMenuItem(const QzScene* scene, const std::string& id) {
    return dynamic_cast<QzMenuItemObject*>(CCreativeStructHelper::getObjectByQzId(scene, id));
}

Color3 colorOf(const QzObject& item) {
    // A part left at its default counts as 100 percent, so an item without colour settings isn't
    // darkened.
    const auto percent = [](const CBaseInt& part) { return part.atDefault() ? 100.f : float(part.getInt()); };
    return Qz2Engine::color3B(
        {percent(item.redPercentage), percent(item.greenPercentage), percent(item.bluePercentage)});
}
}  // namespace

void QzMenuItemObject::AddResourcesToList(FileList& files) const {
    files.add(image.getStringSafely(0));
    Declared::AddResourcesToList(files);
}

// --- When the book is loaded

void QzSlider::init(QzScene& scene) {
    // Emptied first, so that a second init doesn't double the row.
    m_itemObjects.clear();
    createItems(scene);
    if (!moveDownOrRightNotification.atDefault())
        notificationGroup(*this, moveDownOrRightNotification.getString())
            .then(callMethod(&QzSlider::moveWithNegativeSpeed));
    if (!moveUpOrLeftNotification.atDefault())
        notificationGroup(*this, moveUpOrLeftNotification.getString())
            .then(callMethod(&QzSlider::moveWithPositiveSpeed));
}

void QzSlider::createItems(QzScene& scene) {
    const std::vector<std::string> ids = qzUtils::getVectorFromRange(objectsIdList.getStringSafely(0));
    for (size_t i = 0; i < ids.size(); ++i)
        if (QzMenuItemObject* item = findMenuItem(&scene, ids[i])) {
            // The first item without an image ends the list: of a, b and c with b lacking one, a
            // alone is kept. Ids that aren't found are merely skipped, though they still count in
            // the index that the message gives.
            if (!hasImage(item->image.getStringSafely(0), i)) return;
            m_itemObjects.push_back(item);
        }
}

bool QzSlider::hasImage(const std::string& picture, size_t index) {
    if (picture.empty())
        messageBox("Menu item " + std::to_string(index) + " of qzSlider doesn't have qzImage", "XML Error");
    return !picture.empty();
}

// --- On the page

QzObject::Appearance QzSlider::appearance() const {
    return {.needsImage = false,
            .scaled = type.getEnum() != valueOf(CObjectsTypeEnumData, "compoundSlider"),
            .takesOpacity = false,
            .takesFlips = false};
}

Node* QzSlider::createEngineNode(QzLayer* layer) {
    const auto area = [&](const CBaseFloat& width, const CBaseFloat& height) {
        // The menu and its touch area share this corner and differ in size alone.
        const Point corner = Qz2Engine::point(basePosition);
        return Rect{corner.x, corner.y, xPercentageToPoint(width.getFloat()),
                    yPercentageToPoint(height.getFloat())};
    };
    const auto share = [](float length, const CBaseFloat& items) {
        // Divides the menu into cells: a width of 600 with 3 items in a row gives 200. A count of
        // zero gives a cell of 0 and not a division by zero.
        return items.getFloat() > 0 ? length / items.getFloat() : 0;
    };
    const Rect place = area(menuWidth, menuHeight), touched = area(menuTouchWidth, menuTouchHeight);
    const bool hasTouchArea = touched.width > 0 && touched.height > 0;

    WUSlideMenu& made = *create(
        {share(place.width, numberOfItemInRow), share(place.height, numberOfItemInCol)}, place.size());
    if (!zOrder.atDefault()) made.setPriority(zOrder.getInt());
    made.setTouchEnabled(true);
    // A touch area needs both a width and a height; otherwise touches are taken where the menu
    // itself lies.
    made.setTouchArea(hasTouchArea ? touched : place);
    made.setTouchAreaVisibility(!hasTouchArea);
    made.setPosition(place.origin());
    made.setOnMovingUpOrLeftNotification(onMovingUpOrLeftNotification.getString());
    made.setOnMovingDownOrRightNotification(onMovingDownOrRightNotification.getString());
    made.setScrollSound(scrollSound.getString());
    made.setMovementFriction(friction.getFloat());

    // The node may be built again on a later visit, so the row and its tags begin anew.
    m_shownItems.clear();
    m_nextTag = 0;
    addMenuItems(layer, made);
    // The shift is written in items, and step() turns it into a distance: 2 items with a step of
    // 200 make 400.
    made.setShift(shift.getFloat() * made.step());
    made.arrangeItems();
    // Comes after the shift and the arranging, so that a derived slider can override both, and
    // before the start animation, which scrolls on from wherever this leaves the menu.
    itemAdjustment(made);
    if (!startAnimationTime.atDefault() && !startAnimationShift.atDefault())
        made.scrollBy(startAnimationShift.getFloat() * made.step(), startAnimationTime.getFloat());
    return &made;
}

WUSlideMenu* QzSlider::create(Size itemSize, Size menuSize) {
    return WUSlideMenu::menuWithItemsIndent(itemSize, menuSize, isLooped.getBool(), !isHorizontal.getBool());
}

void QzSlider::addMenuItems(QzLayer* layer, WUSlideMenu& menu) {
    // The tag advances even for an object that has gone, so it stays equal to the place in
    // m_itemObjects.
    for (size_t i = 0; i < m_itemObjects.size(); ++i, ++m_nextTag)
        if (QzMenuItemObject* object = m_itemObjects[i].get())
            m_shownItems.push_back(makeItem(layer, *object, i));
    // Tags are given before sorting and don't follow the row: if A has sort order 2 and B has 1,
    // their tags are 0 and 1 but B stands first. Equal orders keep the order of the list.
    std::ranges::stable_sort(m_shownItems, {},
                             [](const Item& item) { return item.object->sortOrder.getInt(); });
    for (size_t i = 0; i < m_shownItems.size(); ++i) menu.addChild(m_shownItems[i].node.get(), int(i));
}

QzSlider::Item QzSlider::makeItem(QzLayer* layer, QzMenuItemObject& object, size_t index) {
    // The callback stays with the node, so it holds the slider, the object and the layer weakly.
    const auto tapped = [slider = Weak<QzSlider>(this), item = Weak<QzObject>(&object),
                         shownIn = Weak<QzLayer>(layer)](MenuItem* sender) {
        if (auto* actions = dynamic_cast<CActionsManager*>(CQZActionsInterfaces::ms_pExecutor))
            actions->triggerOnSprite(shownIn.get(), item.get(), valueOf(CTriggerFlagsData, "onMenuSelected"));
        // The trigger above may run a script that takes the slider away, hence the test at this
        // point and not before it.
        if (slider) slider->onItemSelected(*sender);
    };
    const std::string normal = lookForThumbnail(object.image.getStringSafely(0), index);
    const std::string selected = object.selectedImage.getStringSafely(0);
    WUMenuItemImage* node = WUMenuItemImage::create(normal, selected, object.disabledImage.getStringSafely(0),
                                                    tapped, id.getString());
    node->setTag(m_nextTag);
    node->setName(object.id.getString());
    node->setColor(colorOf(object));
    node->darkenFactor = selectedColor();
    node->buildObjectChildList(layer, object, *node);
    // A slider with a scale of its own rounds all that lies in it. An item's script may take it out of there.
    if (preserveAspectRatio.getBool())
        appearance().scaled ? OstrelMacros::markAsRounded(*node)
                            : OstrelMacros::_makeNodeProportionalByX(node);

    // Read before the node is replaced. An object that already had one has its layer and its
    // notification handlers, and registering again would make it hear each notification twice.
    const bool wasShown = object.getEngineNode();
    object.m_pEngineNode = node;
    if (!wasShown) {
        object.setLayer(layer);
        object.registerNotificationHandlers();
    }
    return {&object, node, normal, selected};
}

// A hook for derived sliders; here the picture is used as it is. makeItem passes only the normal
// image through it.
std::string QzSlider::lookForThumbnail(const std::string& picture, size_t) const { return picture; }

// The result points into m_shownItems and is good until that list next changes. Null stands for a
// node that isn't in the row.
const QzSlider::Item* QzSlider::itemShownBy(const Node& node) const {
    const auto found =
        std::ranges::find_if(m_shownItems, [&](const Item& item) { return item.node.get() == &node; });
    return found == m_shownItems.end() ? nullptr : &*found;
}

void QzSlider::playSound() const {
    const int any = Random::below(static_cast<int>(soundList.getStringListSize()));
    audio().playEffect(soundList.getStringSafely(size_t(any)));
}

// Notifications are bound in init, before there is any menu, so they may arrive with nothing to
// move.
void QzSlider::moveWithPositiveSpeed() {
    if (menu()) menu()->setSpeed(movingSpeed.getFloat());
}

void QzSlider::moveWithNegativeSpeed() {
    if (menu()) menu()->setSpeed(-movingSpeed.getFloat());
}

void QzSlider::unloadItems() {
    // The list is emptied before the loop begins, so the loop walks a copy that nothing called
    // from it can change.
    for (const Item& item : std::exchange(m_shownItems, {}))
        if (item.object) item.object->unloadPartially();
}

void QzSlider::reset() {
    // The items go first, while the slider's own node, in which they lie, is still there.
    unloadItems();
    QzObject::reset();
}

void QzSlider::unloadPartially() {
    unloadItems();
    QzObject::unloadPartially();
}

// --- Scripts

WUX::ComponentHandle* QzSlider::getComponent(const std::string& component) {
    return component == "ISliderComponent"
               ? new WUX::ComponentHandle(static_cast<WUX::ISliderComponent*>(this))
               : QzObject::getComponent(component);
}

// The second argument makes no difference. Unlike the overload above, this one returns null for
// other components and doesn't ask QzObject.
WUX::ComponentHandle* QzSlider::getComponent(const std::string& component, const std::string&) {
    return component == "ISliderComponent" ? getComponent(component) : nullptr;
}

void QzSlider::enableAnimation() {
    if (menu()) menu()->enableAnimation();
}

void QzSlider::disableAnimation() {
    if (menu()) menu()->disableAnimation();
}

void QzSlider::setAnimationDuration(float seconds) {
    if (menu()) menu()->setAnimationDuration(seconds);
}

void QzSlider::addItemAt(const std::string& itemId, int position) {
    if (!menu()) return;
    // Positions count from 1, and one past the last appends: with 4 items, 1 to 5 are accepted,
    // and 5 becomes index 4.
    if (position < 1 || position > numberOfItems() + 1) return sliderError("slider index out of bounds");
    QzMenuItemObject* object = findMenuItem(CCreativeStructHelper::getCurrentScene(), itemId);
    if (!object)
        return sliderError("Could not add menu item, please check that the id and type are correct.");
    const auto index = size_t(position - 1);
    // Checked before makeItem, so a refused item leaves the tags and the row untouched.
    if (!hasImage(object->image.getStringSafely(0), index)) return;
    const Item item = makeItem(m_pLayer.get(), *object, index);
    // Tags go on from the last one given and are not reused: after three items with tags 0 to 2
    // the added one has 3, even at the front.
    ++m_nextTag;
    // Inserted at the same index in both lists, since removeItemAt later uses one position for the
    // two.
    m_shownItems.insert(m_shownItems.begin() + position - 1, item);
    menu()->addItemAt(index, item.node.get());
}

void QzSlider::removeItemAt(int position) {
    if (!menu()) return;
    if (position < 1 || position > numberOfItems()) return sliderError("slider index out of bounds");
    // Copied out because the entry is erased next. The object is unloaded last, when neither the
    // row nor the menu holds its item any more.
    const Weak<QzMenuItemObject> object = m_shownItems[size_t(position - 1)].object;
    m_shownItems.erase(m_shownItems.begin() + position - 1);
    menu()->removeItemAt(size_t(position - 1));
    if (object) object->unloadPartially();
}

void QzSlider::removeItemWithID(const std::string& itemId) {
    const auto found = std::ranges::find_if(
        m_shownItems, [&](const Item& item) { return item.object && item.object->id.getString() == itemId; });
    // The iterator gives an index from 0, while removeItemAt counts from 1. When an id occurs
    // twice, the first one goes.
    if (found != m_shownItems.end())
        removeItemAt(static_cast<int>(found - m_shownItems.begin()) + 1);
    else if (menu())
        sliderError("No item with that ID");
}
