#pragma once

class QzObject;

namespace stage {
class Frame;
class Texture;
}  // namespace stage

// Shows another picture in the size of the old one, which fades as content says; null changes nothing.
// The frame is the part of the picture that shows; without one all of it does.
void changeTexture(const QzObject& object, stage::Texture* texture, float duration, int fadeType,
                   stage::Frame* frame = nullptr);
