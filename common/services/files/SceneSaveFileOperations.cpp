#include "SceneSaveFileOperations.h"

#include <algorithm>

#include "CMService.h"
#include "Numbers.h"
#include "qzLog.h"

using WUX::CMService;

namespace {
const std::string prefix = "save";

std::string savesFolder() { return CMService::getDocumentsDir() + "/" + SceneSaveFileOperations::saves; }
}  // namespace

std::string SceneSaveFileOperations::createNewSaveDirectory() {
    int highest = 0;
    for (const std::string& name : CMService::getDirContents(savesFolder(), "", false))
        if (int number; name.starts_with(prefix) && stage::readNumber(name.substr(prefix.size()), number))
            highest = std::max(highest, number);
    std::string folder;
    for (int64_t next = highest; folder.empty() || CMService::checkFileExistence(folder);) {
        std::string number = std::to_string(++next);
        number.insert(0, 6 - std::min<size_t>(number.size(), 6), '0');
        folder = savesFolder() + "/" + prefix + number;
    }
    qzLog(3, "QZ", "Saving into %s", folder.c_str());
    return CMService::createDir(folder, true) ? folder : "";
}

void SceneSaveFileOperations::readSaveDirsList(std::set<std::string>& folders) {
    folders.clear();
    for (const std::string& name : CMService::getDirContents(savesFolder(), "", false))
        if (const std::string folder = savesFolder() + "/" + name;
            CMService::checkFileExistence(getSaveXmlFilename(folder)))
            folders.insert(folder);
}
