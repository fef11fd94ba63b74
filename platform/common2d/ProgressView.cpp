/*
 * Shows a value as a bar that glides to its share of a total, with stars at the goals. `init`
 * builds the pictures from the model's dictionary and places the stars once, so the total and the
 * goals must be set before it. `update` then changes only the bar and the stars' pictures.
 */
#include "ProgressView.h"

#include <algorithm>

#include "Actions.h"

using namespace stage;

namespace Qz2dCommon {

namespace {
std::string& lastProgressError() {
    static std::string message;
    return message;
}
}  // namespace

float ProgressViewModel::share(float value) const {
    // With a total of 200, 50 gives 0.25 and 300 gives 1.
    return m_total > 0 ? std::clamp(value / m_total, 0.f, 1.f) : 1;
}

const std::string& ProgressView::getLastErrorMsg() { return lastProgressError(); }

bool ProgressView::init(ProgressViewModel* model) {
    const std::string file = model ? model->m_look->stringForKey("bar") : "";
    Sprite* filling = file.empty() ? nullptr : Sprite::create(file);
    // Also covers a missing model, which leaves the file name empty. The message stays until the
    // next failure; success doesn't clear it.
    if (!filling) {
        lastProgressError() = model ? "The picture of its bar, \"" + file + "\", can't be read"
                                    : "The configuration doesn't describe it";
        return false;
    }
    m_model = model;
    addPicture("frame");
    const Point way = model->m_look->boolForKey("vertical") ? Point{0, 1} : Point{1, 0};
    m_bar = ProgressTimer::create(filling);
    m_bar->setType(ProgressTimer::Type::bar);
    m_bar->setMidpoint({0, 0});
    m_bar->setBarChangeRate(way);
    addChild(m_bar.get());

    const Point length{way.x * filling->contentSize().width, way.y * filling->contentSize().height};
    for (const auto& [number, goal] : model->m_goals)
        if (Sprite* star = addPicture("star")) {
            // The bar is centred on the origin, hence the half: on a horizontal bar 200 wide, a
            // goal at 0.75 lies at x = 50.
            star->setPosition(length * (model->share(goal) - 0.5f));
            m_stars.emplace_back(goal, star);
        }
    return true;
}

Sprite* ProgressView::addPicture(const char* key) {
    const std::string file = m_model->m_look->stringForKey(key);
    Sprite* sprite = file.empty() ? nullptr : Sprite::create(file);
    if (sprite) addChild(sprite);
    return sprite;
}

void ProgressView::update(float value, float seconds) {
    // The new glide starts from the percentage shown now, so an update in the middle of another
    // doesn't make the bar jump.
    m_bar->stopAllActions();
    m_bar->run(ProgressFromTo::create(seconds, m_bar->percentage(), 100 * m_model->share(value)));
    // Stars follow the new value at once, without waiting for the bar, and change back when it
    // falls below their goal.
    for (const auto& [goal, star] : m_stars)
        if (const std::string file = m_model->m_look->stringForKey(value >= goal ? "starDone" : "star");
            !file.empty())
            star->setPicture(file);
}

}  // namespace Qz2dCommon
