/*
 * Checks that pictures which keep their proportions look round on a page that the window stretches
 * sideways. Each test builds a page of round balls, scales them by actions, fingers or stickers,
 * and compares the height seen with the width seen. Most checks also make sure that the scaling
 * took place, since an untouched ball would be round as well. A last page with the window's own
 * proportions shows that nothing is corrected where nothing is stretched.
 */
#include "Node.h"
#include "QzLayer.h"
#include "RealBook.h"
#include "StickerBookMgr.h"

namespace {

using stage::Point;

// A page of 1024 x 768 points in a window that is twice as wide as it is high.
struct StretchedPage : RealBook {
    // The window's 1536 pixels show 1024 points, so widths are stretched by 1.5 while heights stay
    // as they are.
    StretchedPage() : RealBook({"stretched", true, {1536, 768}, ""}) {}

    static std::string ball(const std::string& id, int x, const std::string& keys = "",
                            const std::string& inside = "") {
        // A type among the keys has to come first, as only the start is looked at; elsewhere the
        // attribute would be written twice.
        return "<qzObject " + std::string(keys.starts_with("qzType") ? "" : "qzType='regularSprite' ") +
               keys + " qzId='" + id +
               "' qzImage='ball.png' qzPreserveAspectRatio='YES'><qzBasePosition x='" + std::to_string(x) +
               "' y='50'/>" + inside + "</qzObject>";
    }
    // The action starts with its type in quotes and may go on with further attributes, as in
    // 'scale' qzScaleTo='2'.
    static std::string on(const std::string& trigger, const std::string& action) {
        return "<qzActionsGroup qzTrigger='" + trigger + "'><qzAction qzType=" + action +
               "/></qzActionsGroup>";
    }
    void open(const std::string& objects, const std::string& ofLayer = "") {
        writePicture("ball.png", 120, 120);
        openPage("<qzLayer qzName='meadow' " + ofLayer + ">" + objects + "</qzLayer>");
    }
    // How high a circle is seen, in parts of its width.
    static float height(const stage::Node& node) {
        // The window adds its factor of 1.5 to the width, so a round picture needs d to be 1.5
        // times a, which gives 1. Without the correction d equals a, and the result is 1 / 1.5,
        // about 0.67. This holds for nodes that are not turned, as a and d are then the plain
        // scales.
        const stage::Affine seen = node.nodeToWorld();
        return seen.d / seen.a / 1.5f;
    }
    static float height(const std::string& id) { return height(*node(id)); }
};

TEST_F(StretchedPage, roundPicturesStayRoundWhenTheyAreScaled) {
    const std::pair<const char*, const char*> touched[]{
        {"scale", "'scale' qzScaleTo='2' qzActionDuration='1'"},
        {"scaleXy", "'scaleXy' qzScaleX='2' qzScaleY='2' qzActionDuration='1'"},
        {"scaleBy", "'scaleBy' qzScaleBy='2' qzActionDuration='1'"}};
    std::string objects =
        ball("plain", 90) +
        ball("grow", 10,
             "qzType='compoundShrinkAndGrow' qzScale='2' qzNumberOfActions='1' "
             "qzDuration='2'") +
        ball("whole", 70, "", "<qzObjects>" + ball("part", 2, "", on("onTap", "'scale'")) + "</qzObjects>");
    int x = 20;
    // The step comes before the use, so these balls stand at 30, 40 and 50, between those placed
    // above.
    for (const auto& [id, action] : touched) objects += ball(id, x += 10, "", on("onTouchesBegan", action));
    // The type closes its own quote to slip in a second attribute, and the quote added below
    // closes that one. The id also gives the slider's place: 1, 2 and 3 become 10, 20 and 30.
    for (const auto& [id, type] :
         {std::pair<std::string, std::string>{"1", "compoundSlider' qzPreserveAspectRatio='YES"},
          {"2", "compoundSelectionSlider' qzPreserveAspectRatio='YES"},
          {"3", "compoundSlider"}})
        objects += ball(id, 0, "qzType='menuItem'", on("onMenuSelected", "'scale'")) + "<qzObject qzType='" +
                   type + "' qzMenuWidth='20' qzMenuHeight='20' qzObjectsIdList='" + id +
                   "'><qzBasePosition x='" + id + "0' y='0'/>" + on("automatic", "'scale'") + "</qzObject>";
    objects +=
        ball("stamp", 80, "qzParallelActionsGroup='5'",
             on("onTouchesBegan", "'setObjectToDuplicate'") + on("onTouchesEnded", "'duplicateObject'"));
    open(objects);
    for (const char* id : {"scale", "scaleXy", "scaleBy", "grow"}) {
        tap(id);
        // Looks at 0, 0.3, 0.6 and 0.9 seconds after the tap, so the ball must be round during the
        // scaling as well. The wait after the last look brings the actions of one second to their
        // end.
        for (int i = 0; i < 4; ++i, seconds(0.3)) EXPECT_NEAR(height(id), 1, 0.01) << id;
    }
    // Without this, the checks above would also pass if nothing had been scaled.
    EXPECT_GT(node("scaleXy")->scaleX(), 1.9f);
    tap("stamp");
    seconds(0.5);
    // The copy is expected as the last child beside its original, and the z order tells it from
    // the balls of the page.
    const auto& all = node("stamp")->parent()->children();
    EXPECT_EQ(all.back()->zOrder(), 1000);
    EXPECT_NEAR(height(*all.back()), 1, 0.01);
    for (const char* id : {"plain", "whole", "1", "2"}) EXPECT_NEAR(height(id), 1, 0.01) << id;
    EXPECT_NEAR(height("3"), 1 / 1.5, 0.01) << "its slider is as high as the page makes it";
}

TEST_F(StretchedPage, whatAChildHasScaledIsRoundOnTheNextVisitToo) {
    open(ball("pinched", 25, "qzListenToPinchGesture='YES'", on("onTouchesBegan", "'bringToFront'")) +
             ball("turned", 70, "qzType='transformable'"),
         "qzListenToPinchGesture='YES'");
    // These places are pixels of the window: 384 is a quarter of 1536, where the ball stands. The
    // drag below uses points of the page instead, where 70 percent of 1024 is 717.
    const auto fingers = [&](const std::string& what, int apart) {
        input(what + " 1 " + std::to_string(384 - apart) + " 384");
        input(what + " 2 " + std::to_string(384 + apart) + " 384");
    };
    fingers("down", 50);
    // The fingers go from 50 to 78 pixels on either side of the middle, which is about 1.5 times
    // as far apart.
    for (int apart = 52; apart < 80; apart += 2) fingers("move", apart);
    fingers("up", 80);
    drag(Point{717, 492}, Point{717, 530});
    // The first round checks the scaling just made, the second what is left of it after the page
    // was turned away and back.
    for (int visit = 0; visit < 2; ++visit) {
        for (const char* id : {"pinched", "turned"}) {
            EXPECT_GT(node(id)->scaleX(), 1.2f) << id;
            EXPECT_NEAR(height(id), 1, 0.01) << id << " on visit " << visit;
        }
        turnTo("blank"), turnTo("page");
    }
}

TEST_F(StretchedPage, stickersAreAsRoundAsInTheirSlider) {
    open(ball("1", 0, "qzType='menuItem'") +
         "<qzObject qzType='stickerBook' qzId='album' qzImage='' qzTopLeftY='100' qzTopRightX='100' "
         "qzTopRightY='100' qzBottomRightX='100' qzListenToPinchGesture='YES'><qzStickerFinalPosition x='30' "
         "y='70'/></qzObject>"
         "<qzObject qzType='compoundStickerBookDraggableSlider' qzPreserveAspectRatio='YES' qzZOrder='100' "
         "qzStickerBookId='album' qzObjectsIdList='1' qzMenuWidth='20' qzMenuHeight='20'>"
         "<qzSticker>ball.png</qzSticker></qzObject>");
    tap("1");
    seconds(1);
    drag(place("1"), Point{100, 600});
    auto& album = static_cast<StickerBookMgr&>(*node("album"));
    auto& item = static_cast<stage::MenuItem&>(*node("1"));
    item.removeFromParent();  // by its own script, while it is tapped
    // The item has no parent any more, so its look in the slider can't be worked out from where it
    // hangs now. The sticker has to be round all the same.
    album.itemSelected(item);
    seconds(1);
    const auto& stickers = album.stickerEngine().stickers();
    // One sticker each comes from the tap, the drag and the direct selection. The test must stop
    // here if any is missing, because the last one is used below.
    ASSERT_EQ(stickers.size(), 3u);
    for (const auto& sticker : stickers) EXPECT_NEAR(height(*sticker), 1, 0.01);

    album.setStickerMode(true);
    input("down 1 460 230"), input("down 2 520 230");
    // One finger rests while the other goes from 60 to 500 pixels away, over eight times as far,
    // so the scale is sure to reach its limit.
    for (int x = 560; x < 1000; x += 40) input("move 2 " + std::to_string(x) + " 230");
    EXPECT_EQ(stickers.back()->scaleX(), 2) << "at most";
    EXPECT_NEAR(height(*stickers.back()), 1, 0.01);
}

// The base resolution is twice the window in both directions, 1920 to 960 and 1080 to 540, so both
// axes are scaled alike.
struct WidePage : RealBook {
    WidePage()
        : RealBook(
              {"wide", true, {960, 540}, " qzBaseResulotionWidth='1920' qzBaseResulotionHeight='1080'"}) {}
};

TEST_F(WidePage, roundPicturesAreRoundWhereNothingIsStretched) {
    openPage(
        "<qzLayer><qzObject qzType='lable' qzId='o' qzImage='o' qzPreserveAspectRatio='YES'/></qzLayer>");
    // Exactly 1 is expected, because keeping the proportions must change nothing here.
    EXPECT_EQ(node("o")->scaleY(), 1);
}

}  // namespace
