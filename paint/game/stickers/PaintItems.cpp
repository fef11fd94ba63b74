/*
 * Moves, tints, mirrors and animates stickers through the sprite that each item carries. arrive()
 * flies the sprite in and ends by setting m_hasFinishedLoading; from then on dragTo() may also
 * turn it round, while the subclasses decide how far it may go and how it is mirrored. An animated
 * item runs in a circle: a timeline plays, its end resets it and starts the timer, and the timer
 * plays "idle". The count of sounds is shared by all animated items, so one that has counted a
 * sound must give it back through stopSound().
 */
#include "PaintItems.h"

#include <algorithm>
#include <cmath>

#include "Actions.h"
#include "GameHelpers.h"
#include "OwnPictures.h"
#include "QZSimpleAudioEngine.h"
#include "SceneRoot.h"
#include "StickerMgr.h"
#include "qzLog.h"

using namespace stage;

void PaintItemBase::setSprite(Sprite* sprite) {
    m_sprite = sprite;
    addChild(sprite);
}

void PaintItemBase::arrive(Point from, Point to) {
    constexpr float seconds = 0.5f;
    m_destination = to;
    m_sprite->setPosition(from);
    m_sprite->setScale(0.5f);
    m_sprite->setOpacity(0);
    // The sprite runs this, not the item, so stopping the item's idle timer doesn't cut the flight
    // short. The flag is set after 0.6 seconds: 0.5 of flight and 0.1 of waiting.
    m_sprite->run(Sequence::create(
        Together::create(MoveTo::create(seconds, to), ScaleTo::create(seconds, 1), FadeIn::create(seconds)),
        Delay::create(0.1), Call::create([this] { m_hasFinishedLoading = true; })));
}

void PaintItemBase::finishArrival() {
    // A sticker that has landed may have been dragged since, so it must not be put back to
    // m_destination.
    if (std::exchange(m_hasFinishedLoading, true)) return;
    m_sprite->stopAllActions();
    m_sprite->setPosition(m_destination);
    m_sprite->setScale(1);
    m_sprite->setOpacity(255);
}

void PaintItemBase::dragTo(Point wanted, const Rect& bounds) {
    const float step = wanted.x - m_sprite->position().x;
    m_sprite->setPosition(constrained(wanted, bounds));
    // The step is that of the wanted point, so a sticker held at an edge still turns. While it
    // isn't mirrored, a step of +5 flips it, a further +5 changes nothing, and -5 flips it back.
    if (!m_hasFinishedLoading || std::abs(step) <= xPercentageToPoint(0.1f) || (step > 0) == m_isMirrored)
        return;
    m_isMirrored = !m_isMirrored;
    flipChildObject();
}

void PaintItemBase::setTint(Color3 tint) {
    for (const auto& node : getAllChildrenOfNode(*this))
        if (dynamic_cast<Sprite*>(node.get())) node->setColor(tint);
}

// --- A still sticker

bool PaintImageItem::init(const std::string& picture) {
    Sprite* sprite = createOwnPicture(picture);
    if (sprite) setSprite(sprite);
    return sprite;
}

bool PaintImageItem::isItemTouched(const Touch& touch) const {
    return getSprite()->contains(touch.location());
}

Point PaintImageItem::constrained(Point wanted, const Rect& bounds) const {
    const Size size = getSprite()->boundingBox().size();
    const auto between = [](float value, float low, float high) {
        // The lower limit wins when the picture is larger than the bounds: 1200 wide in 0 to 1000
        // gives the limits 600 and 400, and x becomes 600.
        return std::max(low, std::min(value, high));
    };
    return {between(wanted.x, bounds.minX() + size.width / 2, bounds.maxX() - size.width / 2),
            between(wanted.y, bounds.minY() + size.height / 2, bounds.maxY() - size.height / 2)};
}

void PaintImageItem::flipChildObject() { getSprite()->setFlipX(!getSprite()->flipX()); }

// --- An animated sticker

PaintAnimationItem::~PaintAnimationItem() {
    stopSound();
    // The manager is counted by reference and may outlive the item. It is null if init() found no
    // scene.
    if (m_timelines) m_timelines->setDelegate(nullptr);
}

bool PaintAnimationItem::init(const std::string& sceneFile, const std::string& sound) {
    const auto library = make<WUX::NodeLoaderLibrary>();
    library->registerClass<Node>("PaintAnimationItem");
    VodiradOdov::QzBaseSprite::registerZvbNodeLoader(*library);
    WUX::ZvbSimpleReader reader(library.get());
    m_root = reader.readNode(sceneFile);
    if (!m_root) return false;
    // This pointer keeps the sprite alive while m_root, which held it, is replaced.
    if (const Ptr<Node> picture = dynamic_cast<Sprite*>(m_root.get())) {
        // The root's size is that of all parts, in which a picture would be squeezed.
        m_root = Node::create();
        m_root->addChild(picture.get());
        picture->setPosition({});
    }
    m_timelines = reader.getAnimationManager();
    m_timelines->setDelegate(this);
    m_soundPath = sound;

    // The root may be any kind of node, so an empty sprite carries it.
    setSprite(Sprite::create());
    getSprite()->setCascadeOpacity(true);
    getSprite()->addChild(m_root.get());
    m_root->setCascadeOpacity(true);
    m_root->setPosition({});
    m_root->setContentSize(getItemBoundingBox().size());
    return true;
}

// A page turn has stopped its timer.
void PaintAnimationItem::onEnterStage() {
    PaintItemBase::onEnterStage();
    if (m_runningTimeline.empty()) startIdleTimer();
}

bool PaintAnimationItem::isItemTouched(const Touch& touch) const {
    return std::ranges::any_of(getAllChildrenOfNode(*m_root),
                               [&](const auto& part) { return part->contains(touch.location()); });
}

Rect PaintAnimationItem::getItemBoundingBox() const {
    std::optional<Rect> all;
    for (const auto& part : getAllChildrenOfNode(*m_root)) {
        // From the part's parent to the window, then into the item, whose space is also that of
        // the sprite's position.
        const Rect box = worldToNode() * part->parentToWorld() * part->boundingBox();
        all = all ? all->united(box) : box;
    }
    return all.value_or(Rect{});
}

// It may stick out of the bounds, but then goes no further out.
Point PaintAnimationItem::constrained(Point wanted, const Rect& bounds) const {
    const Point old = getSprite()->position();
    const Rect box = getItemBoundingBox();
    // dragTo() asks before it moves the sprite, so this is the old box. If its left edge is at -5
    // and the bounds begin at 0, a step left is refused and one right allowed.
    if (wanted.x < old.x ? box.minX() < bounds.minX() : box.maxX() > bounds.maxX()) wanted.x = old.x;
    if (wanted.y < old.y ? box.minY() < bounds.minY() : box.maxY() > bounds.maxY()) wanted.y = old.y;
    return wanted;
}

void PaintAnimationItem::flipChildObject() { getSprite()->setScaleX(-getSprite()->scaleX()); }

bool PaintAnimationItem::play(const char* timeline, const char* title) {
    if (m_timelines->getSequenceId(timeline) < 0) {
        qzPrint("Animation item: Missing '%s' sequance", title);
        return false;
    }
    m_timelines->runAnimations(m_runningTimeline = timeline);
    return true;
}

void PaintAnimationItem::startOnTouchAnimation() {
    stopRunningAction();
    if (play("start", "Start")) playSound();
}

void PaintAnimationItem::startIdleTimer() {
    stopAllActions();
    if (const auto* manager = ancestor<StickerMgr>())
        run(Sequence::create(Delay::create(manager->getIdleAnimationTime()),
                             Call::create([this] { play("idle", "Idle"); })));
}

void PaintAnimationItem::stopRunningAction() {
    stopAllActions();
    if (!m_runningTimeline.empty()) m_timelines->resetAnimations(std::exchange(m_runningTimeline, {}), false);
    stopSound();
}

void PaintAnimationItem::completedAnimationSequenceNamed(WUX::WUZVBAnimationManager&, const std::string&) {
    // This also cuts off a sound that lasts longer than its timeline.
    stopRunningAction();
    startIdleTimer();
}

void PaintAnimationItem::playSound() {
    constexpr int mostSounds = 20;
    if (m_soundPath.empty()) return;
    // Beyond the limit the item plays silently. Its id stays 0, so stopSound() won't take off what
    // was never counted.
    if (s_soundCount >= mostSounds)
        return qzPrint("Trying to play number of animations SFX: %d larger than the allowed max number: %d",
                       s_soundCount + 1, mostSounds);
    m_soundId = audio().playEffect(m_soundPath);
    ++s_soundCount;
}

void PaintAnimationItem::stopSound() {
    if (!m_soundId) return;
    audio().stopEffect(std::exchange(m_soundId, 0));
    --s_soundCount;
}
