/*
 * Opens the image editor over a page, moves a photo by pinch and drag, and checks the image that
 * comes back through the observer. The fixture holds the observer itself but the editor only
 * weakly, so a null editor shows that it has gone. Accepting is a tap at 512, 40, going back a tap
 * at 40, 40.
 */
#include "Director.h"
#include "ImageEditorController.h"
#include "RealBook.h"

using namespace stage;

namespace {

struct ImageEditor : RealBook {
    struct Painter : ImageEditorObserver {
        void ImageEditorOnSuccess(Image image) override { result = std::move(image); }
        void ImageEditorOnCancel() override { ++cancels; }
        Image result;
        int cancels = 0;
    };
    Ptr<Painter> painter = make<Painter>();
    Weak<ImageEditorController> editor;

    // A photo of 1200 x 900, blue where its upper left quarter is.
    void edit() {
        Image photo(1200, 900);
        for (int y = 0; y < 450; ++y)
            for (int x = 0; x < 600; ++x) photo.setPixel(x, y, {0, 0, 255, 255});
        editor = ImageEditorController::create();
        editor->editImage(painter.get(), photo, {512, 384});
        frame();
    }
    Rect photo() const { return editor->getGestureNode()->boundingBox(); }
    static Rect gestureArea() { return Director::get().dispatcher().gestures().activeRect(); }

    // The picture is as large as the window and posts "touched" when tapped, so a tap that falls
    // through the editor shows up.
    ImageEditor() {
        writePicture("button.png", 1024, 768);
        openPage(R"(<qzLayer qzName="below"><qzObject qzType="regularSprite" qzImage="button.png">
            <qzBasePosition x="50" y="50"/><qzActionsGroup>
            <qzAction qzType="sendNotification" qzNotificationIdentifyer="touched"/></qzActionsGroup></qzObject></qzLayer>)");
    }
};

TEST_F(ImageEditor, givesBackWhatTheChildSaw) {
    edit();
    input("pinch 512 400 1.5");
    EXPECT_EQ(photo().midX(), 512) << "it doesn't jump";
    EXPECT_NEAR(photo().width, 1800, 1);
    // The drag asks for more than there is room for: the left edge would go from -388 to 512. It
    // stops at 0, and the top edge at 768, so the photo still covers the window.
    drag(Point{100, 700}, Point{1000, 100});
    EXPECT_EQ(photo().minX(), 0);
    EXPECT_NEAR(photo().maxY(), 768, 0.01);

    tap(Point{512, 40});
    frame();
    EXPECT_FALSE(editor);
    EXPECT_EQ(painter->result.width(), 512);
    // The photo now spans 1800 x 1350 from the window's upper left corner, its blue quarter 900 x
    // 675. The result is half the window's size, so blue ends at 450 across and 337.5 down,
    // between the pixels tested.
    EXPECT_EQ(painter->result.pixel(445, 330), (Color4{0, 0, 255, 255}));
    EXPECT_EQ(painter->result.pixel(455, 330).a, 0);
    EXPECT_EQ(painter->result.pixel(445, 342).a, 0);
    EXPECT_EQ(posted("touched"), 0);
    EXPECT_EQ(played("select_draw"), 1);
    EXPECT_EQ(gestureArea(), (Rect{0, 0, 1024, 768}));
    EXPECT_EQ(errors(), "");
}

TEST_F(ImageEditor, givesBackAllOfAPhotoAsLargeAsTheWindow) {
    Image photo(1024, 768);
    for (int y = 0; y < 768; ++y) photo.setPixel(500, y, {0, 0, 255, 255});
    ImageEditorController::create()->editImage(painter.get(), photo, {1024, 768});
    frame();
    tap(Point{512, 40});
    ASSERT_EQ(painter->result.height(), 768);
    // Rows next to the top and bottom edges show that nothing is cut off there.
    for (const int y : {1, 766}) EXPECT_EQ(painter->result.pixel(500, y).a, 255) << y;
}

TEST_F(ImageEditor, isLeftByItsBackButtonOrWithItsPage) {
    edit();
    tap(Point{40, 40});
    tap(Point{512, 40});  // while it fades
    EXPECT_EQ(painter->cancels, 1);
    EXPECT_TRUE(painter->result.empty());
    seconds(0.6);
    EXPECT_FALSE(editor);

    edit();
    // The observer is let go while the editor is open, and accepting must get by without it.
    painter = nullptr;
    tap(Point{512, 40});

    // The painter is still null, so this editor starts without an observer and is open when the
    // page goes.
    edit();
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(gestureArea(), (Rect{0, 0, 1024, 768}));
}

}  // namespace
