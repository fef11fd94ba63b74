#pragma once

#include <string>

namespace WUX {

// Where the scripts stand that content holds as texts, so that their errors name file and line. Of equal
// texts the one that was read last counts. Engine thread only.
struct ScriptPlace {
    std::string file;
    int line = 1;

    static void note(const std::string& script, ScriptPlace place);
    static const ScriptPlace* of(const std::string& script);  // null for one that no file holds
};

}  // namespace WUX
