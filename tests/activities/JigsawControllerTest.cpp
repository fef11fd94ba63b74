/*
 * Tests a jigsaw controller by dragging its pieces with the finger. CutJigsaw::open() writes a
 * two-coloured picture, masks and positions to the content folder and opens a page whose start
 * action cuts the picture into two pieces. The tests then carry pieces near their places and look
 * at positions, pixels and posted messages. Apart from the playground's own puzzle, pieces snap
 * only after the message "activate".
 */
#include "Activity.h"
#include "Sprite.h"

using stage::Color4;
using stage::Point;
using testing::HasSubstr;

namespace {

struct CutJigsaw : Activity {
    static constexpr Color4 top{210, 30, 0, 255}, bottom{0, 60, 240, 255};

    // A picture of 80 x 80 in the middle of the page, cut into its upper and its lower half.
    void open(const std::string& keys, int secondY = 40, const std::string& ofPicture = "") {
        stage::Image halves(80, 80);
        // The index runs row by row, so the first 40 rows get the upper colour and the rest the
        // lower one.
        for (int i = 0; i < 80 * 80; ++i) halves.setPixel(i % 80, i / 80, i < 80 * 40 ? top : bottom);
        halves.save(folders / "content/halves.png");
        // The masks are plain green, which the picture's colours must replace. Green that remains
        // shows where a piece reaches beyond the picture.
        writePicture("masks.png", 80, 40, {0, 255, 0, 255});
        folders.write("content/masks.plist", R"(<plist><dict><key>frames</key><dict>
            <key>jigMask1.png</key><string>0,0,80,40</string><key>jigMask2.png</key><string>0,0,80,40</string>
            </dict></dict></plist>)");
        // Offsets count downwards from the picture's upper edge. With 40 the second piece, 40
        // high, is exactly the lower half; with 60 it ends at 100, which is 20 below the picture.
        folders.write(
            "content/places.plist",
            R"(<plist><dict><key>piecesData</key><dict>
            <key>of2_02</key><dict><key>x</key><string>0</string><key>y</key><string>+)" +
                std::to_string(secondY) +
                R"(</string></dict><key>1</key><dict><key>x</key><string>0</string><key>y</key><string>0</string></dict>
            </dict></dict></plist>)");
        // The controller hears of a moving finger as well as of a lifted one, so the same pieces
        // serve both ways of snapping.
        const std::string dragged = R"(<qzParallelActionsGroup>2</qzParallelActionsGroup>
            <qzActionsGroup qzTrigger="onTouchesMoved"><qzAction qzType="moveToTouch"/>
                <qzAction qzType="sendMessageToController" qzControllerName="cut"/></qzActionsGroup>
            <qzActionsGroup qzTrigger="onTouchesEnded">
                <qzAction qzType="sendMessageToController" qzControllerName="cut"/></qzActionsGroup>)";
        openPage(R"(<qzLayer qzName="l">)" + sprite("whole", "halves.png", 50, 50, ofPicture) +
                 sprite("part1", "masks.png", 25, 25, dragged) +
                 sprite("part2", "masks.png", 75, 25, dragged) +
                 atStart(R"(<qzAction qzType="initJigsawPuzzleController" qzControllerName="cut"
                    qzControllerType="JigsawPuzzleController" qzTargetObjectId="whole" qzSourceImagePath="halves.png"
                    qzPiecesObjectsIdsPrefix="part" qzPuzzleMasksAtlasFilePath="masks" qzShouldShufflePieces="NO"
                    qzPiecesPositionsFilePath="places.plist" )" +
                         keys + "/>") +
                 "</qzLayer>");
        frames(3);
    }
    void carry(const std::string& id, Point to) {
        drag(place(id), to);
        // Time for a piece to glide to its place, if it snaps.
        seconds(0.3);
    }
    const std::string plain = R"(qzPiecesCount="2" qzShouldStampTargetImage="NO" )";
};

TEST_F(CutJigsaw, thePlaygroundsPuzzleIsSolvedTwice) {
    openPlayground("pieces");
    for (int visit = 1; visit <= 2; ++visit) {
        seconds(1.5);
        // Like a child who tries each piece everywhere.
        for (int piece = 1; piece <= 6; ++piece) {
            const std::string id = "pieces.piece" + std::to_string(piece);
            // The six cells form two rows of three, at x = 357, 522, 687 and y = 485, 330. A piece
            // that has found its place is no longer enabled, which ends its tries.
            for (int cell = 0; cell < 6 && object(id)->enabled.getBool(); ++cell)
                carry(id, Point(357 + 165 * float(cell % 3), 485 - 155 * float(cell / 3)));
            EXPECT_EQ(played("knock"), 6 * (visit - 1) + piece);
            // The comparison counts as 1 until the sixth piece lies, so the message comes once in
            // each visit and only at its end.
            EXPECT_EQ(posted("puzzleSolved"), visit - (piece < 6));
        }
        seconds(1);
        tap("pieces.again");
    }
    seconds(1);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(complaints(), "");
}

TEST_F(CutJigsaw, piecesKeepTheColoursThatTheTargetLoses) {
    open(plain + R"(qzShouldGrayScaleTargetImage="YES")");
    EXPECT_EQ(posted("puzzleReady"), 1);
    // The second round sees the page after its graphics were lost, so the cut pieces and the grey
    // picture must have been made anew.
    for (int round = 0; round < 2; ++round, input("graphicslost")) {
        const stage::Image shown = picture();
        EXPECT_EQ(shown.pixel(256, 576), top);
        EXPECT_EQ(shown.pixel(768, 576), bottom);
        // Just inside two opposite corners of the target. Grey is the mean of the three parts:
        // (210 + 30 + 0) / 3 = 80 above and (0 + 60 + 240) / 3 = 100 below.
        EXPECT_EQ(shown.pixel(473, 345), Color4(80, 80, 80, 255));
        EXPECT_EQ(shown.pixel(551, 423), Color4(100, 100, 100, 255));
    }
}

TEST_F(CutJigsaw, aPieceSnapsOnceWithinTheRadiusAfterActivation) {
    open(plain);
    carry("part1", {517, 404});
    EXPECT_EQ(place("part1"), Point(517, 404));
    send("cut", "activate");
    // The upper half belongs at (512, 404). At a distance of 11 the piece stays where it was
    // dropped, at 10 it snaps.
    carry("part1", {523, 404});
    EXPECT_EQ(place("part1"), Point(523, 404));
    carry("part1", {522, 404});
    EXPECT_EQ(place("part1"), Point(512, 404));
    // Once it has snapped, the piece may be carried off and doesn't snap again. It still counts as
    // placed, so the second piece alone solves the puzzle.
    carry("part1", {517, 404});
    EXPECT_EQ(place("part1"), Point(517, 404));
    EXPECT_EQ(posted("puzzleSolved"), 0);
    carry("part2", {512, 360});
    EXPECT_EQ(posted("puzzleSolved"), 1);
    EXPECT_EQ(complaints(), "");
}

TEST_F(CutJigsaw, theRadiusIsAShareOfThePageInEveryWindow) {
    open(plain);
    restart(shapes::fine);
    // The restart closes the page, so it has to be opened and its controller activated again. With
    // twice as many points across, the radius doubles: 21 is too far and 20 isn't.
    turnTo("page"), frames(3);
    send("cut", "activate");
    carry("part1", {1045, 788});
    EXPECT_EQ(place("part1"), Point(1045, 788));
    carry("part1", {1044, 788});
    EXPECT_EQ(place("part1"), Point(1024, 788));
}

TEST_F(CutJigsaw, piecesMaySnapWhileTheyAreDraggedOverAScaledTarget) {
    open(plain + R"(qzShouldSnapOnTouchEnded="NO")", 40, "<qzScale>2</qzScale>");
    EXPECT_EQ(picture().pixel(768, 576), bottom);
    send("cut", "activate");
    // At twice the size the halves have their middles 40 above and below the target's, at 384 + 40
    // and 384 - 40. The place is checked while the finger is still down.
    for (const auto& [id, y] : {std::pair{"part1", 424.f}, {"part2", 344.f}}) {
        down(place(id).x, place(id).y);
        frame();
        move(515, y);
        seconds(0.3);
        EXPECT_EQ(place(id), Point(512, y));
        up(515, y);
        frame();
    }
    EXPECT_EQ(posted("puzzleSolved"), 1);
}

TEST_F(CutJigsaw, aMaskKeepsItsOwnColourOutsideThePicture) {
    open(plain, 60);
    // The piece covers the rows 556 to 595 around 576. Its upper 20 lie within the picture and
    // turn blue, the lower 20 stay green.
    EXPECT_EQ(picture().pixel(768, 566), bottom);
    EXPECT_EQ(picture().pixel(768, 586), Color4(0, 255, 0, 255));
    EXPECT_THAT(complaints(), HasSubstr("partly outside the picture"));
}

TEST_F(CutJigsaw, onlyTheFirstFaultIsToldAndNothingIsCut) {
    // The count of 3 doesn't fit the two pieces either, but only the missing overlay and the
    // closing summary may be told.
    open(R"(qzPiecesCount="3" qzTargetOverlayImagePath="seams.png")");
    EXPECT_THAT(journal("alert"), testing::ElementsAre(HasSubstr("Overlay image seams.png is missing"),
                                                       HasSubstr("Jigsaw controller validation failed")));
    send("cut", "activate");
    // Only 3 from its place, the piece would snap if the puzzle worked.
    carry("part1", {515, 404});
    EXPECT_EQ(place("part1"), Point(515, 404));
    EXPECT_EQ(posted("puzzleReady"), 0);
}

}  // namespace
