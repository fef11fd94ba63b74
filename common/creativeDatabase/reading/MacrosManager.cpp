/*
 * Keeps macro definitions by name and a stack of running invocations, and fills in the values that
 * stand for a macro's parameters. An invocation element is first read in full and compared with
 * its definition. Only then does it go on the stack, and the caller reads the returned body until
 * it calls `end`. Lookups see just the last invocation, so a nested macro gets an outer value only
 * when its invocation passes it on.
 */
#include "MacrosManager.h"

#include <tinyxml.h>

#include <algorithm>
#include <cctype>

std::string MacrosManager::createMacroFromXml(const TiXmlElement& element) {
    Definition macro;
    if (const std::string fault = macro.read(element); !fault.empty())
        return "Macro " + macro.name + " creation has failed: " + fault;
    // Copied before the move below, because both the key and the error text need it. For a
    // duplicate, the first definition stays.
    const std::string name = macro.name;
    return m_macros.emplace(name, std::move(macro)).second
               ? ""
               : "Error: The macro " + name + " is defined more than once.";
}

void MacrosManager::resolveWhole(std::string& text) const {
    // Replaces the text only if all of it is a known parameter: "$size" becomes "3", while
    // "a$size" stays as it is.
    if (const std::string* value = resolveParameter(text)) text = *value;
}

std::string MacrosManager::read(const TiXmlElement& element, Invocation& invocation) const {
    const char* text = element.Attribute("macro_name");
    if (!text) return "The macro invocation element has no name.";
    resolveWhole(invocation.macro = text);
    for (const TiXmlNode* node = element.FirstChild(); node; node = node->NextSibling()) {
        const TiXmlElement* child = node->ToElement();
        // Even an XML comment between the parameters ends up here, since it is a node but no
        // element.
        if (!child) return "The invocation element has a child of an illegal type.";
        const char *name = child->Attribute("name"), *value = child->Attribute("value");
        if (child->ValueStr() == "qzMacroSilent") {
            if (!value) return "Found silent macro without value";
            invocation.silent = std::string_view(value).starts_with("YES");
            if (!invocation.silent && !std::string_view(value).starts_with("NO"))
                return "Found silent macro with invalud value";
            continue;
        }
        if (child->ValueStr() != "qzMacroParam")
            return "Found " + child->ValueStr() + " inside macro invocation element. Expected a paremeter.";
        if (!name) return "Found a parameter without a name.";
        if (!isParameterName(name)) return "All parameter names must start with the dollar sign.";
        if (!value) return "Found a parameter without a value.";
        const auto [entry, isNew] = invocation.values.emplace(name, value);
        if (!isNew) return "The parameter " + entry->first + " was defined more than once.";
        // The new invocation isn't on the stack yet, so a value such as "$size" is looked up in
        // the enclosing macro.
        resolveWhole(entry->second);
    }
    return "";
}

const TiXmlElement* MacrosManager::begin(const TiXmlElement& element, std::string& error) {
    Invocation invocation;
    const std::string fault = read(element, invocation);
    const auto macro = m_macros.find(invocation.macro);
    if (!fault.empty()) {
        error = "Invocation of macro " + invocation.macro + " has failed: " + fault;
    } else if (macro == m_macros.end()) {
        if (!invocation.silent) error = "Cannot find macro " + invocation.macro;
    } else if (const auto& parameters = macro->second.parameters;
               parameters.size() != invocation.values.size() ||
               !std::all_of(parameters.begin(), parameters.end(),
                            [&](const auto& name) { return invocation.values.contains(name); })) {
        error = "Parameters mismatch in the invocation of macro " + invocation.macro;
    } else {
        // This is the only path that pushes, so `end` may be called only after a body was
        // answered.
        m_invocations.push_back(std::move(invocation));
        return macro->second.body;
    }
    return nullptr;
}

const std::string* MacrosManager::resolveParameter(const std::string& name) const {
    if (m_invocations.empty()) return nullptr;
    const auto& values = m_invocations.back().values;
    const auto found = values.find(name);
    return found == values.end() ? nullptr : &found->second;
}

bool MacrosManager::resolveParametersInside(std::string& text) const {
    // A value may name parameters again, even itself.
    constexpr int mostReplacements = 1000;
    // With $a standing for "$a$a" the text would grow with each round, so its length is limited as
    // well as the count. A text of 1048576 bytes or more is refused before any search.
    constexpr size_t longestText = 1 << 20;
    size_t start = 0;
    for (int i = 0; i < mostReplacements && text.size() < longestText; ++i) {
        start = text.find('$', start);
        if (start == text.npos) return true;
        size_t end = start + 1;
        while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_'))
            ++end;
        const std::string* value = resolveParameter(text.substr(start, end - start));
        if (!value) return false;
        // `start` stays where it is, so the inserted value is searched next. When a later name is
        // unknown, the text keeps the replacements made so far.
        text.replace(start, end - start, *value);
    }
    return false;
}
