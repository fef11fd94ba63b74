/*
 * Copies pictures of a page into one new object that can be shown elsewhere. figureOf finds the
 * pictures by id, sorts them from back to front and lets the rearmost become the object itself;
 * addObjectsToObject hangs the others on it as children. Their places, turns and scales are
 * recalculated relative to that base, so the group keeps its look when the base is moved, turned
 * or scaled. The size and anchor answered describe the whole group, not the base alone.
 */
#include "Figures.h"

#include <map>

#include "CGamesHelper.h"
#include "CQZActionsInterfaces.h"
#include "FindObjects.h"
#include "ForEachLayer.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "Node.h"
#include "PageLooks.h"
#include "Ranges.h"
#include "Rounding.h"
#include "Units.h"
#include "qzLog.h"

namespace CGamesHelper {

using stage::Point;
using stage::Rect;
using stage::Size;

namespace {
Point middleOf(const Rect& box) { return {box.midX(), box.midY()}; }

// Also of pages that weren't open yet: those number what has no z-order.
std::vector<QzObject*> inDrawingOrder(std::vector<QzObject*> objects) {
    std::vector<QzObject*> sorted;
    const auto takeFrom = [&](const QzLayer& layer) {
        std::multimap<int, QzObject*> found;
        // Counts just the objects without a z-order, starting at 0 in each layer.
        int next = 0;
        for (const auto& object : layer.m_childObjects) {
            const int z = object->zOrder.atDefault() ? next++ : object->zOrder.getInt();
            const stage::Node* node = object->getEngineNode();
            // Found objects leave the list, which is a copy, so a picture named twice appears once
            // and later scenes look for the rest. The z-order of a live node wins over the record.
            // Equal ones keep the order of the layer, as a multimap does.
            if (std::erase(objects, object.get())) found.emplace(node ? node->zOrder() : z, object.get());
        }
        for (const auto& [z, object] : found) sorted.push_back(object);
    };
    const IContentController& book = *CQZActionsInterfaces::ms_pContentController;
    // The current scene comes first; the others are searched while something is still missing.
    forEachLayer(book.getCurrentScene(), takeFrom);
    for (const auto& scene : book.getScenes()->m_scenes)
        if (!objects.empty()) forEachLayer(scene.get(), takeFrom);
    return sorted;
}

Point scaleOf(const QzObject& object) {
    const auto along = [&](const CBaseFloat& own) {
        // A scale set for one axis replaces the general one: scale 2 with scaleY 3 gives 2 across
        // and 3 upwards, the latter times the rounding.
        const float scale = (own.atDefault() ? object.scale : own).getFloat();
        // Callers divide by the result, so it must not be 0.
        return scale == 0 ? 1 : scale;
    };
    return {along(object.scaleX), along(object.scaleY) * roundingOfHeight(object)};
}

// Places on the page as places in the picture that stands where the source does, turned and scaled as that is.
class InPicture {
public:
    InPicture(const QzObject& picture, const QzObject& source) {
        // Measured on a copy without turn, scale or aspect correction, since the node below
        // applies the turn and scale of the source itself. With them in the measured size they
        // would count twice.
        const auto plain = picture.clone();
        plain->rotate.setFloat(0);
        plain->scale.setFloat(1);
        plain->preserveAspectRatio.setBool(false);
        const Point size = Qz2Engine::pointOfPart(percentOf(boxOf(*plain).size())), scale = scaleOf(source);
        m_node->setContentSize({size.x, size.y});
        m_node->setAnchor({source.anchorPositionX.getFloat(), source.anchorPositionY.getFloat()});
        m_node->setPosition(Qz2Engine::pointOfPart(source.basePosition.getPos()));
        m_node->setRotation(source.rotate.getFloat());
        m_node->setScale(scale.x, scale.y);
    }
    Percentages placeOf(Percentages onPage) const {
        const Point percent = Qz2Engine::pointOfPart({1, 1}), point = pointOf(onPage);
        // Divides by the engine points of one percent: a point at 50, with 10 points to the
        // percent, is at 5.
        return {point.x / percent.x, point.y / percent.y};
    }
    Point fractionOf(Percentages onPage) const {
        // Gives an anchor, where 0 to 1 spans the picture: 50 points in a width of 200 are 0.25.
        const Point point = pointOf(onPage);
        return {point.x * scaleToReach(1, m_node->contentSize().width),
                point.y * scaleToReach(1, m_node->contentSize().height)};
    }

private:
    Point pointOf(Percentages onPage) const {
        // The node has no parent, so its transform leads from the picture to the page; the inverse
        // leads back.
        return m_node->nodeToParent().inverted() * Qz2Engine::pointOfPart(onPage);
    }
    const stage::Ptr<stage::Node> m_node = stage::make<stage::Node>();
};
}  // namespace

void lookLike(QzObject& object, const QzObject& source) {
    object.m_isAuthors = source.m_isAuthors;
    object.rotate = source.rotate;
    object.flipX = source.flipX;
    object.flipY = source.flipY;
}

void colorLike(QzObject& object, const QzObject& source, const std::vector<QzObject*>& picture) {
    const auto [color, opacity, isHidden] = PageLooks::of(source);
    int solid = 255;
    // The parts of a shadow are shown in their plain colours, and their opacity is raised so that
    // the strongest becomes solid: 100 and 50 turn into 255 and 127.
    if (PageLooks::isShadow(picture)) {
        solid = 0;
        for (const QzObject* part : picture) solid = std::max(solid, PageLooks::of(*part).opacity);
    } else if (color != std::array{100, 100, 100}) {
        object.redPercentage.setInt(color[0]);
        object.greenPercentage.setInt(color[1]);
        object.bluePercentage.setInt(color[2]);
    }
    // An opacity of 0 becomes 255, so a picture that is still invisible on its page shows here.
    // This also covers a shadow whose parts are all at 0, where solid is 0 and must not divide.
    object.opacity.setInt(opacity ? opacity * 255 / solid : 255);
}

std::vector<QzObject*> shownOf(const std::vector<QzObject*>& objects) {
    std::vector<QzObject*> shown;
    std::ranges::copy_if(objects, std::back_inserter(shown), [](const QzObject* object) {
        return !PageLooks::of(*object).isHidden && !object->image.getStringSafely(0).empty();
    });
    // When every object is hidden or lacks an image, all are kept rather than none.
    return shown.empty() ? objects : shown;
}

Composite addObjectsToObject(QzObject& target, const std::vector<QzObject*>& sources, bool colored,
                             size_t image) {
    // The list must not be empty. The target stands for the first source, which is why the loop
    // starts at 1.
    const QzObject& base = *sources[0];
    const Rect first = boxOf(*sources[0]);
    const Point baseScale = scaleOf(base);
    // Made before the loop hangs parts on the target, so its measured copy has none of them.
    const InPicture inPicture(target, base);
    const std::vector<QzObject*> order = inDrawingOrder(sources);
    const auto depthOf = [&](const QzObject* source) {
        return int(std::ranges::find(order, source) - order.begin());
    };
    Rect all = first;
    for (size_t i = 1; i < sources.size(); ++i) {
        QzObject& source = *sources[i];
        const Rect box = boxOf(source);
        if (box.size() == Size{}) continue;  // a part that can't be shown would take the whole with it
        all = all.united(box);

        QzObject& part = *target.m_children.emplace_back(std::make_unique<QzObject>());
        part.setGenerated(true);
        addImage(part, source.image.getStringSafely(image), source.image.getParamAttribute(image));
        lookLike(part, source);
        if (colored) colorLike(part, source, sources);
        const Point scale = scaleOf(source);
        // Overwrites the turn that lookLike has copied, so it must come after it. The child turns
        // with its base: 45 degrees on a base of 30 leaves 15.
        part.rotate.setFloat(source.rotate.getFloat() - base.rotate.getFloat());
        part.scaleX.setFloat(scale.x / baseScale.x);
        part.scaleY.setFloat(scale.y / baseScale.y);
        part.anchorPositionX = source.anchorPositionX;
        part.anchorPositionY = source.anchorPositionY;
        part.basePosition.setPos(inPicture.placeOf(source.basePosition.getPos()));
        // Relative to the base: a source one step behind it in the drawing order gets -1 and two
        // steps in front 2.
        part.zOrder.setInt(depthOf(&source) - depthOf(&base));
    }
    // The size is given as if the base had scale 1: a box 300 wide at a base scale of 1.5 answers
    // 200. A mirrored base has a negative scale, hence the absolute values. The anchor is the
    // middle of the whole box, so the group turns and grows around its own centre.
    return {{std::abs(all.width / baseScale.x), std::abs(all.height / baseScale.y)},
            middleOf(all) - middleOf(first),
            inPicture.fractionOf(locationToPercentage(middleOf(all)))};
}

std::optional<Figure> figureOf(const std::string& ids, const QzScene& scene, const QzScenes& book) {
    auto sources = inDrawingOrder(
        shownOf(CCreativeStructHelper::getObjectsByQzId(qzUtils::getVectorFromRange(ids), &scene, &book)));
    // Done before the first one is picked as the base, whose size the anchor depends on.
    std::erase_if(sources, [](QzObject* source) { return boxOf(*source).size() == Size{}; });
    if (sources.empty()) {
        qzLog(6, "QZ", "The game leaves out \"%s\": there is no picture with such an id", ids.c_str());
        return {};
    }
    auto object = std::make_unique<QzObject>();
    object->setGenerated(true);
    addImage(*object, sources[0]->image.getStringSafely(0), sources[0]->image.getParamAttribute(0));
    lookLike(*object, *sources[0]);
    colorLike(*object, *sources[0], sources);
    const Composite whole = addObjectsToObject(*object, sources, true);
    object->anchorPositionX.setFloat(whole.anchor.x);
    object->anchorPositionY.setFloat(whole.anchor.y);
    // Keeps the proportions and mirroring but drops the size. Scales of 2 and 3 give a stretch of
    // 1 and 1.5; a box of 200 by 300 was reduced to 100 by 100 above, so the figure measures 100
    // by 150.
    const Point scale = scaleOf(*sources[0]), stretch = scale * (1 / std::abs(scale.x));
    return Figure{std::move(object), {whole.size.width, whole.size.height * std::abs(stretch.y)}, stretch};
}

}  // namespace CGamesHelper
