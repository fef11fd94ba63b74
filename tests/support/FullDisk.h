#pragma once

#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <map>

#include "Files.h"

// While it lives no file grows beyond this size: a full disk, for this process alone.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes = 20) : m_handler(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &m_usual);
        const rlimit full{bytes, m_usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &m_usual);
        std::signal(SIGXFSZ, m_handler);
    }
    FullDisk(const FullDisk&) = delete;

private:
    rlimit m_usual{};
    void (*m_handler)(int);
};

// The files below a folder, each with a checksum of its bytes.
inline std::map<std::string, size_t> filesBelow(const std::string& folder) {
    std::map<std::string, size_t> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            files[entry.path()] = std::hash<std::string>()(stage::readFile(entry.path()).value_or(""));
    return files;
}
