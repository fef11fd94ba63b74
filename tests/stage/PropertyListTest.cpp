/*
 * Parses property lists from memory and checks how their values convert, what is read in place of
 * missing ones and which input is refused. Small helpers build the lists as text or as bytes, so
 * that nesting depth and damage can be chosen freely. Refusal shows as a null result.
 */
#include "PropertyList.h"

#include <gtest/gtest.h>

#include "Journal.h"

using namespace stage;

namespace {

// The call takes the bytes and their length here, not a path.
Dictionary* dictionary(const std::string& entries) {
    const std::string list =
        "<?xml version=\"1.0\"?><plist version=\"1.0\"><dict>" + entries + "</dict></plist>";
    return Dictionary::createWithContentsOfFile(list.data(), list.size());
}

TEST(PropertyList, valuesReadAsEachOther) {
    const auto* d = dictionary(
        "<key>z</key><string>12.7 "
        "apples</string><key>a</key><real>-2.9</real><key>n</key><integer>-3</integer>"
        "<key>t</key><true/><key>l</key><array><string>x</string><integer>7</integer></array>");
    ASSERT_TRUE(d);
    // A number is read from the front of a text and what follows it is ignored. Fractions are cut
    // towards zero, so -2.9 reads as -2.
    EXPECT_EQ(d->intForKey("z"), 12);
    EXPECT_FLOAT_EQ(d->floatForKey("z"), 12.7f);
    EXPECT_EQ(d->intForKey("a"), -2);
    EXPECT_EQ(d->stringForKey("a"), "-2.9");
    EXPECT_EQ(d->stringForKey("n"), "-3");
    EXPECT_TRUE(d->boolForKey("t"));
    EXPECT_EQ(d->intForKey("t"), 1);

    // Iteration keeps the order of the list; sorted keys would give "alntz".
    std::string order;
    for (const auto& [key, value] : *d) order += key;
    EXPECT_EQ(order, "zantl");

    auto* list = d->arrayForKey("l");
    ASSERT_TRUE(list);
    EXPECT_EQ(dynamic_cast<PropertyText*>(list->objectAtIndex(1))->integer(), 7);
    EXPECT_EQ(list->objectAtIndex(2), nullptr);
}

TEST(PropertyList, whatIsMissingOrOfAnotherKindReadsAsTheFallback) {
    const auto* d = dictionary("<key>l</key><array/>");
    ASSERT_TRUE(d);
    // Emptied first, because the entry at index 0 is examined below. A missing key is silent,
    // while a value of another kind is logged.
    Journal::clear();
    EXPECT_EQ(d->stringForKey("none", "x"), "x");
    EXPECT_TRUE(Journal::entries("log").empty());
    EXPECT_EQ(d->stringForKey("l"), "");
    EXPECT_EQ(d->intForKey("l", 5), 5);
    EXPECT_NE(Journal::entries("log").at(0).value("text").find("object cannot be converted to target type!"),
              std::string::npos);
    EXPECT_EQ(d->dictionaryForKey("l"), nullptr);
    EXPECT_EQ(Dictionary::createWithDictionary(d->dictionaryForKey("l")), nullptr);
}

TEST(PropertyList, coloursInThreeNotations) {
    const auto* d = dictionary(
        "<key>a</key><string>1, 2,300</string><key>b</key><string>{1,2,3}</string>"
        "<key>c</key><string>#010203</string><key>d</key><string>red</string>");
    ASSERT_TRUE(d);
    // Red is the lowest byte: 1, 2, 300 becomes 0xff0201, with 300 limited to 255. A text in none
    // of the notations reads as 0.
    EXPECT_EQ(d->colorForKey("a"), 0xff0201);
    EXPECT_EQ(d->colorForKey("b"), 0x030201);
    EXPECT_EQ(d->colorForKey("c"), 0x030201);
    EXPECT_EQ(d->colorForKey("d"), 0);
}

std::string nestedXml(int levels, const std::string& before = {}) {
    std::string open, close;
    for (int i = 0; i < levels; ++i) open += before + "<array>", close += "</array>";
    return "<plist version=\"1.0\">" + open + close + "</plist>";
}

// Arrays in arrays: each object is one byte and a reference of four.
std::string nestedBinary(uint32_t levels) {
    std::string list = "bplist00", table;
    // Writes the highest byte first: number(258, 2) gives the bytes 1 and 2.
    const auto number = [](uint64_t n, int size) {
        std::string bytes;
        while (size--) bytes += static_cast<char>(n >> 8 * size);
        return bytes;
    };
    // The loop counts from 1 but the format counts objects from 0, so reference i names the next
    // array. The last array is empty and ends the chain.
    for (uint32_t i = 1; i <= levels; ++i) {
        table += number(list.size(), 4);
        list += i < levels ? "\xa1" + number(i, 4) : "\xa0";
    }
    const size_t tableAt = list.size();
    // The trailer has 32 bytes: six zeros, the sizes of offsets and references, then the object
    // count, the top object and the place of the offset table.
    return list + table + std::string(6, '\0') + "\4\4" + number(levels, 8) + number(0, 8) +
           number(tableAt, 8);
}

TEST(PropertyList, deepNestingIsRefusedBeforeItIsParsed) {
    EXPECT_TRUE(PropertyValue::parse(nestedXml(64)));
    EXPECT_FALSE(PropertyValue::parse(nestedXml(65)));
    // The closing tag inside each comment must not count. A counter misled by it would fall by one
    // for each level it rises and never see the depth.
    EXPECT_FALSE(PropertyValue::parse(nestedXml(200000, "<!-- </array> -->")));
    EXPECT_TRUE(PropertyValue::parse(nestedBinary(64)));
    EXPECT_FALSE(PropertyValue::parse(nestedBinary(65)));
    EXPECT_FALSE(PropertyValue::parse(nestedBinary(200000)));
}

TEST(PropertyList, damagedListsAreNull) {
    // The cut XML ends inside its third opening tag. The cut binary list has 49 bytes before its
    // offset table, so it ends within the table and has no trailer.
    for (const std::string& list :
         {std::string(), std::string("hello"), nestedXml(3).substr(0, 40), nestedBinary(9).substr(0, 60),
          std::string("bplist00"), std::string(64, '<')})
        EXPECT_FALSE(PropertyValue::parse(list)) << list;
}

}  // namespace
