/*
 * Searches the HTML text of the members report for what a reader of the page relies on: links that
 * hit an id, a cell per registered game and table rows with their ranges.
 */
#include "MembersReport.h"

#include <gtest/gtest.h>

#include <regex>
#include <set>

#include "CExternalGameLayerFactory.h"

namespace {

TEST(MembersReport, describesEveryTypeAndItsLinksLeadSomewhere) {
    const std::string html = CCreativeStructHelper::membersReport();
    // Gathers the first capture group of each match into a set, so a link that occurs many times
    // is checked once.
    const auto all = [&](const std::regex& pattern) {
        std::set<std::string> found;
        for (std::sregex_iterator match(html.begin(), html.end(), pattern), end; match != end; ++match)
            found.insert((*match)[1]);
        return found;
    };
    const auto anchors = all(std::regex("id=\"([^\"]+)\""));
    for (const std::string& link : all(std::regex("href=\"#([^\"]+)\"")))
        EXPECT_TRUE(anchors.contains(link)) << link;

    // This is a local copy, so the erase leaves the factory's own registrations alone.
    auto games = WUX::CExternalGameLayerFactory::instance().names();
    games.erase("pond");  // which other tests register
    for (const std::string& game : games) EXPECT_NE(html.find("<td>" + game + "</td>"), html.npos) << game;

    EXPECT_NE(html.find("<td>Pitch definition for sound</td><td>FLOAT</td><td>0 - 2</td>"), html.npos);

    for (const char* element : {"CategoriesDeck", "Activity", "Collision", "BackBehaviour"})
        EXPECT_TRUE(anchors.contains(element)) << element;

    // The search for the row starts at this heading, so an equal row further up the page can't
    // satisfy it.
    const size_t jump = html.find("<h3 id=\"Actions.jumpTo\">jumpTo</h3>Jump to a specific point.");
    ASSERT_NE(jump, std::string::npos);
    EXPECT_NE(html.find("<td>qzNumberOfJumps</td><td>The number of jumps</td><td>INT</td><td>0 - "
                        "2147483647</td><td>1</td>",
                        jump),
              std::string::npos);
}

}  // namespace
