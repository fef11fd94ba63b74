/*
 * Plays the pickImage and startPhotoFun actions with the test in the camera's place, and checks
 * where the photo and the overlay end up. A test opens the picker with action XML, hands in a
 * photo through answer(), runs some frames and compares the notes, the album's objects, the saved
 * files or the sticker book's report. The fixture is also the banner service, so banners land in
 * the same notes as page changes. The number before a note counts frames since notes() was last
 * read, 60 to a second.
 */
#include "ImagePickerController.h"

#include <gmock/gmock.h>

#include "CVarsContainer.h"
#include "IBannerAds.h"
#include "IStickerBook.h"
#include "Numbers.h"
#include "PictureStructs.h"
#include "PlayedPictures.h"
#include "Sprite.h"

namespace {

// A page with a red ball that asks for photos, and an album. No one answers but the test; what then still
// comes from the missing camera is too late.
struct ImagePicker : PlayedPictures, IBannerAds {
    ImagePicker() {
        album.name.setString("album");
        QzLayer& frame = addLayer(album.m_layers, "frame");
        // The layer owns these objects and pictures keeps bare pointers to them, which are good
        // only as long as the album is. Index 0 is the background that takes the photo, index 1
        // the overlay.
        for (const char* id : {"background", "overlay"}) {
            auto object = std::make_unique<QzObjectPrecreated>();
            object->id.setString(id);
            pictures.push_back(object.get());
            frame.add(std::move(object));
        }
        ball.id.setString("ball");
        show();
        CQZActionsInterfaces::ms_pBannerAds = this;
        WUX::CVarsContainer::instance().clear();
        for (const char* name : {"2001", "2002", "screenIsCaptured"}) listen(name);
    }
    ~ImagePicker() override { CQZActionsInterfaces::ms_pBannerAds = nullptr; }

    void goTo(int index, int transition, float seconds, bool) override {
        note("page " + std::to_string(index) + " by " + CPageTransitionEnumData.getString(transition) +
             " in " + std::to_string(int(seconds)));
    }
    QzScenes* getScenes() const override { return &book; }
    bool loadScene(int, std::shared_ptr<const ContentFile>) override { return true; }
    bool bannerAdsShown() const override { return hasBanner; }
    void showBannerAdsAndScale() override { note("banner"), hasBanner = true; }
    void hideBannerAdsAndScale() override { note("no banner"), hasBanner = false; }

    static bool isOpen() { return stage::Director::get().runningScene()->childByTag(83666); }
    // The picker may need several frames to appear, so up to five are played until its node is
    // found. If it never comes, the test is marked as failed but goes on.
    void open(const std::string& xml, const char* type = "pickImage") {
        play(ball, type, xml);
        for (int i = 0; i < 5 && !isOpen(); ++i) frame();
        EXPECT_TRUE(isOpen());
    }
    // The photo is three pixels wide and one high. Its colour is packed as alpha, red, green,
    // blue, so 0xffff8800 comes back from a saved file as red 255, green 136 and blue 0.
    static void answer(bool flipped = false, float scale = 1, float x = 0, float rotation = 0) {
        constexpr int orange = int(0xffff8800);
        ImagePickerController::notifySuccessfulPick({orange, orange, orange}, 3, 1, flipped, scale, x, 0,
                                                    rotation);
    }
    // A size of -1 marks an object that makes no node at all, which keeps it apart from a node
    // whose size is zero.
    static stage::Size sizeOf(QzObject* object) {
        const stage::Node* node = object->createEngineNode(nullptr);
        return node ? node->contentSize() : stage::Size{-1, -1};
    }

    QzScene& album = book.add(std::make_unique<QzScene>());
    std::vector<QzObject*> pictures;
    QzObject& ball = add("regularSprite", "ball.png", {50, 50});
    bool hasBanner = false;
    const std::string toAlbum =
        "<qzNextSceneOnSuccess>album</qzNextSceneOnSuccess><qzTargetLayer>frame</qzTargetLayer>"
        "<qzOnCloseSuccessNotification>2001</qzOnCloseSuccessNotification>";
};

TEST_F(ImagePicker, bringsThePhotoAndTheMovedOverlayToTheNextPage) {
    open(toAlbum + "<qzSourceLayer>meadow</qzSourceLayer>");
    notes();
    answer(true, 2, 10, 30);
    frames(3);
    EXPECT_EQ(notes(), "0 2001, 0 page 1 by moveInR in 0") << "and no second answer";
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(WUX::CVarsContainer::instance().getStringVar("isAfterImagePicker"), "yes");
    EXPECT_EQ(sizeOf(pictures[0]), (stage::Size{3, 1}));
    // What was done to the overlay is written into the data of the next page's object. A turn of
    // 30 becomes -30, and 10 points on a page 200 wide are 5 percent, taken off the middle at 50
    // to give 45.
    EXPECT_EQ(written(*pictures[1]),
              "<qzScaleX>2</qzScaleX><qzScaleY>2</qzScaleY><qzRotate>-30</qzRotate><qzId>overlay</qzId>"
              "<qzFlipX>YES</qzFlipX><qzBasePosition x=\"45\" y=\"50\" />");
}

TEST_F(ImagePicker, drawsALayerAnObjectOrAFileOverThePhoto) {
    // A layer alone is cut to what is on it, here the ball of 20 x 20, while a named object gives
    // a picture as large as the page. An object that isn't found gives an empty picture, even with
    // a path beside it. The rows share one overlay, so an empty row must also clear the picture of
    // the row before.
    const struct {
        const char* xml;
        stage::Size size;
    } cases[] = {
        {"<qzSourceLayer>meadow</qzSourceLayer>", {20, 20}},
        {"<qzSourceLayer>meadow</qzSourceLayer><qzSourceObjectId>ball</qzSourceObjectId>", {200, 200}},
        {"<qzSourceLayer>meadow</qzSourceLayer><qzSourceObjectId>cat</qzSourceObjectId>"
         "<qzSourcePath>ball.png</qzSourcePath>",
         {}},
        {"<qzSourcePath>ball.png</qzSourcePath>", {20, 20}},
        {"<qzSourcePath>none.png</qzSourcePath>", {}},
        {"", {}},
    };
    // Turned so that the checks after the loop can tell whether drawing the ball for the overlay
    // left it on the page as it was.
    ball.getEngineNode()->setRotation(90);
    for (const auto& row : cases) {
        open(toAlbum + row.xml);
        answer();
        frames(2);
        EXPECT_EQ(sizeOf(pictures[1]), row.size) << row.xml;
    }
    EXPECT_EQ(ball.getEngineNode()->rotation(), 90);
    EXPECT_EQ(ball.getEngineNode()->position(), (stage::Point{100, 100}));
}

TEST_F(ImagePicker, savesThePhotoThatNoPageWants) {
    open("<qzSavedImageName>photos/me.png</qzSavedImageName>");
    answer();
    const stage::Image photo = stage::Image::fromFile(folders / "documents/photos/me.png");
    EXPECT_EQ(photo.pixel(2, 0), (stage::Color4{255, 136, 0, 255}));
    EXPECT_FALSE(isOpen());
}

TEST_F(ImagePicker, waitsForTheBannerToGoAndBringsItBack) {
    hasBanner = true;
    notes();
    const std::string cancelled = "<qzOnCloseFailureNotification>2002</qzOnCloseFailureNotification>";
    play(ball, "pickImage", cancelled);
    seconds(0.9);
    play(ball, "pickImage", cancelled);
    EXPECT_FALSE(isOpen());
    seconds(0.2);
    frames(3);
    EXPECT_FALSE(isOpen()) << "there is no camera, and no gallery";
    EXPECT_EQ(notes(), "0 screenIsCaptured, 1 no banner, 54 screenIsCaptured, 63 2002, 64 banner");
}

// Sticker books are guests of the player; this one tells what it is given.
struct StickerBook : QzObject, IStickerBook {
    void setPendingSticker(stage::Sprite* sticker, const std::string& sound,
                           const std::string& imagePath) override {
        using stage::text;
        // Assigned, not appended, so each sticker starts a new report. Layers told before the
        // sticker would be lost here.
        given = sound + " " + imagePath + " x" + text(sticker->scale()) + " turned " +
                text(sticker->rotation()) + " at " + text(sticker->position().x) + " " +
                text(sticker->position().y) + (sticker->flipX() ? " flipped" : "");
    }
    void setActiveBackGroundLayer(const std::vector<std::string>& layers) override {
        for (const std::string& layer : layers) given += " on " + layer;
    }
    std::string given;
};

TEST_F(ImagePicker, givesTheOverlayToTheStickerBook) {
    auto made = std::make_unique<StickerBook>();
    // Taken before the pointer is moved into the layer. The object itself stays where it is, so
    // the reference remains good.
    const StickerBook& stickers = *made;
    addLayer(album.m_layers[0]->m_subLayers, "stickers").add(std::move(made));
    const std::string fun =
        "<qzNextSceneOnSuccess>album</qzNextSceneOnSuccess><qzSourcePath>ball.png</qzSourcePath>"
        "<qzStickerSound>pop.ogg</qzStickerSound><qzTargetSizeX>100</qzTargetSizeX>"
        "<qzTargetSizeY>50</qzTargetSizeY><qzTargetPercentageX>10</qzTargetPercentageX>"
        "<qzStickerTargetOffsetY>5</qzStickerTargetOffsetY><qzSavedImageName>me.png</qzSavedImageName>"
        "<qzBackGroundLayerList>sky</qzBackGroundLayerList>";
    open(fun, "startPhotoFun");
    notes();
    answer(true, 3, 10, 30);
    // A target 100 wide on a page of 200 halves the scale of 3 to 1.5. For x, 10 percent is 20,
    // half the target adds 50, and the 10 points moved count half and are taken off, giving 65.
    // For y, half the height is 25 and the offset of 5 percent adds 10, giving 35.
    EXPECT_EQ(stickers.given, "pop.ogg ball.png x1.5 turned -30 at 65 35 flipped");
    EXPECT_EQ(notes(), "0 page 1 by moveInR in 0");
    EXPECT_EQ(stage::Image::size(folders / "documents/me.png"), (stage::Size{100, 50}));

    hasBanner = true;
    // With a banner the page changes only at frame 62, so a little over a second is played.
    // Without one, further down, three frames are enough for the sticker to arrive.
    play(ball, "startPhotoFun", fun + "<qzPickImage>no</qzPickImage>");
    seconds(1.1);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(stickers.given, "pop.ogg ball.png x0.5 turned 0 at 70 35 on sky");
    EXPECT_EQ(notes(), "0 screenIsCaptured, 1 banner, 62 page 1 by crossFade in 1");

    hasBanner = false;
    play(ball, "startPhotoFun",
         "<qzNextSceneOnSuccess>album</qzNextSceneOnSuccess><qzPickImage>no</qzPickImage>");
    frames(3);
    EXPECT_EQ(stickers.given, "  x1 turned 0 at 100 100") << "in the size of the window";
}

}  // namespace
