/*
 * Tests how actions reach controllers and how objects are looked up by id. The action
 * initMoodController has the factory build an Ear under the name "ear"; later
 * sendMessageToController actions find it by that name, and it writes down which handler was
 * called. The lookup test builds nested layers and compares the order in which objects are found.
 */
#include "ActionXml.h"
#include "ControllerStructs.h"
#include "CreativeStructAdapter.h"
#include "PlayingBook.h"

namespace {

struct ControllerActions : PlayingBook {
    struct Ear : Controller {
        // The kind of init data decides the first entry, so the test sees that the mood data came
        // along.
        explicit Ear(const ControllerContext& context) : Controller(context.name) {
            heard = dynamic_cast<const QzInitMoodController*>(context.init) ? "moods " : "";
        }
        void handleTouchBegan(QzObject*) override { heard += "began "; }
        void handleTouchEnded(QzObject*) override { heard += "ended "; }
        void handleTouchMoved(QzObject*) override { heard += "moved "; }
        void handleMessage(QzObject* object, const std::string& message,
                           const std::vector<std::string>& params) override {
            heard += object->getTargetId() + ":" + message + "(" + std::to_string(params.size()) + ") ";
        }
        void clean() override {}
    };
    // Static, because the factory makes the Ear and the test holds no pointer to it.
    static inline std::string heard;
    static void SetUpTestSuite() { ControllersFactory::instance().add<Ear>("Ear"); }

    void play(const std::string& triggers, const std::string& type, const std::string& xml) {
        // Each call adds one more group to the ball and plays it directly. No touch happens; the
        // triggers merely tell the action what its group is meant for.
        QzActionsGroup& played = *ball.m_actionGroups.emplace_back(std::make_unique<QzActionsGroup>());
        fill(played, "<qzTrigger>" + triggers + "</qzTrigger>");
        played.sequences.emplace_back(std::make_unique<QzSequenceGroup>())
            ->actions.push_back(actionFrom(type, xml));
        load();
        manager.playActionGroup(&layer, &ball, &played);
        frames(2);
    }
    QzObject& ball = addObject(layer, "ball");
};

TEST_F(ControllerActions, bringMessagesOrElseTheTouchOfTheirGroup) {
    const std::string ear = "<qzControllerName>ear</qzControllerName>";
    play("onTap", "sendMessageToController", ear);
    EXPECT_EQ(journal("alert").size(), 2u) << "there is no such controller yet";
    play("onTap", "initMoodController", ear + "<qzControllerType>Ear</qzControllerType>");
    EXPECT_EQ(heard, "moods ");

    // Without a message the triggers choose the handler: began wins over ended and ended over
    // moved, even when written the other way round. An empty qzMessage is still a message, with 0
    // parameters.
    const char* cases[][3]{
        {"onTouchesMoved+onTouchesEnded+onTouchesBegan", "", "began "},
        {"onTouchesMoved+onTouchesEnded", "", "ended "},
        {"onTouchesMoved", "", "moved "},
        {"onTap", "", ""},
        {"onTouchesBegan", "<qzMessage/>", "ball:(0) "},
        {"onTap",
         "<qzMessage>hop</qzMessage><qzMessageParams>1</qzMessageParams><qzMessageParams>2</qzMessageParams>",
         "ball:hop(2) "},
    };
    for (const auto& [triggers, xml, expected] : cases) {
        heard.clear();
        play(triggers, "sendMessageToController", ear + xml);
        EXPECT_EQ(heard, expected) << triggers << xml;
    }
}

TEST_F(ControllerActions, findObjectsOfALayerBeforeThoseOfItsSubLayersAndOfTheNextLayer) {
    // The sky is filled first and yet expected last, so the order comes from the layers and not
    // from the time of adding.
    QzObject& last = addObject(addLayer(getScene()->m_layers, "sky"), "ball");
    QzObject& inner = addObject(addLayer(layer.m_subLayers, "flowers"), "balloon");
    QzObject& bal = addObject(layer, "bal");
    CreativeStructAdapter adapter;
    EXPECT_EQ(adapter.findObjectsInScene(getScene(), "ball"), (std::list{&ball, &inner, &last}));
    EXPECT_EQ(adapter.findObjectInScene(getScene(), "ball"), &ball);
    // ball was added before bal and begins with the same letters, so the search for one object
    // must compare the whole id. The search for several also takes balloon for ball.
    EXPECT_EQ(adapter.findObjectInScene(getScene(), "bal"), &bal);
    EXPECT_EQ(adapter.findObjectInScene(getScene(), "ba"), nullptr);
}

}  // namespace
