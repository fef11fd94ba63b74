/*
 * Connects content and fingers to the canvas on the page, and saves and reopens what was painted.
 * Calls arrive by name through a table whose entries lead to methods of the canvas, and touches
 * are passed straight on to it. A creation comes in through `xmlPath`: building the page takes it
 * from there, once, and hands it to the new canvas. Saving goes the other way: saveObject picks a
 * free path beside the layer's file, puts its name into `xmlPath` and writes the creation there,
 * and cleanUpAfterSave has to follow to bring the former value back.
 */
#include "QzPaint.h"

#include <filesystem>

#include "CMService.h"
#include "CanvasFunction.h"
#include "ColorStructs.h"
#include "DataStructs.h"
#include "DocumentsFile.h"
#include "PaintMgr.h"
#include "qzLog.h"

using namespace stage;
using WUX::CMService;

namespace {
using TFuncData = IFuncCallInterface::TFuncData;

// Those that the page gives a creation, because its file doesn't tell them, leave the painting.
constexpr auto setOutlines = [](PaintMgr& canvas, const QzActionStructData& data, const ActionInfo& call) {
    canvas.setColoringImage(data.data.getString());
    if (canvas.creationToKeep(call)) canvas.keepPainting();
};

// Not made by withoutData, which has no place for the check against an opened creation that
// "reset" needs.
constexpr auto erase = [](PaintMgr& canvas, auto&, auto&) { canvas.resetPainting(); };

// `isTold` looks into the file of an opened creation and says whether it already settles what this
// call would set. It stays null for the texture and the brush, which have no such check.
TFuncData withFile(const char* description, void (PaintMgr::*set)(const std::string&),
                   bool (*isTold)(const StickerBookFile&) = nullptr) {
    // `set` is captured by value because the lambda stays in a static table long after this
    // function has returned.
    return canvasFunction<PaintMgr, QzActionStructData>(
        description,
        [set](PaintMgr& canvas, auto& data, const ActionInfo&) { (canvas.*set)(data.data.getString()); },
        isTold);
}

// The number goes on as it is. Both setters that use this give every number a meaning: 0 is one
// choice and all others are the second, so 5 fills just as 1 does.
TFuncData withNumber(const char* description, void (PaintMgr::*set)(int)) {
    return canvasFunction<PaintMgr, QzActionStructValue>(
        description, [set](PaintMgr& canvas, auto& call, auto&) { (canvas.*set)(call.intValue.getInt()); });
}

TFuncData withColor(void (PaintMgr::*set)(Color4)) {
    const std::string gap = " <br />" + std::string(46, ' ');
    // Three channels end in `gap`, which breaks the line before the next one. Alpha comes last and
    // has its own default, so it is written out.
    const std::string range = " possible values 0 - 100",
                      channel = "Percentage defualt value 0" + range + gap;
    return canvasFunction<PaintMgr, QzActionStructRgb>(
        "qzRed" + channel + "qzGreen" + channel + "qzBlue" + channel + "qzAlphaPercentage defualt value 100" +
            range,
        [set](PaintMgr& canvas, auto& call, auto&) {
            (canvas.*set)(PaintMgr::colorOf(call.redPercentage.getInt(), call.greenPercentage.getInt(),
                                            call.bluePercentage.getInt(), call.alphaPercentage.getInt()));
        });
}

TFuncData withoutData(void (PaintMgr::*run)()) {
    return canvasFunction<PaintMgr, QzActionStructBase>(
        "No data needed", [run](PaintMgr& canvas, auto&, auto&) { (canvas.*run)(); });
}

// Passes on the object whose action made the call: `paint` draws after it, and setPaintingObject
// remembers it through a weak pointer.
TFuncData withCaller(void (PaintMgr::*run)(QzObject*)) {
    return canvasFunction<PaintMgr, QzActionStructBase>(
        "No data needed",
        [run](PaintMgr& canvas, auto&, auto& call) { (canvas.*run)(call.pQzObject.get()); });
}
}  // namespace

// Built at the first call and shared by all objects of this class, so an entry must not hold
// anything that belongs to one of them. Where an entry has a check, it protects an opened creation
// during setup: a stamp is held back if the creation has a canvas picture, and "reset" whatever
// the creation contains.
const IFuncCallInterface::Functions& QzPaint::functions() const {
    static const Functions all{
        {"setTextureImage", withFile("qzData (Texture image path)", &PaintMgr::setTextureImage)},
        {"setColoringImage",
         canvasFunction<PaintMgr, QzActionStructData>("qzData (Coloring page image path)", setOutlines,
                                                      tells<&StickerBookFile::outlines>)},
        {"setBrushImage", withFile("qzData (Brush image path)", &PaintMgr::setBrushImage)},
        {"setMask", withFile("qzData (Mask image path)", &PaintMgr::setMask, tells<&StickerBookFile::mask>)},
        {"stampImageOnCanvas", withFile("qzData (Image path)", &PaintMgr::stampImageOnCanvas,
                                        [](auto& creation) { return !creation.canvas.empty(); })},
        {"setDrawActionType",
         withNumber("qzIntValue (0 - DrawLine / 1- Fill)", &PaintMgr::setDrawActionType)},
        {"setDrawMode", withNumber("qzIntValue (0 - Continues / 1- Discrete)", &PaintMgr::setDrawMode)},
        {"setBrushColor", withColor(&PaintMgr::setBrushColor)},
        {"setBackgroundColor", withColor(&PaintMgr::setBackgroundColor)},
        {"setRandomColor", withoutData(&PaintMgr::setRandomColor)},
        {"reset",
         canvasFunction<PaintMgr, QzActionStructBase>("No data needed", erase, [](auto&) { return true; })},
        {"startPaint", withoutData(&PaintMgr::startPaint)},
        {"paint", withCaller(&PaintMgr::paint)},
        {"setPaintingObject", withCaller(&PaintMgr::setPaintingObject)},
    };
    return all;
}

// The cast gives null both without a node and for a node of another class, so one check by the
// caller covers both.
PaintMgr* QzPaint::paintMgr() const { return dynamic_cast<PaintMgr*>(getEngineNode()); }

Node* QzPaint::createEngineNode(QzLayer*) {
    // Taken before the canvas is made and restored before the canvas is returned, so the page gets
    // it with the creation already in place.
    const std::optional<StickerBookFile> saved = takeSavedFile();
    auto* canvas = createPooled<PaintMgr>(*this, true);
    if (canvas && saved) canvas->restore(*saved);
    return canvas;
}

// Without a canvas the touch is refused. The later phases check again, because the canvas may
// leave the page while a finger is down.
bool QzPaint::handleTouchBegan(Touch& touch, const TouchEvent& event) {
    return paintMgr() && paintMgr()->onTouchBegan(touch, event);
}

void QzPaint::handleTouchMoved(Touch& touch, const TouchEvent& event) {
    if (paintMgr()) paintMgr()->onTouchMoved(touch, event);
}

void QzPaint::handleTouchEnded(Touch& touch, const TouchEvent& event) {
    if (paintMgr()) paintMgr()->onTouchEnded(touch, event);
}

void QzPaint::handleTouchCancelled(Touch& touch, const TouchEvent& event) {
    if (paintMgr()) paintMgr()->onTouchCancelled(touch, event);
}

// --- Saving

namespace {
// "/a/b/c.xml" gives "/a/b", and a bare "c.xml" gives "", which the saving methods take as having
// no place to write.
std::string folderOf(const std::string& path) { return std::filesystem::path(path).parent_path(); }

// Those that a save has made for this file: their names in it, and their paths.
template <class Use>
void forEachOwnPicture(StickerBookFile& file, const std::string& folder, const Use& use) {
    // Pointers into `file`, so that `use` can rename a picture in place. It must not add or remove
    // stickers meanwhile, which could leave the pointers dangling.
    std::vector<std::string*> names{&file.customBackground, &file.canvas};
    for (StickerBookFile::Sticker& sticker : file.stickers) names.push_back(&sticker.image);
    // The folder decides what is the file's own. For a file in "/d/Saves", a picture found at
    // "/d/Saves/x.png" counts, while a sticker's image at "/d/res/cat.png" is left alone. Names
    // that are empty or not found are skipped.
    for (std::string* name : names)
        if (const std::string path = CMService::lookForFile(*name); !path.empty() && folderOf(path) == folder)
            use(*name, path);
}

// Takes a copy because the walk needs names it could change. A file that names nothing deletes
// nothing.
void deletePictures(StickerBookFile file, const std::string& folder) {
    forEachOwnPicture(file, folder, [](auto&, const std::string& path) { CMService::deleteFile(path); });
}

bool copyCreation(StickerBookFile file, const std::string& from, const std::string& to) {
    bool copied = true;
    forEachOwnPicture(file, folderOf(from), [&](std::string& name, const std::string& picture) {
        // With `from` "/a/S/b.xml" and `to` "/a/T/c.xml", the picture "/a/S/x.png" leaves "/x.png"
        // and is copied to "/a/T/x.png", or to another name if that one is taken. The new name
        // must go into the file, or the copy would still point to the old picture.
        const std::string copy = freePath(folderOf(to) + picture.substr(folderOf(from).size()));
        name = removeDirectoryPrefix(copy);
        copied &= CMService::copyFile(picture, copy, true);
    });
    // One failed copy doesn't stop the others, but it keeps the file from being written.
    return copied && file.write(to);
}

std::string findSavedFile(std::string name) {
    // Older creations have the full path, and may have moved.
    if (const size_t saves = name.rfind("/Saves/");
        saves != name.npos && CMService::lookForFile(name).empty())
        name.erase(0, saves + 1);
    return findSaved(name);
}
}  // namespace

std::optional<StickerBookFile> QzPaint::takeSavedFile() {
    const std::string name = xmlPath.getString();
    // Back to the default, so that the creation is opened once and later builds of the page don't
    // load it again.
    xmlPath = QzPaint().xmlPath;
    if (name.empty()) return {};
    const std::string path = findSavedFile(name);
    std::optional<StickerBookFile> saved = StickerBookFile::read(path);
    if (!saved && !path.empty())
        qzLog(6, "QZ", "QzStickerBook::setLayerStateFromXml Failed - %s", path.c_str());
    if (saved) saved->forgetMissing();
    return saved;
}

bool QzPaint::savePictures(const std::string& folder, StickerBookFile& contents) const {
    return paintMgr()->savePictures(folder, contents);
}

// The file comes last, and names pictures of its own: until then the old one counts with all that it names.
bool QzPaint::saveDrawing(const std::string& path) const {
    const std::string folder = folderOf(path);
    if (!paintMgr() || folder.empty()) return false;
    // Read before the new file replaces it, since its picture names are needed for the cleanup
    // below.
    const auto old = CMService::checkFileExistence(path) ? StickerBookFile::read(path) : std::nullopt;
    StickerBookFile contents;
    const bool saved = savePictures(folder, contents) && contents.write(path);
    if (!saved) qzLog(6, "QZ", "StickerBookMgr::saveToFile Failed");
    // After a success the pictures of the replaced file go, after a failure those just made. With
    // no old file the empty one stands in, and nothing is deleted.
    deletePictures(saved ? old.value_or(StickerBookFile()) : contents, folder);
    return saved;
}

bool QzPaint::saveObject(const std::string& layerFile) {
    // A creation that hasn't been shown yet is saved as it is.
    const std::string opened = paintMgr() ? "" : findSavedFile(xmlPath.getString());
    const auto waiting = opened.empty() ? std::nullopt : StickerBookFile::read(opened);
    // Nothing to save counts as success, and `xmlPath` stays untouched.
    if (folderOf(layerFile).empty() || !(paintMgr() || (waiting && waiting->isCreation))) return true;
    const std::string path = freePath(folderOf(layerFile) + "/" + StickerBookFile::usualName);
    // Remembered before it is overwritten. The layer's file then gets the name without its
    // directory, which still holds if the folder moves.
    m_toShow = xmlPath;
    xmlPath.setString(removeDirectoryPrefix(path));
    // Without a canvas there is nothing to draw from, so the waiting creation is copied with its
    // pictures.
    return waiting ? copyCreation(*waiting, opened, path) : saveDrawing(path);
}

void QzPaint::cleanUpAfterSave() {
    // Does nothing if the save returned early or this has already run.
    if (m_toShow) xmlPath = *m_toShow;
    m_toShow.reset();
}
