/*
 * Writes a layer to a file with CxmlTransformator::writeXml, reads it back and compares. The first
 * test covers what is kept: objects, the layer's state and variables. The second covers a write
 * that fails halfway and must leave the earlier file readable.
 */
#include "CVarsContainer.h"
#include "FullDisk.h"
#include "Reading.h"
#include "RecordXml.h"

namespace {

using Variables = WUX::CVarsContainer;

struct SavedLayer : Reading {
    const std::string path = folders / "documents/save.xml";
};

struct Canvas : QzObject {
    // Notes the path and reports success; cleanUpAfterSave() forgets it, so a path left over after
    // writing shows that the clean-up was skipped.
    bool saveObject(const std::string& to) override { return savingTo = to, true; }
    void cleanUpAfterSave() override { savingTo.clear(); }
    std::string savingTo;
};

TEST_F(SavedLayer, comesBackWithAllThatCanBeSeen) {
    // The child's image has spaces at both ends, a double space and a line break, which must all
    // survive the round trip.
    const std::string duck =
        "<qzObject qzType='regularSprite' qzId='duck' qzImage='duck.png'><qzTag>swims</qzTag>"
        "<qzBehavior qzName='Paddle'/><qzActionsGroup><qzSequenceGroup>"
        "<qzFunctionCall qzCall='canvas.setBrushColor' qzRedPercentage='50'/></qzSequenceGroup>"
        "</qzActionsGroup><qzObjects><qzObject qzType='regularSprite' qzImage=' a  b&#10;c '/></qzObjects>"
        "</qzObject>";
    ASSERT_EQ(readObjects(duck + "<qzObject qzType='regularSprite' qzImage='a' qzVisible='NO'/>"
                                 "<qzObject qzType='regularSprite' qzImage='pco'/>"),
              "");
    layer().name.setString("pond");
    // The layer owns the canvas; the pointer is kept to look at it after the write.
    auto* canvas = static_cast<Canvas*>(layer().add(std::make_unique<Canvas>()));
    canvas->visible.setBool(false);
    canvas->image.setStringList("canvas.png");
    Variables::instance().setVar("pi", 3.1415927f);
    Variables::instance().setVar("sound", 1.f);

    ASSERT_TRUE(CxmlTransformator::writeXml(0, layer(), {&layer()}, path, true));
    EXPECT_EQ(canvas->savingTo, "");
    // Emptied so that the values found later can only come from the file.
    Variables::instance().clear();

    QzLayer again;
    CxmlTransformator reader;
    ASSERT_TRUE(reader.readXml(path, again)) << faults;
    // Of four objects just the duck comes back. The write further down, with false as its last
    // argument, keeps all four.
    ASSERT_EQ(again.m_childObjects.size(), 1u);
    EXPECT_EQ(written(*again.m_childObjects[0]), written(object()));
    EXPECT_EQ(again.m_childObjects[0]->m_children.at(0)->image.getStringSafely(0), " a  b\nc ");
    EXPECT_EQ(reader.meta().layerName.getString(), "pond");
    EXPECT_EQ(reader.meta().layerState.getAttribute(0, "loadAtInit"), "NO");
    // Compared exactly, so the file must hold enough digits to give back the same float.
    EXPECT_EQ(Variables::instance().getFloatVar("pi"), 3.1415927f);
    EXPECT_FALSE(Variables::instance().containsVar("sound"));

    ASSERT_TRUE(CxmlTransformator::writeXml(0, layer(), {}, path, false));
    QzLayer everything;
    ASSERT_TRUE(CxmlTransformator().readXml(path, everything));
    EXPECT_EQ(everything.m_childObjects.size(), 4u);
}

TEST_F(SavedLayer, staysAsItWasWhenTheDiskIsFull) {
    // Hides the fixture's layer(), which would need a book that has been read.
    QzLayer layer;
    ASSERT_TRUE(CxmlTransformator::writeXml(7, layer, {}, path, true));
    layer.name.setString(std::string(100'000, 'x'));

    // The name above is ten times as long as this limit. The optional lets the limit end before
    // the file is read again.
    std::optional<FullDisk> full(10'000);
    const bool saved = CxmlTransformator::writeXml(8, layer, {}, path, true);
    full.reset();

    EXPECT_FALSE(saved);
    CxmlTransformator reader;
    QzLayer old;
    EXPECT_TRUE(reader.readXml(path, old));
    // Scene 7 comes from the first write; 8 would mean that the failed one had replaced it.
    EXPECT_EQ(reader.meta().sceneIndex.getInt(), 7);
}

}  // namespace
