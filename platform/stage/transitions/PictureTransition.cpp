/*
 * Plays a change of scene as two pictures. For each frame both scenes are captured into flat
 * sheets, one effect function moves, fades or cuts up the sheets for the current progress, and
 * they are drawn with the lower one first. Effects start from the flat sheet and keep nothing
 * between frames, so `capture` has to run before the effect.
 */
#include "PictureTransition.h"

#include <algorithm>
#include <cmath>

#include "Ease.h"
#include "PageTurn.h"
#include "Scene.h"

namespace stage {

namespace {

// Clamping comes first, so effects may pass parts outside 0 to 1: `fade` at 0.25 gives 0.5 for the
// old page, which becomes 128, and −0.5 for the new one, which becomes 0.
uint8_t opacity(float part) { return static_cast<uint8_t>(std::lround(255 * std::clamp(part, 0.f, 1.f))); }

// Begins and ends gently.
float soft(float progress) { return static_cast<float>(Ease::at(progress, Ease::sineInOut, 0)); }

void fade(float progress, Size, BentPage& outgoing, BentPage& incoming) {
    outgoing.opacity = opacity(1 - 2 * progress);
    incoming.opacity = opacity(2 * progress - 1);
}

void crossFade(float progress, Size, BentPage&, BentPage& incoming) { incoming.opacity = opacity(progress); }

// From the side where x or y is −1 or 1.
template <int x, int y>
void moveIn(float progress, Size size, BentPage&, BentPage& incoming) {
    incoming.mesh.move(x * size.width * (1 - progress), y * size.height * (1 - progress));
}

// --- Flips: the pages are the two sides of one sheet that turns about its middle. The side that `up` points
// to rises and goes over.

void flip(float progress, BentPage& outgoing, BentPage& incoming, Point up) {
    const float angle = soft(progress) * static_cast<float>(M_PI);
    // The pictures change places at the quarter turn, where the sheet is seen edge-on and has no
    // height.
    const bool second = angle > static_cast<float>(M_PI) / 2;
    (second ? outgoing : incoming).opacity = 0;
    GridMesh& mesh = second ? incoming.mesh : outgoing.mesh;
    const Point middle{mesh.size().width / 2, mesh.size().height / 2};
    // Indices 0 and 1 reach all the corners only while the mesh is a single cell.
    for (int i = 0; i <= 1; ++i)
        for (int j = 0; j <= 1; ++j) {
            Vec3& corner = mesh.vertex(i, j);
            const float height = (corner.x - middle.x) * up.x + (corner.y - middle.y) * up.y;
            // At 60 degrees the cosine is 0.5, so a corner 400 from the middle is pulled in by
            // 200. The absolute value keeps the new page upright in the second half. There its
            // `up` side is the one lying lower, hence the changed sign of z.
            const float pulled = height * (1 - std::abs(std::cos(angle)));
            corner = {corner.x - up.x * pulled, corner.y - up.y * pulled,
                      (second ? -height : height) * std::sin(angle) / GridMesh::flattened};
        }
}

void flipRightOver(float progress, Size, BentPage& outgoing, BentPage& incoming) {
    flip(progress, outgoing, incoming, {1, 0});
}

void flipUpperOver(float progress, Size, BentPage& outgoing, BentPage& incoming) {
    flip(progress, outgoing, incoming, {0, 1});
}

void flipAngular(float progress, Size size, BentPage& outgoing, BentPage& incoming) {
    const Point left{-size.height, size.width};  // square to the diagonal
    // `flip` measures heights along this, so its length must be 1. A window of 1024 by 768 gives
    // (−0.6, 0.8): the upper left rises.
    flip(progress, outgoing, incoming, left / left.length());
}

// --- Sizes and tiles

void scale(BentPage& sheet, float factor, Point about) {
    for (int i = 0; i <= 1; ++i)
        for (int j = 0; j <= 1; ++j) {
            Vec3& corner = sheet.mesh.vertex(i, j);
            corner.x = about.x + (corner.x - about.x) * factor;
            corner.y = about.y + (corner.y - about.y) * factor;
        }
}

void shrinkGrow(float progress, Size size, BentPage& outgoing, BentPage& incoming) {
    scale(outgoing, 1 - soft(progress), {size.width * 2 / 3, size.height / 2});
    scale(incoming, soft(progress), {size.width / 3, size.height / 2});
}

// The old page goes in a wave, `way` tells where to. What is left of its tiles shrinks towards their middle.
void tiles(float progress, Size size, BentPage& outgoing, Point way) {
    constexpr float wave = 0.4f;  // how much of the page it covers
    const int columns = size.width > size.height ? 16 : 12, rows = 28 - columns;
    outgoing.flatten(columns, rows);
    for (int i = 0; i < columns; ++i)
        for (int j = 0; j < rows; ++j) {
            const float place = way.x * static_cast<float>(i) / static_cast<float>(columns) +
                                way.y * static_cast<float>(j) / static_cast<float>(rows);
            // Halfway through, tiles with a place up to 0.3 are gone, one at 0.5 has half left,
            // and from 0.7 on they are whole. The factor 1 + wave brings the last tiles to 0 by
            // progress 1.
            const float left = std::clamp((place + wave - progress * (1 + wave)) / wave, 0.f, 1.f);
            // A wave that goes straight up leaves the width alone, so its tiles thin out to flat
            // strips.
            outgoing.mesh.share(i, j) = {way.x > 0 ? left : 1, left};
        }
}

void fadeTopRight(float progress, Size size, BentPage& outgoing, BentPage&) {
    tiles(progress, size, outgoing, {0.5f, 0.5f});
}

void fadeUp(float progress, Size size, BentPage& outgoing, BentPage&) {
    tiles(progress, size, outgoing, {0, 1});
}

// Numbers 11 and 12 keep the old page on top, as the new one appears in the gaps between its
// tiles.
constexpr struct {
    int id;
    PictureTransition::Effect effect;
    bool incomingOnTop = true;
} effects[] = {{4, fade},           {5, flipAngular},    {6, shrinkGrow},     {7, moveIn<0, -1>},
               {8, moveIn<0, 1>},   {9, moveIn<-1, 0>},  {10, moveIn<1, 0>},  {11, fadeTopRight, false},
               {12, fadeUp, false}, {13, flipRightOver}, {14, flipUpperOver}, {15, crossFade}};

void capture(Renderer& renderer, Scene* scene, BentPage& sheet) {
    sheet.flatten();
    if (!sheet.begin()) return;
    if (scene) scene->visit(renderer, {}, 0);
    sheet.end();
}
}  // namespace

void PictureTransition::draw(Renderer& renderer) {
    capture(renderer, outgoing(), m_outgoing);
    capture(renderer, incoming(), m_incoming);
    m_effect(progress(), m_outgoing.mesh.size(), m_outgoing, m_incoming);
    (m_incomingOnTop ? m_outgoing : m_incoming).draw(renderer);
    (m_incomingOnTop ? m_incoming : m_outgoing).draw(renderer);
}

Transition* createTransition(int id, double seconds, Scene* incoming) {
    Ptr<Transition> transition;
    if (id == 0 || id == 1) transition = make<PageTurn>(seconds, incoming, id == 1);
    for (const auto& row : effects)
        if (row.id == id)
            transition = make<PictureTransition>(seconds, incoming, row.effect, row.incomingOnTop);
    // The local reference ends with this function, so the object is handed on here for the caller
    // to receive it alive.
    releaseLater(transition);
    return transition.get();
}

}  // namespace stage
