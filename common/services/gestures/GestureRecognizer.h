#pragma once

#include <vector>

#include "Gestures.h"

class QzLayer;

namespace qzServices {

class GestureListener;

// Brings gestures to all who want them; the engine itself tells only one.
class GestureRecognizer : public stage::GestureSink {
public:
    static GestureRecognizer& Instance();

    // The newest listener hears first. A pan takes this many fingers at least; only a listener to pans that
    // asks for swipes hears of them.
    void listen(GestureListener& listener, Gesture gesture, int minTouches = 1, bool swipes = true);
    void stop(GestureListener& listener);

    // The same for gestures that content names (CGesturesData), as the layer's record wants them. Gestures
    // begin only in the area of the layer that was the last to start listening, as long as it listens.
    void listen(GestureListener& listener, const QzLayer& layer, int gestures);
    void stop(GestureListener& listener, int gestures);

    // What covers the page decides where gestures begin, in frame pixels, until it gives that back; an empty
    // area ends them all. The newest claim counts, and giving back what was never claimed does nothing.
    void setActiveRect(const void* owner, const stage::Rect& area);
    void restoreActiveRect(const void* owner);

    // One of its objects follows the finger: gestures that begin now mean nothing. Null: none does any more.
    void setFingerOwner(const GestureListener* listener) { m_fingerOwner = listener; }

    void pinchStarted() override;
    void pinched(float scale, stage::Point centre) override;
    void panStarted() override;
    void panned(stage::Point way) override;
    void swiped(stage::Point speed, stage::Point from, stage::Point to) override;
    void rotateStarted() override;
    void rotated(float radians) override;
    void tapped() override;
    void gestureEnded(Gesture gesture) override;
    void gestureCancelled(Gesture gesture) override;

private:
    struct Listener {
        GestureListener* listener;
        Gesture gesture;
        int minTouches;
        bool swipes;
    };
    bool hears(const GestureListener& listener, int gestures) const;
    template <class Call>
    void each(Gesture gesture, const Call& call);
    bool start(Gesture gesture);
    void enable(Gesture gesture);
    void limitArea();

    std::vector<Listener> m_listeners;                         // newest first
    std::vector<std::pair<const void*, stage::Rect>> m_areas;  // newest last
    bool m_running[4] = {};                                    // those that listeners heard begin
    const GestureListener* m_fingerOwner = nullptr;
};

}  // namespace qzServices
