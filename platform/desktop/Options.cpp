/*
 * One table serves both the reading and the manual: a row holds an option's name, the word for its
 * value, its help and a function that stores the value and answers whether it will do.
 * Options::read finds the row for each argument that begins with two dashes, calls its function
 * and stops at the first mistake. Options::manual lists the same rows, so a new option needs a row
 * and a field but no change to either method.
 */
#include "Options.h"

#include <cstdio>
#include <string_view>

#include "InputScript.h"
#include "Numbers.h"

namespace {

// Takes zero but nothing negative. The number is read into a local first, so a refused value
// leaves the optional as it was.
template <class T>
bool readInto(std::optional<T>& target, const std::string& value) {
    T number = 0;
    if (!stage::readNumber(value, number) || number < 0) return false;
    target = number;
    return true;
}

// Splits at the first x: "800x600" gives 800 and 600. Zero is refused because a width of 0 means
// that no size was asked for. The width may already be stored when the height fails, but read then
// ends with a message.
bool readSize(Options& options, const std::string& value) {
    const size_t x = value.find('x');
    return x != std::string::npos && stage::readNumber(value.substr(0, x), options.width) &&
           stage::readNumber(value.substr(x + 1), options.height) && options.width > 0 && options.height > 0;
}

// The field is a template argument, not a parameter, so that each use is a plain function that
// fits Row::read.
template <std::string Options::*member>
bool readText(Options& options, const std::string& value) {
    options.*member = value;
    return !value.empty();
}

// An empty `value` marks an option that takes none. `help` has to view a whole string literal,
// because manual hands its data() to printf, which reads up to the closing zero.
struct Row {
    std::string_view name, value, help;
    bool (*read)(Options&, const std::string& value);
};

// The lambdas capture nothing and so convert to function pointers. Those for switches return the
// result of their assignment, which is true, so they can't fail.
constexpr Row rows[] = {
    {"--page", "NAME", "begin with this page", readText<&Options::page>},
    {"--packages", "DIR", "folder of content packages", readText<&Options::packages>},
    {"--documents", "DIR", "where the book keeps pictures, drawings and recordings",
     readText<&Options::documents>},
    {"--state", "DIR", "where settings, saved variables and outgoing mail are kept",
     readText<&Options::state>},
    {"--java", "DIR", "classes of the app's Java side: the folder java of the build",
     readText<&Options::java>},
    {"--size", "WxH", "size of the window in pixels; 768x1024, for landscape books 1024x768, or what fits",
     readSize},
    {"--headless", "", "no window, no sound device, and a clock that moves only with the frames",
     [](Options& options, const std::string&) { return options.headless = true; }},
    {"--seed", "N", "random numbers that repeat",
     [](Options& options, const std::string& value) { return readInto(options.seed, value); }},
    {"--clock", "TIME", "start the clock at this time, in seconds since 1970 (date +%s)",
     [](Options& options, const std::string& value) { return readInto(options.clock, value); }},
    {"--input", "FILE", "play input from a file, see below", readText<&Options::input>},
    {"--journal", "FILE", "write down what happens, see below", readText<&Options::journal>},
    {"--turns", "FILE", "save a picture of all ways to turn a page, then end", readText<&Options::turns>},
    {"--until", "SECONDS", "end after this time",
     [](Options& options, const std::string& value) { return readInto(options.until, value); }},
    {"--help", "", "this text", [](Options& options, const std::string&) { return options.help = true; }},
};

// Compares the whole argument, so "--size=800x600" is unknown: a value has to be an argument of
// its own.
const Row* find(std::string_view name) {
    for (const Row& row : rows)
        if (row.name == name) return &row;
    return nullptr;
}

}  // namespace

std::string Options::read(int argumentCount, char** arguments) {
    for (int i = 1; i < argumentCount; ++i) {
        const std::string argument = arguments[i];
        // Anything without two dashes in front counts as the content folder, before, between or
        // after the options.
        if (!argument.starts_with("--")) {
            if (!content.empty()) return "more than one content folder: " + argument;
            content = argument;
            continue;
        }
        const Row* row = find(argument);
        if (!row) return "unknown option: " + argument;
        const bool takesValue = !row->value.empty();
        // Steps on to the value, whatever it looks like: in "--page --help" the page is called
        // "--help" and no help is asked for.
        if (takesValue && ++i == argumentCount) return argument + " needs " + std::string(row->value);
        const std::string value = takesValue ? arguments[i] : "";
        if (!row->read(*this, value))
            return argument + " needs " + std::string(row->value) + ", not: " + value;
    }
    // Asking for help is the one case that needs no folder.
    return content.empty() && !help ? "no content folder" : "";
}

std::string Options::manual() {
    std::string text = "mirovel CONTENT-FOLDER [OPTION…]    opens a book\n\n";
    for (const Row& row : rows) {
        // snprintf cuts a row that doesn't fit, and its line end would go with it, so name, value
        // and help together have to stay below this length.
        char line[200];
        std::snprintf(line, sizeof line, "  %-20s %s\n",
                      (std::string(row.name) + " " + std::string(row.value)).c_str(), row.help.data());
        text += line;
    }
    // The commands of the input file are described by InputScript itself and set between the two
    // fixed texts.
    return text + R"(
Keys in the window: Escape goes back; the left mouse button is a finger, the right one a second finger,
mirrored about the middle of the window; Ctrl with the wheel pinches, Shift with the wheel turns; the arrows
tilt the device, F6 shakes it; F5 goes to the background and returns. A minimised window is in the background.

The input file has one command per line, after its time in seconds since the start. A command takes effect in
the frame that begins at that time; frames are 1/60 s long. Points are pixels of the window, counted from its
upper left corner as in the pictures that "shot" saves. Lower-case words stand for numbers.

)" + stage::InputScript::manual() +
           R"(
What "set" knows: "reward success" or "fail", "album off", "mail off", "app ID installed", "rateUs on",
"shelf on", "location NAME ready", "sound" or "fails" (a popup), "experimentGroup NAME", "tap ID" (a reminder),
"server FOLDER"; with --java also "banner HEIGHT", "bannerAtTop on" and "sound muted".

The journal has one line per event: frame, seconds since the start, area, event, then its values.

  30 0.500 input down finger=1 x=200 y=300
)";
}
