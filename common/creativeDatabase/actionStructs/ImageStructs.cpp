#include "ImageStructs.h"

#include <cstdio>

#include "QzObject.h"

void QzActionStructAnimation::addFiles(const QzObject& object, FileList& files) const {
    std::vector<std::string> names{frameFileName.getString()};
    if (names[0].empty()) {
        names = object.image.getStringList();
        for (std::string& name : names)
            if (name.size() >= 6) name.resize(name.size() - 6);
    }
    for (const std::string& name : names)
        for (int frame = frameBegin.getInt(); frame <= frameEnd.getInt(); ++frame) {
            char ending[16];
            std::snprintf(ending, sizeof ending, "%02d.png", frame);
            files.add(name + ending);
        }
}
