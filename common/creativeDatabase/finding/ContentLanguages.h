#pragma once

#include <string>
#include <vector>

class QzLayer;
class QzScenes;

// The languages that a book brings along. Each has a folder in "language", called by its ISO code. Books and
// layers name theirs in full: "english".
namespace CCreativeStructLanguageHelper {

std::vector<std::string> getLanguageList();  // ISO codes, sorted
std::string languageIconPathFromLangIso(const std::string& iso);
std::string languageSplashScreenPathFromLangIso(const std::string& iso);

bool doFilterLayerOut(const QzScenes& book, const QzLayer& layer);  // it is for another language
bool isPageTurnDirectionFromLeft(const QzScenes& book);

// --- From which side texts run. The device's language counts, too, if the book has it.
bool isCurrentLanguageAlignedToRight();
bool isReadAlongAlignToLeft(const QzScenes& book, const QzLayer& layer);
bool isReadAlongAlignToCenter(const QzScenes& book);
bool isMailBodyAlignToLeft(const QzScenes& book);

// "mail.html" becomes "mail_fr.html".
std::string addLangToFileName(const QzScenes& book, const std::string& file);
std::string addLangToFileName(const std::string& file, const std::string& language);

}  // namespace CCreativeStructLanguageHelper
