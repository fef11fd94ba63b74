/*
 * Plays serving games on a page and checks what they post, which variables they set and what the
 * dashboard shows. Each test opens a page, either the playground's cafe or a small one built by
 * open(), and drives it with taps or notifications while time runs on. A game has to be begun with
 * serveItGame.start before the steps have anything to work on. A guest's request lives in the
 * variable requestImage_ plus the guest's id: a positive number is the wish, -1 a right serving
 * and -2 a wrong one.
 */
#include "Cook.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "Label.h"
#include "ProgressTimer.h"

namespace {
using testing::HasSubstr;

struct Waiter : Cook {
    // Notifications called like the steps play them: "SelectProduct" on the tea, the others on the guest.
    void open(const std::string& settings, const std::string& guest = "guest") {
        std::string steps;
        // Each step gets its own group on the guest, so a test plays it by posting the bare name.
        for (const std::string step : {"Start", "Restart", "Stop", "ShowRequest", "ServeRequest"})
            steps += on(step, "qzType='serveIt' qzServeItTypeEnum='" + step + "'");
        const std::string twice =
            "<qzHappyMeterImage>square.png</qzHappyMeterImage><qzProgressViewImage>square.png</"
            "qzProgressViewImage>";
        openPage(layer(square(guest, 20, 50, "", steps) +
                       square("tea", 80, 50, "qzType='variant' qzInitialIndex='1'",
                              "<qzImage>square.png</qzImage>" +
                                  on("SelectProduct", "qzType='serveIt' qzServeItTypeEnum='SelectProduct'")) +
                       "<qzObject qzType='serveItGame' qzImage='square.png' " + settings + ">" + twice +
                       twice + "</qzObject>"));
    }
};

TEST_F(Waiter, makesTheGuestsOfTheCafeHappy) {
    openPlayground("cafe");
    // Waits for a guest who is high enough on the page and has a wish, then hands over a product.
    // Wishes count from 1, so wish - 1 is the index of the right product and wish % 3 that of
    // another: wish 3 gives index 0, wish 1 gives index 1.
    const auto serve = [&](bool right) {
        std::string guest;
        ASSERT_TRUE(waitUntil([&] {
            for (const std::string id : {"cafeLeft", "cafeRight"})
                if (place(id).y > 325 && std::atoi(var("requestImage_" + id).c_str()) > 0) guest = id;
            return !guest.empty();
        }));
        const int wish = std::stoi(var("requestImage_" + guest));
        tap(std::array{"cafeBiscuit", "cafeShake", "cafeBerries"}[size_t(right ? wish - 1 : wish % 3)]);
        tap(guest);
        EXPECT_EQ(var("requestImage_" + guest), right ? "-1" : "-2");
        seconds(0.3);
    };
    // The first wrong serving finds the meter empty, the second takes back the one point gained
    // before it. Four right ones then make 4 points, and the eighth guest brings the fifth, which
    // wins.
    for (const bool right : {false, true, false, true, true, true, true}) serve(right);
    EXPECT_EQ(posted("serveItGame.moveHappyMeterDown"), 1) << "an empty meter doesn't fall";
    EXPECT_EQ(posted("serveItGame.gameOverSuccess"), 0);
    serve(true);
    EXPECT_EQ(posted("serveItGame.gameOverSuccess"), 1);

    goOn("cafeAgain", "cafe");
    forget();
    EXPECT_TRUE(waitFor("cafeLeft.requestTimeExpended", 13)) << "a guest who isn't served goes";
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Waiter, theMeterShowsAllGuestsWhoAreServedAtOnce) {
    open("qzGameTime='30' qzNumberOfRequests='4'");
    post("serveItGame.start");
    seconds(0.5);
    // No time passes between the three calls, so the meter has to add them up: 3 of 4 requests are
    // 75 percent.
    for (int guests = 0; guests < 3; ++guests) post("serveItGame.moveHappyMeterUp");
    seconds(0.5);
    // The board's children are found by their index: 1 is the meter, 4 the clock and 5 the label
    // with the seconds. Another order of building the board breaks this test.
    const QzLayer* board = CCreativeStructHelper::getLayer(book().getCurrentScene(), "serveItDashBoard");
    const auto* meter = dynamic_cast<stage::ProgressTimer*>(board->m_childObjects.at(1)->getEngineNode());
    EXPECT_NEAR(meter->percentage(), 75, 0.1);

    post("serveItGame.start");  // just after a second has passed
    seconds(1.5);
    const auto* clock = dynamic_cast<stage::ProgressTimer*>(board->m_childObjects.at(4)->getEngineNode());
    EXPECT_EQ(meter->percentage(), 0) << "a new game";
    // After 1.5 seconds one whole second of 30 is gone: 100 - 3.33 = 96.67 percent, with 29 on the
    // label.
    EXPECT_NEAR(clock->percentage(), 100 - 100 / 30.f, 0.1);
    EXPECT_EQ(dynamic_cast<stage::Label*>(board->m_childObjects.at(5)->getEngineNode())->text(), "29");
}

TEST_F(Waiter, theClockRunsOutOnceAndStartsAgain) {
    open("qzGameTime='3' qzRequestersIdList='guest' qzProductsIdList='tea'");
    post("serveItGame.start");
    seconds(2.8);
    EXPECT_EQ(posted("serveItTimerExpended"), 0);
    // Now 5.8 seconds have passed, almost twice the game time, and the end is still posted once
    // only.
    seconds(3);
    EXPECT_EQ(posted("serveItTimerExpended"), 1);
    post("Restart");
    seconds(3.5);
    EXPECT_EQ(posted("serveItTimerExpended"), 2);
    post("Restart");
    post("Stop");
    // Four seconds are longer than the whole game of three, so a clock that Stop didn't hold would
    // show up here.
    seconds(4);
    EXPECT_EQ(posted("serveItTimerExpended"), 2);
    EXPECT_EQ(errors(), "");
}

TEST_F(Waiter, zerosAreNoObstacle) {
    // Neither a game time nor a number of requests is given, so clock and meter have no total to
    // divide by.
    open("qzRequestersIdList='guest' qzProductsIdList='tea'");
    post("serveItGame.start");
    post("guest.startRequestTimer");
    EXPECT_TRUE(waitFor("guest.showRequester", 1.5));
    for (const char* step : {"SelectProduct", "ServeRequest"}) post(step);
    EXPECT_EQ(var("productSelected"), "1") << "nothing was asked for";
    // Tea is the sole product, so the request must be for it, and the selection kept from above
    // serves it rightly.
    for (const char* step : {"ShowRequest", "ServeRequest"}) post(step);
    seconds(2);
    EXPECT_EQ(var("requestImage_guest"), "-1");
    // Counts can't be negative, so a sum of 0 means that none of the three was posted.
    EXPECT_EQ(posted("serveItGame.moveHappyMeterUp") + posted("serveItGame.gameOverSuccess") +
                  posted("serveItTimerExpended"),
              0);
    EXPECT_EQ(errors(), "");
}

TEST_F(Waiter, authorsAreToldWhatCantWork) {
    open("qzRequestersIdList='12'", "12");
    EXPECT_THAT(errors(), HasSubstr("requester 12 begins with a number"));
    // The page is open, but serveItGame.start hasn't been posted yet, so both steps have to
    // complain.
    for (const std::string step : {"Restart", "Start"}) {
        post(step);
        EXPECT_THAT(errors(), HasSubstr("serveIt " + step + ": no game was started"));
    }
    post("serveItGame.start");
    post("ShowRequest");
    EXPECT_THAT(errors(), HasSubstr("needs a requester and a product"));
    EXPECT_EQ(var("requestImage_12"), "");
}

}  // namespace
