// What a choice on a deck does.
#include "DressUpGame.h"

#include "Actions.h"
#include "CActionsFactory.h"
#include "CDressUpHelper.h"
#include "CGameHelper.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CQZCompoundHealth.h"
#include "DataStructs.h"
#include "Director.h"
#include "Garments.h"
#include "IGraphicInteface.h"
#include "IImageReplacer.h"
#include "ITouchPointProvider.h"
#include "ObjectToDuplicate.h"
#include "PageResets.h"
#include "PictureStructs.h"
#include "PostNotification.h"
#include "PuzzleActionStructs.h"
#include "QzTransformableObject.h"
#include "Ranges.h"
#include "SavedDesigns.h"
#include "Sprite.h"
#include "qzLog.h"

// Layers already off are skipped, so one that was off for another reason isn't switched on
// afterwards. There is one timer for all: a new call cancels the old one, and the layers collected
// by both calls come back together when the new timer ends.
void DressUpGame::pauseTouch(const std::vector<stage::Node*>& layers, double seconds) {
    for (stage::Node* node : layers) {
        auto* layer = dynamic_cast<stage::Layer*>(node);
        if (!layer || !layer->touchEnabled()) continue;
        layer->setTouchEnabled(false);
        m_paused.emplace_back(layer);
    }
    scope.cancel(m_pause);
    m_pause = scope.after(seconds, [this] {
        // The exchange empties the list before any layer is switched on, so the next pause starts
        // afresh. Layers removed in the meantime are passed over.
        for (const auto& layer : std::exchange(m_paused, {}))
            if (layer) layer->setTouchEnabled(true);
    });
}

namespace {
using namespace CCreativeStructHelper;
using Interfaces = CQZActionsInterfaces;
using stage::Node;
using stage::Sprite;
using stage::Weak;

// One side is enough: in a window of 1000 x 600, a sprite wider than 750 or higher than 450 is
// large. Exactly 750 x 450 is not.
bool isLargeSprite(const Node& sprite) {
    const stage::Size size = sprite.boundingBox().size(), window = stage::Director::get().winSizeInPixels();
    return size.width > 0.75f * window.width || size.height > 0.75f * window.height;
}

// One value for each item index. Empty for no object and for one whose health was never set, which
// callers treat as nothing to count.
std::vector<float> healthValuesOf(const QzObject* object) {
    if (!object || object->health.atDefault()) return {};
    return qzUtils::getFloatsFromRange(object->health.getString());
}

// The cast turns a negative index into a huge one, so it gives 0 just as an index past the end
// does.
float valueAt(const std::vector<float>& values, int index) {
    return size_t(index) < values.size() ? values[size_t(index)] : 0;
}

// A sticker with one of the part's images, a little beside the part.
void createDecorateObject(const QzObject& part, float seconds, int index, const QzObject& puzzle) {
    constexpr int z = 2000;
    QzLayer* layer = DressUpGame::layer("dressUpLayer");
    if (!layer) return;
    // The same flag decides the type created here and the cast further down; the two must stay in
    // step.
    const bool transforms = DressUpGame::book().getScenes()->useTransformable.getBool();
    QzObject& sticker =
        *layer->add(transforms ? std::make_unique<QzTransformableObject>() : std::make_unique<QzObject>());
    // The sticker's list holds just the one chosen image, whereas its health, copied below, keeps
    // the values of all the part's images. Its own image index therefore can't find its health
    // value.
    sticker.image.setStringList(part.image.getStringSafely(size_t(index)));
    sticker.anchorPositionX = part.anchorPositionX;
    sticker.anchorPositionY = part.anchorPositionY;
    sticker.zOrder.setInt(z);
    sticker.scale = part.scale;
    sticker.health = part.health;
    // Gives -1, 0 or 1 for each axis, so a part at (100, 200) may get its sticker at (101, 199).
    // Repeated stickers then needn't cover each other exactly.
    const auto nudge = [] { return float(stage::Random::below(2) * (stage::Random::below(2) ? -1 : 1)); };
    const auto [x, y] = part.basePosition.getPos();
    sticker.basePosition.setPos({x + nudge(), y + nudge()});
    qzPrint("CQZDressUpTouchEndedAction::createDecorateObject %s %f %f %d",
            sticker.image.getStringSafely(0).c_str(), x, y, index);
    if (transforms) {
        static_cast<QzTransformableObject&>(sticker).initTranformationMode(DressUpGame::scene(),
                                                                           part.m_actionGroups);
    } else {
        // A plain sticker has to be told to listen to each gesture and takes the action groups of
        // the game, where the transformable one is set up with those of the part.
        for (CBaseBool* listens :
             {&sticker.listenToPanGesture, &sticker.listenToRotateGesture, &sticker.listenToPinchGesture})
            listens->setBool(true);
        sticker.m_actionGroups = puzzle.m_actionGroups;
    }
    group(sticker, "onTouchesEnded").then(action("saveObjectPosition")).saved();
    // Reset comes first, as it reads the sticker's node and health, and deletion comes last. The
    // index goes along because the sticker can't tell it: with health values 5, 10, 20 and item 2,
    // the reset takes back 20.
    notificationGroup(sticker, Notification::removeStamps)
        .then(action<QzActionStructIntData>("dressUpReset", [&](auto& a) { a.intValue.setInt(index); }))
        .then(action<QzActionStructValue>("healthAction"))
        .then(action("deleteObject"))
        .saved();
    // The sticker is loaded only after the flight, so that it shows up when the flying copy
    // arrives and not beside it.
    DressUpGame::instance().scope.after(seconds, [made = Weak(&sticker)] {
        DressUpGame::book().loadObject(made.get(), z);
        if (made) pumpUpTransformableZOrder(*made.get());
    });
}

// One tap on an item. Notifications may remove anything, so it holds nothing but weakly.
class Selection {
public:
    // The caller must have made sure that there is a `gameConfig`. Index, category and type are
    // copied now, because the item and the game may be gone after the first notification.
    Selection(const QzActionStructDressupTouchEnded& data, const ActionInfo& info, QzObjectStructPuzzle& item)
        : m_data(data),
          m_item(&item),
          m_touched(info.pQzObject->getEngineNode()),
          m_layer(info.pQzLayer ? info.pQzLayer->getEngineNode() : nullptr),
          m_index(item.dressUpItemIndex),
          m_category(item.categoryIndex),
          m_type(data.gameConfig->puzzleGameType),
          m_fromSlider(bool(data.itemObject)) {}

    // Announces the tap, then goes through the parts that the item dresses, taking each off or
    // putting it on, and finally tells the outcome. What it needs is checked again after the
    // announcement and before each part, since either may have removed it.
    void play() {
        announce();
        if (!m_data.gameConfig || !m_touched) return;
        playSound();
        bool selected = true;
        for (size_t i = 0; i < m_data.itemObjects.size() && m_data.gameConfig && m_touched; ++i) {
            QzObject* part = m_data.itemObjects[i].get();
            auto* sprite = dynamic_cast<Sprite*>(part ? part->getEngineNode() : nullptr);
            if (!sprite) {
                qzLog(6, "QZ", "Dressing up leaves out an object that isn't a picture on the page");
                continue;
            }
            // Read before the part changes, while it still has its former index and visibility.
            // Only the first part counts, or an item with several parts would feed the meter
            // several times.
            const Health health = i == 0 ? getHealthValue(*part, sprite->visible()) : Health{};
            // A part that wears the item but may not be taken off goes on to `putOn`, as if newly
            // chosen.
            if (wears(*part) && mayTakeOff(*part, *sprite)) {
                selected = false;
                takeOff(*part, *sprite, health);
            } else if (!putOn(*part, *sprite, i, health)) {
                return;
            }
        }
        // For item 5 of category 3 this posts "dressUpItemSelected(category:3)", then
        // "dressUpItemSelected(category:3,item:5)". A single part taken off is enough to make it
        // "dressUpItemUnselected".
        const std::string told = std::string(selected ? "dressUpItemSelected" : "dressUpItemUnselected") +
                                 "(category:" + std::to_string(m_category);
        postNotification(told + ")");
        postNotification(told + ",item:" + std::to_string(m_index) + ")");
        DesignerPriorities::updateDesignerPriorityQueue(selected, m_category);
    }

private:
    // `previous` is the value of the item being replaced, `added` that of the new one. Both stay 0
    // when there is nothing to count.
    struct Health {
        float previous = 0, added = 0;
    };

    const QzObjectStructPlacementPuzzle& puzzle() const { return *m_data.gameConfig.get(); }
    bool isColor() const { return m_data.categoryType == "color"; }
    // In seconds. Nothing flies from a slider, so whatever waits for the landing waits 0 there.
    float flight() const { return m_fromSlider ? 0 : 0.5f; }
    int wornBy(const QzObject& part) const {
        return isColor() ? part.getActiveColorIndex() : part.activeImageIndex.getInt();
    }
    bool wears(const QzObject& part) const { return wornBy(part) == m_index; }

    // Further taps on the item do nothing for this long.
    void occupyItem(double seconds) const {
        // `CQZDressUpTouchEndedAction` reads the flag and drops the tap. The item is held weakly,
        // as the deck may be filled anew before the time is up.
        if (!m_item) return;
        m_item->animationRunning = true;
        m_game.scope.after(seconds, [item = m_item] {
            if (item) item->animationRunning = false;
        });
    }

    void announce() const {
        const int clicks = puzzle().notificationAfterXClicks.getInt();
        postNotification("dressUpItemSelected");
        // Each category has a block of 50 numbers: item 7 of category 2 posts 3057. The numbers
        // tell items apart only while the index stays below 50.
        postNotification(std::to_string(2950 + 50 * m_category + m_index));
        // With 3 clicks, the third tap posts and the count restarts. Zero or less turns this
        // notification off, though the taps are still counted.
        if (++m_game.selections < clicks || clicks <= 0) return;
        m_game.selections = 0;
        postNotification("2080");
    }

    void playSound() const {
        // A part that was never dressed has index 0, too, but is hidden.
        const bool isWorn = std::ranges::any_of(m_data.itemObjects, [&](const auto& part) {
            return part && wears(*part.get()) && part->getEngineNode() && part->getEngineNode()->visible();
        });
        std::string sound = isWorn ? puzzle().hideSound.getString() : "";
        // The touch sound also steps in when the hide sound is named but has no file.
        if (sound.empty() || Garments::pathOf(sound).empty()) sound = DressUpGame::anyOf(puzzle().touchSound);
        if (sound.empty() || Garments::pathOf(sound).empty()) return;
        if (!isObjectCreationDressUp(m_type)) return m_game.play(sound);
        m_game.play(sound, 0.1);
        bounce();
    }

    void bounce() const {
        constexpr int tag = 22332;
        // A second bounce would take the scale in mid-bounce for the resting one, and the item
        // would end at the wrong size.
        if (m_touched->actionByTag(tag)) return;
        const float x = m_touched->scaleX(), y = m_touched->scaleY();
        std::vector<stage::Action*> steps;
        // The sizes are factors of the scale at the start, and the last is 1, so the item ends as
        // it began. Seven steps of 0.1 s keep the layer from taking touches for 0.7 s.
        for (const float size : {1.15f, 0.65f, 1.1f, 0.8f, 1.05f, 0.95f, 1.f})
            steps.push_back(
                stage::Ease::create(stage::ScaleTo::create(0.1, size * x, size * y), stage::Ease::inOut, 2));
        m_touched->run(stage::Sequence::create(steps), tag);
        if (m_layer) m_game.pauseTouch({m_layer.get()}, 0.1 * double(steps.size()));
    }

    // --- Health

    Health getHealthValue(const QzObject& part, bool isVisible) const {
        // The values belong to the target object, not to the part, and an item without one counts
        // nothing. With values 5, 10, 20, changing from item 0 to item 2 gives previous 5 and
        // added 20.
        const std::vector<float> values = healthValuesOf(m_data.targetObject.get());
        if (size_t(m_index) >= values.size()) return {};
        // The old value is deducted only in the dress up game, and only if something was put on
        // before or the part shows. Otherwise the item is a first one, and `itemAdded` is set here
        // so that the next one replaces it.
        const bool replaces = isDressUp(m_type) && (m_game.itemAdded || isVisible);
        if (!replaces) m_game.itemAdded = true;
        return {replaces ? valueAt(values, wornBy(part)) : 0, values[size_t(m_index)]};
    }

    // The meter hears of it when the copy lands.
    void feedHealth(Health health) const {
        if (health.added == 0 || !m_data.targetObject) return;
        DressUpGame::book().pushHealthValues(health.added, health.previous);
        std::string fly;
        // A number flies only if the first health entry has exactly two attributes, read as the
        // starting point. Otherwise `fly` stays empty, and just the update is posted.
        if (const Attributes& from = m_data.targetObject->health.getParamAttribute(0); from.size() == 2) {
            WUX::variables().setVar(CQZCompoundHealth::startFlyingX,
                                    float(std::atof(from["flyFromX"].c_str())));
            WUX::variables().setVar(CQZCompoundHealth::startFlyingY,
                                    float(std::atof(from["flyFromY"].c_str())));
            fly = CQZCompoundHealth::fly + std::to_string(CQZCompoundHealth::getRoundedHealth(health.added));
        }
        m_game.scope.after(flight(), [fly] {
            if (!fly.empty()) postNotification(fly);
            postNotification(CQZCompoundHealth::update);
        });
    }

    // --- Off and on

    bool mayTakeOff(const QzObject& part, const Sprite& sprite) const {
        // Categories in the stay-dressed list can be changed but not undressed.
        const QzCategoriesDeck* deck = puzzle().m_pCategoriesDeck.get();
        if (deck && qzUtils::isInRange(deck->stayDressCategoriesList.getStringSafely(0), m_category))
            return false;
        // In the decoration game only a large picture that isn't marked as background comes off; a
        // tap on a small one adds another sticker.
        if (isDecorationDressUp(m_type) && (!isLargeSprite(sprite) || part.isBackground.getBool()))
            return false;
        // A hidden part can still have this item's index, so it must be visible to come off; if it
        // is hidden, the tap puts it on.
        return !isObjectCreationDressUp(m_type) && !isColor() && sprite.visible();
    }

    void takeOff(QzObject& part, Sprite& sprite, Health health) const {
        part.visible.setBool(false);
        sprite.setVisible(false);
        // The value is taken back below, so the next item must not deduct it again: after taking
        // off 20, an item of 10 is pushed with previous 0.
        m_game.itemAdded = false;
        occupyItem(0.2);
        Interfaces::ms_pImageReplacer->replaceImage(&part, IImageReplacer::hidden);
        if (health.added == 0) return;
        DressUpGame::book().pushHealthValues(-health.added, 0);
        postNotification(CQZCompoundHealth::update);
    }

    // False when the item has become the stamp, which ends the selection.
    bool putOn(QzObject& part, Sprite& sprite, size_t number, Health health) {
        if (isDressUp(m_type)) part.visible.setBool(true);
        int z = 3000;
        // Dress up parts, large pictures and backgrounds change where they are. Anything else
        // becomes a sticker in the decoration game and a stamp in the others.
        if (isDressUp(m_type) || isLargeSprite(sprite) || part.isBackground.getBool()) {
            dressInPlace(part, sprite);
            // With no copy in flight, a slider's choice is complete here. The sound, the pause of
            // the item and the health below are for items from the deck, and for stickers.
            if (m_fromSlider) return true;
            // The copy flies at the depth of the part it dresses, instead of at the high default
            // for stickers.
            z = part.zOrder.getInt();
        } else if (isDecorationDressUp(m_type)) {
            createDecorateObject(part, flight(), m_index, puzzle());
        } else {
            becomeStamp(part);
            return false;
        }
        flyCopy(part, sprite, number, z);
        if (number == 0) m_game.play(puzzle().inPlaceSound.getString(), flight());
        occupyItem(flight());
        feedHealth(health);
        return true;
    }

    void becomeStamp(const QzObject& part) const {
        if (!m_fromSlider) return setObjectToDuplicate(m_item.get());
        m_game.stamp = std::make_unique<QzObject>();
        m_game.stamp->image.setStringList(part.image.getStringSafely(size_t(m_index)));
        setObjectToDuplicate(m_game.stamp.get());
    }

    // The record wears it at once, the sprite when the copy lands, unless there was a later choice.
    void dressInPlace(QzObject& part, Sprite& sprite) const {
        IImageReplacer& images = *Interfaces::ms_pImageReplacer;
        // A colour or image that can't be found leaves the part as it was, with its index
        // unchanged.
        if (isColor()) {
            if (!Garments::hasColor(part, m_index)) return;
            images.replaceColor(static_cast<QzColorObject*>(&part), m_index);
        } else {
            if (Garments::pathOf(part.image.getStringSafely(size_t(m_index))).empty()) return;
            if (part.imageGroupIndex.atDefault()) keepImage(part);
            part.activeImageIndex.setInt(m_index);
            images.replaceImage(&part, m_index);
        }
        // Runs after the selection is gone, so it captures copies and a weak part, never `this`.
        // If item 2 is tapped and then item 4 before the landing, the first call finds index 4 and
        // does nothing.
        const auto land = [&images, weak = Weak(&part), index = m_index, byColor = isColor(),
                           particles = m_data.particles.empty() ? puzzle().successParticle.getString()
                                                                : m_data.particles](Node* node) {
            QzObject* dressed = weak.get();
            if (!dressed ||
                index != (byColor ? dressed->getActiveColorIndex() : dressed->activeImageIndex.getInt()))
                return;
            // The picture is changed before the sprite is made visible below, so a part that was
            // hidden doesn't flash its former look.
            byColor ? Garments::replaceSpriteColor(*dressed, index)
                    : images.replaceSpriteImage(dressed, index);
            Garments::addParticles(node, particles, -1);
            node->setVisible(true);
        };
        sprite.run(stage::Sequence::create(stage::Delay::create(flight()), stage::Call::create(land)),
                   IImageReplacer::flight);
    }

    // From the finger to the part, growing from the size on the deck. All copies fly in the first's layer.
    void flyCopy(const QzObject& part, const Sprite& sprite, size_t number, int z) {
        if (m_fromSlider) return;
        if (!m_sky) m_sky = sprite.parent();
        const auto* shown = dynamic_cast<const Sprite*>(m_touched.get());
        if (!m_sky || !shown) return;
        // Equal counts mean a thumbnail for each image: 5 images with 5 thumbnails show
        // thumbnails, while 5 images with 3 show the images themselves. Further parts are on the
        // deck if the touched sprite has a child for them.
        const size_t thumbnails = part.thumbnails.getStringListSize();
        // Otherwise the deck shows a thumbnail in place of the part's image.
        const bool isOnDeck = number == 0 ? thumbnails == 0 || thumbnails != part.image.getStringListSize()
                                          : shown->children().size() >= number;
        Sprite* copy = nullptr;
        // The first part can reuse the texture on the deck. The others, and those shown as
        // thumbnails, load the full image, and without a file nothing flies.
        if (number == 0 && isOnDeck)
            (copy = CGameHelper::copySprite(&sprite))->setPicture(shown->texture());
        else if (const std::string path =
                     WUX::CMService::lookForFile(part.image.getStringSafely(size_t(m_index)));
                 !path.empty())
            copy = CGameHelper::copySprite(path, &sprite);
        if (!copy) return;

        // The same picture can take over the scale from the deck. A thumbnail may differ in pixels
        // from the full image, so there the size is matched instead.
        if (isOnDeck)
            copy->setScale(shown->scaleX(), shown->scaleY());
        else
            Garments::takeSizeOf(*shown, *copy);
        copy->setPosition(m_sky->toNode(Interfaces::ms_pTouchPointProvider->getTouchEndedPoint()));
        if (number == 0) Garments::addParticles(copy, puzzle().tailParticle.getString(), -1);
        // Goes through world coordinates, since a later part may have another parent than the
        // first, whose layer carries all the copies.
        const stage::Point goal = m_sky->toNode(sprite.parentToWorld() * sprite.position());
        copy->run(stage::Sequence::create(
            stage::Together::create(
                stage::ScaleTo::create(flight(), sprite.scaleX(), sprite.scaleY()),
                stage::Ease::create(stage::MoveTo::create(flight(), goal), stage::Ease::in, 2)),
            stage::RemoveSelf::create()));
        // A part without an order of its own may have a sprite placed higher, so the copy takes
        // the higher of the two and isn't hidden behind it.
        m_sky->addChild(copy, part.zOrder.atDefault() ? std::max(z, sprite.zOrder()) : z);
    }

    DressUpGame& m_game = DressUpGame::instance();
    // A copy, since a notification may remove the action that holds the original.
    const QzActionStructDressupTouchEnded m_data;
    const Weak<QzObjectStructPuzzle> m_item;
    const Weak<Node> m_touched, m_layer;
    Weak<Node> m_sky;
    const int m_index, m_category, m_type;
    const bool m_fromSlider;
};

// Of a slider, or the one that was touched. Null, and a log line, for an action that content names.
QzObjectStructPuzzle* chosenItem(const QzActionStructDressupTouchEnded& data, const ActionInfo& info) {
    // A slider names its item in the data, while on a classic deck the touched object is the item
    // itself. Any other object gives null.
    auto* item =
        data.itemObject ? data.itemObject.get() : dynamic_cast<QzObjectStructPuzzle*>(info.pQzObject.get());
    if (item && data.gameConfig) return item;
    logMissingGame(data);
    return nullptr;
}

void CQZDressUpTouchEndedAction(const QzActionStructDressupTouchEnded& data, const ActionInfo& info) {
    // The selection lives only for this line; what happens later runs from callbacks with their
    // own copies.
    QzObjectStructPuzzle* item = chosenItem(data, info);
    if (item && !item->animationRunning) Selection(data, info, *item).play();
}

void CQZDressUpCategoriesTouchEndedAction(const QzActionStructDressupTouchEnded& data,
                                          const ActionInfo& info) {
    const QzObjectStructPuzzle* item = chosenItem(data, info);
    if (!item) return;
    DressUpGame& game = DressUpGame::instance();
    QzObjectStructPlacementPuzzle& puzzle = *data.gameConfig.get();
    const int category = item->categoryIndex;
    // Reset even if the deck turns out to show this category already. The next item then adds its
    // health without deducting another, unless its part is visible.
    game.itemAdded = false;

    const QzCategoriesDeck* deck = puzzle.m_pCategoriesDeck.get();
    const std::string sound = deck ? DressUpGame::anyOf(deck->categoryChangeSound) : "";
    const Node* page = Interfaces::ms_pGraphicInteface->getMainLayer();
    // Touches pause only along with a sound that can be played; without one the new category can
    // be used at once.
    if (page && !sound.empty() && !Garments::pathOf(sound).empty()) {
        game.play(sound);
        std::vector<Node*> layers;
        for (const auto& layer : page->children()) layers.push_back(layer.get());
        game.pauseTouch(layers, 1);
    }

    // When nothing was replaced, the current stamp stays and no change is announced.
    if (!CDressUpHelper(puzzle, DressUpGame::scene()).replaceCategory(category, data.forceReplace)) return;
    // The stamp may be an item of the deck just replaced, so it is dropped before anyone hears of
    // the change.
    setObjectToDuplicate(nullptr);
    postNotification("dressUpCategoryChanged");
    postNotification("dressUpCategoryChanged#" + std::to_string(category));
}

// The "healthAction" that follows it shows the change.
void CQZDressUpResetAction(const QzActionStructIntData& data, const ActionInfo& info) {
    const QzObject& object = *info.pQzObject.get();
    const Node* node = object.getEngineNode();
    // Only an object that shows has fed the meter, so a hidden or unloaded one gives nothing back.
    // The action must belong to an object, as that is used unchecked above.
    if (object.health.atDefault() || !info.pQzLayer || !node || !node->visible()) return;
    if (node->position().x < 0 || node->position().y < 0) return;
    // Stickers pass their item's index. A negative number means that the object knows it itself,
    // by its active image.
    const int index = data.intValue.getInt() >= 0 ? data.intValue.getInt() : object.activeImageIndex.getInt();
    DressUpGame::book().pushHealthValues(-valueAt(healthValuesOf(&object), index), 0);
}
}  // namespace

// Content and the groups built above refer to the actions by these names; "dressUpReset" must
// match the one given to each sticker.
void registerDressUpGame() {
    CActionsFactory& actions = CActionsFactory::instance();
    actions.add("dressUpTouchEnded", CQZDressUpTouchEndedAction);
    actions.add("dressUpCategoriesTouchEnded", CQZDressUpCategoriesTouchEndedAction);
    actions.add("dressUpReset", CQZDressUpResetAction);
}
