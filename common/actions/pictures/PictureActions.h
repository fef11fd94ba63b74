#pragma once

class QzObject;

namespace stage {
class Texture;
}

// Shows another picture in the size of the old one, which fades as content says; null changes nothing.
void changeTexture(const QzObject& object, stage::Texture* texture, float duration, int fadeType);
