/*
 * Runs the complete player on a small book with two pages and follows its balls by id while
 * simulated time passes. The test takes the same path twice: fall, loss of one layer, bounce,
 * drag, and a turn to the other page and back. The second round shows that a visit starts with
 * everything in its place again.
 */
#include "Configured.h"
#include "Director.h"
#include "FindObjects.h"
#include "GameApplication.h"
#include "Image.h"
#include "Run.h"
#include "UserDataService.h"

namespace {

// The whole player with a page of balls, one of them on a layer of its own, and another page.
struct Balls : Run, Configured {
    Balls() {
        stage::Image(32, 32).save(folders / "content/ball.png");
        configure(R"({"orientation": "landscape"})");
        folders.write("content/Mirovel.xml", R"(<qzScenes>
            <qzScene qzName="balls">
                <qzLayer qzName="sky" qzSceneUsesWord="YesPhysicsOn" qzGravityX="0">
                    <qzObject qzType="worldSprite" qzId="ball" qzImage="ball.png" qzRadius="0.5">
                        <qzBasePosition x="30" y="80"/></qzObject>
                </qzLayer>
                <qzLayer qzName="balloon">
                    <qzObject qzType="worldSprite" qzId="other" qzImage="ball.png" qzRadius="0.5">
                        <qzBasePosition x="70" y="80"/></qzObject>
                </qzLayer>
            </qzScene>
            <qzScene qzName="empty"><qzLayer qzName="meadow"/></qzScene></qzScenes>)");
        // The content has to be written and the stored user data forgotten before the player runs,
        // since it starts on the first page at once.
        WUX::UserDataService::instance().forget();
        player.run();
        seconds(0.2);
    }
    // This body runs before the player member is destroyed, so the director is reset while the
    // player still exists.
    ~Balls() override { stage::Director::get().reset(); }

    static stage::Point place(const char* id) {
        const QzObject* object = CCreativeStructHelper::getObjectByQzId(id);
        return object && object->getEngineNode() ? object->getEngineNode()->position() : stage::Point{};
    }

    GameApplication player;
};

TEST_F(Balls, fallBounceAndAreThereAgainOnTheNextVisit) {
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_GT(place("other").y, 590);
        seconds(0.5);
        EXPECT_LT(place("other").y, 580);
        // The ball on the other layer has to go on falling when its neighbour's layer is unloaded
        // in the middle of the run.
        player.book()->unloadLayer("balloon");
        float lowest = 768, highest = 0;
        for (int i = 0; i < 240; ++i) {
            frame();
            const float height = place("ball").y;
            // Each new low starts the search for the highest point afresh, so what remains is the
            // height of the rebound and not that of the start at 614.
            if (height < lowest) lowest = height, highest = 0;
            highest = std::max(highest, height);
        }
        EXPECT_NEAR(lowest, 16, 6);
        EXPECT_GT(highest, 500);

        const stage::Point ball = place("ball");
        down(ball.x, ball.y);
        move(700, 400);
        seconds(2);
        EXPECT_LT(place("ball").distance({700, 400}), 12);
        up(700, 400);

        player.goToSceneNamed("empty");
        seconds(1.5);
        player.goToSceneNamed("balls");
        seconds(0.2);
        // The drag had left the ball near x = 700; 30 percent of 1024 is 307, its place in the
        // book.
        EXPECT_NEAR(place("ball").x, 307, 1);
    }
}

}  // namespace
