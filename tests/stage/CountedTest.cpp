/*
 * Checks when counted objects die and what weak handles say afterwards: after the last owner lets
 * go, at the end of a scope, when the pool is drained, and when a part shares its life with its
 * owner.
 */
#include <gtest/gtest.h>

#include "Counted.h"

using namespace stage;

namespace {

struct Thing : virtual Counted {
    Weak<Thing> me;
    explicit Thing(bool watchMyself = false) {
        if (watchMyself) me = Weak<Thing>(this);
    }
};

TEST(Counted, weakHandlesForgetWhatDies) {
    auto thing = make<Thing>(true);
    Weak<Thing> first = thing, second = first;
    EXPECT_TRUE(first);
    thing = nullptr;
    EXPECT_FALSE(first);
    EXPECT_EQ(second.get(), nullptr);

    Weak<Thing> local;
    {
        Thing byValue;
        local = Weak<Thing>(&byValue);
    }
    EXPECT_FALSE(local);
}

TEST(Counted, thePoolDropsItsCountAtTheEndOfTheFrame) {
    Weak<Thing> dropped, kept;
    Ptr<Thing> owner;
    {
        auto* a = new Thing;
        auto* b = new Thing;
        a->autorelease();
        b->autorelease();
        dropped = a, kept = b, owner = b;
    }
    // The pool still holds a count on both objects. Draining it ends the first, while the second
    // lives on through owner.
    EXPECT_TRUE(dropped);
    Counted::drainPool();
    EXPECT_FALSE(dropped);
    EXPECT_TRUE(kept);
}

TEST(Counted, aMemberKeepsItsOwnerAlive) {
    struct Owner : virtual Counted {
        Thing part;
        Owner() { part.ownedBy(this); }
    };
    auto owner = make<Owner>();
    Weak<Owner> life = owner;
    Ptr<Thing> part = &owner->part;
    owner = nullptr;
    // A handle to the part has to hold the whole Owner, because the part lies inside the Owner's
    // memory.
    EXPECT_TRUE(life);
    part = nullptr;
    EXPECT_FALSE(life);
}

}  // namespace
