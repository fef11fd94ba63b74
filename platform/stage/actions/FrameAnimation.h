#pragma once

#include <string>
#include <vector>

#include "Composites.h"

namespace stage {

class Frame;

// Shows pictures on a sprite, one after another; the sprite takes the size of each.
class FrameAnimation : public Repeat {
public:
    // By file or resource name, or as frames of a sheet; what is missing is left out.
    static FrameAnimation* create(const std::vector<std::string>& pictures, double secondsEach,
                                  int loops = 1) {
        return createPooled<FrameAnimation>(pictures, secondsEach, loops);
    }
    static FrameAnimation* create(const std::vector<Frame*>& frames, double secondsEach, int loops = 1) {
        return createPooled<FrameAnimation>(frames, secondsEach, loops);
    }
    void init(const std::vector<std::string>& pictures, double secondsEach,
              int loops = 1);  // −1 = until stopped
    void init(const std::vector<Frame*>& frames, double secondsEach, int loops = 1);
};

}  // namespace stage
