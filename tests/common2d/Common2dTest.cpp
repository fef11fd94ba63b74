/*
 * Pins down helpers for moves, position limits, sprite copies and the audience type with numbers
 * small enough to work out by hand. The move test lets simulated time pass beyond each duration,
 * then reads where the node ended up.
 */
#include <gtest/gtest.h>

#include "Audience.h"
#include "CGameHelper.h"
#include "QZMoves.h"
#include "QZValues.h"
#include "Run.h"
#include "TestFolders.h"
#include "UserDataService.h"

namespace {

struct Common2d : Run {};

TEST_F(Common2d, subclassesOfMovesGetTheirDataLate) {
    struct Slide : QZMoveTo {};
    const auto slide = stage::make<Slide>();
    // The target is set before any node is known, so start and difference can only come from
    // run(): 10,10 to 30,40 gives 20,30.
    slide->initWithDuration(0.5, stage::Point{30, 40});
    stage::Node* node = add(stage::Node::create());
    node->setPosition(10, 10);
    node->run(slide.get());
    seconds(1);
    EXPECT_EQ(node->position(), (stage::Point{30, 40}));
    EXPECT_EQ(slide->startPosition(), (stage::Point{10, 10}));
    EXPECT_EQ(slide->difference(), (stage::Point{20, 30}));
    node->run(QZJumpBy::create(0.5, stage::Point{5, 0}, 20.f));
    seconds(1);
    EXPECT_EQ(node->position(), (stage::Point{35, 40}));
}

TEST_F(Common2d, positionsStayWithinTheirRange) {
    // The range is offset plus or minus halfRange, and cut is value minus result: 25 in 0..20
    // gives 20 and 5. A negative halfRange leaves just the offset, so 3 becomes 10 with cut -7.
    const struct {
        float value, halfRange, offset, result, cut;
    } cases[] = {{5, 10, 0, 5, 0}, {25, 10, 10, 20, 5}, {-25, 10, 10, 0, -25}, {3, -4, 10, 10, -7}};
    for (const auto& c : cases) {
        float cut = 99;
        EXPECT_EQ(Qz2dCommon::calculatePos(c.value, c.halfRange, c.offset, cut), c.result);
        EXPECT_EQ(cut, c.cut);
    }
}

TEST_F(Common2d, copiedSpritesLookTheSame) {
    const TestFolders folders;
    ASSERT_TRUE(stage::Image(8, 4).save(folders / "content/a.png"));
    ASSERT_TRUE(stage::Image(2, 2).save(folders / "content/b.png"));
    auto* sprite = stage::Sprite::create("a.png");
    ASSERT_TRUE(sprite);
    sprite->setTextureRect({2, 1, 4, 2});
    sprite->setPosition(7, 8);
    sprite->setScale(-2, 3);
    const auto* copy = CGameHelper::copySprite(sprite);
    EXPECT_EQ(copy->textureRect(), sprite->textureRect());
    EXPECT_EQ(copy->boundingBox(), sprite->boundingBox());
    const auto* other = CGameHelper::copySprite("b.png", sprite);
    // Scales -2 and 3 make the 2x2 image 4x6 around 7,8, hence the corner 5,5.
    EXPECT_EQ(other->boundingBox(), (stage::Rect{5, 5, 4, 6}));
    EXPECT_EQ(CGameHelper::copySprite("none.png", sprite), nullptr);
}

TEST_F(Common2d, theAudienceIsRemembered) {
    EXPECT_EQ(Audience::getSharedInstance()->getAudienceType(), 0);
    WUX::UserDataService::instance().put("audienceType", "4");
    EXPECT_EQ(Audience::getSharedInstance()->getAudienceType(), 4);
    // The service is shared, so the 4 would otherwise outlast this test.
    WUX::UserDataService::instance().forget();
}

}  // namespace
