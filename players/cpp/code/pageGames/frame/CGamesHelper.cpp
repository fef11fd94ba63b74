#include "CGamesHelper.h"

#include "CQZActionsInterfaces.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "IGraphicsInfoInterface.h"
#include "LabelStructs.h"
#include "QzBackBehaviour.h"
#include "Ranges.h"
#include "qzLog.h"

namespace CGamesHelper {

using stage::Point;
using stage::Rect;
using stage::Size;
using Interfaces = CQZActionsInterfaces;

namespace {
Point middleOf(const Rect& box) { return {box.midX(), box.midY()}; }
}  // namespace

// --- New records

QzObject& addLabelLike(QzLayer& layer, const QzObject& look, const std::string& text) {
    auto& label = static_cast<QzObjectStructLabel&>(addHiddenLabel(layer, text));
    label.visible.setBool(true);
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
    return *whole.m_children.emplace_back(std::move(part));
}

GroupBuilder coverWindow(QzObject& object) {
    for (CBaseFloat* edge : {&object.topLeftY, &object.topRightX, &object.topRightY, &object.bottomRightX})
        edge->setFloat(100);
    return group(object, "onTouchesBegan");
}

void setRecurringId(QzObject& object, const std::string& id) {
    object.setGenerated(true);
    object.id.setString(id);
}

void leadBackKey(QzScene& from, const QzScene& to) {
    from.m_pBackBehaviour = std::make_unique<QzBackBehaviour>();
    from.m_pBackBehaviour->behavior.setString("moveToScene");
    from.m_pBackBehaviour->sceneName.setString(to.name.getString());
}

// --- Engine nodes

void createSprites(QzLayer& layer, size_t kept) {
    int z = int(kept);
    for (size_t i = kept; i < layer.m_childObjects.size(); ++i) {
        QzObject& object = *layer.m_childObjects[i];
        Interfaces::ms_pGraphicInteface->newSprite(
            &layer, &object, object.zOrder.atDefault() ? ++z : object.zOrder.getInt(), false);
    }
}

void removeSprites(QzLayer& layer, size_t kept) {
    while (layer.m_childObjects.size() > kept) layer.remove(*layer.m_childObjects.back());
}

void forgetSprites(QzLayer& layer, size_t kept) {
    // Nobody would know of their sounds any more.
    if (Interfaces::ms_pContentController) Interfaces::ms_pContentController->stopSoundsOnLayer(&layer);
    while (layer.m_childObjects.size() > kept) forgetSprite(layer, *layer.m_childObjects.back());
}

void forgetSprite(QzLayer& layer, QzObject& object) {
    object.m_pEngineNode = nullptr;
    layer.remove(object);
}

// --- Measuring

Rect boxOf(QzObject& object, QzLayer* layer) {
    const IContentController& book = *Interfaces::ms_pContentController;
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

float scaleToReach(float wanted, float measured) { return measured > 0 ? wanted / measured : 1; }

float scaleToFitInto(Size room, Size measured) {
    return std::min(scaleToReach(room.width, measured.width), scaleToReach(room.height, measured.height));
}

// --- Pictures of several objects

void lookLike(QzObject& object, const QzObject& source) {
    object.m_isAuthors = source.m_isAuthors;
    object.rotate = source.rotate;
    object.flipX = source.flipX;
    object.flipY = source.flipY;
}

Composite addObjectsToObject(QzObject& target, const std::vector<QzObject*>& sources, size_t image) {
    const Rect first = boxOf(*sources[0]);
    const float undo = scaleToReach(1, sources[0]->scale.getFloat());
    Rect all = first;
    for (size_t i = 1; i < sources.size(); ++i) {
        QzObject& source = *sources[i];
        const Rect box = boxOf(source);
        if (box.size() == Size{}) continue;  // a part that can't be shown would take the whole with it
        all = all.united(box);

        QzObject& part = *target.m_children.emplace_back(std::make_unique<QzObject>());
        part.image.setStringList(source.image.getStringSafely(image));
        lookLike(part, source);
        part.scale.setFloat(source.scale.getFloat() * undo);
        part.anchorPositionX = source.anchorPositionX;
        part.anchorPositionY = source.anchorPositionY;
        part.basePosition.setPos((source.basePosition.getPos() - locationToPercentage(first.origin())) *
                                 undo);
    }
    return {{all.width * undo, all.height * undo}, middleOf(all) - middleOf(first)};
}

std::optional<Figure> figureOf(const std::string& ids, const QzScene& scene, const QzScenes& book) {
    const auto sources =
        CCreativeStructHelper::getObjectsByQzId(qzUtils::getVectorFromRange(ids), &scene, &book);
    const Size first = sources.empty() ? Size{} : boxOf(*sources[0]).size();
    if (first.width <= 0 || first.height <= 0) {
        qzLog(6, "QZ", "The game leaves out \"%s\": there is no picture with such an id", ids.c_str());
        return {};
    }
    auto object = std::make_unique<QzObject>();
    object->setGenerated(true);
    object->image.setStringList(sources[0]->image.getStringSafely(0));
    lookLike(*object, *sources[0]);
    const Composite whole = addObjectsToObject(*object, sources);
    object->anchorPositionX.setFloat(0.5f + whole.offset.x / first.width);
    object->anchorPositionY.setFloat(0.5f + whole.offset.y / first.height);
    return Figure{std::move(object), whole.size};
}

}  // namespace CGamesHelper
