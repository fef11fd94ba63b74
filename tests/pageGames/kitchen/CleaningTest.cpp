/*
 * Rubs dirt off a page with tools that follow a held finger, and checks how it fades, shrinks or
 * changes its image and which notifications tell of it. Most tests put one piece of dirt in the
 * middle and pick up the sponge while opening the page. They then count single moves on and beside
 * the dirt. A tool cleans only what its group names, and the group is done when its dirt is.
 */
#include "Cook.h"
#include "QzObject.h"

namespace {

struct Bath : Cook {
    // The first point is the centre of the mud at 50 percent of 1024 by 768. The second is 188
    // points to the right, far outside a square that is 40 wide.
    const stage::Point onDirt{512, 384}, beside{700, 384};

    // Returns with the sponge held and the finger down, so a test can rub straight away.
    void open(const std::string& dirt, const std::string& inside = "", const std::string& groups = "mud") {
        openPage(layer(
            square("mud", 50, 50, "qzType='dirtObject' " + dirt, inside) + square("duck", 90, 90) +
            square("sponge", 10, 10, "qzType='cleanToolObject' qzGroupOfObjectsIdList='" + groups + "'")));
        pickUp();
    }
    void pickUp() {
        down(place("sponge").x, place("sponge").y);
        frame();
    }
    // The x alternates by one point, so that two calls with the same target still move the finger.
    void rub(stage::Point point) {  // one move
        move(point.x + float(m_moves++ % 2), point.y);
        frames(3);
    }

private:
    int m_moves = 0;
};

TEST_F(Bath, pipIsScrubbedAndDried) {
    openPlayground("bath");
    for (int visit = 0; visit < 2; ++visit) {
        forget();
        // The towel gets one second to show that it finds nothing, as foam comes only where the
        // sponge has cleaned.
        EXPECT_FALSE(circle("bathTowel", {481, 568}, 9, "dirtClean_bathCheekFoam", 1))
            << "there is no foam yet";
        for (const std::string spot : {"bathCheek", "bathChest"})
            EXPECT_TRUE(circle("bathSponge", place(spot), 9, "dirtClean_" + spot));
        EXPECT_EQ(posted("dirtGroupClean_bathSponge_0"), 0);
        // The circle's centre is 90 points left of the wing and its radius is 90, so the sponge
        // passes over the wing once a round instead of staying on it.
        EXPECT_TRUE(
            circle("bathSponge", place("bathWing") - stage::Point{90, 0}, 90, "dirtGroupClean_bathSponge_0"));
        EXPECT_EQ(posted("dirtProgress_bathWing_60"), 1);
        for (const std::string spot : {"bathCheekFoam", "bathChestFoam", "bathWingFoam"})
            EXPECT_TRUE(circle("bathTowel", place(spot), 3, "dirtClean_" + spot));
        EXPECT_EQ(posted("dirtGroupClean_bathTowel_0"), 1);
        seconds(1);
        goOn("bathAgain", "bath");
    }
    down(place("bathSponge").x, place("bathSponge").y);  // it squeaks until it is let go
    seconds(0.2);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Bath, toolsCleanWithTheirTipAndComeHomeAsTheyWere) {
    // The tip is given as seen from the tool's centre: half of the 60 points, turned or mirrored
    // with the picture. In the last case the mirroring and the half turn cancel out, and it points
    // right again.
    const struct {
        const char* look;
        stage::Point tip;  // which is the right end of the picture
    } cases[]{{"qzRotate='90'", {0, -30}},
              {"qzFlipX='YES'", {-30, 0}},
              {"qzScaleX='-1' qzScaleY='1' qzRotate='180'", {30, 0}}};
    writePicture("brush.png", 60, 20);
    std::string tools;
    for (int i = 0; i < 3; ++i)
        tools +=
            "<qzObject qzType='cleanToolObject' qzImage='brush.png' qzGroupOfObjectsIdList='mud' qzId='" +
            std::to_string(i) + "' " + cases[i].look + "><qzBasePosition x='" + std::to_string(20 * i) +
            "' y='10'/><qzCleanAnchorPoint x='1' y='0.5'/></qzObject>";
    openPage(
        layer(square("mud", 50, 50,
                     "qzType='dirtObject' qzEffectType='fade' qzActiveAreaType='cross' qzCrossCount='5'")) +
        "<qzLayer qzName='tools'><qzBasePosition x='10' y='5'/>" + tools + "</qzLayer>");
    for (int i = 0; i < 3; ++i) {
        const std::string tool = std::to_string(i);
        const float tilt = node(tool)->rotation();
        // The tool's centre stops 45 points from the dirt's, outside it, but its tip is only 15
        // points away and touches the square. Cleaning with the centre would leave the opacity as
        // it was.
        drag(place(tool), onDirt - cases[i].tip * 1.5f);
        // Five crosses share the 255, so one takes 51: 204, 153 and 102 are left.
        EXPECT_EQ(node("mud")->opacity(), 204 - 51 * i) << cases[i].look;
        seconds(1);
        EXPECT_EQ(node(tool)->rotation(), tilt);
    }
}

TEST_F(Bath, onlyComingOntoTheDirtCountsAsACross) {
    open("qzEffectType='fade' qzActiveAreaType='cross' qzCrossCount='4'");
    // A quarter of 255 is taken as 63, which gives 192, 129 and 66. The second move on the dirt
    // takes nothing more; the sponge has to leave and come back.
    for (const int opacity : {192, 129, 66}) {
        rub(onDirt);
        rub(onDirt);
        rub(beside);
        EXPECT_EQ(node("mud")->opacity(), opacity);
    }
    rub(onDirt);
    for (const std::string percent : {"20", "50", "70"}) EXPECT_EQ(posted("dirtProgress_mud_" + percent), 1);
    EXPECT_EQ(posted("dirtClean_mud"), 0);
    // The fourth cross alone does not post that the dirt is clean; that comes with further moves
    // on it. The opacity then ends at 0 and not at 255 - 4 * 63 = 3.
    rub(onDirt);
    rub(onDirt);
    EXPECT_EQ(posted("dirtClean_mud"), 1);
    EXPECT_EQ(node("mud")->opacity(), 0);
}

TEST_F(Bath, rubbingInARoundAreaFadesByTheShareDone) {
    // The touch point at 68 percent is x 696, so beside lies within its radius of 5 while the
    // middle of the picture does not. The duck is no dirt; it is reported and must not keep the
    // group from being done.
    open(
        "qzEffectType='fade' qzActiveAreaType='dragInside' qzDragInsideDuration='1' qzCleanPercentage='50' "
        "qzTouchRadius='5'",
        "<qzCenterTouchPoint x='68' y='50'/>", "duck,mud");
    EXPECT_THAT(errors(), testing::HasSubstr("leaves out duck"));
    rub(onDirt);
    for (int moves = 0; moves < 5; ++moves) rub(beside);
    // Five moves inside give 40 percent, which leaves 60 percent of 255, or 153. The sixth reaches
    // the 50 percent that count as clean.
    EXPECT_NEAR(node("mud")->opacity(), 153, 1);
    EXPECT_EQ(posted("dirtProgress_mud_40"), 1);
    EXPECT_EQ(posted("dirtClean_mud"), 0);
    rub(beside);
    EXPECT_EQ(posted("dirtGroupClean_sponge_0"), 1);
}

TEST_F(Bath, dirtThatHasShrunkToNothingIsClean) {
    open("qzEffectType='scaleDown' qzActiveAreaType='cross' qzCrossCount='3'");
    // The check comes before each cross, so the dirt may not be clean after one or two of the
    // three. The pause lets it shrink before the sponge leaves.
    for (int crosses = 0; crosses < 3; ++crosses) {
        EXPECT_EQ(posted("dirtClean_mud"), 0);
        rub(onDirt);
        seconds(0.3);
        rub(beside);
    }
    EXPECT_EQ(posted("dirtGroupClean_sponge_0"), 1);
}

TEST_F(Bath, dirtThatShrinksDoesNotComeBack) {
    open("qzEffectType='scaleDown' qzActiveAreaType='cross' qzCrossCount='2' qzCleanPercentage='50'");
    // One cross of two is already the 50 percent asked for. The second move meets the dirt while
    // it shrinks and must not stop it from reaching 0.
    rub(onDirt);
    rub(onDirt);
    seconds(0.5);
    EXPECT_EQ(node("mud")->scale(), 0);
}

TEST_F(Bath, dirtWithImagesBeginsWithTheFirstAndEndsWithTheLast) {
    open("qzEffectType='replaceSprite' qzActiveAreaType='cross' qzActiveImageIndex='1'",
         "<qzImage>square.png</qzImage><qzImage>square.png</qzImage>");
    // The page asks for image 1, yet dirt of this kind starts at image 0. With three images, the
    // last is 2.
    EXPECT_EQ(object("mud")->getActiveResource(), 0);
    rub(onDirt);  // no crosses are asked for
    EXPECT_EQ(object("mud")->getActiveResource(), 2);
}

}  // namespace
