#include "IContentController.h"
#include "QzScenes.h"
#include "RealBook.h"

namespace {

TEST_F(RealBook, everyDoorOfThePlaygroundLeadsToItsPageAndBack) {
    openPlayground("doors");
    std::vector<std::string> games;
    for (const auto& each : book().getScenes()->m_scenes)
        if (const std::string name = each->name.getString();
            name.starts_with("playground/") && std::ranges::count(name, '/') == 1 && name != page())
            games.push_back(name);
    for (const std::string& game : games) {
        tap("door-" + game.substr(game.find('/') + 1));
        seconds(2);
        EXPECT_EQ(page(), game);
        input("key back");
        seconds(1.5);
        ASSERT_EQ(page(), "playground/doors") << game;
    }
    tap("toTheStory");
    seconds(1);
    EXPECT_EQ(page(), "pip");
    EXPECT_EQ(played("knock"), std::ssize(games));
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(RealBook, scriptedInputFindsObjectsByTheirIds) {
    writePicture("ball.png", 40, 40);
    folders.writeSound("content/bounce.wav");
    openPage(R"(<qzLayer qzName="grass">
        <qzObject qzType="regularSprite" qzId="hole" qzImage="ball.png"><qzBasePosition x="75" y="25"/></qzObject>
        <qzObject qzType="regularSprite" qzId="ball" qzImage="ball.png"><qzBasePosition x="25" y="50"/>
            <qzActionsGroup qzTrigger="onTouchesMoved"><qzAction qzType="moveToTouch"/></qzActionsGroup>
            <qzActionsGroup qzTrigger="onTap">
                <qzAction qzType="setVariable" qzVariable="hits"><qzOperator qzConst="1"/></qzAction>
                <qzAction qzType="sendNotification" qzNotificationIdentifyer="10"/>
                <qzAction qzType="playSound" qzFile="bounce.wav"/>
            </qzActionsGroup>
        </qzObject></qzLayer>)");
    input("tap ball");
    EXPECT_TRUE(waitFor("10"));
    input("var hits");
    EXPECT_EQ(journal("variable"), std::vector<std::string>{"hits value=1"});
    input("drag ball hole");
    seconds(1);
    EXPECT_NEAR(place("ball").x, 768, 1);
    EXPECT_EQ(picture().pixel(768, 576), stage::Color4(255, 0, 0, 255));
    EXPECT_EQ(played("bounce"), 1);
    input("tap cat");
    EXPECT_THAT(errors(), testing::HasSubstr("cat"));
    restart();
    EXPECT_EQ(var("hits"), "");
}

}  // namespace
