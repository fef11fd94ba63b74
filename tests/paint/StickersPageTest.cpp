/*
 * Drives the sticker page with taps and drags, then checks the engine's stickers and paint, the
 * saved files and the screen. The fixture opens the page anew for each test. In the long test the
 * second half rests on the first: what is kept before the restart must come back from the shelf
 * unchanged.
 */
#include "FindLayers.h"
#include "IContentController.h"
#include "ImagePickerController.h"
#include "RealBook.h"
#include "StickerBookMgr.h"
#include "StickerBookSliders.h"

using namespace stage;

namespace {

struct StickersPage : RealBook {
    static StickerEngine& engine() { return static_cast<PaintMgr*>(node("album"))->stickerEngine(); }
    static Color4 paint(int x, int y) { return engine().getPaintEngine()->getPaintedImage().pixel(x, y); }
    void press(const std::string& button) { tap("stickers-" + button), seconds(0.5); }
    // The item counts from 0 and must exist in the palette. Its position is relative to the
    // parent, so it is turned into a world point for the tap.
    void choose(size_t item) {
        const Node& pencil = *node("stickers-palette")->children().at(item);
        tap(pencil.parentToWorld() * pencil.position());
    }
    // The finger keeps its x until height 150 and only then heads for the target, with a frame
    // after each step so that none is skipped.
    void pullOut(const std::string& sample, Point to) {
        const Point from = place(sample);
        down(from.x, from.y), frame();
        move(from.x, 150), frame();
        move(to.x, to.y), frame();
        up(to.x, to.y), seconds(0.6);
    }
    StickersPage() {
        openPlayground("stickers");
        seconds(0.2);
    }
};

TEST_F(StickersPage, aPictureIsMadeKeptAndFoundAgainTomorrow) {
    tap("2401");
    seconds(0.6);
    pullOut("2402", {700, 300});
    pullOut("2403", {50, 110});  // into the bin
    EXPECT_EQ(posted("stickerIsThrownAway"), 1);
    // 2401 and 2402 remain. The ASSERT ends the test here if there are fewer, because index 1 is
    // read next.
    ASSERT_EQ(engine().stickers().size(), 2u);
    EXPECT_EQ(engine().stickers()[1]->position(), (Point{700, 300}));
    EXPECT_EQ(engine().stickers()[1]->scale(), 1);
    tap(Point{700, 300});
    EXPECT_EQ(played("frog-middle"), 1);
    press("night");
    EXPECT_TRUE(book().checkIfLayerIsLoaded("night"));
    press("frame");

    press("draw");
    choose(3);
    EXPECT_EQ(var("stickersPencil"), "3");
    drag(Point{100, 600}, Point{400, 600});
    choose(10);
    // Crosses the first stroke at (300, 600), where the alpha must then be 0.
    drag(Point{300, 550}, Point{300, 650});
    choose(0);
    // (450, 550) is the middle of this stroke and (800, 650) its end, so the colour has to change
    // along the way.
    drag(Point{100, 450}, Point{800, 650}, 2);
    EXPECT_EQ(paint(200, 600), (Color4{249, 211, 102, 255}));
    EXPECT_EQ(paint(300, 600).a, 0);
    EXPECT_NE(paint(450, 550), paint(800, 650));
    press("stick");
    tap("2404");  // the slider has been loaded anew
    seconds(0.6);
    press("keep");
    const Image kept = picture().crop(0, 0, 900, 650),
                small = Image::fromFile(folders / "documents/Saves/save000001/thumbnail.jpg");
    EXPECT_GT(small.pixel(195, 75).r, 240) << "no night sticks out of the frame";
    EXPECT_EQ(errors(), "");

    restart();
    turnTo("playground/stickers");
    seconds(0.2);
    press("shelf");
    seconds(1);
    tap(Point{160, 560});
    seconds(7);  // until the words have left
    EXPECT_EQ(var("album_stickersCounter"), "3");
    EXPECT_TRUE(picture().crop(0, 0, 900, 650).bytes() == kept.bytes());
    EXPECT_EQ(errors(), "");
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(StickersPage, aPhotoBecomesTheBackground) {
    for (const Color4 color : {Color4{255, 255, 255, 255}, Color4{0, 0, 0, 255}}) {
        tap("stickers-camera");
        ASSERT_TRUE(waitUntil([&] {
            return CCreativeStructHelper::getLayer(book().getCurrentScene(), "ImagePickerObserverQzLayer");
        }));
        // -1 sets all four bytes, opaque white; 255 << 24 sets just the highest, opaque black.
        // Neither depends on the order of red, green and blue.
        ImagePickerController::notifySuccessfulPick(std::vector<int>(64 * 64, color.r ? -1 : 255 << 24), 64,
                                                    64, false, 1, 0, 0, 0);
        seconds(0.5);
        EXPECT_EQ(picture().pixel(512, 384), color);
    }
}

TEST_F(StickersPage, anItemWithoutAStickerGivesNone) {
    auto& slider = static_cast<QzStickerBookDraggableSlider&>(*object("stickers-slider"));
    FileList files;
    slider.AddResourcesToList(files);
    EXPECT_THAT(files.names(), testing::IsSupersetOf({"playground/stickers/owl.png", "sounds/hoot.ogg"}));

    // Must come before draw and stick, which load the slider anew, this time from an empty list.
    slider.sticker.clearStringList();
    press("draw"), press("stick");
    tap("2401");
    pullOut("2402", {700, 300});
    EXPECT_EQ(var("album_stickersCounter"), "0");
}

}  // namespace
