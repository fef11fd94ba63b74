#pragma once

#include <string>
#include <vector>

// The languages that a book brings along. Each has a folder in "language", called by its ISO code.
namespace CCreativeStructLanguageHelper {

std::vector<std::string> getLanguageList();  // ISO codes, sorted
std::string languageIconPathFromLangIso(const std::string& iso);
std::string languageSplashScreenPathFromLangIso(const std::string& iso);

}  // namespace CCreativeStructLanguageHelper
