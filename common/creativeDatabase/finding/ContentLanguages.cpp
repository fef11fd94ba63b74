/*
 * Answers what depends on language: which languages have content, whether a layer suits the book,
 * which way text is aligned and how a file is named. Two vocabularies meet here: books and layers
 * use names such as "hebrew", the device codes such as "he", and a comparison across them never
 * matches. Nothing is kept between calls.
 */
#include "ContentLanguages.h"

#include <map>

#include "CMService.h"
#include "DeviceServices.h"
#include "QzScenes.h"

namespace {
// A layer with this value is shown in a book of any language, and a file name gets no suffix for
// it.
constexpr const char* everyLanguage = "none";

bool runsFromRight(const std::string& language) { return language == "hebrew" || language == "arabic"; }
}  // namespace

namespace CCreativeStructLanguageHelper {

// A folder counts only if its icon is found, so other folders beside the languages are passed
// over.
std::vector<std::string> getLanguageList() {
    std::vector<std::string> languages;
    for (const std::string& folder : WUX::CMService::getDirContents("language", "", false))
        if (!WUX::CMService::lookForFile(languageIconPathFromLangIso(folder)).empty())
            languages.push_back(folder);
    return languages;
}

std::string languageIconPathFromLangIso(const std::string& iso) {
    return "language/" + iso + "/lang_icon.png";
}

std::string languageSplashScreenPathFromLangIso(const std::string& iso) { return iso + ".lproj/Default.png"; }

bool doFilterLayerOut(const QzScenes& book, const QzLayer& layer) {
    const std::string language = layer.layerLanguage.getString();
    return language != everyLanguage && language != book.bookLanguage.getString();
}

bool isPageTurnDirectionFromLeft(const QzScenes& book) { return book.pageTurnDirectionFromLeft.getBool(); }

// The device's preference alone isn't enough: with "ar" preferred but no icon for it, the answer
// is false.
bool isCurrentLanguageAlignedToRight() {
    const std::string iso = WUX::LanguageService::getPreferredLanguage();
    return (iso == "he" || iso == "ar") &&
           !WUX::CMService::lookForFile(languageIconPathFromLangIso(iso)).empty();
}

// The book's own "left" or "right" wins. Any other value, "center" included, falls through to the
// languages, where either the layer's or the device's can make it right.
bool isReadAlongAlignToLeft(const QzScenes& book, const QzLayer& layer) {
    switch (book.readAlongAlignment.getEnum()) {
        case valueOf(CAlignmentEnumData, "left"):
            return true;
        case valueOf(CAlignmentEnumData, "right"):
            return false;
    }
    return !runsFromRight(layer.layerLanguage.getString()) && !isCurrentLanguageAlignedToRight();
}

// isReadAlongAlignToLeft() doesn't know of centring, so a caller that cares has to ask here as
// well.
bool isReadAlongAlignToCenter(const QzScenes& book) {
    return book.pixelFormat.getString() == "8" ||
           book.readAlongAlignment.getEnum() == valueOf(CAlignmentEnumData, "center");
}

bool isMailBodyAlignToLeft(const QzScenes& book) {
    return !runsFromRight(book.bookLanguage.getString()) && !isCurrentLanguageAlignedToRight();
}

std::string addLangToFileName(const QzScenes& book, const std::string& file) {
    return addLangToFileName(file, book.bookLanguage.getString());
}

std::string addLangToFileName(const std::string& file, const std::string& language) {
    static const std::map<std::string, std::string> codes{
        {"english", "en"},  {"hebrew", "he"},  {"german", "de"}, {"french", "fr"},     {"spanish", "es"},
        {"italian", "it"},  {"russian", "ru"}, {"arabic", "ar"}, {"portuguese", "pt"}, {"korean", "ko"},
        {"japanese", "ja"}, {"chinese", "zh"}, {"turkish", "tr"}};
    if (file.empty() || language == everyLanguage) return file;
    // The search for the dot starts at the name, so a dot in a folder isn't taken for the
    // extension.
    const size_t name = file.rfind('/') + 1;  // 0 without a folder
    const auto code = codes.find(language);
    // Goes in before the first dot of the name: "a.b/page.png" in French becomes
    // "a.b/page_fr.png". Without a dot, find() gives npos and min() turns that into the end, so
    // "page" becomes "page_fr".
    return std::string(file).insert(std::min(file.find('.', name), file.size()),
                                    "_" + (code == codes.end() ? "" : code->second));
}

}  // namespace CCreativeStructLanguageHelper
