/*
 * Builds the body of a mail from the book's and the page's own files, or from a default text when
 * neither gives one. Each file is a document of its own, so its inner part is cut out first and
 * the parts are then joined inside a single body.
 */
#include "MailBody.h"

#include "CMService.h"
#include "ConfigurationService.h"
#include "ContentLanguages.h"
#include "QzScenes.h"

namespace CCreativeStructHelper {

namespace {
std::string bodyOf(const QzScenes& book, const std::string& file) {
    std::string path =
        WUX::CMService::lookForFile(CCreativeStructLanguageHelper::addLangToFileName(book, file));
    // A book without a version of the file for its language falls back to the file's plain name.
    if (path.empty()) path = WUX::CMService::lookForFile(file);
    return path.empty() ? "" : processHtmlContent(WUX::CMService::getFileContent(path));
}

std::string buildDefaultMailBody(const QzScenes& book) {
    const std::string name = book.appName.getString(), site = book.companyWebSite.getString(),
                      store = WUX::ConfigurationService::instance().getApplicationLink();
    // Both the name and the store link are needed for the HTML; lacking either, the mail has just
    // the plain text.
    if (name.empty() || store.empty()) return book.mailBodyText.getString() + "\n";
    const std::string paragraph =
        CCreativeStructLanguageHelper::isMailBodyAlignToLeft(book) ? "<p>" : "<p align='right'>";
    return "<html ><head></head><body style='font-weight:bold;'>\n" + paragraph + name + ":<a  href='" +
           store + "'>" + book.downloadLabel.getString() + "</a></p>\n" + paragraph + "<a href='" + site +
           "'>" + site + "</a></p>\n</body></html>\n";
}
}  // namespace

std::string processHtmlContent(const std::string& html) {
    size_t start = 0;
    for (const std::string tag : {"<body>", "</head>", "<html>"})
        if (const size_t found = html.find(tag); found != std::string::npos) {
            start = found + tag.size();
            if (html.compare(start, 1, "\n") == 0) ++start;
            break;
        }
    size_t end = html.find("</body>");
    if (end == std::string::npos) end = html.find("</html>");
    // Without an end tag `end` stays npos and substr takes the rest, so a fragment with no tags at
    // all comes back whole. An end tag that lies before the start gives "" instead.
    return end > start ? html.substr(start, end - start) : "";
}

std::string buildMailBody(const QzScenes& book, const QzScene& scene) {
    const std::string body =
        bodyOf(book, book.mailBodyHTML.getString()) + bodyOf(book, scene.mailBodyHTML.getString());
    return body.empty() ? buildDefaultMailBody(book) : "<html><body>" + body + "</body></html>";
}

}  // namespace CCreativeStructHelper
