/*
 * Plays puzzles in which pieces are dragged from a deck to their places on the page. Tests open
 * the deck with openDeck, or wait for the variable "PuzzleIsOpen" themselves, and then name pieces
 * by their index in the deck and places by the id of the page's object. The outcome is read from
 * the tint and opacity of those objects, from letters in the deck and from sounds and
 * notifications. Several tests open a deck twice, to show that closing it gives the page back as
 * it was.
 */
#include <map>

#include "CMService.h"
#include "Label.h"
#include "PlayedGame.h"
#include "PuzzlePieces.h"

namespace {

struct Puzzles : PlayedGame {
    static constexpr const char *button = "puzzleButtonLayer", *deck = "puzzleDeckItemsLayer";

    static std::string puzzle(const std::string& type, int x, const std::string& ids,
                              const std::string& attributes = "") {
        return "<qzObject qzType='" + type +
               "' qzImage='red.png' qzGameStartButton='red.png' qzMenuBackgroundImage='red.png' " +
               "qzObjectsIdList='" + ids + "' " + attributes + ">" + at(x, 90) + "</qzObject>";
    }
    static std::string on(const std::string& notification, const std::string& action) {
        // The action is pasted between the quotes of qzType, so a caller may close the quote and
        // go on with attributes or even further actions: "color' qzRedPercentage='100" becomes
        // qzType='color' qzRedPercentage='100'.
        return "<qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + notification +
               "'><qzAction qzType='" + action + "'/></qzActionsGroup>";
    }
    void openWith(const std::string& puzzles, const std::string& layers = starsLayer) {
        // Thing 1 is drawn at half its size, and thing 2 is anchored at its edge and turned, so
        // its position isn't its middle.
        openGame(thing("1", 50, 30, "", "qzScale='0.5'") +
                     thing("2", 80, 30, "", "qzAnchorPositionX='0' qzRotate='90'") + puzzles,
                 layers);
    }
    // The deck's layer holds other objects too, so pieces are told by their type and keep the
    // order of the layer. The pointers belong to the layer, which is why tests ask anew instead of
    // keeping them.
    std::vector<QzObject*> pieces() const {
        std::vector<QzObject*> found;
        for (const auto& object : layer(deck)->m_childObjects)
            if (dynamic_cast<QzObjectStructPuzzle*>(object.get())) found.push_back(object.get());
        return found;
    }
    void awaitState(const char* state) {
        ASSERT_TRUE(waitUntil([&] { return var("PuzzleIsOpen") == state; }));
    }
    void openDeck() {
        tapOn(button);
        awaitState("1");
        frames(5);
    }
    // The offset is added to the place in points, to drop a piece near it instead of right on it.
    void put(size_t piece, const std::string& id, stage::Point beside = {}) {
        drag(middle(*pieces().at(piece)), place(id) + beside);
    }
    std::string spelled() const {  // from left to right
        // The map sorts the letters by their x, whatever order the labels were added in. Hidden
        // and fully transparent labels are left out, and the space after each letter shows where
        // one label ends.
        std::map<float, std::string> letters;
        for (const auto& child : layer(deck)->getEngineNode()->children())
            if (auto* label = dynamic_cast<stage::Label*>(child.get());
                label && label->shown() && label->opacity())
                letters[label->position().x] = label->text() + " ";
        std::string line;
        for (const auto& [x, letter] : letters) line += letter;
        return line;
    }
    // A place that waits for its piece is tinted black, so an object that is black on the page
    // counts as dark as well.
    static bool isDark(const std::string& id) { return node(id)->color() == stage::Color3{0, 0, 0}; }
    void expectHappyEnd() {
        ASSERT_TRUE(waitFor("2767"));
        // The words and the music are checked after the stars dialog is gone.
        EXPECT_TRUE(waitUntil([&] { return !isLoaded("starsDialog"); }));
        EXPECT_TRUE(isLoaded("readAlongLayer") && musicPlays());
        EXPECT_EQ(posted("2043"), 1);
        EXPECT_TRUE(leavesNothingBehind());
        EXPECT_EQ(errors(), "");
    }
};

TEST_F(Puzzles, piecesArePutOnTheirShadows) {
    openPlayground("placing");
    openDeck();
    // Remembered because a piece dropped on the wrong shadow has to fly back to within a point of
    // it.
    const stage::Point home = middle(*pieces()[0]);
    put(0, "placing_frog");
    seconds(0.6);
    EXPECT_LT(middle(*pieces()[0]).distance(home), 1);
    EXPECT_EQ(played("oops"), 1);
    tap("placing_duck");
    EXPECT_EQ(played("things/duck"), 0) << "the page rests";

    put(0, "placing_butterfly");
    EXPECT_TRUE(!isDark("placing_butterfly") && isDark("placing_frog") && isDark("placing_apple"));
    // Piece 3 belongs to the apple. Dropped 25 points beside the mushroom it must still count for
    // the apple.
    put(3, "placing_mushroom", {25, -5});  // its middle lies towards the apple
    EXPECT_FALSE(isDark("placing_apple"));
    put(1, "placing_frog");
    put(2, "placing_duck");
    frames(3);
    // The wrong drop on the frog played "oops" but cost no star.
    EXPECT_EQ(stars(), 5);
    expectHappyEnd();
}

TEST_F(Puzzles, wordsAreSpelled) {
    openPlayground("words");
    openDeck();
    put(0, "words_frog");
    seconds(4.3);
    EXPECT_EQ(spelled(), "F R O G ");
    // The piece has moved to the middle of the page, 1024 / 2.
    EXPECT_NEAR(middle(*pieces()[0]).x, 512, 1);
    // The word card of the frog is still up, so this drop has to be ignored. The owl is put again
    // further down, after "2049" was posted.
    put(1, "words_owl");
    EXPECT_TRUE(isDark("words_owl")) << "the deck waits for the card";
    ASSERT_TRUE(waitFor("2049"));
    for (const char* letter : {"letter_f", "letter_r", "letter_o", "letter_g"}) EXPECT_EQ(played(letter), 1);
    EXPECT_EQ(played("things/frog"), 2);

    for (const auto& [piece, id] : {std::pair(1, "words_owl"), {2, "words_sun"}}) {
        seconds(1);
        put(size_t(piece), id);
        seconds(2);
        // The last object of the deck's layer is tapped to end the spelling early. This is why the
        // W of the owl is not heard, as checked after the loop.
        tap(middle(*layer(deck)->m_childObjects.back()));  // cuts it short
    }
    EXPECT_EQ(played("letter_w"), 0);
    expectHappyEnd();
}

// The sound has a variable bit rate: its first frame is larger than the others, and only tells their number.
TEST_F(Puzzles, wordsAreSpelledAfterTheyWereSpoken) {
    const auto frame = [](std::string head, size_t size) {
        // Resizing fills the rest of the frame with zero bytes.
        head.resize(size);
        return head;
    };
    // The length of 8 is given because the literal contains zero bytes and would otherwise end at
    // the first. Its last byte, 0x72, is 114 and has to match the number of frames added by the
    // loop below.
    std::string word = frame(
        "\xFF\xFB\xE0\xC0" + std::string(17, '\0') + "Xing" + std::string("\0\0\0\1\0\0\0\x72", 8), 1044);
    // The file has 1044 + 114 * 104 = 12900 bytes. Reckoned by the size of the first frame that
    // would be about 12 frames instead of 115, and the letters would start while the word is still
    // spoken.
    for (int i = 0; i < 114; ++i) word += frame("\xFF\xFB\x10\xC0", 104);
    folders.write("content/word.mp3", word);
    folders.writeSound("content/platform/games/puzzle/letters/letter_a.mp3");
    openWith(
        "<qzObject qzType='vocabularyPuzzle' qzImage='red.png' qzGameStartButton='red.png' "
        "qzMenuBackgroundImage='red.png' qzVocabularyType='vocabularyLetters' qzObjectsIdList='1' "
        "qzVocabularyNamesList='A' qzPuzzleNamesSoundList='word.mp3'>" +
        at(10, 90) + "</qzObject>");
    openDeck();
    put(0, "1");
    seconds(1.6);
    // After 1.6 seconds the letter is seen but not yet heard. Its sound is still missing at 4.1
    // seconds and has been played once at 5.6.
    EXPECT_EQ(spelled(), "A ") << "in the font of its layer";
    seconds(2.5);
    EXPECT_EQ(played("letter_a"), 0);
    seconds(1.5);
    EXPECT_EQ(played("letter_a"), 1);
}

TEST_F(Puzzles, wordsAreSpelledInTheirOwnScript) {
    const std::string letters = "content/platform/games/puzzle/letters/letter_";
    // The first letter has a sound without its vowel marks, the second one with them, and the
    // others are in lower case. Ł has none.
    for (const char* letter : {"ש", "לָ", "ü", "i"}) folders.writeSound(letters + letter + ".mp3");
    openWith(
        "<qzObject qzType='vocabularyPuzzle' qzImage='red.png' qzGameStartButton='red.png' "
        "qzMenuBackgroundImage='red.png' qzVocabularyType='vocabularyLetters' qzFontSize='40' "
        "qzObjectsIdList='1-2'>" +
        list("qzVocabularyNamesList", {"שָׁלָ", "ÜİŁ\u200F"}) + at(10, 90) + "</qzObject>");
    openDeck();
    put(0, "1");
    seconds(2);
    // The word runs from right to left, so read from the left its last letter comes first.
    EXPECT_EQ(spelled(), "לָ שָׁ ");
    // Gives the first card time to go, as a piece dropped while it is up doesn't count.
    seconds(10);
    put(1, "2");
    seconds(3);
    // The direction mark at the end of the word must not become a letter of its own.
    EXPECT_EQ(spelled(), "Ü İ Ł ");
    for (const char* letter : {"letter_ש", "letter_לָ", "letter_ü", "letter_i"})
        EXPECT_EQ(played(letter), 1) << letter;
}

TEST_F(Puzzles, whatVanishedIsPutBackFromMemory) {
    openPlayground("remembering");
    openDeck();
    seconds(0.2);
    size_t piece = 0;
    for (const char* id : {"remembering_star", "remembering_flower", "remembering_fish"}) {
        EXPECT_EQ(node(id)->opacity(), 0);
        // The place is invisible, so a drop 60 points off in both directions is still accepted.
        put(piece++, id, {60, 60});
        EXPECT_EQ(node(id)->opacity(), 255);
    }
    seconds(0.3);
    EXPECT_EQ(node("remembering_fish")->opacity(), 255) << "as the deck closes";
    expectHappyEnd();
}

TEST_F(Puzzles, aDeckThatDoesntHoverPushesThePageAside) {
    openWith(puzzle("placementPuzzle", 90, "1-2", "qzMenuHovering='NO' qzMenuWidth='25'"));
    const stage::Node& things = *layer("things")->getEngineNode();
    // An open deck adds three action groups to the object. They have to go when it closes, or the
    // second visit would find six more.
    const size_t groups = object("1")->m_actionGroups.size();
    for (int visit = 0; visit < 2; ++visit) {
        openDeck();
        // The page is squeezed, not just shifted: its left edge moves to 204.8 while its right
        // edge stays at 1024.
        EXPECT_NEAR(things.toWorld({0, 0}).x, 0.2 * 1024, 1);
        EXPECT_NEAR(things.toWorld({1024, 0}).x, 1024, 1);
        EXPECT_EQ(object("1")->m_actionGroups.size(), groups + 3);
        ASSERT_EQ(pieces().size(), 2u);
        put(1, "2");
        EXPECT_TRUE(isDark("1") && !isDark("2"));

        // A second tap on the button closes the deck with thing 1 still unplaced, and its colour
        // has to come back all the same.
        tapOn(button);
        awaitState("0");
        frames(5);
        EXPECT_NEAR(things.toWorld({0, 0}).x, 0, 1);
        EXPECT_NEAR(things.toWorld({1024, 0}).x, 1024, 1);
        EXPECT_TRUE(!isDark("1") && isLoaded("readAlongLayer") && WUX::CMService::isMultipleTouchEnabled());
    }
    // This time the page is left with the deck open, and nothing of it may be found on the return.
    openDeck();
    EXPECT_TRUE(leavesNothingBehind());
    turnTo("page");
    EXPECT_TRUE(!isLoaded(deck) && musicPlays());
    EXPECT_EQ(object("1")->m_actionGroups.size(), groups);
    EXPECT_EQ(errors(), "");
}

TEST_F(Puzzles, objectsAndTheirPiecesHaveTheLookOfThePage) {
    // The leaf is a part of 40 x 40 cut from a sheet of 100 x 100, so the width of its piece tells
    // whether the part or the whole sheet was taken.
    folders.write("content/sheet.plist",
                  "<plist><dict><key>textureFileName</key><string>red.png</string><key>frames</key>"
                  "<dict><key>leaf</key><string>0,0,40,40</string></dict></dict></plist>");
    const std::string shadow = "qzRedPercentage='0'";
    // The lamp is turned red at once, and its second group is still in a delay of 99 seconds when
    // the deck opens. The dawn is at the start of an equally long tint from black to red.
    openGame(
        thing("red-hat", 40, 30, "", "qzGreenPercentage='60' qzOpacity='120'") +
            thing("lamp", 60, 30,
                  on("light", "color' qzRedPercentage='100") +
                      on("light",
                         "delay' qzActionDuration='99'/><qzAction qzType='tintBy' qzGreenPercentage='99' "
                         "qzBluePercentage='99"),
                  "qzBluePercentage='20'") +
            "<qzObject qzType='regularSprite' qzId='leaf'><qzImage spriteSheet='sheet.plist'>leaf</qzImage>" +
            at(80, 30) + "</qzObject>" +
            thing("dawn", 20, 60, on("light", "tintTo' qzActionDuration='99' qzRedPercentage='100"), shadow) +
            thing("frog", 40, 60, "", shadow) + thing("bowl", 40, 60, "", shadow + " qzOpacity='120'") +
            "<qzObject qzType='regularSprite' qzId='touch-area' qzImage=''>" + at(40, 60) + "</qzObject>" +
            puzzle("placementPuzzle", 90, "red-hat,no-hat,lamp,leaf,dawn,frog",
                   "qzGroupOfObjectsIdList='frog,bowl,touch-area'"),
        "");
    post("light");
    frames(3);
    const auto expectLook = [](const stage::Node& hat, const stage::Node& lamp) {
        EXPECT_EQ(hat.color(), (stage::Color3{0, 153, 0}));
        EXPECT_EQ(hat.opacity(), 120);
        EXPECT_EQ(lamp.color(), (stage::Color3{255, 0, 0}));
    };
    for (int visit = 0; visit < 2; ++visit) {
        openDeck();
        // The five ids that exist give a piece each, with "no-hat" skipped, and the group of frog
        // and bowl gives the sixth. A hyphen within "red-hat" makes no range, unlike the one in
        // "1-2".
        ASSERT_EQ(pieces().size(), 6u);
        EXPECT_TRUE(isDark("red-hat") && isDark("lamp"));
        // The piece shows the colour the tint is heading for, not the nearly black one it has now.
        EXPECT_EQ(pieces()[3]->getEngineNode()->color(), (stage::Color3{255, 0, 0}));
        // In a group the first object carries the others as its children, and both keep their own
        // opacity.
        const stage::Node &frog = *pieces()[5]->getEngineNode(), &bowl = *frog.children()[0];
        for (const stage::Node* part : {&frog, &bowl}) EXPECT_EQ(part->color(), stage::Color3{});
        EXPECT_TRUE(frog.opacity() == 255 && bowl.opacity() == 120);
        EXPECT_NEAR(pieces()[2]->getEngineNode()->contentSize().width, 40, 0.1);
        expectLook(*pieces()[0]->getEngineNode(), *pieces()[1]->getEngineNode());
        put(0, "red-hat");
        frames(3);
        // 60 percent of 255 is 153. The hat gets its own colour back as soon as it is placed.
        EXPECT_EQ(node("red-hat")->color(), (stage::Color3{0, 153, 0}));
        tapOn(button);
        awaitState("0");
        frames(5);
        expectLook(*node("red-hat"), *node("lamp"));
        // These are black on the page itself, so closing the deck must not turn them white.
        for (const char* id : {"frog", "bowl"}) EXPECT_EQ(node(id)->color(), stage::Color3{}) << id;
    }
}

TEST_F(Puzzles, onlyTheButtonOfTheOpenOneAnswers) {
    openWith(puzzle("placementPuzzle", 10, "1") + puzzle("vocabularyPuzzle", 45, "2"), "");
    // Both puzzles have a button layer of the same name. The search finds the first, and the index
    // counts on from there, which relies on the two lying next to each other.
    const auto buttonX = [&](size_t fromLast) {
        const Layers& layers = book().getCurrentScene()->m_layers;
        auto named =
            std::find_if(layers.begin(), layers.end(), [](auto& l) { return l->name.getString() == button; });
        return named[ptrdiff_t(fromLast)]->m_childObjects[0]->getEngineNode()->position().x;
    };
    // Tapped by its coordinates, because looking the button up by the name of its layer couldn't
    // tell the two apart.
    tap(stage::Point{0.45f * 1024, 0.9f * 768});
    awaitState("1");
    tap(stage::Point{0.1f * 1024, 0.9f * 768});
    EXPECT_EQ(var("PuzzleIsOpen"), "1");
    frames(5);
    put(0, "2");
    ASSERT_TRUE(waitFor("2043", 1));
    seconds(1.2);
    EXPECT_NEAR(buttonX(0), 0.1 * 1024, 1);
    EXPECT_NEAR(buttonX(1), 0.45 * 1024, 1);
    EXPECT_TRUE(isLoaded("readAlongLayer") && musicPlays()) << "the page has no stars dialog";
}

// The page's own star doesn't tell that it is done.
TEST_F(Puzzles, andOtherGamesOpenAgainWhereTheBookDrawsTheStars) {
    openWith(
        "<qzObject qzType='countingGame' qzImage='red.png' qzGameStartButton='red.png' "
        "qzGameBackgroundImage='red.png' qzGroupOfObjectsIdList='2'>" +
            at(10, 90) + "</qzObject>" + puzzle("placementPuzzle", 90, "1"),
        "<qzLayer qzName='starsDialog' qzLoadAtInit='NO'>" + thing("star", 50, 90) + "</qzLayer>");
    for (int visit = 0; visit < 2; ++visit) {
        // Both games end with "2767", so the counts start anew before each, or the end of one
        // would pass for that of the other.
        forget();
        tapOn("countingGameStartButton");
        ASSERT_TRUE(waitFor("2516", 5));
        seconds(0.6);
        tapOn("countingGameGameBoard", 4);
        ASSERT_TRUE(waitFor("2767", 5));
        seconds(1);
        EXPECT_TRUE(isLoaded("readAlongLayer") && musicPlays());

        forget();
        openDeck();
        put(0, "1");
        ASSERT_TRUE(waitFor("2767", 5));
        seconds(2);
        EXPECT_TRUE(isLoaded("readAlongLayer") && musicPlays());
    }
}

TEST_F(Puzzles, aDeckThatLeavesTheWordsKeepsTheOtherGamesClosed) {
    // The deck keeps the words loaded while it is open, so their presence is no sign that the
    // jigsaw may start.
    openWith(
        "<qzObject qzType='jigsawPuzzle' qzOpenInNewScene='NO' qzImage='red.png' "
        "qzGameStartButton='red.png' qzGameBackgroundImageList='red.png' qzGroupOfObjectsIdList='2'>" +
            at(50, 90) + "</qzObject>" + puzzle("placementPuzzle", 90, "1", "qzHideReadAlong='NO'"),
        "");
    const stage::Point deckButton{0.9f * 1024, 0.9f * 768}, jigsawButton{0.5f * 1024, 0.9f * 768};
    tap(deckButton);
    awaitState("1");
    EXPECT_TRUE(isLoaded("readAlongLayer"));
    tap(jigsawButton);
    seconds(3);
    EXPECT_FALSE(isLoaded("jigsawPuzzleBoardLayer"));
    put(0, "1");
    awaitState("0");
    seconds(1.5);
    tap(jigsawButton);
    // The same tap and the same wait as before now bring up the board, which shows that 3 seconds
    // were long enough for the check that found none.
    seconds(3);
    EXPECT_TRUE(isLoaded("jigsawPuzzleBoardLayer"));
}

TEST_F(Puzzles, contentMayShowWhatIsToBeMemorized) {
    openWith(puzzle("memorizeAndPlace", 90, "1",
                    "qzMarkItemsOrSendNotification='NO' qzHighlightNotification='4000'"));
    // openDeck isn't used here, as the moment before the deck is open matters: "4000" is still
    // missing after 1.8 seconds and posted by the time the state is "1".
    tapOn(button);
    seconds(1.8);
    EXPECT_EQ(posted("4000"), 0);
    awaitState("1");
    EXPECT_EQ(posted("4000"), 1);
    // With the notification sent instead, the object isn't hidden.
    EXPECT_EQ(node("1")->opacity(), 255);
}

TEST_F(Puzzles, anUnknownIdLeavesAnEmptyDeckThatCloses) {
    // The deck opens by itself without a tap. It gets no piece at all, though thing 1 exists, and
    // can still be closed by its button.
    openWith(puzzle("placementPuzzle", 90, "1,7", "qzMenuIsOpenOnStart='YES'"));
    awaitState("1");
    EXPECT_TRUE(pieces().empty());
    EXPECT_THAT(errors(), testing::HasSubstr("Can't find object with qzId 1,7"));
    tapOn(button);
    awaitState("0");
}

}  // namespace
