/*
 * Decides whether a picture may be written under a name in the documents folder, and creates its
 * folder only after the name has passed the other tests.
 */
#include "DocumentsFile.h"

#include <strings.h>

#include <algorithm>
#include <array>
#include <filesystem>

#include "CMService.h"
#include "Image.h"
#include "SceneSaveFileOperations.h"
#include "qzLog.h"

bool isPictureName(const std::string& name) {
    const std::string ending = std::filesystem::path(name).extension();
    // Case is ignored, so "a.PNG" counts as a picture too.
    return std::ranges::any_of(std::array{".png", ".jpg", ".jpeg"},
                               [&](const char* known) { return strcasecmp(ending.c_str(), known) == 0; });
}

std::string freePath(const std::string& path) {
    const std::filesystem::path wanted(path);
    std::string free = path;
    std::error_code hidden;
    // With an error code exists doesn't throw; a path that can't be examined counts as free, which
    // also ends the loop.
    for (int number = 1; std::filesystem::exists(free, hidden); ++number)
        free = wanted.parent_path() /
               (wanted.stem().string() + std::to_string(number) + wanted.extension().string());
    return free;
}

std::string newDocumentsFile(const std::string& name) {
    const std::string folder = WUX::CMService::getDocumentsDir();
    // Normalised first, so that the tests see where the name leads: "a/../b.png" is treated as
    // "b.png".
    const std::string path = std::filesystem::path(folder + "/" + name).lexically_normal();
    if (WUX::CMService::checkFileExistence(
            SceneSaveFileOperations::getSaveXmlFilename(std::filesystem::path(path).parent_path()))) {
        qzLog(6, "QZ", "%s would change a creation, which is saved only as a whole", name.c_str());
        return "";
    }
    const std::string old = path.starts_with(folder + "/") ? WUX::CMService::lookForFile(path) : "";
    // An existing file may be replaced if its ending is a picture's or if it can be measured as
    // one.
    if (!old.empty() && !isPictureName(old) && stage::Image::size(old).width <= 0) {
        qzLog(6, "QZ", "%s is no picture, and isn't replaced by one", name.c_str());
        return "";
    }
    if (path == folder + "/" + SceneSaveFileOperations::photo) SceneSaveFileOperations::forgetPhotos();
    const bool hasFolder =
        !name.empty() && WUX::CMService::createDir(std::filesystem::path(path).parent_path(), true);
    return hasFolder ? path : "";
}
