#include "PictureMemory.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "MailComposerViewController.h"
#include "Numbers.h"
#include "QzScenes.h"
#include "ReportTexts.h"

using qzUtils::formatByteValue;
using std::to_string;

namespace {
constexpr const char* headRow = "<tr style=\"background-color: #D3D3D3; font-weight: bold\">";

int powerAbove(float side) { return 1 << std::max(0, static_cast<int>(std::ceil(std::log2(side)))); }

// Tells of a side that is just too large for a smaller texture.
std::string sideCell(float side) {
    const int below = powerAbove(side) / 2;
    const float excess = below ? (side / float(below) - 1) * 100 : 100;
    if (excess > 30) return "<td></td>";
    return "<td>" + stage::text(side) + ", " + formatByteValue(excess, false, 1) + "% from " +
           to_string(below) + "</td>";
}

void mail(const std::string& subject, const std::string& body) {
    MailComposerViewController composer;
    if (!composer.Init()) return;
    composer.subject = subject;
    composer.body = "<html><body>" + body + "</body></html>";
    composer.SendMail();
}
}  // namespace

PictureMemory& PictureMemory::instance() {
    static PictureMemory memory;
    return memory;
}

void PictureMemory::record(int scene, const std::string& image, stage::Size size) {
    if (m_enabled && size.width >= 1 && size.height >= 1)
        m_scenes[scene].emplace(image + sideCell(size.width) + sideCell(size.height),
                                powerAbove(size.width) * powerAbove(size.height) * 4);
}

// The largest first.
std::string PictureMemory::table(const Rows& rows) {
    std::vector<std::pair<int, std::string>> sorted;
    for (const auto& [text, bytes] : rows) sorted.emplace_back(bytes, text);
    std::sort(sorted.rbegin(), sorted.rend());
    std::string html = std::string("<table border=\"1\">") + headRow +
                       "<td>Size (KB)</td><td>Name</td><td style=\"width : 155px;\">Width</td>"
                       "<td style=\"width : 155px;\">Height</td></tr>";
    for (const auto& [bytes, text] : sorted)
        html += "<tr><td>" + formatByteValue(bytes, true, 2) + "</td><td>" + text + "</td></tr>";
    return html;
}

std::string PictureMemory::total(const Rows& rows) {
    double sum = 0;
    for (const auto& [text, bytes] : rows) sum += bytes;
    return formatByteValue(sum, true, 2);
}

void PictureMemory::mailScene(int scene, const std::string& appName) const {
    const auto found = m_scenes.find(scene);
    if (found == m_scenes.end()) return;
    const std::string sum = total(found->second), number = to_string(scene);
    mail(appName + " scene#" + number + " mem allocation " + sum + " KB " + qzUtils::getTimeAsString(),
         table(found->second) + headRow + "<td>Total memory allocation for scene #" + number + "</td><td>" +
             sum + "</td><td></td><td></td></tr></table>");
}

void PictureMemory::mailBook(const QzScenes& book) const {
    std::string summary =
        std::string("<table border=\"1\">") + headRow + "<td>Scene number</td><td>Memory size</td></tr>";
    std::string details;
    for (int i = 0; i < static_cast<int>(book.m_scenes.size()); ++i) {
        const std::string number = to_string(i);
        const auto found = m_scenes.find(i);
        const bool isKnown = found != m_scenes.end();
        summary +=
            "<tr><td><a href=\"#scene-" + number + "\">scene #" + number + "</a></td>" +
            (isKnown ? "<td>" + total(found->second) + "</td></tr>"
                     : "<td style=\"color:#FF0000\" >not calculated yet (please go to this scene)</td></tr>");
        details += "<a name=\"scene-" + number + "\"></a><h1>scene #" + number + "</h1>" +
                   (isKnown ? table(found->second) + "</table>"
                            : "In order to see scene memory calculation you first need to view the scene.");
    }
    mail(book.appName.getString() + " - Memory allocation summary", summary + "</table>" + details);
}
