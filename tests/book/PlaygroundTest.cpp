/*
 * Plays the playground pages of the real book in several window shapes and checks where their
 * doors lead, that things keep their distances, and that sounds aren't cut off. Most steps turn to
 * a page, act by an object's id or by what is visible, let time pass, and then read the journal or
 * the open page's name. The last test writes a page of its own to try the scripted input that the
 * others lean on.
 */
#include <functional>
#include <map>

#include "Director.h"
#include "IContentController.h"
#include "InputScript.h"
#include "Journal.h"
#include "Label.h"
#include "QzScenes.h"
#include "RealBook.h"
#include "Scene.h"
#include "Sprite.h"
#include "TextureCache.h"

namespace {

// Authors copy its pages, mostly into upright books.
struct Playground : RealBook {
    Playground() : RealBook(shapes::upright) { openPlayground("doors"); }

    // The middle of the topmost thing that shows this text, or the picture of this name.
    static stage::Point middleOf(const std::string& shown) {
        const stage::Texture* picture = stage::Director::get().textures().get(shown);
        const stage::Node* found = nullptr;
        // A std::function rather than auto, because the lambda has to call itself. A node is
        // looked at before its children and a later match replaces an earlier one, so the last
        // match in tree order wins.
        const std::function<void(const stage::Node&)> search = [&](const stage::Node& node) {
            const auto* label = dynamic_cast<const stage::Label*>(&node);
            const auto* sprite = dynamic_cast<const stage::Sprite*>(&node);
            // Without the check of picture, a name missing from the cache would give null and
            // match a sprite that has no texture.
            if ((label && label->text() == shown) || (sprite && picture && sprite->texture() == picture))
                found = &node;
            for (const auto& child : node.children()) search(*child);
        };
        search(*stage::Director::get().runningScene());
        if (!found) throw std::runtime_error(shown + " isn't shown");
        return stage::InputScript::middleOf(*found);
    }
};

TEST_F(Playground, itsDoorsLeadToTheirPagesAndBack) {
    for (const PageShape& shape : {shapes::landscape, shapes::upright}) {
        SCOPED_TRACE(shape.name);
        restart(shape);
        turnTo("playground/doors");
        // The knocks counted at the end start from here, so nothing before the first door may add
        // to them.
        forget();
        std::vector<std::string> games;
        // Keeps names with exactly one slash, such as "playground/toys". A deeper name such as
        // "playground/toys/more" has no door here, and the doors page itself is left out.
        for (const auto& each : book().getScenes()->m_scenes)
            if (const std::string name = each->name.getString();
                name.starts_with("playground/") && std::ranges::count(name, '/') == 1 && name != page())
                games.push_back(name);
        for (const std::string& game : games) {
            // The part after the slash names the door: "playground/toys" is entered through
            // "door-toys".
            tap("door-" + game.substr(game.find('/') + 1));
            seconds(2);
            EXPECT_EQ(page(), game);
            input("key back");
            seconds(1.5);
            // Stops the test here, as the next door can only be tapped on the doors page.
            ASSERT_EQ(page(), "playground/doors") << game;
        }
        tap("toTheStory");
        seconds(1);
        EXPECT_EQ(page(), "pip");
        // One knock for each game: neither the way back nor the button to the story may knock.
        EXPECT_EQ(played("knock"), std::ssize(games));
        EXPECT_TRUE(leavesNothingBehind());
        EXPECT_EQ(errors(), "");
    }
}

TEST_F(Playground, keepsThingsTogetherInEveryShape) {
    const struct {
        const char *page, *layer, *thing, *on;
    } cases[]{{"feeding", "", "The frog is hungry. Flick him some food!", "pictures/paper.png"},
              {"studio", "", "Paint a home for the frog and the owl!", "pictures/paper.png"},
              {"toys", "", "playground/toys/party.png", "pictures/pip.png"},
              {"presents", "won", "Well done!", "pictures/card.png"}};
    std::map<std::string, stage::Point> usual;
    for (const PageShape& shape : {shapes::landscape, shapes::upright, shapes::tall}) {
        restart(shape);
        for (const auto& [page, layer, thing, on] : cases) {
            turnTo(std::string("playground/") + page);
            // An empty layer name means that the page is measured as it opens. A named layer gets
            // two frames to appear before anything is looked for.
            if (*layer) book().loadLayer(layer), frames(2);
            const stage::Point distance = middleOf(thing) - middleOf(on);
            // try_emplace keeps the first value for a key, so the landscape distance becomes the
            // measure and the later shapes are compared with it. The key is the thing alone, so
            // each case needs a different one.
            const stage::Point wanted = usual.try_emplace(thing, distance).first->second;
            EXPECT_NEAR(distance.x, wanted.x, 6) << thing << ", " << shape.name;
            EXPECT_NEAR(distance.y, wanted.y, 6) << thing << ", " << shape.name;
        }
    }
}

// What a layer plays ends with it.
TEST_F(Playground, itsButtonsAreHeardBeforeTheirPageOrCardGoes) {
    const auto expectHeard = [&](stage::Point button, const std::string& sound) {
        forget();
        tap(button);
        seconds(1);
        // An end that doesn't come within the second leaves ended at 0, which fails below.
        uint64_t began = 0, ended = 0;
        for (const auto& each : stage::Journal::entries("sound"))
            if (each.value("file").ends_with(sound)) (each.event == "start" ? began : ended) = each.frame;
        EXPECT_GT(began, 0) << sound;
        // More than eight frames must lie between start and end: a sound that starts at frame 3
        // may end at 12, but not at 11.
        EXPECT_GT(ended, began + 8) << sound;
    };
    expectHeard(place("door-presents"), "knock.ogg");
    // Relies on the tap above having led to the presents page, where this card belongs.
    book().loadLayer("won");
    frames(2);
    expectHeard(middleOf("pictures/next.png"), "plink.ogg");
    turnTo("pip");
    expectHeard(place("toThePlayground"), "plink.ogg");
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
    // The hole is at 75 and 25 percent, counted from the bottom left. In 1024 by 768 that is x 768
    // and y 192, and row 576 of the picture, whose rows count from the top.
    EXPECT_NEAR(place("ball").x, 768, 1);
    EXPECT_EQ(picture().pixel(768, 576), stage::Color4(255, 0, 0, 255));
    // Still the one sound of the tap: a drag doesn't count as another.
    EXPECT_EQ(played("bounce"), 1);
    // An unknown id is reported as an error that names it.
    input("tap cat");
    EXPECT_THAT(errors(), testing::HasSubstr("cat"));
    restart();
    EXPECT_EQ(var("hits"), "");
}

}  // namespace
