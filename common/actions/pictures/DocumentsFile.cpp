#include "DocumentsFile.h"

#include <strings.h>

#include <algorithm>
#include <array>
#include <filesystem>

#include "CMService.h"
#include "Image.h"
#include "qzLog.h"

bool isPictureName(const std::string& name) {
    const std::string ending = std::filesystem::path(name).extension();
    return std::ranges::any_of(std::array{".png", ".jpg", ".jpeg"},
                               [&](const char* known) { return strcasecmp(ending.c_str(), known) == 0; });
}

std::string newDocumentsFile(const std::string& name) {
    const std::string folder = WUX::CMService::getDocumentsDir();
    const std::string path = std::filesystem::path(folder + "/" + name).lexically_normal();
    const std::string old = path.starts_with(folder + "/") ? WUX::CMService::lookForFile(path) : "";
    if (!old.empty() && !isPictureName(old) && stage::Image::size(old).width <= 0) {
        qzLog(6, "QZ", "%s is no picture, and isn't replaced by one", name.c_str());
        return "";
    }
    const bool hasFolder =
        !name.empty() && WUX::CMService::createDir(std::filesystem::path(path).parent_path(), true);
    return hasFolder ? path : "";
}
