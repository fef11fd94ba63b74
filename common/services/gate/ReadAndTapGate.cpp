/*
 * Shows a panel that asks for a number of taps on the octopus and reports once whether they came.
 * init reads the texts and build lays out the panel, after which onTouchBegan counts taps or
 * closes the gate. The answer waits in m_result and is taken out by whichever comes first: the end
 * of the closing animation, or onLeaveStage when the view vanishes before. Taking it out is what
 * keeps it from being given twice.
 */
#include "ReadAndTapGate.h"

#include <algorithm>
#include <iterator>
#include <limits>

#include "Actions.h"
#include "CMService.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "GameHelpers.h"
#include "Label.h"
#include "NotificationCenter.h"
#include "OwnPictures.h"
#include "ParticleSystem.h"
#include "Post.h"
#include "PropertyList.h"
#include "QZSimpleAudioEngine.h"
#include "Random.h"
#include "TextureCache.h"

using namespace stage;
using WUX::NotificationCenter;

namespace {
std::string file(const std::string& name) {
    return WUX::CMService::lookForFile("packages/parental_gate/" + name);
}

void play(const char* sound) { audio().playEffect(file(sound)); }

bool isUpright() { return !WUX::ConfigurationService::instance().isLandscape(); }

struct Count {
    int taps;
    std::string text;
};

// As often as the settings say, if there is a text for it; else two to four times.
Count count(const Dictionary& texts) {
    constexpr const char* words[]{"one", "two", "three", "four", "five", "six", "seven", "eight", "nine"};
    constexpr const char* usualTexts[]{"TWO", "THREE", "FOUR"};
    const std::string wanted = WUX::ConfigurationService::instance().getValue("ReadAndTapNumberOfTaps");
    const auto* word = std::find(std::begin(words), std::end(words), wanted);
    // The position in the list gives the number: "three" stands at 2, so it asks for 3 taps. A
    // word outside the list, or one without a text, falls through to the random choice.
    if (word != std::end(words) && texts.doesKeyExist(wanted))
        return {static_cast<int>(word - words) + 1, texts.stringForKey(wanted)};
    // `any` is 0 to 2. With 1 the gate asks for 3 taps and shows the text for "three", or "THREE"
    // if there is none.
    const int any = Random::below(3);
    return {any + 2, texts.stringForKey(words[any + 1], usualTexts[any])};
}

// Stars that fly from a tap, on every screen as far in relation to it.
ParticleSystem* stars() {
    const Size window = Director::get().winSize();
    const Size design = isUpright() ? Size{768, 1024} : Size{1024, 768};
    // `size` depends on the shape of the window, `stretch` on its size against the design. An
    // upright window of 1536 by 2048 has a size of 0.875 and a stretch of 2, so the speed is 30 *
    // 0.875 * 2 = 52.5.
    const float size = (1 + window.width / window.height) / 2;
    const float stretch = (window.width / design.width + window.height / design.height) / 2;
    ParticleSystem* burst =
        ParticleSystem::preset(0, 200, Director::get().textures().add(file("Gate_Star.png")));
    burst->duration = 1;
    burst->life = {1.5f * size, 0.5f * size};
    burst->speed.value = 30 * size * stretch;
    // Pull grows with the window as speed does; otherwise the stars would fly in another curve on
    // large screens.
    burst->gravity = burst->gravity * stretch;
    burst->removeWhenFinished = true;
    return burst;
}
}  // namespace

bool ReadAndTapGateView::init(Result result) {
    m_result = std::move(result);
    if (!init(Color4{0, 0, 0, 0})) return false;
    const std::string path = file("Gate_ReadAndTap_Config.plist");
    const Dictionary* texts = path.empty() ? nullptr : Dictionary::createWithContentsOfFile(path);
    // With an empty dictionary build falls back to its built-in English texts, so the gate also
    // works without the file.
    const Dictionary none{std::vector<Dictionary::Entry>()};
    build(texts ? *texts : none);
    setTouchPriority(std::numeric_limits<int>::min());
    setTouchEnabled(true);
    return true;
}

void ReadAndTapGateView::build(const Dictionary& texts) {
    m_panel = Layer::create();
    addChild(m_panel);
    // Positions are percentages, one for each orientation. A picture that couldn't be made comes
    // back as null, and the members set from it may therefore be null later.
    const auto place = [&, upright = isUpright()](Node* node, Point inUpright, Point inLandscape) {
        if (!node) return node;
        node->setPosition(percentageToLocation(upright ? inUpright : inLandscape));
        m_panel->addChild(node);
        return node;
    };
    const auto picture = [](const char* name) { return createOwnPicture(file(name)); };
    const auto label = [font = texts.stringForKey("fontAndroid", "Droid Suns")](
                           const std::string& text, float size, Color3 color = {}) {
        Label* made = Label::create(text, font, size * ownPictureScale());
        made->setColor(color);
        return made;
    };
    constexpr Point closeInUpright{95, 65}, closeInLandscape{84, 72};
    constexpr Color3 blue{0, 89, 196}, pink{242, 46, 157};
    const Count needed = count(texts);
    m_taps = needed.taps;

    Sprite* background = picture("Gate_ReadAndTap_BG.png");
    // Only the app's own background is resized, from the place of the close button, so that the
    // panel's edge and the button stay together. Moving the button changes the panel too.
    if (background && isOwnPicture(file("Gate_ReadAndTap_BG.png"))) {
        const Size size = isUpright() ? panelSizeBy(closeInUpright, {31.84f, 33})
                                      : panelSizeBy(closeInLandscape, {31.84f, 41.04f});
        const Point points = percentageToLocation({size.width, size.height});
        background->setCorner(205);
        background->setContentSize({points.x, points.y});
    }
    m_background = place(background, {50, 50}, {50, 50});
    m_octopus = place(picture("Gate_Octopus.png"), {79.5f, 47}, {72, 45});
    if (m_octopus) m_octopus->setScale(xScaleToAbsoluteScreenScale(0.95f));
    m_closeButton = place(picture("Gate_Close.png"), closeInUpright, closeInLandscape);
    place(label(texts.stringForKey("title", "GROWN UPS ONLY!"), 45), {50, 61.5f}, {50, 65.5f});
    place(label(texts.stringForKey("line1", "TAP THE OCTOPUS"), 36, blue), {35, 52}, {38, 52});
    place(label(needed.text, 46, pink), {35, 47}, {38, 45});
    place(label(texts.stringForKey("line3", "TIMES TO CONTINUE"), 36, blue), {35, 42}, {38, 38});

    m_panel->setPosition(
        percentageToLocation({texts.floatForKey("LayerPositionX"), texts.floatForKey("LayerPositionY")}));
    // The panel starts at nothing and waits 0.2 seconds, just as long as the backdrop takes to
    // darken, before it springs open.
    m_panel->setScale(0);
    run(FadeTo::create(0.2, 200));
    m_panel->run(Sequence::create(
        Delay::create(0.2),
        Ease::create(ScaleTo::create(0.5, xScaleToAbsoluteScreenScale(texts.floatForKey("LayerScaleX", 1)),
                                     xScaleToAbsoluteScreenScale(texts.floatForKey("LayerScaleY", 1))),
                     Ease::backOut)));
}

// Leaving the app or coming back to it removes the view. That leads through onLeaveStage, which
// reports the failure.
void ReadAndTapGateView::onEnterStage() {
    ColorLayer::onEnterStage();
    for (const char* event : {"applicationEnterForground", "applicationEnterBackground"})
        NotificationCenter::sharedNotificationCenter().addObserver(
            event, this, [this](const std::string&, WUX::NotificationData*) { removeFromParent(); });
}

void ReadAndTapGateView::onLeaveStage() {
    NotificationCenter::sharedNotificationCenter().removeObserver(this);
    ColorLayer::onLeaveStage();
    // Posted, so that the callback doesn't run in the middle of the removal. After a normal close
    // m_result is already empty and nothing is sent.
    if (m_result) post([result = std::exchange(m_result, nullptr)] { result(false); });  // it just vanished
}

// Takes every touch, whatever it hits. A touch on the panel beside the octopus has no effect,
// while one outside the panel fails the gate.
bool ReadAndTapGateView::onTouchBegan(Touch& touch, const TouchEvent&) {
    const auto touched = [&](const Node* node) { return node && node->contains(touch.location()); };
    // The closing animation still shows the panel; further taps must not count or start a second
    // close.
    if (m_closing) return true;
    const bool closes = touched(m_closeButton);
    if (closes) play("Gate_Close.mp3");
    // The close button is tested on its own, because it may overlap the panel.
    if (closes || !touched(m_background)) {
        play("Gate_failure.mp3");
        close(false);
    } else if (touched(m_octopus)) {
        tapOctopus(touch.location());
    }
    return true;
}

// Needs an octopus, which onTouchBegan has made sure of by testing the touch against it.
void ReadAndTapGateView::tapOctopus(Point point) {
    ParticleSystem* burst = stars();
    // The stars are children of the panel, which is moved and scaled, so the point on the screen
    // has to be converted.
    burst->setPosition(m_panel->toNode(point));
    m_panel->addChild(burst);
    play("Gate_tap_lock.mp3");
    // The second step scales by the inverse of the first, so the octopus ends at the size it had
    // before.
    m_octopus->run(Sequence::create(Ease::create(ScaleBy::create(0.15, 1.15f, 0.85f), Ease::backIn),
                                    Ease::create(ScaleBy::create(0.15, 1 / 1.15f, 1 / 0.85f), Ease::backIn)));
    // With 3 taps needed, the first two leave 2 and 1 and return here; the third reaches 0 and
    // passes.
    if (--m_taps > 0) return;
    play("Gate_success.mp3");
    close(true);
}

void ReadAndTapGateView::close(bool passed) {
    m_closing = true;
    // Shrinking and waiting take 0.7 seconds, as do the backdrop's wait and fade below, so both
    // are done when the view goes.
    m_panel->run(Sequence::create(ScaleTo::create(0.5, 0), Delay::create(0.2), Call::create([this, passed] {
                                      // Taken out before the removal, or onLeaveStage would find
                                      // it and report a failure even after success. The local copy
                                      // also serves the last line, when the view itself may be
                                      // gone.
                                      const Result result = std::exchange(m_result, nullptr);
                                      removeFromParent();
                                      if (result) result(passed);
                                  })));
    run(Sequence::create(Delay::create(0.5), FadeTo::create(0.2, 0)));
}
