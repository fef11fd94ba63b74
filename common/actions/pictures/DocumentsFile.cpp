#include "DocumentsFile.h"

#include <filesystem>

#include "CMService.h"

std::string newDocumentsFile(const std::string& name) {
    const std::string path = WUX::CMService::getDocumentsDir() + "/" + name;
    const bool hasFolder =
        !name.empty() && WUX::CMService::createDir(std::filesystem::path(path).parent_path(), true);
    return hasFolder ? path : "";
}
