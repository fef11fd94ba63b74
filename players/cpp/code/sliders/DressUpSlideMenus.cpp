/*
 * Runs the clothes menu and the categories menu of the dress-up game. A tap on a category turns
 * that menu's touches off and posts a request; the clothes menu on stage answers it by sliding the
 * deck or by saying that nothing has to move, and either answer turns touches on again. Apart from
 * that, a tap in either menu builds an action in newAction and plays it on the object being
 * dressed. The notification names and the operation numbers are the whole contract between the
 * two.
 */
#include "DressUpSlideMenus.h"

#include "ActionTypes.h"
#include "Actions.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "FindLayers.h"
#include "IGraphicInteface.h"
#include "PostNotification.h"
#include "SpriteMenuItem.h"

using namespace stage;

namespace {
constexpr const char *toggleDeck = "toggleVisibilityDressUpSlider", *deckIsMoving = "dressUpSliderIsMoving",
                     *unlockTouches = "dressUpUnlockTouches";
enum DeckOperation { showDeck = 1, showOrHideDeck = 2 };

void tell(const char* name, WUX::NotificationData* data = nullptr) {
    WUX::NotificationCenter::sharedNotificationCenter().post(name, data);
}

// The normal image is replaced by a new sprite cut from the same texture, so the item keeps its
// selected and disabled images for the next change. Null nodes and items of other kinds are passed
// over, which lets callers hand in the result of a search unchecked.
void showAsSelected(Node* node, bool selected) {
    auto* item = dynamic_cast<SpriteMenuItem*>(node);
    if (auto* look =
            item ? dynamic_cast<Sprite*>(selected ? item->selectedImage() : item->disabledImage()) : nullptr)
        item->setNormalImage(Sprite::create(look->texture(), look->textureRect()));
}
}  // namespace

void CArrowsSlideMenu::informTouch(WUSlideMenu*) { postNotification("SlideMenuTouched"); }

// The returned action lives until the next call, which replaces it together with its touched
// object. Callers fill in the rest and play it at once.
QzActionStructDressupTouchEnded& CArrowsSlideMenu::newAction(const char* type, int category) {
    m_touchedObject = std::make_unique<QzObjectStructPuzzle>();
    m_touchedObject->type.setEnum("puzzleObject");
    m_touchedObject->categoryIndex = category;
    m_action = std::make_unique<QzActionStructDressupTouchEnded>();
    m_action->type.setEnum(CActionTypeEnumData.resolve(type));
    m_action->gameConfig = puzzleStruct;
    m_action->itemObject = m_touchedObject.get();
    return *m_action;
}

void CArrowsSlideMenu::play(QzObject* target) {
    if (IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface)
        engine->playAction(nullptr, target, m_action.get());
}

// --- Clothes

CDressUpSlideMenu::CDressUpSlideMenu() {
    m_scope.observe(toggleDeck, [this](const std::string&, WUX::NotificationData* request) {
        // Clothes menus that aren't on stage hear the request too and must leave it alone.
        if (request && onStage()) showOrHideOperation(*request);
    });
}

void CDressUpSlideMenu::dressUpObjectSelected(const MenuItem& item) {
    // The first object is both the target and the one the action is played on, so without any
    // there is nothing to do.
    if (dressUpObjects.empty()) return;
    QzActionStructDressupTouchEnded& dress = newAction("dressUpTouchEnded", categoryIndex);
    dress.itemObject->dressUpItemIndex = item.tag();
    dress.targetObject = dressUpObjects.front();
    dress.itemObjects = dressUpObjects;
    dress.particles = categoryParticles;
    dress.categoryType = categoryType;
    play(dressUpObjects.front().get());
}

// The deck hides by sliding onto the categories menu, whose position the request brings.
void CDressUpSlideMenu::showOrHideOperation(const WUX::NotificationData& request) {
    const int operation = int(request.number("operation"));
    // A deck that is already in view needs no slide, so deckIsMoving won't be posted; the
    // categories menu would stay locked without this answer. From here on showDeck means a hidden
    // deck, so both operations can simply flip m_hidden.
    if (operation == showDeck && !m_hidden) return tell(unlockTouches);
    if (operation != showDeck && operation != showOrHideDeck) return;
    m_hidden = !m_hidden;
    tell(deckIsMoving);
    // With this menu at (100, 40) and the request at (20, 300), apart is (-80, 260): a vertical
    // menu's layers move by (-80, 0), a horizontal one's by (0, 260). The layers move and this
    // menu's own position doesn't, so the same way negated brings them back.
    const Point apart = request.rect("position").origin() - position();
    const Point way = isVertical() ? Point{apart.x, 0} : Point{0, apart.y};
    for (const char* name : {"puzzleDeckItemsLayer", "dressUpLayerDeck", "puzzleArrowsLayer"}) {
        const QzLayer* layer =
            CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(), name);
        // Hidden after the slide out and shown before the slide in, so that both movements can be
        // seen. Layers that the scene lacks are skipped.
        if (Node* node = layer ? layer->getEngineNode() : nullptr)
            node->run(m_hidden ? Sequence::create(MoveBy::create(0.3, way), Hide::create())
                               : Sequence::create(Show::create(), MoveBy::create(0.3, -way)));
    }
}

// --- Categories

CCategoriesSlideMenu::CCategoriesSlideMenu() {
    // The slide takes 0.3 seconds, so touches return after it has ended.
    m_scope.observe(deckIsMoving, [this] { m_scope.after(0.5, [this] { setTouchEnabled(true); }); });
    m_scope.observe(unlockTouches, [this] { setTouchEnabled(true); });
    m_scope.observe("replaceCategories", [this] { executeDressupCategoriesTouchEndedAction(true); });
}

void CCategoriesSlideMenu::addChild(Node* child, int z, int tag) {
    // Asked before the child is added, since afterwards the menu is no longer empty. The first
    // child should carry tag 0, the initial m_selectedCategory.
    if (children().empty()) showAsSelected(child, true);
    CArrowsSlideMenu::addChild(child, z, tag);
}

void CCategoriesSlideMenu::categorySelected(MenuItem& item) {
    setTouchEnabled(false);  // until the deck has answered
    // Needs the category selected before this tap, so m_selectedCategory may change only further
    // down. Touches go off before the post, as an answer given during it would otherwise be
    // undone.
    tell(toggleDeck,
         WUX::NotificationData::create()
             ->set("operation", double(item.tag() == m_selectedCategory ? showOrHideDeck : showDeck))
             ->set("position", Rect{position().x, position().y}));
    // Plain first, then selected: when the same item is tapped again both calls meet it, and the
    // second must win.
    showAsSelected(childByTag(m_selectedCategory), false);
    showAsSelected(&item, true);
    m_selectedCategory = item.tag();
    executeDressupCategoriesTouchEndedAction(false);
}

// The action counts categories from 1.
void CCategoriesSlideMenu::executeDressupCategoriesTouchEndedAction(bool fromVariable) {
    // A tap on tag 2 gives category 3, while a variable holding 3 is used as it is. The variable's
    // way also forces the replacement.
    const int category =
        fromVariable ? int(WUX::variables().getFloatVar("dressupCategoryIndex")) : m_selectedCategory + 1;
    newAction("dressUpCategoriesTouchEnded", category).forceReplace = fromVariable;
    play(targetObject.get());
}
