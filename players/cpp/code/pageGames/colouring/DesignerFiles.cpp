/*
 * Makes the picture files that the designer needs for one item and decides where they may lie. A
 * ready-made file beside the image is used first, under a name from variant(); otherwise a derived
 * one is made in a cache folder. That folder belongs to the item once createFoldersForImage() was
 * called; before that it is a temporary one, which deleteTemporaryFiles() removes. Pictures are
 * written under paths from writable(), which gives "" for a refused name.
 */
#include "DesignerFiles.h"

#include <filesystem>

#include "CMService.h"
#include "DocumentsFile.h"
#include "ImageUtils.h"
#include "RenderTexture.h"
#include "SavedDesigns.h"
#include "Texts.h"
#include "qzLog.h"

using WUX::CMService;

namespace {
// cacheRoot must stand before temporaryFolder, whose value is built from it.
const std::string compositeName = "CurrentDesingerImage.png", cacheRoot = "DesignItCache/",
                  temporaryFolder = cacheRoot + ".open";  // for an item that has no folder of its own

// They are drawn in the middle of a picture as large as the first.
std::string drawn(const std::vector<std::string>& paths, float scale, const std::string& name) {
    // The first path sets the size of the result, so the list must not be empty. One empty or
    // unreadable path gives "" before a canvas is made.
    std::vector<stage::Sprite*> sprites;
    for (const std::string& path : paths)
        if (!sprites.emplace_back(path.empty() ? nullptr : stage::Sprite::create(path))) return "";
    const stage::Size size = sprites[0]->contentSize();
    auto* canvas = stage::RenderTexture::create(int(size.width), int(size.height));
    if (!canvas) return "";
    canvas->begin();
    for (stage::Sprite* sprite : sprites) {
        sprite->setPosition(size.width / 2, size.height / 2);
        sprite->setScale(scale);
        sprite->visit();
    }
    canvas->end();
    const std::string file = DesignerFiles::writable(name);
    // "" stands for a refused name as well as for a failed save.
    return !file.empty() && canvas->save(file) ? file : "";
}
}  // namespace

std::string DesignerFiles::writable(const std::string& name) {
    const std::string documents = CMService::getDocumentsDir() + "/";
    // Relative names and full paths in the documents are both accepted. The ".." steps are
    // resolved before the prefixes are compared: "a/../Saves/b.png" becomes "Saves/b.png" and is
    // refused.
    const std::string path =
        std::filesystem::path(name.starts_with(documents) ? name : documents + name).lexically_normal();
    // The names in a request may be empty, so this case returns without a log entry.
    if (name.empty()) return "";
    if (isPictureName(name) && path.starts_with(documents) && !path.starts_with(documents + "Saves/"))
        return newDocumentsFile(path.substr(documents.size()));
    qzLog(6, "QZ", "The designer doesn't write %s", name.c_str());
    return "";
}

// "frog.png" with "_mask.png" gives "frog_mask.png"; a name without ".png" just gets the ending
// appended.
std::string DesignerFiles::variant(const std::string& image, const char* ending) {
    return image.find(".png") == image.npos ? image + ending : qzUtils::findReplace(image, ".png", ending);
}

void DesignerFiles::copyFile(const std::string& from, const std::string& name) {
    // A file that is already in its place isn't copied onto itself.
    const std::string source = CMService::lookForFile(from), target = source.empty() ? "" : writable(name);
    if (!target.empty() && target != source) CMService::copyFile(source, target, true);
}

void DesignerFiles::createFoldersForImage(const std::string& name) {
    // Sets the folder's name only. "page/frog.png" gives "DesignItCache/page_frog.png", a single
    // level below the root.
    m_cacheFolder = cacheRoot + qzUtils::findReplace(name, "/", "_");
}

std::string DesignerFiles::stickerBookFile(const std::string& id) const {
    // The id becomes the name of one folder, so it may not hold a step to another place.
    if (m_cacheFolder.empty() || id.find('/') != id.npos || id == "..") return "";
    const std::string folder = CMService::getDocumentsDir() + "/" + m_cacheFolder + "/stickerBooks/" + id;
    return CMService::createDir(folder, true) ? folder + "/stickerbook.xml" : "";
}

// Keeps just the last part of the name, so two images with the same file name share one cached
// file within a folder.
std::string DesignerFiles::cached(const std::string& name) const {
    return writable((m_cacheFolder.empty() ? temporaryFolder : m_cacheFolder) + "/" +
                    std::filesystem::path(name).filename().string());
}

// The first question about a file in a request says yes, even if the file exists, and records it.
// Later ones say yes only if it has gone. Without an item folder the answer is yes and nothing is
// recorded.
bool DesignerFiles::isDue(const std::string& file) const {
    return m_cacheFolder.empty() || m_made.insert(file).second || !CMService::checkFileExistence(file);
}

std::string DesignerFiles::compose(const std::vector<std::string>& paths) {
    return drawn(paths, 1, compositeName);
}

std::string DesignerFiles::scaledMask(const std::string& mask, float scale) {
    // The canvas keeps the unscaled size: at scale 0.5 a mask of 200 by 100 covers the middle 100
    // by 50.
    return drawn({CMService::lookForFile(mask)}, scale, variant(compositeName, "_scaledMask.png"));
}

std::string DesignerFiles::getMaskImagePathForImage(const std::string& image, float divisor) const {
    const std::string name = variant(image, "_mask.png"), own = CMService::lookForFile(name);
    if (!own.empty()) return own;
    const std::string path = cached(name);
    // Divides as float, so 45 percent becomes 0.45 and not 0.
    const auto part = [](const CBaseInt& percentage) { return float(percentage.getInt()) / 100; };
    if (isDue(path))
        ImageUtils::createMaskFromImage(
            CMService::lookForFile(image), path,
            {m_request.maskWidth.getFloat() / divisor, m_request.maskHeight.getFloat() / divisor},
            {part(m_request.redPercentage), part(m_request.greenPercentage), part(m_request.bluePercentage),
             part(m_request.alphaPercentage)});
    return path;
}

void DesignerFiles::copyOverlayAndBack(const std::string& image) const {
    const std::string overlayName = variant(image, "_overlay.png"), backName = variant(image, "_back.png");
    std::string overlay = CMService::lookForFile(overlayName), back = CMService::lookForFile(backName);
    // Overlay and back are made as a pair, so if one is missing both are taken from the cache.
    if (overlay.empty() || back.empty()) {
        overlay = cached(overlayName);
        back = cached(backName);
        const std::string path = CMService::lookForFile(image);
        if ((isDue(overlay) || isDue(back)) && !ImageUtils::createOverlayFromImage(path, overlay, back))
            qzLog(6, "QZ", "Failed to create overlay for the following image - %s", path.c_str());
    }
    copyFile(overlay, m_request.overlayFileName.getString());
    copyFile(back, m_request.backFileName.getString());
}

void DesignerFiles::copyDesignerInputFiles(const std::string& image, const std::string& mask,
                                           const std::string& firstLayer) const {
    // A request without a name for the mask gets no files at all, not even the top overlay.
    if (m_request.maskFileName.getString().empty()) return;
    // A name for the image copy takes precedence; overlay and back are written only without it,
    // and only if both are named.
    if (const std::string copy = m_request.imageCopyFileName.getString(); !copy.empty()) {
        // Sticker books bring back what was painted by themselves.
        const bool isPlain =
            m_request.stickerBookId.getStringListSize() > 0 || !m_request.image.getString().empty();
        copyFile(isPlain ? image : lookForDesignedFile(image), copy);
    } else if (!m_request.overlayFileName.getString().empty() &&
               !m_request.backFileName.getString().empty()) {
        copyOverlayAndBack(image);
    }
    copyFile(mask, m_request.maskFileName.getString());

    const std::string top = writable(m_request.topOverlayFileName.getString()),
                      source = CMService::lookForFile(variant(firstLayer, "_topOverlay.png"));
    // Without a top overlay of its own the item gets a picture of 1 by 1, so the requested name is
    // written in both cases.
    if (!top.empty()) source.empty() ? void(stage::Image(1, 1).save(top)) : copyFile(source, top);
}

void DesignerFiles::deleteTemporaryFiles() const {
    for (const std::string& name :
         {compositeName, variant(compositeName, "_mask.png"), m_request.imageCopyFileName.getString(),
          m_request.maskFileName.getString(), m_request.overlayFileName.getString(),
          m_request.backFileName.getString(), m_request.topOverlayFileName.getString()})
        if (const std::string file = writable(name); !file.empty()) CMService::deleteFile(file);
    // The item's own cache folder stays.
    CMService::deleteFolder(CMService::getDocumentsDir() + "/" + temporaryFolder);
}
