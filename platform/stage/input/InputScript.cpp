/*
 * Plays written input into the running program at set times. A text is first read as a whole into
 * commands, each looked up in the table and checked against the arguments listed there, then
 * sorted by time. The frame loop's time then drives play, which runs the steps left by earlier
 * strokes first, then the commands that are due, noting each in the journal before it runs. Most
 * commands are done within their call, but tap and drag queue steps for later calls. Positions in
 * the text are frame pixels, while named nodes are looked up only when their command runs.
 */
#include "InputScript.h"

#include <algorithm>
#include <cctype>
#include <iterator>
#include <sstream>

#include "Application.h"
#include "Director.h"
#include "Dispatcher.h"
#include "FrameLoop.h"
#include "Journal.h"
#include "Numbers.h"
#include "Scene.h"
#include "Switches.h"
#include "View.h"

namespace stage {

// Lower-case arguments are numbers; capital ones are the rest of the line.
struct InputCommand {
    // Holds references that are good only during the call of run, so whatever is put into steps
    // has to copy what it needs, as stroke does with its points.
    struct Given {
        FrameLoop& loop;
        const std::vector<float>& numbers;
        const std::string& text;
        InputScript::Steps& steps;
    };
    std::string_view name, arguments, help;
    void (*run)(const Given& given);
};

namespace {
using Given = InputCommand::Given;

Dispatcher& dispatcher() { return Director::get().dispatcher(); }

// The numbers come in the table's order: finger, x, y. The place is turned from frame pixels into
// a view point, which is what the dispatcher gets.
template <void (Dispatcher::*change)(int, Point)>
void finger(const Given& given) {
    const Point pixel{given.numbers[1], given.numbers[2]};
    (dispatcher().*change)(static_cast<int>(given.numbers[0]), Director::get().view().fromFrame(pixel));
}

// Here the place comes first and the scale or angle third. The call only queues the gesture in
// Gestures, to be worked off with the frame.
template <void (Gestures::*make)(Point, float)>
void gesture(const Given& given) {
    const Point pixel{given.numbers[0], given.numbers[1]};
    (dispatcher().gestures().*make)(Director::get().view().fromFrame(pixel), given.numbers[2]);
}

// Splits at any run of white space, so an empty text gives no words, and extra blanks between
// arguments don't count.
std::vector<std::string> words(std::string_view text) {
    std::istringstream stream{std::string(text)};
    return {std::istream_iterator<std::string>(stream), {}};
}

// The topmost one.
Node* named(Node& parent, const std::string& name) {
    // An invisible node hides its whole subtree from the search. Otherwise later children come
    // before earlier ones and children before their parent, so if a node and its child share a
    // name, the child is found.
    if (!parent.visible()) return nullptr;
    for (size_t i = parent.children().size(); i-- > 0;)
        if (Node* found = named(*parent.children()[i], name)) return found;
    return parent.name() == name ? &parent : nullptr;
}

// The first finger comes down on the first one that is named, and lifts on the last one.
template <int frames>
void stroke(const Given& given) {
    // All names are resolved before the finger touches, so an unknown one ends the command without
    // leaving a finger down. There is at least one end, because fits has compared the number of
    // words with the table.
    std::vector<Point> ends;
    for (const std::string& name : words(given.text)) {
        const Node* node = InputScript::find(name);
        if (!node) return log(6, "input", "nothing on the page is called %s", name.c_str());
        ends.push_back(Director::get().view().toView(InputScript::middleOf(*node)));
    }
    dispatcher().fingerDown(1, ends.front());
    // A drag of 30 frames moves by i / 29 of the way, so step 29 reaches the last node and step 30
    // lifts there. A tap has a single end: its steps 1 and 2 do nothing, and step 3 lifts.
    for (int i = 1; i <= frames; ++i)
        given.steps.emplace(given.loop.seconds() + i * Director::get().frameInterval(), [=] {
            const Point point = ends.front() + (ends.back() - ends.front()) * float(i) / (frames - 1);
            if (i == frames)
                dispatcher().fingerUp(1, ends.back());
            else if (ends.size() > 1)
                dispatcher().fingerMoved(1, point);
        });
}

// The arguments column is more than help: fits checks the input against it, and play labels
// numbers in the journal with its words. Their order must match the indices that the run functions
// use.
constexpr InputCommand commands[] = {
    {"down", "finger x y", "a finger touches the screen", finger<&Dispatcher::fingerDown>},
    {"move", "finger x y", "it moves", finger<&Dispatcher::fingerMoved>},
    {"up", "finger x y", "it lifts", finger<&Dispatcher::fingerUp>},
    {"tap", "ID", "a finger taps the object with this id, or a scene file's node of this name", stroke<3>},
    {"drag", "ID ID", "it goes from one to the other in half a second", stroke<30>},
    {"cancel", "", "the system takes all fingers away", [](const Given&) { dispatcher().cancelAll(); }},
    {"key", "NAME", "a key is pressed; \"back\" is the one that books know",
     [](const Given& given) { dispatcher().key(given.text); }},
    {"text", "TEXT", "text is typed", [](const Given& given) { dispatcher().text(given.text); }},
    {"tilt", "x y z", "the device is tilted; in g, 0 -1 0 is upright",
     [](const Given& given) {
         dispatcher().accelerometer().tilt({given.numbers[0], given.numbers[1], given.numbers[2]});
     }},
    {"pinch", "x y scale", "two fingers pinch about a point", gesture<&Gestures::makePinch>},
    {"rotate", "x y radians", "two fingers turn about a point, clockwise", gesture<&Gestures::makeRotation>},
    {"background", "", "another program comes to the front; the book stands still",
     [](const Given& given) { given.loop.enterBackground(); }},
    {"foreground", "", "the book comes back", [](const Given& given) { given.loop.leaveBackground(); }},
    {"graphicslost", "", "the graphics memory is lost", [](const Given&) { Director::get().graphicsLost(); }},
    {"shot", "FILE", "saves this frame's picture (.png or .jpg)",
     [](const Given& given) { given.loop.savePicture(given.text); }},
    {"var", "NAME", "writes the variable to the journal",
     [](const Given& given) {
         if (const Application* player = Application::get())
             Journal::add("variable", given.text, {{"value", player->variable(given.text)}});
     }},
    {"set", "NAME VALUE", "sets the outcome of a service",
     [](const Given& given) { Switches::set(given.text); }},
    {"quit", "", "ends the program", [](const Given&) { Application::quit(); }},
};

// Names must match in count, so drag with its "ID ID" needs exactly two words. Other capital
// arguments only need some text. All else must be numbers, as many as listed, so a command without
// arguments refuses anything after it.
bool fits(const std::string& given, std::string_view arguments, std::vector<float>& numbers) {
    if (arguments.starts_with("ID")) return words(given).size() == words(arguments).size();
    if (!arguments.empty() && std::isupper(arguments[0])) return !given.empty();
    for (const std::string& word : words(given))
        if (!readNumber(word, numbers.emplace_back())) return false;
    return numbers.size() == words(arguments).size();
}

}  // namespace

std::string InputScript::read(const std::string& text) {
    m_commands.clear();
    m_next = 0;
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        const auto mistake = [&](const std::string& what) {
            return "line " + std::to_string(number) + ", \"" + line + "\": " + what;
        };
        std::istringstream rest(line);
        std::string time, name;
        // Blank lines are skipped but still counted, so a mistake is reported with its true line
        // number.
        if (!(rest >> time)) continue;
        Command command;
        if (!readNumber(time, command.time) || command.time < 0) return mistake("begins without a time");
        rest >> name;
        command.kind = std::find_if(std::begin(commands), std::end(commands),
                                    [&](const InputCommand& each) { return each.name == name; });
        // A line with nothing but a time leaves the name empty and ends here too.
        if (command.kind == std::end(commands)) return mistake("unknown command");
        // Skips the blanks after the name and takes the rest as it stands, inner and trailing
        // spaces included.
        std::getline(rest >> std::ws, command.text);
        if (!fits(command.text, command.kind->arguments, command.numbers)) {
            const std::string_view wanted = command.kind->arguments;
            return mistake(name + " needs " + (wanted.empty() ? "nothing more" : std::string(wanted)));
        }
        m_commands.push_back(std::move(command));
    }
    // Stable, so commands with the same time run in the order they were written, such as a down
    // and an up both at 0.5.
    std::stable_sort(m_commands.begin(), m_commands.end(),
                     [](const Command& a, const Command& b) { return a.time < b.time; });
    return "";
}

void InputScript::play(FrameLoop& loop, double seconds) {
    // The small tolerance lets a step run in its own frame when summed intervals come out a hair
    // above the given time. Each step is taken out of the map before it runs.
    while (!m_steps.empty() && m_steps.begin()->first <= seconds + 1e-6)
        m_steps.extract(m_steps.begin()).mapped()();
    while (m_next < m_commands.size() && m_commands[m_next].time <= seconds + 1e-6) {
        const Command& command = m_commands[m_next++];
        const auto names = words(command.kind->arguments);
        Journal::Values values;
        // For "0.5 down 1 200 300" this notes finger 1, x 200 and y 300. fits has made sure that
        // there is a name for each number.
        for (size_t i = 0; i < command.numbers.size(); ++i) values.emplace_back(names[i], command.numbers[i]);
        if (values.empty() && !names.empty()) values.emplace_back("text", command.text);
        Journal::add("input", std::string(command.kind->name), std::move(values));
        // Steps queued here wait for the next call of play, since the loop over steps is already
        // behind.
        command.kind->run({loop, command.numbers, command.text, m_steps});
    }
}

// An object id goes before a node name. If the object exists but isn't shown, the answer is null,
// and no node of that name is tried instead.
Node* InputScript::find(const std::string& name) {
    Node* object = Application::get() ? Application::get()->objectNode(name) : nullptr;
    if (object) return object->shown() ? object : nullptr;
    Scene* scene = Director::get().runningScene();
    return scene ? named(*scene, name) : nullptr;
}

Point InputScript::middleOf(const Node& node) {
    return node.toWorld({node.contentSize().width / 2, node.contentSize().height / 2});
}

std::string InputScript::manual() {
    std::string result;
    for (const InputCommand& command : commands) {
        std::string usage = "  " + std::string(command.name) + " " + std::string(command.arguments);
        // Pads the usage to a column of 26, but would also cut a longer one. The longest now, "
        // rotate x y radians", has 20 characters.
        usage.resize(26, ' ');
        result += usage + std::string(command.help) + "\n";
    }
    return result;
}

}  // namespace stage
