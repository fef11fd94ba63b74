/*
 * Keeps, for each scene, the sizes of the pictures it has used, and turns them into HTML reports
 * sent by mail. Nothing is collected until setEnabled(true); record then fills the scenes, and the
 * two mail methods read them. Memory is estimated from the texture a picture needs, with both
 * sides rounded up to powers of two. The reports point out sides that are only slightly too large
 * for the next smaller texture.
 */
#include "PictureMemory.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <vector>

#include "DeviceServices.h"
#include "MailComposerViewController.h"
#include "Numbers.h"
#include "QzScenes.h"
#include "ReportTexts.h"

using qzUtils::formatByteValue;
using std::to_string;

namespace {
constexpr const char* headRow = "<tr style=\"background-color: #D3D3D3; font-weight: bold\">";

// The smallest power of two that is not below the side: 600 gives 1024, 512 stays 512. Sides below
// 1 give 1.
int powerAbove(float side) { return 1 << std::max(0, static_cast<int>(std::ceil(std::log2(side)))); }

// Tells of a side that is just too large for a smaller texture.
std::string sideCell(float side) {
    // For a side of 600, below is 512 and the excess about 17 %, which is reported. A side of 1024
    // is 100 % above 512 and its cell stays empty, as there is little to gain by shrinking it. A
    // side of 1 has nothing below it, and the 100 avoids a division by zero.
    const int below = powerAbove(side) / 2;
    const float excess = below ? (side / float(below) - 1) * 100 : 100;
    if (excess > 30) return "<td></td>";
    return "<td>" + stage::text(side) + ", " + formatByteValue(excess, false, 1) + "% from " +
           to_string(below) + "</td>";
}

void mail(const std::string& subject, const std::string& body) {
    MailComposerViewController composer;
    // Without a composer that can start, the report is dropped silently.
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

void PictureMemory::setEnabled(bool on) {
    m_enabled = on;
    if (!on) m_scenes.clear();
}

void PictureMemory::record(int scene, const std::string& image, stage::Size size) {
    if (!m_enabled || size.width < 1 || size.height < 1) return;
    Pictures& pictures = m_scenes[scene];
    // A picture counts once for each scene, with the size it had first. Used memory is looked at
    // only when a new picture arrives, and the highest value is kept.
    if (pictures.sizes.emplace(image, size).second)
        pictures.resident = std::max(pictures.resident, WUX::MemoryUsageService::getUsedMemory());
}

// The largest first. The standard output has it, too.
PictureMemory::Table PictureMemory::table(int scene, const Pictures& pictures) {
    std::vector<std::pair<int, std::string>> rows;
    // Four bytes for each pixel of the texture: a picture of 600 x 300 takes 1024 * 512 * 4 =
    // 2097152 bytes.
    for (const auto& [image, size] : pictures.sizes)
        rows.emplace_back(powerAbove(size.width) * powerAbove(size.height) * 4,
                          image + sideCell(size.width) + sideCell(size.height));
    // Sorting through reverse iterators puts the largest first; equal sizes are ordered by their
    // text, backwards.
    std::sort(rows.rbegin(), rows.rend());
    std::printf("--------------------------\nScene Index = %d\n", scene);
    double sum = 0;
    std::string html = std::string("<table border=\"1\">") + headRow +
                       "<td>Size (KB)</td><td>Name</td><td style=\"width : 155px;\">Width</td>"
                       "<td style=\"width : 155px;\">Height</td></tr>";
    for (const auto& [bytes, text] : rows) {
        const std::string size = formatByteValue(bytes, true, 2);
        html += "<tr><td>" + size + "</td><td>" + text + "</td></tr>";
        std::printf("%s KB for %s\n", size.c_str(), text.c_str());
        sum += bytes;
    }
    const std::string total = formatByteValue(sum, true, 2);
    std::printf("Total for scene %d is %s\n", scene, total.c_str());
    // The table is left open, so that mailScene can add a row with the total. Each caller has to
    // close it.
    return {html, total};
}

void PictureMemory::mailScene(int scene, const std::string& appName) const {
    const auto found = m_scenes.find(scene);
    // No mail for a scene that has recorded nothing.
    if (found == m_scenes.end()) return;
    const auto [rows, sum] = table(scene, found->second);
    const std::string number = to_string(scene);
    mail(appName + " scene#" + number + " mem allocation " + sum + " KB " + qzUtils::getTimeAsString(),
         rows + headRow + "<td>Total memory allocation for scene #" + number + "</td><td>" + sum +
             "</td><td></td><td></td></tr></table>");
}

// Goes through all scenes of the book, so that those without records are listed, too, as not yet
// calculated. The summary links to the details by the scene's index, which must be the number that
// record was given.
void PictureMemory::mailBook(const QzScenes& book) const {
    if (m_scenes.empty()) return;
    std::string summary = std::string("<table border=\"1\">") + headRow +
                          "<td>Scene number</td><td>Memory size</td><td>Resident Memory Size</td></tr>";
    std::string details;
    for (int i = 0; i < static_cast<int>(book.m_scenes.size()); ++i) {
        const std::string number = to_string(i);
        summary += "<tr><td><a href=\"#scene-" + number + "\">scene #" + number + "</a></td>";
        details += "<a name=\"scene-" + number + "\"></a><h1>scene #" + number + "</h1>";
        const auto found = m_scenes.find(i);
        if (found == m_scenes.end()) {
            summary +=
                "<td style=\"color:#FF0000\" >not calculated yet (please go to this scene)</td>"
                "<td style=\"color:#FF0000\">not calculated yet</td></tr>";
            details += "In order to see scene memory calculation you first need to view the scene.";
        } else {
            const auto [rows, sum] = table(i, found->second);
            // A division of integers, which drops the rest: 123456789 becomes 123456.
            const double thousands = static_cast<double>(found->second.resident / 1000);
            summary += "<td>" + sum + "</td><td>" + formatByteValue(thousands, false, 2) + "</td></tr>";
            details += rows + "</table>";
        }
    }
    mail(book.appName.getString() + " - Memory allocation summary", summary + "</table>" + details);
}
