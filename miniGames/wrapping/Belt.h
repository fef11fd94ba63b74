#pragma once

#include "WrappingGameModel.h"

namespace WrappingGame {

// A row of pictures that slide along a line. A place on it is its distance from `data.start`, also
// when the belt is reversed.
class Belt {
public:
    Belt(const BeltData& beltData, stage::Node* parent);  // one without a length or a picture is empty
    bool isEmpty() const { return m_parts.empty(); }

    // By whole points. Where a step would round to none, the rest is carried to the next frame. `speed` is
    // that of the game.
    void move(float speed, float seconds);
    float lastStep() const { return m_lastStep; }
    void reverse() { m_isReversed = !m_isReversed; }

    float length() const { return m_length; }
    float start() const { return m_isReversed ? m_length : 0; }
    stage::Point pointAt(float distance) const { return data.start + m_direction * distance; }
    float angle() const { return m_angle; }  // that keeps a picture upright
    stage::Point drawOffset() const;         // across the line

    const BeltData data;

private:
    struct Part {
        stage::Ptr<stage::Sprite> sprite;
        float distance;
    };
    std::vector<Part> m_parts;
    stage::Point m_direction;
    float m_length, m_angle = 0, m_partLength = 0, m_carried = 0, m_lastStep = 0;
    bool m_isReversed = false;
};

}  // namespace WrappingGame
