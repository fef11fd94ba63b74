#pragma once

#include <cstdint>
#include <optional>
#include <string>

// What the command line asks for.
struct Options {
    std::string content;  // the book's folder
    std::string packages, documents, state, java;
    std::string page, input, journal, turns;
    int width = 0, height = 0;  // 0 = as the book wants
    bool headless = false, help = false;
    std::optional<int> seed;
    std::optional<double> clock, until;

    // Answers what is wrong, "" for nothing.
    std::string read(int argumentCount, char** arguments);
    static std::string manual();
};
