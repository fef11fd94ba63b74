/*
 * Hands pickImage a callback that turns the photo and the way the child moved it into a sticker.
 * With or without the picker the path ends in imagePickerOnSuccessfulPick, which gives the sticker
 * to the first sticker book on the next scene and then closes this page.
 */
#include <algorithm>

#include "CActionsFactory.h"
#include "Director.h"
#include "GameHelpers.h"
#include "IStickerBook.h"
#include "ImagePicker.h"

// The child takes a photo with something of the page in front of it, which then is a sticker in the sticker
// book. Or it only brings the sticker there.

using namespace stage;

namespace {

IStickerBook* getStickerBookObject(const QzScene* scene) {
    return scene ? dynamic_cast<IStickerBook*>(findObject(
                       scene->m_layers,
                       [](QzObject& object) { return dynamic_cast<IStickerBook*>(&object) != nullptr; }))
                 : nullptr;
}

class CQZPhotoFunCallback : public CQZPickImageCallback {
public:
    bool opensPicker() const override { return fun().pickImage.getBool(); }
    void invokePickImage() override {
        if (opensPicker())
            CQZPickImageCallback::invokePickImage();
        else
            imagePickerOnSuccessfulPick({}, {});
    }
    void imagePickerOnSuccessfulPick(const Image& photo, const ImagePickerManipulationState& state) override {
        // Saving comes first: if it fails, this counts as cancelled and the book gets no sticker.
        if (opensPicker() && !save(photo)) return imagePickerOnPickingCancelled();
        IStickerBook* book = getStickerBookObject(nextScene());
        if (book)
            book->setPendingSticker(sticker(state), fun().stickerSound.getString(),
                                    fun().sourcePath.getString());
        if (book && !opensPicker()) book->setActiveBackGroundLayer(fun().backGroundLayerList.getStringList());
        close(fun().onCloseSuccessNotification.getString(), m_sceneOnSuccess,
              opensPicker() ? moveInR : fun().transitionType.getEnum(), opensPicker() ? 0 : 1);
    }

private:
    // The cast holds because CQZStartPhotoFun, which creates this class, passes data of that type
    // to pickImage.
    const QzActionStructPhotoFun& fun() const { return static_cast<const QzActionStructPhotoFun&>(*m_data); }

    // Where the child left it in the photo, whose size on the page content gives.
    Sprite* sticker(const ImagePickerManipulationState& state) const {
        Rect target = targetRect();
        const Size screen = Director::get().winSize();
        // A target without any size stands for the whole screen.
        if (target.width <= 0 && target.height <= 0)
            target = {target.x, target.y, screen.width, screen.height};
        // The larger ratio counts. For a target of 512 by 576 on a screen of 1024 by 768 these are
        // 0.5 and 0.75, so the sticker and its offset are scaled by 0.75.
        const float scale = std::max(target.width / screen.width, target.height / screen.height);
        // A mirrored picture also turns and moves the other way sideways: at a scale of 0.75, an
        // offset of 40 to the right becomes 30 to the left.
        const float side = state.flippedX ? -1 : 1;
        const Point offset = percentageToLocation(
            {fun().stickerTargetOffsetX.getFloat(), fun().stickerTargetOffsetY.getFloat()});
        Sprite* sprite = overlaySprite();
        sprite->setFlipX(state.flippedX);
        sprite->setScale(state.scale * scale);
        sprite->setRotation(side * state.rotation);
        sprite->setPosition(offset + Point{target.midX() + scale * side * state.offset.x,
                                           target.midY() + scale * state.offset.y});
        return sprite;
    }
};

Action* CQZStartPhotoFun(const QzActionStructPhotoFun& data, const ActionInfo& info) {
    return pickImage(data, info, []() -> CQZPickImageCallback* {
        return createPooled<CQZPhotoFunCallback>(Color4{0, 0, 0, 255});
    });
}

}  // namespace

void registerPhotoFunActions(CActionsFactory& actions) { actions.add("startPhotoFun", CQZStartPhotoFun); }
