/*
 * Remembers places in one program-wide table, keyed by the whole text of a script.
 */
#include "ScriptPlaces.h"

#include <unordered_map>

namespace WUX {

namespace {
std::unordered_map<std::string, ScriptPlace> placesOfScripts;
}

void ScriptPlace::note(const std::string& script, ScriptPlace place) {
    placesOfScripts.insert_or_assign(script, std::move(place));
}

const ScriptPlace* ScriptPlace::of(const std::string& script) {
    const auto found = placesOfScripts.find(script);
    // Points into the table: noting the same text again changes what it shows.
    return found == placesOfScripts.end() ? nullptr : &found->second;
}

}  // namespace WUX
