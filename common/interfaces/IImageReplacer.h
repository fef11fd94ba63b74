#pragma once

class QzColorObject;
class QzObject;

// Which image objects show. Objects of one image group, 0 to 99, show the same one on every page.
class IImageReplacer {
public:
    // Instead of an index.
    static constexpr int none = -1;    // the group has no image of its own
    static constexpr int hidden = -2;  // the group's objects don't show
    static constexpr int unchanged = -3;

    // Tag of the action that runs on an object's node while a copy of its next image flies there.
    static constexpr int flight = 22337;

    virtual ~IImageReplacer() = default;

    virtual int getGroupImageIndex(int group) const = 0;
    virtual int getGroupColorIndex(int group) const = 0;
    virtual void setGroupImageIndex(int group, int image, int color) = 0;  // group −1 = all of them
    virtual void hideAllGroupImages() = 0;

    virtual int getNextImageIndex(const QzObject* object) const = 0;
    virtual void replaceImage(QzObject* object, int image) = 0;  // remembers it; the next build shows it
    virtual void replaceColor(QzColorObject* object, int color) = 0;

    // The same, and at once on the object's engine node; −1 = the next one. `hidden` waits for a new node.
    virtual void replaceSpriteImage(QzObject* object, int image) = 0;
};
