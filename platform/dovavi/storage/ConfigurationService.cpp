/*
 * Reads flat JSON files into one map for each source and answers lookups from the strongest source
 * that has the key. The three loading methods only choose the paths; load() reads them, swaps the
 * source's map and then tells the delegates. The mutex guards the maps but not the list of
 * delegates.
 */
#include "ConfigurationService.h"

#include <algorithm>
#define BOOST_BIND_GLOBAL_PLACEHOLDERS  // property_tree uses them; without this it prints a note
#include <boost/property_tree/json_parser.hpp>
#include <filesystem>
#include <sstream>

#include "CMService.h"
#include "Files.h"
#include "Numbers.h"
#include "qzLog.h"

namespace WUX {

namespace {
using Delegate = IRemoteConfigurationFilesDelegate;
using Report = void (Delegate::*)(const std::string&);

std::string localFile() { return CMService::getResourcePath() + "/config.json"; }

// Adds the values of a file, and answers which report it earns.
Report read(const std::string& path, std::map<std::string, std::string>& values) {
    const std::optional<std::string> content = stage::readFile(path);
    if (!content) return &Delegate::fileDoesntExist;
    try {
        // The parser calls itself for every level, and a configuration has but one.
        if (std::ranges::count_if(*content, [](char c) { return c == '{' || c == '['; }) > 1000)
            throw std::runtime_error("too many levels");
        // The whole file is parsed before the first value is stored, so a damaged one adds
        // nothing.
        std::istringstream stream(*content);
        boost::property_tree::ptree root;
        read_json(stream, root);
        // The parser keeps plain values as text: {"volume": 5, "mute": true} gives "5" and "true".
        // A key that an earlier file of the same source has set is overwritten.
        for (const auto& [key, value] : root)
            if (value.empty())
                values[key] = value.data();
            else
                qzLog(6, "QZ", "%s: %s is no single value", path.c_str(), key.c_str());
        return &Delegate::fileLoaded;
    } catch (const std::exception& problem) {
        qzLog(6, "QZ", "Can't read %s: %s", path.c_str(), problem.what());
        return &Delegate::fileNotReachable;
    }
}

// Finds the words anywhere and in any case, so "ApiToken" is masked, and so is "keyboard".
bool secret(std::string key) {
    std::ranges::transform(key, key.begin(), [](unsigned char c) { return std::tolower(c); });
    return key.find("key") != key.npos || key.find("token") != key.npos || key.find("password") != key.npos ||
           key.find("secret") != key.npos;
}
}  // namespace

ConfigurationService& ConfigurationService::instance() {
    static ConfigurationService service;
    return service;
}

std::string ConfigurationService::getValue(const std::string& key) const {
    std::lock_guard lock(m_mutex);
    // Strongest first. A key that is present with an empty text ends the search too, so a book can
    // blank a value of the local file.
    for (const Source source : {book, external, local})
        if (const auto found = m_values[source].find(key); found != m_values[source].end())
            return found->second;
    return "";
}

bool ConfigurationService::getBool(const std::string& key, bool fallback) const {
    const std::string value = getValue(key);
    // The fallback serves only an unset or empty value. Other texts, such as "on" or "Yes", are
    // false.
    return value.empty() ? fallback : value == "yes" || value == "true" || value == "1";
}

int ConfigurationService::getInt(const std::string& key, int fallback) const {
    // The fallback is also the output: it is returned as it was if no number is written to it.
    stage::leadingNumber(getValue(key), fallback);
    return fallback;
}

float ConfigurationService::getFloat(const std::string& key, float fallback) const {
    stage::leadingNumber(getValue(key), fallback);
    return fallback;
}

void ConfigurationService::load(Source source, const std::vector<std::string>& paths) {
    // Starts empty and replaces the source's map as a whole, so keys that the new files lack
    // disappear. Reading happens before the lock is taken, and other threads wait only for the
    // move.
    Values values;
    std::vector<std::pair<Report, std::string>> reports;
    for (const std::string& path : paths) reports.emplace_back(read(path, values), path);
    {
        std::lock_guard lock(m_mutex);
        m_values[source] = std::move(values);
    }
    // The lock is released by now, so a delegate may call getValue(). The copy lets it add or
    // remove delegates without disturbing this loop.
    for (Delegate* delegate : std::vector(m_delegates)) {
        for (const auto& [report, path] : reports) (delegate->*report)(path);
        delegate->configurationUpdateDone();
    }
}

void ConfigurationService::loadLocalConfigFile() { load(local, {localFile()}); }

void ConfigurationService::loadExteranlConfigFiles() {
    std::vector<std::string> paths;
    const std::string folder = CMService::getStateDir() + "/configuration";
    std::error_code error;
    // If the folder can't be opened, the loop has no entries, and load() clears the external
    // values.
    for (const auto& entry : std::filesystem::directory_iterator(folder, error))
        if (entry.path().extension() == ".json") paths.push_back(entry.path());
    // Directories list their files in no fixed order. Sorted as text, "20.json" wins over
    // "10.json", but "9.json" wins over both.
    std::ranges::sort(paths);
    load(external, paths);
}

void ConfigurationService::setBookConfigFilePath(const std::string& path) {
    // No path still means a load, which drops the values of the book before.
    load(book, path.empty() ? std::vector<std::string>() : std::vector{path});
}

std::string ConfigurationService::getConfigValuesAsString() const {
    std::lock_guard lock(m_mutex);
    // insert() leaves existing keys alone, so the strongest source has to come first, as in
    // getValue().
    Values all = m_values[book];
    all.insert(m_values[external].begin(), m_values[external].end());
    all.insert(m_values[local].begin(), m_values[local].end());
    std::string result;
    for (const auto& [key, value] : all) result += key + " = " + (secret(key) ? "***" : value) + "\n";
    return result;
}

void ConfigurationService::addDelegate(Delegate* delegate) {
    if (std::ranges::find(m_delegates, delegate) == m_delegates.end()) m_delegates.push_back(delegate);
}

void ConfigurationService::removeDelegate(Delegate* delegate) { std::erase(m_delegates, delegate); }

}  // namespace WUX
