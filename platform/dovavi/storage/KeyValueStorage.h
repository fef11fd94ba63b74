#pragma once

#include <map>
#include <string>

namespace WUX {

// Small texts that are saved with the frame, together with the user data: what has changed a variable and what it
// changed are kept both, or neither. All keys carry a prefix that is set at the first use: the name of the app, a
// version and the user. Engine thread only.
class KeyValueStorage {
public:
    static std::string getApplicationName();

    std::string get(const std::string& key) const;  // "" when absent
    void put(const std::string& key, const std::string& value);
    void remove(const std::string& key);
    std::map<std::string, std::string> startingWith(const std::string& keyBeginning) const;

    static void forget() { s_prefix.clear(); }  // the next use sets it

private:
    static const std::string& prefix();
    static std::string s_prefix;
};

}  // namespace WUX
