#pragma once

#include <map>

#include "Dispatcher.h"
#include "PaintSceneView.h"
#include "ShakeToPaintController.h"

namespace WUX {
class Behavior;
struct QzTouch;
}  // namespace WUX

// The fingers on the paint game that no menu and no object of the page has taken. Each gets a role when it
// comes down. It paints with the model's tool: strokes, fills or rockets.
class PaintingFingers : public virtual stage::Counted {
public:
    // All three must last until `stop`.
    PaintingFingers(PaintSceneView& view, MuteController& sounds, ShakeToPaintController& fireworks);
    ~PaintingFingers() override;
    void start();
    void stop();

    // --- What scripts choose
    void setBehavior(WUX::Behavior* behavior);                // hears of every finger above the bar
    void setBrush(const std::string& file);                   // "" = the model's
    void setStamping(bool stamps) { m_isStamping = stamps; }  // a finger paints only where it lifts

private:
    using Touches = stage::MultiTouchListener::Touches;
    enum class Role {
        paints,
        holdsSticker,
        helpsWithSticker,  // it came while a sticker was held, and never paints
        zooms,
    };

    void handleTouches(const Touches& touches, const stage::TouchEvent& event);
    bool isForCanvas(const stage::Touch& touch, stage::TouchEvent::Phase phase);
    void tellBehavior(const stage::Touch& touch, stage::TouchEvent::Phase phase);
    bool anyFinger(Role role) const;
    void began(stage::Touch& touch);
    void moved(stage::Touch& touch);
    void ended(stage::Touch& touch, bool isCancelled);

    void paintAlong(stage::Point from, stage::Point to);
    void paintAt(stage::Point point);
    void drawLine(stage::Point from, stage::Point to);
    void addParticlesOnPoint(stage::Point point);
    void playPaintingSound();

    PaintSceneView& m_view;
    MuteController& m_sounds;
    ShakeToPaintController& m_fireworks;
    stage::Ptr<stage::MultiTouchListener> m_listener;  // null once stopped
    WUX::GameScope m_delayed;
    stage::Weak<WUX::Behavior> m_behaviorDelegate;
    stage::Ptr<WUPaintEngine::BrushSprite> m_currentBrushType;
    stage::Ptr<stage::Sprite> m_brushStick;  // follows the finger; may be null
    bool m_isStamping = false;

    std::map<int, Role> m_fingers;  // by id
    stage::Color4 m_touchColor;     // of fills, drops and the stick; strokes ask the model for each segment
    int m_sfxIndex = 0;
};
