/*
 * Checks how a book treats the files that a child makes: pictures, recordings and saved creations.
 * Each test puts files into the documents folder, opens a small page whose notifications trigger
 * file actions, and then looks at the files, the thumbnails or the notifications that result.
 * Creations under Saves are changed or offered only as a whole, pictures may replace only
 * pictures, and paths are judged by where they really lead.
 */
#include "Director.h"
#include "Files.h"
#include "ImagePickerController.h"
#include "ObjectRegistry.h"
#include "Scene.h"
#include "SmallBook.h"

using testing::HasSubstr;

namespace {

struct ChildsFiles : SmallBook {
    // folders.write() creates the file and returns its path, and the picture is then saved over
    // it.
    void savePicture(Text name) const { stage::Image(20, 20).save(folders.write("documents/" + name)); }
    const std::string look =
        " qzImagesSelectionDialogImage='blue.png' qzImagesSelectionCloseButtonImage='blue.png'";
};

TEST_F(ChildsFiles, aGalleryOffersPicturesOnlyAndNoneOfACreation) {
    for (const char* name : {"a.png", "b.JPG", "Saves/save000001/thumbnail.jpg"}) savePicture(name);
    // A recording, a folder that is named like a picture, and the data of a creation: none of
    // these may appear as a thumbnail.
    for (const char* name : {"page_0.3gp", "folder.png/c.png", "Saves/save000001/save.xml"})
        folders.write(std::string("documents/") + name);
    // The first two paths both mean the documents folder and offer a.png and b.JPG. The others
    // lead into a creation, once by a detour through x/.., or out of the folder, and offer
    // nothing.
    const std::pair<const char*, int> cases[]{
        {".", 2}, {"", 2}, {"Saves/save000001", 0}, {"x/../Saves/save000001/", 0}, {"../content", 0}};
    std::string groups;
    // Every path gets a notification of its own, so that one page can serve all cases.
    for (const auto& [path, offered] : cases)
        groups += on(std::string("show") + path,
                     act("pictureGallery", std::string("qzPath='") + path + "'" + look));
    openPage(layer("main", thing("a", groups)));
    for (const auto& [path, offered] : cases) {
        post(std::string("show") + path);
        seconds(0.5);
        // Thumbnails are numbered from 0 without gaps, so the first missing name gives the count.
        int shown = 0;
        while (node("thumbnail" + std::to_string(shown))) ++shown;
        EXPECT_EQ(shown, offered) << path;
    }
}

TEST_F(ChildsFiles, deleteButtonsReactOnlyOnceTheyAreSeen) {
    savePicture("a.png");
    openPage(
        layer("main", thing("a", on("2101", act("pictureGallery",
                                                look + " qzImagesSelectionDeleteButtonImage='red.png'")))));
    post("2101");
    // This tap comes before any time has passed, when the gallery can't have been seen yet. The
    // same tap a second later does delete the file.
    tap("delete0");
    EXPECT_TRUE(std::filesystem::exists(folders / "documents/a.png"));
    seconds(1);
    tap("delete0");
    EXPECT_FALSE(std::filesystem::exists(folders / "documents/a.png"));
}

TEST_F(ChildsFiles, picturesReplaceOnlyPictures) {
    // The contents are plain words, even in the files named .png, so any file that was replaced
    // can be told by reading it.
    const std::string recording = folders.write("documents/page_0.3gp", "voice"),
                      creation = folders.write("documents/Saves/save000001/save.xml", "<qzMeta/>"),
                      painting = folders.write("documents/Saves/save000001/canvas.png", "torn"),
                      old = folders.write("documents/old.png", "torn");
    // One notification runs all six actions. Only old.png is a fair target; the others aim at a
    // recording or into a creation, partly by a detour, and the mask action names two such files
    // at once.
    openPage(layer(
        "main",
        thing("a", on("2101",
                      act("saveLayerToPng", "qzFileName='page_0.3gp'") +
                          act("saveLayerToPng", "qzFileName='old.png'") +
                          act("saveLayerToPng", "qzFileName='x/../Saves/save000001/canvas.png'") +
                          act("screenshot",
                              "qzPath='Saves/save000001' qzFileName='canvas.png' qzWidth='10' "
                              "qzHeight='10'") +
                          act("screenshot",
                              "qzPath='Saves/save000001' qzFileName='save.xml' qzWidth='10' qzHeight='10'") +
                          act("createMaskFromSprite",
                              "qzObjectId='a' qzMaskFileName='page_0.3gp' "
                              "qzImageCopyFileName='Saves/save000001/save.xml'")))));
    post("2101");
    EXPECT_EQ(stage::readFile(recording), "voice");
    EXPECT_EQ(stage::readFile(creation), "<qzMeta/>");
    EXPECT_EQ(stage::readFile(painting), "torn") << "creations are changed only as a whole";
    // "torn" is no picture and has no size, so a width above 0 proves that the file was replaced.
    EXPECT_GT(stage::Image::size(old).width, 0);
}

TEST_F(ChildsFiles, screenshotsOfOneSecondAreAllKept) {
    // No file name is given, so the action has to find one itself. All three run within one post,
    // where a name made from the time in seconds alone would be the same each time.
    const std::string shoot = act("screenshot", "qzPath='shots' qzWidth='10' qzHeight='10'");
    openPage(layer("main", thing("a", on("2101", shoot + shoot + shoot))));
    post("2101");
    EXPECT_EQ(WUX::CMService::getDirContents("shots", ".png", false).size(), 3u);
}

TEST_F(ChildsFiles, aPhotoThatIsNotSavedCountsAsCancelled) {
    // The name leads out of the folder for photos, so saving has to fail after a successful pick.
    const std::string ends =
        "qzSavedImageName='../away.jpg' qzOnCloseSuccessNotification='yes' qzOnCloseFailureNotification='no'";
    openPage(layer("main", thing("a", on("pick", act("pickImage", ends)) +
                                          on("fun", act("startPhotoFun", ends + " qzPickImage='YES'")))));
    for (const char* start : {"pick", "fun"}) {
        // Clears the journal, so that the counts and the error below belong to this way of
        // starting alone.
        forget();
        book().sendNotification(start, nullptr);
        // The picker has to be on the scene before its answer is given. Without it there is
        // nothing to test, so the test stops here.
        ASSERT_TRUE(waitUntil([] { return stage::Director::get().runningScene()->childByTag(83666); }, 1));
        ImagePickerController::notifySuccessfulPick({-1}, 1, 1, false, 1, 0, 0, 0);
        seconds(0.2);
        EXPECT_EQ(posted("yes"), 0);
        EXPECT_EQ(posted("no"), 1);
        EXPECT_THAT(errors(), HasSubstr("The photo can't be saved"));
    }
}

TEST_F(ChildsFiles, aRecordingIsHeardAtAnyDepth) {
    folders.writeSound("documents/page_0_0.3gp");
    // The wish for the recorded voice is sent from the outer layer and the sound is played in a
    // layer inside it. The recording must be heard there in place of tone.wav.
    openPage(layer(
        "main", thing("a", on("mine", act("userecorededsound"))) + "<qzLayers>" +
                    layer("readAlongLayer", thing("b", on("speak", act("playSound", "qzFile='tone.wav'")))) +
                    "</qzLayers>"));
    post("mine");
    post("speak");
    EXPECT_EQ(played("page_0_0.3gp"), 1);
}

TEST_F(ChildsFiles, theChildrenOfALoadedCreationAreFiledLikeAnyOther) {
    // The saved hat has a tag and a behavior that the page's own hat lacks, which shows below
    // whether the loaded one took its place.
    folders.write("documents/Saves/save000001/save.xml",
                  "<qzMeta><qzSceneIndex>1</qzSceneIndex><qzLayerName>main</qzLayerName></qzMeta>" +
                      thing("doll", parts(thing("hat", hook + "<qzTag>clothes</qzTag>"))));
    savePicture("Saves/save000001/thumbnail.jpg");
    openPage(layer("main", thing("doll", on("2101", act("loadSavedLayer", look)) + parts(thing("hat")))));
    post("2101");
    seconds(1.5);
    tap("thumbnail0");
    seconds(3);
    QzObject* hat = object("hat");
    ASSERT_TRUE(hat);
    // Looking up the id and walking down from the doll must lead to the same object, not to the
    // hat that was there before loading.
    EXPECT_EQ(hat, object("doll")->m_children.at(0).get());
    EXPECT_THAT(ObjectRegistry::withTag("clothes"), testing::ElementsAre(hat));
    EXPECT_TRUE(hat->getBehavior("Hook"));
}

}  // namespace
