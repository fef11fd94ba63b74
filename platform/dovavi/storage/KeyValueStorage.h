#pragma once

#include <map>
#include <string>

namespace WUX {

// Small texts that are saved at once. All keys carry a prefix that is set at the first use: the name of the
// app, a version and the user. Engine thread only.
class KeyValueStorage {
public:
    static std::string getApplicationName();

    std::string get(const std::string& key) const;  // "" when absent
    bool put(const std::string& key, const std::string& value);
    bool remove(const std::string& key);
    std::map<std::string, std::string> startingWith(const std::string& keyBeginning) const;

    static void forget();  // the next use reads the file again, and sets the prefix

private:
    static const std::string& prefix();
    static std::string s_prefix;
};

}  // namespace WUX
