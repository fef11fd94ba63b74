/*
 * Remembers for numbered groups which picture and colour they show, so that objects with the same
 * group index can share one choice. A number outside the table reads as none.
 */
#pragma once

#include <array>

#include "IImageReplacer.h"

// The image groups of the book. What a group shows outlives the page.
class ImageGroups : public IImageReplacer {
public:
    int getGroupImageIndex(int group) const override { return has(group) ? m_groups[group].image : none; }
    int getGroupColorIndex(int group) const override { return has(group) ? m_groups[group].color : none; }
    void setGroupImageIndex(int group, int image, int color) override;
    void hideAllGroupImages() override { setGroupImageIndex(-1, hidden, hidden); }

    int getNextImageIndex(const QzObject* object) const override;
    void replaceImage(QzObject* object, int image) override;
    void replaceColor(QzColorObject* object, int color) override;
    void replaceSpriteImage(QzObject* object, int image) override;

private:
    struct ImageAndColorIndices {
        // Until something is set, both are none, and the object's own index counts.
        int image = none, color = none;
    };
    static constexpr int count = 100;
    // Group numbers come from object data, so they are checked here before they index the array.
    static bool has(int group) { return group >= 0 && group < count; }

    std::array<ImageAndColorIndices, count> m_groups;
};
