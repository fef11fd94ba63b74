/*
 * Turns a list of pictures into one timed pass over them, played as often as asked. Both `init`
 * variants end in a `Round`, which holds the frames and picks one by the progress, while the base
 * `Repeat` counts the loops.
 */
#include "FrameAnimation.h"

#include <algorithm>

#include "Director.h"
#include "FrameCache.h"
#include "Sprite.h"
#include "TextureCache.h"

namespace stage {

namespace {
class Round : public IntervalAction {
public:
    void init(const std::vector<Frame*>& frames, double secondsEach) {
        for (Frame* frame : frames)
            if (frame) m_frames.push_back(frame);
        IntervalAction::init(static_cast<double>(m_frames.size()) * secondsEach);
    }

    void start(Node* node) override {
        IntervalAction::start(node);
        // Makes the next pass set its first picture again, even if that one was shown last.
        m_shown = nullptr;
    }

    void update(float progress) override {
        if (m_frames.empty()) return;
        const auto count = static_cast<double>(m_frames.size());
        // A picture's time may fall just short of its share of the whole.
        const double now = std::clamp(progress * count + 1e-3, 0.0, count - 1);
        // With three frames, progress 0.33333 gives 1.00099 and so the second frame; progress 1 is
        // held at the last.
        Frame* frame = m_frames[static_cast<size_t>(now)].get();
        if (std::exchange(m_shown, frame) == frame) return;
        if (auto* sprite = dynamic_cast<Sprite*>(target())) sprite->setFrame(frame);
    }

private:
    std::vector<Ptr<Frame>> m_frames;
    Frame* m_shown = nullptr;
};
}  // namespace

void FrameAnimation::init(const std::vector<std::string>& pictures, double secondsEach, int loops) {
    // Keeps the new frames alive until the `Round` holds them itself.
    std::vector<Ptr<Frame>> whole;
    std::vector<Frame*> frames;
    for (const std::string& picture : pictures) {
        Texture* texture = Director::get().textures().add(picture);
        if (!texture) continue;
        whole.push_back(make<Frame>(texture, Rect{0, 0, texture->size().width, texture->size().height}));
        frames.push_back(whole.back().get());
    }
    init(frames, secondsEach, loops);
}

void FrameAnimation::init(const std::vector<Frame*>& frames, double secondsEach, int loops) {
    // −1 turns into the largest unsigned number, which is `Repeat::forever`.
    Repeat::init(createPooled<Round>(frames, secondsEach), static_cast<unsigned>(loops));
}

}  // namespace stage
