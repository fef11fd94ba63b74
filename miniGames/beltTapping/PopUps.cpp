/*
 * Shows the welcome, tutorial and level pop-ups and takes them away again. They share m_popup:
 * drop() and showTutorial() put pieces in, and removePopup() empties it. The tutorial and the
 * level first clear what is there, while the welcome does not.
 */
#include "ConvertBeltsTapGameView.h"
#include "GameMoves.h"

namespace beltTapping {

using namespace arcade;
using namespace stage;

void ConvertBeltsTapGameView::drop(Node* piece, double wait, const Then& onDrop) {
    // Callers pass on what they made without a check, so a missing piece is skipped here.
    if (!piece) return;
    m_popup.emplace_back(piece);
    const Point fall = percentageToLocation({0, -100});
    // The piece must already stand at its final place: it is lifted by one window height and falls
    // back by the same.
    piece->setPosition(piece->position() - fall);
    play(piece, delay(wait), call(onDrop), Ease::create(MoveBy::create(0.5, fall), Ease::backOut));
}

void ConvertBeltsTapGameView::removePopup() {
    for (const Ptr<Node>& piece : std::exchange(m_popup, {})) piece->removeFromParent();
}

TapSprite* ConvertBeltsTapGameView::showWelcome(const Then& onDrop) {
    drop(addEntry("welcomeBackground", 100), 1, onDrop);
    drop(addEntry("welcomeText", 100), 1, onDrop);
    // Asks first whether the entry exists, since addEntry() would report a missing file.
    TapSprite* button = entry("okButton").exists ? addEntry("okButton", 100) : nullptr;
    drop(button, 1, onDrop);
    return button;
}

// It rides to the middle, where the belts wait with it.
TapSprite* ConvertBeltsTapGameView::showTutorial(const std::string& image) {
    removePopup();
    TapSprite* object = addSprite(image, {}, 2);
    if (!object) return nullptr;
    object->setName("tutorialObject");
    m_popup.emplace_back(object);
    const float lane = turned(entry("convertBelt").position + entry("tapItemsOffset").position).y;
    object->setPosition(turned(Point{-turned(object->contentSize()).x / 2, lane}));
    // Nothing here resumes the belts, not even removePopup(), so the caller has to do it.
    play(object, MoveTo::create(3, turned(Point{windowLength() / 2, lane})), call([this] { pauseBelts(); }));

    const auto addHint = [&](const char* name) {
        // As children of the object the hints ride with it and leave with it.
        return addSprite(entry(name).resource, entry(name).position, 1, object);
    };
    if (Node* text = addHint("tapToWrapText"))
        playForever(text, ScaleTo::create(1, 1.3f), ScaleTo::create(1, 1));
    if (Node* hand = addHint("tapToWrapPointingImage")) {
        const Point reach = percentageToLocation({10, 0});
        hand->setOpacity(0);
        // Two seconds of waiting and one of fading in make three, so the hand is fully visible
        // just as the object arrives.
        play(hand, delay(2), FadeIn::create(1));
        playForever(hand, MoveBy::create(0.5, reach), MoveBy::create(0.25, -reach));
    }
    return object;
}

TapSprite* ConvertBeltsTapGameView::showLevel(const Then& onDrop, Then faded) {
    removePopup();
    TapSprite* picture = addEntry("levelStarts", 100);
    if (!picture) return nullptr;
    drop(picture, 0, onDrop);
    drop(addLabel("numberOfItemsLabelPosition", std::to_string(m_configuration->starCounts[0]), 101,
                  "levelStarts"),
         0, onDrop);
    drop(addLabel("timeLabelPosition", std::to_string(m_configuration->timer), 101, "levelStarts"), 0,
         onDrop);
    // The labels are not children of the picture, so each piece fades by itself. All are gone from
    // sight after 2.5 seconds, when faded is called, but stay in m_popup until removePopup().
    for (const Ptr<Node>& piece : m_popup) play(piece.get(), delay(2), FadeOut::create(0.5));
    play(picture, delay(2.5), call(std::move(faded)));
    return picture;
}

}  // namespace beltTapping
