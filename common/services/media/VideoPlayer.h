#pragma once

#include <string>
#include <utility>

#include "Call.h"

class AbstractVideoPlayer {
public:
    virtual ~AbstractVideoPlayer() = default;
    virtual bool Init() const = 0;  // whether there is something to play
    virtual void Play() const = 0;
};

// Hands a film to the device's own player.
class VideoPlayer : public AbstractVideoPlayer {
public:
    explicit VideoPlayer(std::string path) : m_videoPath(std::move(path)) {}
    bool Init() const override { return !m_videoPath.empty(); }
    void Play() const override {
        if (Init()) java::call("VideoPlayerService", "initAndPlay", "(Ljava/lang/String;)V", m_videoPath);
    }

private:
    std::string m_videoPath;
};
