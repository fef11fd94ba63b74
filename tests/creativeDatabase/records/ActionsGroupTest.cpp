/*
 * Checks how action groups are started by notifications, by name and from scripts, and how they
 * are copied and written. The fixture registers itself as the executor, so a group that is asked
 * to play only adds its name to played. onShow() makes an object that listens for "2050", post()
 * sends that notification and answers who played. The order of the names is the order of
 * registration, and tests can change objects in the middle of a delivery through meanwhile.
 */
#include <functional>

#include "Actions.h"
#include "CQZActionsInterfaces.h"
#include "IFunctionsManager.h"
#include "INotificationExecutor.h"
#include "LogicStructs.h"
#include "NotificationCenter.h"
#include "QzLayer.h"
#include "RecordXml.h"
#include "Run.h"
#include "StructFactories.h"

namespace {

// Stands for the running book: says which groups were asked to play, and does something meanwhile.
struct ActionGroups : Run, INotificationExecutor {
    ActionGroups() { CQZActionsInterfaces::ms_pExecutor = this; }
    ~ActionGroups() override { CQZActionsInterfaces::ms_pExecutor = nullptr; }

    bool playActionGroup(QzLayer*, QzObject*, QzActionsGroup* group, float, bool, stage::Action*) override {
        played += group->name.getString() + " ";
        // Runs while the notification is still being delivered. It is emptied before the call, so
        // it happens once, for the first group that plays.
        if (meanwhile) std::exchange(meanwhile, nullptr)();
        // A refusal still shows up in played, so tests can tell being asked from having started.
        return !refuses;
    }
    void executeNotification(const std::string&, QzObject*) override {}
    void executeTargetedNotification(const std::string&, QzObject*) override {}

    // An object on show, with a group that waits for "2050" and one for a finger.
    std::unique_ptr<QzObject> onShow(const std::string& name) {
        auto object = std::make_unique<QzObject>();
        // Both groups have the same name and identifier and differ in their trigger, so a name
        // that appears once per object shows that the onTap group stayed silent.
        for (const char* trigger : {"notification", "onTap"}) {
            auto group = std::make_unique<QzActionsGroup>();
            group->name.setString(name);
            group->trigger.setFlags(trigger);
            group->notificationIdentifyer.setString("2050");
            object->m_actionGroups.push_back(std::move(group));
        }
        show(*object);
        return object;
    }
    // Gives the object a layer and a node before it registers, as it would have in a running book.
    void show(QzObject& object) {
        object.m_pLayer = &layer;
        object.m_pEngineNode = add(stage::Node::create());
        object.registerNotificationHandlers();
    }
    std::string post() {
        played.clear();
        WUX::NotificationCenter::sharedNotificationCenter().post("2050");
        return played;
    }

    QzLayer layer;
    std::string played;
    std::function<void()> meanwhile;
    bool refuses = false;
};

TEST_F(ActionGroups, reachTheGroupsThatWaitWhileTheirObjectIsOnShow) {
    const auto ball = onShow("ball"), cat = onShow("cat");
    EXPECT_EQ(post(), "ball cat ");
    EXPECT_EQ(ball->m_triggerCount, 1);
    refuses = true;
    post();
    EXPECT_EQ(ball->m_triggerCount, 1) << "only what started counts";

    // This is the object's own reset(), which ends its time on show. The object itself lives on
    // and can be shown again.
    ball->reset();
    EXPECT_EQ(post(), "cat ");
    show(*ball);
    ball->registerNotificationHandlers();
    // The ball registered anew, so it now comes after the cat.
    EXPECT_EQ(post(), "cat ball ") << "once, though it was registered twice";
}

TEST_F(ActionGroups, aCopyOfARunningObjectStartsAfresh) {
    const auto ball = onShow("ball");
    QzActionsGroup& group = *ball->m_actionGroups[0];
    // Gives the group and the object both running state and lasting values, to see which of them a
    // copy takes over.
    group.m_run = stage::Delay::create(1);
    group.m_runCount = 3;
    ball->m_touchScaleX = 2;
    ball->m_tag = 12;

    const auto copy = ball->clone();
    // The run, the tag, the node and the layer belong to the original and are left behind, while
    // the run count and the touch scale are copied.
    EXPECT_FALSE(copy->m_actionGroups[0]->m_run);
    EXPECT_EQ(copy->m_actionGroups[0]->m_runCount, 3);
    EXPECT_EQ(copy->m_touchScaleX, 2);
    EXPECT_EQ(copy->m_tag, -1);
    EXPECT_FALSE(copy->m_pEngineNode || copy->m_pLayer);
    // The copy is still alive here, with the same groups, but only the original answers: copying
    // doesn't register.
    EXPECT_EQ(post(), "ball ");

    // What an assignment replaces listens no more.
    *ball = QzObject();
    EXPECT_EQ(post(), "");
}

TEST_F(ActionGroups, mayDeleteCopyAndReplaceWhoeverHearsThem) {
    auto ball = onShow("ball"), cat = onShow("cat"), dog = onShow("dog");
    // All of this happens inside the ball's turn, so the delivery under way must cope with a
    // listener that is deleted, one that loses its groups and one that is replaced.
    meanwhile = [&] {
        ball.reset();                 // the very object that is being asked
        dog->m_actionGroups.clear();  // one that would have been next
        *cat = *cat->clone();
        show(*cat);
    };
    // The new cat registered during this delivery and isn't reached by it; the next post finds it.
    EXPECT_EQ(post(), "ball ");
    EXPECT_EQ(post(), "cat ");
}

TEST_F(ActionGroups, playByNameAndFunctionsRunForScripts) {
    // Notes the object that "jump" ran on. The overload with a map isn't the one scripts are
    // expected to use, so it answers false.
    struct : IFunctionsManager {
        QzObject* ranOn = nullptr;
        bool createFunctionFromXml(const TiXmlElement&, std::string&) override { return false; }
        void clearManager() override {}
        bool runFunction(const std::string& name, QzObject* object, const WUX::ParamsContainer&) override {
            if (name == "jump") ranOn = object;
            return true;
        }
        bool runFunction(const std::string&, QzObject*, const std::map<std::string, std::string>&) override {
            return false;
        }
    } functions;
    CQZActionsInterfaces::ms_pFunctionsManager = &functions;
    const auto ball = onShow("ball");
    // The test owns the handle and goes on using it after the object has been reset.
    const std::unique_ptr<WUX::ComponentHandle> handle(ball->getComponent("IXmlEngineComponent"));
    auto* engine = static_cast<WUX::IXmlEngineComponent*>(handle->face());
    // Two groups are called "ball", but one of them plays.
    EXPECT_TRUE(engine->activateActionsGroup("ball"));
    EXPECT_EQ(played, "ball ");
    // An empty name matches no group.
    EXPECT_FALSE(engine->activateActionsGroup(""));
    engine->runqzFunction("jump", {});
    EXPECT_EQ(functions.ranOn, ball.get());

    ball->reset();
    functions.ranOn = nullptr;
    // After the reset the component can still be called, but neither a group nor a function is
    // started through it.
    EXPECT_FALSE(engine->activateActionsGroup("ball"));
    engine->runqzFunction("jump", {});
    EXPECT_EQ(functions.ranOn, nullptr);
    // The manager is a local variable, so the global pointer to it has to go before the test ends.
    CQZActionsInterfaces::ms_pFunctionsManager = nullptr;
}

TEST(ActionsGroup, isWrittenWithAllItConsistsOf) {
    const std::string condition =
        "<qzOperator><qzType>not</qzType><qzOperator><qzVariable>score</qzVariable></qzOperator></"
        "qzOperator>";
    QzActionsGroup group;
    // The text uses the attribute "up" and puts the sequence first. Writing gives "level" instead
    // and puts the sequence after the condition.
    ASSERT_EQ(fill(group, "<qzSequenceGroup /><qzApplyOn up=\"2\">layer</qzApplyOn>" + condition), "");
    auto& actions = group.sequences.at(0)->actions;
    actions.push_back(CCreativeStructActionsFactory::instance().create(valueOf(CActionTypeEnumData, "fill")));
    // A function call comes from a factory of its own and is written as qzFunctionCall, not as
    // qzAction.
    actions.push_back(CDynamicSturctFactory::instance().create(".paint"));
    actions[1]->call.setString("canvas.paint");
    auto score = std::make_unique<QzActionStructVariable>();
    score->type.setEnum(valueOf(CActionTypeEnumData, "setVariable"));
    score->variable.setString("score");
    // Takes a copy of the operand inside "not", so the group's condition stays whole and the same
    // variable is written in both places.
    score->variableOperator = copyOf(*group.condition->operands[0]);
    actions.push_back(std::move(score));

    const std::string text =
        "<qzApplyOn level=\"2\">layer</qzApplyOn>" + condition +
        "<qzSequenceGroup><qzAction><qzType>fill</qzType></qzAction>"
        "<qzFunctionCall><qzCall>canvas.paint</qzCall></qzFunctionCall>"
        "<qzAction><qzType>setVariable</qzType><qzVariable>score</qzVariable><qzOperator><qzVariable>score</"
        "qzVariable></qzOperator>"
        "</qzAction></qzSequenceGroup>";
    EXPECT_EQ(written(group), text);
    // A copied group must bring along its condition, its sequences and the operator inside the
    // action, or its text would differ.
    EXPECT_EQ(written(QzActionsGroup(group)), text);
}

}  // namespace
