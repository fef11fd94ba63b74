/*
 * Works out the names of the numbered pictures an animation shows and adds them to a file list.
 */
#include "ImageStructs.h"

#include <algorithm>
#include <cstdio>

#include "QzObject.h"
#include "qzLog.h"

std::string QzActionStructAnimation::fileOf(int frame, const std::string& image) const {
    std::string name = frameFileName.getString();
    // "bird_01.png" loses "01.png" and leaves "bird_"; a name under six characters stays whole.
    if (name.empty()) name = image.substr(0, image.size() >= 6 ? image.size() - 6 : image.npos);
    char ending[20];
    std::snprintf(ending, sizeof ending, "%02d.png", frame);
    return name + ending;
}

void QzActionStructAnimation::addFiles(const QzObject& object, FileList& files) const {
    // With a file name set, the single empty entry just makes the loop below run once.
    const std::vector<std::string> images =
        frameFileName.getString().empty() ? object.image.getStringList() : std::vector<std::string>{""};
    const auto [first, last] = std::minmax({frameBegin.getInt(), frameEnd.getInt()});
    constexpr int64_t most = 1000;
    // In 64 bits, since the span of two ints can overflow an int.
    const int64_t frames = int64_t(last) - first + 1;
    if (frames > most)
        qzLog(6, "QZ", "An animation of the frames %d to %d is too long: only %d files are listed", first,
              last, int(most));
    for (const std::string& image : images)
        for (int i = 0; i < std::min(frames, most); ++i) files.add(fileOf(first + i, image));
}
