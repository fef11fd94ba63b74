#pragma once

#include "QzNodeDrawer.h"
#include "Sprite.h"

// Shows a picture of an object.
class CQzSprite : public stage::Sprite, public QzNodeDrawer {
public:
    // From a file or, when a sheet is named, the frame of that name in it. Null and a log line without one.
    static CQzSprite* create(const std::string& image, const std::string& sheet, const QzObject& object);
    // The full path of one of its pictures; "" when it is missing. What a child painted on it comes first.
    static std::string lookForFile(const QzObject& object, const std::string& image);

    explicit CQzSprite(const QzObject& object) : QzNodeDrawer(&object) {}
    void draw(stage::Renderer& renderer, const stage::Affine& transform, unsigned flags) override;
};
