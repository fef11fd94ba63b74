/*
 * Plays the presentation of a vocabulary piece: picture, word, card and close button each get
 * their own timed sequence, and the durations are matched so that they meet without signalling
 * each other. A Presentation lives only while getVocabularyAction runs; it starts the sequences of
 * the other nodes and hands the piece's own action back to the caller. For each node it also
 * stores a shorter ending in the page's Presented state. close() takes those endings and runs them
 * in place of what is still playing. Two notifications, sent when the card comes and when it is
 * gone, switch the layer that blocks touches.
 */
#include "Vocabulary.h"

#include "Actions.h"
#include "CGamesHelper.h"
#include "CMService.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "Label.h"
#include "PostNotification.h"
#include "PuzzleActions.h"
#include "PuzzleGame.h"
#include "Rounding.h"
#include "Sprite.h"
#include "Units.h"
#include "Utf8.h"
#include "WritingSystems.h"

namespace Vocabulary {

namespace {
using namespace stage;

// They enable and disable the touch blocker of the deck. Each path that posts the first has to
// lead to the second, or the page stays blocked.
constexpr const char *cardComes = "2048", *cardIsGone = "2049";
constexpr float fading = 1.5f, closing = 0.75f;  // seconds
constexpr Point outOfSight{-500, -500};
enum Depth { cardZ = 97, pieceZ, wordZ, topZ };

// What the nodes of the last presentation play when it is cut short.
struct Presented : WUX::FeatureState {
    // The nodes are weak because labels and card remove themselves when they are done; the actions
    // are kept here as they have not been run yet.
    std::vector<std::pair<Weak<Node>, Ptr<Action>>> m_nodesAndActions;
};

Action* wait(float seconds) { return Delay::create(seconds); }
Action* shrink() { return ScaleTo::create(closing, 0); }
Action* say(const std::string& file) {
    // The name is captured by value, since the call runs long after the Presentation is gone.
    return Call::create([file] { PuzzleGame::instance().play(file); });
}

// That of a letter with its marks, or else of the letter alone. Those without a sound in the book are silent.
std::string soundOfLetter(const std::string& letter) {
    // Keeps the first code point only: an "e" followed by a combining accent becomes a plain "e".
    const auto alone = [](const std::string& marked) { return toUtf8(fromUtf8(marked).substr(0, 1)); };
    const std::string small = smallLetters(letter);  // may gain a mark: that of "İ" is "i" with a dot
    // For "E" with a combining accent the order is: small with accent, as written, small without,
    // capital without. The first file found wins.
    for (const std::string& name : {small, letter, alone(small), alone(letter)}) {
        const std::string file =
            WUX::CMService::lookForFile("platform/games/puzzle/letters/letter_" + name + ".mp3");
        if (!file.empty()) return file;
    }
    return "";
}

// Points are those of the deck's layer, which has moved into the window.
class Presentation {
public:
    // The piece must already have a node with a parent, as both are dereferenced here. The lists
    // are built from members initialised before them, so the order of the declarations below
    // matters.
    Presentation(const QzObjectStructVocabulary& puzzle, const QzObjectStructPuzzle& piece, size_t index)
        : m_puzzle(puzzle),
          m_piece(piece),
          m_layer(*piece.getEngineNode()->parent()),
          m_word(puzzle.vocabularyNamesList.getStringSafely(index)),
          m_sound(puzzle.puzzleNamesSoundList.getStringSafely(index)),
          m_spells(puzzle.vocabularyMode == valueOf(CVocabularyTypeEnumData, "vocabularyLetters")),
          m_spelled(m_spells ? lettersOf(m_word) : std::vector<std::string>()),
          m_spoken(m_sound.empty() ? 0 : MiscCallBacks::lengthOf(m_sound) + 0.5f),
          m_spelling(float(m_spelled.size())) {
        const float aside = puzzle.menuWidth.getFloat();
        const bool isLeft = puzzle.menuPosition.getEnum() == valueOf(CPositionEnumData, "left");
        // With a menuWidth of 20 the middle is at 30 percent for a left menu and at 70 otherwise.
        m_middle = percentageToLocation({isLeft ? 50 - aside : 50 + aside, 60});
        // The picture may fill 60 percent of the width and 35 of the height, but grows to twice
        // its size at most.
        m_scale = std::min(2.f, CGamesHelper::scaleToFitInto({xPercentageToPoint(60), yPercentageToPoint(35)},
                                                             {piece.pieceWidth, piece.pieceHeight}));
        // Drops the endings of the presentation before, so that close() acts on this one only.
        m_presented.m_nodesAndActions.clear();
    }

    // The card takes its size from the word, so without a word label there is neither card nor
    // close button, but the piece still plays. The returned action has not been started: the
    // caller runs it on the piece.
    Action* start(const QzObject* closeButton) {
        if (m_spells) spell();
        if (Label* word = addLabel(m_word, wordZ)) {
            showWord(*word);
            showCard(*word, closeButton ? closeButton->getEngineNode() : nullptr);
        }
        return showPiece();
    }

private:
    void onClose(Node& node, Action* action) { m_presented.m_nodesAndActions.emplace_back(&node, action); }

    // For the nodes that exist only for this.
    void play(Node& node, Action* whole, Action* cutShort) {
        // Both sequences begin with or wait for a fade in, so the node must not be seen before.
        node.setOpacity(0);
        node.run(Sequence::create(whole, RemoveSelf::create()));
        onClose(node, Sequence::create(cutShort, RemoveSelf::create()));
    }

    Color3 letterColor() const { return Qz2Engine::color3B(CCreativeStructHelper::getColor(m_puzzle)); }
    Color3 getObjectColorHighlight() const {
        return Qz2Engine::color3B({float(m_puzzle.redHighlight.getInt()),
                                   float(m_puzzle.greenHighlight.getInt()),
                                   float(m_puzzle.blueHighlight.getInt())});
    }

    // Right below the picture
    Label* addLabel(const std::string& text, int z) {
        // A font or size left at its default in the puzzle is taken from the layer.
        const QzLayer* layer = m_puzzle.m_pLayer.get();
        const auto& type = layer && m_puzzle.fontType.atDefault() ? layer->fontType : m_puzzle.fontType;
        const auto& size = layer && m_puzzle.fontSize.atDefault() ? layer->fontSize : m_puzzle.fontSize;
        Label* label = Label::create(text, type.getStringValue(), Qz2Engine::scaleX(size.getFloat()));
        if (!label) return nullptr;
        label->setColor(letterColor());
        // The label's top touches the picture's lower edge. With the middle at 300, a picture 200
        // high and a label of 40, the centre is 300 - 240 / 2 = 180, and the top 200.
        label->setPosition(m_middle.x,
                           m_middle.y - (m_piece.pieceHeight * m_scale + label->contentSize().height) / 2);
        m_layer.addChild(label, z);
        return label;
    }

    // One letter jumps each second.
    void spell() {
        std::vector<Label*> letters;
        float width = 0;
        for (const std::string& letter : m_spelled) {
            Label* label = addLabel(letter, topZ);
            if (!label) continue;
            const auto before = float(letters.size());
            // Each letter lasts equally long. In a word of three the second waits one second
            // before its jump and 3 - 1 - 1 = 1 after it, so all vanish together, just when the
            // whole word appears.
            play(*label,
                 Sequence::create(FadeIn::create(fading), wait(m_spoken + before),
                                  TintTo::create(0, getObjectColorHighlight()), say(soundOfLetter(letter)),
                                  JumpBy::create(1, {}, yPercentageToPoint(3)),
                                  TintTo::create(0, letterColor()), wait(m_spelling - 1 - before)),
                 Together::create(shrink(), Ease::create(RotateBy::create(closing, 360), Ease::in, 2)));
            letters.push_back(label);
            width += label->contentSize().width;
        }
        // Reversed for the layout only; the jumps were timed above in the order of spelling.
        if (beginsLeftward(toUtf16(fromUtf8(m_word)))) std::reverse(letters.begin(), letters.end());
        // Widths of 20 and 30 start 25 left of the middle and give centres at -15 and +10 from it.
        float left = m_middle.x - width / 2;
        for (Label* label : letters) {
            label->setPositionX(left + label->contentSize().width / 2);
            left += label->contentSize().width;
        }
    }

    void showWord(Label& word) {
        // The word grows for the first half of its sound and shrinks back in the second. In
        // spelling mode this goes with the second time it is said.
        Action *swell = ScaleTo::create(m_spoken / 2, 1.2f), *settle = ScaleTo::create(m_spoken / 2, 1);
        play(word,
             m_spells
                 ? Sequence::create(wait(fading + m_spoken + m_spelling), FadeIn::create(0),
                                    Ease::create(swell, Ease::in, 0.5), Ease::create(settle, Ease::out, 0.5),
                                    wait(1), FadeOut::create(0.75))
                 : Sequence::create(FadeIn::create(fading), swell, settle, wait(0.5f), FadeOut::create(1)),
             shrink());
    }

    void showCard(const Label& word, Node* closeButton) {
        Sprite* card = Sprite::create(m_puzzle.backgroundImage.getStringSafely(0));
        // Without a card image nothing is posted, so touches are not blocked, and the close button
        // stays where it is.
        if (!card) return;

        const float bottom = word.boundingBox().minY(), top = m_middle.y + m_piece.pieceHeight * m_scale / 2;
        // The wider of word and picture decides. The margin is 10 percent of the width and 5 of
        // the height in total, half of it on either side.
        const Point size =
            percentageToLocation({10, 5}) +
            Point{std::max(word.contentSize().width, m_piece.pieceWidth * m_scale), top - bottom};
        card->setPosition(m_middle.x, (bottom + top) / 2);
        card->setScale(size.x / card->contentSize().width, size.y / card->contentSize().height);
        m_layer.addChild(card, cardZ);
        // With a word of 2 seconds and three letters, the hold is 4 + 3 + 1 = 8, so the card
        // starts to fade at 9.5 seconds, together with the word. A new sequence is made for each
        // call because card and button cannot share one.
        const auto comeAndGo = [hold = m_spells ? 2 * m_spoken + m_spelling + 1 : 2.5f] {
            return Sequence::create(FadeIn::create(fading), wait(hold), FadeOut::create(fading));
        };
        // The ending for a cut does not post cardIsGone; close() does that itself.
        play(*card, Sequence::create(comeAndGo(), Call::create([] { postNotification(cardIsGone); })),
             FadeOut::create(closing));
        postNotification(cardComes);

        if (!closeButton) return;
        // Unlike the labels, this node is used again for the next piece: old actions are cleared
        // first, and at the end it is moved out of sight, not removed.
        closeButton->stopAllActions();
        closeButton->setZOrder(topZ);
        closeButton->setOpacity(0);
        // The upper right corner of the card.
        closeButton->setPosition(card->position() + size / 2);
        closeButton->run(Sequence::create(comeAndGo(), Place::create(outOfSight)));
        onClose(*closeButton, Sequence::create(FadeOut::create(closing), Place::create(outOfSight)));
    }

    Action* showPiece() {
        Node& node = *m_piece.getEngineNode();
        node.setVisible(true);
        node.setZOrder(pieceZ);
        onClose(node, Sequence::create(Ease::create(shrink(), Ease::backIn), getReturnToMenuAction(m_piece)));

        // Scale and position are read now, before the piece grows and moves, so these are the
        // values of its place on the page.
        Action* leave = Ease::create(shrink(), Ease::backIn);
        if (m_puzzle.vocabularyBackToPlace.getBool())
            leave = Together::create(ScaleTo::create(1.5, node.scaleX(), node.scaleY()),
                                     Ease::create(MoveTo::create(1.5, node.position()), Ease::inOut, 2));
        // Growing and waiting take 0.75 + 0.75 = 1.5 seconds, the same as the fade in of the word,
        // so the sound starts when the word is fully visible. The second saying begins as the last
        // letter's second ends. Changing one duration means adjusting the matching ones in spell,
        // showWord and showCard.
        return Sequence::create(
            Together::create(
                ScaleTo::create(0.75, Qz2Engine::scaleX(m_scale),
                                Qz2Engine::scaleY(m_scale) * roundingOfHeight(m_piece)),
                Ease::create(MoveTo::create(0.75, m_middle - m_piece.offsetAt(m_scale)), Ease::out, 0.5)),
            wait(0.75f), say(m_sound), wait(m_spoken + m_spelling),
            m_spells ? Sequence::create(say(m_sound), wait(m_spoken + 1)) : nullptr, leave,
            getReturnToMenuAction(m_piece));
    }

    const QzObjectStructVocabulary& m_puzzle;
    const QzObjectStructPuzzle& m_piece;
    Node& m_layer;
    // Shared with close() through the page, as this object is gone by then.
    Presented& m_presented = WUX::pageState<Presented>();
    const std::string m_word, m_sound;
    const bool m_spells;
    const std::vector<std::string> m_spelled;
    const float m_spoken, m_spelling;  // seconds that saying the word takes, and its letters
    Point m_middle;                    // of the picture
    float m_scale;
};
}  // namespace

std::unique_ptr<QzObject> createCloseButton(const QzObjectStructPlacementPuzzle& puzzle) {
    const auto* words = dynamic_cast<const QzObjectStructVocabulary*>(&puzzle);
    // Needs a vocabulary puzzle and a mode other than 0, which becomeLabel sets when the button of
    // the page is built.
    if (!words || !puzzle.vocabularyMode) return nullptr;
    auto button = std::make_unique<QzObject>();
    button->setGenerated(true);
    button->image.setStringList(words->closeButtonImage());
    button->basePosition.setPos({-50, -50});
    group(*button, "onTouchesBegan").then(action("puzzleCloseVocabulary"));
    return button;
}

void addTouchBlocker(QzLayer& deck) {
    QzObject& blocker = CGamesHelper::addHiddenLabel(deck, "VocabularyTouchBlocker");
    // Disabled at first, since it covers the window and would otherwise take the touches meant for
    // the deck.
    blocker.enabled.setBool(false);
    CGamesHelper::coverWindow(blocker);
    notificationGroup(blocker, cardComes).then(enable());
    notificationGroup(blocker, cardIsGone).then(disable());
}

Action* getVocabularyAction(const QzObjectStructVocabulary& puzzle, QzObjectStructPuzzle& piece, size_t index,
                            const QzObject* closeButton) {
    // The temporary ends with this statement, so no action built in it may capture the object
    // itself; they hold copies of the values they need.
    return Presentation(puzzle, piece, index).start(closeButton);
}

// The last piece would have told that the puzzle is solved.
void close() {
    // The list is emptied as it is taken, so a second call does not run the endings twice.
    const auto playing = std::exchange(WUX::pageState<Presented>().m_nodesAndActions, {});
    for (const auto& [node, action] : playing) {
        if (!node) continue;
        // Stopping comes first, or the long sequence would go on beside the ending.
        node->stopAllActions();
        node->run(action.get());
    }
    PuzzleGame& game = PuzzleGame::instance();
    // With pieces still to place, the blocker is lifted at once. After the last one, solved waits
    // 0.75 seconds, until the shrinking is over, and cardIsGone follows it.
    if (playing.empty() || !game.isComplete()) return postNotification(cardIsGone);
    game.scope.after(closing, [] {
        postNotification(PuzzleGame::solved);
        postNotification(cardIsGone);
    });
}

}  // namespace Vocabulary
