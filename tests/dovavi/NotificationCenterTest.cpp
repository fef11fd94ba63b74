/*
 * Checks the center that passes named notifications to handlers, each of them registered under a
 * name and a key. Most tests let the handlers append to one string, which shows who was called and
 * in which order. The harder cases change the list of handlers while a notification is on its way,
 * or while handlers are being removed.
 */
#include "NotificationCenter.h"

#include <gtest/gtest.h>

#include "Director.h"
#include "Dispatcher.h"
#include "FrameLoop.h"

using namespace WUX;

namespace {

struct Notifications : testing::Test {
    NotificationCenter center;
    std::string heard;
    // Only the addresses matter: they serve as three different keys.
    int a = 0, b = 0, c = 0;
    NotificationCenter::Handler say(const std::string& what) {
        return [this, what](const std::string&, NotificationData*) { heard += what; };
    }
};

TEST_F(Notifications, oneHandlerPerNameAndKey) {
    EXPECT_TRUE(center.addObserver("n", &a, say("1")));
    // The first handler stays when a name and key are taken, so "2" is never heard.
    EXPECT_FALSE(center.addObserver("n", &a, say("2")));
    EXPECT_TRUE(center.addObserver("n", &b, say("3")));
    EXPECT_TRUE(center.addObserver("m", &a, say("4")));
    center.post("n");
    center.post("m");
    EXPECT_EQ(heard, "134");
    center.removeObserver("n", &a);
    center.post("n");
    center.post("m");
    EXPECT_EQ(heard, "13434");
    center.removeObserver(&a);
    // Removing a key that is no longer there does nothing.
    center.removeObserver(&a);
    center.post("m");
    EXPECT_EQ(heard, "13434");
    EXPECT_TRUE(center.addObserver("n", &a, say("5")));
}

TEST_F(Notifications, handlersMayRemoveAddAndPost) {
    center.addObserver("n", &a, [this](const std::string&, NotificationData*) {
        heard += "a";
        // The handler goes on using what it has captured after this line, so the center has to
        // keep it until it returns.
        center.removeObserver(&a);
        center.removeObserver(&b);
        center.addObserver("n", &c, say("c"));
        center.post("m");
        heard += "!";
    });
    center.addObserver("n", &b, say("b"));
    center.addObserver("m", &b, say("x"));
    center.addObserver("m", &c, say("m"));
    center.post("n");
    // b was removed before its turn and stays silent. c was added too late for this "n" but hears
    // the inner "m" at once, before the "!".
    EXPECT_EQ(heard, "am!");
    center.post("n");
    EXPECT_EQ(heard, "am!c");
}

// What a handler holds may be the last owner of an object that removes itself as it dies.
TEST_F(Notifications, removingFreesObjectsThatRemoveThemselves) {
    struct Object : stage::Counted {
        NotificationCenter* center;
        explicit Object(NotificationCenter* c) : center(c) {}
        ~Object() override { center->removeObserver(this); }
    };
    auto object = stage::make<Object>(&center);
    const void* key = object.get();
    center.addObserver("n", key, [object](const std::string&, NotificationData*) {});
    center.addObserver("m", key, [object](const std::string&, NotificationData*) {});
    const stage::Weak<Object> life = object;
    // Now only the two handlers own the object. Freeing the last of them runs the destructor,
    // which calls removeObserver again while the outer call is still at work.
    object = nullptr;
    center.removeObserver(key);
    EXPECT_FALSE(life);
}

TEST_F(Notifications, dataCarriesNamedValues) {
    auto* data =
        NotificationData::create()->set("id", "7")->set("flag", 1.0)->set("box", stage::Rect{1, 2, 3, 4});
    center.addObserver("n", &a, [&](const std::string&, NotificationData* d) {
        EXPECT_EQ(d->text("id"), "7");
        EXPECT_EQ(d->number("flag"), 1);
        EXPECT_EQ(d->rect("box"), (stage::Rect{1, 2, 3, 4}));
        // A text is not converted: asked for as a number, "7" gives 0.
        EXPECT_EQ(d->number("id"), 0);
        EXPECT_EQ(d->objectNamed("none"), nullptr);
        heard = "yes";
    });
    center.post("n", data);
    EXPECT_EQ(heard, "yes");
}

TEST_F(Notifications, followTheEngine) {
    center.addObserver("androidBackButtonPressed", &a, say("back "));
    center.addObserver("applicationEnterBackground", &a, say("away "));
    // Names are compared as texts, so observers have to keep this spelling.
    center.addObserver("applicationEnterForground", &a, say("here"));
    stage::Director& director = stage::Director::get();
    director.reset();
    center.followEngine();
    stage::FrameLoop loop;
    director.dispatcher().key("back");
    loop.frame();
    loop.enterBackground();
    loop.leaveBackground();
    EXPECT_EQ(heard, "back away here");
    director.reset();
}

}  // namespace
