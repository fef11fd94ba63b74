/*
 * Moves the displays of a level: the clock, the countdown before the start, the goal bar with its
 * icon, and particles that fly to it. The clock ticks by a timer of the caller's scope, while the
 * rest is made of actions on the nodes, so stopping a node's actions also drops what was to follow
 * them. Clock and countdown hold the scope by reference, so it must outlive their timers and
 * actions.
 */
#include "Displays.h"

#include <algorithm>

#include "GameMoves.h"
#include "Journal.h"

using namespace stage;

namespace arcade {

namespace {
constexpr int alarmSeconds = 10;

// Wait and three steps take 0.33 + 0.16 + 0.16 + 0.17 = 0.82 seconds, so a pulse is over before
// the next tick. The clock's frame may be null.
void pulse(Node* node) {
    if (node)
        play(node, delay(0.33), ScaleTo::create(0.16, 1.1f, 0.9f), ScaleTo::create(0.16, 0.95f, 1.05f),
             ScaleTo::create(0.17, 1));
}
}  // namespace

void LevelClock::setUp(Face face, int seconds) {
    m_face = std::move(face);
    // Done once here, so that the loops over the labels need no check.
    std::erase(m_face.labels, nullptr);
    show(seconds);
}

void LevelClock::show(int seconds) {
    m_secondsLeft = seconds;
    // The seconds get a leading zero below 10: 125 becomes "2:05" and 135 becomes "2:15".
    const int rest = seconds % 60;
    for (TextNode* label : m_face.labels)
        label->setText(m_face.showsMinutes
                           ? std::to_string(seconds / 60) + (rest < 10 ? ":0" : ":") + std::to_string(rest)
                           : std::to_string(seconds));
}

void LevelClock::start(WUX::GameScope& scope, std::function<void()> afterEachTick) {
    m_timer = scope.every(1, [this, &scope, afterEachTick = std::move(afterEachTick)](float) {
        tick(scope);
        // Runs after the display has changed, so secondsLeft() already gives the new value, and it
        // also runs for the tick that reaches 0.
        if (afterEachTick) afterEachTick();
    });
}

void LevelClock::tick(WUX::GameScope& scope) {
    show(std::max(m_secondsLeft - 1, 0));
    if (m_secondsLeft == 0) scope.cancel(m_timer);
    if (m_secondsLeft > alarmSeconds) return;
    if (m_secondsLeft == alarmSeconds) {
        showPicture(m_face.frame, m_face.alarmPicture);
        for (TextNode* label : m_face.labels) label->setColor({255, 0, 0});
    }
    // Reached on the ticks that show 10 down to 0, so a clock that runs out sounds 11 times.
    scope.playEffect(m_face.alarmSound);
    if (!m_face.pulses) return;
    pulse(m_face.frame);
    for (TextNode* label : m_face.labels) pulse(label);
}

void countDown(Sprite* sprite, const std::vector<CountDownStep>& steps, WUX::GameScope& scope,
               std::function<void()> then, double wait) {
    // Three steps with a wait of 0.5 take 0.5 + 3 * 0.5 = 2 seconds until `then` is called.
    std::vector<Action*> actions{delay(wait), Show::create()};
    for (const CountDownStep& step : steps) {
        // The step is copied, because the caller's list may be gone by the time the action runs.
        actions.push_back(call([sprite, step, &scope] {
            showPicture(sprite, step.picture);
            scope.playEffect(step.sound);
        }));
        actions.push_back(delay(0.5));
    }
    play(sprite, Sequence::create(actions), Hide::create(), call(std::move(then)));
}

// 3 of 8 gives 37.5 and 9 of 8 gives 100. The test of the goal also avoids dividing by zero.
float percentOfGoal(double count, int goal) {
    return goal > 0 ? float(std::min(count * 100.0 / goal, 100.0)) : 100;
}

void GoalBar::setUp(Node* parent, const std::string& picture, Direction direction) {
    Sprite* sprite = Sprite::create();
    showPicture(sprite, picture);
    m_bar = ProgressTimer::create(sprite);
    m_bar->setName("goalBar");
    m_bar->setType(ProgressTimer::Type::bar);
    // The bar fills from its lower left corner, and the change rate below lets it grow along one
    // axis only.
    m_bar->setMidpoint({0, 0});
    m_bar->setAnchor(direction == upwards ? Point{0.5f, 0} : Point{0, 0});
    m_bar->setBarChangeRate(direction == upwards ? Point{0, 1} : Point{1, 0});
    parent->addChild(m_bar.get());
}

void GoalBar::carry(Node* icon, const Node* from, const Node* to) {
    m_icon = icon;
    m_from = from;
    m_to = to;
}

void GoalBar::fillTo(float percent, std::function<void()> then) {
    m_bar->stopAllActions();
    // The exchange passes on the old goal and stores the new one. A step from 30 to 60 that is cut
    // short by a call for 80 is therefore followed by one from 60 to 80, wherever the bar stood.
    play(m_bar.get(), ProgressFromTo::create(0.5, std::exchange(m_percent, percent), percent),
         then ? call(std::move(then)) : nullptr);
    if (!m_icon) return;
    const Point from = m_from->position();
    // Only the height changes: between marks at 100 and 300, 25 percent puts the icon at 150. It
    // takes as long as the bar, so both arrive together.
    m_icon->run(MoveTo::create(0.5, {from.x, from.y + percent / 100 * (m_to->position().y - from.y)}));
}

void flyParticles(const std::string& file, Node* holder, Point from, const Node* icon) {
    // The start is given in world coordinates and has to be turned into those of the holder, to
    // which the particles are added.
    Node* particles = addParticles(file, holder, holder->toNode(from));
    if (!particles)
        return log(6, "QZ", "Failed to add progress bar particles for particles %s", file.c_str());
    particles->run(MoveTo::create(0.3, positionAt(particles, worldPosition(icon))));
}

}  // namespace arcade
