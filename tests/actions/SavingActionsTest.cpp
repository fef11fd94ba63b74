/*
 * Plays actions that write pictures, masks, patterns and whole layers to disk, then reads back
 * what has arrived. SavingActions puts a ball and a half hidden moon on a page; its save() plays
 * an action on the ball and returns the messages told, and saved() turns a written file into a
 * size with a colour name. Lengths in the actions' XML count two pixels each, so a page of 100 x
 * 100 gives pictures of 200 x 200. CopiedLayers adds a second page and compares layers copied
 * there by their order and by the pixels they cover.
 */
#include <sstream>

#include "CxmlTransformator.h"
#include "FindLayers.h"
#include "FullDisk.h"
#include "Journal.h"
#include "PlayedPictures.h"
#include "Post.h"
#include "SceneSaveFileOperations.h"
#include "Switches.h"
#include "UserDataService.h"

namespace {

using stage::Image;

// A red ball, and on a layer above it a blue one of which the right half lies beyond the page.
struct SavingActions : PlayedPictures {
    SavingActions() {
        for (const char* name : {"screenIsCaptured", "photoSavedToGallery", "photoCannotBeSavedToGallery"})
            listen(name);
        picture("blue.png", 40, 40, {0, 0, 255, 255});
        show();
        // The sky gets its node by hand and keeps the returned tag. The moon is added to it only
        // after show(), so its sprite has to be made by hand too. At x = 100 its 40 pixels reach
        // from 180 to 220, of which the page shows the first 20.
        sky.m_tag = engine.newLayer(&sky, nullptr, -1, false);
        QzObject& moon = *sky.add(std::make_unique<QzObject>());
        moon.image.setStringList("blue.png");
        moon.basePosition.setPos({100, 50});
        engine.newSprite(&sky, &moon, 1, false);
        frame();
    }
    std::string save(const std::string& type, const std::string& xml) {
        // Reading the notes also empties them, so what was told before this action doesn't get
        // into the result.
        notes();
        play(ball, type, xml, true);
        frames(2);
        std::string told;
        std::istringstream all(notes());
        // Only words that begin with a letter are kept, which drops the numbers among the notes.
        // They are joined without a separator, so a comma in the result comes from the notes
        // themselves.
        for (std::string word; all >> word;)
            if (isalpha(word[0])) told += word;
        return told;
    }
    // Its size, and a colour of its lower half.
    std::string saved(const std::string& file) {
        stage::setFileResolver({});  // the album is out of reach for pages
        const Image picture = Image::fromFile(folders / file);
        // The resolver has to be back before the next action is played, since pages find their
        // files through it.
        stage::setFileResolver(&WUX::CMService::lookForFile);
        const stage::Color4 color = picture.pixel(picture.width() / 4, picture.height() * 3 / 4);
        // The order of the questions matters. A clear pixel is asked for first and leaves the bare
        // size, as in "200x200". White comes before red and blue, because its red and blue parts
        // are above 200 as well.
        const char* name = color.a == 0    ? ""
                           : color.g > 200 ? " white"
                           : color.r > 200 ? " red"
                           : color.b > 200 ? " blue"
                                           : " black";
        return std::to_string(picture.width()) + "x" + std::to_string(picture.height()) + name;
    }

    QzObject& ball = add("regularSprite", "ball.png", {50, 50});
    QzLayer& sky = addLayer(page.m_layers, "sky");
};

TEST_F(SavingActions, photographThePage) {
    EXPECT_EQ(save("saveToGallery", ""), "photoSavedToGallery");
    // The colour is taken at pixel (50, 150), where the page is empty; the ball covers only 90 to
    // 109 in both directions.
    EXPECT_EQ(saved("state/album/1.png"), "200x200 black");
    // From 45 on, 10 units are the pixels 90 to 109, which is exactly the ball. The file name has
    // no effect without a path: the picture becomes the next one in the album.
    save("screenshot",
         "<qzFileName>ignored.png</qzFileName><qzOriginX>45</qzOriginX><qzWidth>10</qzWidth>"
         "<qzOriginY>45</qzOriginY><qzHeight>10</qzHeight>");
    EXPECT_EQ(saved("state/album/2.png"), "20x20 red");
    // A width of 50 units is 100 pixels, halved by the scale to 50. No height is given, so the
    // whole 200 pixels are taken and halved to 100.
    save("screenshot", "<qzPath>my/photos</qzPath><qzScale>0.5</qzScale><qzWidth>50</qzWidth>");
    EXPECT_EQ(saved("documents/my/photos/1700000000.png"), "50x100 black");
    // The path climbs out of the documents folder, and nothing may be written where it leads.
    save("screenshot", "<qzPath>..</qzPath><qzFileName>out.png</qzFileName>");
    EXPECT_FALSE(std::filesystem::exists(folders / "out.png"));

    stage::Switches::set("album off");
    EXPECT_EQ(save("saveToGallery", ""), "photoCannotBeSavedToGallery");
}

// A named layer is cut to what it shows, while two of them together take the whole page. A size
// without a colour means that the sampled pixel is clear: (50, 150) in the third row, (50, 75) in
// the last. In the fifth row the rectangle covers the pixels 180 to 199 by 80 to 119, the visible
// half of the moon, which is taken although no layer is named.
TEST_F(SavingActions, makePicturesOfLayers) {
    const struct {
        const char *xml, *picture;
    } cases[] = {
        {"<qzLayerName>meadow</qzLayerName>", "20x20 red"},
        {"<qzLayerName>sky</qzLayerName>", "20x40 blue"},  // as far as the page reaches
        {"<qzLayerName>meadow</qzLayerName><qzLayerName>sky</qzLayerName>", "200x200"},
        {"", "20x20 red"},  // the layer on which it plays
        {"<qzOriginX>90</qzOriginX><qzOriginY>40</qzOriginY><qzWidth>10</qzWidth><qzHeight>20</qzHeight>",
         "20x40 blue"},
        {"<qzLayerName>sky</qzLayerName><qzWidth>100</qzWidth><qzHeight>50</qzHeight>", "200x100"},
    };
    int number = 0;
    for (const auto& row : cases) {
        // A file name of its own for each row, so that an earlier picture can't pass for a later
        // one.
        const std::string file = std::to_string(++number) + ".png";
        EXPECT_EQ(save("saveLayerToPng", row.xml + ("<qzFileName>" + file + "</qzFileName>")),
                  "screenIsCaptured");
        EXPECT_EQ(saved("documents/" + file), row.picture) << row.xml;
    }
    // Without a file name the picture goes to the album, and both messages are told. For an
    // unknown layer the capture is still announced, but no photo.
    EXPECT_EQ(save("saveLayerToPng", "<qzLayerName>meadow</qzLayerName>"),
              "screenIsCaptured,photoSavedToGallery");
    EXPECT_EQ(saved("state/album/1.png"), "20x20 red");
    EXPECT_EQ(save("saveLayerToPng", "<qzLayerName>nowhere</qzLayerName>"), "screenIsCaptured");
}

// Each action is played twice, first with room on the disk and then without. The second time must
// leave the listing as the first one left it, must not announce a photo, and must log the failure.
// The order of the rows counts: applyMaskOnScene names mask.png, which is the target of
// createMaskFromSprite just before it.
TEST_F(SavingActions, loseNothingOnAFullDisk) {
    const auto kept = [this] { return filesBelow(folders / ""); };
    const std::pair<const char*, const char*> cases[] = {
        {"saveLayerToPng", "<qzFileName>mine.png</qzFileName><qzSaveToGallery>yes</qzSaveToGallery>"},
        {"screenshot", "<qzPath>photos</qzPath><qzFileName>page.jpg</qzFileName>"},
        {"screenshot", ""},
        {"saveToGallery", ""},
        {"saveLayer", "<qzLayerName>meadow</qzLayerName>"},
        {"createMaskFromSprite",
         "<qzObjectId>ball</qzObjectId><qzMaskFileName>mask.png</qzMaskFileName>"
         "<qzImageCopyFileName>copy.png</qzImageCopyFileName>"},
        {"applyMaskOnScene",
         "<qzObjectId>ball</qzObjectId><qzMaskFileName>mask.png</qzMaskFileName>"
         "<qzImageFileName>cut.png</qzImageFileName>"},
        {"createMaskedSpritePng",
         "<qzBackgroundImage>blue.png</qzBackgroundImage><qzForegroundImage>ball.png</qzForegroundImage>"},
        {"createPatternFile",
         "<qzSourceFilename>ball.png</qzSourceFilename><qzTargetFilename>tiles.png</qzTargetFilename>"},
    };
    // The mask actions look for their object by this id.
    ball.id.setString("ball");
    auto& data = WUX::UserDataService::instance();
    data.put("name", "Ana");
    ASSERT_TRUE(data.save());
    // The changed name gives save() something to write in each round below, where it has to report
    // failure.
    data.put("name", "Ben");
    for (const auto& [type, xml] : cases) {
        const auto atFirst = kept();
        save(type, xml);
        const auto before = kept();
        // If the action wrote nothing even with enough room, the comparison on the full disk would
        // prove nothing.
        EXPECT_NE(before, atFirst) << type;

        // The log must hold only what the second play adds.
        stage::Journal::clear();
        // The optional lets the full disk end in the middle of the block: reset() destroys it
        // before the files are listed and the next row begins.
        std::optional<FullDisk> full(std::in_place);
        // Declarators are initialised from left to right, so the journal is read after the action
        // has been played.
        const std::string told = save(type, xml), log = testing::PrintToString(journal("log"));
        const bool dataSaved = data.save();
        full.reset();
        EXPECT_EQ(kept(), before) << type;
        EXPECT_EQ(told.find("photoSavedToGallery"), told.npos) << type;
        // The system's text for EFBIG, which shows that a write really was refused.
        EXPECT_NE(log.find("File too large"), log.npos) << type;
        EXPECT_FALSE(dataSaved);
    }
}

// As if the program were killed after each file.
TEST_F(SavingActions, listACreationOnlyWhenItIsWhole) {
    folders.write("documents/camera.jpg", "photo");
    const auto seen = std::make_shared<std::set<size_t>>();  // files in a listed creation
    // The callback may outlive this test, so it holds the set only weakly and does nothing once
    // the set is gone. In the loop lock() can't return null, because the list stays empty when the
    // set has expired.
    stage::onFileChanged([wanted = std::weak_ptr(seen)](const std::string&) {
        std::set<std::string> listed;
        if (!wanted.expired()) SceneSaveFileOperations::readSaveDirsList(listed);
        for (const std::string& folder : listed)
            wanted.lock()->insert(WUX::CMService::getDirContents(folder, "", false).size());
    });
    save("saveLayer", "<qzLayerName>meadow</qzLayerName>");
    // The three files are save.xml, the thumbnail and the camera's photo. A creation listed too
    // early would add a smaller number to the set, and one never listed during the changes would
    // leave it empty.
    EXPECT_EQ(*seen, std::set<size_t>{3});
}

TEST_F(SavingActions, keepCreations) {
    // An older creation: numbering goes on after it, with 8.
    folders.write("documents/Saves/save000007/save.xml");
    folders.write("documents/camera.jpg", "photo");
    // The scene id and the layer states are read back below from the file's meta data. No layer is
    // called "?", so only sky is kept.
    save("saveLayer",
         "<qzLayerName>meadow</qzLayerName><qzLoadIntoSceneId>3</qzLoadIntoSceneId>"
         "<qzPersistLayerState>sky</qzPersistLayerState><qzPersistLayerState>?</qzPersistLayerState>");
    save("saveLayer", "<qzLayerName>meadow</qzLayerName><qzLayerThumbnail>meadow</qzLayerThumbnail>");
    // This makes no creation and uses up no number: the next one is 10, not 11.
    save("saveLayer", "<qzLayerName>nowhere</qzLayerName>");
    save("saveLayer",
         "<qzLayerName>sky</qzLayerName><qzLayerThumbnail>meadow</qzLayerThumbnail>"
         "<qzLayerThumbnail>sky</qzLayerThumbnail>");

    std::set<std::string> all;
    SceneSaveFileOperations::readSaveDirsList(all);
    EXPECT_EQ(all,
              (std::set{folders / "documents/Saves/save000007", folders / "documents/Saves/save000008",
                        folders / "documents/Saves/save000009", folders / "documents/Saves/save000010"}));
    CxmlTransformator reader;
    QzLayer again;
    ASSERT_TRUE(reader.readXml(folders / "documents/Saves/save000008/save.xml", again));
    EXPECT_EQ(again.m_childObjects.size(), 1u);
    EXPECT_EQ(reader.meta().sceneIndex.getInt(), 3);
    EXPECT_EQ(reader.meta().layerState.getStringList(), std::vector<std::string>{"sky"});
    EXPECT_EQ(stage::readFile(folders / "documents/Saves/save000008/camera.jpg"), "photo");
    // Thumbnails are a fifth of the original size. Without a layer named for it, the thumbnail
    // shows the page, 200 / 5 = 40; of the meadow it shows the ball alone, 20 / 5 = 4.
    EXPECT_EQ(saved("documents/Saves/save000008/thumbnail.jpg"), "40x40 black");
    EXPECT_EQ(saved("documents/Saves/save000009/thumbnail.jpg"), "4x4 red");
    EXPECT_EQ(saved("documents/Saves/save000010/thumbnail.jpg"), "40x40 white") << "where it is clear";
}

// To the other page, where a layer lies below and above.
struct CopiedLayers : SavingActions {
    CopiedLayers() {
        other.name.setString("album");
        for (const char* name : {"paper", "sky", "frame"}) addLayer(other.m_layers, name);
    }
    std::string copy(const std::string& xml) {
        // The copy starts from the page on which the ball plays; the result lists the layers of
        // the other one.
        save("copyLayer", "<qzSceneName>album</qzSceneName>" + xml);
        return names(other.m_layers);
    }
    static std::string names(const Layers& layers) {
        std::string all;
        for (const auto& each : layers) {
            all += each->name.getString() + " ";
            // Sublayers follow their parent in brackets. The blank after each name explains the
            // one before the closing bracket in "paper (sky ) frame ".
            if (!each->m_subLayers.empty()) all += "(" + names(each->m_subLayers) + ") ";
        }
        return all;
    }
    // As it will look there, on a page with nothing else.
    std::string shown(const std::string& name) {
        // The layer must exist on the other page, as the result is dereferenced at once.
        QzLayer& copied = *CCreativeStructHelper::getLayer(&other, name);
        engine.newPageScene();
        engine.createNextScene(&other);
        // Layer and sprites are built between createNextScene() and activateNextScene(), with true
        // as the last argument; the constructor above passes false for the page already shown.
        copied.m_tag = engine.newLayer(&copied, nullptr, -1, true);
        for (const auto& object : copied.m_childObjects) engine.newSprite(&copied, object.get(), 1, true);
        engine.activateNextScene();
        stage::Director::get().replaceScene(engine.getActiveScene());
        frame();
        const Image seen = EnginePage::picture();
        // The bounds start inside out, so the first red pixel sets all four. Both ends are
        // included: "50-69" is 20 pixels wide. Without any red pixel the answer would be "200-0
        // 200-0".
        int left = 200, right = 0, top = 200, bottom = 0;
        for (int y = 0; y < 200; ++y)
            for (int x = 0; x < 200; ++x)
                if (seen.pixel(x, y).r > 200) {
                    left = std::min(left, x), right = std::max(right, x);
                    top = std::min(top, y), bottom = std::max(bottom, y);
                }
        return std::to_string(left) + "-" + std::to_string(right) + " " + std::to_string(top) + "-" +
               std::to_string(bottom);
    }

    QzScene& other = book.add(std::make_unique<QzScene>());
};

TEST_F(CopiedLayers, takeThePlaceOfOlderOnes) {
    const std::string ofSky = "<qzName>sky</qzName>",
                      picture = "<qzCreateSpriteFromLayer>yes</qzCreateSpriteFromLayer>";
    // The rows build on each other, since the other page keeps its layers from row to row. A copy
    // removes the older layer of its name, even if the new one goes below a parent. The z-order is
    // a place among the layers: 1 lies between paper and frame, 5 is past the end and means the
    // top. An unknown parent changes nothing.
    const std::pair<std::string, const char*> cases[] = {
        {ofSky, "paper frame sky "},
        {ofSky + picture + "<qzZOrder>1</qzZOrder>", "paper sky frame "},
        {ofSky + picture + "<qzZOrder>5</qzZOrder>", "paper frame sky "},
        {ofSky + "<qzParentLayer>paper</qzParentLayer>", "paper (sky ) frame "},
        {ofSky + "<qzParentLayer>nowhere</qzParentLayer>", "paper (sky ) frame "},
        {"<qzName>frame</qzName>", "paper (sky ) frame "},  // there is none here
    };
    for (const auto& [xml, layers] : cases) EXPECT_EQ(copy(xml), layers) << xml;
    // With the z-order -1 the copied layer gets the scale 0.
    copy(ofSky + "<qzZOrder>-1</qzZOrder>");
    EXPECT_EQ(CCreativeStructHelper::getLayer(&other, "sky")->scale.getFloat(), 0);
}

TEST_F(CopiedLayers, lookAsTheyWereLeft) {
    // The nodes are moved, not the objects' data, so the copy must take over what is on the
    // screen. Across, 60 + 10 = 70 is the middle of a ball stretched to 40 pixels: 50 to 89.
    // Upwards, 40 is row 160 from the top: 150 to 169.
    ball.getEngineNode()->setPosition(60, 40);
    ball.getEngineNode()->setScale(2, 1);
    layer.getEngineNode()->setPosition(10, 0);
    copy("<qzName>meadow</qzName>");
    EXPECT_EQ(shown("meadow"), "50-89 150-169");
}

TEST_F(CopiedLayers, mayBecomeOnePicture) {
    ball.getEngineNode()->setPosition(60, 40);
    copy("<qzName>meadow</qzName><qzCreateSpriteFromLayer>yes</qzCreateSpriteFromLayer>");
    EXPECT_EQ(shown("meadow"), "50-69 150-169");
}

TEST_F(CopiedLayers, keepWhatWasDrawn) {
    auto made =
        CCreativeStructObjectsFactory::instance().create(CObjectsTypeEnumData.resolve("renderTexture"));
    // The layer takes the object over; the reference that add() returns stays usable afterwards.
    QzObject& canvas = *sky.add(std::move(made));
    canvas.image.setStringList("ball.png");
    for (CBaseFloat* edge : {&canvas.topLeftY, &canvas.topRightX}) edge->setFloat(75);
    engine.newSprite(&sky, &canvas, 2, false);
    frame();
    copy("<qzName>sky</qzName>");
    // What the canvas shows is written to a file named after its image, since the copy is shown
    // later in a new scene.
    EXPECT_TRUE(std::filesystem::exists(folders / "documents/render_ball.png"));
    EXPECT_EQ(shown("sky"), "90-199 80-109");
}

}  // namespace
