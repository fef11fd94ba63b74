/*
 * Collects the names of the files that a book or a single object refers to, and compares them with
 * the expected lists. Records are filled from short xml texts, put together by hand and walked by
 * the functions under test, which append to a FileList. The order of the names matters as much as
 * the names, because the tests compare whole lists. Later tests also write property lists and
 * language folders to disk, since those are read to find further names.
 */
#include "ResourceLists.h"

#include <gtest/gtest.h>

#include "ActionXml.h"
#include "BoardStructs.h"
#include "QzPlatformDialog.h"
#include "TestFolders.h"

namespace {

using Names = std::vector<std::string>;

// The object belongs to the caller until it is moved into a layer or a parent. Xml that can't be
// filled in fails the test at once.
std::unique_ptr<QzObject> object(const char* type, const std::string& xml) {
    auto made = CCreativeStructObjectsFactory::instance().get(CObjectsTypeEnumData.resolve(type));
    EXPECT_EQ(fill(*made, xml), "");
    return made;
}

// All actions go into one sequence, made at the first call, so their files are expected in the
// order of the calls.
void addAction(QzObject& object, const char* type, const std::string& xml) {
    if (object.m_actionGroups.empty()) {
        object.m_actionGroups.push_back(std::make_unique<QzActionsGroup>());
        object.m_actionGroups[0]->sequences.push_back(std::make_unique<QzSequenceGroup>());
    }
    object.m_actionGroups[0]->sequences[0]->actions.push_back(actionFrom(type, xml));
}

TEST(ResourceLists, nameAllFilesOfABookInOrderOfFirstUse) {
    QzScenes book;
    fill(book,
         "<qzMailBodyHTML>mail.html</qzMailBodyHTML><qzRecordImage>record.png</qzRecordImage>"
         "<qzNewUnlockLevelImage>new.png</qzNewUnlockLevelImage>");
    book.m_platformDialogs.push_back(std::make_shared<QzPlatformDialog>());
    book.m_platformDialogs[0]->add(object("regularSprite", "<qzImage>bye.png</qzImage>"));
    // The stars dialog is set after the platform dialog, yet its sound is listed before bye.png:
    // the walk has its own order, whatever the order of filling.
    book.m_pStarsDialog = std::make_shared<QzObjectStructStarsDialog>();
    fill(*book.m_pStarsDialog, "<qzRatingMessageSound5>great.mp3</qzRatingMessageSound5>");
    auto scene = std::make_unique<QzScene>();
    // The page names the same mail as the book, and it must not be listed a second time.
    fill(*scene, "<qzMailBodyHTML>mail.html</qzMailBodyHTML><qzThumbnail>page.png</qzThumbnail>");
    const auto layer = std::make_shared<QzLayer>(), above = std::make_shared<QzLayer>();

    // The shared lock.png is expected twice, once behind each picture it locks, unlike an ordinary
    // file that is named again.
    auto fish = object("regularSprite",
                       "<qzImage qzLockImage=\"lock.png\">fishA01.png</qzImage>"
                       "<qzImage qzLockImage=\"lock.png\">fishB01.png</qzImage>"
                       "<qzThumbnails>small.png</qzThumbnails>");
    // Without a name of its own the animation counts on from the object's pictures. Frames 1 to 2
    // of fishA01.png and fishB01.png add only fishA02.png and fishB02.png, as the first frames are
    // listed already.
    addAction(*fish, "animation", "<qzFrameBegin>1</qzFrameBegin><qzFrameEnd>2</qzFrameEnd>");
    // Here the name is given, so x and frame 100 make x100.png and the fish pictures aren't used.
    addAction(
        *fish, "animation",
        "<qzFrameBegin>100</qzFrameBegin><qzFrameEnd>100</qzFrameEnd><qzFrameFileName>x</qzFrameFileName>");
    addAction(*fish, "playSound", "<qzFile>a.mp3</qzFile><qzFile>b.mp3</qzFile>");
    // This picture is listed since the object's own images, so the action adds nothing.
    addAction(*fish, "changeTexture", "<qzFile>fishB01.png</qzFile>");
    // A mask uses its first image only, so the second must stay out of the list.
    addAction(*fish, "mask", "<qzImage>mask.png</qzImage><qzImage>unused.png</qzImage>");
    fish->m_children.push_back(object("regularSprite", "<qzImage>fin.png</qzImage><qzFile>fin.xml</qzFile>"));
    layer->add(std::move(fish));
    // An image marked as no resource is a text to show and not a file.
    above->add(
        object("regularSprite", "<qzImage isResource=\"No\">a text</qzImage><qzImage>cloud.png</qzImage>"));
    layer->m_subLayers.push_back(above);
    scene->m_layers.push_back(layer);
    book.m_scenes.push_back(std::move(scene));

    // With false the walk leaves out the pages and ends with the dialogs. With true the same names
    // come first, followed by those of the pages.
    FileList ofBook, all;
    CCreativeStructHelper::processQzScenesIntoResourceList(book, ofBook, false);
    EXPECT_EQ(ofBook.names(), (Names{"mail.html", "record.png", "new.png", "great.mp3", "bye.png"}));
    CCreativeStructHelper::processQzScenesIntoResourceList(book, all, true);
    EXPECT_EQ(all.names(), (Names{"mail.html", "record.png",  "new.png",     "great.mp3",   "bye.png",
                                  "page.png",  "fishA01.png", "lock.png",    "fishB01.png", "lock.png",
                                  "small.png", "fishA02.png", "fishB02.png", "x100.png",    "a.mp3",
                                  "b.mp3",     "mask.png",    "fin.png",     "fin.xml",     "cloud.png"}));
}

// The content report calls a file unused that isn't listed, and the checker doesn't miss it.
TEST(ResourceLists, nameTheFilesOfDialogsFontsAndControllers) {
    // For this type the files of the actions are expected before the panel and the sound of the
    // dialog itself, and those of its children come last.
    const auto chooser = object("compoundSelectionDialog",
                                "<qzBackGroundImage>panel.png</qzBackGroundImage>"
                                "<qzOpenSound>open.mp3</qzOpenSound>");
    addAction(*chooser, "initJigsawPuzzleController",
              "<qzSourceImagePath>pond.png</qzSourceImagePath><qzTargetObjectId>7</qzTargetObjectId>");
    addAction(*chooser, "startParticleWithFile", "<qzParticlesPlist>sparks.plist</qzParticlesPlist>");
    chooser->m_children.push_back(object("BMLabel", "<qzFontFile>round.fnt</qzFontFile>"));
    chooser->m_children.push_back(
        object("delayed", "<qzWaitingBackgroudImage>wait.png</qzWaitingBackgroudImage>"));
    // Added after two children, but still listed with the other actions, ahead of them.
    addAction(*chooser, "startPhotoFun", "<qzStickerSound>pop.ogg</qzStickerSound>");
    // Both rounds name hat.png twice and it is listed once, but the locks must not get lost with
    // the repeated picture. The lock of a picture comes before that of a colour: ownlock1.png,
    // then lock1.png.
    for (const char* lock : {"lock1.png", "lock2.png"})  // of a picture or a colour that is there already
        chooser->m_children.push_back(object(
            "colorObject", "<qzImage>hat.png</qzImage><qzColor r='100' qzLockImage='" + std::string(lock) +
                               "'/><qzImage qzLockImage='own" + lock + "'>hat.png</qzImage>"));

    FileList files;
    CCreativeStructHelper::processQzObjectIntoResourceList(*chooser, files);
    EXPECT_EQ(files.names(),
              (Names{"pond.png", "sparks.plist", "pop.ogg", "panel.png", "open.mp3", "round.fnt", "wait.png",
                     "hat.png", "ownlock1.png", "lock1.png", "ownlock2.png", "lock2.png"}));
}

TEST(ResourceLists, nameSheetsInPlaceOfTheirFrames) {
    const TestFolders folders;
    // One list has frames, one names its texture and one has neither, which are the three cases
    // that addPicturesOfLists has to tell apart.
    for (const auto& [name, inside] : {std::pair{"birds", "<key>frames</key><dict/>"},
                                       {"sparks", "<key>textureFileName</key><string>star.png</string>"},
                                       {"items", ""}})
        folders.write(std::string("content/a/") + name + ".plist",
                      std::string("<plist version='1.0'><dict>") + inside + "</dict></plist>");
    const auto bird = object("regularSprite",
                             "<qzImage spriteSheet='a/birds.plist'>robin.png</qzImage>"
                             "<qzImage spriteSheet='a/birds.plist'>owl.png</qzImage>");
    addAction(*bird, "startParticleWithFile", "<qzParticlesPlist>a/sparks.plist</qzParticlesPlist>");
    addAction(*bird, "initController",
              "<qzControllerType>Tossing</qzControllerType><qzParams>a/items.plist</qzParams>");
    FileList files;
    CCreativeStructHelper::processQzObjectIntoResourceList(*bird, files);
    // Reads the lists found so far and appends their pictures. Frames give a picture named like
    // the list, a/birds.png. A texture name is taken from the folder of the list, a/star.png. The
    // items add nothing.
    CCreativeStructHelper::addPicturesOfLists(files);
    EXPECT_EQ(files.names(),
              (Names{"a/birds.plist", "a/sparks.plist", "a/items.plist", "a/birds.png", "a/star.png"}));
}

// It has no type meanwhile.
TEST(ResourceLists, nameThePictureOfAHiddenView) {
    const auto view = object("blockingViewObject", "<qzImage>fog.png</qzImage>");
    // The type has to be saved before initOnNewPage, which takes it away. Afterwards m_expandedAs
    // is what still tells the kind of view.
    view->m_expandedAs = view->type.getEnum();
    view->initOnNewPage();
    FileList files;
    CCreativeStructHelper::processQzObjectIntoResourceList(*view, files);
    EXPECT_EQ(files.names(), Names{"fog.png"});
}

TEST(ResourceLists, nameWhatABookUsesIfItIsThere) {
    const TestFolders folders;
    folders.write("content/language/he/lang_icon.png");
    // A folder without the icon is no language, so nothing of xx may be listed.
    folders.write("content/language/xx/readme.txt");

    QzScenes book;
    book.mailBodyHTML.setString("mail.html");
    // Both pages have an object 3 and an action that asks for 2 to 4. Only the shirt of the first
    // page gets the four extra pictures, and the unknown ids 2 and 4 don't stop the search.
    for (const char* image : {"shirt.png", "old.png"}) {
        const auto layer = std::make_shared<QzLayer>();
        layer->add(object("regularSprite", std::string("<qzId>3</qzId><qzImage>") + image + "</qzImage>"));
        addAction(*layer->m_childObjects[0], "openDesigner",
                  "<qzGroupOfObjectsIdList>2-4</qzGroupOfObjectsIdList>");
        book.m_scenes.push_back(std::make_unique<QzScene>());
        book.m_scenes.back()->m_layers.push_back(layer);
    }
    FileList all, optional;
    // This name is known beforehand, so it must not come up as optional again.
    all.add("language/lang_glow.png");
    CCreativeStructHelper::appendOptionalResources(book, all, optional);
    EXPECT_EQ(optional.names(),
              (Names{"shirt_mask.png", "shirt_overlay.png", "shirt_back.png", "shirt_topOverlay.png",
                     "mail_en.html", "language/lang_open.mp3", "language/lang_button_tap.mp3",
                     "language/lang_background.png", "language/lang_close.png", "language/lang_right.png",
                     "language/lang_left.png", "language/he/lang_icon.png", "Default.png",
                     "he.lproj/Default.png"}));
    // The optional names are added to both lists, so the full one is longer by just the name it
    // started with.
    EXPECT_EQ(all.names().size(), optional.names().size() + 1);
}

}  // namespace
