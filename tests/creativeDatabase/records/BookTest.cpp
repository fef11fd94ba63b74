/*
 * Runs scenes and layers through moving, copying, merging, sorting, scripted creation, selection
 * and controllers. Tests share a fixture whose garden scene has the layers grass, trees and sky,
 * next to an empty house scene. The records start without engine nodes; open() loads the garden's
 * layers, and several results depend on whether that has happened. Order is checked through ids(),
 * which gives the ids of a layer's objects, a space after each.
 */
#include "Controller.h"
#include "INotificationExecutor.h"
#include "ObjectRegistry.h"
#include "OpenBook.h"

namespace {

struct Book : OpenBook {
    // Members are initialised in this order, so garden is the book's first scene and house its
    // second. The copying test counts on that when it erases the first scene. The layers have to
    // follow garden, as they are added to its list.
    QzScene& garden = addScene("garden");
    QzScene& house = addScene("house");
    QzLayer& grass = addLayer(garden.m_layers, "grass");
    QzLayer& trees = addLayer(garden.m_layers, "trees");
    QzLayer& sky = addLayer(garden.m_layers, "sky");

    void open() {
        // Loads the garden only. Layers that are already on screen are loaded once more when a
        // test calls this again.
        for (const auto& layer : garden.m_layers) loadLayer(layer.get(), nullptr, 0, 0, -1, true, false);
    }
};

TEST_F(Book, objectsVisitOtherLayersAndComeHomeInTheirDepth) {
    QzObject& ball = addObject(grass, "ball", 3);
    addObject(grass, "stone", 7);
    addObject(trees, "bird", 9);
    // Without an engine node a move is ignored, so ball stays in grass.
    garden.moveObjectToLayer(&ball, &trees);
    EXPECT_EQ(ids(grass), "ball stone ") << "nothing is on screen yet";

    open();
    stage::Node* node = ball.getEngineNode();
    // The bird has depth 9, so ball arrives with 10, one above it, and comes last in the list.
    garden.moveObjectToLayer(&ball, &trees);
    EXPECT_EQ(ids(grass) + "/ " + ids(trees), "stone / bird ball ");
    EXPECT_EQ(ball.m_pLayer.get(), &trees);
    EXPECT_EQ(node->parent(), trees.getEngineNode());
    EXPECT_EQ(node->zOrder(), 10) << "in front of what is there";
    // The way back leads through a third layer. Grass still counts as ball's home, so ball gets
    // its own depth 3 back and stands before stone with its 7.
    garden.moveObjectToLayer(&ball, &sky);
    garden.moveObjectToLayer(&ball, &grass);
    EXPECT_EQ(ids(grass), "ball stone ");
    EXPECT_EQ(node->zOrder(), 3);

    // The page is left with objects astray, some of which are gone, as are some of their homes.
    QzObject& kite = addObject(trees, "kite", 1);
    // The kite came after open() and has no node, and without one the move below would do nothing.
    kite.m_pEngineNode = add(stage::Node::create());
    for (QzObject* object : {&ball, &kite, grass.m_childObjects.at(1).get()})
        garden.moveObjectToLayer(object, &sky);
    EXPECT_EQ(ids(sky), "ball kite stone ");
    // Stone is destroyed while astray, and on the next line the kite's home leaves the garden.
    // Returning the objects must cope with both: ball goes home to grass, the kite stays in sky.
    // The reference trees isn't used after this.
    sky.remove(*sky.m_childObjects[2]);
    takeLayer(garden.m_layers, trees);
    // Made while ball and kite are still in sky. With trees gone, sky is at index 1 of the copy,
    // and it must keep both ids after the original has sent ball home.
    const QzScene copy(garden);
    garden.returnMovedObjects();
    EXPECT_EQ(ids(grass) + "/ " + ids(sky), "ball / kite ");
    EXPECT_EQ(ball.m_pLayer.get(), &grass);
    EXPECT_EQ(ids(*copy.m_layers.at(1)), "ball kite ") << "a copy has no part in it";
}

TEST_F(Book, copiesOwnWhatTheyHold) {
    struct Played : INotificationExecutor {
        // Registers itself as the executor for the time of this test; the destructor clears the
        // pointer, or it would outlive the object.
        Played() { CQZActionsInterfaces::ms_pExecutor = this; }
        ~Played() override { CQZActionsInterfaces::ms_pExecutor = nullptr; }
        bool playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup*, float, bool,
                             stage::Action*) override {
            // Adds one "layer.object " entry per played group, so the text shows how many groups
            // were listening and in which layer.
            asked += layer->getTargetId() + "." + object->getTargetId() + " ";
            return true;
        }
        void executeNotification(const std::string&, QzObject*) override {}
        void executeTargetedNotification(const std::string&, QzObject*) override {}
        std::string post() {
            asked.clear();
            WUX::NotificationCenter::sharedNotificationCenter().post("2050");
            return asked;
        }
        std::string asked;
    } played;
    // Two objects share an id on purpose: copying must keep both, and both answer the same
    // notification.
    for (int i = 0; i < 2; ++i) {
        auto group = std::make_unique<QzActionsGroup>();
        group->trigger.setFlags("notification");
        group->notificationIdentifyer.setString("2050");
        addObject(grass, "twin").m_actionGroups.push_back(std::move(group));
    }
    addObject(addLayer(grass.m_subLayers, "flowers"), "rose");
    open();
    EXPECT_EQ(played.post(), "grass.twin grass.twin ");

    std::shared_ptr<QzLayer> copy = copyOf(grass);
    EXPECT_EQ(ids(*copy), "twin twin ");
    EXPECT_TRUE(copy->m_tag == -1 && !copy->m_pEngineNode);
    // Four entries here would mean that the copy had subscribed without being loaded.
    EXPECT_EQ(played.post(), "grass.twin grass.twin ") << "the copy isn't on screen";

    // The name decides which layer is replaced. The old grass leaves the list and the copy goes to
    // its end, so there are still three layers. The copy isn't loaded yet, hence no answer to the
    // post.
    copy->name.setString("grass");
    garden.reinsertLayer(copy);  // takes the place of the one on screen
    EXPECT_EQ(played.post(), "");
    EXPECT_EQ(garden.m_layers.size(), 3u);
    EXPECT_EQ(garden.m_layers.back(), copy);
    open();
    EXPECT_EQ(played.post(), "grass.twin grass.twin ");

    // One layer on two pages outlives the first of them.
    house.m_layers.push_back(copy);
    // Gives up the test's own share, which leaves the two scenes as owners of the layer.
    copy = nullptr;
    const QzScenes whole(book);
    // Erases garden. The layer lives on through house and must stay subscribed.
    book.m_scenes.erase(book.m_scenes.begin());
    EXPECT_EQ(played.post(), "grass.twin grass.twin ");
    // The book now holds copies that were never loaded, and the layer that was listening is gone
    // with the old scenes. The references garden and house are dead from here on.
    book = whole;
    EXPECT_EQ(played.post(), "");
    // Assigning a book to itself must not clear the scenes before they are copied.
    QzScenes& self = book;
    book = self;
    ASSERT_EQ(book.m_scenes.size(), 2u);
    EXPECT_EQ(ids(*book.m_scenes[0]->m_layers.back()->m_subLayers.at(0)), "rose ");
}

// Merging goes by id, and an object that is there already is used up by one saved object. Two of
// the three saved twins fill the two present ones; the third twin and "new" are appended in their
// saved order.
TEST_F(Book, savedLayersFillTheObjectsWithTheirIds) {
    struct Picture : Declared<Picture, QzObject> {};
    for (const char* id : {"twin", "twin", "frame"}) addObject(grass, id, 1);
    QzLayer saved;
    for (const char* id : {"twin", "twin", "twin", "new"}) addObject(saved, id, 2);
    // This one has the id of a plain object but another C++ type, and no depth of its own.
    saved.add(std::make_unique<Picture>())->id.setString("frame");
    const QzObject* first = grass.m_childObjects[0].get();

    grass.copyObjectsFrom(std::move(saved));
    EXPECT_EQ(ids(grass), "twin twin frame twin new ");
    // The same address as before: objects of the same type are filled in place, so pointers to
    // them stay valid.
    EXPECT_EQ(grass.m_childObjects[0].get(), first);
    EXPECT_EQ(grass.m_childObjects[1]->zOrder.getInt(), 2);
    // An object can't change its type, so the saved Picture has replaced the plain one, yet it
    // keeps the depth 1 of its predecessor.
    EXPECT_TRUE(dynamic_cast<Picture*>(grass.m_childObjects[2].get()));
    EXPECT_EQ(grass.m_childObjects[2]->zOrder.getInt(), 1) << "it was saved without one";
    EXPECT_EQ(ObjectRegistry::withId("new").at(0)->m_pLayer.get(), &grass);
}

// Ids are the positions before sorting. With type 3, "s5 p1 s2" becomes s2 p1 s5: p1 isn't pulled
// forward, though its depth is the lowest. In "p9 s2 s1" the two s objects do pass p9. Type -1
// sorts all by depth, and equal depths keep their order.
TEST_F(Book, objectsAreSortedByDepthAmongTheirKind) {
    const struct {
        const char* objects;  // type and depth of each
        int type;
        const char* sorted;
    } cases[] = {
        {"s2 s1 s2", 3, "1 0 2 "}, {"p9 s2 s1", 3, "2 1 0 "},  {"s5 p1 s2", 3, "2 1 0 "},
        {"s5 p1 s2", 4, "1 0 2 "}, {"s5 p1 s2", -1, "1 2 0 "}, {"", 3, ""},
    };
    for (const auto& [objects, type, sorted] : cases) {
        QzLayer layer;
        int count = 0;
        // An entry is a letter and one digit. The step is 3 with a space behind it and 2 at the
        // end, so that the loop stops on the terminator. The letter s stands for type 3, another
        // letter for type 4.
        for (const char* o = objects; *o; o += o[2] ? 3 : 2)
            addObject(layer, std::to_string(count++), o[1] - '0').type.setEnum(*o == 's' ? 3 : 4);
        layer.sortChildrenByZorder(type);
        EXPECT_EQ(ids(layer), sorted) << objects << " " << type;
    }
}

TEST_F(Book, scriptsAddAndRemoveObjects) {
    // The unknown key is skipped without harm to the rest, whereas an unknown type or an empty
    // description, as below, adds no object.
    grass.createObjectAsChild({{{"qzType", "particles"}, {"qzId", "sparks"}, {"qzNoKey", "1"}},
                               {{"qzBasePosition", {{"x", "20"}, {"y", "30"}}}}});
    grass.createObjectAsChild({{{"qzType", "nonsense"}, {"qzId", "other"}}});
    grass.createObjectAsChild({});
    ASSERT_EQ(ids(grass), "sparks ");
    const QzObject& sparks = *grass.m_childObjects[0];
    EXPECT_EQ(sparks.getType(), "particles");
    EXPECT_EQ(sparks.basePosition.getPos(), (stage::Point{20, 30}));
    trees.removeChildObjectWithId("sparks");
    EXPECT_EQ(ids(grass), "sparks ") << "not on that layer";
    grass.removeChildObjectWithId("sparks");
    EXPECT_EQ(ids(grass), "");
    EXPECT_TRUE(ObjectRegistry::withId("sparks").empty());
}

TEST_F(Book, oneObjectIsSelectedAtATime) {
    struct Handle : SelectableObject {
        explicit Handle(QzScene& s) : scene(s) {}
        void unselect() override {
            ++unselected;
            // Calls back into the scene while that is still changing its selection. The new claim
            // must survive this: b is selected in the end, although a has claimed nullptr in
            // between.
            scene.claimSelection(nullptr);
        }
        QzScene& scene;
        int unselected = 0;
    } a(garden), b(garden);
    garden.claimSelection(&a);
    garden.claimSelection(&a);
    EXPECT_EQ(a.unselected, 0);
    garden.claimSelection(&b);
    EXPECT_EQ(a.unselected, 1);
    EXPECT_TRUE(garden.isSelected(&b));
    {
        Handle gone(garden);
        // The selected object dies without giving up its claim. The next claim must not call
        // unselect() on it.
        garden.claimSelection(&gone);
    }
    garden.claimSelection(&a);
    EXPECT_TRUE(garden.isSelected(&a) && b.unselected == 1);
}

TEST_F(Book, controllersAreMadeByTypeAndEndInTheOrderOfTheirNames) {
    // Static, because a local class can't use the automatic variables of the function around it.
    // It is cleared below, as it keeps its text when the test is repeated.
    static std::string ended;
    struct Tool : Controller {
        explicit Tool(const ControllerContext& context) : Controller(context.name) {}
        void handleTouchBegan(QzObject*) override {}
        void handleTouchEnded(QzObject*) override {}
        void handleTouchMoved(QzObject*) override {}
        void handleMessage(QzObject*, const std::string&, const std::vector<std::string>&) override {}
        void clean() override { ended += concatControllerNameToSuffix("end "); }
    };
    // The factory lives as long as the process, so a type can be added once. The static keeps that
    // first answer for repeated runs.
    static const bool isNew = ControllersFactory::instance().add<Tool>("Tool of a test");  // for all runs
    EXPECT_TRUE(isNew);
    ended.clear();
    EXPECT_FALSE(ControllersFactory::instance().add<Tool>("Tool of a test"));

    garden.registerController("Tool of a test", "saw", nullptr);
    garden.registerController("Tool of a test", "Axe", nullptr);
    // Type names are case-sensitive: this one is unknown, and no hammer is made.
    garden.registerController("tool of a test", "hammer", nullptr);
    const Controller* saw = garden.getController("saw");
    garden.registerController("no type", "saw", nullptr);
    EXPECT_TRUE(saw && garden.getController("saw") == saw) << "the first one stays";
    EXPECT_EQ(garden.getController("hammer"), nullptr);
    EXPECT_EQ(QzScene(garden).getController("saw"), nullptr);
    garden.cleanControllers();
    // Saw was registered first, so the order comes from the names.
    EXPECT_EQ(ended, "Axe.end saw.end ");
    EXPECT_EQ(garden.getController("saw"), nullptr);
}

}  // namespace
