/*
 * Chooses and changes which picture, text or colour an object shows. The index of an object's
 * group goes before its own when the next picture is chosen, and a replacement is written to both.
 * replaceSpriteImage() also changes the live node; it records the new index last, so a picture
 * that couldn't be set leaves the records as they were.
 */
#include "ImageGroups.h"

#include <algorithm>

#include "CQzSprite.h"
#include "Director.h"
#include "FrameCache.h"
#include "Label.h"
#include "LanguageDictionaryService.h"
#include "Logger.h"
#include "ObjectNode.h"
#include "PictureStructs.h"
#include "qzLog.h"

void ImageGroups::setGroupImageIndex(int group, int image, int color) {
    const auto set = [&](ImageAndColorIndices& indices) {
        if (image != unchanged) indices.image = image;
        if (color != unchanged) indices.color = color;
    };
    // -1 means all groups; another number outside the table is ignored.
    if (group == -1)
        for (ImageAndColorIndices& indices : m_groups) set(indices);
    else if (has(group))
        set(m_groups[group]);
}

int ImageGroups::getNextImageIndex(const QzObject* object) const {
    const int group = object->imageGroupIndex.getInt();
    const int ofGroup = getGroupImageIndex(group);
    // Anything lower than none is raised to it, so that counting starts afresh from there. With
    // three images, 2 is followed by 3 % 3 = 0; without images the remainder is skipped, as it
    // would divide by zero.
    const int next = std::max(ofGroup == none ? object->activeImageIndex.getInt() : ofGroup, none) + 1;
    const int images = static_cast<int>(object->image.getStringListSize());
    return images ? next % images : next;
}

void ImageGroups::replaceImage(QzObject* object, int image) {
    const int group = object->imageGroupIndex.getInt();
    if (has(group)) m_groups[group].image = image;
    // One that follows a variable goes on doing so.
    if (!object->activeImageIndex.text().starts_with('#')) object->activeImageIndex.setInt(image);
}

void ImageGroups::replaceColor(QzColorObject* object, int color) {
    const int group = object->imageGroupIndex.getInt();
    if (has(group)) m_groups[group].color = color;
    object->activeColorIndex.setInt(color);
}

void ImageGroups::replaceSpriteImage(QzObject* object, int image) {
    if (image == none) image = getNextImageIndex(object);
    // Hiding changes no node here, only the records below.
    if (image != hidden) {
        const std::string name = object->image.getStringSafely(static_cast<size_t>(image));
        if (auto* label = dynamic_cast<stage::Label*>(object->getEngineNode())) {
            label->setText(LanguageDictionaryService::instance().getTranslation(name));
        } else {
            const std::string& sheet = object->image.getAttribute(static_cast<size_t>(image), "spriteSheet");
            stage::FrameCache& frames = stage::Director::get().frames();
            // A picture that names its sheet is looked for in the sheets first, any other one among the files.
            const bool foundInSheets = !sheet.empty() && frames.find(name, sheet);
            const std::string file = foundInSheets ? "" : CQzSprite::lookForFile(*object, name);
            // The file is empty in two cases: the sheets have the picture, or no file was found
            // and the loaded frames are the last resort.
            stage::Frame* frame = file.empty() ? frames.find(name) : nullptr;
            if (file.empty() && !frame)
                WUX::Logger::instance().logEvent(WUX::logErrors, "can not find file:" + name,
                                                 WUX::levelError);
            auto* sprite = dynamic_cast<stage::Sprite*>(object->getEngineNode());
            if (!sprite || !(file.empty() ? sprite->setFrame(frame) : sprite->setPicture(file))) return;
            qzPrint("CQZReplaceSpriteWithNextImage::replaceSpriteImage changing to %s", file.c_str());
            // What was drawn into a texture before stood upside down there.
            if (object->appearance().includesParts) sprite->setFlipY(object->flipY.getBool());
        }
    }
    replaceImage(object, image);
}
