/*
 * Checks how a language becomes part of a file name, and when texts and mails are aligned to the
 * left. The second test changes the device's language, the files on disk and the layer in turn, so
 * its steps depend on their order.
 */
#include "ContentLanguages.h"

#include <gtest/gtest.h>

#include "DeviceServices.h"
#include "QzScenes.h"
#include "TestFolders.h"

namespace {
using namespace CCreativeStructLanguageHelper;

TEST(ContentLanguages, filesHaveTheLanguageInTheirName) {
    // The code goes before the first dot behind the last slash, so the dot in the folder "v1.2"
    // doesn't count. An unknown language leaves a bare underscore, while "none" changes nothing.
    const struct {
        const char *file, *language, *named;
    } cases[]{
        {"mail.html", "french", "mail_fr.html"},
        {"story.page.html", "turkish", "story_tr.page.html"},
        {"v1.2/mail.html", "german", "v1.2/mail_de.html"},
        {"v1.2/mail", "german", "v1.2/mail_de"},
        {"mail.html", "latin", "mail_.html"},
        {"mail.html", "none", "mail.html"},
        {"", "french", ""},
    };
    for (const auto& [file, language, named] : cases) EXPECT_EQ(addLangToFileName(file, language), named);
}

TEST(ContentLanguages, textsRunFromTheRightInTheBooksAndTheDevicesLanguage) {
    const TestFolders folders;
    QzScenes book;
    QzLayer layer;
    WUX::LanguageService::setPreferredLanguage("he");
    EXPECT_TRUE(isReadAlongAlignToLeft(book, layer)) << "the book has no Hebrew";
    folders.write("content/language/he/lang_icon.png");
    EXPECT_FALSE(isReadAlongAlignToLeft(book, layer));
    EXPECT_FALSE(isMailBodyAlignToLeft(book));
    WUX::LanguageService::setPreferredLanguage("en");
    EXPECT_TRUE(isMailBodyAlignToLeft(book));
    // A layer's own language outweighs the device's English, and the book's alignment in turn
    // outweighs the layer's.
    layer.layerLanguage.setString("arabic");
    EXPECT_FALSE(isReadAlongAlignToLeft(book, layer));
    EXPECT_TRUE(doFilterLayerOut(book, layer));
    book.readAlongAlignment.setEnum("left");
    EXPECT_TRUE(isReadAlongAlignToLeft(book, layer));
    WUX::LanguageService::setPreferredLanguage("");
}

}  // namespace
