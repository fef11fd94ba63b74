/*
 * Plays actions by type name and XML, nearly all on one ball, and checks what they leave behind in
 * nodes, objects, variables, sounds and page turns. The usual course is play(), then frame() or
 * seconds() to let the action run, then a look at the result. Derived fixtures override functions
 * of the book or stand in as the functions manager, so that a test can see what an action asks
 * for.
 */
#include <cmath>
#include <cstring>

#include "IFunctionsManager.h"
#include "Layer.h"
#include "Numbers.h"
#include "PlayedActions.h"
#include "ProgressTimer.h"
#include "QZSimpleAudioEngine.h"
#include "ShownLayers.h"
#include "TestFolders.h"
#include "TextField.h"
#include "UserDataService.h"

namespace {

using stage::text;

TEST_F(PlayedActions, changeHowAnObjectLooks) {
    // Lasts one second, so the look after half a second catches the action midway and the one
    // after 1.1 seconds finds it finished.
    const std::string second = "<qzActionDuration>1</qzActionDuration>";
    // Percentages refer to a page of 1024 by 768. Moving by 50 ends at 512. For scaleToFit, 50
    // percent is 512, or 5 times the width of 102.4, and 25 percent is 192, or 2 times the height
    // of 96. It begins a frame later than the others, so midway it has gone 29/60 of the way: 1 +
    // 4 * 29/60 = 2.93. A missing blue counts as 0, while green goes from 255 to 127 through 191.
    // For breathe one way takes two seconds, so 1.1 seconds give 1 + 2 * 0.55 = 2.1, still on the
    // move.
    const struct {
        const char* type;
        std::string xml;
        const char* half;  // x y, scales, rotation, opacity, colour, shown: after half a second
        const char* end;
    } cases[] = {
        {"moveBy", second + "<qzFinalPosition x='50' y='0'/>", "256 0", "512 0"},
        {"scale", second + "<qzScaleTo>3</qzScaleTo>", "0 0 2 2", "0 0 3 3"},
        {"scaleXy", second + "<qzScaleX>3</qzScaleX>", "0 0 2 1", "0 0 3 1"},
        {"scaleBy", second + "<qzScaleXBy>3</qzScaleXBy><qzScaleYBy>1</qzScaleYBy>", "0 0 2 1", "0 0 3 1"},
        {"scaleToFit", second + "<qzActionWidth>50</qzActionWidth><qzActionHeigth>25</qzActionHeigth>",
         "0 0 2.93 1.48", "0 0 5 2"},
        {"adjustImage", "<qzActionWidth>10</qzActionWidth><qzActionHeigth>25</qzActionHeigth>", "0 0 1 2",
         "0 0 1 2"},
        {"rotate", second + "<qzActionRotateAngle>90</qzActionRotateAngle>", "0 0 1 1 45", "0 0 1 1 90"},
        {"fadeIn", second, "0 0 1 1 0 128", "0 0 1 1 0 255"},
        {"fadeTo", second + "<qzOpacity>55</qzOpacity>", "0 0 1 1 0 155", "0 0 1 1 0 55"},
        {"opacity", "<qzOpacity>55</qzOpacity>", "0 0 1 1 0 55", "0 0 1 1 0 55"},
        {"color", second + "<qzRedPercentage>100</qzRedPercentage><qzGreenPercentage>50</qzGreenPercentage>",
         "0 0 1 1 0 255 255 191 128", "0 0 1 1 0 255 255 127 0"},
        {"makeInvisible", "", "0 0 1 1 0 255 255 255 255 0", "0 0 1 1 0 255 255 255 255 0"},
        {"breathe", "<qzScaleX>3</qzScaleX><qzActionEaseRate>1</qzActionEaseRate>", "0 0 1.5 1", "0 0 2.1 1"},
    };
    // Lists the values in the order of the table, rounded to two places because steps of a frame
    // seldom end on round numbers.
    const auto seen = [&] {
        const stage::Node& n = *ball.getEngineNode();
        std::string all;
        for (const float value :
             {n.position().x, n.position().y, n.scaleX(), n.scaleY(), n.rotation(), float(n.opacity()),
              float(n.color().r), float(n.color().g), float(n.color().b), float(n.visible())})
            all += text(std::round(value * 100) / 100) + " ";
        return all;
    };
    for (const auto& row : cases) {
        // New nodes for each row, or the changes of one row would carry over into the next. The
        // size is set again for the same reason.
        if (ball.getEngineNode()) unloadLayer(&layer);
        load();
        ball.getEngineNode()->setContentSize({102.4f, 96});
        play(row.type, row.xml);
        frame();
        seconds(0.5);
        // Only as many values are compared as the row spells out.
        EXPECT_EQ(seen().substr(0, strlen(row.half)), row.half) << row.type;
        seconds(0.6);
        EXPECT_EQ(seen().substr(0, strlen(row.end)), row.end) << row.type;
    }
}

TEST_F(PlayedActions, scaleWithoutASizeOrAWay) {
    load();
    // The ball's node has no size yet, so no factor can be worked out and the scale has to stay 1.
    play("scaleToFit", "<qzActionWidth>50</qzActionWidth><qzActionHeigth>25</qzActionHeigth>");
    play("adjustImage", "<qzActionWidth>50</qzActionWidth>");
    seconds(1);
    EXPECT_EQ(ball.getEngineNode()->scale(), 1);
    // From 2 to 2 there is no distance, so the share already covered cannot be found by dividing
    // by it; the scale must still come out as 2.
    play("scale",
         "<qzScaleTo>2</qzScaleTo><qzScaleFrom>2</qzScaleFrom><qzResumeFromStoppedState>yes"
         "</qzResumeFromStoppedState><qzActionDuration>1</qzActionDuration>");
    frames(2);
    EXPECT_EQ(ball.getEngineNode()->scale(), 2);
}

TEST_F(PlayedActions, leaveANotificationForLater) {
    // The second name has to replace the first, not join it.
    for (const char* name : {"2101", "2102"}) {
        play("setPersistentNotification", "<qzNotificationId>" + std::string(name) + "</qzNotificationId>");
        frame();
        EXPECT_EQ(gPersistentNotification, name);
    }
}

TEST_F(PlayedActions, showErrorMessages) {
    play("showErrorMessage", "<qzMessageHeader>Unknown</qzMessageHeader><qzMessageText>fly</qzMessageText>");
    frame();
    const auto boxes = journal("message");
    ASSERT_EQ(boxes.size(), 1u);
    EXPECT_NE(boxes[0].find("fly"), std::string::npos);
}

TEST_F(PlayedActions, breatheBackToTheScaleOfTheObject) {
    // Set before load(), so the node starts at 2. Only the height is given to the action, and the
    // width has to stay at 2.
    ball.scale.setFloat(2);
    load();
    play("breathe", "<qzScaleY>4</qzScaleY><qzActionEaseRate>1</qzActionEaseRate>");
    const stage::Node& node = *ball.getEngineNode();
    // Two seconds up to 4 and two seconds back to 2. The extra frame in each wait is why the
    // values are compared with a tolerance.
    for (const float height : {4.f, 2.f}) {
        seconds(2 + 1 / 60.0);
        EXPECT_NEAR(node.scaleX(), 2, 0.02);
        EXPECT_NEAR(node.scaleY(), height, 0.05);
    }
}

TEST_F(PlayedActions, fadeEachPictureOfALayer) {
    load();
    // Aimed at the layer instead of the ball: the fade goes to the pictures in it, and the layer's
    // own node keeps 255.
    play("fadeOut", "<qzActionDuration>1</qzActionDuration>", "layer");
    seconds(2);
    EXPECT_EQ(ball.getEngineNode()->opacity(), 0);
    EXPECT_EQ(layer.getEngineNode()->opacity(), 255);
}

TEST_F(PlayedActions, bringAnObjectToTheFront) {
    QzObject& bush = addObject(layer, "bush", 7);
    play("bringToFront");
    frame();
    // One above the bush, whose own order is left alone.
    EXPECT_EQ(ball.getEngineNode()->zOrder(), 8);
    EXPECT_EQ(ids(layer), "bush ball ");
    EXPECT_EQ(bush.zOrder.getInt(), 7);
}

TEST_F(PlayedActions, emitCopiesOfAnObject) {
    // One copy is asked for by play() and one by each of three touches, yet at most two may exist
    // at a time.
    const std::string twoAtMost = "<qzDuration>1</qzDuration><qzMaxInstances>2</qzMaxInstances>";
    play("emitObject", twoAtMost);
    for (int i = 0; i < 3; ++i) {
        frames(2);
        touch(ball);
    }
    frames(2);
    // The ball and two copies.
    ASSERT_EQ(layer.m_childObjects.size(), 3u);
    EXPECT_GT(layer.m_childObjects[1]->getEngineNode()->zOrder(), ball.getEngineNode()->zOrder());
    // A copy has lost its actions; otherwise it could emit copies of its own.
    EXPECT_TRUE(layer.m_childObjects[1]->m_actionGroups[0]->sequences[0]->actions.empty());
    seconds(1.1);
    // The copies go when their second is over, which makes room for the next touch to emit one.
    EXPECT_EQ(layer.m_childObjects.size(), 1u);
    touch(ball);
    frame();
    EXPECT_EQ(layer.m_childObjects.size(), 2u);
}

TEST_F(PlayedActions, keepVariables) {
    const TestFolders folders;
    auto& kept = WUX::UserDataService::instance();
    kept.forget();
    const auto set = [&](const char* value, const char* how) {
        play("setVariable", std::string("<qzVariable>coins</qzVariable><qzOperator><qzScript>") + value +
                                "</qzScript></qzOperator>" + how);
        frame();
    };
    set("return 3", "<qzSave>1</qzSave>");
    set("return nothing(", "<qzSave>1</qzSave>");
    // What get() returns after forget() must have been saved. The expected 33 is the variable and
    // the saved value side by side, both still 3 after the script that fails.
    kept.forget();
    EXPECT_EQ(variable("coins") + kept.get("coins"), "33") << "a failure changes neither";

    set("return 4", "<qzSaveLater>yes</qzSaveLater>");
    // Writes what was set with qzSaveLater. The memory of both containers is emptied afterwards,
    // so the 4 can only come from what was saved.
    play("savePendingVariables");
    frame();
    kept.forget();
    WUX::CVarsContainer::instance().clear();
    play("loadVariable", "<qzVariable>coins</qzVariable>");
    // The variable is there before a frame has run, so actions that follow can use it; the frame
    // must not change it.
    EXPECT_EQ(variable("coins"), "4") << "at once";
    frame();
    EXPECT_EQ(variable("coins"), "4");
    play("setVariable", "<qzVariable>coins</qzVariable><qzSave>1</qzSave>");  // to nothing at all
    frame();
    // Without an operator there is no new value, and both places keep 4.
    EXPECT_EQ(variable("coins") + kept.get("coins"), "44");
    kept.forget();
}

TEST_F(PlayedActions, changeTextsWhereThereAreAny) {
    load();
    // The ball is no text field yet, so these two have nothing to work on and must pass without
    // harm.
    play("setLabelText", "<qzText>no label</qzText>");
    play("openKeyboard");
    frame();
    auto* label = stage::TextField::create("name", "", 20);
    layer.getEngineNode()->addChild(label);
    // The ball's node is now the label, so the same actions aimed at the ball find a text.
    ball.m_pEngineNode = label;
    play("setLabelText", "<qzInteger>5</qzInteger>");
    frame();
    EXPECT_EQ(label->text(), "5");
    // Given both, the text wins over the number.
    play("setLabelText", "<qzInteger>5</qzInteger><qzText>five</qzText>");
    frame();
    EXPECT_EQ(label->text(), "five");
    play("openKeyboard");
    frame();
    EXPECT_TRUE(label->attached());
    play("closeKeyboard");
    frame();
    EXPECT_FALSE(label->attached());
}

TEST_F(PlayedActions, fillBars) {
    load();
    // The ball is no bar yet, and this must do no harm.
    play("progressTo", "<qzPercent>35</qzPercent>");  // of a ball
    frame();
    auto* bar = stage::ProgressTimer::create(nullptr);
    layer.getEngineNode()->addChild(bar);
    ball.m_pEngineNode = bar;
    play("progressTo", "<qzPercent>35</qzPercent>");
    frame();
    play("progressBy", "<qzPercent>10</qzPercent><qzDuration>1</qzDuration>");
    frame();
    seconds(0.5);
    // Half of the 10 is added after half a second: 35 + 5 = 40.
    EXPECT_NEAR(bar->percentage(), 40, 0.01);
}

TEST_F(PlayedActions, switchTouchesOfLayersByName) {
    load();
    auto* plane = stage::Layer::create();
    add(plane);
    QzLayer& sky = addLayer(getScene()->m_layers, "sky");
    sky.m_pEngineNode = plane;
    play("enableTouch");
    frame();
    EXPECT_TRUE(plane->touchEnabled());
    // Naming grass leaves the plane of sky touchable; naming sky switches it off.
    for (const char* name : {"grass", "sky"}) {
        play("enableDisableLayerTouch", "<qzData>" + std::string(name) + "</qzData>");
        frame();
        EXPECT_EQ(plane->touchEnabled(), name == std::string("grass"));
    }
}

// Says which functions are run.
struct FunctionActions : PlayedActions, IFunctionsManager {
    // The pointer is global, so the destructor clears it again, or later tests would call an
    // object that no longer exists.
    FunctionActions() { CQZActionsInterfaces::ms_pFunctionsManager = this; }
    ~FunctionActions() override { CQZActionsInterfaces::ms_pFunctionsManager = nullptr; }
    bool createFunctionFromXml(const TiXmlElement&, std::string&) override { return false; }
    void clearManager() override {}
    bool runFunction(const std::string&, QzObject*, const WUX::ParamsContainer&) override { return false; }
    bool runFunction(const std::string& name, QzObject* object,
                     const std::map<std::string, std::string>& values) override {
        // at() throws if the parameter has not arrived, which fails the test.
        note(object->getTargetId() + " " + name + " " + values.at("height"));
        return true;
    }
};

TEST_F(FunctionActions, runWithTheirValues) {
    play("runqzFunction", "<qzName>jump</qzName><qzFunctionParams height='3'/>");
    frame();
    EXPECT_EQ(notes(), "1 ball jump 3");
    play("runScript", "<qzScript>height = 4</qzScript>");
    frame();
    std::string height;
    // Reads the variable back through the scripts, which shows that it outlives the action that
    // set it.
    scripts.evaluate("return height", height);
    EXPECT_EQ(height, "4");
    // There is no such behaviour, so all that can be checked is the message in the log.
    play("runBehaviorMethod", "<qzBehaviorName>cat</qzBehaviorName>");
    frame();
    EXPECT_NE(journal("log").back().find("Failed to find behavior name cat on target id "),
              std::string::npos);
}

// --- Pages

struct PageActions : PlayedActions {
    bool getInTransition() const override { return turning; }
    void goTo(int to, int transition, float duration, bool) override {
        // Keeps only the latest request, as target page, transition and duration.
        asked = std::to_string(to) + " " + std::to_string(transition) + " " + text(duration);
        turning = !refuses;
    }
    std::string asked;
    bool turning = false, refuses = false;
};

TEST_F(PageActions, areTurned) {
    addScene("pond").transactionPrevTime.setFloat(3);
    addScene("wood");
    book.transactionNextTime.setFloat(2);
    // The duration comes from the action if it has one, even 0, then from the page or the book:
    // going back to pond takes its own 3, going on takes the book's 2. After the last page comes
    // page 0. The text in asked is not cleared between rows, so the row with the unknown id
    // 1000000, which turns no page, expects what the row above it left.
    const struct {
        int from;
        const char* type;
        const char* xml;
        const char* asked;
    } cases[] = {
        {0, "nextScene", "", "1 4 2"},
        {0, "moveToScene", "<qzSceneName>wood</qzSceneName>", "2 4 2"},
        {0, "moveToScene", "<qzSceneId>1</qzSceneId><qzTransactionNextTime>0</qzTransactionNextTime>",
         "1 4 0"},
        {1, "moveToScene", "<qzSceneId>1000000</qzSceneId>", "1 4 0"},
        {1, "goToRecentScene", "", "1 4 3"},
        {2, "nextScene", "", "0 4 2"},
    };
    for (const auto& row : cases) {
        page = row.from;
        // goTo() sets this, and the next row would otherwise start in the middle of a turn.
        turning = false;
        play(row.type, row.xml);
        frame();
        EXPECT_EQ(asked, row.asked) << row.type << " " << row.xml;
    }
}

// --- Layers

TEST_F(PlayedActions, loadLayers) {
    QzLayer& sky = addLayer(getScene()->m_layers, "sky");
    play("loadLayer", "<qzData>sky</qzData><qzZIndex>0</qzZIndex><qzBasePosition x='50' y='50'/>");
    layer.getEngineNode()->setZOrder(10);
    frame();
    ASSERT_TRUE(sky.getEngineNode());
    // 50 percent of 1024 and of 768.
    EXPECT_EQ(sky.getEngineNode()->position(), (stage::Point{512, 384}));
    EXPECT_EQ(sky.getEngineNode()->zOrder(), 0);

    play("toggleVisibleLayerByName", "<qzData>sky</qzData>");
    frame();
    EXPECT_FALSE(sky.getEngineNode()->visible());
    play("unLoadLayer", "<qzData>sky</qzData>");
    frame();
    EXPECT_FALSE(sky.getEngineNode());
    play("loadLayerBeforeLayer", "<qzDataList>sky</qzDataList><qzDataList>grass</qzDataList>");
    frame();
    // One below grass, which was put at 10 above.
    EXPECT_EQ(sky.getEngineNode()->zOrder(), 9);
}

struct LeavingObjects : PlayedActions {
    // Both the book and the engine hear of an object that leaves.
    void removeSprite(QzLayer* from, QzObject* object) override {
        // An object without a node has already left, so it is noted once even when both tell of
        // it.
        if (!object->getEngineNode()) return;
        note(object->id.getString());
        object->getEngineNode()->removeFromParent();
        object->m_pEngineNode = nullptr;
        // Comes last, because the object is still used until here.
        from->remove(*object);
    }
};

TEST_F(LeavingObjects, takeTheirActionsWithThem) {
    QzLayer& sky = addLayer(getScene()->m_layers, "sky");
    QzObject& star = addObject(sky, "star", 5);
    QzObject& waiting = addObject(sky, "12900");
    // The notification is due a second after the touch, which leaves time to remove the object
    // first.
    group(waiting, "onTap").then(delay(1)).then(notify("2101"));
    listen("2101");
    PlayingBook::loadLayer(&sky, nullptr, 0, 0, -1, true, false);
    touch(waiting);
    frame();
    play("loadLayer", "<qzData>sky</qzData><qzClearActivityIndicators>yes</qzClearActivityIndicators>");
    seconds(2);
    // No 2101 among the notes: the waiting action has gone together with its object.
    EXPECT_EQ(notes(), "2 12900");
    EXPECT_EQ(ids(sky), "star ");
    // Loading has also put the star's order of 5 back to the default.
    EXPECT_TRUE(star.zOrder.atDefault());

    play("deleteObject");
    frame();
    EXPECT_EQ(notes(), "1 ball");
    EXPECT_EQ(ids(layer), "");
}

TEST_F(PlayedActions, loadNoLayerOntoThePageThatCameMeanwhile) {
    QzLayer& sky = addLayer(getScene()->m_layers, "sky");
    addScene("pond");
    // The page changes between the request and the loading in the first round only. That round has
    // to come first, since the second one leaves sky with a node.
    for (const bool turned : {true, false}) {
        play("loadLayerAsync", "<qzData>sky</qzData>");
        frame();
        page = turned;
        frames(3);
        EXPECT_EQ(!sky.getEngineNode(), turned);
        page = 0;
    }
}

// --- Sounds

struct SoundActions : PlayedActions {
    void stopSounds(std::vector<soundItem>& sounds) override {
        // Stops the voices in the real engine, so the test can count what still plays.
        for (const soundItem& sound : sounds) audio.stopEffect(int(sound.id));
        sounds.clear();
    }
    void sing(QzObject& who, const char* repeat, const char* ends) {
        play("playSound", "<qzFile>tone.wav</qzFile><qzActionRepeat>" + std::string(repeat) +
                              "</qzActionRepeat><qzStopDuringTransition>" + ends +
                              "</qzStopDuringTransition>");
        frame();
        // The action plays on the ball, so for anyone else the list of sounds is handed over and
        // the ball's is left empty.
        if (&who != &ball) who.m_playingSounds = std::exchange(ball.m_playingSounds, {});
    }
    qzSimpleAudioEngine::QZSimpleAudioEngine& audio =
        qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
};

TEST_F(SoundActions, areKnownToTheirObjectsAsLongAsTheyPlay) {
    const TestFolders folders;
    folders.writeSound("content/tone.wav");
    QzObject& bird = addObject(layer, "bird");

    sing(ball, "1", "yes");
    // Long enough for the tone to end; its entry has to be gone from the list once the next one
    // starts.
    seconds(1);
    sing(ball, "99", "yes");
    EXPECT_EQ(ball.m_playingSounds.size(), 1u) << "the first one has ended";
    sing(bird, "99", "no");
    // Stops the ball's sound, while the bird's, which is not to end with the page, plays on.
    play("stopSound", "<qzData>stopSoundOnAllObjects</qzData>");
    frame();
    EXPECT_EQ(bird.m_playingSounds.size(), 1u);
    ASSERT_EQ(audio.voices().size(), 1u) << "what may cross pages plays on";
    EXPECT_EQ(audio.voices()[0].id, int(bird.m_playingSounds[0].id));
    // The engine is shared, so the bird's endless tone would otherwise reach into other tests.
    audio.reset();
}

}  // namespace
