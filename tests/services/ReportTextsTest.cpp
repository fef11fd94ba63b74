/*
 * Runs a table of byte counts through formatByteValue: commas part groups of three digits, 2048
 * shown in kilobytes gives 2.00, and -123 gets no comma behind its minus sign.
 */
#include "ReportTexts.h"

#include <gtest/gtest.h>

namespace {

TEST(ReportTexts, groupThousands) {
    const struct {
        double bytes;
        bool inKilobytes;
        int decimals;
        const char* text;
    } cases[] = {{1234567.891, false, 2, "1,234,567.89"},
                 {999, false, 0, "999"},
                 {1000, false, 0, "1,000"},
                 {2048, true, 2, "2.00"},
                 {-1234, false, 0, "-1,234"},
                 {-123, false, 0, "-123"}};
    for (const auto& c : cases)
        EXPECT_EQ(qzUtils::formatByteValue(c.bytes, c.inKilobytes, c.decimals), c.text);
}

}  // namespace
