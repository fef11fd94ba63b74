#pragma once

#include <array>
#include <set>
#include <string>
#include <vector>

#include "FrameCache.h"
#include "Node.h"

namespace WUX {

class WUZVBAnimationManager;

class ZvbAnimationDelegate {
public:
    virtual ~ZvbAnimationDelegate() = default;
    virtual void willPlayAnimationSequenceNamed(WUZVBAnimationManager&, const std::string& /*name*/) {}
    virtual void completedAnimationSequenceNamed(WUZVBAnimationManager& manager, const std::string& name) = 0;
};

// Plays the timelines of a scene file while its root node is on the stage and not paused; the node keeps it.
//
// Timelines run side by side. Where two move the same thing, the one that was started last wins. Each reports
// its own end once, in the pass of a later frame, never inside `runAnimations`. An unknown name counts as
// completed, so that nobody waits for ever.
class WUZVBAnimationManager : public stage::Component {
public:
    WUZVBAnimationManager() : Component("timelines") {}

    // --- What the file says
    enum class Property { position, scale, rotation, opacity, color, size, visible, image };
    struct Key {
        double time = 0;
        std::array<float, 3> numbers{};
        stage::Ptr<stage::Frame> picture;
    };
    struct Track {
        stage::Weak<stage::Node> node;
        Property property = Property::position;
        int ease = -1;  // a curve, by content's numbers
        double rate = 1;
        std::vector<Key> keys;     // by time, at least one
        Key atFirst;               // what the node had before any timeline ran
        bool isElsewhere = false;  // than below the root node: it rests
    };
    struct Sequence {
        std::string name;
        double length = 0;
        std::vector<Track> tracks;
    };
    void addSequence(Sequence sequence) { m_sequences.push_back(std::move(sequence)); }
    const std::vector<Sequence>& sequences() const { return m_sequences; }  // in the order of the file
    int getSequenceId(const std::string& name) const;                       // −1 = none

    void setDelegate(ZvbAnimationDelegate* delegate) { m_delegate = delegate; }  // null before it dies
    // For games that show only a part of what they read: until the next root nothing else moves.
    void setRootNode(stage::Node* node);

    // `alone` ends those that move the same things, without a report.
    void runAnimations(const std::string& name, bool alone = false) { start(name, 0, alone, false); }
    // First everything glides, for some seconds, from where it is to where the timeline begins. With
    // `resetBaseValues`, what others have moved, and nobody moves now, is again as it was before them.
    void runAnimations(const std::string& name, double glide, bool resetBaseValues) {
        start(name, glide, false, resetBaseValues);
    }
    // Back to the first frame, and on; otherwise it ends without a report, and everything is as before.
    void resetAnimations(const std::string& name, bool goOn);
    void replaceChildSpriteTexture(const std::string& child, stage::Texture* texture);

    void update(float seconds) override;

private:
    struct Run {
        std::string name;
        int sequence;  // −1 = there is none
        double glide;
        std::vector<Key> from = {};  // what its tracks glide from
        double time = -glide;
        bool isNew = true, isOver = false;
    };
    void start(const std::string& name, double glide, bool alone, bool resetBaseValues);
    void show(const Sequence& sequence, double time) const;
    void glide(const Run& run) const;
    void restore(const Sequence& sequence) const;
    const std::vector<Track>& tracks(const Run& run) const;
    bool moves(const Run& run, const Track& track) const;

    std::vector<Sequence> m_sequences;
    std::vector<Run> m_runs;  // in the order in which they were started
    ZvbAnimationDelegate* m_delegate = nullptr;
    std::set<std::string> m_unknownNames;  // that were logged
    bool m_hasPlayed = false;
};

}  // namespace WUX
