#pragma once

#include <map>
#include <string>

#include "Values.h"

class QzScenes;

// For authors: how much memory the pictures of each scene take, as mails. Scenes count once they were shown
// while this was switched on.
class PictureMemory {
public:
    static PictureMemory& instance();
    void setEnabled(bool on) {
        m_enabled = on;
        if (on) m_scenes.clear();  // they were another book's
    }

    void record(int scene, const std::string& image, stage::Size size);
    void mailScene(int scene, const std::string& appName) const;
    void mailBook(const QzScenes& book) const;

private:
    using Rows = std::map<std::string, int>;  // bytes of each picture
    static std::string table(const Rows& rows);
    static std::string total(const Rows& rows);

    std::map<int, Rows> m_scenes;
    bool m_enabled = false;
};
