#pragma once

#include "GameScope.h"
#include "ProgressTimer.h"
#include "TextNode.h"

// What shows a child how a level stands. The nodes must outlive these objects, as outlets of their owner do.
namespace arcade {

// Counts the seconds of a level down. It only shows them: the controller ends the level.
class LevelClock {
public:
    struct Face {
        std::vector<stage::TextNode*> labels;  // null ones are left out
        bool showsMinutes = true;              // "1:05", else "65"
        // At 10 seconds the labels turn red and the frame shows the picture; from then on each tick sounds.
        stage::Sprite* frame = nullptr;
        std::string alarmPicture = {}, alarmSound = {};
        bool pulses = false;  // with the sound
    };
    void setUp(Face face, int seconds);
    void show(int seconds);
    int secondsLeft() const { return m_secondsLeft; }
    // It ticks down to 0, or until the scope's timers are cancelled.
    void start(WUX::GameScope& scope, std::function<void()> afterEachTick = {});

private:
    void tick(WUX::GameScope& scope);

    Face m_face;
    int m_secondsLeft = 0, m_timer = 0;
};

// "3, 2, 1": the sprite appears after a wait, shows each step for half a second, and hides before `then`.
struct CountDownStep {
    std::string picture, sound;
};
void countDown(stage::Sprite* sprite, const std::vector<CountDownStep>& steps, WUX::GameScope& scope,
               std::function<void()> then, double wait = 0.5);

float percentOfGoal(double count, int goal);  // 100 at most, and for a goal of 0

// A bar that fills towards a goal.
class GoalBar {
public:
    // Standing on the parent's origin with its lower left corner, or with the middle of its foot.
    enum Direction { rightwards, upwards };
    void setUp(stage::Node* parent, const std::string& picture, Direction direction);
    // For an upward bar: an icon climbs with it, from the position of one mark to the height of the other.
    void carry(stage::Node* icon, const stage::Node* from, const stage::Node* to);

    float percent() const { return m_percent; }
    // Within half a second. A step that is under way is dropped, with its `then`.
    void fillTo(float percent, std::function<void()> then = {});

private:
    stage::Ptr<stage::ProgressTimer> m_bar;
    stage::Node* m_icon = nullptr;
    const stage::Node *m_from = nullptr, *m_to = nullptr;
    float m_percent = 0;
};

// Particles below `holder` that fly from a point of the world to the icon of a bar.
void flyParticles(const std::string& file, stage::Node* holder, stage::Point from, const stage::Node* icon);

}  // namespace arcade
