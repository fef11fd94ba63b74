#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Values.h"

namespace stage {

class FrameLoop;
class Node;

// Input from a text, played at exact engine times: one command per line, such as "0.5 down 1 200 300".
// `manual` lists the commands.
class InputScript {
public:
    // Answers the first mistake and its line, "" for none.
    std::string read(const std::string& text);
    // Runs the commands whose time has come.
    void play(FrameLoop& loop, double seconds);

    static std::string manual();

    // What has this object id or node name, or null; and where a finger touches it, in the world.
    static Node* find(const std::string& name);
    static Point middleOf(const Node& node);

    using Steps = std::multimap<double, std::function<void()>>;  // by time

private:
    struct Command {
        double time = 0;
        const struct InputCommand* kind = nullptr;
        std::vector<float> numbers;
        std::string text;
    };
    std::vector<Command> m_commands;  // by time
    size_t m_next = 0;
    Steps m_steps;  // what is left of commands that take a while
};

}  // namespace stage
