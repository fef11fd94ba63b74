#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "Values.h"

class QzScenes;

// For authors: how much memory the pictures of each scene take, as mails. Scenes count once they were shown
// while this was switched on.
class PictureMemory {
public:
    static PictureMemory& instance();
    void setEnabled(bool on);  // off: forgets them all

    void record(int scene, const std::string& image, stage::Size size);
    void mailScene(int scene, const std::string& appName) const;
    void mailBook(const QzScenes& book) const;

private:
    struct Pictures {
        std::map<std::string, stage::Size> sizes;
        uint64_t resident = 0;  // the most that the whole program took while the scene got its pictures
    };
    struct Table {
        std::string rows, total;
    };
    static Table table(int scene, const Pictures& pictures);

    std::map<int, Pictures> m_scenes;
    bool m_enabled = false;
};
