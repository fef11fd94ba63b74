/*
 * Keeps the contents of a picture for each page that a creation was brought back into, and swaps
 * one shared file in the designs folder to suit the page. bringBack fills the list, show writes or
 * deletes the file for the page about to be built, and forget empties both.
 */
#include "PictureBehind.h"

#include <tinyxml.h>

#include <algorithm>
#include <optional>
#include <vector>

#include "CMService.h"
#include "Director.h"
#include "FeatureState.h"
#include "Files.h"
#include "QzLayer.h"
#include "QzScene.h"
#include "SceneSaveFileOperations.h"
#include "TextureCache.h"
#include "XmlText.h"

using Files = SceneSaveFileOperations;
using WUX::CMService;

namespace {
// The weak pointer lets a page go while its entry still exists; bringBack later drops such
// entries.
struct PicturesBehind : WUX::FeatureState {
    std::vector<std::pair<stage::Weak<const QzScene>, std::string>> all;
};

std::string shownFile() { return CMService::getDesignsDir() + "/" + Files::photo; }

// As an object's image, in an action or in a script. A button that only takes photos doesn't show them.
bool namesPhoto(const CStrMemberContainer& record) {
    const WritingSource asWritten;
    TiXmlElement element("record");
    record.AddMembersToXml(element);
    TiXmlPrinter printer;
    element.Accept(&printer);
    const std::string_view text = printer.Str();
    // A match doesn't count when it is the start of a saved image name or the end of a longer
    // path, as in "pictures/camera.jpg". The search then goes on one character further.
    for (size_t at = 0; (at = text.find(Files::photo, at)) != text.npos; ++at)
        if (const auto before = text.substr(0, at);
            !before.ends_with("<qzSavedImageName>") && !before.ends_with('/'))
            return true;
    return false;
}
}  // namespace

// Where photos are known to show, its own becomes the child's latest one. Elsewhere nothing gets lost.
void PictureBehind::bringBack(const std::string& creation, const QzScene& page, const QzLayer& saved) {
    auto& pictures = WUX::bookState<PicturesBehind>().all;
    // Removing the page's former entry as well keeps it to one entry at most, which show relies on
    // when it takes the first.
    std::erase_if(pictures, [&](const auto& each) { return !each.first || each.first == &page; });
    const std::string photo = creation + "/" + Files::photo;
    const bool hasPhoto = CMService::checkFileExistence(photo);
    if (hasPhoto && (namesPhoto(page) || namesPhoto(saved)))
        CMService::copyFile(photo, CMService::getDocumentsDir() + "/" + Files::photo, true);
    else if (const auto picture = stage::readFile(hasPhoto ? photo : CMService::getBookFile(Files::photo)))
        pictures.emplace_back(&page, *picture);
}

void PictureBehind::show(const QzScene& page) {
    const auto& pictures = WUX::bookState<PicturesBehind>().all;
    const auto found = std::ranges::find(pictures, &page, [](const auto& each) { return each.first.get(); });
    // Without an entry the file must go, or this page would show the picture of an earlier one.
    if (found == pictures.end())
        CMService::deleteFile(shownFile());
    else if (CMService::createDir(CMService::getDesignsDir(), true))
        stage::writeFile(shownFile(), found->second);
}

void PictureBehind::forget() {
    WUX::bookState<PicturesBehind>().all.clear();
    CMService::deleteFile(shownFile());
}

// What a page has never shown isn't behind its creations.
std::string PictureBehind::photo() {
    const std::string shown = shownFile();
    // The texture cache tells whether the file was really drawn; if not, the photo in the
    // documents folder counts.
    if (!stage::Director::get().textures().get(shown)) return CMService::getDocumentsFile(Files::photo);
    return stage::readFile(shown) == stage::readFile(CMService::getBookFile(Files::photo)) ? "" : shown;
}
