/*
 * Checks the two ways in which a page leaves the program: as a picture in the album or a file, and
 * as a mail. The pictures are read back and compared by size and color. Mails are written as
 * numbered .eml files to the outbox, where the tests look for the exact headers and parts.
 */
#include "GalleryService.h"

#include <gmock/gmock.h>

#include "ColorLayer.h"
#include "Drawn.h"
#include "MailComposerViewController.h"
#include "Post.h"
#include "Switches.h"
#include "TestFolders.h"

using namespace stage;
using testing::HasSubstr;

namespace {

// A blue page with a red lower right quarter.
struct Gallery : Drawn {
    TestFolders folders;
    const Color4 red{255, 0, 0, 255}, blue{0, 0, 255, 255};

    Gallery() {
        add(ColorLayer::create(blue));
        auto* quarter = add(ColorLayer::create(red));
        quarter->setContentSize({32, 24});
        quarter->setPosition(32, 0);
    }
};

TEST_F(Gallery, savesWhatThePageShows) {
    // The arguments are percentages: the right half of a page of 64 by 48 gives 32 by 48 pixels,
    // blue above and red below.
    EXPECT_TRUE(GalleryService::saveToPhotoGallery(50, 0, 50, 100));
    setFileResolver({});  // the album is out of reach for pages
    const Image saved = Image::fromFile(folders / "state/album/1.png");
    EXPECT_EQ(saved.width(), 32);
    EXPECT_EQ(saved.height(), 48);
    EXPECT_EQ(saved.pixel(1, 1), blue);
    EXPECT_EQ(saved.pixel(30, 46), red);

    EXPECT_TRUE(ScreenshotsService::takeAsJpegFile({0, 0, 100, 100}, {32, 24},
                                                   folders / "documents/small.jpg", 0.8f, scene));
    EXPECT_EQ(Image::fromFile(folders / "documents/small.jpg").width(), 32);

    Switches::set("album off");
    EXPECT_FALSE(GalleryService::saveToPhotoGallery(0, 0, 100, 100));
    EXPECT_FALSE(std::filesystem::exists(folders / "state/album/2.png"));
}

TEST_F(Gallery, mailsLieInTheOutbox) {
    for (const char* name : {"letter.txt", "מכתב 1.txt", "a \"b\".txt"})
        folders.write(std::string("content/") + name, "Hello");
    folders.write("state/secret.txt", "secret");
    MailComposerViewController mail;
    ASSERT_TRUE(mail.Init());
    // The line break comes out as two blanks, so the second address stays within the To header and
    // starts no Bcc header of its own.
    mail.recipients = "kid@example.org\r\nBcc: all@example.org";
    mail.subject = "Grüße";
    mail.body = "<b>Hi</b>";
    mail.attachment = "letter.txt";
    mail.SendMail();
    mail.subject = "Пип и Луна ищут луну в саду";
    mail.attachment = "מכתב 1.txt";
    mail.SendMail();
    mail.attachment = "a \"b\".txt";
    mail.SendMail();
    mail.attachment = folders / "state/secret.txt";
    mail.takeCapture = true;
    mail.SendMail();

    const std::string first = readFile(folders / "state/outbox/1.eml").value_or("");
    EXPECT_THAT(first, HasSubstr("To: kid@example.org  Bcc: all@example.org\r\n"
                                 "Subject: =?utf-8?B?R3LDvMOfZQ==?=\r\n"));
    EXPECT_THAT(first, HasSubstr("\r\n\r\nPGI+SGk8L2I+\r\n--mirovel"));
    EXPECT_THAT(first, HasSubstr("filename=\"letter.txt\"\r\n\r\nSGVsbG8=\r\n--mirovel--\r\n"));
    const std::string second = readFile(folders / "state/outbox/2.eml").value_or("");
    // An encoded word may have at most 75 characters, so a long subject goes on in a second one on
    // a folded line. The first holds 36 bytes, up to the end of the fifth word, and the second the
    // remaining 12, so no letter is cut in two.
    EXPECT_THAT(second, HasSubstr("Subject: =?utf-8?B?0J/QuNC/INC4INCb0YPQvdCwINC40YnRg9GCINC70YPQvdGD?=\r\n"
                                  " =?utf-8?B?INCyINGB0LDQtNGD?=\r\nMIME"));
    // A name that does not fit between plain quotes is sent as percent-encoded UTF-8: a blank
    // becomes %20 and the dot %2E.
    EXPECT_THAT(second, HasSubstr("filename*=utf-8''%D7%9E%D7%9B%D7%AA%D7%91%201%2Etxt\r\n"));
    const std::string third = readFile(folders / "state/outbox/3.eml").value_or("");
    EXPECT_THAT(third, HasSubstr("filename*=utf-8''a%20%22b%22%2Etxt\r\n"));
    const std::string fourth = readFile(folders / "state/outbox/4.eml").value_or("");
    EXPECT_THAT(fourth, HasSubstr("filename=\"page.png\"\r\n\r\niVBOR"));
}

}  // namespace
