/*
 * Shows a rectangle of a texture, either whole or cut into strips so that its corners keep their
 * size. The ways to set a picture meet in setTexture, which resets the rectangle to the full
 * texture; frames and explicit rectangles then narrow it. Sizes in pixels become points through
 * m_pixelSize. When drawing, texturePart turns the rectangle into fractions of the texture.
 */
#include "Sprite.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "Director.h"
#include "FrameCache.h"
#include "Journal.h"
#include "Post.h"
#include "Renderer.h"
#include "TextureCache.h"

namespace stage {

namespace {
// A piece of a side, in points, and the part of the picture that it shows.
struct Strip {
    float from, to, begin, end;
};

// Both ends of a stretched side are as long as the corner. What is too short for the picture leaves out its
// middle, and what would stretch that more than three times repeats it.
std::vector<Strip> strips(float side, float picture, float corner) {
    const bool isShort = side < picture;
    // A side of 30 for a picture of 50 shows 15 from either end, each 0.3 of the picture; the 20
    // between are left out.
    const float end = isShort ? side / 2 : corner, part = end / picture;
    // At least 1, as corners may use up the whole picture and the room is divided by this.
    const float room = side - 2 * end, middle = std::max(1.f, picture - 2 * end);
    // For a picture of 30 with corners of 10, a side of 130 leaves room 110 and repeats the middle
    // 11 times; a side of 45 leaves 25 and stretches it once.
    const int repeats = isShort ? 0 : room > 3 * middle ? int(room / middle) : 1;
    std::vector<Strip> result{{0, end, 0, part}};
    for (int i = 0; i < repeats; ++i)
        result.push_back({end + room * float(i) / float(repeats), end + room * float(i + 1) / float(repeats),
                          part, 1 - part});
    result.push_back({side - end, side, 1 - part, 1});
    return result;
}
}  // namespace

Sprite* Sprite::createWithFrame(const std::string& name) {
    return create(Director::get().frames().frame(name));
}

bool Sprite::init(const std::string& path) { return init() && setPicture(path); }
bool Sprite::init(Texture* texture) { return init() && setPicture(texture); }
bool Sprite::init(Frame* frame) { return init() && setFrame(frame); }

bool Sprite::init(Texture* texture, const Rect& rect) {
    if (!init() || !setPicture(texture)) return false;
    setTextureRect(rect);
    return true;
}

bool Sprite::setTexture(Texture* texture) {
    if (!texture) return false;
    // Only the first texture sets the size; a later one is fitted into the size the sprite has.
    // setPicture takes the new size in any case.
    if (!m_texture) takeSize(texture->size());
    m_texture = texture;
    m_rect = {0, 0, texture->size().width, texture->size().height};
    return true;
}

bool Sprite::setPicture(Texture* texture) {
    if (!setTexture(texture)) return false;
    takeSize(texture->size());
    return true;
}

// A name without a file may be that of a frame in a sheet that was added.
bool Sprite::setPicture(const std::string& path) {
    Frame* frame = Director::get().frames().find(path);
    // If both a file and a frame have this name, the file wins.
    if (frame && resolveFile(path).empty()) return setFrame(frame);
    return setPicture(Director::get().textures().add(path));
}

bool Sprite::setFrame(Frame* frame) {
    if (!frame || !setTexture(frame->texture())) return false;
    // Has to come after setTexture, which has just set the rectangle to the whole texture.
    setTextureRect(frame->rect());
    return true;
}

bool Sprite::setFrame(const std::string& name) { return setFrame(Director::get().frames().frame(name)); }

void Sprite::setTextureRect(const Rect& rect) {
    m_rect = rect;
    takeSize(rect.size());
}

void Sprite::takeSize(Size pixels) {
    setContentSize({pixels.width * m_pixelSize, pixels.height * m_pixelSize});
}

void Sprite::setPixelSize(float points) {
    // Scales the present size instead of taking it from the picture, so a stretched sprite stays
    // stretched: from 1 to 2 points a width of 30 becomes 60.
    const float growth = points / std::exchange(m_pixelSize, points);
    setContentSize({contentSize().width * growth, contentSize().height * growth});
}

void Sprite::setBlend(Blend blend) {
    if (blend.valid())
        m_blend = blend;
    else
        log(6, "stage", "there is no blending %d, %d", blend.source, blend.destination);
}

Rect Sprite::texturePart() const {
    if (!m_texture) return {};
    const Size size = m_texture->size();
    Rect part{m_rect.x / size.width, m_rect.y / size.height, m_rect.width / size.width,
              m_rect.height / size.height};
    // A flip starts at the far edge and runs back: x 0.25 with width 0.5 becomes x 0.75 with width
    // -0.5.
    if (m_flipX) part = {part.maxX(), part.y, -part.width, part.height};
    if (m_flipY) part = {part.x, part.maxY(), part.width, -part.height};
    return part;
}

void Sprite::draw(Renderer& renderer, const Affine& transform, unsigned) {
    const uint8_t opacity = shownOpacity();
    // With another blending even a sprite of opacity 0 may change what is below, so it is skipped
    // only with the default one.
    if (!m_texture || (opacity == 0 && m_blend == Blend{})) return;
    const Size size = contentSize();
    const Rect part = texturePart();
    const auto draw = [&](const Strip& across, const Strip& down) {
        // Strips count down from the top, but the node's y grows upwards, hence the height minus
        // the strip's end.
        renderer.rectangle(m_texture.get(), m_blend, transform,
                           {across.from, size.height - down.to, across.to - across.from, down.to - down.from},
                           {part.x + across.begin * part.width, part.y + down.begin * part.height,
                            (across.end - across.begin) * part.width, (down.end - down.begin) * part.height},
                           premultiplied(color(), opacity), globalZ());
    };
    if (m_corner == 0) return draw({0, size.width, 0, 1}, {0, size.height, 0, 1});
    // Gives 3 x 3 pieces if both sides are long enough and neither middle repeats; a side that is
    // too short has just two strips.
    for (const Strip& across : strips(size.width, m_rect.width * m_pixelSize, m_corner * m_pixelSize))
        for (const Strip& down : strips(size.height, m_rect.height * m_pixelSize, m_corner * m_pixelSize))
            draw(across, down);
}

}  // namespace stage
