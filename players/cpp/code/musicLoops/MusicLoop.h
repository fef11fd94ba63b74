#pragma once

#include <map>
#include <string>

#include "GameScope.h"
#include "QzObject.h"
#include "Sprite.h"

namespace MusicLoopsGame {

struct MusicLoopsTarget;

struct MusicLoop {
    std::string id, soundFullPath;
    int soundId = -1;
    bool isPlaying = false;   // it is on the stage
    bool isTapping = false;   // until the page says that its answer to a tap has ended
    float defaultVolume = 0;  // that of its target
    float volume = 0;         // after pinches
    bool isCustom = false;
    std::string customFileName;  // what its recording is called

    stage::Weak<QzObject> object;
    MusicLoopsTarget* musicLoopsTarget = nullptr;

    // Its item in the slider, which shows its disabled picture while the loop is in use.
    int menuItemTag = 0;
    stage::Weak<stage::Sprite> itemSprite;
    stage::Ptr<stage::Texture> freePicture, usedPicture;

    void setDefaultVolume(float loudness) { defaultVolume = volume = loudness; }
    void showUsed(bool used) const;
    stage::Node* node() const { return object ? object->getEngineNode() : nullptr; }
};

struct MusicLoopsTarget {
    std::string id;
    float volume = 0;
    stage::Weak<QzObject> object;
    MusicLoop* musicLoop = nullptr;  // whose `musicLoopsTarget` this is
};

// Keeps the loops in step: while any of them plays, all of them run, the others without volume.
class LoopsPlayer {
public:
    std::map<std::string, MusicLoop> loops;

    void preCacheSounds() const;
    void playLoop(MusicLoop& loop);
    void stopLoop(MusicLoop& loop);
    static void refreshLoopVolume(const MusicLoop& loop);

    void pauseLoops();    // they still count as playing
    void initAllLoops();  // from their beginning, unless none counts as playing

private:
    int playingLoopsCount() const;

    WUX::GameScope m_sounds;
};

}  // namespace MusicLoopsGame
