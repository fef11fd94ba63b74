#pragma once

#include <string>
#include <unordered_set>
#include <vector>

// The files that a part of a book needs, in order of first use, each once.
class FileList {
public:
    bool add(const std::string& name) {  // false when it is there already, or no name
        if (name.empty() || !m_known.insert(name).second) return false;
        m_names.push_back(name);
        return true;
    }
    void addAgain(const std::string& name) {  // also when it is there already
        if (!add(name) && !name.empty()) m_names.push_back(name);
    }
    const std::vector<std::string>& names() const { return m_names; }

private:
    std::vector<std::string> m_names;
    std::unordered_set<std::string> m_known;
};
