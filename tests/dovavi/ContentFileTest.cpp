/*
 * Checks that XML in UTF-8 is read, with or without a byte order mark, and that other encodings
 * are reported with a line and advice.
 */
#include "ContentFile.h"

#include <gtest/gtest.h>
#include <tinyxml.h>

namespace {

TEST(ContentFile, isUtf8) {
    const std::pair<std::string, std::string> cases[] = {
        {"<a>caf&#233;</a>", "café"},
        {"\xEF\xBB\xBF<a>café</a>", "café"},
        {"<?xml version='1.0' encoding='ISO-8859-1'?><a>caf&#233;</a>", "café"},
        {"<!-- caf\xE9 --><a>café</a>", "café"},
        {"<!-- caf\xE9 -->\n<a>caf\xE9</a>", "2: The file is written in another encoding: save it as UTF-8"},
        {std::string("\0<\0a", 4), "1: The file is written in UTF-16: save it as UTF-8"},
    };
    for (const auto& [text, read] : cases) {
        const ContentFile file("a.xml", text);
        EXPECT_EQ(file.fault().empty() ? file.document().RootElement()->GetText()
                                       : std::to_string(file.line()) + ": " + file.fault(),
                  read);
    }
}

}  // namespace
