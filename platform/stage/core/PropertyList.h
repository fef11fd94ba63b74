#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "Counted.h"

namespace stage {

// Property lists: settings of games, particle effects, sprite sheets, translations. XML or binary.
//
// A list is read as a tree of counted values that never change afterwards; parents keep their children.
// Engine thread only.
class PropertyValue : public virtual Counted {
public:
    enum class Type { text, integer, real, boolean, array, dictionary };

    // The root value; null, with a log line, when the content is damaged or nested deeper than 64 levels.
    static Ptr<PropertyValue> parse(std::string_view content);

    virtual Type type() const = 0;
};

// A text, number or boolean. Each reads as the others: "12 apples" as 12, 2.9 as the integer 2, 1 as "1".
class PropertyText : public PropertyValue {
public:
    PropertyText(Type type, std::string text) : m_type(type), m_text(std::move(text)) {}

    Type type() const override { return m_type; }
    const std::string& text() const { return m_text; }
    const char* getCString() const { return m_text.c_str(); }
    int integer() const;
    float real() const;
    bool boolean() const;  // a number other than 0, "yes" or "true"

private:
    Type m_type;
    std::string m_text;
};

class PropertyArray : public PropertyValue {
public:
    explicit PropertyArray(std::vector<Ptr<PropertyValue>> values) : m_values(std::move(values)) {}

    Type type() const override { return Type::array; }
    size_t count() const { return m_values.size(); }
    PropertyValue* objectAtIndex(size_t index) const {
        return index < count() ? m_values[index].get() : nullptr;
    }
    auto begin() const { return m_values.begin(); }
    auto end() const { return m_values.end(); }

private:
    std::vector<Ptr<PropertyValue>> m_values;
};

// What is missing, or of another kind than asked for, reads as the fallback.
class Dictionary : public PropertyValue {
public:
    using Entry = std::pair<std::string, Ptr<PropertyValue>>;

    // Pooled, or null when it can't be read or is no dictionary. The first form takes a path or resource
    // name, the second the list itself.
    static Dictionary* createWithContentsOfFile(const std::string& path);
    static Dictionary* createWithContentsOfFile(const char* content, size_t length);
    static Dictionary* createWithDictionary(const Dictionary* other);  // a copy; null for null
    explicit Dictionary(std::vector<Entry> entries);
    Dictionary(const Dictionary&) = delete;

    Type type() const override { return Type::dictionary; }
    size_t count() const { return m_entries.size(); }
    // All entries, in the file's order.
    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }

    bool doesKeyExist(std::string_view key) const { return objectForKey(key); }
    PropertyValue* objectForKey(std::string_view key) const;
    std::string stringForKey(std::string_view key, const std::string& fallback = {}) const;
    int intForKey(std::string_view key, int fallback = 0) const;
    float floatForKey(std::string_view key, float fallback = 0) const;
    bool boolForKey(std::string_view key, bool fallback = false) const;
    Dictionary* dictionaryForKey(std::string_view key, Dictionary* fallback = nullptr) const;
    PropertyArray* arrayForKey(std::string_view key, PropertyArray* fallback = nullptr) const;
    // "r,g,b", "{r,g,b}" or "#rrggbb" as one number with red in the lowest byte.
    int colorForKey(std::string_view key, int fallback = 0) const;

private:
    template <class T>
    T* valueForKey(std::string_view key) const;

    std::vector<Entry> m_entries;
    std::unordered_map<std::string_view, PropertyValue*> m_byKey;  // views of the entries' keys
};

}  // namespace stage
