/*
 * Lays copies of one picture end to end along a line and slides them by whole points, so that the
 * row seems endless. Each part keeps only its distance from the start, and pointAt turns that into
 * a place. The constructor lays out the row, and move shifts it and leaves the step it made in
 * m_lastStep for whatever rides on the belt.
 */
#include "Belt.h"

#include <cmath>
#include <numbers>

#include "GameHelpers.h"
#include "Journal.h"
#include "qzLog.h"

namespace WrappingGame {

using namespace stage;

namespace {
constexpr float degreesPerRadian = 180 / std::numbers::pi_v<float>;
constexpr float mostParts = 10'000;
}  // namespace

Belt::Belt(const BeltData& beltData, Node* parent) : data(beltData), m_length(data.start.distance(data.end)) {
    const Sprite* picture = Sprite::create(data.imagePath);
    m_partLength = picture ? picture->contentSize().width : 0;
    // Without a picture the part length is 0 and the second comparison fails. The negated form
    // also turns away a length that is not a number.
    if (!(m_length > 0 && m_length < mostParts * m_partLength)) {
        log(6, "QZ", "The belt of \"%s\" stays empty: it has no length, or no picture to fill it with",
            data.imagePath.c_str());
        return;
    }
    m_direction = (data.end - data.start) / m_length;
    const float rise =
        std::atan2(m_direction.x < 0 ? -m_direction.y : m_direction.y, std::abs(m_direction.x)) *
        degreesPerRadian;
    // A belt that runs left is mirrored first, so the picture never hangs upside down: a direction
    // of (0.6, 0.8) gives about 307 degrees, and (-0.6, 0.8) about 53.
    m_angle = rise > 0 ? 360 - rise : -rise;
    // The row is at least one part longer than the line, which hides the wrapping. A length of 250
    // with parts of 100 gives four, at 250, 150, 50 and -50.
    for (int i = 0; i <= int(std::ceil(m_length / m_partLength)); ++i) {
        const Part& part = m_parts.emplace_back(
            Part{Sprite::create(picture->texture()), m_length - float(i) * m_partLength});
        part.sprite->setRotation(m_angle);
        part.sprite->setPosition(pointAt(part.distance));
        parent->addChild(part.sprite.get());
        qzPrint("createBelt:: belt part %d position - x:%f y:%f", i, part.sprite->position().x,
                part.sprite->position().y);
    }
}

void Belt::move(float speed, float seconds) {
    const float step = data.speed * speed * seconds * (m_isReversed ? -1.f : 1.f);
    const bool isSlow = std::abs(step) < 0.5f;
    // Steps of 0.2 add up to 0.2, 0.4 and 0.6; the third moves the belt by 1 and carries -0.4 on.
    const float way = isSlow ? m_carried + step : step;
    m_lastStep = std::round(way);
    m_carried = isSlow ? way - m_lastStep : 0;
    // A part that has left the line goes to the other end of the row.
    const float row = m_partLength * float(m_parts.size());
    for (Part& part : m_parts) {
        part.distance += m_lastStep;
        const float beyond = (m_lastStep > 0 ? part.distance - m_length : -part.distance) - m_partLength / 2;
        // With a length of 250 and a row of 400, a part of 100 that reaches 300 goes to -100. The
        // floor covers a step longer than the whole row. Without a step there is no direction, and
        // a part resting at -50 would be thrown out of the row.
        if (m_lastStep != 0 && beyond >= 0)
            part.distance -= std::copysign(row * (std::floor(beyond / row) + 1), m_lastStep);
        part.sprite->setPosition(pointAt(part.distance));
    }
}

Point Belt::drawOffset() const {
    // The sine and cosine are set crosswise to give the direction across the belt: at an angle of
    // 0 the whole offset goes into y.
    const float across = getRandomFloatInRange(-data.maxOffset, data.maxOffset),
                radians = m_angle / degreesPerRadian;
    return {std::round(across * std::sin(radians)), std::round(across * std::cos(radians))};
}

}  // namespace WrappingGame
