/*
 * Works out which music plays behind a page, and how, by asking the page first and the book
 * second.
 */
#include "BackgroundMusic.h"

#include "CMService.h"
#include "QzScenes.h"
#include "qzLog.h"

BackgroundMusic CCreativeStructHelper::getBackGroundMusicParams(const QzScenes& book, const QzScene& scene) {
    // Each value falls back by itself: a page that says only a volume of 0.3 keeps the book's file
    // and offset.
    const auto said = [](const auto& byScene, const auto& byBook) -> const auto& {
        return byScene.atDefault() ? byBook : byScene;
    };
    const std::string name = said(scene.backgroundMusicFile, book.backgroundMusicFile).getString();
    const std::string file = WUX::CMService::lookForFile(name);
    // A name left empty asks for no music, so only a name without a file is logged.
    if (file.empty() && !name.empty())
        qzLog(6, "QZ", "Can't play the music %s: there is no such file", name.c_str());
    return {file, said(scene.backgroundMusicVolume, book.backgroundMusicVolume).getFloat(),
            said(scene.backgroundMusicOffsetTime, book.backgroundMusicOffsetTime).getFloat()};
}
