/*
 * Draws and animates a game in which things ride along one or two belts, and passes taps on to
 * them. The configuration given to init() must be in place before the first entry, when belts,
 * covers and bars are built. addBelt() measures its tile then, and runBelts() and createItem()
 * reckon way and lane from those sizes. Places along and across the belts go through turned(), so
 * the same code serves both orientations. A tap reaches the sprite's onTap, and the end of an
 * animation comes back through the callback that the caller gave.
 */
#include "ConvertBeltsTapGameView.h"

#include <cmath>
#include <cstdio>

#include "CMService.h"
#include "ConfigurationService.h"
#include "Displays.h"
#include "GameMoves.h"
#include "Journal.h"
#include "OwnPictures.h"
#include "Random.h"
#include "qzLog.h"

namespace beltTapping {

using namespace arcade;
using namespace stage;

namespace {
// The third star looks like the second.
constexpr struct {
    // Keys into starsConfig(), which holds the file names.
    const char *image, *fullImage, *sound;
} starKeys[] = {{"firstStarRes", "firstStarFullRes", "firstStarSound"},
                {"secondStarRes", "secondStarFullRes", "secondStarSound"},
                {"secondStarRes", "secondStarFullRes", "thirdStarSound"}};

void runTo(ProgressTimer& liquid, float percent) {
    // An earlier run may still be under way. It is stopped so that two don't set the percentage at
    // once, and the new one starts from where the liquid now stands.
    liquid.stopAllActions();
    liquid.run(ProgressFromTo::create(0.5, liquid.percentage(), percent));
}
}  // namespace

bool ConvertBeltsTapGameView::init(const ConvertBeltsTapGameConfiguration* configuration) {
    // Only the pointer is kept, so the configuration must outlive the view.
    m_configuration = configuration;
    m_isLandscape = WUX::ConfigurationService::instance().isLandscape();
    return Layer::init();
}

// The window's far corner, seen along the belts: its width in landscape, otherwise its height.
float ConvertBeltsTapGameView::windowLength() const { return turned(percentageToLocation({100, 100})).x; }

bool ConvertBeltsTapGameView::onTouchBegan(Touch& touch, const TouchEvent&) {
    const Point point = toNode(touch);
    // Goes over a copy, since an onTap may add or remove children while the loop runs.
    for (const Ptr<Node>& child : std::vector(children())) {
        // An onTap that returned false may have ended the level, and then the sprites after it get
        // no tap.
        if (controller().levelHasEnded()) break;
        const auto* sprite = dynamic_cast<const TapSprite*>(child.get());
        // A sprite that an earlier onTap took off the page is still in the copy, so its parent is
        // checked as well.
        if (sprite && sprite->onTap && sprite->parent() && sprite->boundingBox().contains(point) &&
            sprite->onTap())
            return true;
    }
    return false;
}

// --- Building

void ConvertBeltsTapGameView::onFirstEntry() {
    if (Sprite* wall = addEntry("background", 0)) coverPage(*wall, entry("background").resource);
    addBelt({}, m_configuration->beltReversed[0]);
    // Any value but -1 shows the second belt, yet createItem() puts things on it only when the
    // value is 1.
    if (m_configuration->secondBeltActive != -1)
        addBelt(entry("secondconvertBeltOffset").position, m_configuration->beltReversed[1]);
    // Things ride at z 2 and fly off at 3, so the covers at 4 hide both.
    addEntry("convertBeltCoverTop", 4);
    addEntry("convertBeltCoverButtom", 4);
    addProgressBars();
}

TapSprite* ConvertBeltsTapGameView::addSprite(const std::string& image, Point position, int z, Node* parent) {
    auto* sprite = WUX::CMService::lookForFile(image).empty() ? nullptr : createPooled<TapSprite>(image);
    if (!sprite) {
        qzPrint("failed to create sprite from image %s", image.c_str());
        messageBox(image, "ERROR - File not found");
        return nullptr;
    }
    growOwnPicture(*sprite, image);
    sprite->setPosition(position);
    (parent ? parent : this)->addChild(sprite, z);
    return sprite;
}

TapSprite* ConvertBeltsTapGameView::addEntry(const std::string& name, int z) {
    const ResourcesConfig config = entry(name);
    TapSprite* sprite = addSprite(config.resource, config.position, z);
    if (sprite) sprite->setName(name);
    return sprite;
}

// The entry's text is a style: "fontSize(40),fontColor(255,255,255),fontType(Arial)". Letters grow with the
// picture on which they stand.
Label* ConvertBeltsTapGameView::addLabel(const std::string& name, const std::string& text, int z,
                                         const char* onPicture) {
    const ResourcesConfig config = entry(name);
    const std::string& style = config.resource;
    int size = 0, red = 0, green = 0, blue = 0, fontBegins = 0;
    // %n is reached only if everything before it matched, so fontBegins stays 0 for a malformed
    // style. For the style shown above it becomes 45, where "Arial)" begins, and the font ends at
    // the bracket. Nine digits at most always fit an int.
    std::sscanf(style.c_str(), "fontSize(%9d),fontColor(%9d,%9d,%9d),fontType(%n", &size, &red, &green, &blue,
                &fontBegins);
    const std::string rest = style.substr(size_t(fontBegins)), font = rest.substr(0, rest.find(')'));
    if (fontBegins == 0 || font.empty()) return nullptr;
    Label* label = Label::create(text, font, float(size) * pointsPerPixel(entry(onPicture).resource), {},
                                 HorizontalAlign::left);
    label->setName(name);
    label->setColor({uint8_t(red), uint8_t(green), uint8_t(blue)});
    label->setPosition(config.position);
    addChild(label, z);
    return label;
}

ProgressTimer* ConvertBeltsTapGameView::addLiquid(const std::string& name, int z) {
    const ResourcesConfig config = entry(name);
    Sprite* picture = createOwnPicture(config.resource);
    // An empty sprite stands in for a missing picture, as the callers use the liquid without a
    // null check.
    ProgressTimer* liquid = ProgressTimer::create(picture ? picture : Sprite::create());
    liquid->setName(name);
    liquid->setPosition(config.position);
    addChild(liquid, z);
    return liquid;
}

// Tiles for two windows, from the edge that the belt runs to.
void ConvertBeltsTapGameView::addBelt(Point offset, bool reversed) {
    const ResourcesConfig config = entry("convertBelt");
    Node* tiles = Node::create();
    tiles->setName("belt");
    addChild(tiles, 1);
    // Entered before the tile is made. If that fails, the belt is an empty node that can still be
    // run and stopped, and m_tileLength keeps its 1, by which runBelts() can divide.
    m_belts.push_back({tiles, reversed});
    Sprite* tile = addSprite(config.resource, {}, 0, tiles);
    if (!tile) return;
    const auto [length, width] = turned(tile->contentSize());
    m_beltWidth = width;
    m_tileLength = length;
    // A belt that runs forwards is laid from the far edge backwards, a reversed one from 0
    // onwards, so a shift of up to one window still leaves the window covered. With a window of
    // 1024 and tiles of 300, they begin at 0, 300 and so on to 1800, seven in all, because 2100 is
    // past 2048.
    for (int i = 0; tile; ++i) {
        const float fromEdge = (float(i) + 0.5f) * length;
        tile->setPosition(offset + turned(Point{reversed ? fromEdge : windowLength() - fromEdge,
                                                turned(config.position).y}));
        tile =
            float(i + 1) * length < 2 * windowLength() ? addSprite(config.resource, {}, 0, tiles) : nullptr;
    }
}

void ConvertBeltsTapGameView::addProgressBars() {
    addEntry("timerBackgound", 9);
    m_timerLiquid = addLiquid("timerLiquid", 10);
    m_timerLiquid->setPercentage(100);
    if (m_configuration->hasIce) m_timerIce = addEntry("timerIce", 13);
    showIce(nullptr);
    addEntry("timerImage", 11);
    m_countDown = addLabel("timerCountDown", "", 12, "timerBackgound");

    m_progressLiquid = addLiquid("progressLiquid", 1);
    m_progressLiquid->setType(ProgressTimer::Type::bar);
    m_progressLiquid->setMidpoint({0, 0});
    // The bar changes only along the belts: in width in landscape, otherwise in height.
    m_progressLiquid->setBarChangeRate(turned(Point{1, 0}));
    fitBar(*m_progressLiquid, "progressLiquid");
    if (Node* frame = addEntry("progressBackground", 0)) fitBar(*frame, "progressBackground");
    addEntry("progressImage", 2);
    if (m_configuration->usesStarSystem) addProgressBarStars();
}

// The stars have places on the page, so on a longer one the player's own bar is longer.
void ConvertBeltsTapGameView::fitBar(Node& picture, const char* name) const {
    if (!isOwnPicture(entry(name).resource)) return;
    // Stretches along the belts only. A window length of 1280 with an ownPictureScale() of 1 gives
    // 1.25 along and 1 across.
    const Point scale = turned(Point{windowLength() / (1024 * ownPictureScale()), 1});
    picture.setScale(scale.x, scale.y);
}

void ConvertBeltsTapGameView::addProgressBarStars() {
    const Dictionary& keys = m_configuration->starsConfig();
    const Point start = percentageToLocation({keys.floatForKey("startPosX"), keys.floatForKey("startPosY")});
    const Point end = percentageToLocation({keys.floatForKey("endPosX"), keys.floatForKey("endPosY")});
    // The last count stands for the full bar. updateProgressBar() fills the liquid by the same
    // percentOfGoal(), so star and liquid share one measure: a star at 50 percent stands halfway
    // between start and end.
    const auto& counts = m_configuration->starCounts;
    for (const size_t i : {2u, 0u, 1u})
        m_stars[i] =
            addSprite(keys.stringForKey(starKeys[i].image, "can't find progressBar star configuration"),
                      start + (end - start) * (percentOfGoal(counts[i], counts[2]) / 100), 3);
}

// --- Belts

// They jump back by whole tiles, which nobody sees.
void ConvertBeltsTapGameView::runBelts() {
    const float tiles = std::floor(windowLength() / m_tileLength);
    // The speed is the number of seconds for one window length. With a window of 1024 and tiles of
    // 300, three whole tiles fit, so the way is 900 and takes 900/1024 of that time. If not even
    // one tile fits, the way is the window itself.
    const float way = tiles > 0 ? tiles * m_tileLength : windowLength();
    for (const Belt& belt : m_belts)
        playForever(belt.tiles.get(),
                    MoveBy::create(m_configuration->speed * way / windowLength(),
                                   turned(Point{belt.reversed ? -way : way, 0})),
                    Place::create({}));
}

void ConvertBeltsTapGameView::pauseBelts() {
    // Only the tiles halt. Things on the belts have actions of their own and ride on.
    for (const Belt& belt : m_belts) belt.tiles->pause();
}

void ConvertBeltsTapGameView::resumeBelts() {
    for (const Belt& belt : m_belts) belt.tiles->resume();
}

void ConvertBeltsTapGameView::stop() {
    // Unlike a pause this drops the actions, so resumeBelts() can't set the tiles moving again,
    // but runBelts() can.
    for (const Belt& belt : m_belts) belt.tiles->stopAllActions();
}

// --- Things. They ride from just outside one edge to just outside the other.

TapSprite* ConvertBeltsTapGameView::createItem(const std::string& image, Then missed) {
    TapSprite* item = addSprite(image, {}, 2);
    if (!item) return nullptr;
    const auto [length, width] = turned(item->contentSize());
    const auto across = [this](const char* name) { return turned(entry(name).position).y; };
    const int drawn = Random::next();
    const bool hasChoice = m_configuration->secondBeltActive == 1, onSecond = hasChoice && drawn % 2 == 0;
    float lane = across("convertBelt");
    // With a choice of belts, or an item wider than the belt, the lane is fixed by the configured
    // offset. Otherwise it is drawn within the spare width: a belt of 200 and an item of 120 leave
    // 80, so a draw of 130 gives -40 + 50, or 10 off the middle. The max() prevents a remainder by
    // 0 when both are equally wide.
    if (hasChoice || m_beltWidth < width)
        lane += across("tapItemsOffset") + (onSecond ? across("secondconvertBeltOffset") : 0);
    else
        lane += (width - m_beltWidth) / 2 + float(drawn % std::max(int(m_beltWidth - width), 1));

    Point from = turned(Point{-length / 2, lane}), to = turned(Point{windowLength() + length / 2, lane});
    // onSecond serves as the index: false is belt 0, true is belt 1.
    if (m_configuration->beltReversed[onSecond]) std::swap(from, to);
    item->setPosition(from);
    // The way is longer than the window by one item, and the time grows with it, so the item keeps
    // pace with the tiles: a window of 1000 and an item of 100 take 1.1 times the speed.
    play(item, MoveTo::create(m_configuration->speed * (windowLength() + length) / windowLength(), to),
         call(std::move(missed)));
    return item;
}

bool ConvertBeltsTapGameView::isNodeOnConvertBelts(const Node& item) const {
    // Tests the lower edge alone. A thing 100 long that starts centred at -50 counts once it has
    // ridden more than 100.
    return turned(item.boundingBox().origin()).x > 0;
}

void ConvertBeltsTapGameView::addBombParticles(Node& bomb, const char* name) const {
    // Clears the earlier particles, so that fire replaces smoke.
    bomb.removeAllChildren();
    const ResourcesConfig config = entry(name);
    if (Node* particles = burst(WUX::CMService::lookForFile(config.resource), &bomb, config.position))
        particles->setScale(pointsPerPixel(config.resource));
}

void ConvertBeltsTapGameView::runTapFinishedAnimation(Node& item, bool toTheClock, Then then) {
    const Point target = entry(toTheClock ? "timerLiquid" : "progressImage").position;
    if (toTheClock) {
        const std::string file = entry("freezeTimeParticles").resource;
        // The frost is a child of the view, not of the item, or it would shrink and spin with it.
        if (Node* frost = burst(WUX::CMService::lookForFile(file), this, item.position())) {
            frost->setScale(pointsPerPixel(file));
            frost->run(MoveTo::create(0.3, target));
        } else
            log(6, "QZ", "Failed to add particles for particles %s", file.c_str());
    }
    // Ends the ride too, so the item's missed callback is no longer reached.
    item.stopAllActions();
    item.setZOrder(3);
    play(&item,
         together(ScaleTo::create(0.5, 0), MoveTo::create(0.5, target),
                  RotateBy::create(0.5, Random::below(2) ? -480 : 480)),
         call(std::move(then)));
}

void ConvertBeltsTapGameView::runBombAnimation(Node& bomb, Then onFire, Then then) {
    bomb.stopAllActions();
    addBombParticles(bomb, "bombSmoke");
    // Smoke for half a second, then fire and onFire, then half a second of growth from 0.75 to
    // 22.5 while fading. The bomb is not removed here, which leaves that to the callbacks.
    play(&bomb, ScaleTo::create(0.5, 0.75f), call([this, &bomb] { addBombParticles(bomb, "bombFire"); }),
         call(std::move(onFire)), together(ScaleBy::create(0.5, 30), FadeOut::create(0.5)),
         call(std::move(then)));
}

// --- Displays

void ConvertBeltsTapGameView::setCountDownClock(int seconds) {
    if (!m_countDown) return;
    m_countDown->setText(std::to_string(seconds));
    // Nothing here turns the colour back, so the label stays red from 5 on.
    if (seconds == 5) m_countDown->setColor({255, 0, 0});
}

void ConvertBeltsTapGameView::increaseClock() {
    // Takes one second's share off the liquid: with a timer of 40 that is 2.5 percent. It counts
    // from the present percentage, so a call within the half second of the last run loses the rest
    // of that step.
    runTo(*m_timerLiquid, m_timerLiquid->percentage() - 100 / float(m_configuration->timer));
}

void ConvertBeltsTapGameView::showIce(const char* name) {
    if (!m_timerIce) return;
    m_timerIce->setVisible(name);
    // A name without an entry shows the ice with the picture it already has.
    if (name && entry(name).exists) showPicture(m_timerIce.get(), entry(name).resource);
}

void ConvertBeltsTapGameView::updateProgressBar(int score) {
    const auto& counts = m_configuration->starCounts;
    runTo(*m_progressLiquid, percentOfGoal(score, counts[2]));
    // Each star fills and sounds once, even if the score falls and rises again. With counts of 5,
    // 10 and 15, a first score of 12 fills two stars in one call.
    for (size_t i = 0; i < counts.size(); ++i)
        if (m_stars[i] && score >= counts[i] && !std::exchange(m_starShown[i], true)) {
            showPicture(m_stars[i].get(), m_configuration->starsConfig().stringForKey(starKeys[i].fullImage));
            scope().playEffect(m_configuration->starsConfig().stringForKey(starKeys[i].sound));
        }
}

void ConvertBeltsTapGameView::updateDebugLabel(const std::string& text) {
    // The label is made at the first call; later calls change only its text.
    if (m_debugLabel) return m_debugLabel->setText(text);
    m_debugLabel = Label::create(text, "TimesNewRomanPSMT", 30,
                                 {xPercentageToPoint(50), yPercentageToPoint(25)}, HorizontalAlign::left);
    m_debugLabel->setName("debugLabel");
    m_debugLabel->setPosition(percentageToLocation({105, 70}));
    m_debugLabel->setColor({0, 0, 0});
    addChild(m_debugLabel.get(), 201);
}

}  // namespace beltTapping
