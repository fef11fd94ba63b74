#pragma once

#include <string>
#include <vector>

#include "Touch.h"
#include "WUPaintEngine.h"

// A sticker that is more than a picture: a node around its sprite, which knows where it is touched.
class StickerItem : public stage::Node {
public:
    virtual stage::Sprite* getSprite() const = 0;
    virtual bool isItemTouched(const stage::Touch& touch) const = 0;
};

// What a child zooms as one: a background picture, the canvas, the stickers, and a frame on top.
class StickerEngine : public stage::Layer {
public:
    static StickerEngine* create(bool withPaintEngine) {
        return stage::createPooled<StickerEngine>(withPaintEngine);
    }
    using Layer::init;
    bool init(bool withPaintEngine);

    WUPaintEngine* getPaintEngine() const { return m_paintEngine.get(); }  // null when it has none
    // Both are the canvas's.
    void setColor(stage::Color3 color) override;
    void setOpacity(uint8_t opacity) override;
    void resetPainting();  // all but the background; painting and frame fade out

    // --- Pictures. A name that isn't found leaves none; paths are full ones, or "".
    void setBackgroundImage(const std::string& name);
    void setFrameImage(const std::string& name);
    void toggleFrameImage(const std::string& name);  // the one that is shown goes
    const std::string& backgroundImagePath() const { return m_background.path; }
    const std::string& frameImagePath() const { return m_frame.path; }

    // --- Stickers and items, from back to front
    const std::vector<stage::Ptr<stage::Node>>& stickers() const { return m_stickerLayer->children(); }
    void addSticker(stage::Node* sticker);  // in front, also when it is there already
    void removeStickerAnimation(stage::Sprite& sticker);
    stage::Node* stickerTouched(const stage::Touch& touch) const;  // the topmost that runs no action

    // --- Items. A touch finds the one first that was added or made current last.
    void addItem(StickerItem* item);
    bool isItemInScene(const StickerItem* item) const;
    void setCurrentAnimation(StickerItem* item);
    StickerItem* animationTouched(const stage::Touch& touch) const;
    void removeAnimationItemFromScene(StickerItem* item);  // it is seen until it has shrunk away

private:
    struct Picture {
        std::string path;
        stage::Weak<stage::Sprite> sprite;
    };
    void show(Picture& picture, const std::string& name, int z);

    stage::Ptr<WUPaintEngine> m_paintEngine;
    stage::Ptr<stage::Node> m_stickerLayer;
    std::vector<stage::Ptr<StickerItem>> m_animationItems;
    Picture m_background, m_frame;
};
