#pragma once

#include <string>

class QzScene;
class QzScenes;

namespace CCreativeStructHelper {

// What the mails of a page say: the HTML files of the book and of the page, in the book's language when there
// is one, otherwise where the application can be had.
std::string buildMailBody(const QzScenes& book, const QzScene& scene);

// What an HTML text shows. One without any tags is taken whole.
std::string processHtmlContent(const std::string& html);

}  // namespace CCreativeStructHelper
