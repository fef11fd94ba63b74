#pragma once

#include <functional>
#include <string>

namespace stage {

// Outcomes of what a desktop can't offer: advertising banners, popups, rewards, a photo album that refuses.
// Scripted input and tests set them, services ask for them. Nothing is set at the start. Engine thread only.
class Switches {
public:
    using Handler = std::function<void(const std::string& value)>;

    // "location sessionStart ready": the last word is the value, all before it the name.
    static void set(const std::string& line);
    static void set(const std::string& name, const std::string& value);
    static std::string get(const std::string& name);  // "" when not set
    // For services that act when a switch is set. One handler per name; it stays when values are cleared.
    static void whenSet(const std::string& name, Handler handler);
    static void clear();
};

}  // namespace stage
