/*
 * Looks up scenes, layers, objects and listeners in a book of two pages, and reads object fields
 * the way expressions do. The fixture nests three layers on the first page and repeats the name of
 * one of them at the top, so that the search order shows. The page number inherited from OpenBook
 * decides which page an unscoped search prefers, and the tests change it between lookups.
 */
#include "FindObjects.h"
#include "OpenBook.h"
#include "QzPlatformDialog.h"

namespace {

using namespace CCreativeStructHelper;

// The members are initialised in the order they are declared, so a layer has to stand below the
// one that holds it. Garden is page 0 and house is page 1.
struct Find : OpenBook {
    QzScene& garden = addScene("garden");
    QzScene& house = addScene("house");
    QzLayer& grass = addLayer(garden.m_layers, "grass");
    QzLayer& flowers = addLayer(grass.m_subLayers, "flowers");
    QzLayer& bees = addLayer(flowers.m_subLayers, "bees");
    QzLayer& topFlowers = addLayer(garden.m_layers, "flowers");
    QzLayer& room = addLayer(house.m_layers, "room");
};

TEST_F(Find, layersInsideOthersComeBeforeTheNextOnes) {
    EXPECT_EQ(getLayer(&garden, "flowers"), &flowers);
    EXPECT_EQ(getLayer(static_cast<QzScene*>(nullptr), "flowers"), nullptr);
    EXPECT_EQ(getParentLayer(&garden, &flowers), &grass);
    EXPECT_EQ(getParentLayer(&garden, &grass), nullptr);
    // The result is the list that holds the layer. For a layer of another page, such as room, it
    // is the top list of the given scene.
    EXPECT_EQ(&getLayerVector(garden, &bees), &flowers.m_subLayers);
    EXPECT_EQ(&getLayerVector(garden, &room), &garden.m_layers);
    // Level 0 and level 1 both mean the layer itself. Each further level climbs to one parent and
    // stops at the top, so 3 and 4 both give grass.
    const std::vector<QzLayer*> levels{&bees, &bees, &flowers, &grass, &grass};
    for (int level = 0; level < 5; ++level)
        EXPECT_EQ(getLayerToApplyAction(&garden, &bees, level), levels[level]);
    EXPECT_EQ(getLayerToApplyAction(&garden, &room, 3), &room);
    EXPECT_EQ(getScene(&book, "house"), &house);
    EXPECT_EQ(getScene(&book, 2), nullptr);
    EXPECT_TRUE(isPageInPagesFilter(garden, 7));
    garden.menuPagesList.setString("1-3,5");
    EXPECT_TRUE(isPageInPagesFilter(garden, 3));
    EXPECT_FALSE(isPageInPagesFilter(garden, 7));
    // The book has only pages 0 and 1, so no scene is current.
    page = 2;
    EXPECT_EQ(getCurrentScene(), nullptr);
    EXPECT_EQ(getCurrentSceneNameSafe(), "UNKNOWN");
}

TEST_F(Find, ofSeveralObjectsWithAnIdTheOneOnThePageCounts) {
    QzObject& here = addObject(bees, "ball");
    QzObject& there = addObject(room, "ball");
    EXPECT_EQ(getObjectByQzId("ball"), &here);
    page = 1;
    EXPECT_EQ(getObjectByQzId("ball"), &there);
    // The new page has no ball, so the lookup can't settle on the current page and takes the one
    // added last.
    addScene("attic");
    page = 2;
    EXPECT_EQ(getObjectByQzId("ball"), &there) << "the newest";
    // A search in a layer stays out of its sublayers: the ball is in bees, two levels below grass.
    EXPECT_EQ(getObjectByQzId(&grass, "ball"), nullptr);
    page = 0;
    // The dialog is never passed to the lookup, yet it is asked before the page. While it has no
    // ball, the page still answers.
    QzPlatformDialog dialog;
    EXPECT_EQ(getObjectByQzId(&garden, "ball"), &here);
    EXPECT_EQ(getObjectByQzId("ball"), &here);
    QzObject& asked = addObject(dialog, "ball");
    EXPECT_EQ(getObjectByQzId("ball"), &asked);
    EXPECT_EQ(here.getTargetById("flowers"), &flowers) << "layers answer to their names";
}

TEST_F(Find, listsOfIdsEndAtAnUnknownOne) {
    QzObject &a = addObject(bees, "a"), &b = addObject(room, "b"), &c = addObject(grass, "c");
    using Objects = std::vector<QzObject*>;
    std::string missing;
    // The id "0" is skipped without being reported, and the result keeps the order of the ids
    // asked for.
    EXPECT_EQ(getObjectsByQzId({"a", "0", "c"}, &garden, nullptr, &missing), (Objects{&a, &c}));
    EXPECT_EQ(getObjectsByQzId({"c", "b", "a"}, &garden, &book, &missing), (Objects{&c, &b, &a}));
    EXPECT_EQ(missing, "");
    // Without the book, b on the other page can't be found. The search ends there, so c is left
    // out although it is in garden.
    EXPECT_EQ(getObjectsByQzId({"a", "b", "c"}, &garden, nullptr, &missing), Objects{&a});
    EXPECT_EQ(missing, "b");
}

TEST_F(Find, notificationsWithSmallNumbersReachOneLayer) {
    const auto listen = [](QzObject& object, const char* name) {
        auto group = std::make_unique<QzActionsGroup>();
        // A listener may have further triggers beside the notification.
        group->trigger.setFlags("notification+onTap");
        group->notificationIdentifyer.setString(name);
        object.m_actionGroups.push_back(std::move(group));
    };
    int tag = 0;
    std::string all;
    for (QzLayer* layer : {&grass, &flowers, &bees, &topFlowers}) {
        layer->m_tag = ++tag;
        // The objects of a layer share its tag as their id, so the text collected below tells
        // which layers were reached.
        for (const char* name : {"12", "2050", "open"}) listen(addObject(*layer, std::to_string(tag)), name);
    }
    // This part has no id and shows up as -1. It comes before the 4 because it belongs to the
    // first object of the layer, and the one listening to 2050 is the second.
    topFlowers.m_childObjects[0]->m_children.push_back(std::make_unique<QzObject>());
    listen(*topFlowers.m_childObjects[0]->m_children[0], "2050");
    const struct {
        const char* name;
        int layer;
        // The number 12 reaches the layer with the given tag and those inside it: 2 is flowers and
        // 3 is bees. The names 2050 and open ignore the tag and reach the whole page.
        const char* objects;
    } cases[] = {{"12", 2, "2 3 "},
                 {"12", 4, "4 "},
                 {"12", 9, ""},
                 {"2050", 2, "1 2 3 -1 4 "},
                 {"open", 2, "1 2 3 4 "}};
    for (const auto& [name, layer, objects] : cases) {
        std::string found;
        for (const QzObject* object : getListOfNotificatedObjects(&garden, name, layer))
            found += object->getTargetId() + " ";
        EXPECT_EQ(found, objects) << name << " " << layer;
    }
    EXPECT_TRUE(isNotificationExist(*topFlowers.m_childObjects[0], "2050")) << "its part listens";
    topFlowers.m_tag = -1;
    EXPECT_TRUE(getListOfNotificatedObjects(topFlowers.m_subLayers, "open", 4).empty());
}

TEST_F(Find, anyCornerDefinesATouchAreaAndACircleNeedsBothOfItsParts) {
    std::string error;
    for (const char* vertical : {"Top", "Bottom"})
        for (const char* corner : {"LeftX", "LeftY", "RightX", "RightY"}) {
            QzObject object;
            // The value is 0 on purpose: a corner counts as defined once it is set, whatever its
            // number. The names come out as qzTopLeftX and so on.
            EXPECT_TRUE(object.putVal(std::string("qz") + vertical + corner, "0", "", error)) << error;
            EXPECT_TRUE(isTouchAreaDefined(object)) << vertical << corner;
        }
    QzObject round;
    round.touchRadius.setFloat(5);
    EXPECT_FALSE(isRoundTouchAreaDefined(round));
    round.centerTouchPoint.setPos({50, 50});
    EXPECT_TRUE(isRoundTouchAreaDefined(round));
    EXPECT_FALSE(isTouchAreaDefined(round));
}

TEST_F(Find, expressionsReadWhereAnObjectIsShown) {
    QzObject& ball = addObject(grass, "ball");
    ball.basePosition.setPos({20, 30});
    ball.scaleX.setFloat(2);
    // Before the layer is loaded there is no node to ask, so the values come from the record.
    // Unknown fields and unknown objects read 0.
    EXPECT_EQ(getObjectFieldValueQzId("ball", "x"), 20);
    EXPECT_EQ(getObjectFieldValueQzId("ball", "scaleX"), 2);
    EXPECT_EQ(getObjectFieldValueQzId("ball", "Scale"), 0);
    EXPECT_EQ(getObjectFieldValueQzId("bat", "x"), 0);
    loadLayer(&grass, nullptr, 0, 0, -1, true, false);
    // From here the node's place counts, given in percent: 512 reads as 50 and 192 as 25, which
    // fits a stage of 1024 by 768. The scale no longer reads as the record's 2 either.
    ball.getEngineNode()->setPosition(512, 192);
    EXPECT_EQ(getObjectFieldValueQzId("ball", "X"), 50);
    EXPECT_EQ(getObjectFieldValueQzId("ball", "y"), 25);
    EXPECT_EQ(getObjectFieldValueQzId("ball", "scaleX"), 1);
}

}  // namespace
