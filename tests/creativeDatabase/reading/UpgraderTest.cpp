/*
 * Reads objects with outdated members, runs CXmlUpgrader over the book and compares the object,
 * written back as XML, with the current form. Each case is read as a new scene of the same book,
 * so the upgrader must also handle scenes added after an earlier run.
 */
#include "CXmlUpgrader.h"
#include "Reading.h"
#include "RecordXml.h"

namespace {

struct Upgrader : Reading {};

TEST_F(Upgrader, turnsOldMembersIntoCurrentOnes) {
    const auto group = [](const std::string& inside) {
        return "<qzActionsGroup><qzSequenceGroup>" + inside + "</qzSequenceGroup></qzActionsGroup>";
    };
    const auto action = [](const std::string& type, const std::string& inside) {
        return "<qzAction><qzType>" + type + "</qzType>" + inside + "</qzAction>";
    };
    const auto position = [](const std::string& key, const std::string& x, const std::string& y) {
        return "<" + key + " x=\"" + x + "\" y=\"" + y + "\" />";
    };
    const std::string x = "<qzFinalPositionX>3</qzFinalPositionX>", p1x = "<qzBezierP1X>1</qzBezierP1X>",
                      notified = "<qzActionsGroup><qzTrigger>notification</qzTrigger>",
                      id = "<qzNotificationIdentifyer>", idEnd = "</qzNotificationIdentifyer>",
                      groupEnd = "</qzActionsGroup>";
    // A lone X or Y becomes a position with 0 for the other part, and a formula stays text. A
    // position that already exists wins over the old X. The object's notification id goes to the
    // notification group that has none; the one with 7 keeps its own. toggleVisibleLayer
    // disappears without data and becomes toggleVisibleLayerByName with it. The Bezier point is
    // joined for bezierTo but left alone for bezierBy.
    const std::pair<std::string, std::string> cases[]{
        {"<qzBasePositionY>40</qzBasePositionY>", position("qzBasePosition", "0", "40")},
        {"<qzBasePositionX>#step*10</qzBasePositionX>", position("qzBasePosition", "#step*10", "0")},
        {"<qzBasePositionX>30</qzBasePositionX>" + position("qzBasePosition", "1", "2"),
         position("qzBasePosition", "1", "2")},
        {id + "2050" + idEnd + notified + groupEnd + notified + id + "7" + idEnd + groupEnd +
             "<qzActionsGroup />",
         notified + id + "2050" + idEnd + groupEnd + notified + id + "7" + idEnd + groupEnd +
             "<qzActionsGroup />"},
        {group(action("toggleVisibleLayer", "") + action("jumpTo", x)),
         group(action("jumpTo", position("qzFinalPosition", "3", "0")))},
        {group(action("toggleVisibleLayer", "<qzData>sky</qzData>")),
         group(action("toggleVisibleLayerByName", "<qzData>sky</qzData>"))},
        {group(action("bezierTo", p1x)), group(action("bezierTo", position("qzBezierP1", "1", "0")))},
        {group(action("bezierBy", p1x)), group(action("bezierBy", p1x))},
    };
    for (const auto& [old, current] : cases) {
        const std::string image = "<qzImage>a.png</qzImage>", none;
        ASSERT_EQ(readObjects("<qzObject>" + image + old + "</qzObject>"), none);
        // The second run must change nothing, so upgrading a book that is already current does no
        // harm.
        for (int run = 0; run < 2; ++run) {
            CXmlUpgrader::upgrade(book);
            EXPECT_EQ(written(object()), image + current);
        }
    }
    EXPECT_EQ(book.xmlVerion.getInt(), 1);
}

}  // namespace
