/*
 * Plays timelines that change properties of nodes from key to key. addSequence stores a sequence
 * along with the values its nodes have at that moment, and runAnimations turns a name into a run.
 * A run refers to its sequence by index, so the order in m_sequences must not change while runs
 * exist. update advances the runs, lets show write the value of each track, and then reports the
 * ends to the delegate.
 */
#include "WUZVBAnimationManager.h"

#include <algorithm>
#include <functional>

#include "Clock.h"
#include "Ease.h"
#include "Journal.h"
#include "Sprite.h"

using namespace stage;

namespace WUX {

namespace {
using Property = WUZVBAnimationManager::Property;
using Key = WUZVBAnimationManager::Key;

// Clamped before the cast, as converting a float beyond the range of a byte is undefined: 270
// becomes 255, and 127.9 is cut to 127.
uint8_t byte(float value) { return static_cast<uint8_t>(std::clamp(value, 0.f, 255.f)); }

Key read(const Node& node, Property property) {
    Key key;
    auto& [a, b, c] = key.numbers;
    switch (property) {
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
            break;  // the first key says it
    }
    return key;
}

void write(Node& node, Property property, const Key& key) {
    const auto& [a, b, c] = key.numbers;
    switch (property) {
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
            if (auto* sprite = dynamic_cast<Sprite*>(&node); sprite && !key.image.empty())
                sprite->setPicture(key.image);
            return;
    }
}
}  // namespace

// The nodes must exist here, as their values are read at once for restore. An image track needs at
// least one key, whose image serves as the first value.
void WUZVBAnimationManager::addSequence(Sequence sequence) {
    for (Track& track : sequence.tracks) {
        track.atFirst = read(*track.node.get(), track.property);
        if (track.property == Property::image) track.atFirst.image = track.keys[0].image;
    }
    m_sequences.push_back(std::move(sequence));
}

int WUZVBAnimationManager::getSequenceId(const std::string& name) const {
    for (size_t i = 0; i < m_sequences.size(); ++i)
        if (m_sequences[i].name == name) return static_cast<int>(i);
    return -1;
}

// Whether both would write the same property of the same node. An unknown sequence, −1, writes
// nothing and so shares nothing.
bool WUZVBAnimationManager::share(int one, int other) const {
    if (one < 0 || other < 0) return false;
    for (const Track& a : m_sequences[size_t(one)].tracks)
        for (const Track& b : m_sequences[size_t(other)].tracks)
            if (a.property == b.property && a.node.get() == b.node.get()) return true;
    return false;
}

// An unknown name still gets a run, with sequence −1 and thus length 0: the next update ends it
// and tells the delegate, so that whoever waits for the end hears of it. A known one that is
// running starts anew, without a report for the old run.
void WUZVBAnimationManager::runAnimations(const std::string& name, bool alone, bool resetBaseValues) {
    const int sequence = getSequenceId(name);
    if (sequence < 0) log(6, "QZ", "The scene file has no timeline %s", name.c_str());
    std::erase_if(m_runs, [&](const Run& run) {
        return (sequence >= 0 && run.sequence == sequence) || (alone && share(run.sequence, sequence));
    });
    if (sequence >= 0 && resetBaseValues) restore(m_sequences[size_t(sequence)]);
    m_runs.push_back({name, sequence});
}

// With goOn, its runs continue from 0, and the first frame is shown even if there are none.
// Otherwise they are dropped without telling the delegate.
void WUZVBAnimationManager::resetAnimations(const std::string& name, bool goOn) {
    const int sequence = getSequenceId(name);
    if (sequence < 0) return;
    if (goOn) {
        for (Run& run : m_runs)
            if (run.sequence == sequence) run.time = 0;
        show(m_sequences[size_t(sequence)], 0);
    } else {
        std::erase_if(m_runs, [&](const Run& run) { return run.sequence == sequence; });
        restore(m_sequences[size_t(sequence)]);
    }
}

void WUZVBAnimationManager::restore(const Sequence& sequence) const {
    for (const Track& track : sequence.tracks)
        if (track.node) write(*track.node.get(), track.property, track.atFirst);
}

void WUZVBAnimationManager::replaceChildSpriteTexture(const std::string& child, Texture* texture) {
    const std::function<bool(const Node&)> replace = [&](const Node& node) {
        for (const auto& each : node.children()) {
            auto* sprite = each->name() == child ? dynamic_cast<Sprite*>(each.get()) : nullptr;
            if (sprite) return sprite->setPicture(texture);
            if (replace(*each)) return true;
        }
        return false;
    };
    if (owner()) replace(*owner());
}

// Numbers run from key to key; pictures and visibility jump.
void WUZVBAnimationManager::show(const Sequence& sequence, double time) const {
    for (const Track& track : sequence.tracks) {
        if (!track.node) continue;
        // Counts the reached keys, which must be in order of time. Before the first key, that one
        // is shown; after the last, the last.
        size_t next = 0;
        while (next < track.keys.size() && reached(time, track.keys[next].time)) ++next;
        Key now = track.keys[next ? next - 1 : 0];
        // With 10 at 0 s and 30 at 2 s, 0.5 s gives part 0.25 and, without an ease, 15. The
        // divisor can't be 0, as one key is reached and the other isn't. The comparison needs the
        // numeric properties to stand before visible in the enum.
        if (next && next < track.keys.size() && track.property < Property::visible) {
            const Key& from = track.keys[next - 1];
            const Key& to = track.keys[next];
            double part = (time - from.time) / (to.time - from.time);
            if (track.ease >= 0) part = Ease::at(part, track.ease, track.rate);
            for (size_t i = 0; i < now.numbers.size(); ++i)
                now.numbers[i] += float(part) * (to.numbers[i] - from.numbers[i]);
        }
        write(*track.node.get(), track.property, now);
    }
}

// Whoever hears of an end may start timelines, or drop everything.
void WUZVBAnimationManager::update(float seconds) {
    // The delegate may let go of the last other reference; this one lasts until the loop at the
    // end is done.
    const Ptr<WUZVBAnimationManager> alive = this;
    std::vector<std::string> ended;
    for (Run& run : m_runs) {
        const double length = run.sequence < 0 ? 0 : m_sequences[size_t(run.sequence)].length;
        // A new run isn't advanced yet, so its start is shown however long the last frame took.
        if (!std::exchange(run.isNew, false)) run.time += seconds;
        const bool isOver = reached(run.time, length);
        if (run.sequence >= 0) show(m_sequences[size_t(run.sequence)], isOver ? length : run.time);
        if (isOver) ended.push_back(run.name);
    }
    // Ended runs go before the delegate is told, so that it can start the same timeline again
    // without losing the new run.
    std::erase_if(m_runs, [&](const Run& run) {
        return std::find(ended.begin(), ended.end(), run.name) != ended.end();
    });
    for (const std::string& name : ended)
        if (m_delegate) m_delegate->completedAnimationSequenceNamed(*this, name);
}

}  // namespace WUX
