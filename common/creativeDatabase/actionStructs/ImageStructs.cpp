#include "ImageStructs.h"

#include <algorithm>
#include <cstdio>

#include "QzObject.h"

std::string QzActionStructAnimation::fileOf(int frame, const std::string& image) const {
    std::string name = frameFileName.getString();
    if (name.empty()) name = image.substr(0, image.size() >= 6 ? image.size() - 6 : image.npos);
    char ending[16];
    std::snprintf(ending, sizeof ending, "%02d.png", frame);
    return name + ending;
}

void QzActionStructAnimation::addFiles(const QzObject& object, FileList& files) const {
    const std::vector<std::string> images =
        frameFileName.getString().empty() ? object.image.getStringList() : std::vector<std::string>{""};
    const auto [first, last] = std::minmax({frameBegin.getInt(), frameEnd.getInt()});
    for (const std::string& image : images)
        for (int frame = first; frame <= last; ++frame) files.add(fileOf(frame, image));
}
