#include "PageTurn.h"

#include <algorithm>
#include <cmath>

#include "Composites.h"
#include "Director.h"
#include "InstantActions.h"
#include "Scene.h"

namespace stage {

// The page is rolled on a cone whose tip lies below the binding. It opens from a half circle to a line, so
// that the roll gets thinner as it comes to the left.
void PageCurl::update(float progress) {
    constexpr float pi = static_cast<float>(M_PI);
    const float angle = pi / 2 * (1 - std::sqrt(std::clamp(progress, 0.f, 0.9999f)));
    const float sine = std::sin(angle), cosine = std::cos(angle);
    const Size page = Director::get().winSize();
    const float late = std::max(progress - 0.25f, 0.f);
    const float tip = (-100 - 500 * late * late) * std::min(page.width, page.height) / 768;
    for (int i = 0; i <= columns(); ++i)
        for (int j = 0; j <= rows(); ++j) {
            const Vec3 flat = rest(i, j);
            const float distance = std::hypot(flat.x, flat.y - tip), radius = distance * sine;
            const float turned = std::asin(flat.x / distance) / sine;
            const float lifted = radius * (1 - std::cos(turned));
            vertex(i, j) = {turned <= pi ? radius * std::sin(turned) : 0, distance + tip - sine * lifted,
                            std::max(0.5f, cosine * lifted / GridMesh::flattened)};
        }
}

void PageTurn::init(double seconds, Scene* incoming, bool backwards) {
    Transition::init(seconds, incoming);
    m_backwards = backwards;
}

PageTurn::Grid PageTurn::grid() {
    const Size window = Director::get().winSize();
    return window.width > window.height ? Grid{16, 12} : Grid{12, 16};
}

void PageTurn::begin() {
    const auto [columns, rows] = grid();
    turn(PageCurl::create(columns, rows, seconds()));
}

void PageTurn::turn(GridAction* curl) {
    m_turning = m_backwards
                    ? static_cast<Action*>(Sequence::create(Show::create(), ReverseTime::create(curl)))
                    : curl;
    if (m_backwards) incoming()->setVisible(false);  // until it is bent
    if (Scene* turned = m_backwards ? incoming() : outgoing()) turned->run(m_turning.get());
}

void PageTurn::finish() {
    // Whatever has become of the action: the new page lies flat.
    if (m_turning) m_turning->stop();
    incoming()->setSheet(nullptr);
    incoming()->setVisible(true);
    Transition::finish();
}

}  // namespace stage
