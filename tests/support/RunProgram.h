#pragma once

#include <cstdio>
#include <string>

#include "Paths.h"

// A path for the shell, whatever is in it.
inline std::string quoted(std::string path) {
    for (size_t at = 0; (at = path.find('\'', at)) != path.npos; at += 4) path.replace(at, 1, "'\\''");
    return "'" + path + "'";
}

// Runs a program and answers what it printed, and its exit status at the end.
inline std::string runProgram(const std::string& command) {
    // Without this the leak check may crash over libraries that the graphics driver loads, or finds its own leaks.
    const std::string options =
        "ASAN_OPTIONS=intercept_tls_get_addr=0 LSAN_OPTIONS=" +
        quoted("print_suppressions=0:suppressions=\"" + paths::tests + "/support/leaks.txt\"") + " ";
    std::FILE* pipe = popen((options + command + " 2>&1").c_str(), "r");
    std::string printed;
    for (int c; (c = std::fgetc(pipe)) != EOF;) printed += static_cast<char>(c);
    return printed + "exit " + std::to_string(WEXITSTATUS(pclose(pipe)));
}
