/*
 * Opens the dialog of saved creations, or of pictures in a folder, and checks what a tap on a
 * thumbnail restores, deletes or refuses. The fixture writes two saves for the second page, and
 * show() opens a book whose first page brings up the dialog by itself. A test that needs other
 * saves must write them before show(). Results are read from the layers of the page that is open
 * afterwards and from the files on disk.
 */
#include <gmock/gmock.h>

#include "Files.h"
#include "FindLayers.h"
#include "Image.h"
#include "ObjectRegistry.h"
#include "PlayedBook.h"

namespace {

using CCreativeStructHelper::getLayer;

// A book with two creations of the second page, and a button that shows them.
struct SavedLayers : PlayedBook {
    SavedLayers() {
        for (const char* file : {"content/panel.png", "content/cross.png"}) picture(file);
        for (const char* number : {"1", "2"}) {
            // The number is also the id of the saved object and the text of camera.jpg, so a test
            // can tell which of the two saves came back.
            const std::string folder = std::string("documents/Saves/save00000") + number;
            folders.write(folder + "/save.xml", creation(number, "1", "stickers"));
            folders.write(folder + "/camera.jpg", number);
            picture(folder + "/thumbnail.jpg");
        }
    }
    void picture(const std::string& file) {
        folders.write(file);
        stage::Image(20, 20).save(folders / file);
    }
    static std::string creation(const std::string& id, const std::string& scene, const std::string& layer) {
        // The scene is an index from 0, so "1" is the second page. The state for "meadow" differs
        // from the page's own, which shows whether it is restored.
        return "<qzMeta><qzSceneIndex>" + scene + "</qzSceneIndex><qzLayerName>" + layer +
               "</qzLayerName><qzLayerState loadAtInit='NO'>meadow</qzLayerState></qzMeta>"
               "<qzObject qzType='regularSprite' qzId='" +
               id + "' qzImage='panel.png'/>";
    }
    // The actions' dialog opens when the page does.
    void show(const std::string& action) {
        // A failure here leaves only show(), not the test that called it.
        ASSERT_TRUE(
            open("<qzScene qzName='fourth'/>",
                 "<qzLayer qzName='opener'><qzObject qzType='lable' qzImage='-'>"
                 "<qzActionsGroup qzTrigger='automatic'><qzAction " +
                     action +
                     " qzImagesSelectionDialogImage='panel.png' qzImagesSelectionCloseButtonImage='cross.png'"
                     " qzImagesSelectionDeleteButtonImage='cross.png'>"
                     "<qzImagesSelectionCloseButtonPosition x='95' y='95'/>"
                     "<qzImagesSelectionDeleteButtonPosition x='100' y='100'/></qzAction>"
                     "</qzActionsGroup></qzObject></qzLayer>"));
        // Added in memory after the book has opened: the second page has no such layer in its
        // file. It gets an old photo and a plain picture, so that a test can see which of them a
        // restored creation replaces.
        QzLayer& stickers =
            *book.getScenes()->m_scenes[1]->m_layers.emplace_back(std::make_shared<QzLayer>());
        stickers.name.setString("stickers");
        for (const char* image : {"camera.jpg", "panel.png"})
            stickers.add(std::make_unique<QzObject>())->image.setStringList(image);
        seconds(2.5);
    }
    void tapPicture(int column, bool corner = false) {
        // Thumbnails are 230 apart, so column 1 is tapped at (463, 582). The delete button sits on
        // the corner, 80 further right and up: (313, 662) for column 0.
        tap(233 + 230 * float(column) + (corner ? 80 : 0), corner ? 662 : 582);
        seconds(3);
    }
    bool isOpen() const { return book.checkIfLayerIsLoaded("loadSavedLayerThumbs"); }
    bool exists(const std::string& file) const {
        return std::filesystem::exists(folders / ("documents/" + file));
    }
};

TEST_F(SavedLayers, comeBackToTheirPage) {
    show("qzType='loadSavedLayer'");
    ASSERT_TRUE(isOpen());
    tapPicture(1);
    EXPECT_EQ(name(), "second");
    const QzLayer& stickers = *getLayer(book.getCurrentScene(), "stickers");
    // Two objects were there, the photo goes and the saved one is added at the end, which makes
    // two again.
    ASSERT_EQ(stickers.m_childObjects.size(), 2u) << "the old photo is gone";
    EXPECT_EQ(stickers.m_childObjects[1]->getTargetId(), "2");
    EXPECT_TRUE(stickers.m_childObjects[1]->getEngineNode());
    EXPECT_FALSE(getLayer(book.getCurrentScene(), "meadow")->loadAtInit.getBool());
    EXPECT_EQ(stage::readFile(folders / "documents/camera.jpg"), "2");
}

TEST_F(SavedLayers, mayBelongToAPageThatIsOnlyReadNow) {
    folders.write("content/third.xml",
                  page("third",
                       "<qzLayer qzName='stickers'><qzObject qzType='regularSprite' qzId='1' "
                       "qzImage='cross.png'/></qzLayer>"));
    // Index 2 is the page with a file of its own. Both its layer and the creation have an object
    // with id 1, but with different pictures.
    folders.write("documents/Saves/save000001/save.xml", creation("1", "2", "stickers"));
    show("qzType='loadSavedLayer'");
    tapPicture(0);
    EXPECT_EQ(name(), "third");
    const QzLayer& stickers = *getLayer(book.getCurrentScene(), "stickers");
    ASSERT_EQ(stickers.m_childObjects.size(), 1u);
    // The saved object takes the place of the one with the same id instead of standing beside it,
    // so the id stays unique in the registry too.
    EXPECT_EQ(stickers.m_childObjects[0]->image.getStringSafely(0), "panel.png");
    EXPECT_EQ(ObjectRegistry::withId("1").size(), 1u);
    EXPECT_THAT(journal("log"), testing::Not(testing::Contains(testing::HasSubstr("unique: '1'"))));
}

TEST_F(SavedLayers, areDeleted) {
    show("qzType='loadSavedLayer'");
    tapPicture(0, true);
    EXPECT_FALSE(exists("Saves/save000001"));
    EXPECT_TRUE(exists("Saves/save000002"));
    // A tap on the corner deletes only: it must not also open the creation and turn the page.
    EXPECT_EQ(name(), "first");
    tapPicture(0);  // the other one has moved up
    EXPECT_EQ(getLayer(book.getCurrentScene(), "stickers")->m_childObjects[1]->getTargetId(), "2");
}

TEST_F(SavedLayers, withoutAPageLeaveTheBookAsItIs) {
    // The book has four scenes, so there is no index 9. The other save names a page that exists
    // but a layer that doesn't.
    folders.write("documents/Saves/save000001/save.xml", creation("1", "9", "stickers"));
    folders.write("documents/Saves/save000002/save.xml", creation("1", "1", "nowhere"));
    show("qzType='loadSavedLayer'");
    tapPicture(0);
    tapPicture(1);
    EXPECT_TRUE(isOpen());
    // One message for each refused creation, and no photo is copied before the refusal.
    EXPECT_EQ(journal("message").size(), 2u);
    EXPECT_FALSE(exists("camera.jpg"));
    // The close button is at 95 and 95 percent: 0.95 of 1024 is about 973, and 0.95 of 768 about
    // 730.
    tap(973, 730);
    seconds(1);
    EXPECT_FALSE(isOpen());
    EXPECT_TRUE(reacts()) << "the page is free again";
}

TEST_F(SavedLayers, picturesOfAFolderAreShownAndDeleted) {
    for (const char* file : {"documents/my/a.png", "documents/my/b.png"}) picture(file);
    show("qzType='pictureGallery' qzPath='my'");
    folders.write("documents/my/0.png", "x");  // saved meanwhile
    tapPicture(1);
    EXPECT_TRUE(isOpen());
    // The dialog keeps the list it opened with, so column 0 is still a.png although 0.png would
    // now sort before it.
    tapPicture(0, true);
    EXPECT_FALSE(exists("my/a.png"));
    EXPECT_TRUE(exists("my/b.png") && exists("my/0.png"));
}

}  // namespace
