/*
 * Checks mails and requests for pictures without a real device. A mail ends as a file in the
 * outbox folder, whose text is searched for address, subject and attachment; camera and gallery
 * leave lines in the java journal. Sending depends on the setting sendMailEnabled, which the
 * fixture turns on.
 */
#include <gmock/gmock.h>

#include "Configured.h"
#include "PlayedActions.h"

namespace {

using testing::HasSubstr;

struct DeviceActions : PlayedActions, Configured {
    DeviceActions() { configure(R"({"sendMailEnabled": "yes"})"); }
    // What then lies in the outbox.
    std::string sent(const std::string& xml) {
        // With the outbox emptied the next mail is 1.eml again, and if none is sent the result is
        // an empty string instead of an older mail.
        std::filesystem::remove_all(folders / "state/outbox");
        play("sendMail", xml);
        frame();
        return stage::readFile(folders / "state/outbox/1.eml").value_or("");
    }
};

TEST_F(DeviceActions, sendMails) {
    folders.write("content/letter.txt", "Hello");
    book.mailSubject.setString("From the book");
    const std::string plain = sent("");
    EXPECT_THAT(plain, HasSubstr("To: \r\nSubject: From the book\r\n"));
    EXPECT_THAT(plain, HasSubstr("filename=\"page.png\""));
    const std::string letter = sent(
        "<qzRecepient>pip@example.com</qzRecepient><qzSubject>Hi</qzSubject><qzFileName>letter.txt</"
        "qzFileName>");
    EXPECT_THAT(letter, HasSubstr("To: pip@example.com\r\nSubject: Hi\r\n"));
    EXPECT_THAT(letter, HasSubstr("filename=\"letter.txt\""));
    // If the named file doesn't exist, the picture of the page is attached in its place.
    EXPECT_THAT(sent("<qzFileName>none.txt</qzFileName>"), HasSubstr("filename=\"page.png\""));
    EXPECT_THAT(sent("<qzTakeCapture>no</qzTakeCapture>"), testing::Not(HasSubstr("filename")));
    configure("{}");
    EXPECT_EQ(sent(""), "") << "not allowed";
}

TEST_F(DeviceActions, askForPictures) {
    for (const char* type : {"openCamera", "openGallery"}) play(type), frame();
    EXPECT_THAT(journal("java"), testing::ElementsAre("skipped method=CameraService.takePicture",
                                                      "skipped method=CameraService.pickFromGallery"));
}

}  // namespace
