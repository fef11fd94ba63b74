/*
 * Feeds the health meter with values and checks the average it keeps, the points it changes and
 * the time its panel stays open. A change is pushed into the book's queue and takes effect when
 * the update notification is posted, so the push has to come first. What happened is read from
 * variables, from the journal and, where the timing matters, from a pixel of the first point.
 */
#include "CQZCompoundHealth.h"
#include "Cook.h"
#include "IContentController.h"
#include "Journal.h"

namespace {

struct HealthMeter : Cook {
    // The pictures are the same square except for the full point, which a test can replace to tell
    // it from the others by colour.
    void open(int stayOpen, const std::string& point = "square.png") {
        std::string meter = "<qzHealthCompound qzStayOpen='" + std::to_string(stayOpen) + "'";
        for (const char* image : {"ButtonBg", "Panel", "Point", "HalfPoint", "GlowPoint", "EmptyPoint"})
            meter += " qz" + std::string(image) + "Image='" +
                     (image == std::string("Point") ? point : "square.png") + "'";
        openPage(layer(square("apple", 50, 50)),
                 meter +
                     "><qzButtonBgPos x='10' y='10'/><qzPointsBasePos x='20' y='50'/><qzPointsDeltaPos x='5' "
                     "y='0'/></qzHealthCompound>",
                 "qzShowHealth='YES'");
    }

    // Writes a point that is cleared as -, halved as / and filled as +, followed by the last
    // character of the name, so the points need one-digit numbers. Clearing 3 and 4 gives "-3-4".
    static std::string changedPoints() {  // since the last call
        std::string changes;
        for (const auto& entry : stage::Journal::entries("notification"))
            if (const std::string name = entry.value("name");
                name.find("PointNotification") != std::string::npos)
                changes += std::string(name.starts_with("healthClear")  ? "-"
                                       : name.starts_with("healthHalf") ? "/"
                                                                        : "+") +
                           name.back();
        // Emptying the journal is what limits the next call to newer changes.
        forget();
        return changes;
    }
};

TEST_F(HealthMeter, showsTheAverageOfWhatWasChosen) {
    open(3);
    seconds(2);
    EXPECT_EQ(errors(), "");
    // The average is the sum divided by the count. A 4 replaced by 2 stays one object; 3 more
    // makes 5 / 2 = 2.5, half of point 3; -3 takes one object away. The -9 is more than is left,
    // and count and average stop at 0.
    const struct {
        float added, removed;
        const char *count, *average, *points;
    } steps[] = {{4, 0, "1", "4", "+1+2+3+4"}, {2, 4, "1", "2", "-3-4"},  {3, 0, "2", "2.5", "/3"},
                 {-3, 0, "1", "2", "-3"},      {-9, 0, "0", "0", "-1-2"}, {1, 0, "1", "1", "+1"}};
    for (const auto& step : steps) {
        book().pushHealthValues(step.added, step.removed);
        post(CQZCompoundHealth::update);
        EXPECT_EQ(var("healtObjectsCounter"), step.count);
        EXPECT_EQ(var("averageHealthValue"), step.average);
        EXPECT_EQ(changedPoints(), step.points);
    }
    book().setVar("healthValue", 3);  // from content, with an empty queue
    book().setVar("oldHealthValue", 1);
    post(CQZCompoundHealth::update);
    EXPECT_EQ(changedPoints(), "+2+3");
    // A new visit fills its three points from nothing, not just those that changed last.
    turnTo("page");
    EXPECT_EQ(changedPoints(), "+1+2+3");
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(HealthMeter, endsOnTheNewestValueWheneverItComes) {
    const stage::Color4 white{255, 255, 255, 255};
    writePicture("point.png", 20, 20, white);
    open(9, "point.png");
    // The second change comes while the panel slides in, the next ones when it is there, and the last ones
    // faster than a point pops up.
    for (const auto& [change, pause] : {std::pair(1.f, 0.5f),
                                        {-1.f, 0.7f},
                                        {1.f, 4.f},
                                        {-1.f, 0.15f},
                                        {1.f, 0.15f},
                                        {-1.f, 0.15f},
                                        {1.f, 2.f}}) {
        book().pushHealthValues(change, 0);
        post(CQZCompoundHealth::update);
        seconds(pause);
    }
    // The changes add up to 1, so the first point, at 20 percent of the width and half the height,
    // must end up filled.
    EXPECT_EQ(colorAt(205, 384), white);
}

TEST_F(HealthMeter, closesOnceItIsInHoweverShortItsTime) {
    open(1);
    // The tap meets the button at 10 percent of both sides. After 0.8 seconds the panel must not
    // have closed yet, though it is to stay for just one second; by 2.3 seconds it has.
    for (int opened = 1; opened <= 3; ++opened) {
        tap(stage::Point{102, 77});
        seconds(0.8);
        EXPECT_EQ(posted("closeHealthNotification"), opened - 1);
        seconds(1.5);
        EXPECT_EQ(posted("closeHealthNotification"), opened);
        EXPECT_EQ(var("healthPanelIsOpen"), "0");
    }
}

TEST_F(HealthMeter, staysOpenWithoutATime) {
    open(0);
    seconds(2);
    post("openHealthNotification");
    seconds(4);
    // A time of 0 means that the panel does not close by itself.
    EXPECT_EQ(var("healthPanelIsOpen"), "1");
}

TEST(HealthLevel, roundsHalvesDown) {
    // The result is also kept between 1 and 5, as -2 and 99 show.
    for (const auto& [value, level] : {std::pair{4.6f, 5}, {4.5f, 4}, {1.5f, 1}, {-2.f, 1}, {99.f, 5}})
        EXPECT_EQ(CQZCompoundHealth::getRoundedHealth(value), level) << value;
}

}  // namespace
