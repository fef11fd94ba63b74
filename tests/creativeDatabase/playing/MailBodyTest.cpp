/*
 * Checks how the body of a mail is put together. The parts inside the HTML files of the book and
 * the page are cut out and joined into one document, with the language of the book choosing the
 * file. If there is no file to show, a text takes its place, which names the application and its
 * link once one is configured. The fixture brings the folders, the configuration and an empty book
 * and page.
 */
#include "MailBody.h"

#include "Configured.h"
#include "QzScenes.h"
#include "Run.h"

using namespace CCreativeStructHelper;

namespace {

struct MailBody : Run, Configured {
    QzScenes book;
    QzScene page;
};

TEST_F(MailBody, isWhatTheFilesShow) {
    // Whatever stands between the body tags is kept, without the line break that follows the
    // opening tag. Without a body, the head and the html tags are dropped. Body tags in the wrong
    // order, or one never closed, give nothing.
    constexpr struct {
        const char *html, *shown;
    } cases[] = {
        {"<html><head>x</head><body>\nHi</body></html>", "Hi"},
        {"<html><body>Hi</body></html>", "Hi"},
        {"<html><head>x</head>Hi</html>", "Hi"},
        {"Hi", "Hi"},
        {"</body>Hi<body>", ""},
        {"<body>", ""},
    };
    for (const auto& row : cases) EXPECT_EQ(processHtmlContent(row.html), row.shown) << row.html;
}

TEST_F(MailBody, comesFromTheBookAndThePage) {
    folders.write("content/mail.html", "<body>Hello, </body>");
    folders.write("content/mail_fr.html", "<body>Bonjour, </body>");
    folders.write("content/pip.html", "Pip!");
    book.mailBodyHTML.setString("mail.html");
    page.mailBodyHTML.setString("pip.html");
    // The book's part comes before the page's, and a file without any tags is taken whole.
    EXPECT_EQ(buildMailBody(book, page), "<html><body>Hello, Pip!</body></html>");
    // French picks the file ending in _fr. The page has no such file, so its plain one is used.
    book.bookLanguage.setString("french");
    EXPECT_EQ(buildMailBody(book, page), "<html><body>Bonjour, Pip!</body></html>");
}

TEST_F(MailBody, otherwiseTellsWhereTheApplicationIs) {
    page.mailBodyHTML.setString("missing.html");
    book.appName.setString("Pip");
    book.companyWebSite.setString("https://pip.example");
    // The file is missing and no link is configured yet, so a short plain text is all there is.
    EXPECT_EQ(buildMailBody(book, page), "Your message here\n");
    configure(R"({"applicationLink": "https://store.example/pip"})");
    // Hebrew is written from right to left, which is why the paragraphs are aligned to the right.
    book.bookLanguage.setString("hebrew");
    EXPECT_EQ(buildMailBody(book, page),
              "<html ><head></head><body style='font-weight:bold;'>\n"
              "<p align='right'>Pip:<a  href='https://store.example/pip'>Click here to download</a></p>\n"
              "<p align='right'><a href='https://pip.example'>https://pip.example</a></p>\n</body></html>\n");
}

}  // namespace
