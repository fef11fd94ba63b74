/*
 * Checks the splitting of one line into fields, with its rules for quotes, and the reading of a
 * whole file into rows.
 */
#include <gtest/gtest.h>

#include "CCsvParser.h"
#include "TestFolders.h"

using namespace qzUtils::CCsvParser;

namespace {

TEST(Csv, splitsALineAtSeparatorsOutsideQuotes) {
    const std::pair<const char*, Row> cases[] = {
        {R"(a,"b,c",d)", {"a", "b,c", "d"}}, {R"("x""y",z)", {"x\"y", "z"}}, {R"(a"b,c)", {"a\"b", "c"}},
        {R"("a"b,"")", {"ab", ""}},          {R"(a,"b,c)", {"a", "b,c"}},    {"a,b,", {"a", "b", ""}}};
    for (const auto& [line, fields] : cases) EXPECT_EQ(csvLinePopulate(line, ','), fields) << line;
}

TEST(Csv, readsTheRowsOfAFile) {
    const TestFolders folders;
    // The semicolon separates here, so 1,5 stays one field. The blank lines, with \r\n or \n, give
    // no rows.
    folders.write("content/animals.csv", "owl;1,5\r\n\r\n\nfrog;2");
    EXPECT_EQ(parse(folders / "content/animals.csv", ';'), (std::vector<Row>{{"owl", "1,5"}, {"frog", "2"}}));
    EXPECT_TRUE(parse(folders / "content/missing.csv", ';').empty());
}

}  // namespace
