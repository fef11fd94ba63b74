/*
 * Builds a small book in code and checks what happens to its pages: adding objects, resetting them
 * for a new visit, spreading a saved design and writing records as XML. The fixture nests one
 * layer in another, so the tests also show that the work reaches sublayers and children, not just
 * the top layer.
 */
#include <tinyxml.h>

#include "Actions.h"
#include "BuildObjects.h"
#include "GroupBuilder.h"
#include "OpenBook.h"
#include "PageResets.h"
#include "SavedDesigns.h"

namespace {

using namespace CCreativeStructHelper;

struct Page : OpenBook {
    // Members are initialised in the order they are declared, so each of these must stay below the
    // one it is added to.
    QzScene& garden = addScene("garden");
    QzLayer& grass = addLayer(garden.m_layers, "grass");
    QzLayer& flowers = addLayer(grass.m_subLayers, "flowers");
};

TEST_F(Page, isBuiltInCode) {
    QzObject* button = createAndAddNewObject(grass, valueOf(CObjectsTypeEnumData, "regularSprite"));
    // The true puts the object in front of the others, so sparks ends up at index 0 although it
    // was made second. An unknown type such as -1 gives null and leaves the list as it was.
    QzObject* sparks = createAndAddNewObject(grass, valueOf(CObjectsTypeEnumData, "particles"), true);
    EXPECT_EQ(createAndAddNewObject(grass, -1), nullptr);
    ASSERT_EQ(grass.m_childObjects.size(), 2u);
    EXPECT_EQ(grass.m_childObjects[0].get(), sparks);
    EXPECT_EQ(button->m_pLayer.get(), &grass);
}

TEST_F(Page, forgetsTheLastVisit) {
    QzObject& rose = addObject(flowers, "rose");
    std::string error;
    rose.putVal("qzActiveImageIndex", "1", "", error);
    // Stands for a change made during the visit. The reset brings back the 1 given through putVal,
    // not this 2.
    rose.activeImageIndex.setInt(2);
    rose.m_triggerCount = 4;
    rose.m_children.push_back(std::make_unique<QzObject>());
    // The leading colons are needed because the new variable is already in scope here and hides
    // the function of the same name.
    QzActionsGroup& group = ::group(*rose.m_children[0], "onTap").get();
    group.m_run = stage::Delay::create(1);
    group.m_runCount = 3;
    rose.m_playingSounds = {{1, "a.mp3", true}, {2, "b.mp3", false}};
    const QzObject& view = *createAndAddNewObject(grass, valueOf(CObjectsTypeEnumData, "blockingViewObject"));

    // Collecting the sounds also changes the object: only the entry flagged true is returned, and
    // the list of rose shrinks from two entries to one.
    const auto sounds = getValidSoundIds(&garden);
    ASSERT_EQ(sounds.size(), 1u);
    EXPECT_EQ(sounds[0].file, "a.mp3");
    EXPECT_EQ(rose.m_playingSounds.size(), 1u) << "one that plays on can still be stopped";
    initOnNewPage(&garden);
    EXPECT_EQ(rose.activeImageIndex.getInt(), 1);
    EXPECT_TRUE(rose.m_triggerCount == 0 && group.m_runCount == 0 && !group.m_run);
    EXPECT_EQ(view.type.getEnum(), -1) << "off the page until its notification";
}

TEST_F(Page, keepsDesignsOfObjectsThatShareTheirImages) {
    QzScene& house = addScene("house");
    QzLayer& room = addLayer(house.m_layers, "room");
    QzObject &dress = addObject(grass, "dress"), &same = addObject(room, "dress"),
             &other = addObject(flowers, "dress");
    for (QzObject* object : {&dress, &same, &other}) {
        for (const char* image : {"red.png", "blue.png"}) object->image.addString(image);
        // All three have the same name and images, so the group index alone keeps other out; same
        // is reached although it lies in another scene.
        object->imageGroupIndex.setInt(object == &other ? 5 : 4);
        std::string error;
        object->putVal("qzActiveImageIndex", "1", "", error);
        object->close();
    }
    const auto shown = [](QzObject& object) {
        bool isVisible;
        return object.image.getStringSafely(object.getCurrentImageId(isVisible));
    };
    saveDesignToObjectsInScenes(dress, "DesignerItem_1.png", "small.png", false);
    EXPECT_EQ(shown(dress), "blue.png") << "the same as before";
    EXPECT_EQ(shown(same), "blue.png");
    EXPECT_EQ(other.image.getStringListSize(), 2u);
    // The design already stands third, after red and blue. Saving again with true makes it the
    // image shown but adds neither a fourth image nor a second thumbnail, and the first file name
    // stays.
    saveDesignToObjectsInScenes(dress, "DesignerItem_2.png", "small.png", true);
    EXPECT_EQ(shown(dress), "DesignerItem_1.png") << "one design is enough";
    EXPECT_EQ(same.image.getStringListSize(), 3u);
    EXPECT_EQ(dress.thumbnails.getStringListSize(), 1u);
}

TEST_F(Page, isSavedWithAllItSays) {
    // Fills the keys with a value that suits text and numbers alike, then lists the names of the
    // direct child elements. Their order is the record's own, not that of the putVal calls:
    // qzRecordText is put first but written third.
    const auto written = [](CStrMemberContainer& record, std::initializer_list<const char*> keys) {
        std::string text, error;
        for (const char* key : keys) EXPECT_TRUE(record.putVal(key, "1", "", error)) << error;
        TiXmlElement element("r");
        record.AddMembersToXml(element);
        for (const TiXmlElement* e = element.FirstChildElement(); e; e = e->NextSiblingElement())
            text += e->ValueStr() + " ";
        return text;
    };
    EXPECT_EQ(written(book, {"qzRecordText", "qzBackgroundMusicVolume", "qzAppName", "qzStartScene"}),
              "qzStartScene qzAppName qzRecordText qzBackgroundMusicVolume ");
    // The name and the layer were not put here; they come from the fixture. The book's list above,
    // in contrast, shows no element for its scene.
    EXPECT_EQ(written(garden, {"qzNextSceneName", "qzScaleX", "qzSwipeDuration"}),
              "qzName qzSwipeDuration qzNextSceneName qzScaleX qzLayer ");
    EXPECT_EQ(written(flowers, {"qzPanMinTouch", "qzGravity", "qzFontSize"}),
              "qzFontSize qzName qzPanMinTouch qzGravity ");
}

}  // namespace
