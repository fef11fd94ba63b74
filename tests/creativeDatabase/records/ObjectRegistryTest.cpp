/*
 * Checks how objects are found by id and by tag, and what the record factories make. The registry
 * is global and holds plain pointers, so the main rule is that an object's entries go when it
 * does. Tests use inner scopes to end objects early and then look them up again.
 */
#include <gtest/gtest.h>

#include "ObjectRegistry.h"
#include "QzObject.h"
#include "StructFactories.h"

namespace {

using Objects = std::vector<QzObject*>;

TEST(ObjectRegistry, findsObjectsUnderAllTheirIdsWhileTheyLive) {
    QzObject ball;
    // An id of "-1" counts as no id and isn't registered.
    ball.id.setString("-1");
    EXPECT_EQ(ObjectRegistry::withId("-1"), Objects{});
    {
        QzObject other;
        other.id.setString("ball");
        std::string error;
        // A second id doesn't replace the first: the object is now found as ball and as toy.
        EXPECT_TRUE(other.putAttributeVal("qzId", "toy", "", error));
        EXPECT_EQ(ObjectRegistry::withId("ball"), Objects{&other});
        ball.id.setString("ball");
        EXPECT_EQ(ObjectRegistry::withId("ball"), (Objects{&other, &ball}));
        // The copy has the id but isn't registered, so a lookup still finds the original alone.
        const QzObject copy(other);
        EXPECT_EQ(copy.getTargetId(), "toy");
        EXPECT_EQ(ObjectRegistry::withId("toy"), Objects{&other});
    }
    EXPECT_EQ(ObjectRegistry::withId("toy"), Objects{});
    EXPECT_EQ(ObjectRegistry::withId("ball"), Objects{&ball});

    ObjectRegistry::requireUniqueIds(true);
    QzObject late;
    // While ids have to be unique, a later object with a taken id is left out, and the first keeps
    // its entry.
    late.id.setString("ball");
    EXPECT_EQ(ObjectRegistry::withId("ball"), Objects{&ball});
    // The switch is global and would affect later tests.
    ObjectRegistry::requireUniqueIds(false);
}

TEST(ObjectRegistry, knowsAnyNumberOfTags) {
    QzObject ball;
    {
        QzObject cat;
        for (int i = 0; i < 100; ++i) ObjectRegistry::tag("tag" + std::to_string(i), cat);
        // Tagging twice gives two entries, and both must go when cat is destroyed.
        ObjectRegistry::tag("tag99", cat);
        ObjectRegistry::tag("tag99", ball);
        // The caller owns the returned list. For a tag without objects there is no list but
        // nullptr.
        const std::unique_ptr<std::vector<WUX::IBehaviorTarget*>> found(cat.getTargetsByTag("tag99"));
        EXPECT_EQ(*found, (std::vector<WUX::IBehaviorTarget*>{&ball, &cat, &cat})) << "the newest first";
    }
    EXPECT_EQ(ObjectRegistry::withTag("tag99").size(), 1u);
    EXPECT_EQ(ball.getTargetsByTag("tag0"), nullptr);
}

TEST(StructFactories, makeRecordsThatKnowTheirType) {
    const auto& objects = CCreativeStructObjectsFactory::instance();
    EXPECT_TRUE(objects.create(valueOf(CObjectsTypeEnumData, "regularSprite"))->type.atDefault());
    // Particles aren't the default type, so the factory has to set the type explicitly for it to
    // be written.
    const auto particles = objects.create(valueOf(CObjectsTypeEnumData, "particles"));
    EXPECT_EQ(particles->getType(), "particles");
    EXPECT_FALSE(particles->type.atDefault()) << "or it would be lost when the book is saved";
    EXPECT_EQ(objects.create(-1), nullptr);

    const auto& actions = CCreativeStructActionsFactory::instance();
    const auto next = actions.create(valueOf(CActionTypeEnumData, "nextScene"));
    EXPECT_EQ(next->getType(), "nextScene");
    EXPECT_FALSE(next->type.atDefault());
    EXPECT_EQ(actions.create(4), nullptr);
}

}  // namespace
