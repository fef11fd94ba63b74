/*
 * Numbers and lists the folders of saved creations, and swaps the photo file in the designs folder
 * from page to page. A new folder is only created here; readSaveDirsList includes it once its XML
 * file exists. showPhoto writes a page's own photo into the designs folder, and lookForFile steers
 * menus away from that file to the latest photo.
 */
#include "SceneSaveFileOperations.h"

#include <algorithm>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Files.h"
#include "IContentController.h"
#include "Numbers.h"
#include "QzScenes.h"
#include "qzLog.h"

using WUX::CMService;

namespace {
const std::string prefix = "save";

std::string savesFolder() { return CMService::getDocumentsDir() + "/" + SceneSaveFileOperations::saves; }
}  // namespace

std::string SceneSaveFileOperations::createNewSaveDirectory() {
    // Goes by names alone, so unfinished folders count too and their numbers aren't given out
    // again.
    int highest = 0;
    for (const std::string& name : CMService::getDirContents(savesFolder(), "", false))
        if (int number; name.starts_with(prefix) && stage::readNumber(name.substr(prefix.size()), number))
            highest = std::max(highest, number);
    std::string folder;
    // Runs at least once, as `folder` starts empty, and goes on while the path is taken. The wider
    // type lets the highest int be followed by one more.
    for (int64_t next = highest; folder.empty() || CMService::checkFileExistence(folder);) {
        std::string number = std::to_string(++next);
        // Fills up to six digits: "42" gets four zeros and becomes "000042", while longer numbers
        // get none.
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

void SceneSaveFileOperations::showPhoto(const QzScene& page) {
    const std::string folder = CMService::getDesignsDir(), file = folder + "/" + photo;
    // Deleted in any case, so that a page without a photo, or a failed write, doesn't leave the
    // previous page's picture.
    CMService::deleteFile(file);
    if (!page.m_photo.empty() && CMService::createDir(folder, true)) stage::writeFile(file, page.m_photo);
}

void SceneSaveFileOperations::forgetPhotos() {
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    if (!book || !book->getCurrentScene()) return;
    for (const auto& page : book->getScenes()->m_scenes) page->m_photo.clear();
    // The current page has no photo any more either, so this only deletes the file.
    showPhoto(*book->getCurrentScene());
}

std::string SceneSaveFileOperations::lookForFile(const QzLayer* layer, const std::string& image) {
    const std::string found = CMService::lookForFile(image);
    const IContentController* book = CQZActionsInterfaces::ms_pContentController;
    const QzScene* page = book ? book->getCurrentScene() : nullptr;
    // Only a menu that would get the page's swapped photo is redirected, and only if the page
    // doesn't claim the photo for its menus. All other lookups keep their result.
    if (!layer || !layer->m_isMenu || !page || page->m_isPhotoInMenus ||
        found != CMService::getDesignsDir() + "/" + photo)
        return found;
    const std::string latest = CMService::getDocumentsFile(photo);
    return latest.empty() ? CMService::getBookFile(photo) : latest;
}
