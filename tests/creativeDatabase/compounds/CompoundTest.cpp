/*
 * Checks how compounds, objects described by a few XML settings, are expanded into ordinary action
 * groups and helper objects. A test adds a compound to the layer, expands the whole book and
 * compares the text of the resulting groups, then often what would be saved. Some compounds are
 * saved with their groups, while others leave them out and rely on expansion after loading.
 * Expansion may run repeatedly over the same book, so it must not add its results twice.
 */
#include "CCompundsFactory.h"
#include "GroupBuilder.h"
#include "GroupText.h"
#include "NewActions.h"
#include "OpenBook.h"
#include "RecordXml.h"

namespace {

struct Compound : OpenBook {
    QzLayer& layer = addLayer(addScene("one").m_layers, "toys");

    // The XML holds the object's settings without a root element. An empty string from fill()
    // means that every setting was accepted; a failure is reported but the test goes on with the
    // object.
    QzObject& add(const char* type, const std::string& xml) {
        QzObject& object =
            *layer.add(CCreativeStructObjectsFactory::instance().create(CObjectsTypeEnumData.resolve(type)));
        EXPECT_EQ(fill(object, xml), "");
        return object;
    }
    // Walks the whole book, including compounds that earlier calls have already expanded, as
    // happens in the loop over pictures below.
    void expand() { CCompundsFactory::instance().expandAllCompounds(book); }
};

TEST_F(Compound, picturesReactToTouchesAndAreSavedAsPlainPictures) {
    const struct {
        const char *type, *xml, *groups;
    } pictures[]{
        {"compoundJiggle",
         "<qzFile>boing.mp3</qzFile><qzRotate>20</qzRotate><qzDuration>1.2</qzDuration>"
         "<qzNumberOfActions>2</qzNumberOfActions>",
         "onTouchesBegan: playSound boing.mp3 + rotate 0.2 -10, rotate 0.2 20, rotate 0.2 -20, rotate 0.2 "
         "20, "
         "rotate 0.2 -20, rotate 0.2 10\n"},
        {"compoundShrinkAndGrow",
         "<qzFile>pop.mp3</qzFile><qzScale>0.5</qzScale><qzDuration>1</qzDuration>"
         "<qzNumberOfActions>2</qzNumberOfActions>",
         "onTouchesBegan: scale 0.25 0.5 + playSound pop.mp3, scale 0.25 1, scale 0.25 0.5, scale 0.25 1\n"},
        {"compoundSnapBack",
         "<qzBasePosition x=\"30\" y=\"40\"/><qzFile>a.mp3</qzFile><qzSecondFile>b.mp3</qzSecondFile>"
         "<qzThirdFile>c.mp3</qzThirdFile><qzDuration>2</qzDuration>",
         "onTouchesBegan: playSound a.mp3\n"
         "onTouchesMoved: moveToTouch\n"
         "onTouchesEnded: moveToPoint 2 30 40 + rotate 2 0 + playSound b.mp3, playSound c.mp3\n"},
        {"compoundSnapBack", "<qzRotate>20</qzRotate>",
         "onTouchesBegan: playSound\nonTouchesMoved: moveToTouch\n"
         "onTouchesEnded: moveToPoint 0 0 + rotateTo 20 + playSound, playSound\n"},
        {"compoundSnapBack", "<qzRotate>-740</qzRotate>",
         "onTouchesBegan: playSound\nonTouchesMoved: moveToTouch\n"
         "onTouchesEnded: moveToPoint 0 0 + rotate -720 + playSound, playSound\n"},
        {"compoundTip", "<qzDuration>10</qzDuration><qzScale>2</qzScale>",
         "notification 2000: makeVisible, scale 0.5 0.1, scale 0.5 1, scale 0.5 0.1, scale 0.5 1, "
         "scale 0.5 0.1, scale 0.5 1, makeInvisible\n"},
    };
    for (const auto& picture : pictures) {
        QzObject& object = add(picture.type, picture.xml);
        expand();
        EXPECT_EQ(groupsText(object), picture.groups) << picture.type;

        const std::string saved = written(*object.clone());
        const size_t groups = saved.find("<qzActionsGroup>");
        // Without this check, a missing group would make substr() return the whole text, and the
        // comparison below would lose its meaning.
        ASSERT_NE(groups, std::string::npos) << saved;
        QzObject plain;
        // Settings that only the compound understands must be gone from the saved text, since a
        // plain object would report them as errors.
        EXPECT_EQ(fill(plain, saved.substr(0, groups)), "") << "a plain picture knows all that is saved";
    }
}

TEST_F(Compound, aHotSpotPopsUpUnderTheFinger) {
    // With bottomRight, elsewhere drifts 5 right and 5 down from the finger. For toTouch the spot
    // first hops by 5 -5 while still hidden, then moves back by -5 5, so that it arrives at the
    // finger.
    const struct {
        const char *moveTo, *hop, *move;
    } cases[]{{"touch", "", ""},
              {"toTouch", "moveBy 5 -5, ", " + moveBy 1 -5 5"},
              {"elsewhere", "", " + moveBy 1 5 -5"}};
    for (const auto& [moveTo, hop, move] : cases) {
        QzObject& spot =
            add("compoundHotspot", std::string("<qzMoveDirection>bottomRight</qzMoveDirection>") +
                                       "<qzFile>a.mp3</qzFile><qzMoveTo>" + moveTo + "</qzMoveTo>");
        expand();
        // The closing steps hide the spot and undo the turn of -60, and the opening ones reset
        // place and scale, so that each touch can start from the same state.
        EXPECT_EQ(groupsText(spot), std::string("onTouchesBegan: moveToTouch + scale 0.1, ") + hop +
                                        "toggleVisibility, scale 1 1" + move +
                                        " + rotate 1 -60 + playSound a.mp3, delay 0.5, "
                                        "toggleVisibility + rotate 60\n");
        EXPECT_FALSE(spot.visible.getBool());
        EXPECT_EQ(written(spot).find("qzActionsGroup"), std::string::npos) << "made anew when it is loaded";
    }
}

TEST_F(Compound, theEndPlaysItsOwnGroupAndGoesToTheFirstPage) {
    QzObject& end = add("compoundTheEnd", "<qzImage>end.png</qzImage>");
    group(end, "onTouchesBegan").then(playSound("bye.mp3"));
    expand();
    // The second run must not append another page turn. By then the object has become a regular
    // sprite, and its own touch group has been moved to the notification.
    expand();
    EXPECT_EQ(end.getType() + " " + end.getTargetId(), "regularSprite 10013");
    EXPECT_EQ(groupsText(end), "notification 2035: playSound bye.mp3, moveToScene 0 pageTurn\n");
}

TEST_F(Compound, wordsLightUpOneAfterTheOther) {
    book.readAlongDelay.setFloat(0.25);
    layer.redHighlight.setInt(100);
    layer.bluePercentage.setInt(50);
    const auto word = [&](const char* type, const std::string& from, const std::string& to,
                          const std::string& sound) -> QzObject& {
        return add(type,
                   "<qzStartTime>" + from + "</qzStartTime><qzStopTime>" + to + "</qzStopTime>" + sound);
    };
    word("compoundReadAlong", "0.5", "1", "<qzFile>text.mp3</qzFile>");
    QzObject& last = word("compoundReadAlong", "1", "1.75", "");
    QzObject& other = word("compoundManualReadAlong", "0", "1", "");
    // Taken before expansion, to show below that the groups made for a word do not get into the
    // saved book.
    const std::string saved = written(last);
    expand();

    // Words form a chain of notifications counted up from 99920. The second word waits for 99921,
    // stays lit for 1.75 - 1 = 0.75, then sends 912 to put the words out and 99922 to go on. As no
    // third word follows, 99922 reaches the finishing object.
    EXPECT_EQ(groupsText(last),
              "notification 99921 if (readingMode == 0): color 100 0 0, delay 0.75, "
              "sendNotification 912 + sendNotification 99922\n"
              "notification 912: color 0 0 50\n"
              "notification 913: stopRunningActions\n");
    EXPECT_EQ(written(last), saved);
    // The manual word starts counting at 99920 again instead of continuing after the two others.
    EXPECT_EQ(groupText(*other.m_actionGroups[0]).substr(0, 18), "notification 99920") << "a text of its own";

    // Generated helpers are told apart by their first image name, and the texts of helpers that
    // share one are joined. A helper that was not made gives an empty string, so its comparison
    // fails without a crash.
    std::map<std::string, std::string> hidden;
    for (const auto& object : layer.m_childObjects)
        if (object->isGenerated()) hidden[object->image.getStringSafely(0)] += groupsText(*object);
    EXPECT_EQ(
        hidden["soundSync"],
        "notification 99920 if ((readingMode == 0) and (blockReadAlongSound == 0)): playSound text.mp3\n"
        "notification 913: stopRunningActions\n");
    EXPECT_EQ(
        hidden["readAlongStarter"],
        "automatic if ((readingMode == 0) and (blockReadAlong == 0)) after 0.75: sendNotification 99920\n"
        "notification 2014 if (readingMode == 0): stopRunningActions\n");
    EXPECT_EQ(hidden["readAlongSyncer"],
              "notification 2014 if (readingMode == 0): sendNotification 99920\n"
              "automatic if (readingMode == 1): sendNotification 2016\n");
    EXPECT_EQ(hidden["autoPageTurn"],
              "automatic if (autoReadingMode == 1) after 20: nextScene\n"
              "notification 2050: delay 2, nextScene\n"
              "notification 2051: delay 4, nextScene\n");
    EXPECT_EQ(hidden["finishReadALongObject"].substr(0, 18), "notification 99922") << "after the last word";
}

TEST_F(Compound, isExpandedOnceThoughManyPagesShowIt) {
    // A factory of its own keeps the callbacks registered here out of the shared instance that the
    // other tests use.
    CCompundsFactory compounds;
    compounds.add<QzObject>("timer",
                            [](QzObject& object, const CompoundPlace&) { group(object, "automatic"); });
    // Unlike the callback above, which is meant to run once for an object, this one has to run for
    // each scene that shows it, since what it adds belongs to the scene.
    compounds.addForEachScene<QzObject>(
        "timer", [](QzObject&, const CompoundPlace& place) { addLayer(place.scene.m_layers, "timer"); });
    QzObject& timer = addObject(layer, "timer");
    timer.type.setEnum("timer");
    // Both scenes now hold the same layer, not a copy, so the timer is met twice in one walk
    // through the book.
    addScene("two").m_layers.push_back(book.m_scenes[0]->m_layers[0]);
    compounds.expandAllCompounds(book);
    QzScene& late = addScene("three");
    late.m_layers.push_back(book.m_scenes[0]->m_layers[0]);
    // The clone is made after expansion and must also end up with one group, not a second on top
    // of one it brought along.
    layer.add(timer.clone());
    compounds.expandCompounds(book, late);
    compounds.expandAllCompounds(book);

    for (const auto& object : layer.m_childObjects) EXPECT_EQ(object->m_actionGroups.size(), 1u);
    // One layer is the shared one and at least one more must come from the per-scene callback. The
    // check is a lower bound, so it leaves open how often that callback ran.
    for (const auto& shown : book.m_scenes) EXPECT_GE(shown->m_layers.size(), 2u) << shown->name.getString();
}

}  // namespace
