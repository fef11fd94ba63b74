/*
 * Plays two videos and enters an empty scene, then reads the journal of device calls and the
 * director's scheduler to see what came of it.
 */
#include <gmock/gmock.h>

#include "QzEngineEmptyScene.h"
#include "Run.h"
#include "UIDeviceInfo.h"
#include "VideoPlayer.h"

// What only an app around the player calls.

namespace {

using AppHelpers = Run;

TEST_F(AppHelpers, onlyAFilmWithAPathReachesTheDevice) {
    // The empty path must leave no entry, so the single one expected below belongs to pond.mp4.
    for (const char* path : {"", "pond.mp4"}) VideoPlayer(path).Play();
    EXPECT_THAT(journal("java"), testing::ElementsAre("skipped method=VideoPlayerService.initAndPlay"));
}

TEST_F(AppHelpers, theEmptySceneComesToRest) {
    using Player::QzEngineEmptyScene;
    stage::Director& director = stage::Director::get();
    const stage::Ptr<QzEngineEmptyScene> empty = QzEngineEmptyScene::node();
    director.replaceScene(empty.get());
    seconds(0.1);
    EXPECT_EQ(director.runningScene(), empty.get());
    EXPECT_FALSE(
        director.scheduler().isScheduled(empty.get(), &QzEngineEmptyScene::applyAfterTransitionActions));
}

}  // namespace
