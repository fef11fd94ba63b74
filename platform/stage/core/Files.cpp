/*
 * Finds, reads and replaces whole files and passes on word of changes. A write goes to a temporary
 * file first, which takes the target's place by a rename; then `fileChanged` calls the registered
 * listeners on the writing thread. The listener list is the shared state here, guarded by
 * `filesMutex`.
 */
#include "Files.h"

#include <dlfcn.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <vector>

#include "Journal.h"

namespace stage {

namespace fs = std::filesystem;

namespace {
std::mutex filesMutex;
std::vector<std::function<void(const std::string&)>> listeners;

// The rename may reach the disk before the content does, unless the content is flushed first.
bool writeAndFlush(const std::string& path, std::string_view bytes) {
    std::FILE* file = std::fopen(path.c_str(), "wbe");
    if (!file) return false;
    // `fwrite` counts items, so all bytes go as one item. For an empty text it would answer 0,
    // which must not pass for a failure.
    const bool written = (bytes.empty() || std::fwrite(bytes.data(), bytes.size(), 1, file) == 1) &&
                         std::fflush(file) == 0 && fsync(fileno(file)) == 0;
    // Closing stands first in the condition, so that it also happens after a failed write.
    return std::fclose(file) == 0 && written;
}
}  // namespace

std::string installedFile(const std::string& name) {
    Dl_info library{};
    dladdr(reinterpret_cast<void*>(&installedFile), &library);
    const auto lib = std::filesystem::absolute(library.dli_fname).parent_path();
    std::error_code hidden;
    // Climbs from the library's folder; the nearest match wins.
    for (auto folder = lib; folder != folder.root_path(); folder = folder.parent_path())
        if (const auto path = folder / "share/mirovel" / name; fs::exists(path, hidden)) return path;
    return lib / "../share/mirovel" / name;
}

std::optional<std::string> readFile(const std::string& path) {
    std::error_code error;
    if (!fs::is_regular_file(path, error)) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    std::string content(fs::file_size(path, error), '\0');
    if (error || !file.read(content.data(), static_cast<std::streamsize>(content.size())))
        return std::nullopt;
    return content;
}

bool writeFile(const std::string& path, std::string_view bytes) {
    const fs::path target(path);
    // Beside the target, so that the rename stays within one file system: a/b.plist is first
    // written as a/.b.new.plist.
    const std::string temporary =
        target.parent_path() / ("." + target.stem().string() + ".new" + target.extension().string());
    if (writeAndFlush(temporary, bytes) && rename(temporary.c_str(), path.c_str()) == 0) {
        fileChanged(path);
        return true;
    }
    log(6, "QZ", "Can't write %s: %s", path.c_str(), std::strerror(errno));
    unlink(temporary.c_str());
    return false;
}

void onFileChanged(std::function<void(const std::string&)> listener) {
    std::lock_guard lock(filesMutex);
    listeners.push_back(std::move(listener));
}

void fileChanged(const std::string& path) {
    std::vector<std::function<void(const std::string&)>> called;
    {
        std::lock_guard lock(filesMutex);
        // The listeners run from a copy, without the lock, so that one of them may register
        // another or write a file without blocking itself.
        called = listeners;
    }
    for (const auto& listener : called) listener(path);
}

}  // namespace stage
