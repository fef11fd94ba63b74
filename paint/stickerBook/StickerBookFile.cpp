/*
 * Turns the XML of a sticker book into a StickerBookFile and back. Reading walks the elements by
 * name and keeps "not told" apart from "told as empty", which writing has to respect. One table of
 * numbers serves both directions, so a sticker's values can't drift apart between them. After
 * reading, forgetMissing can drop the names whose files are gone, and removeDirectoryPrefix makes
 * the names that are fit to be written.
 */
#include "StickerBookFile.h"

#include <tinyxml.h>

#include <algorithm>

#include "CMService.h"
#include "ContentFile.h"
#include "Files.h"
#include "Numbers.h"
#include "XmlText.h"
#include "qzLog.h"

namespace {
using SavedSticker = StickerBookFile::Sticker;

// A row is all that a further number needs to be both read and written. Writing follows the order
// of the rows; reading takes any order.
constexpr struct StickerNumber {
    const char *element, *inMessages;
    float SavedSticker::*value;
} stickerNumbers[]{
    {"flipX", "flip x", &SavedSticker::flipX},
    {"positionX", "position x", &SavedSticker::positionX},
    {"positionY", "position y", &SavedSticker::positionY},
    {"rotate", "rotate", &SavedSticker::rotate},
    {"scaleX", "scale x", &SavedSticker::scaleX},
    {"scaleY", "scale y", &SavedSticker::scaleY},
};

template <class Read>
void forEachElement(const TiXmlNode& parent, const Read& read) {
    // GetText gives null for an element without text, such as <frame/>, which is handed on as "".
    for (const TiXmlElement* child = parent.FirstChildElement(); child; child = child->NextSiblingElement())
        read(*child, child->ValueStr(), std::string(child->GetText() ? child->GetText() : ""));
}

// An unknown element is logged and skipped. A number without text stays 0 and isn't logged. If an
// element comes twice, the later one counts.
SavedSticker readSticker(const TiXmlElement& element) {
    SavedSticker sticker;
    forEachElement(element, [&](auto&, const std::string& name, const std::string& text) {
        const auto* number = std::ranges::find(stickerNumbers, name, &StickerNumber::element);
        if (name == "image")
            sticker.image = text;
        else if (name == "sound")
            sticker.sound = text;
        else if (number == std::end(stickerNumbers))
            qzLog(6, "QZ", "StickerBookMgr::restoreFromXml unknown value.");
        else if (!text.empty() && !stage::leadingNumber(text, sticker.*number->value))
            qzLog(6, "QZ", "StickerBookMgr::restoreFromXml %s wrong value.", number->inMessages);
    });
    return sticker;
}

// Starts at the document and goes down through "root", so the same names are understood at either
// level. Layers and stickers add up in the order of the file, while of the other elements the last
// one counts.
void readInto(StickerBookFile& file, const TiXmlNode& parent) {
    forEachElement(parent,
                   [&](const TiXmlElement& element, const std::string& name, const std::string& text) {
                       if (name == "root") readInto(file, element);
                       if (name == "customBackground") file.customBackground = text;
                       if (name == "backgroundlayer") file.backgroundLayers.push_back(text);
                       if (name == "background") file.background = text;
                       if (name == "frame") file.frame = text;
                       if (name == "canvas") file.canvas = text;
                       if (name == "outlines") file.outlines = text;
                       if (name == "mask") file.mask = text;
                       if (name == "sticker") file.stickers.push_back(readSticker(element));
                   });
}
}  // namespace

std::optional<StickerBookFile> StickerBookFile::read(const std::string& path) {
    const ContentFile xml(path);
    if (!xml.fault().empty()) {
        qzLog(6, "QZ", "StickerBookMgr::restoreFromXml Failed");
        return {};
    }
    StickerBookFile file;
    readInto(file, xml.document());
    // The counterpart of write, which leaves out an empty mask: outlines without a mask mean
    // "none" here, not "ask the page".
    if (file.outlines && !file.mask) file.mask = "";
    // The slash keeps a neighbouring folder whose name merely begins like the documents folder
    // from counting.
    file.isCreation = path.starts_with(WUX::CMService::getDocumentsDir() + "/");
    return file;
}

// An empty name isn't missing, as it stands for "none" or for a photo. The background layers and
// their custom picture aren't checked.
void StickerBookFile::forgetMissing() {
    const auto isMissing = [](const std::string& name) { return !name.empty() && findSaved(name).empty(); };
    if (isMissing(canvas)) canvas.clear();
    for (auto* picture : {&background, &frame, &outlines, &mask})
        if (*picture && isMissing(**picture)) picture->reset();
    // Only a loss can change the flag. If both of two stickers are gone it turns false; if one is
    // left, or the list was empty from the start, the stickers are still told.
    if (std::erase_if(stickers, [&](const Sticker& sticker) { return isMissing(sticker.image); }))
        tellsStickers = !stickers.empty();
}

bool StickerBookFile::write(const std::string& path) const {
    TiXmlDocument document;
    document.LinkEndChild(new TiXmlDeclaration("1.0", "", ""));
    TiXmlElement& root = *document.LinkEndChild(new TiXmlElement("root"))->ToElement();
    for (const std::string& layer : backgroundLayers) {
        // Goes just before its layer, and is left out when no layer shows it.
        if (layer == customLayer && !customBackground.empty())
            addElement(root, "customBackground", customBackground);
        addElement(root, "backgroundlayer", layer);
    }
    // Background and frame are written even when empty, so reading them back gives "" and not
    // "untold".
    addElement(root, "background", background.value_or(""));
    addElement(root, "frame", frame.value_or(""));
    addElement(root, "canvas", canvas);
    if (outlines) addElement(root, "outlines", *outlines);
    if (mask && !mask->empty()) addElement(root, "mask", *mask);
    for (const Sticker& sticker : stickers) {
        TiXmlElement& element = addElement(root, "sticker");
        addElement(element, "image", sticker.image);
        addElement(element, "sound", sticker.sound);
        for (const StickerNumber& number : stickerNumbers)
            addElement(element, number.element, stage::sixDigits(sticker.*number.value));
    }
    TiXmlPrinter printer;
    document.Accept(&printer);
    return stage::writeFile(path, printer.Str());
}

// An empty name isn't logged, since nothing was asked for.
std::string findSaved(const std::string& name) {
    const std::string path = WUX::CMService::lookForFile(name);
    if (path.empty() && !name.empty()) qzLog(6, "QZ", "the creation's file %s is missing", name.c_str());
    return path;
}

// With documents in "/d", "/d/book/1.png" becomes "book/1.png". A path under neither folder comes
// back unchanged.
std::string removeDirectoryPrefix(const std::string& path) {
    for (const std::string& root : {WUX::CMService::getResourcePath(), WUX::CMService::getDocumentsDir()})
        if (path.starts_with(root + "/")) return path.substr(root.size() + 1);
    return path;
}
