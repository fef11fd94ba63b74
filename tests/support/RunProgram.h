#pragma once

#include <cstdio>
#include <string>

#include "Paths.h"

// Runs a program and answers what it printed, and its exit status at the end.
inline std::string runProgram(const std::string& command) {
    // Without this the leak check may crash over libraries that the graphics driver loads, or finds its own leaks.
    const std::string options =
        "ASAN_OPTIONS=intercept_tls_get_addr=0 LSAN_OPTIONS=print_suppressions=0:suppressions=" +
        paths::tests + "/support/leaks.txt ";
    std::FILE* pipe = popen((options + command + " 2>&1").c_str(), "r");
    std::string printed;
    for (int c; (c = std::fgetc(pipe)) != EOF;) printed += static_cast<char>(c);
    return printed + "exit " + std::to_string(WEXITSTATUS(pclose(pipe)));
}
