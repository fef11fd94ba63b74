/*
 * Finds a book's languages by looking through the folders in "language", and builds the paths of
 * their pictures.
 */
#include "ContentLanguages.h"

#include "CMService.h"

namespace CCreativeStructLanguageHelper {

std::vector<std::string> getLanguageList() {
    std::vector<std::string> languages;
    // A folder counts only if its icon is found: "en" needs "language/en/lang_icon.png".
    for (const std::string& folder : WUX::CMService::getDirContents("language", "", false))
        if (!WUX::CMService::lookForFile(languageIconPathFromLangIso(folder)).empty())
            languages.push_back(folder);
    return languages;
}

std::string languageIconPathFromLangIso(const std::string& iso) {
    return "language/" + iso + "/lang_icon.png";
}

std::string languageSplashScreenPathFromLangIso(const std::string& iso) { return iso + ".lproj/Default.png"; }

}  // namespace CCreativeStructLanguageHelper
