/*
 * Plays timelines on the nodes of a scene. A start adds a run to a list; each update advances the
 * runs, writes their values to the nodes and then reports those that are over. Runs are written in
 * the order in which they were started, so the later one overwrites the earlier where both move
 * the same thing. What the nodes had before the first start is kept in the tracks, and restore
 * puts it back where no run is at work.
 */
#include "WUZVBAnimationManager.h"

#include <algorithm>

#include "Clock.h"
#include "Ease.h"
#include "GameHelpers.h"
#include "Journal.h"
#include "Sprite.h"

using namespace stage;

namespace WUX {

namespace {
using Property = WUZVBAnimationManager::Property;
using Key = WUZVBAnimationManager::Key;

// Clamped first, because converting a float beyond the range of the integer type is undefined.
uint8_t byte(float value) { return static_cast<uint8_t>(std::clamp(value, 0.f, 255.f)); }

// Nodes may be gone.
Key read(const WUZVBAnimationManager::Track& track) {
    Key key;
    // A node that is gone gives zeros, which do no harm: write passes over such a track.
    if (!track.node) return key;
    const Node& node = *track.node.get();
    auto& [a, b, c] = key.numbers;
    switch (track.property) {
        case Property::position:
            a = node.position().x, b = node.position().y;
            break;
        case Property::scale:
            a = node.scaleX(), b = node.scaleY();
            break;
        case Property::rotation:
            a = node.rotation();
            break;
        case Property::opacity:
            a = node.opacity();
            break;
        case Property::color:
            a = node.color().r, b = node.color().g, c = node.color().b;
            break;
        case Property::size:
            a = node.contentSize().width, b = node.contentSize().height;
            break;
        case Property::visible:
            a = node.visible();
            break;
        case Property::image:
            if (const auto* sprite = dynamic_cast<const Sprite*>(&node); sprite && sprite->texture())
                key.picture = make<Frame>(sprite->texture(), sprite->textureRect());
    }
    return key;
}

void write(const WUZVBAnimationManager::Track& track, const Key& key) {
    // A track outside the present root rests, but its run still counts time and reports its end.
    if (!track.node || track.isElsewhere) return;
    Node& node = *track.node.get();
    const auto& [a, b, c] = key.numbers;
    switch (track.property) {
        case Property::position:
            return node.setPosition(a, b);
        case Property::scale:
            return node.setScale(a, b);
        case Property::rotation:
            return node.setRotation(a);
        case Property::opacity:
            return node.setOpacity(byte(a));
        case Property::color:
            return node.setColor({byte(a), byte(b), byte(c)});
        case Property::size:
            return node.setContentSize({a, b});
        case Property::visible:
            return node.setVisible(a != 0);
        case Property::image:
            if (auto* sprite = dynamic_cast<Sprite*>(&node)) sprite->setFrame(key.picture.get());
    }
}

// Numbers run from key to key; pictures and visibility jump.
Key between(const Key& from, const Key& to, double part, Property property) {
    Key key = from;
    // Relies on the order of the enum: visible and image come last and keep the value of the
    // earlier key. From 10 to 30 at a part of 0.25 gives 10 + 0.25 * 20 = 15.
    if (property < Property::visible)
        for (size_t i = 0; i < key.numbers.size(); ++i)
            key.numbers[i] += float(part) * (to.numbers[i] - from.numbers[i]);
    return key;
}
}  // namespace

int WUZVBAnimationManager::getSequenceId(const std::string& name) const {
    for (size_t i = 0; i < m_sequences.size(); ++i)
        if (m_sequences[i].name == name) return static_cast<int>(i);
    return -1;
}

void WUZVBAnimationManager::setRootNode(Node* node) {
    if (!node || node == owner()) return;
    // The old owner may hold the last reference, so this one bridges the time until the new node
    // has the manager.
    const Ptr<WUZVBAnimationManager> alive = this;
    if (owner()) owner()->removeComponent(name());
    node->addComponent(this);
    for (Sequence& sequence : m_sequences)
        for (Track& track : sequence.tracks) {
            // Climbs from the track's node until it meets the new root, which itself counts as
            // inside. Getting to the top without meeting it, or starting from a node that is gone,
            // makes the track rest. Every track is judged anew, so a later root can wake it again.
            const Node* above = track.node.get();
            while (above && above != node) above = above->parent();
            track.isElsewhere = !above;
        }
}

// A run of an unknown name has the index -1 and gets an empty list, so callers need no check of
// their own.
const std::vector<WUZVBAnimationManager::Track>& WUZVBAnimationManager::tracks(const Run& run) const {
    static const std::vector<Track> none;
    return run.sequence < 0 ? none : m_sequences[size_t(run.sequence)].tracks;
}

bool WUZVBAnimationManager::moves(const Run& run, const Track& track) const {
    const std::vector<Track>& own = tracks(run);
    return std::any_of(own.begin(), own.end(), [&](const Track& other) {
        return !other.isElsewhere && other.property == track.property && other.node.get() == track.node.get();
    });
}

void WUZVBAnimationManager::start(const std::string& name, double glide, bool alone, bool resetBaseValues) {
    const Ptr<WUZVBAnimationManager> alive = this;
    // Time starts at minus the glide: with 0.5 it runs from -0.5 to 0, where the timeline itself
    // begins. A negative glide counts as 0.
    Run added{name, getSequenceId(name), std::max(glide, 0.)};
    if (added.sequence < 0 && m_unknownNames.insert(name).second)
        log(6, "QZ", "The scene file has no timeline %s", name.c_str());
    if (added.sequence >= 0 && m_delegate) m_delegate->willPlayAnimationSequenceNamed(*this, name);
    // On the first start only, and for the tracks of all timelines, because later the nodes may
    // already have been moved.
    if (!std::exchange(m_hasPlayed, true))
        for (Sequence& sequence : m_sequences)
            for (Track& track : sequence.tracks) track.atFirst = read(track);
    const std::vector<Track>& own = tracks(added);
    // One key for each track, in the same order, since glide pairs them by index.
    if (glide > 0)
        for (const Track& track : own) added.from.push_back(read(track));
    // A timeline has one run at most, so its older run goes, without a report. Unknown names
    // aren't matched here: each start of one brings its own report.
    std::erase_if(m_runs, [&](const Run& run) {
        const auto isTaken = [&](const Track& track) { return moves(run, track); };
        return (run.sequence >= 0 && run.sequence == added.sequence) ||
               (alone && std::any_of(own.begin(), own.end(), isTaken));
    });
    m_runs.push_back(std::move(added));
    // Comes after the new run is in the list, so that restore leaves alone what that run will
    // move.
    if (resetBaseValues)
        for (const Sequence& sequence : m_sequences) restore(sequence);
}

void WUZVBAnimationManager::resetAnimations(const std::string& name, bool goOn) {
    const int sequence = getSequenceId(name);
    if (sequence < 0) return;
    if (goOn) {
        // A glide still under way is cut short by this too.
        for (Run& run : m_runs)
            if (run.sequence == sequence) run.time = 0;
        show(m_sequences[size_t(sequence)], 0);
    } else {
        // The run has to go first; otherwise restore would take its tracks as still being moved
        // and skip them.
        std::erase_if(m_runs, [&](const Run& run) { return run.sequence == sequence; });
        restore(m_sequences[size_t(sequence)]);
    }
}

// All but what a timeline moves just now.
void WUZVBAnimationManager::restore(const Sequence& sequence) const {
    // Before the first start nothing has been read into atFirst, so there is nothing to put back.
    for (const Track& track : sequence.tracks)
        if (m_hasPlayed &&
            std::none_of(m_runs.begin(), m_runs.end(), [&](const Run& run) { return moves(run, track); }))
            write(track, track.atFirst);
}

void WUZVBAnimationManager::replaceChildSpriteTexture(const std::string& child, Texture* texture) {
    if (!owner()) return;
    // Nodes of that name which aren't sprites are passed over, and the search ends at the first
    // sprite.
    for (const Ptr<Node>& node : getAllChildrenOfNode(*owner()))
        if (auto* sprite = node->name() == child ? dynamic_cast<Sprite*>(node.get()) : nullptr) {
            sprite->setPicture(texture);
            return;
        }
}

void WUZVBAnimationManager::show(const Sequence& sequence, double time) const {
    for (const Track& track : sequence.tracks) {
        // Counts the keys already reached. With keys at 0, 1 and 3 and a time of 2, next is 2: it
        // goes from the key at 1 to the key at 3, with a part of 0.5. Before the first key and
        // after the last, both ends are the same key, which then holds.
        size_t next = 0;
        while (next < track.keys.size() && reached(time, track.keys[next].time)) ++next;
        const Key& from = track.keys[next ? next - 1 : 0];
        const Key& to = track.keys[std::min(next, track.keys.size() - 1)];
        // The test also avoids a division by zero for keys at one time.
        double part = to.time > from.time ? (time - from.time) / (to.time - from.time) : 0;
        if (track.ease >= 0) part = Ease::at(part, track.ease, track.rate);
        write(track, between(from, to, part, track.property));
    }
}

void WUZVBAnimationManager::glide(const Run& run) const {
    const std::vector<Track>& own = tracks(run);
    // The part grows from 0 to 1: with a glide of 0.5 and a time of -0.2 it is 1 - 0.4 = 0.6.
    // Pictures and visibility keep their old value until the glide is over.
    for (size_t i = 0; i < std::min(own.size(), run.from.size()); ++i)
        write(own[i], between(run.from[i], own[i].keys[0], 1 + run.time / run.glide, own[i].property));
}

// Whoever hears of an end may start timelines, or drop everything.
void WUZVBAnimationManager::update(float seconds) {
    if (owner() && owner()->paused()) return;
    const Ptr<WUZVBAnimationManager> alive = this;
    for (Run& run : m_runs) {
        // The first pass adds nothing, so a run shows its very beginning however long that frame
        // took.
        if (!std::exchange(run.isNew, false)) run.time += seconds;
        // With a length of 0, an unknown name is over as soon as its glide time is up.
        const double length = run.sequence < 0 ? 0 : m_sequences[size_t(run.sequence)].length;
        run.isOver = reached(run.time, length);
        if (run.sequence < 0) continue;
        // At the end the exact length is shown, so a long frame can't miss the last values.
        if (run.time < 0)
            glide(run);
        else
            show(m_sequences[size_t(run.sequence)], run.isOver ? length : run.time);
    }
    const auto isOver = [](const Run& run) { return run.isOver; };
    // The search begins anew after each report, since the delegate may change the list and so
    // invalidate iterators. The run is erased before its report, which lets the delegate start the
    // same timeline again; that new run isn't over yet and waits for the next frame.
    for (auto run = m_runs.begin();
         (run = std::find_if(m_runs.begin(), m_runs.end(), isOver)) != m_runs.end();) {
        const std::string name = std::move(run->name);
        m_runs.erase(run);
        if (m_delegate) m_delegate->completedAnimationSequenceNamed(*this, name);
    }
}

}  // namespace WUX
