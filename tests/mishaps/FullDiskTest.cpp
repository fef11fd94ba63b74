/*
 * Checks that a failed save on a full disk destroys nothing that was saved before. Each test hands
 * a saving step to losesNothing(), which runs it once normally and once with hardly any room for
 * files, and compares the files after both runs. The same check serves books and paint games,
 * since the fixture is a template over the page it extends. Afterwards the tests look at what was
 * posted or logged by the failed try.
 */
#include "Director.h"
#include "FullDisk.h"
#include "ImagePickerController.h"
#include "PaintGamePage.h"
#include "Scene.h"
#include "SmallBook.h"

namespace {

// What books and games save beside the pictures of layers (SavingActionsTest.cpp).
template <class Book>
struct OnAFullDisk : Book {
    // `save` works once. On a full disk it says why it can't, and leaves all files as they were. The journal
    // then holds only that second try.
    void losesNothing(const char* what, const std::function<void()>& save, rlim_t room = 20) {
        SCOPED_TRACE(what);
        // Members of the template's base are found only through `this->` or `Book::`, because the
        // base depends on the parameter.
        const std::string all = this->folders / "";
        const auto atFirst = filesBelow(all);
        save();
        const auto saved = filesBelow(all);
        // Makes sure that the step really writes something; otherwise finding the files unchanged
        // later would prove nothing.
        EXPECT_NE(saved, atFirst);
        Book::forget();
        {
            // The limit lasts until the end of this block, so the comparison below runs without
            // it.
            const FullDisk full(room);
            save();
        }
        EXPECT_EQ(filesBelow(all), saved);
        // This is the system's message for a write beyond the allowed file size.
        EXPECT_THAT(Book::errors(), testing::HasSubstr("File too large"));
    }
};
using BookOnAFullDisk = OnAFullDisk<SmallBook>;
using PaintGameOnAFullDisk = OnAFullDisk<PaintGamePage>;

TEST_F(BookOnAFullDisk, keepsCreationsAndPhotos) {
    const std::string ends =
        " qzSavedImageName='photo.jpg' qzOnCloseSuccessNotification='yes' qzOnCloseFailureNotification='no'";
    openPage(layer("main", thing("album", "", "qzType='stickerBook' qzImage='red.png' qzEnablePaint='YES'") +
                               thing("a", on("keep", act("saveLayer", "qzLayerName='main'")) +
                                              on("pick", act("pickImage", ends)) +
                                              on("fun", act("startPhotoFun", "qzPickImage='YES'" + ends)))));
    losesNothing("sticker book", [&] { post("keep"); });
    // The painting is a file of its own inside the creation, so this shows that the step covered
    // it as well.
    EXPECT_TRUE(std::filesystem::exists(folders / "documents/Saves/save000001/canvas.png"));

    // Both ways of picking save to the same photo.jpg. A new colour for each pick makes every
    // photo differ from the last, so a replaced file can be noticed.
    int colour = 0xff000000;
    for (const char* start : {"pick", "fun"}) {
        losesNothing(start, [&] {
            book().sendNotification(start, nullptr);
            waitUntil([] { return stage::Director::get().runningScene()->childByTag(83666); }, 1);
            ImagePickerController::notifySuccessfulPick({colour += 60}, 1, 1, false, 1, 0, 0, 0);
            // The wait is part of the step, so whatever is saved in later frames still meets the
            // full disk. The gallery and the photo editor below wait for the same reason.
            seconds(0.2);
        });
        // Counts the failed try only, as the success of the first one was forgotten.
        EXPECT_EQ(posted("yes"), 0);
    }
}

TEST_F(BookOnAFullDisk, keepsADesign) {
    openPage(layer(
        "main", thing("hat",
                      on("prepare",
                         act("prepareDesigner",
                             "qzGroupOfObjectsIdList='hat' qzStickerBookId='album' qzMaskFileName='mask.png' "
                             "qzImageCopyFileName='copy.png'")) +
                          on("save", act("saveDesign", "qzObjectId='hat'")),
                      "qzType='designableObject' qzImage='blue.png'") +
                    thing("album", "", "qzType='stickerBook' qzImage='red.png' qzEnablePaint='YES'")));
    // Preparing and saving are repeated together, so the mask, the copy and the design all meet
    // the full disk.
    losesNothing("design", [&] { post("prepare"), post("save"); });
    EXPECT_THAT(errors(), testing::HasSubstr("The design of blue.png could not be saved"));
}

TEST_F(BookOnAFullDisk, sendsNoMailWithoutItsPicture) {
    configure(R"({"orientation": "landscape", "sendMailEnabled": "yes"})");
    openPage(layer("main", thing("a", on("mail", act("sendMail", "qzTakeCapture='YES'")))));
    // With 20 not even the text can be written. With 2000 it can and only the picture fails, and
    // the mail must be given up in that case too.
    for (const rlim_t room : {20, 2000}) {  // the second is enough for the text
        losesNothing(
            "mail", [&] { post("mail"); }, room);
        EXPECT_THAT(journal("mail"), testing::ElementsAre(testing::StartsWith("lost")));
    }
}

TEST_F(PaintGameOnAFullDisk, keepsPaintingsAndPhotos) {
    open();
    // Puts paint on the page before anything is saved.
    drag(Point{400, 500}, Point{700, 500});
    losesNothing("file", [&] { game().savePaintLayerToPng("mine.png"); });
    losesNothing("album", [&] { game().saveToGallery(), seconds(3); });
    EXPECT_EQ(posted("photoSavedToGallery"), 0);
    losesNothing("photo", [&] {
        game().openGallery();
        ImagePickerController::notifySuccessfulPick({-1}, 1, 1, false, 1, 0, 0, 0);
        seconds(1);
        tap(Point{512, 30}), seconds(1);  // the editor's "OK"
    });
}

}  // namespace
