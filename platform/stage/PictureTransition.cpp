/*
 * Draws a change of scenes by rendering both into pictures every frame. Capturing a scene also
 * puts its page back at rest; then the effect sets places and opacities, and the pages are drawn
 * with the upper one last. createTransition finds the effect in a table by its number.
 */
#include "PictureTransition.h"

#include <algorithm>
#include <cmath>

#include "Director.h"
#include "Scene.h"
#include "View.h"

namespace stage {

namespace {
using Page = PictureTransition::Page;

uint8_t opacity(float part) { return static_cast<uint8_t>(std::lround(255 * std::clamp(part, 0.f, 1.f))); }

// The old page fades out in the first half, the new one in during the second: at 0.25 they have
// 128 and 0, at 0.5 both 0. Values outside 0 to 1 rely on the clamp in opacity().
void fade(float progress, Size, Page& outgoing, Page& incoming) {
    outgoing.opacity = opacity(1 - 2 * progress);
    incoming.opacity = opacity(2 * progress - 1);
}

void crossFade(float progress, Size, Page&, Page& incoming) { incoming.opacity = opacity(progress); }

// From the side where x or y is −1 or 1.
template <int x, int y>
void moveIn(float progress, Size size, Page&, Page& incoming) {
    // With y = -1, a height of 800 and progress 0.25, the page lies 600 below its place.
    incoming.mesh.move(x * size.width * (1 - progress), y * size.height * (1 - progress));
}

constexpr std::pair<int, PictureTransition::Effect> effects[] = {{4, fade},          {7, moveIn<0, -1>},
                                                                 {8, moveIn<0, 1>},  {9, moveIn<-1, 0>},
                                                                 {10, moveIn<1, 0>}, {15, crossFade}};

void capture(Renderer& renderer, Scene* scene, Page& page) {
    const View& view = Director::get().view();
    const Size size = view.designSize();
    // Set anew each frame, because move() adds to what is there and an effect may touch only one
    // page.
    page.mesh.init(1, 1, size);
    page.opacity = 255;
    if (!page.picture) {
        const Rect frame = view.toFrame({0, 0, size.width, size.height});  // as sharp as without a transition
        page.picture = RenderTexture::create(static_cast<int>(std::ceil(frame.width)),
                                             static_cast<int>(std::ceil(frame.height)));
    }
    if (!page.picture) return;  // a hidden window
    page.picture->setView(size);
    page.picture->begin(0, 0, 0, 1);
    if (scene) scene->visit(renderer, {}, 0);
    page.picture->end();
}
}  // namespace

void PictureTransition::draw(Renderer& renderer) {
    capture(renderer, outgoing(), m_outgoing);
    capture(renderer, incoming(), m_incoming);
    m_effect(progress(), Director::get().winSize(), m_outgoing, m_incoming);
    const Page* pages[] = {&m_outgoing, &m_incoming};
    if (!incomingOnTop()) std::swap(pages[0], pages[1]);
    for (const Page* page : pages)
        if (page->picture) page->mesh.draw(renderer, page->picture->texture(), page->opacity);
}

Transition* createTransition(int id, double seconds, Scene* incoming) {
    for (const auto& [number, effect] : effects) {
        if (number != id) continue;
        const auto transition = make<PictureTransition>(seconds, incoming, effect);
        // Keeps the object alive past this function, whose own Ptr ends with the return.
        releaseLater(transition);
        return transition.get();
    }
    return nullptr;
}

}  // namespace stage
