/*
 * Makes the sprites that show an object's pictures, from a file or from a frame of a sprite sheet,
 * and draws what belongs to the object over them. create() picks the source, notes the picture's
 * size for the current scene if there is a content controller, and hands back a pooled sprite.
 */
#include "CQzSprite.h"

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "FrameCache.h"
#include "IContentController.h"
#include "Journal.h"
#include "PictureMemory.h"
#include "SavedDesigns.h"
#include "SceneSaveFileOperations.h"

using namespace stage;

CQzSprite* CQzSprite::create(const std::string& image, const std::string& sheet, const QzObject& object) {
    const auto sprite = make<CQzSprite>(object);
    if (sheet.empty()) {
        const std::string file = lookForFile(object, image);
        // A file that isn't found is still tried under its bare name, so init() decides whether
        // there is a picture.
        if (!sprite->init(file.empty() ? image : file)) return nullptr;
    } else {
        const std::string file = WUX::CMService::lookForFile(sheet);
        FrameCache& frames = Director::get().frames();
        Frame* frame = !file.empty() && frames.addSheet(file) ? frames.frame(image) : nullptr;
        if (!frame || !sprite->init(frame)) {
            stage::log(6, "QZ", "Failed to create sprite for sprite sheet %s and sprite name %s%s",
                       sheet.c_str(), image.c_str(),
                       file.empty() ? " because sprite sheet doesn't exist" : "");
            return nullptr;
        }
    }
    if (const IContentController* book = CQZActionsInterfaces::ms_pContentController)
        PictureMemory::instance().record(book->getSceneIndex(), image, sprite->contentSize());
    // The local pointer lets go at the return; the pool keeps the sprite alive until the caller
    // has taken it.
    releaseLater(sprite);
    return sprite.get();
}

std::string CQzSprite::lookForFile(const QzObject& object, const std::string& image) {
    const bool isDesignable = object.type.getEnum() == valueOf(CObjectsTypeEnumData, "designableObject");
    return isDesignable ? lookForDesignedFile(image)
                        : SceneSaveFileOperations::lookForFile(object.m_pLayer.get(), image);
}

void CQzSprite::draw(Renderer& renderer, const Affine& transform, unsigned flags) {
    Sprite::draw(renderer, transform, flags);
    drawOver(*this, renderer, transform);
}
