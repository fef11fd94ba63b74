/*
 * Checks the actions that ask about, copy and move objects: whether a ball lies in a hole, where
 * copies fall around the finger, and which layer an object belongs to. Placed puts the ball
 * somewhere, plays isObjectInPlace and reads the answer from the notes. Stamps must first name the
 * object to copy and then plays duplicateObject repeatedly. Some of these actions remember earlier
 * calls, such as the last place of the ball or the time of the last copy, so the order of the
 * steps is part of what is checked.
 */
#include "CVarsContainer.h"
#include "FeatureState.h"
#include "PlayedPictures.h"

namespace {

using stage::Node;
using stage::Point;

// A ball of 20 x 20 points, and in the middle a hole of 40 x 40 that hears whether the ball is in.
struct Placed : PlayedPictures {
    Placed() {
        CQZActionsInterfaces::ms_pTouchPointProvider = &engine;
        WUX::CVarsContainer::instance().clear();
        picture("hole.png", 40, 40, {0, 0, 255, 255});
        hole.id.setString("7");
        ball.id.setString("ball");
        // The action answers with 851 or 852, and these groups on the hole pass that on as the two
        // names the test listens to.
        notificationGroup(hole, "851").then(notify("in"));
        notificationGroup(hole, "852").then(notify("out"));
        show();
        listen("in");
        listen("out");
    }
    std::string test(Point place, const std::string& xml, bool onLayer = false) {
        ball.getEngineNode()->setPosition(place);
        notes();
        play(ball, "isObjectInPlace",
             "<qzMovedObjectId>ball</qzMovedObjectId><qzInPlaceNotification>851</qzInPlaceNotification>"
             "<qzNotInPlaceNotification>852</qzNotInPlaceNotification>" +
                 xml,
             onLayer);
        frames(3);
        const std::string told = notes();
        // Cuts off the frame number, so "2 in" becomes "in". With no answer find() gives npos,
        // which wraps to 0 when 1 is added and leaves the empty text. A second answer stays in the
        // text, so it fails the comparison too.
        return told.substr(told.find(' ') + 1);
    }

    QzObject& hole = add("regularSprite", "hole.png", {50, 50});
    QzObject& ball = add("regularSprite", "ball.png", {10, 10});
};

TEST_F(Placed, isToldToThePlace) {
    const std::string nowhere =
        "<qzPlacedObjectId>nowhere</qzPlacedObjectId><qzNotInPlaceNotification>out</"
        "qzNotInPlaceNotification>";
    const std::string at7 = "<qzPlacedObjectId>7</qzPlacedObjectId>",
                      near = at7 + "<qzInPlaceTolerance>5</qzInPlaceTolerance>";
    // The hole covers 80 to 120 both ways. With a tolerance the ball must be nearer to the middle,
    // and x and y are judged apart: 10.9 and 10 away is in, though that is 14.8 in a straight
    // line, while 11 away in x alone is out. The pointRect mode goes back to asking for the ball's
    // middle, even with a tolerance.
    const struct {
        Point place;
        std::string xml;
        const char* told;
    } cases[] = {
        {{119, 81}, at7, "in"},  // its middle counts
        {{121, 100}, at7, "out"},
        {{110.9f, 90}, near, "in"},
        {{111, 100}, near, "out"},
        {{100, 111}, near, "out"},
        {{119, 81}, near + "<qzInPlaceMode>pointRect</qzInPlaceMode>", "in"},
        {{100, 100}, "<qzPlacedObjectId>place</qzPlacedObjectId>", "in"},
        {{100, 100}, nowhere, "out"},
        {{100, 100}, nowhere + "<qzInPlaceMode>rectRect</qzInPlaceMode>", "out"},
    };
    // The id of the place may also be the name of a variable, so "place" leads to the object 7.
    WUX::CVarsContainer::instance().setVar("place", 7);
    for (const auto& row : cases) EXPECT_EQ(test(row.place, row.xml), row.told) << row.place.x << row.xml;

    engine.setTouch(finger({100, 100}).get());
    EXPECT_EQ(test({10, 10}, at7, true), "in") << "on a layer, the finger counts";
}

TEST_F(Placed, countsTheWayOfAQuickFinger) {
    const std::string across =
        "<qzPlacedObjectId>7</qzPlacedObjectId><qzInPlaceMode>rectRect</qzInPlaceMode>";
    // Each call looks at the way from the last tested place to the new one. Going from 20 to 180
    // crosses the hole although neither end touches it, and this uses the way up. At 140 the ball
    // covers 130 to 150 and misses the hole, but four times as large it covers 100 to 180 and
    // meets it.
    EXPECT_EQ(test({20, 100}, across), "out");
    EXPECT_EQ(test({180, 100}, across), "in");
    EXPECT_EQ(test({180, 100}, across), "out") << "a new way begins";
    EXPECT_EQ(test({140, 100}, across), "out");
    EXPECT_EQ(test({140, 100}, across + "<qzMovedObjectScale>4</qzMovedObjectScale>"), "in");
}

struct Stamps : PlayedPictures {
    Stamps() {
        CQZActionsInterfaces::ms_pTouchPointProvider = &engine;
        // Ends what an earlier test may have left on the page, so that the first stamp starts with
        // nothing to copy.
        WUX::FeatureStates::ofPage().endAll();
        star.scaleX.setFloat(2);
        star.scaleY.setFloat(0.5f);
        show();
    }
    // Carried out on the layer's data, because copies() counts the objects there.
    void removeSprite(QzLayer* from, QzObject* object) override { from->remove(*object); }
    void stamp(const std::string& xml) {
        play(star, "duplicateObject", xml);
        frames(2);
    }
    size_t copies() const { return layer.m_childObjects.size() - 1; }
    // The star itself is the first child, so copy 0 is the second.
    const Node& copy(size_t index) { return *layer.m_childObjects[index + 1]->getEngineNode(); }

    QzObject& star = add("regularSprite", "ball.png", {50, 50});
};

TEST_F(Stamps, fallWhereTheFingerIs) {
    engine.setTouch(finger({60, 80}).get());
    stamp("");
    EXPECT_EQ(copies(), 0u) << "of nothing yet";
    play(star, "setObjectToDuplicate");
    frames(2);
    layer.getEngineNode()->setPosition(10, 0);  // on a page that was scrolled, too
    stamp("<qzCreationRate>0.5</qzCreationRate>");
    // Comes only two frames after the one before, within its half second, so it leaves no copy.
    stamp("<qzCreationRate>0.5</qzCreationRate>");
    ASSERT_EQ(copies(), 1u);
    EXPECT_LT(seen(*layer.m_childObjects[1]).distance({60, 80}), 0.01f);
    seconds(0.5);
    EXPECT_EQ(copy(0).scaleX(), 2);
    EXPECT_EQ(copy(0).scaleY(), 0.5f);
    EXPECT_EQ(layer.m_childObjects[1]->scaleX.getFloat(), 2);

    for (int i = 0; i < 40; ++i)
        stamp(
            "<qzCreationRate>0</qzCreationRate><qzMaxDistance>10</qzMaxDistance>"
            "<qzMaxRotationAngle>30</qzMaxRotationAngle><qzScaleMargin>0.25</qzScaleMargin>");
    ASSERT_EQ(copies(), 41u);
    seconds(0.5);
    // Copy 0 fell exactly at the finger, so only copies 1 to 40, which were scattered, are
    // measured.
    const auto range = [&](auto&& of) {
        float least = of(copy(1)), most = least;
        for (size_t i = 2; i <= 40; ++i)
            least = std::min(least, of(copy(i))), most = std::max(most, of(copy(i)));
        return std::pair(least, most);
    };
    const auto isWithin = [](std::pair<float, float> found, float low, float high) {
        // The least must lie in the lowest quarter and the most in the highest. If the values are
        // spread evenly, 40 of them all miss one such quarter about once in 100,000 runs.
        const float part = (high - low) / 4;  // most of the room is used
        return found.first >= low && found.first < low + part && found.second <= high &&
               found.second > high - part;
    };
    // On the moved layer the finger is at 50, 80, and 10 percent of 200 is 20 points each way.
    // That gives 30 to 70 here and 60 to 100 for y.
    EXPECT_TRUE(isWithin(range([](const Node& n) { return n.position().x; }), 30, 70));
    EXPECT_TRUE(isWithin(range([](const Node& n) { return n.position().y; }), 60, 100));
    EXPECT_TRUE(isWithin(range([](const Node& n) { return n.rotation(); }), -30, 30));
    EXPECT_TRUE(isWithin(range([](const Node& n) { return n.scaleX(); }), 1.75f, 2.25f));

    manager.executeNotification("2850");
    frames(3);
    EXPECT_EQ(copies(), 0u);
    EXPECT_TRUE(star.getEngineNode());
}

TEST_F(PlayedPictures, moveToOtherLayers) {
    QzObject& ball = add("regularSprite", "ball.png", {50, 50});
    QzLayer& sky = addLayer(page.m_layers, "sky");
    show();
    // The node of the new layer is needed by move(), which compares it with the ball's parent.
    sky.m_tag = engine.newLayer(&sky, nullptr, -1, false);
    const auto move = [&](const std::string& type, const std::string& to) {
        play(ball, type, "<qzLayerName>" + to + "</qzLayerName>");
        frames(2);
        const std::string shown = ball.getEngineNode()->parent() == sky.getEngineNode() ? "sky " : "meadow ";
        return shown + ball.m_pLayer->name.getString();
    };
    // The first word tells where the ball is drawn, the second which layer its data names. An
    // unknown layer changes nothing, moveObjectToLayer moves only the node, and moveObjectToLayer2
    // moves both.
    EXPECT_EQ(move("moveObjectToLayer", "nowhere"), "meadow meadow");
    EXPECT_EQ(move("moveObjectToLayer", "sky"), "sky meadow");
    EXPECT_EQ(move("moveObjectToLayer", "meadow"), "meadow meadow");
    EXPECT_EQ(move("moveObjectToLayer2", "sky"), "sky sky");
}

}  // namespace
