/*
 * Builds small books in memory, runs finishBook over the whole book or finishScene over one page
 * that was added later, and compares the pages written out as text. The fixture's roots hold the
 * book beside the page control, menu, debug menu and games, whose layers the passes hand on to the
 * pages. The tests fill roots first, run the passes next and then read names, z-orders and action
 * groups.
 */
#include "LoadPasses.h"

#include "CVarsContainer.h"
#include "GroupText.h"
#include "OpenBook.h"
#include "RecordXml.h"
#include "StructFactories.h"

namespace {

using namespace CCreativeStructHelper;

struct LoadPasses : testing::Test {
    // The variables live in one container for the whole process, so what a test leaves there would
    // reach the next one.
    ~LoadPasses() override { WUX::CVarsContainer::instance().clear(); }

    static QzScene& addScene(QzScenes& root, const std::string& name) {
        QzScene& scene = root.add(std::make_unique<QzScene>());
        scene.name.setString(name);
        return scene;
    }
    static void addLayers(QzScene& scene, std::initializer_list<const char*> names) {
        for (const char* name : names) OpenBook::addLayer(scene.m_layers, name);
    }
    // The layer owns the object before it is filled, so the returned reference lasts as long as
    // the layer keeps it.
    static QzObject& addCompound(QzLayer& layer, const char* type, const std::string& xml) {
        QzObject& object =
            *layer.add(CCreativeStructObjectsFactory::instance().create(CObjectsTypeEnumData.resolve(type)));
        EXPECT_EQ(fill(object, xml), "");
        return object;
    }
    // Only objects directly in a top layer count, and a sum of zero is left out: "restartLayer
    // 6(4)" has four groups at z-order 6, "menu 7" has none.
    std::string pages() const {  // their layers, with z-orders, and how many groups these have
        std::string text;
        for (const auto& scene : roots.book.m_scenes) {
            text += scene->name.getString() + ":";
            for (const auto& layer : scene->m_layers) {
                text += " " + layer->name.getString() + " " + std::to_string(layer->m_zOrder);
                size_t groups = 0;
                for (const auto& object : layer->m_childObjects) groups += object->m_actionGroups.size();
                if (groups) text += "(" + std::to_string(groups) + ")";
            }
            text += "\n";
        }
        return text;
    }
    BookRoots roots;
};

TEST_F(LoadPasses, pagesShareWhatStandsInFilesOfItsOwn) {
    QzScenes& book = roots.book;
    for (const char* name : {"cover", "meadow", "forest", "night", "end"}) addScene(book, name);
    addLayers(*book.m_scenes[1], {"grass", "trees", "sky"});
    addLayers(*book.m_scenes[3], {"pageControlLayer"});
    addLayers(addScene(roots.pageControl, "control"), {"pageControlLayer"});
    addCompound(*roots.pageControl.m_scenes[0]->m_layers[0], "compoundHotspot", "");
    addLayers(addScene(roots.menu, "menu"), {"menu"});
    addLayers(addScene(roots.debugMenu, "debug"), {"debugMenu"});
    addLayers(addScene(roots.games, "games"), {"games"});
    // Counted from 0, so meadow is the first page with a menu, and cover before it gets only the
    // stars dialog and the games.
    book.menuStartScene.setInt(1);

    ASSERT_TRUE(finishBook(roots));
    // Own layers start at 2. Meadow has the most, three, so the shared ones start at 5 on forest
    // too, which has none of its own. Night brings its own pageControlLayer, which stays at 2 and
    // keeps out both the shared one and restartLayer.
    const std::string expected =
        "cover: starsDialog 9 games 11\n"
        "meadow: grass 2 trees 3 sky 4 pageControlLayer 5(1) restartLayer 6(4) menu 7 debugMenu 8 "
        "starsDialog 9 pagesLayer 10 games 11\n"
        "forest: pageControlLayer 5(1) restartLayer 6(4) menu 7 debugMenu 8 starsDialog 9 pagesLayer 10 "
        "games 11\n"
        "night: pageControlLayer 2 menu 7 debugMenu 8 starsDialog 9 pagesLayer 10 games 11\n"
        "end: pageControlLayer 5(1) restartLayer 6(4) menu 7 debugMenu 8 starsDialog 9 pagesLayer 10 "
        "games 11\n";
    EXPECT_EQ(pages(), expected);
    EXPECT_EQ(book.m_scenes[1]->m_layers[3], book.m_scenes[4]->m_layers[0]) << "each exists once";

    ASSERT_TRUE(finishBook(roots));
    ASSERT_TRUE(finishScene(book, *book.m_scenes[4]));
    EXPECT_EQ(pages(), expected) << "the passes change nothing the second time";
}

TEST_F(LoadPasses, oldContentIsUpgradedBeforeItIsExpanded) {
    const auto addOld = [](QzScene& scene) -> QzObject& {
        return addCompound(OpenBook::addLayer(scene.m_layers, "toys"), "compoundSnapBack",
                           "<qzBasePositionX>30</qzBasePositionX><qzBasePositionY>40</qzBasePositionY>");
    };
    // Both references are read after the passes, so expanding must fill the object in place and
    // not put another in its stead.
    QzObject& first = addOld(addScene(roots.book, "one"));
    ASSERT_TRUE(finishBook(roots));
    QzScene& late = addScene(roots.book, "two");
    QzObject& second = addOld(late);
    ASSERT_TRUE(finishScene(roots.book, late));
    EXPECT_NE(groupsText(first).find("moveToPoint 30 40"), std::string::npos) << groupsText(first);
    EXPECT_EQ(groupsText(second), groupsText(first));
}

TEST_F(LoadPasses, everyPageNeedsANameOfItsOwn) {
    addScene(roots.book, "one");
    addScene(roots.book, "one");
    EXPECT_EQ(faultOfSceneNames(roots.book), "Scene name one is defined more than once");
    EXPECT_FALSE(finishBook(roots));
    // Replacing the second page removes the double name, so only the missing name can make the
    // next run fail.
    roots.book.m_scenes[1] = std::make_unique<QzScene>();
    EXPECT_FALSE(finishBook(roots));
}

TEST_F(LoadPasses, pagesReadLateGetTheNamesTheyLack) {
    addScene(roots.book, "scene-1");
    // The lowest free number is taken, not the place in the book: 0 is free for the first late
    // page, then 0 and 1 are taken and the second gets 2.
    for (const char* name : {"scene-0", "scene-2"}) {
        QzScene& late = addScene(roots.book, "");
        ASSERT_TRUE(finishScene(roots.book, late));
        EXPECT_EQ(late.name.getString(), name);
    }
}

TEST_F(LoadPasses, aBookWithoutPassesGetsItsSettings) {
    // SetOperatorLayer is given last but must end up first, at z-order 2, with both settings in
    // one automatic group. The menu must not appear, since the workers are off.
    addLayers(addScene(roots.book, "one"), {"page", "SetOperatorLayer"});
    addLayers(addScene(roots.menu, "menu"), {"menu"});
    roots.book.executeWorkers.setBool(false);
    ASSERT_TRUE(finishBook(roots, {{"a", "1"}, {"b", "2"}}));
    EXPECT_EQ(pages(), "one: SetOperatorLayer 2(1) page 3\n");
    EXPECT_EQ(groupsText(*roots.book.m_scenes[0]->m_layers[0]->m_childObjects[0]),
              "automatic: setVariable a 1 + setVariable b 2\n");
}

}  // namespace
