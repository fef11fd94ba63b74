/*
 * Holds what content can set on a canvas with stickers, and what has to outlast its page. The
 * constants describe the properties, while each property gives its own default. A waiting sticker
 * and the choice of backgrounds stay in the object until createEngineNode builds the view from
 * them. Saving runs through the inherited saveDrawing, which calls back into savePictures here.
 */
#pragma once

#include "CaptureStructs.h"
#include "IStickerBook.h"
#include "QzPaint.h"
#include "Sticker.h"

class StickerBookMgr;

// Being inline, these are one object each for the whole program, however many files include the
// header. Where two numbers follow the text, they are the lowest and the highest value.
inline constexpr MemberClass CGarbageImage{"The image of the deletion area"};
inline constexpr MemberClass CSticker{"List of all available stickers hold soundFile as attribute"};
inline constexpr MemberClass CMaxStickerScale{"Max allowed scale for stickerbook sticker.", 1, 3};
// The two scale ranges meet at 1, so the smallest scale can't exceed the largest while both values
// stay within them.
inline constexpr MemberClass CMinStickerScale{"Min allowed scale for stickerbook sticker.", 0.1, 1};
inline constexpr MemberClass CDisableGestureOnCanvas{"Determine if we want to disable gesture on canvas"};
inline constexpr MemberClass CDeletionAreaX{"The deletion area bottom left x position", 0, 100};
inline constexpr MemberClass CDeletionAreaY{"The deletion area bottom left y position", 0, 100};
inline constexpr MemberClass CDeletionAreaWidth{"The deletion area width", 0, 100};
inline constexpr MemberClass CDeletionAreaHeight{"The deletion area height", 0, 100};
inline constexpr MemberClass CDeletionAreaTouchMovedNotification{
    "Notification to send when dragging items in the deletion area"};
inline constexpr MemberClass CDeletionAreaTouchEndedNotification{
    "Notification to send when leaving items in the deletion area"};
inline constexpr MemberClass CStickerPickedUpNotification{"Notification to send when a sticker is picked up"};
inline constexpr MemberClass CStickerDroppedNotification{"Notification to send when a sticker is dropped"};
inline constexpr MemberClass CStickerBarrierFriction{
    "The friction of the sticker that is allowed to go out from the main window", 0, 1};
inline constexpr MemberClass CEnablePaint{"Determine if the paint should be enabled or not"};

// What other objects and actions leave with a sticker book, for its page.
struct StickerBookSupplies {
    struct Offer {
        std::string image, sound;
    };
    // An item's tag is its index here, so the order has to match that of the slider.
    std::vector<Offer> m_stickerAttributes;  // of its slider's items, by their tag
    // Owned here because no page holds the sticker yet. Building the page takes it out and leaves
    // null.
    stage::Ptr<Sticker> m_pendingSticker;    // until the page is built
};

// A canvas with stickers, in front of layers of the page that serve as its backgrounds. The variable
// "ID_stickersCounter" counts the stickers.
class QzStickerBook : public Declared<QzStickerBook, QzPaint>,
                      public IStickerBook,
                      public NotCopied<StickerBookSupplies> {
public:
    CBaseString garbageImage{*this, "qzGarbageImage", CGarbageImage, "", File};
    CBaseString garbageSound{*this, "qzGarbageSound", CSoundFile, "", File};
    CBaseString stickerPickSound{*this, "qzStickerPickSound", CSoundFile, "", File};
    CBaseString stickerReleaseSound{*this, "qzStickerReleaseSound", CSoundFile, "", File};
    CBaseXYPos stickerFinalPosition{*this, "qzStickerFinalPosition", CPosition, {50, 50}};
    CBaseStringList sticker{*this, "qzSticker", CSticker, File};
    // Serves twice: as the layers to load when no others were chosen, and as those to unload when
    // the choice changes. A layer that should disappear on a change has to be listed here.
    CBaseStringList backGroundLayerList{*this, "qzBackGroundLayerList", CBackGroundLayerList};
    // By default a sticker may grow to twice its size and shrink to half of it.
    CBaseFloat maxStickerScale{*this, "qzMaxStickerScale", CMaxStickerScale, 2, Check};
    CBaseFloat minStickerScale{*this, "qzMinStickerScale", CMinStickerScale, 0.5, Check};
    CBaseFloat deletionAreaX{*this, "qzDeletionAreaX", CDeletionAreaX, 0, Check};
    CBaseFloat deletionAreaY{*this, "qzDeletionAreaY", CDeletionAreaY, 0, Check};
    // With the default width and height of 0 the area has no extent, so content that wants one has
    // to set both.
    CBaseFloat deletionAreaWidth{*this, "qzDeletionAreaWidth", CDeletionAreaWidth, 0, Check};
    CBaseFloat deletionAreaHeight{*this, "qzDeletionAreaHeight", CDeletionAreaHeight, 0, Check};
    CBaseString deletionAreaTouchMovedNotification{*this, "qzDeletionAreaTouchMovedNotification",
                                                   CDeletionAreaTouchMovedNotification};
    CBaseString deletionAreaTouchEndedNotification{*this, "qzDeletionAreaTouchEndedNotification",
                                                   CDeletionAreaTouchEndedNotification};
    CBaseFloat stickerBarrierFriction{*this, "qzStickerBarrierFriction", CStickerBarrierFriction, 1, Check};
    CBaseString stickerPickedUpNotification{*this, "qzStickerPickedUpNotification",
                                            CStickerPickedUpNotification};
    CBaseString stickerDroppedNotification{*this, "qzStickerDroppedNotification",
                                           CStickerDroppedNotification};
    CBaseBool disableGestureOnCanvas{*this, "qzDisableGestureOnCanvas", CDisableGestureOnCanvas};
    CBaseBool enablePaint{*this, "qzEnablePaint", CEnablePaint, true};

    // Looks at the same node as paintMgr(), but as the class that also knows stickers.
    StickerBookMgr* stickerBookMgr() const;  // null while it isn't on a page
    // Replaces the version of QzPaint without calling it, since both take the saved file and it
    // can be taken only once.
    stage::Node* createEngineNode(QzLayer* layer) override;
    const Functions& functions() const override;

    // The picture's texture, flip, scale, rotation and position are copied into a new sticker,
    // which waits for the next build of the page.
    void setPendingSticker(stage::Sprite* picture, const std::string& sound,
                           const std::string& imagePath) override;
    // Off stage this only remembers the names; on stage it also swaps the layers at once.
    void setActiveBackGroundLayer(const std::vector<std::string>& layers) override;
    // Leaves the active layers and a waiting sticker as they are, and does nothing while there is
    // no page.
    void resetStickerBook();

    // Writes to the very path it is given and replaces the creation there, whereas saveObject
    // picks a free one. False without a page or when the path has no folder.
    bool saveStickerBook(const std::string& path) const { return saveDrawing(path); }

private:
    // Private, yet reached from saveDrawing, because the call there is virtual.
    bool savePictures(const std::string& folder, StickerBookFile& contents) const override;
    // Also fills an empty list of active layers, so an opened creation has to set its own before
    // this runs.
    void loadBackgroundLayers();

    // Once filled it is used for later builds too, even if the property has changed since.
    std::vector<std::string> m_activeBackgroundLayers;  // empty = all of "qzBackGroundLayerList"
};
