/*
 * Holds the small steps from which boards and menus are put together: filling in new records,
 * making or dropping the engine nodes of a layer, and measuring in points or percentages. The
 * functions for nodes treat the first objects of a layer as belonging to the page and touch those
 * behind them. Measuring goes through the content controller, which must exist by then.
 */
#include "CGamesHelper.h"

#include "CQZActionsInterfaces.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "IGraphicsInfoInterface.h"
#include "LabelStructs.h"
#include "QzBackBehaviour.h"
#include "Units.h"

namespace CGamesHelper {

using stage::Point;
using stage::Rect;
using stage::Size;
using Interfaces = CQZActionsInterfaces;

// --- New records

QzObject& addLabelLike(QzLayer& layer, const QzObject& look, const std::string& text) {
    auto& label = static_cast<QzObjectStructLabel&>(addHiddenLabel(layer, text));
    label.visible.setBool(true);
    // A look that isn't a label has no font to give, so the label keeps its own and takes just the
    // colours.
    if (const auto* lettered = dynamic_cast<const QzObjectStructLabel*>(&look)) {
        label.fontType = lettered->fontType;
        label.fontSize = lettered->fontSize;
    }
    label.redPercentage = look.redPercentage;
    label.greenPercentage = look.greenPercentage;
    label.bluePercentage = look.bluePercentage;
    return label;
}

QzObject& addPart(QzObject& whole, std::unique_ptr<QzObject> part, Point place, int z) {
    part->basePosition.setPos({place.x, place.y});
    part->zOrder.setInt(z);
    // The whole owns the part from here on; the reference stays valid when more parts are added,
    // as the list holds pointers.
    return *whole.m_children.emplace_back(std::move(part));
}

void addImage(QzObject& object, const std::string& name, const Attributes& attributes) {
    std::string error;
    object.putVal("qzImage", name, "", error, attributes);
}

GroupBuilder coverWindow(QzObject& object) {
    // Moves the right and top edges to 100 percent; the other four corner values are left as they
    // are.
    for (CBaseFloat* edge : {&object.topLeftY, &object.topRightX, &object.topRightY, &object.bottomRightX})
        edge->setFloat(100);
    return group(object, "onTouchesBegan");
}

void setRecurringId(QzObject& object, const std::string& id) {
    object.setGenerated(true);
    object.id.setString(id);
}

void leadBackKey(QzScene& from, const QzScene& to) {
    // Replaces a back behaviour that the scene may already have.
    from.m_pBackBehaviour = std::make_unique<QzBackBehaviour>();
    from.m_pBackBehaviour->behavior.setString("moveToScene");
    from.m_pBackBehaviour->sceneName.setString(to.name.getString());
}

// --- Engine nodes

void createSprites(QzLayer& layer, size_t kept) {
    // Numbers go to objects without a z-order. With 2 kept, three new ones of which the second has
    // 50 get 3, 50 and 4.
    int z = int(kept);
    for (size_t i = kept; i < layer.m_childObjects.size(); ++i) {
        QzObject& object = *layer.m_childObjects[i];
        Interfaces::ms_pGraphicInteface->newSprite(
            &layer, &object, object.zOrder.atDefault() ? ++z : object.zOrder.getInt(), false);
    }
}

// Goes from the back, so the kept objects never move.
void removeSprites(QzLayer& layer, size_t kept) {
    while (layer.m_childObjects.size() > kept) layer.remove(*layer.m_childObjects.back());
}

void forgetSprites(QzLayer& layer, size_t kept) {
    // Nobody would know of their sounds any more.
    if (Interfaces::ms_pContentController) Interfaces::ms_pContentController->stopSoundsOnLayer(&layer);
    while (layer.m_childObjects.size() > kept) forgetSprite(layer, *layer.m_childObjects.back());
}

void forgetSprite(QzLayer& layer, QzObject& object) {
    // Has to come before the removal, which would otherwise find the node and take it along. The
    // object is gone after the next line.
    object.m_pEngineNode = nullptr;
    layer.remove(object);
}

// --- Measuring

Rect boxOf(QzObject& object, QzLayer* layer) {
    const IContentController& book = *Interfaces::ms_pContentController;
    // Stays empty when the object can't be measured; callers test for that size.
    Rect box;
    book.getGraphicsInfoInterface()->getSpriteBoundingBox(book.getCurrentScene(), layer, &object, box, false);
    return box;
}

Point percentOf(Size size) { return locationToPercentage({size.width, size.height}); }

Rect inPoints(Rect area) {
    const Point corner = percentageToLocation(area.origin()),
                size = percentageToLocation({area.width, area.height});
    return {corner.x, corner.y, size.x, size.y};
}

// Wanted 50 and measured 200 give 0.25. The 1 for a missing size avoids a division by zero.
float scaleToReach(float wanted, float measured) { return measured > 0 ? wanted / measured : 1; }

float scaleToFitInto(Size room, Size measured) {
    // The smaller scale keeps both sides inside: 200 by 50 in a room of 100 by 100 gives 0.5 and
    // 2, so 0.5.
    return std::min(scaleToReach(room.width, measured.width), scaleToReach(room.height, measured.height));
}

}  // namespace CGamesHelper
