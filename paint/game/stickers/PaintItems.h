#pragma once

#include "StickerEngine.h"
#include "WUZVBAnimationManager.h"

// A sticker of the paint game. The item itself never moves: position, scale and rotation are its sprite's.
class PaintItemBase : public StickerItem {
public:
    stage::Sprite* getSprite() const override { return m_sprite.get(); }

    void arrive(stage::Point from, stage::Point to);
    void finishArrival();  // at once, if it is under way
    // As far as the bounds allow. Once it has arrived it faces the way it goes; its picture faces left.
    void dragTo(stage::Point wanted, const stage::Rect& bounds);
    void setTint(stage::Color3 tint);

    // --- What only an animated sticker does
    virtual void startOnTouchAnimation() {}
    virtual void startIdleTimer() {}
    virtual void stopRunningAction() {}  // timer, timelines and sound

protected:
    void setSprite(stage::Sprite* sprite);
    virtual stage::Point constrained(stage::Point wanted, const stage::Rect& bounds) const = 0;
    virtual void flipChildObject() = 0;

private:
    stage::Ptr<stage::Sprite> m_sprite;
    stage::Point m_destination;
    bool m_isMirrored = false, m_hasFinishedLoading = false;
};

class PaintImageItem : public PaintItemBase {
public:
    using Node::init;
    bool init(const std::string& picture);
    bool isItemTouched(const stage::Touch& touch) const override;

private:
    stage::Point constrained(stage::Point wanted, const stage::Rect& bounds) const override;
    void flipChildObject() override;
};

// A scene file with two timelines: "start", with the sound, when it arrives or is let go, and "idle" whenever
// it has rested for the manager's idle time.
class PaintAnimationItem : public PaintItemBase, private WUX::ZvbAnimationDelegate {
public:
    ~PaintAnimationItem() override;
    using Node::init;
    bool init(const std::string& sceneFile, const std::string& sound);
    void onEnterStage() override;
    bool isItemTouched(const stage::Touch& touch) const override;

    void startOnTouchAnimation() override;
    void startIdleTimer() override;
    void stopRunningAction() override;

private:
    stage::Point constrained(stage::Point wanted, const stage::Rect& bounds) const override;
    void flipChildObject() override;
    void completedAnimationSequenceNamed(WUX::WUZVBAnimationManager&, const std::string& name) override;
    stage::Rect getItemBoundingBox() const;
    bool play(const char* timeline, const char* title);
    void playSound();
    void stopSound();

    static inline int s_soundCount = 0;  // of all items
    stage::Ptr<stage::Node> m_root;
    stage::Ptr<WUX::WUZVBAnimationManager> m_timelines;
    std::string m_soundPath, m_runningTimeline;
    int m_soundId = 0;  // 0 = none is counted
};
