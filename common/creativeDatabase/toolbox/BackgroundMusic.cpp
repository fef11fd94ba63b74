/*
 * Settles which music a page plays, how loud and from where, by letting the scene's settings
 * override the book's.
 */
#include "BackgroundMusic.h"

#include "CMService.h"
#include "QzScenes.h"

BackgroundMusic CCreativeStructHelper::getBackGroundMusicParams(const QzScenes& book, const QzScene& scene) {
    // Chosen for each value separately: a scene that sets only the volume keeps the book's file
    // and offset.
    const auto said = [](const auto& byScene, const auto& byBook) -> const auto& {
        return byScene.atDefault() ? byBook : byScene;
    };
    return {
        WUX::CMService::lookForFile(said(scene.backgroundMusicFile, book.backgroundMusicFile).getString()),
        said(scene.backgroundMusicVolume, book.backgroundMusicVolume).getFloat(),
        said(scene.backgroundMusicOffsetTime, book.backgroundMusicOffsetTime).getFloat()};
}
