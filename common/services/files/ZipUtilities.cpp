/*
 * Looks up, reads and unpacks files in zip archives through minizip. Each public function opens
 * the archive anew and lets Archive close it on every way out. Single files go through readCurrent
 * into memory and from there to the disk; unpacking everything walks the entries in order and
 * hands each to unzipCurrent, which checks its name before writing.
 */
#include "ZipUtilities.h"

#include <minizip/unzip.h>

#include <filesystem>
#include <memory>

#include "Files.h"
#include "qzLog.h"

namespace fs = std::filesystem;

namespace {
constexpr size_t mostBytes = 512 << 20;  // of one file; more is no content

// Isn't called for a null pointer, so an archive that couldn't be opened needs no special care.
struct Close {
    void operator()(void* archive) const { unzClose(archive); }
};
using Archive = std::unique_ptr<void, Close>;

Archive open(const std::string& path) { return Archive(path.empty() ? nullptr : unzOpen64(path.c_str())); }

// It grows with what is there, not with what the archive claims.
std::optional<std::string> readCurrent(void* archive) {
    if (unzOpenCurrentFile(archive) != UNZ_OK) return {};
    std::string bytes;
    char part[1 << 16];
    int length;
    // Ends at the end of the data, at an error or at the limit. In the last two cases `length`
    // isn't 0, so a file that is cut short is never taken for a whole one.
    while ((length = unzReadCurrentFile(archive, part, sizeof part)) > 0 && bytes.size() < mostBytes)
        bytes.append(part, static_cast<size_t>(length));
    // Closing stands first in the condition, so that it happens even after a failed read.
    const bool isWhole = unzCloseCurrentFile(archive) == UNZ_OK && length == 0;  // also by its checksum
    return isWhole ? std::optional(std::move(bytes)) : std::nullopt;
}

// "" when it is too long, or leads out of a folder.
std::string nameOfCurrent(void* archive) {
    char name[256];
    unz_file_info64 info;
    // A name of 256 characters or more doesn't fit with its closing zero and would be cut; 255 is
    // the longest accepted.
    if (unzGetCurrentFileInfo64(archive, &info, name, sizeof name, nullptr, 0, nullptr, 0) != UNZ_OK ||
        info.size_filename >= sizeof name)
        return "";
    const fs::path path = name;
    // Compares whole parts of the path: "a/../b" is refused, "a..b" is not.
    for (const fs::path& part : path)
        if (part == "..") return "";
    return path.is_absolute() ? "" : name;
}

bool unzipCurrent(void* archive, const fs::path& folder, const std::string& leading) {
    const std::string name = nameOfCurrent(archive);
    if (name.empty()) return false;
    if (name.starts_with("__MACOSX/")) return true;  // notes of the program that packed it
    // The "./" keeps the rest relative. If `leading` is "pack", "pack/a.txt" leaves "/a.txt", and
    // joining an absolute path would replace the folder instead of extending it.
    const fs::path target = folder / ("./" + name.substr(name.starts_with(leading) ? leading.size() : 0));
    std::error_code error;
    fs::create_directories(target.parent_path(), error);  // of a folder's name it is the folder itself
    if (error || name.ends_with('/')) return !error;
    const std::optional<std::string> bytes = readCurrent(archive);
    return bytes && stage::writeFile(target, *bytes);
}
}  // namespace

namespace qzUtils::ZipUtilities {

bool doesFileExistsInZip(const std::string& path, const std::string& name) {
    const Archive archive = open(path);
    return archive && unzLocateFile(archive.get(), name.c_str(), 1) == UNZ_OK;
}

// Nothing comes back for a missing file, a damaged one or one that is too large; an empty file
// gives an empty string.
std::optional<std::string> getFileDataFromZip(const std::string& path, const std::string& name) {
    const Archive archive = open(path);
    if (!archive || unzLocateFile(archive.get(), name.c_str(), 1) != UNZ_OK) return {};
    return readCurrent(archive.get());
}

bool unzipFileToPath(const std::string& path, const std::string& name, const std::string& file) {
    const std::optional<std::string> bytes = getFileDataFromZip(path, name);
    return bytes && stage::writeFile(file, *bytes);
}

bool unzipAllFilesToPath(const std::string& path, const std::string& folder, const std::string& leading) {
    const Archive archive = open(path);
    if (!archive) return false;
    int next = unzGoToFirstFile(archive.get());
    for (; next == UNZ_OK; next = unzGoToNextFile(archive.get()))
        if (!unzipCurrent(archive.get(), folder, leading)) {
            // What was unpacked before the failure stays on the disk.
            qzLog(6, "QZ", "Can't unpack %s", path.c_str());
            return false;
        }
    // Any other code means that the list of entries couldn't be followed to its end.
    return next == UNZ_END_OF_LIST_OF_FILE;
}

}  // namespace qzUtils::ZipUtilities
