#pragma once

#include <string>

class QzScene;
class QzScenes;

// What plays behind a page: what the page doesn't say, the book says. A page whose file is missing is silent.
struct BackgroundMusic {
    std::string file;  // full path, or ""
    float volume, offset;
};

namespace CCreativeStructHelper {
BackgroundMusic getBackGroundMusicParams(const QzScenes& book, const QzScene& scene);
}
