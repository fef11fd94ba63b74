/*
 * Objects are put on a page in a small window, the engine builds nodes for them, and the tests
 * compare either those nodes or the drawn picture with what is expected. ShownPage supplies two
 * plain pictures, FullPage the files that richer kinds of objects need. Objects are usually added
 * and filled first, then show() builds them, and frame(), frames() or seconds() lets time pass
 * before anything is looked at. Several tests change singletons or static pointers that outlive
 * the page, and put them back at their end.
 */
#include <filesystem>
#include <fstream>

#include "CVarsContainer.h"
#include "ColorLayer.h"
#include "ComposedPictures.h"
#include "ConfigurationService.h"
#include "DataStructs.h"
#include "DeviceServices.h"
#include "Dispatcher.h"
#include "EnginePage.h"
#include "Files.h"
#include "GroupBuilder.h"
#include "IBannerAds.h"
#include "ImageStructs.h"
#include "Label.h"
#include "LabelStructs.h"
#include "LanguageDictionaryService.h"
#include "NewActions.h"
#include "NoGame.h"
#include "NotificationCenter.h"
#include "ParticleSystem.h"
#include "PictureStructs.h"
#include "QZTextField.h"
#include "QzExternalLayer.h"
#include "QzObjectStructAnimation.h"
#include "RecordXml.h"
#include "Sprite.h"
#include "UserDataService.h"
#include "View.h"
#include "XmlExpressionEvaluator.h"

using namespace stage;

namespace {
using Point = stage::Point;

// The ball is 20 x 20 and the tree 20 x 40, so a content height of 20 or 40 tells the tests which
// of the two is shown. On the default page of 160 x 120, the position {50, 50} is the point (80,
// 60).
struct ShownPage : EnginePage {
    explicit ShownPage(float width = 160, float height = 120) : EnginePage(width, height) {
        picture("ball.png", 20, 20, {255, 0, 0, 255});
        picture("tree.png", 20, 40, {0, 160, 0, 255});
    }
    // The object must have a node already, because the pointer is dereferenced without a check. A
    // node that is no Sprite throws std::bad_cast, which fails the test at this place.
    static const Sprite& sprite(const QzObject& object) {
        return dynamic_cast<const Sprite&>(*object.getEngineNode());
    }
};

// Its base resolution equals its window, 256 x 192. The pictures and lists written here must exist
// before the objects that name them are shown.
struct FullPage : ShownPage {
    FullPage() : ShownPage(256, 192) {
        fill(book,
             "<qzBaseResulotionWidth>256</qzBaseResulotionWidth>"
             "<qzBaseResulotionHeight>192</qzBaseResulotionHeight>");
        picture("ball_Designed.png", 20, 20, {255, 0, 255, 255});
        // A mask whose left ten columns are opaque; the right ten are left as a new Image has
        // them.
        Image half(20, 20);
        for (int y = 0; y < 20; ++y)
            for (int x = 0; x < 10; ++x) half.setPixel(x, y, {0, 0, 0, 255});
        half.save(folders / "content/half.png");
        // The sheet takes its frame from tree.png, so it needs no picture of its own.
        folders.write(
            "content/sheet.plist",
            "<plist><dict><key>textureFileName</key><string>tree.png</string>"
            "<key>frames</key><dict><key>leaf</key><string>0,10,10,20</string></dict></dict></plist>");
        folders.write(
            "content/font.plist",
            "<plist><dict><key>textureFileName</key><string>tree.png</string>"
            "<key>lineHeight</key><real>20</real><key>glyphs</key><dict>"
            "<key>I</key><string>0,0,5,20,0,0,8</string><key>o</key><string>0,12,9,12,0,8,11</string>"
            "</dict></dict></plist>");
        // The track turns the ball from 0 to 90 over the length of the timeline. Looking at half
        // that time catches it between its two keys, which shows that values in between are worked
        // out.
        folders.write("content/swing.zvbi",
                      "<zvbi><node size='30,30'><sprite name='ball' image='ball.png' pos='15,15'/></node>"
                      "<timeline name='turn' length='1'>"
                      "<track node='ball' property='rotation' keys='0:0 1:90'/></timeline></zvbi>");
    }
    // fill() returns the faults it found as text, so a misspelt property in the xml fails the test
    // here instead of leaving an object that silently looks different.
    QzObject& put(const char* type, const std::string& image, Point percent, const std::string& xml = "") {
        QzObject& object = add(type, image, percent);
        EXPECT_EQ(fill(object, xml), "");
        return object;
    }
    // Hangs a half-sized ball into the object, which owns it from then on. Returning the same
    // object lets the call be wrapped around put() or used as an argument.
    static QzObject& withPart(QzObject& object) {
        auto part = std::make_unique<QzObject>();
        fill(*part,
             "<qzImage>ball.png</qzImage><qzBasePosition x='4' y='5'/>"
             "<qzZOrder>1</qzZOrder><qzScale>0.5</qzScale>");
        object.m_children.push_back(std::move(part));
        return object;
    }
};

// The objects stand in rows at about 88, 63, 38 and 12 percent of the height, so that one stored
// picture covers them all. Moving one of them, or changing a picture it uses, changes that stored
// picture too.
TEST_F(FullPage, showsOneObjectOfEachKind) {
    // Pictures
    put("regularSprite", "ball.png", {8, 88});
    put("regularSprite", "tree.png", {22, 88}, "<qzRotate>90</qzRotate><qzFlipY>YES</qzFlipY>");
    put("regularSprite", "ball.png", {38, 88},
        "<qzRedPercentage>50</qzRedPercentage><qzScaleX>2</qzScaleX><qzOpacity>128</qzOpacity>");
    QzObject& leaf = put("regularSprite", "", {52, 88});
    // Emptied first, so that the leaf from the sheet becomes the first entry of the list and not a
    // later one.
    leaf.image.clearStringList();
    fill(leaf, "<qzImage spriteSheet='sheet.plist'>leaf</qzImage>");
    put("colorObject", "ball.png", {64, 88}, "<qzColor b='100'/>");
    put("designableObject", "ball.png", {78, 88});
    withPart(put("regularSprite", "tree.png", {92, 88}));

    // Pictures made of pictures, and what moves
    QzObject& masked = put("masked", "ball.png", {8, 63}, "<qzMaskImage>half.png</qzMaskImage>");
    // Made by hand because its scale belongs to its own class and its place is given in the xml.
    // The layer owns it after the move, so the test goes on with what layer.add() returns.
    auto small = std::make_unique<QzThumbnailObject>();
    fill(*small,
         "<qzImage>tree.png</qzImage><qzBasePosition x='22' y='63'/>"
         "<qzThumbnailScale>0.5</qzThumbnailScale>");
    QzObject& thumbnail = withPart(*layer.add(std::move(small)));
    QzObject model;
    model.image.setStringList("tree.png");
    auto& flat = dynamic_cast<QzObjectPrecreated&>(put("precreated", "tree.png", {36, 63}));
    // The node is handed over ready made: one node that shows the model together with its part.
    // This has to happen before show(), which puts the object on the page.
    flat.m_presetNode = engine.getAllSpritesFromObject(&withPart(model));
    // No position is given, since the corners say where it lies: from 42 to 58 percent across and
    // from 37 to 63 percent up, which is about 41 x 50 pixels on this page.
    withPart(put("renderTexture", "tree.png", {},
                 "<qzTopLeftX>42</qzTopLeftX><qzTopRightX>58</qzTopRightX>"
                 "<qzTopLeftY>63</qzTopLeftY><qzBottomLeftY>37</qzBottomLeftY>"));
    QzObject& swing = put("animation", "", {66, 63}, "<qzPath>swing.zvbi</qzPath>");
    QzObject& sparks = put("particles", "ball.png", {78, 63});
    // The particle data is a separate struct that must exist before it can be filled. A particles
    // object without it gets no node.
    sparks.m_pParticles = std::make_unique<QzParticles>();
    fill(
        *sparks.m_pParticles,
        "<qzType>flower</qzType><qzNumber>30</qzNumber><qzStartSize>8</qzStartSize><qzEndSize>4</qzEndSize>");
    put("worldSprite", "ball.png", {92, 75}, "<qzRadius>3</qzRadius>");

    // Texts
    fill(layer, "<qzFontSize>14</qzFontSize><qzBluePercentage>100</qzBluePercentage>");
    put("lable", "Fox", {8, 38});
    put("lableWithFrame", "one two three", {30, 36},
        "<qzTopRightX>25</qzTopRightX><qzTopRightY>25</qzTopRightY><qzTopLeftY>25</qzTopLeftY>"
        "<qzBottomRightX>25</qzBottomRightX><qzRedPercentage>100</qzRedPercentage>"
        "<qzAdjustable>YES</qzAdjustable><qzAlignment>right</qzAlignment>");
    put("BMLabel", "IooI", {67, 38}, "<qzFontFile>font.plist</qzFontFile>");
    put("textFieldInput", "name", {87, 38},
        "<qzTopRightX>25</qzTopRightX><qzTopRightY>10</qzTopRightY><qzTopLeftY>10</qzTopLeftY>");
    put("countdown", "20231224", {50, 12},
        "<qzCountdownDays>days</qzCountdownDays><qzCountdownHours>hours</qzCountdownHours>"
        "<qzCountdownMinutes>minutes</qzCountdownMinutes>");

    show();
    // A newly built particle system isn't active; without this call there would be no particles in
    // the picture.
    dynamic_cast<ParticleSystem&>(*sparks.getEngineNode()).reset();
    // Started after show(), as the animation needs its node, and before time passes, so that the
    // half second below falls into the middle of the turn.
    dynamic_cast<QzObjectStructAnimation&>(swing).startAnimations("turn", "", false, 1, false);
    seconds(0.5);
    EXPECT_TRUE(looksLike("page", picture()));
    // After the graphics are lost, everything must look as before, also what was drawn into
    // textures while running and can't simply be read from a file again. draw() is called instead
    // of frame(), so that particles and animation aren't moved on between the two comparisons.
    Director::get().graphicsLost();
    Director::get().draw();
    EXPECT_TRUE(looksLike("page", picture()));

    for (QzObject* composed : {&masked, &thumbnail}) {
        EXPECT_TRUE(sprite(*composed).flipY());  // as all that was drawn into a texture
        // Index 0 puts the plain picture in place of the composed one. The flip has to go with the
        // texture it belonged to, or the picture would stand on its head.
        engine.replaceSpriteImage(composed, 0);
        EXPECT_FALSE(sprite(*composed).flipY());
    }
}

// Three objects fail for different reasons: a type without a node here, a picture that doesn't
// exist, and a part that can't be built. The good one comes last, to show that earlier failures
// don't stop the page.
TEST_F(ShownPage, hasNoNodeForWhatCannotBeShown) {
    QzObject& game = add("countingGame", "ball.png", {50, 50});
    QzObject& missing = add("regularSprite", "ghost.png", {50, 50});
    QzObject& broken = add("regularSprite", "ball.png", {50, 50});
    // The part has no picture. Its failure takes the whole object with it, although ball.png
    // itself could be shown.
    broken.m_children.push_back(std::make_unique<QzObject>());
    QzObject& good = add("regularSprite", "ball.png", {50, 50});
    show();
    for (const QzObject* object : {&game, &missing, &broken}) {
        EXPECT_EQ(object->getEngineNode(), nullptr) << object->getType();
        // The tag stays -1, so a failed object can't be found by its tag.
        EXPECT_EQ(object->m_tag, -1);
    }
    EXPECT_EQ(engine.getLayerByTag(layer.m_tag, false)->childByTag(good.m_tag), good.getEngineNode());
    // Once the good object is removed the layer's node is empty, which also proves that the failed
    // objects left nothing behind.
    engine.removeSprite(&layer, &good);
    EXPECT_TRUE(layer.getEngineNode()->children().empty());
}

// A window that has grown since the book was started scales objects, and with them their parts.
TEST_F(ShownPage, growsWithItsWindow) {
    QzObject& tree = add("regularSprite", "tree.png", {50, 50});
    tree.scaleY.setFloat(3);
    QzObject& ball = *tree.m_children.emplace_back(std::make_unique<QzObject>());
    ball.image.setStringList("ball.png");
    ball.basePosition.setPos({10, 10});
    // The window grows from 160 x 120 to 320 x 480, by 2 across and by 4 up. It has to change
    // before show(), where the nodes are built.
    Director::get().view().setFrameSize({320, 480});
    show();
    // The width is 20 * 2 = 40 and the height 40 * 3 * 4 = 480. Around the middle (160, 240) this
    // gives a box that begins at x = 160 - 20 = 140 and y = 240 - 240 = 0.
    EXPECT_EQ(sprite(tree).boundingBox(), (Rect{140, 0, 40, 480}));
    // A part is placed in the measure of the page before it grew: 10 percent of 160 and of 120.
    // Its own scale stays 1, because its parent's node already carries the growth and would
    // otherwise apply it twice.
    EXPECT_EQ(sprite(ball).position(), (Point{16, 12}));
    EXPECT_EQ(sprite(ball).scaleY(), 1);
}

// The tree stands around x = 48 and can be edited, the ball around x = 112 and can't. Comparing
// the left and the right of the picture separately therefore tells which of them has an outline.
TEST_F(ShownPage, outlinesWhatCanBeEdited) {
    QzObject& tree = add("regularSprite", "tree.png", {30, 50});
    QzObject& ball = add("regularSprite", "ball.png", {70, 50});
    add("textFieldInput", "", {50, 90}).editable.setBool(true);
    tree.editable.setBool(true);
    show();
    // Taken after show() and before any toggle; later pictures are compared with this one.
    const Image plain = picture();
    const auto changed = [&](int fromX, int toX) {
        const Image now = picture();
        for (int y = 0; y < 120; ++y)
            for (int x = fromX; x < toX; ++x)
                if (now.pixel(x, y) != plain.pixel(x, y)) return true;
        return false;
    };
    // Playing the same action twice switches the outlines on and off again, so the second type
    // starts from a plain page.
    for (const char* type : {"toggleEditingMode", "showTouchArea"})
        for (const bool outlined : {true, false}) {
            QzActionStructBase toggle;
            toggle.type.setEnum(type);
            // The action is played on the ball, yet it works on the page: editing mode outlines
            // the tree and leaves the ball alone, while touch areas are shown for both.
            engine.playAction(&layer, &ball, &toggle);
            frame();
            EXPECT_EQ(changed(0, 80), outlined);
            EXPECT_EQ(changed(90, 160), outlined && toggle.getType() == "showTouchArea");
        }
}

// A text that begins with # is replaced by the variable of that name. A number loses its decimals
// towards zero, so -2.5 is shown as -2 and not as -3; a lone # and a text without one stay as
// written.
TEST_F(ShownPage, showsVariablesInTexts) {
    struct {
        const char *written, *shown;
    } cases[] = {{"#score", "-2"}, {"#child", "Ann"}, {"#", "#"}, {"7 foxes", "7 foxes"}};
    auto& variables = WUX::CVarsContainer::instance();
    variables.setVar("score", -2.5f);
    variables.setVar("child", "Ann", true);
    // The context is static. It must be set before show(), where the texts are worked out, and is
    // emptied afterwards so that later tests don't see these variables.
    XmlExpressionEvaluator::setContext({.variables = &variables});
    for (const auto& c : cases) add("lable", c.written, {50, 50});
    show();
    XmlExpressionEvaluator::setContext({});
    // The labels were added in the order of the cases, so the same index finds both the object and
    // its expected text.
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(dynamic_cast<Label*>(layer.m_childObjects[i]->getEngineNode())->text(), cases[i].shown);
}

// The texts gather in one string, in the order they were looked at: fox without a dictionary,
// Fuchs in German, hen because it has no entry, sieben for 7, and Fuchs again after the action.
TEST_F(ShownPage, speaksTheLanguageOfTheChild) {
    const auto list = [](const std::string& entries) {
        return "<plist><dict>" + entries + "</dict></plist>";
    };
    folders.write("content/language.plist", list("<key>fox</key><string>Fox</string>"));
    folders.write("content/de.lproj/language.plist", list("<key>fox</key><string>Fuchs</string>"
                                                          "<key>7</key><string>sieben</string>"));
    auto& dictionary = LanguageDictionaryService::instance();
    // The dictionary is a singleton, so it is emptied first; the first look must find the word
    // untranslated, whatever ran before.
    dictionary.setLanguageDictionary(nullptr);
    // Choosing a language isn't enough: the list is read by the second call, which therefore has
    // to come after the first.
    const auto speak = [&](const char* language) {
        WUX::LanguageService::setPreferredLanguage(language);
        dictionary.initLanguageDictionary();
    };
    QzObject& label = add("lable", "fox", {50, 50});
    label.image.setStringList("hen");
    label.image.setStringList("7");
    show();
    std::string shown;
    const auto look = [&] { shown += dynamic_cast<Label*>(label.getEngineNode())->text() + " "; };
    // The node is taken away and built anew, so that the text is looked up in the dictionary that
    // is in force now.
    const auto rebuild = [&] {
        engine.removeSprite(&layer, &label);
        engine.newSprite(&layer, &label, 1, false);
        look();
    };
    rebuild();

    speak("de");
    rebuild();
    for (int i = 0; i < 2; ++i) {
        engine.replaceSpriteImage(&label, IImageReplacer::none);  // the next one
        look();
    }
    QzActionStructTextAndInt text;
    text.type.setEnum("setLabelText");
    text.text.setStringList("fox");
    engine.playAction(&layer, &label, &text);
    frame();
    look();
    EXPECT_EQ(shown, "fox Fuchs hen sieben Fuchs ");

    // There is no folder for French, so the list at the top of the content answers.
    speak("fr");
    EXPECT_EQ(dictionary.getTranslation("fox"), "Fox");
    // The file must be gone before fileChanged() hears of its path and before the next language is
    // chosen. With no list left, a word is translated to itself.
    std::filesystem::remove(folders / "content/language.plist");
    fileChanged(folders / "content/language.plist");
    speak("it");
    EXPECT_EQ(dictionary.getTranslation("fox"), "fox") << "there is no list";
    dictionary.setLanguageDictionary(nullptr);
    WUX::LanguageService::setPreferredLanguage("");
}

// The groups outlive the page; objects ask them when they are built.
TEST_F(ShownPage, followsImageGroups) {
    QzObject& object = add("regularSprite", "ball.png", {50, 50});
    object.image.setStringList("tree.png");
    object.imageGroupIndex.setInt(7);
    // Builds the object again after the group has changed, as the groups are asked at that moment.
    // The number -1 reaches group 7 without naming it. The result is 40 for the tree, 20 for the
    // ball and 0 for a hidden node.
    const auto shownAfter = [&](int image) {
        engine.setGroupImageIndex(-1, image, IImageReplacer::unchanged);
        engine.buildEngineSpriteFromQZObject(&layer, &object, true);
        return object.getEngineNode()->visible() ? sprite(object).contentSize().height : 0;
    };
    EXPECT_EQ(shownAfter(1), 40);
    EXPECT_EQ(shownAfter(IImageReplacer::hidden), 0);
    EXPECT_EQ(shownAfter(0), 20);
    // With no index set for the group, the object counts as showing its first picture, so the next
    // one is 1.
    shownAfter(IImageReplacer::none);
    EXPECT_EQ(engine.getNextImageIndex(&object), 1);
    // Back to the ball, from which the steps below go on.
    shownAfter(0);

    engine.replaceSpriteImage(&object, IImageReplacer::none);  // the next one
    EXPECT_EQ(sprite(object).contentSize().height, 40);
    // Changing the object's picture moves its group along. With two pictures the index after 1
    // wraps around to 0.
    EXPECT_EQ(engine.getGroupImageIndex(7), 1);
    EXPECT_EQ(engine.getNextImageIndex(&object), 0);
    // A group number as large as 100 isn't stored; asking for it gives the same answer as a group
    // that was never set.
    engine.setGroupImageIndex(100, 5, 5);
    EXPECT_EQ(engine.getGroupImageIndex(100), IImageReplacer::none);
}

// The mask is opaque on the left.
TEST_F(ShownPage, masksPictures) {
    Image half(20, 20);
    for (int y = 0; y < 20; ++y)
        for (int x = 0; x < 10; ++x) half.setPixel(x, y, {0, 0, 0, 255});
    half.save(folders / "content/half.png");
    // A single yellow column, thin enough that the thumbnail's thick factor can be seen in the
    // picture.
    Image line(20, 20);
    for (int y = 0; y < 20; ++y) line.setPixel(10, y, {255, 255, 0, 255});
    line.save(folders / "content/line.png");
    book.baseResulotionWidth.setInt(320);  // pictures are as large as they were drawn, whatever it says
    show();
    // Added after show(), so the page doesn't show it by itself; its node is built below and hung
    // into the row.
    QzObject& object = add("regularSprite", "ball.png", {50, 50});
    Node* row = Node::create();
    // ASSERT_NE leaves just this lambda: a node that wasn't built fails the test, but the others
    // are still put in their places.
    const auto put = [&](Node* node, float x) {
        ASSERT_NE(node, nullptr);
        node->setPosition(x, 60);
        row->addChild(node);
    };
    Sprite* ball = Sprite::create("ball.png");
    ball->setPosition(80, 60);
    Sprite* mask = Sprite::create("half.png");
    // The point {10, 10} is the middle of the ball, so the mask covers it exactly and its left
    // half remains.
    put(maskedSprite(*ball, *mask, {10, 10}, false), 20);
    // A bite where the finger is, at the lower edge.
    put(engine.maskedSpriteWithSpriteWithRelTouch(ball, mask, {80, 50}), 50);
    put(engine.getAllSpritesFromObject(&object), 80);

    QzThumbnailObject thumbnail;
    thumbnail.image.setStringList("line.png");
    thumbnail.thumbnailThickFactor.setInt(4);
    thumbnail.thumbnailScale.setFloat(2);
    put(buildThumbnail(thumbnail), 120);

    QzObjectStructMaskedItem turned;
    turned.image.setStringList("ball.png");
    turned.maskImage.setStringList("half.png");
    turned.rotate.setFloat(45);
    // The size stays 20 x 20. If the turned picture were drawn into the texture instead, a box
    // around it would be about 28 wide.
    EXPECT_EQ(buildMasked(turned, turned)->contentSize(), ball->contentSize()) << "its node is turned";
    // The ball was drawn into several textures by now and must still be where it was put.
    EXPECT_EQ(ball->position(), (Point{80, 60}));
    // A picture scaled to nothing has no area to draw, and the result is null; who calls
    // maskedSprite() has to be ready for that.
    ball->setScale(0);
    EXPECT_EQ(maskedSprite(*ball, *mask, {10, 10}, false), nullptr);

    Director::get().runningScene()->addChild(row);
    frame();
    EXPECT_TRUE(looksLike("masked pictures", picture()));
}

// A game is found by the name under which it was registered, and its view becomes a layer with a
// tag of its own.
TEST_F(ShownPage, hostsGames) {
    show();
    registerGame<NoGame>("pond");
    QzExternalGameLayer hosting;
    hosting.name.setString("pond");
    hosting.scale.setFloat(2);
    const int tag = engine.newExternalGameLayer(&hosting, false);
    const Node* view = engine.getLayerByTag(tag, false);
    ASSERT_TRUE(view);
    EXPECT_EQ(hosting.getIExternalLayer(), dynamic_cast<const NoGame*>(view));
    EXPECT_EQ(view->scale(), 2);

    // Cleared first, or the pointer to the pond would still be there and the check for null below
    // would tell nothing.
    hosting.setIExternalLayer(nullptr);
    // miniGame goes before name, which still says pond. No game is registered as desert, so there
    // is no external layer, yet a layer is made and takes the next tag.
    hosting.miniGame.setString("desert");
    EXPECT_EQ(engine.newExternalGameLayer(&hosting, false), tag + 1);
    EXPECT_EQ(hosting.getIExternalLayer(), nullptr);
}

// Writes the calls into one string, so that the tests see their order and number as well.
struct Turner : PageTurner {
    std::string heard;
    void onSceneExit() override { heard += "exit "; }
    void onSceneLoaded() override { heard += "loaded "; }
};

TEST_F(ShownPage, turnsToTheNextPage) {
    // switchScenes() returns 1 when no next scene has been created, and 0 when the turn has begun.
    EXPECT_EQ(engine.switchScenes(4, 1), 1);  // there is no page yet
    show();
    for (const int transition : {4, 15, 99}) {  // an unknown one fades
        engine.createNextScene(&page);
        QzEngineScene* next = engine.getNextScene();
        Turner turner;
        next->setBook(&turner);
        frames(3);  // it may take its time
        EXPECT_EQ(engine.switchScenes(transition, 0.5), 0);
        // From the start of the turn the new scene counts as the active one and the place for a
        // next scene is free again, although the turn is still to be seen.
        EXPECT_EQ(engine.getNextScene(), nullptr);
        EXPECT_EQ(engine.getActiveScene(), next);
        // A turn of half a second is still going on after twenty frames and over after forty. The
        // book hears nothing until then, and the exit comes before the loaded page.
        frames(20);
        EXPECT_EQ(turner.heard, "");
        frames(20);
        EXPECT_EQ(turner.heard, "exit loaded ");
        EXPECT_EQ(Director::get().runningScene(), next);
    }
}

TEST_F(ShownPage, changesPicturesWithAFade) {
    QzObject& object = add("regularSprite", "ball.png", {50, 50});
    object.image.setStringList("tree.png");
    // With "follow" the old picture fades out before the new one fades in. The duration of 2.9
    // acts as 2, one second for each half: after 0.9 seconds the opacity is near 255 * 0.1 = 25,
    // while halves of 1.45 seconds would leave it near 97.
    group(object, "onTap")
        .then(action<QzActionStructReplaceSprite>("replaceSpriteWithNextImage", [](auto& a) {
            a.actionDuration.setFloat(2.9f);
            a.fadeType.setEnum("follow");
        }));
    show();
    tap(80, 60);
    seconds(0.9);
    tap(80, 60);  // the fade goes on
    EXPECT_EQ(sprite(object).contentSize().height, 20);
    EXPECT_LT(sprite(object).opacity(), 40);
    seconds(0.3);
    EXPECT_EQ(sprite(object).contentSize().height, 40);
    seconds(1);
    EXPECT_EQ(sprite(object).opacity(), 255);

    // The first group is removed, or the tap would play the old action along with the new one.
    object.m_actionGroups.clear();
    group(object, "onTap").then(action<QzActionStructFile>("changeTexture", [](auto& a) {
        a.file.setString("ball.png");
        a.actionDuration.setFloat(1);
        a.fadeType.setEnum("parallel");
    }));
    tap(80, 60);
    seconds(0.5);
    // With "parallel" both pictures are there during the fade. The sprite already has the ball's
    // texture but keeps the tree's size, since changeTexture doesn't resize it; the old picture is
    // a second child of the layer until the fade ends.
    EXPECT_EQ(sprite(object).texture()->height(), 20);
    EXPECT_EQ(sprite(object).contentSize().height, 40);
    EXPECT_EQ(layer.getEngineNode()->children().size(), 2);  // the old picture goes
    seconds(0.7);
    EXPECT_EQ(layer.getEngineNode()->children().size(), 1);
}

// A row for each transition, at five moments.
TEST_F(ShownPage, turnsInSixteenWays) {
    // The transitions are numbered from 0 to 15. Width and height are those of the default page
    // and must match it, as the pixels of its picture are read by them.
    constexpr int moments = 5, ways = 16, width = 160, height = 120;
    // The small square in one corner makes turned, mirrored and shifted pages look different from
    // each other.
    const auto putPage = [&](Color4 paper, Color4 mark) {
        engine.createNextScene(nullptr);
        Node* main = engine.getNextScene()->getMainLayer();
        main->addChild(ColorLayer::create(paper));
        main->addChild(ColorLayer::create(mark, 40, 40));
    };
    show();
    // The orange page is brought in without any duration, so that each strip starts from the same
    // page; then the blue one comes with the transition that is looked at.
    const auto strip = [&](int transition) {
        putPage({220, 120, 60, 255}, {255, 255, 0, 255});
        engine.switchScenes(15, 0);
        frames(2);
        putPage({40, 90, 200, 255}, {0, 255, 255, 255});
        engine.switchScenes(transition, 1);
        Image all(moments * width, height);
        for (int i = 0; i < moments; ++i) {
            // The pictures are taken after 6, 18, 30, 42 and 54 frames, evenly spread over the
            // second. The time after the loop lets the turn end before the next strip begins.
            frames(i == 0 ? 6 : 12);
            const Image now = picture();
            for (int y = 0; y < height; ++y)
                for (int x = 0; x < width; ++x) all.setPixel(i * width + x, y, now.pixel(x, y));
        }
        seconds(0.3);
        return all;
    };
    // Five pages of 160 and sixteen of 120 make 400 x 960 at half size; taking each second pixel
    // of a row and column keeps the colours exact.
    Image all(moments * width / 2, ways * height / 2);  // half as large
    for (int transition = 0; transition < ways; ++transition) {
        const Image row = strip(transition);
        for (int y = 0; y < height / 2; ++y)
            for (int x = 0; x < all.width(); ++x)
                all.setPixel(x, transition * height / 2 + y, row.pixel(2 * x, 2 * y));
    }
    EXPECT_TRUE(looksLike("page turns", all));

    // For a book that turns from the left, transitions 0 and 1 look exactly like 2 and 3.
    book.pageTurnDirectionFromLeft.setBool(true);
    for (const int forward : {0, 1}) EXPECT_EQ(strip(forward).bytes(), strip(forward + 2).bytes());
}

TEST_F(ShownPage, measuresWithoutShowing) {
    QzObject& object = add("regularSprite", "tree.png", {50, 50});
    object.scale.setFloat(2);
    Rect box;
    // The tree is 20 * 2 = 40 wide and 40 * 2 = 80 high around (80, 60), so its box begins at (60,
    // 20).
    const Rect expected{60, 20, 40, 80};
    EXPECT_TRUE(engine.getSpriteBoundingBox(&page, &layer, &object, box, true));
    EXPECT_EQ(box, expected);
    EXPECT_EQ(object.getEngineNode(), nullptr);
    object.rotate.setFloat(90);  // it isn't the remembered box
    EXPECT_TRUE(engine.getSpriteBoundingBox(&page, &layer, &object, box, true));
    // Turned by 90 degrees, the height of 80 becomes the width. The sine and cosine leave a tiny
    // error, hence the tolerance.
    EXPECT_NEAR(box.width, 80, 0.01f);
    EXPECT_FALSE(engine.getSpriteBoundingBox(&page, &layer, &add("paintGame", "x", {0, 0}), box, false));

    EXPECT_EQ(engine.getPNGBoundingBoxLight(folders / "content/tree.png"), (Rect{0, 0, 20, 40}));
    // Long enough, so that it is refused for not being a PNG and not for being too short. The
    // answer is then an empty box, as for a file that doesn't exist.
    folders.write("content/tree.txt", "a tree that is long enough");
    EXPECT_EQ(engine.getPNGBoundingBoxLight(folders / "content/tree.txt"), Rect{});
    EXPECT_EQ(engine.getPNGBoundingBoxLight("nowhere.png"), Rect{});
}

TEST_F(ShownPage, tellsAuthorsWhatPicturesCost) {
    // The width of 65 counts as the next power of two: 128 * 64 * 4 bytes are the 32 KB expected
    // below, where the bare pixels would take 16.25 KB.
    picture("wide.png", 65, 64, {0, 0, 0, 255});
    book.appName.setString("Pond");
    add("regularSprite", "wide.png", {50, 50});
    engine.setDebugMode(true);
    show();
    engine.showSceneMemDebug(5, "Pond");  // it was never shown
    engine.showSceneMemDebug(0, "Pond");
    engine.setDebugMode(false);
    // The text of all files below the state folder is joined, so the test needn't know the name of
    // the file a mail is kept in.
    std::string mails;
    for (const auto& mail : std::filesystem::recursive_directory_iterator(folders / "state"))
        if (mail.is_regular_file()) mails += *stage::readFile(mail.path());
    EXPECT_NE(mails.find("Pond scene#0 mem allocation 32.00 KB"), mails.npos) << mails;
    EXPECT_EQ(mails.find("scene#5"), mails.npos);
}

// Registers itself for as long as it lives. The destructor clears the static pointer, which would
// otherwise point to a dead object in the tests that follow.
struct Banner : IBannerAds {
    Banner() { CQZActionsInterfaces::ms_pBannerAds = this; }
    ~Banner() override { CQZActionsInterfaces::ms_pBannerAds = nullptr; }
    void showBannerAdsAndScale() override {}
    void hideBannerAdsAndScale() override {}
    float getAdHeight() const override { return 10; }
};

TEST_F(ShownPage, showsAuthorsWhereThingsLie) {
    const Banner banner;
    // The file must be written before the service loads it.
    folders.write("content/config.json", R"({"orientation": "landscape"})");
    WUX::ConfigurationService::instance().loadLocalConfigFile();
    const auto put = [&](const char* image, Point percent, const std::string& xml) -> QzObject& {
        QzObject& object = add("regularSprite", image, percent);
        EXPECT_EQ(fill(object, xml), "");
        return object;
    };
    QzObject& first = put("ball.png", {0, 0}, "");
    QzObject& outlined =
        put("tree.png", {20, 50}, "<qzRotate>45</qzRotate><qzAnchorPositionY>0</qzAnchorPositionY>");
    QzObject& colliding = put("ball.png", {45, 50}, "<qzScale>2</qzScale>");
    colliding.m_pCollision = std::make_unique<QzCollision>();
    fill(*colliding.m_pCollision, "<qzCollisionRadius>10</qzCollisionRadius>");
    // Its four corners form no rectangle, so the outline has to follow the points themselves: the
    // upper left one, for example, lies at 104 across and 54 up.
    QzObject& touched = put("ball.png", {75, 30},
                            "<qzTopLeftX>65</qzTopLeftX><qzTopLeftY>45</qzTopLeftY>"
                            "<qzTopRightX>90</qzTopRightX><qzTopRightY>40</qzTopRightY>"
                            "<qzBottomLeftX>60</qzBottomLeftX><qzBottomLeftY>10</qzBottomLeftY>"
                            "<qzBottomRightX>90</qzBottomRightX><qzBottomRightY>15</qzBottomRightY>"
                            "<qzBluePercentage>100</qzBluePercentage>");
    QzObject& filled = put("tree.png", {80, 75}, "<qzGreenPercentage>100</qzGreenPercentage>");
    show();
    // The order matters: the touch area of the last object is shown and then hidden again, so the
    // picture must have its rectangle but no touch area.
    for (const auto& [type, object] : {std::pair("showSingleTouchArea", &outlined),
                                       {"showSingleTouchArea", &colliding},
                                       {"showSingleTouchArea", &touched},
                                       {"showRect", &filled},
                                       {"showGrid", &first},
                                       {"showSingleTouchArea", &filled},
                                       {"hideSingleTouchArea", &filled}}) {
        QzActionStructBase action;
        action.type.setEnum(type);
        engine.playAction(&layer, object, &action);
        frame();
    }
    EXPECT_TRUE(looksLike("outlines", picture()));
}

// Two letters, a cursor that shows, and one more letter.
TEST_F(ShownPage, childrenWriteIntoTextFields) {
    auto& object = dynamic_cast<QzObjectStructEditableLabel&>(add("textFieldInput", "name", {50, 50}));
    // The id is the key of the field: it is stored as the active edit box, and the text is saved
    // under TextField77.
    object.id.setString("77");
    object.maxLength.setInt(3);
    object.path.setString("");
    show();
    // Asks for the node anew at each use, since building the object again replaces it.
    const auto field = [&] { return dynamic_cast<QZTextField*>(object.getEngineNode()); };
    ASSERT_NE(field(), nullptr);
    Dispatcher& dispatcher = Director::get().dispatcher();
    field()->attachWithIME();
    EXPECT_EQ(WUX::UserDataService::instance().get("ActiveEditBox"), "77");
    dispatcher.text("ab");
    seconds(0.6);
    // text() is what is drawn and includes the blinking cursor; string() is what the child has
    // written.
    EXPECT_EQ(field()->text(), "ab|");
    EXPECT_EQ(field()->string(), "ab");
    // The third letter fills the field up to its limit and the fourth is dropped.
    dispatcher.text("c");
    dispatcher.text("d");
    seconds(0.6);
    EXPECT_EQ(field()->string(), "abc");
    WUX::NotificationCenter::sharedNotificationCenter().post("applicationEnterBackground");
    EXPECT_EQ(WUX::UserDataService::instance().get("TextField77"), "abc") << "it may be ended there";
    field()->detachWithIME();
    seconds(1);
    EXPECT_EQ(field()->text(), "abc");

    engine.buildEngineSpriteFromQZObject(&layer, &object, true);  // the next visit
    EXPECT_EQ(field()->string(), "abc");

    // A lower limit doesn't shorten a text that is already there; it just keeps further letters
    // out.
    object.maxLength.setInt(2);  // less than the text that is there
    engine.buildEngineSpriteFromQZObject(&layer, &object, true);
    field()->attachWithIME();
    dispatcher.text("d");
    EXPECT_EQ(field()->string(), "abc");
}

TEST_F(ShownPage, emitsParticlesAsContentSays) {
    QzObject& snow = add("particles", "ball.png", {50, 50});
    EXPECT_EQ(engine.buildEngineSpriteFromQZObject(&layer, &snow, true), nullptr);  // of no kind
    snow.m_pParticles = std::make_unique<QzParticles>();
    QzParticles& data = *snow.m_pParticles;
    data.type.setEnum("snow");
    data.number.setInt(50);
    data.life.setFloat(4);
    data.startSize.setFloat(8);
    snow.scale.setFloat(2);
    auto* system = dynamic_cast<ParticleSystem*>(engine.buildEngineSpriteFromQZObject(&layer, &snow, true));
    ASSERT_NE(system, nullptr);
    EXPECT_FALSE(system->isActive());
    EXPECT_EQ(system->totalCount, 50);
    EXPECT_EQ(system->life.value, 4);
    // The scale of the object enlarges its particles: 8 * 2 = 16. The system is built but waits
    // until it is started.
    EXPECT_EQ(system->startSize.value, 16);
    EXPECT_EQ(system->position(), (Point{80, 60}));

    // The file's number goes before the one in the data, so 7 is expected and not 50. The object's
    // own picture is removed to show that it isn't needed then.
    folders.write("content/rain.plist",
                  "<plist><dict><key>totalCount</key><string>7</string></dict></plist>");
    data.particlesPlist.setString("rain.plist");
    snow.image.clearStringList();
    system = dynamic_cast<ParticleSystem*>(engine.buildEngineSpriteFromQZObject(&layer, &snow, true));
    ASSERT_NE(system, nullptr) << "the file names its own picture";
    EXPECT_EQ(system->totalCount, 7);
}

}  // namespace
