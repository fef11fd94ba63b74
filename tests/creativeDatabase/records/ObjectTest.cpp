/*
 * Tests a single object record: copying, choosing its image, collisions and the positions that
 * scripts see. The fixture replaces the image and the condition services and remembers what they
 * were told. Much of an object's behaviour depends on its engine node, so tests first try it
 * without one and then call show(), which gives it a node on the stage.
 */
#include "CQZActionsInterfaces.h"
#include "IImageReplacer.h"
#include "ITouchPointProvider.h"
#include "OperatorCalculatorInterface.h"
#include "QzObject.h"
#include "RecordXml.h"
#include "Run.h"

namespace {

// A derived type with one more member, so that a copy cut down to QzObject would lose the file and
// be noticed.
struct Box : Declared<Box, QzObject> {
    CBaseString file2{*this, "qzFile2", CFile};
};

// Fills the parts a record can own, down to a nested operator and a child of the derived type,
// then checks the copy after the original is gone.
TEST(ObjectRecord, aCopyIsOfItsKindAndSharesNothingThatChanges) {
    auto box = std::make_unique<Box>();
    box->file2.setString("a.png");
    box->m_pParticles = std::make_unique<QzParticles>();
    box->m_pParticles->speed.setFloat("#speed");
    box->m_pCollision = std::make_shared<QzCollision>();
    box->m_children.push_back(std::make_unique<Box>());
    static_cast<Box&>(*box->m_children[0]).file2.setString("b.png");
    auto group = std::make_unique<QzActionsGroup>();
    group->condition = std::make_unique<QzOperator>();
    group->condition->operands.push_back(std::make_unique<QzOperator>());
    group->condition->operands[0]->variable.setString("score");
    group->sequences.push_back(std::make_unique<QzSequenceGroup>());
    group->sequences[0]->actions.push_back(std::make_unique<QzActionStructBase>());
    group->sequences[0]->actions[0]->call.setString("paint.reset");
    box->m_actionGroups.push_back(std::move(group));

    // The copy is made first; then an empty box is assigned to the original, which must drop its
    // parts and not touch those of the copy.
    const auto copy = box->clone();
    *box = *std::make_unique<Box>();
    EXPECT_TRUE(box->m_children.empty() && box->m_actionGroups.empty() && !box->m_pParticles);
    box.reset();
    EXPECT_EQ(
        written(*copy),
        "<qzFile2>a.png</qzFile2><qzParticles><qzSpeed>#speed</qzSpeed></qzParticles><qzCollision />"
        "<qzActionsGroup><qzOperator><qzOperator><qzVariable>score</qzVariable></qzOperator></qzOperator>"
        "<qzSequenceGroup><qzFunctionCall><qzCall>paint.reset</qzCall></qzFunctionCall></qzSequenceGroup>"
        "</qzActionsGroup><qzObjects><qzObject><qzFile2>b.png</qzFile2></qzObject></qzObjects>");
    EXPECT_EQ(copy->m_pCollision.use_count(), 1) << "the record is shared, and outlives its first object";
}

struct Object : Run, IImageReplacer, OperatorCalculatorInterface {
    Object() {
        // The global pointers lead to this fixture, so the destructor has to clear them.
        CQZActionsInterfaces::ms_pImageReplacer = this;
        CQZActionsInterfaces::ms_pOperatorCalculator = this;
        // Three images, so the valid indexes are 0 to 2.
        for (const char* file : {"0.png", "1.png", "2.png"}) object.image.addString(file);
    }
    ~Object() override {
        CQZActionsInterfaces::ms_pImageReplacer = nullptr;
        CQZActionsInterfaces::ms_pOperatorCalculator = nullptr;
    }
    int getGroupImageIndex(int) const override { return groupImage; }
    int getGroupColorIndex(int) const override { return none; }
    void setGroupImageIndex(int group, int image, int) override { changed = {group, image}; }
    void hideAllGroupImages() override {}
    int getNextImageIndex(const QzObject*) const override { return 0; }
    void replaceImage(QzObject*, int) override {}
    void replaceColor(QzColorObject*, int) override {}
    void replaceSpriteImage(QzObject*, int image) override { shown = image; }

    int setVariable(const std::string&, const QzOperator*) override { return -1; }
    int setVariable(const std::string&, const QzOperator*, std::string&) override { return -1; }
    int calculateOperator(const QzOperator*, std::string&) override { return -1; }
    // Only this exact text is true, so the object must pass its script on unchanged.
    bool runConditionScript(const std::string& script) override { return script == "return (1 == 1)"; }
    WUX::ScriptExecutionInterface* getScriptExecute() const override { return nullptr; }
    WUX::CVarsContainer* getVarContainer() const override { return nullptr; }

    stage::Node* show(QzObject& record, stage::Point position, stage::Size size = {100, 40}) {
        stage::Node* node = add(stage::Node::create());
        node->setContentSize(size);
        // With the anchor in the middle, the position given to show() is the centre of the object.
        node->setAnchor({0.5, 0.5});
        node->setPosition(position);
        record.m_pEngineNode = node;
        return node;
    }

    QzObject object;
    // 99 can't be a result of these tests, so finding it means that the service wasn't called.
    int groupImage = none, shown = 99;
    std::pair<int, int> changed{99, 99};
};

// The index is kept in range: 5 becomes 2 and -1 becomes 0. In group 4 the group's image comes
// first, even for an invisible object; if the group has none, the object's own index and
// visibility decide. Group 100 and group -1 count as no group. A script overrides the visible flag
// in both directions.
TEST_F(Object, showsTheImageThatIndexGroupAndScriptSay) {
    const struct {
        const char* index;
        int group, groupImage;
        bool visible;
        const char* script;
        unsigned image;
        bool shown;
    } cases[] = {
        {"1", -1, 2, true, "", 1, true},
        {"5", -1, 2, true, "", 2, true},
        {"-1", -1, 2, true, "", 0, true},
        {"1", 4, none, true, "", 1, true},
        {"1", 4, none, false, "", 0, false},
        {"1", 4, 2, false, "", 2, true},
        {"1", 4, hidden, true, "", 0, false},
        {"1", 100, hidden, true, "", 1, true},
        {"1", -1, 2, false, "return (1 == 1)", 1, true},
        {"1", -1, 2, true, "nonsense", 1, false},
    };
    for (const auto& c : cases) {
        std::string error;
        // Goes through putVal(), as content does, because an index set with setInt() isn't what
        // getCurrentImageId() returns.
        ASSERT_TRUE(object.putVal("qzActiveImageIndex", c.index, "", error)) << error;
        object.imageGroupIndex.setInt(c.group);
        object.visible.setBool(c.visible);
        object.visibleScript.setString(c.script);
        groupImage = c.groupImage;
        bool isVisible;
        // The difference of the addresses is the number of the row, which tells apart rows with
        // the same index.
        const std::string which = std::string(c.index) + " " + std::to_string(&c - cases);
        EXPECT_EQ(object.getCurrentImageId(isVisible), c.image) << which;
        EXPECT_EQ(isVisible, c.shown) << which;
    }
}

TEST_F(Object, goesBackToTheImageOfTheContent) {
    std::string error;
    object.putVal("qzActiveImageIndex", "1", "", error);
    // A later change must not affect the answer: the content said 1, and 1 comes back even though
    // the member now holds 2.
    object.activeImageIndex.setInt(2);
    bool isVisible;
    EXPECT_EQ(object.getCurrentImageId(isVisible), 1u);
    QzObject unset(object);
    unset.activeImageIndex.setInt(2);
    EXPECT_EQ(unset.getCurrentImageId(isVisible), 1u) << "a copy knows it, too";
}

TEST_F(Object, switchesTheImagesOfItsGroupOnly) {
    // Without a group and a node there is neither a group to tell nor a sprite to change.
    object.setActiveResource(2);
    EXPECT_EQ(changed, (std::pair{99, 99})) << "without a group, no other object changes";
    EXPECT_EQ(shown, 99) << "not on show";
    object.imageGroupIndex.setInt(4);
    show(object, {});
    object.setActiveResource(1);
    EXPECT_EQ(changed, (std::pair{4, 1}));
    EXPECT_EQ(shown, 1);
    // An index below -1 is ignored, while -1 selects image 0.
    object.setActiveResource(-4);
    EXPECT_EQ(shown, 1);
    object.setActiveResource(-1);
    EXPECT_EQ(shown, 0) << "the first one";
}

TEST_F(Object, feelsWhatTouchesIt) {
    QzObject other;
    EXPECT_FALSE(object.checkCollision(other, true)) << "neither is on show";
    EXPECT_FALSE(object.isObjectTouched());

    // 100 × 40 points in a layer of half size: from (450, 290) to (500, 310) of the window.
    stage::Node* layer = add(stage::Node::create());
    layer->setScale(0.5);
    stage::Node* node = show(object, {950, 600});
    // show() has put the node on the stage, and a node has one parent, so it must be taken off
    // before the layer can have it.
    node->removeFromParent(false);
    layer->addChild(node);
    EXPECT_TRUE(object.isColliding({498, 309}, 0));
    // The centre is at 475. If the width weren't scaled, the object would reach from 425 to 525
    // and the point at 520 would wrongly hit it.
    EXPECT_FALSE(object.isColliding({520, 309}, 0)) << "the layer's scale counts for the size, too";

    // The centres are 100 points apart and the boxes don't meet: one ends at 500, the other starts
    // at 570.
    show(other, {575, 300}, {10, 10});
    EXPECT_FALSE(object.checkCollision(other, false));
    object.m_pCollision = std::make_shared<QzCollision>();
    other.m_pCollision = std::make_shared<QzCollision>();
    object.m_pCollision->collisionRadius.setFloat(6);
    other.m_pCollision->collisionRadius.setFloat(4);  // together a tenth of the 1024 points
    // The radii add up to 10 percent of 1024, or 102.4 points, just more than the distance of 100.
    // With true as the second argument the radii don't bring about a hit.
    EXPECT_TRUE(object.checkCollision(other, false));
    EXPECT_TRUE(other.m_bColliding);
    EXPECT_FALSE(object.checkCollision(other, true));
    // The anchor moves the point that counts to the right edge: 575 plus half of the width 10 is
    // 580.
    other.m_pCollision->collisionAnchorPoint.setPos({1, 0.5});
    EXPECT_EQ(QzObject::getPosition(other), (stage::Point{580, 300}));
}

TEST_F(Object, speaksToScriptsInPercent) {
    // Without a node the calls fail quietly, with false, nullptr or 0.
    EXPECT_FALSE(object.setPosition(50, 50));
    EXPECT_EQ(object.getPosition(), nullptr);
    EXPECT_EQ(object.getBoundingBoxInMainLayer(), nullptr);
    EXPECT_EQ(object.getScale(), 0);
    stage::Node* node = show(object, {});
    EXPECT_TRUE(object.setPosition(25, 75));
    // 25 percent of 1024 is 256, and 75 percent of 768 is 576.
    EXPECT_EQ(node->position(), (stage::Point{256, 576}));
    // The returned point belongs to the caller, hence the unique_ptr.
    EXPECT_EQ(*std::unique_ptr<stage::Point>(object.getPosition()), (stage::Point{25, 75}));
    object.moveTo(0.5, 100, 0);
    // Longer than the half second of the move, so the node has arrived and must not have gone past
    // its goal.
    seconds(1);
    EXPECT_EQ(node->position(), (stage::Point{1024, 0}));
}

}  // namespace
