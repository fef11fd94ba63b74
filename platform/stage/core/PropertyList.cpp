/*
 * Reads property lists into a tree of counted values and answers typed questions about it.
 * `PropertyValue::parse` first measures the nesting on the raw bytes, with `shallowXml` or
 * `BinaryList`, because the parser and `convert` are recursive. Only then does the library build
 * its own tree, which `convert` copies into ours before it is freed. The `Dictionary` factories
 * leave their result to the end-of-frame pool. The typed getters go through `valueForKey` and use
 * the fallback both for a missing key and for a value of another kind.
 */
#include "PropertyList.h"

#include <plist/plist.h>

#include <algorithm>
#include <cstdio>
#include <memory>

#include "Files.h"
#include "Journal.h"
#include "Numbers.h"
#include "Post.h"
#include "Utf8.h"

namespace stage {

namespace {
constexpr int deepest = 64;  // levels; the parser and its clean-up call themselves once per level

// --- The nesting of a list, found before anything is parsed

// Ends behind `text`, or at the end of the content when it doesn't occur.
size_t behind(std::string_view content, std::string_view text, size_t from) {
    const size_t found = content.find(text, from);
    return found == content.npos ? content.size() : found + text.size();
}

// Counts the open dictionaries and arrays from tag to tag. Comments, CDATA sections and processing
// instructions are skipped whole, since what looks like a tag in them opens nothing.
bool shallowXml(std::string_view content) {
    int depth = 0;
    for (size_t at = 0; (at = content.find('<', at)) != content.npos;) {
        const std::string_view tag = content.substr(at);
        if (tag.starts_with("<!--"))
            at = behind(content, "-->", at);
        else if (tag.starts_with("<![CDATA["))
            at = behind(content, "]]>", at);
        else if (tag.starts_with("<?"))
            at = behind(content, "?>", at);
        else {
            // A closing bracket between double quotes doesn't end the tag.
            bool quoted = false;
            while (++at < content.size() && (quoted || content[at] != '>')) quoted ^= content[at] == '"';
            const bool closes = tag.starts_with("</dict") || tag.starts_with("</array");
            const bool opens = tag.starts_with("<dict") || tag.starts_with("<array");
            if (closes) --depth;
            // An empty element, with a slash before its closing bracket, adds no level. The 64th
            // open level passes, the 65th fails.
            if (opens && content[at - 1] != '/' && ++depth > deepest) return false;
        }
    }
    return true;
}

// A binary list is a table of objects that name their children by number.
class BinaryList {
public:
    explicit BinaryList(std::string_view content) : m_content(content) {}

    bool shallow() {
        // There must be room for the 8 bytes at the start and the 32-byte trailer that describes
        // the layout.
        if (m_content.size() < 40) return false;
        const size_t trailer = m_content.size() - 32;
        m_offsetSize = number(trailer + 6, 1), m_referenceSize = number(trailer + 7, 1);
        m_table = number(trailer + 24, 8);
        const size_t objects = number(trailer + 8, 8);
        // Each object takes at least one byte, so a larger count is damage. Without this test it
        // could make `m_levels` ask for a huge amount of memory.
        if (objects > m_content.size()) return false;
        m_levels.resize(objects);
        return visit(number(trailer + 16, 8), 1);
    }

private:
    // Reads the most significant byte first: the bytes 01 02 give 258. Positions beyond the end
    // read as 0, so a damaged offset gives a wrong number but no access outside the content.
    size_t number(size_t at, size_t size) const {
        size_t result = 0;
        for (size_t i = 0; i < size && i < 8; ++i)
            result = result << 8 | (at + i < m_content.size() ? static_cast<uint8_t>(m_content[at + i]) : 0);
        return result;
    }

    // Walks everything below an object and answers false as soon as a level exceeds `deepest`. An
    // object with several parents is walked again only when it is reached deeper than before,
    // which limits the repeated work. In a cycle the level rises with each round until the limit
    // ends it.
    bool visit(size_t object, uint8_t level) {
        if (level > deepest || object >= m_levels.size()) return false;
        if (m_levels[object] >= level) return true;  // seen at least as deep
        m_levels[object] = level;

        size_t at = number(m_table + object * m_offsetSize, m_offsetSize);
        const size_t marker = number(at++, 1), kind = marker >> 4;
        if (kind != 0xA && kind != 0xC && kind != 0xD) return true;  // neither array, set nor dictionary
        // The low half of the marker is the count: 0xD3 is a dictionary of 3 pairs, so 6
        // references follow.
        size_t count = marker & 15;
        if (count == 15) {  // the count follows as a number of its own
            // The low two bits of this byte give the length as a power of two: 0x11 announces a
            // count of 2 bytes.
            const size_t size = size_t{1} << (number(at++, 1) & 3);
            count = number(at, size);
            at += size;
        }
        if (kind == 0xD) count *= 2;  // keys, then values
        // Keeps a damaged count from driving the loop far beyond the content.
        if (count > m_content.size()) return false;
        for (; count > 0; --count, at += m_referenceSize)
            if (!visit(number(at, m_referenceSize), level + 1)) return false;
        return true;
    }

    std::string_view m_content;
    size_t m_offsetSize = 0, m_referenceSize = 0, m_table = 0;
    std::vector<uint8_t> m_levels;  // the deepest at which each object was seen
};

// --- From the parser's values to ours

struct Free {
    void operator()(void* memory) const { free(memory); }
};
using Chars = std::unique_ptr<char, Free>;

// Copies a node and all below it, calling itself once per level; `parse` must have checked the
// depth before. The nodes still belong to the library's tree, so only the iterators and keys are
// freed here.
Ptr<PropertyValue> convert(plist_t node) {
    using Type = PropertyValue::Type;
    const auto text = [](Type type, std::string value) -> Ptr<PropertyValue> {
        return make<PropertyText>(type, std::move(value));
    };
    switch (plist_get_node_type(node)) {
        case PLIST_DICT: {
            std::vector<Dictionary::Entry> entries;
            plist_dict_iter iterator = nullptr;
            plist_dict_new_iter(node, &iterator);
            const std::unique_ptr<void, Free> kept(iterator);
            for (;;) {
                char* key = nullptr;
                plist_t value = nullptr;
                plist_dict_next_item(node, iterator, &key, &value);
                const Chars keptKey(key);
                // A null value marks the end. `keptKey` frees the key after each turn, when the
                // entry already has its own copy.
                if (!value) break;
                entries.emplace_back(key, convert(value));
            }
            return make<Dictionary>(std::move(entries));
        }
        case PLIST_ARRAY: {
            std::vector<Ptr<PropertyValue>> values;
            plist_array_iter iterator = nullptr;
            plist_array_new_iter(node, &iterator);
            const std::unique_ptr<void, Free> kept(iterator);
            plist_t value = nullptr;
            while (plist_array_next_item(node, iterator, &value), value) values.push_back(convert(value));
            return make<PropertyArray>(std::move(values));
        }
        case PLIST_BOOLEAN: {
            uint8_t value = 0;
            plist_get_bool_val(node, &value);
            return text(Type::boolean, value ? "1" : "0");
        }
        case PLIST_UINT: {
            uint64_t value = 0;  // negative numbers come as their two's complement
            plist_get_uint_val(node, &value);
            // The cast brings the sign back: 18446744073709551615 becomes "-1".
            return text(Type::integer, std::to_string(static_cast<int64_t>(value)));
        }
        case PLIST_REAL: {
            double value = 0;
            plist_get_real_val(node, &value);
            // Needs the namespace, because the local `text` hides the functions of that name.
            return text(Type::real, stage::text(value));
        }
        case PLIST_STRING: {
            uint64_t length = 0;
            const char* value = plist_get_string_ptr(node, &length);
            return text(Type::text, std::string(value, length));
        }
        default:
            return text(Type::text, "");  // dates and raw data: nothing here reads them
    }
}

}  // namespace

Ptr<PropertyValue> PropertyValue::parse(std::string_view content) {
    if (content.starts_with("\xEF\xBB\xBF")) content.remove_prefix(3);  // which some editors put before UTF-8
    const bool binary = content.starts_with("bplist");
    if (!(binary ? BinaryList(content).shallow() : shallowXml(content))) {
        log(6, "QZ", "A property list is damaged or nested deeper than %d levels", deepest);
        return nullptr;
    }
    plist_t root = nullptr;
    (binary ? plist_from_bin : plist_from_xml)(content.data(), static_cast<uint32_t>(content.size()), &root);
    if (!root) {
        log(6, "QZ", "A property list is damaged");
        return nullptr;
    }
    Ptr<PropertyValue> result = convert(root);
    plist_free(root);
    return result;
}

// Without a number at the start, `leadingNumber` leaves the 0 in place: "2.9" gives 2, "yes" gives
// 0.
int PropertyText::integer() const {
    int number = 0;
    leadingNumber(m_text, number);
    return number;
}

float PropertyText::real() const {
    float number = 0;
    leadingNumber(m_text, number);
    return number;
}

bool PropertyText::boolean() const {
    // "0.5" is true. The words count only in these spellings, so "TRUE" is false.
    return real() != 0 || m_text == "yes" || m_text == "YES" || m_text == "true";
}

// The keys of `m_byKey` are views into `m_entries`, which must therefore not change once the map
// is filled. When a key occurs twice, a look-up finds the last value, while `count` and iteration
// still show both.
Dictionary::Dictionary(std::vector<Entry> entries) : m_entries(std::move(entries)) {
    for (const auto& [key, value] : m_entries) m_byKey[key] = value.get();
}

Dictionary* Dictionary::createWithContentsOfFile(const std::string& path) {
    const std::string found = resolveFile(path);
    const std::optional<std::string> content = found.empty() ? std::nullopt : readFile(found);
    // This is only reported; the content goes to the parser all the same.
    if (content && !content->starts_with("bplist") && brokenUtf8(*content) != content->npos)
        log(6, "QZ", "%s is written in another encoding: save it as UTF-8", found.c_str());
    Dictionary* result = content ? createWithContentsOfFile(content->data(), content->size()) : nullptr;
    if (!result) log(6, "QZ", "No dictionary in %s", path.c_str());
    return result;
}

// Both `Ptr`s drop their counts on return, so the pool gets one of its own to keep the result
// until the end of the frame. If the root is an array or a text, the cast gives null, nothing is
// pooled, and the tree goes at once.
Dictionary* Dictionary::createWithContentsOfFile(const char* content, size_t length) {
    const Ptr<PropertyValue> root = content ? PropertyValue::parse({content, length}) : nullptr;
    const Ptr<Dictionary> result = dynamic_cast<Dictionary*>(root.get());
    releaseLater(result);
    return result.get();
}

Dictionary* Dictionary::createWithDictionary(const Dictionary* other) {
    if (!other) return nullptr;
    auto* result = new Dictionary(other->m_entries);  // the values never change: both may hold them
    // Hands over the count that the object was born with, so no `retain` is needed before it.
    result->autorelease();
    return result;
}

// The pointer carries no count: whoever may need the value after the dictionary is gone holds it
// in a `Ptr`.
PropertyValue* Dictionary::objectForKey(std::string_view key) const {
    const auto found = m_byKey.find(key);
    return found == m_byKey.end() ? nullptr : found->second;
}

template <class T>
T* Dictionary::valueForKey(std::string_view key) const {
    // A missing key gives null without a word; only a value of the wrong kind is logged.
    PropertyValue* value = objectForKey(key);
    T* result = dynamic_cast<T*>(value);
    if (value && !result)
        log(6, "QZ", "%.*s: object cannot be converted to target type!", static_cast<int>(key.size()),
            key.data());
    return result;
}

// Numbers and booleans are `PropertyText` too, so the integer 5 answers "5" and a true boolean
// "1".
std::string Dictionary::stringForKey(std::string_view key, const std::string& fallback) const {
    const auto* value = valueForKey<PropertyText>(key);
    return value ? value->text() : fallback;
}

// The fallback doesn't cover a text without a number: "abc" gives 0, whatever the fallback.
int Dictionary::intForKey(std::string_view key, int fallback) const {
    const auto* value = valueForKey<PropertyText>(key);
    return value ? value->integer() : fallback;
}

float Dictionary::floatForKey(std::string_view key, float fallback) const {
    const auto* value = valueForKey<PropertyText>(key);
    return value ? value->real() : fallback;
}

bool Dictionary::boolForKey(std::string_view key, bool fallback) const {
    const auto* value = valueForKey<PropertyText>(key);
    return value ? value->boolean() : fallback;
}

Dictionary* Dictionary::dictionaryForKey(std::string_view key, Dictionary* fallback) const {
    auto* value = valueForKey<Dictionary>(key);
    return value ? value : fallback;
}

PropertyArray* Dictionary::arrayForKey(std::string_view key, PropertyArray* fallback) const {
    auto* value = valueForKey<PropertyArray>(key);
    return value ? value : fallback;
}

// Tries the hexadecimal form first, then decimal numbers with or without a brace; anything else
// gives the fallback. "#ff8000" is read as 255, 128, 0 and gives 255 + 128 * 256 = 33023.
int Dictionary::colorForKey(std::string_view key, int fallback) const {
    const auto* value = valueForKey<PropertyText>(key);
    if (!value) return fallback;
    const char* text = value->getCString();
    unsigned color[3];
    // The blank before each comma in the pattern lets blanks stand there in the text, as in "255 ,
    // 128 , 0".
    if (std::sscanf(text, "#%2x%2x%2x", &color[0], &color[1], &color[2]) != 3 &&
        std::sscanf(text + (*text == '{'), "%u ,%u ,%u", &color[0], &color[1], &color[2]) != 3)
        return fallback;
    int result = 0;
    // Larger parts are cut to 255, as they would otherwise spill into the next colour's byte:
    // "300,0,0" gives 255.
    for (int i = 0; i < 3; ++i) result |= static_cast<int>(std::min(color[i], 255u)) << 8 * i;
    return result;
}

}  // namespace stage
