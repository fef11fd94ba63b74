/*
 * Works out a whole throw in advance and then plays it by frame number. init turns a flick into a
 * start, a straight way, a bow and a wind drift, all in the page's space; moveAndScale evaluates
 * that curve for the next frame and converts the result back to the space of the sprite's parent.
 * The caller has to call moveAndScale once per frame. m_sprite is also the mark that a throw is
 * under way, so it is set last before the first report and cleared before the final one.
 */
#include "TossingEngine.h"

#include <algorithm>
#include <cmath>

#include "Director.h"
#include "NotificationCenter.h"

namespace WUX {

using stage::Point;

namespace {
constexpr float hardestFlick = 2.5f;  // window heights per second
constexpr float leastArc = 20;        // percent of the window's height

double secondsOf(timeval time) { return double(time.tv_sec) + double(time.tv_usec) / 1e6; }

void postUnlessEmpty(const std::string& name) {
    if (!name.empty()) NotificationCenter::sharedNotificationCenter().post(name);
}
}  // namespace

// Rounding to whole microseconds before splitting keeps tv_usec below a million: 1.9999999 s
// becomes {2, 0}.
timeval TossingEngine::now() {
    const long long microseconds = std::llround(stage::Director::get().moment() * 1e6);
    return {microseconds / 1'000'000, microseconds % 1'000'000};
}

Point TossingEngine::pagePoint(float x, float y) const {
    const stage::Size page = m_page ? m_page->contentSize() : stage::Director::get().winSize();
    return {page.width * x / 100, page.height * y / 100};
}

// A position counts in the parent's space, so it goes through the world into the page; without a
// page the world itself is the page.
stage::Affine TossingEngine::toPage(const stage::Node& sprite) const {
    return m_page ? m_page->worldToNode() * sprite.parentToWorld() : sprite.parentToWorld();
}

bool TossingEngine::init(stage::Node* sprite, C3DPoint began, C3DPoint ended, timeval beganAt,
                         timeval endedAt, float gravityX, float gravityY, float gravityZ, float tossSeconds,
                         float maxTossSeconds, float maxImpactHeight, float minImpactHeight,
                         const std::string& id, const std::string& startName, const std::string& endName,
                         const std::string& noTossName) {
    // Comes before any member is written, so a second flick leaves the flying throw as it is.
    if (!sprite || isMoving()) return false;
    const Point flick{ended.x - began.x, ended.y - began.y};
    // Subtracted as doubles: a float can't hold a large count of seconds together with its
    // microseconds.
    const auto seconds = float(secondsOf(endedAt) - secondsOf(beganAt));
    // A start time of zero stands for a flick that never began.
    if (secondsOf(beganAt) == 0 || seconds > maxTossSeconds || !(flick.y > 0)) {
        postUnlessEmpty(noTossName);
        return false;
    }

    const auto frame = float(stage::Director::get().frameInterval());
    // A flick of 384 points in 0.4 s on a page 768 high makes 960 of the 1920 points per second
    // that count as hardest, so 0.5. Taking at least one frame as its duration avoids a division
    // by zero.
    const float strength =
        std::min(flick.y / std::max(seconds, frame) / pagePoint(0, 100 * hardestFlick).y, 1.f);
    const float fall = tossSeconds * tossSeconds / 2;  // under a gravity of 1
    m_from = toPage(*sprite) * sprite->position();
    m_way.y = pagePoint(0, std::lerp(minImpactHeight, maxImpactHeight, strength)).y - m_from.y;
    // Sideways grows in the same ratio as the rise: a flick of (50, 100) with a rise of 300 goes
    // 150 sideways. A target below the start would turn the ratio negative, so it is at least 1.
    m_way.x = flick.x * std::max(m_way.y / flick.y, 1.f);
    // More than a quarter of the rise, so that it comes down on its target.
    m_bow = {m_curve * m_way.x,
             std::max(m_way.y, 0.f) / 4 + pagePoint(0, leastArc + std::abs(gravityY) * fall / 4).y};
    m_wind = pagePoint(gravityX * fall, 0).x;
    m_scale = {sprite->scaleX(), sprite->scaleY()};
    m_endScale = std::clamp(0.5f - gravityZ * fall / 100, 0.1f, 1.f);
    m_frame = 0;
    // At least one frame, because moveAndScale divides by this number; the upper limit keeps the
    // conversion to int in range.
    m_frames = tossSeconds > frame ? int(std::min(std::round(tossSeconds / frame), 1e6f)) : 1;
    m_sprite = sprite;
    m_id = id;
    m_endName = endName;
    report(*sprite, startName, "tossingEngineMoveBegin");
    return true;
}

void TossingEngine::moveAndScale() {
    stage::Node* sprite = m_sprite.get();
    if (!sprite) return;
    const float done = float(++m_frame) / float(m_frames);
    // The factor is 0 at both ends and 1 halfway, so the bow changes neither start nor target.
    Point place = m_from + m_way * done + m_bow * (4 * done * (1 - done));
    // Wind grows with the square of the time, as under a steady push. Should the left boundary
    // exceed the right one, the left one wins.
    place.x =
        std::max(pagePoint(m_left, 0).x, std::min(place.x + m_wind * done * done, pagePoint(m_right, 0).x));
    sprite->setPosition(toPage(*sprite).inverted() * place);
    const Point scale = m_scale * std::lerp(1.f, m_endScale, done);
    sprite->setScale(scale.x, scale.y);
    if (m_frame < m_frames) return;
    // Cleared first, so that an observer of the end can already start the next throw.
    m_sprite = nullptr;
    report(*sprite, m_endName, "tossingEngineMoveDone");
}

// An observer of the first name may throw the sprite again, or remove it and this engine with it.
void TossingEngine::report(stage::Node& sprite, std::string ownName, const char* name) const {
    // Keeps the sprite alive through both posts, whatever an observer does with it.
    const stage::Ptr<stage::Node> alive = &sprite;
    const bool hadParent = sprite.parent();
    // Built before the first post, since m_id may belong to another throw, or be gone, after it.
    const stage::Ptr<NotificationData> data =
        NotificationData::create()->set("id", m_id)->set("boundingBox", sprite.boundingBox());
    postUnlessEmpty(ownName);
    // A sprite taken from its parent during the first post gets no second one; one that had no
    // parent to begin with still does.
    if (!hadParent || sprite.parent()) NotificationCenter::sharedNotificationCenter().post(name, data.get());
}

}  // namespace WUX
