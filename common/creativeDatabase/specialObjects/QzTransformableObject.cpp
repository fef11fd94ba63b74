/*
 * Lets a picture be dragged, and turned and scaled by a ring around it. Entering transformation
 * mode puts the picture's own action groups aside, installs drag groups and adds a generated child
 * whose node is the ring. Touches on the picture move it; touches on the child change rotation and
 * scale relative to where the finger began. Both paths select the picture, raise it above its kind
 * and write the result back into the record, and a drop in the wrong place removes it.
 */
#include "QzTransformableObject.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "CQZActionsInterfaces.h"
#include "CallMethod.h"
#include "GameHelpers.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "ITouchPointProvider.h"
#include "NewActions.h"
#include "QzScenes.h"
#include "Rounding.h"
#include "TransformationControllerNode.h"
#include "Units.h"

using namespace stage;

namespace {
// Without a book, default settings stand in, so callers need no null check.
const QzScenes& bookSettings() {
    static const QzScenes defaults;
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    return book && book->getScenes() ? *book->getScenes() : defaults;
}

QzScene* sceneOfBook() {
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    return book ? book->getBookCurrentScene() : nullptr;
}

const ITouchPointProvider& finger() {
    static const ITouchPointProvider none;
    return CQZActionsInterfaces::ms_pTouchPointProvider ? *CQZActionsInterfaces::ms_pTouchPointProvider
                                                        : none;
}

// The node's position is in points and the record's in percent, so it is converted before it is
// stored.
void keepPosition(QzObject& object, const Node& node) {
    const Point place = locationToPercentage(node.position());
    object.basePosition.setPos({place.x, place.y});
}

// In percent; but the default is in parts of 1, and so are the colours of books that followed it.
Color4F lineColor(const QzScenes& book) {
    const auto [r, g, b, a] = book.transformablesLineColor.getColor();
    // One colour part above 1 marks the whole colour as percent: (50, 0, 100) becomes (0.5, 0, 1),
    // while (0.5, 0, 1) stays. Alpha is judged by itself.
    const float whole = std::max({r, g, b}) > 1 ? 100 : 1;
    return {r / whole, g / whole, b / whole, a > 1 ? a / 100 : a};
}

// The point has to lie in the active area and outside the killing zone; where the two overlap, the
// killing zone wins.
bool survivesDrop(const QzScene& page, Point point) {
    const Rect active{page.transformablesActiveAreaX.getFloat(), page.transformablesActiveAreaY.getFloat(),
                      page.transformablesActiveAreaWidth.getFloat(),
                      page.transformablesActiveAreaHeight.getFloat()};
    const Rect killing{page.transformablesKillingZoneX.getFloat(), page.transformablesKillingZoneY.getFloat(),
                       page.transformablesKillingZoneWidth.getFloat(),
                       page.transformablesKillingZoneHeight.getFloat()};
    return active.contains(locationToPercentage(point)) && !killing.contains(locationToPercentage(point));
}
}  // namespace

// The child object that gets the touches around the picture.
class QzTransformableObject::TransformationController : public Declared<TransformationController, QzObject> {
public:
    Weak<QzTransformableObject> transformable;

    Appearance appearance() const override { return {.needsImage = false, .placed = false}; }
    bool requiresPreciseTouch() const override { return true; }
    bool forwardTouchesToParent() const override { return false; }
    TransformationControllerNode* getControllerNode() const {
        return dynamic_cast<TransformationControllerNode*>(getEngineNode());
    }

    Node* createEngineNode(QzLayer*) override {
        const Node* picture = pictureNode();
        // The ring is sized after the picture, so the picture's node has to exist first.
        if (!picture) return nullptr;
        const QzScenes& book = bookSettings();
        auto* ring = createPooled<TransformationControllerNode>(
            picture->contentSize(), yPercentageToPoint(100 * book.transformablesLineWidth.getFloat()),
            lineColor(book), float(book.transformableSelectionTime.getInt()));
        // An object that was read before this time chose itself all the same.
        const bool marksNewOnes = book.transformableSelectionTime.getInt() != 0;
        if (const QzScene* page = sceneOfBook();
            marksNewOnes && page && page->isSelected(transformable.get())) {
            // The same pair of calls as for a touch that begins and ends, so a new selected
            // picture is marked like one just handled.
            ring->hold(false);
            ring->letGo();
        }
        return ring;
    }

    // Keeps the finger's arm, the rotation and the scale of this moment. Each move is computed
    // from these and not from the previous move, so rounding doesn't add up and bringing the
    // finger back restores the picture.
    void onTransformAreaTouchBegan() {
        const Node* picture = pictureNode();
        if (!picture) return;
        transformable->select();
        getControllerNode()->hold(false);
        m_startArm = armTo(*picture, finger().getTouchBeganPoint());
        m_startRotation = picture->rotation();
        m_startScale = {picture->scaleX(), picture->scaleY()};
    }

    // Beyond the book's limits the scale stays, while the rotation still follows.
    void onTransformAreaTouchMoved() {
        Node* picture = pictureNode();
        if (!picture) return;
        const Point arm = armTo(*picture, finger().getTouchMovedPoint());
        // Radians become degrees: a quarter turn of pi/2 gives 90. The angle runs from the present
        // arm to the starting one; swapping them would reverse the turn.
        picture->setRotation(m_startRotation + arm.angleTo(m_startArm) * 180 / std::numbers::pi_v<float>);
        transformable->rotate.setFloat(picture->rotation());
        keepPosition(*transformable.get(), *picture);
        // A finger that goes from 100 to 150 points away from the centre gives a factor of 1.5, so
        // a starting scale of 0.8 becomes 1.2.
        const Point wanted = m_startScale * (arm.length() / m_startArm.length());
        const auto isAllowed = [](float value) {
            return value >= bookSettings().transformablesMinScale.getFloat() &&
                   value <= bookSettings().transformablesMaxScale.getFloat();
        };
        // One axis beyond the limits stops both, which keeps the picture's proportions.
        if (!isAllowed(wanted.x) || !isAllowed(wanted.y)) return;
        picture->setScale(wanted.x, wanted.y);
        // The node's scale includes the engine's own factor, and for the height a rounding factor
        // too. The record is kept without them, so they are divided out.
        transformable->scaleX.setFloat(wanted.x / Qz2Engine::scaleX(1));
        transformable->scaleY.setFloat(wanted.y / Qz2Engine::scaleY(1) /
                                       roundingOfHeight(*transformable.get()));
    }

    void onTransformAreaTouchEnded() {
        if (auto* ring = getControllerNode()) ring->letGo();
    }

private:
    Node* pictureNode() const { return transformable ? transformable->getEngineNode() : nullptr; }
    // The arm leads from the picture's position to the touch, in the coordinates of the picture's
    // parent. The picture's own coordinates would turn and grow along with it during the gesture.
    static Point armTo(const Node& picture, Point touch) {
        return picture.parentToWorld().inverted() * touch - picture.position();
    }

    Point m_startArm, m_startScale;
    float m_startRotation = 0;
};

QzTransformableObject& QzTransformableObject::operator=(const QzTransformableObject& other) {
    // Assigning an object to itself would otherwise clear its saved groups.
    if (this == &other) return *this;
    QzObject::operator=(other);
    m_savedActionGroups.clear();
    m_expandedInScenes.clear();
    // A ring among the copied children shows that the source was in transformation mode. The copy
    // drops the ring and gets the source's saved groups in place of the drag groups, so it begins
    // as an ordinary picture.
    if (const QzObject* copied = controller()) {
        m_children.take(copied);
        m_actionGroups = other.m_savedActionGroups;
    }
    return *this;
}

QzTransformableObject::TransformationController* QzTransformableObject::controller() const {
    for (const auto& child : m_children)
        if (auto* found = dynamic_cast<TransformationController*>(child.get())) return found;
    return nullptr;
}

void QzTransformableObject::initTranformationMode(QzScene& scene,
                                                  const OwnedRecords<QzActionsGroup>& groups) {
    // Given groups take precedence. Otherwise the present ones are saved, but not if a ring
    // exists: on a second call they are already the drag groups, and saving them would lose the
    // picture's own.
    if (!groups.empty())
        m_savedActionGroups = groups;
    else if (!controller())
        m_savedActionGroups = m_actionGroups;
    m_children.take(controller());
    m_actionGroups.clear();
    // The picture turns and grows about its anchor, and the ring measures the finger's arm from
    // the same point, so both are put in the middle.
    anchorPositionX.setFloat(0.5f);
    anchorPositionY.setFloat(0.5f);
    group(*this, "onTouchesMoved").then(moveToTouch());
    group(*this, "onTouchesBegan").then(callMethod(&QzTransformableObject::onDragStart));
    group(*this, "onTouchesEnded").then(callMethod(&QzTransformableObject::onDragEnd));

    using Ring = TransformationController;
    auto ring = std::make_unique<Ring>();
    ring->transformable = this;
    ring->setGenerated(true);
    ring->zOrder.setInt(1);
    group(*ring, "onTouchesBegan").then(callMethod(&Ring::onTransformAreaTouchBegan));
    group(*ring, "onTouchesMoved").then(callMethod(&Ring::onTransformAreaTouchMoved));
    group(*ring, "onTouchesEnded").then(callMethod(&Ring::onTransformAreaTouchEnded));
    m_children.push_back(std::move(ring));
    // With a selection time of 0 a new picture doesn't claim the selection; a touch still does.
    if (bookSettings().transformableSelectionTime.getInt() != 0) scene.claimSelection(this);
}

void QzTransformableObject::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    // The live groups are the drag groups in transformation mode, so the picture's own have to be
    // written from where they were saved.
    for (const auto& own : m_savedActionGroups) own->addTo(element, "qzActionsGroup");
}

void QzTransformableObject::select() {
    if (QzScene* page = sceneOfBook()) page->claimSelection(this);
    pumpUpTransformableZOrder(*this);
}

// Does nothing outside transformation mode or while the ring has no node.
void QzTransformableObject::unselect() {
    if (auto* ring = controller() ? controller()->getControllerNode() : nullptr) ring->clearSelectedFlag();
}

void QzTransformableObject::onDragStart() {
    select();
    if (auto* ring = controller()->getControllerNode()) ring->hold(true);
}

void QzTransformableObject::onDragEnd() {
    if (auto* ring = controller()->getControllerNode()) ring->letGo();
    // The drag moved only the node, so its final place is stored in the record here.
    if (const Node* node = getEngineNode()) keepPosition(*this, *node);
    QzScene* page = sceneOfBook();
    if (!page || survivesDrop(*page, finger().getTouchEndedPoint())) return;
    // The selection is given up before the removal, so that the page doesn't go on naming a
    // picture that is gone.
    page->claimSelection(nullptr);
    // The controller isn't null here, since the page was obtained through it. This is the last
    // step because the removal may end this object's life.
    CQZActionsInterfaces::ms_pContentController->removeSprite(m_pLayer.get(), this);
}

void pumpUpTransformableZOrder(QzObject& object) {
    Node* node = object.getEngineNode();
    if (!node || !object.m_pLayer) return;
    // The object itself is counted too. Among orders 3, 5 and 7 the raised one gets 8, even if it
    // had the 7, so the numbers grow with each touch. The record gets the same order as the node
    // before the layer is sorted by it.
    int highest = 0;
    for (const auto& other : object.m_pLayer->m_childObjects)
        if (other->type.getEnum() == object.type.getEnum() && other->getEngineNode())
            highest = std::max(highest, other->getEngineNode()->zOrder());
    node->setZOrder(highest + 1);
    object.zOrder.setInt(node->zOrder());
    object.m_pLayer->sortChildrenByZorder(object.type.getEnum());
}
