/*
 * Plays the jigsaw from its button through the dialog of pictures to the solved board, on a page
 * of its own or on the one it was started from. The fixture writes the pictures, builds the XML
 * and finds each piece's goal through the piece's own touch action, so pieces are dragged home
 * without fixed places. The await helpers must come before taps on the dialog or the board. Other
 * tests compare samples of the drawn board with the picture and check what each way of leaving
 * gives back.
 */
#include "CMService.h"
#include "Director.h"
#include "PlayedGame.h"
#include "PuzzleActionStructs.h"
#include "PuzzlePieces.h"
#include "TextureCache.h"

namespace {

struct Jigsaw : PlayedGame {
    static constexpr const char *button = "puzzleButtonLayer", *board = "jigsawPuzzleBoardLayer",
                                *deck = "jigsawPuzzleDeckLayer", *dialog = "jigsawPuzzleSelectionDialogLayer",
                                *thumbnails = "jigsawPuzzleSelectionDialogThumbnailsLayer",
                                *dialogButton = "jigsawPuzzleSelectionDialogCoseLayer";
    // These are indexes into the children of the board layer, so next is 3, previous 4 and choose
    // 5. Being unscoped, they convert to the index that tapOn takes.
    enum Button : size_t { close = 2, next, previous, choose };

    // Its pictures are a small square on "photo.png", whose colours tell where in it a pixel lies.
    std::string jigsaw(int x, size_t pictures, const std::string& attributes) {
        // Red holds the column and green the row. Both stay below 256, so a seen colour leads back
        // to one place in the photo.
        stage::Image photo(200, 150);
        for (int y = 0; y < 150; ++y)
            for (int column = 0; column < 200; ++column)
                photo.setPixel(column, y, {uint8_t(column), uint8_t(y), 200, 255});
        photo.save(folders.write("content/photo.png"));
        writePicture("clear.png", 10, 10, {0, 0, 0, 0});
        std::string xml = "<qzObject qzType='jigsawPuzzle' " + attributes;
        for (const char* key : {"Image", "GameStartButton", "GameBackgroundImage", "GameCloseButtonImage",
                                "MenuBackgroundImage", "ImagesSelectionDialogImage",
                                "ImagesSelectionCloseButtonImage", "ImagesSelectionLeftArrowImage",
                                "ImagesSelectionRightArrowImage", "ImagesSelectionButtonImage"})
            xml += std::string(" qz") + key + "='red.png'";
        // A size_t can't become a string, so the braces below call the vector constructor for a
        // count and a value: with pictures at 3, the list holds photo.png three times.
        return xml + " qzPuzzleFrameImage='clear.png'>" + at(x, 10) +
               "<qzGameCloseButtonPosition x='95' y='95'/>" +
               "<qzImagesSelectionCloseButtonPosition x='90' y='90'/>" +
               list("qzObjectsIdList", {pictures, "1"}) +
               list("qzGameBackgroundImageList", {pictures, "photo.png"}) + "</qzObject>";
    }
    void openWith(const std::string& jigsaws, const std::string& ofBook = "") {
        openGame("<qzObject qzType='regularSprite' qzId='1' qzImage='clear.png'/>" + jigsaws +
                     thing("next", 50, 50, "<qzActionsGroup><qzAction qzType='nextScene'/></qzActionsGroup>"),
                 "", ofBook);
    }

    void awaitDialog() {
        ASSERT_TRUE(waitUntil([&] { return isLoaded(dialog); }));
        seconds(2.2);
    }
    void awaitPlay() {
        // The variable may still be 1 from the picture before, so the 2 has to be seen first.
        ASSERT_TRUE(waitUntil([&] { return var("PuzzleIsOpen") == "2"; }));
        ASSERT_TRUE(waitUntil([&] { return var("PuzzleIsOpen") == "1"; }));
    }
    void awaitPage(const std::string& name) {
        ASSERT_TRUE(waitUntil([&] { return page() == name && !book().getInTransition(); }, 5)) << page();
        seconds(0.2);
    }
    // The cast leaves out whatever else lies in the deck layer. The pointers don't own the pieces
    // and last no longer than the pieces do.
    std::vector<QzObjectStructPuzzle*> pieces() const {
        std::vector<QzObjectStructPuzzle*> found;
        for (const auto& object : layer(deck)->m_childObjects)
            if (auto* piece = dynamic_cast<QzObjectStructPuzzle*>(object.get())) found.push_back(piece);
        return found;
    }
    static stage::Point goalOf(const QzObject& piece) {
        // The goal is the target of the first action in the piece's first group. A cast to a
        // reference throws std::bad_cast if that action is of another type.
        const auto& touch =
            dynamic_cast<QzActionStructPuzzleBase&>(*piece.m_actionGroups[0]->sequences[0]->actions[0]);
        return middle(*touch.targetObject.get());
    }
    // Always the uppermost piece: the others move up.
    void solve() {
        // The list is taken once, before the first drag. The pause after each drag gives the
        // remaining pieces time to move up.
        for (const QzObject* piece : pieces()) {
            drag(middle(*piece), goalOf(*piece), 0.1);
            seconds(0.6);
        }
    }
};

TEST_F(Jigsaw, picturesAreChosenAndSolved) {
    openPlayground("jigsaw");
    tapOn(button);
    awaitDialog();
    EXPECT_EQ(page(), "jigsaw_puzzle");
    tapOn(thumbnails, 7);
    awaitPlay();
    ASSERT_EQ(pieces().size(), 9u);
    const float top = middle(*pieces()[0]).y;
    tap(stage::Point{100, 25});  // the arrow
    seconds(0.6);
    // One tap on the arrow moves the deck by a quarter of the screen, 192 units. The tap at the
    // other end takes it back, as solve needs the first piece uppermost.
    EXPECT_NEAR(middle(*pieces()[0]).y, top + 768 / 4, 1);
    tap(stage::Point{100, 740});
    seconds(0.6);
    solve();
    EXPECT_EQ(posted("2043"), 1);

    awaitPlay();
    ASSERT_EQ(pieces().size(), 12u);
    solve();
    awaitDialog();  // after the last picture
    tapOn(thumbnails, 1);
    awaitPlay();
    ASSERT_EQ(pieces().size(), 4u);
    tapOn(board, close);
    awaitPage("playground/jigsaw");
    EXPECT_TRUE(musicPlays());
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

struct JigsawInWindow : Jigsaw, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Jigsaw, JigsawInWindow, testing::Values("768", "576"));

TEST_P(JigsawInWindow, thePiecesTogetherAreTheWholePicture) {
    std::string xml = jigsaw(90, 4, "qzShowSelectionDialogAtStartup='NO'");
    folders.write("content/sheet.plist",
                  "<plist><dict><key>textureFileName</key><string>photo.png</string><key>frames</key>"
                  "<dict><key>whole</key><string>0,0,200,150</string></dict></dict></plist>");
    // The last picture in the list, found from the end, now comes from the sheet. Its frame covers
    // the whole photo, so the same colours are expected.
    xml.replace(xml.rfind(">photo.png"), 10, " spriteSheet='sheet.plist'>whole");
    openWith(xml, std::string("<qzBaseResulotionHeight>") + GetParam() + "</qzBaseResulotionHeight>");
    tapOn(button);
    for (int number = 0; number < 4; ++number) {
        if (number) tapOn(board, next);
        // Forgetting after the tap makes the 2912 awaited next the one of the new picture.
        forget();
        ASSERT_TRUE(waitFor("2912"));
        const stage::Image seen = picture();
        int wrong = 0;  // the board: 640 x 480 from (284, 75)
        for (int y = 4; y < 476; y += 3)
            for (int x = 4; x < 636; x += 3) {
                // The board point 320, 240 should show photo pixel 100, 75, give or take 4 steps
                // of colour. The loops take 211 by 158 samples, about 33000, of which 2 percent
                // may differ.
                const stage::Color4 pixel = seen.pixel(284 + x, 75 + y);
                wrong += std::abs(pixel.r - x * 200 / 640) > 4 || std::abs(pixel.g - y * 150 / 480) > 4;
            }
        EXPECT_LT(wrong, 33000 / 50) << "all but the seams, in picture " << number;
        const auto proportions = [](const stage::Node& piece) {
            return piece.boundingBox().width / piece.boundingBox().height;
        };
        EXPECT_NEAR(proportions(*pieces().at(0)->getEngineNode()), proportions(*node("20000")), 0.01);
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(Jigsaw, eachGameHasItsOwnMusicAndPicturesHoweverTheLastOneWasLeft) {
    for (const char* music : {"content/first.wav", "content/second.wav"}) folders.writeSound(music);
    openWith(jigsaw(70, 3, "qzBackgroundMusicFile='first.wav'") +
             jigsaw(90, 2, "qzBackgroundMusicFile='second.wav'"));
    // The first game comes up again after the second, which would show music or pictures kept from
    // the other one.
    for (const auto& [x, music, pictures] :
         {std::tuple(70, "first", 3u), {90, "second", 2u}, {70, "first", 3u}}) {
        forget();
        tap(stage::Point{10.24f * float(x), 77});
        awaitDialog();
        EXPECT_EQ(layer(thumbnails)->m_childObjects.size(), pictures + 2);
        tapOn(thumbnails, 1);
        ASSERT_TRUE(waitFor("2912"));
        EXPECT_TRUE(musicPlays() &&
                    book().getScenes()->m_currentBackgroundMusic.find(music) != std::string::npos)
            << music;

        input("key back");
        awaitPage("page");
        EXPECT_TRUE(book().getScenes()->gamesStopBackgroundMusic.getBool());
        EXPECT_EQ(book().getScenes()->m_instructionsPlayCount, 0);
    }
    tap("next");
    awaitPage("blank");  // not the jigsaw's, which lies behind this one
    EXPECT_EQ(errors(), "");
}

TEST_F(Jigsaw, onItsOwnPageItGivesThePageBack) {
    openWith(jigsaw(90, 2, "qzOpenInNewScene='NO'"));
    const auto isBack = [&] {
        return !isLoaded(board) && !isLoaded(deck) && !isLoaded(dialog) && isLoaded("readAlongLayer") &&
               musicPlays() && WUX::CMService::isMultipleTouchEnabled();
    };
    tapOn(button);
    awaitDialog();
    EXPECT_FALSE(isLoaded("readAlongLayer") || musicPlays());
    tapOn(dialogButton);
    EXPECT_TRUE(waitUntil(isBack, 2)) << "closing the dialog before a choice ends it";
    EXPECT_FALSE(stage::Director::get().textures().get("photo.png")) << "its pictures are kept in memory";

    tapOn(button);
    awaitDialog();
    tapOn(thumbnails, 2);
    awaitPlay();
    EXPECT_EQ(node("20000")->color(), (stage::Color3{0, 0, 0}));
    tapOn(board, previous);
    awaitPlay();
    EXPECT_EQ(pieces().size(), 4u);
    tapOn(board, choose);
    awaitDialog();
    // With a picture on the board, closing the dialog doesn't end the game, so the board's own
    // button has to do that next.
    tapOn(dialogButton);
    seconds(1);
    tapOn(board, close);
    tapOn(board, next);  // while the board fades
    EXPECT_TRUE(waitUntil(isBack, 3));
    tap("next");
    awaitPage("blank");
    EXPECT_EQ(errors(), "");
}

TEST_F(Jigsaw, withoutPicturesItDoesntStart) {
    // With 0 both lists are empty, and the tap must leave the reader on the page.
    openWith(jigsaw(90, 0, ""));
    tapOn(button);
    seconds(3);
    EXPECT_EQ(page(), "page");
    EXPECT_THAT(errors(), testing::HasSubstr("no picture"));
}

}  // namespace
