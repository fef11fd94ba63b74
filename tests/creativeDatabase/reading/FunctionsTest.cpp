/*
 * Checks functions defined in content: they are read from XML, called with named or ordered values
 * and played as an action group. The fixture registers itself as the executor, so a call ends in
 * playActionGroup, which notes the group, the object and the height of the jump. Through these
 * notes the test sees whether a call got through, which value arrived and how long the group
 * lives.
 */
#include "INotificationExecutor.h"
#include "MotionStructs.h"
#include "Reading.h"
#include "ValueBags.h"

namespace {

// Plays groups by noting how high they jump.
struct ContentFunctions : Reading, INotificationExecutor {
    // The executor is a static pointer, so it has to be cleared again before the fixture is gone.
    ContentFunctions() { CQZActionsInterfaces::ms_pExecutor = this; }
    ~ContentFunctions() override { CQZActionsInterfaces::ms_pExecutor = nullptr; }
    void executeNotification(const std::string&, QzObject*) override {}
    void executeTargetedNotification(const std::string&, QzObject*) override {}
    bool playActionGroup(QzLayer*, QzObject* object, QzActionsGroup* group, float, bool,
                         stage::Action* last) override {
        played = group;
        // A cast to a reference throws if the action is of another kind, so a wrong group fails
        // here at once.
        const auto& jump = dynamic_cast<QzActionStructJump&>(*group->sequences.at(0)->actions.at(0));
        height = jump.actionHeigth.getFloat();
        ran = object;
        // Running the last action on the scene is what keeps the group alive. With keeps false it
        // is left out, and false is returned.
        if (keeps) scene->run(last);
        return keeps;
    }
    stage::Weak<QzActionsGroup> played;
    QzObject* ran = nullptr;
    float height = 0;
    bool keeps = true;
};

// The parameter is defined and used with a dollar sign, but a caller names it without one.
const std::string hop =
    "<qzFunction name='hop'><qzFunctionParams><qzFunctionParamDef name='$height'/></qzFunctionParams>"
    "<qzFunctionBody><qzActionsGroup><qzAction qzType='jumpBy'><qzActionHeigth>$height</qzActionHeigth>"
    "</qzAction></qzActionsGroup></qzFunctionBody></qzFunction>";

TEST_F(ContentFunctions, playTheirGroupWithTheGivenValues) {
    ASSERT_EQ(read(hop), "");
    QzObject duck;
    using Named = std::map<std::string, std::string>;
    EXPECT_TRUE(functions.runFunction("hop", &duck, Named{{"height", "30"}}));
    EXPECT_EQ(height, 30);
    WUX::ParamsContainer values;
    // A call with fewer values than parameters is refused. Once 40 is added it becomes the first
    // parameter, the height.
    EXPECT_FALSE(functions.runFunction("hop", &duck, values));
    values.add("40");
    EXPECT_TRUE(functions.runFunction("hop", &duck, values));
    EXPECT_EQ(height, 40);
    EXPECT_EQ(ran, &duck);

    // The group lives until it has been played, or until the end of the frame.
    EXPECT_TRUE(played);
    frames(3);
    EXPECT_FALSE(played);
    // Now the executor declines to play. The call still counts as made, but nothing holds the
    // group beyond the frame.
    keeps = false;
    EXPECT_TRUE(functions.runFunction("hop", &duck, values));
    frame();
    EXPECT_FALSE(played);

    // Cleared first, so that the check at the end proves that none of the refused calls reached
    // the executor.
    ran = nullptr;
    EXPECT_FALSE(functions.runFunction("fly", &duck, Named{}));
    // The names must match exactly: a dollar sign too many or one unknown extra name refuses the
    // whole call.
    EXPECT_FALSE(functions.runFunction("hop", &duck, Named{{"$height", "30"}}));
    EXPECT_FALSE(functions.runFunction("hop", &duck, Named{{"height", "30"}, {"speed", "2"}}));
    EXPECT_EQ(ran, nullptr);
    EXPECT_EQ(read(hop), "book.xml:1: Error: The qzFunction hop is defined more than once.\n");
}

}  // namespace
