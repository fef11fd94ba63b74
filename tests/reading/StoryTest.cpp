/*
 * Plays through the sample book with touches, drags and waits, and checks the highlighted lines,
 * voices, music, button pictures and open layers that follow. Most tests open the story or a
 * playground page, act on it, and count sounds and notifications since the last call of forget.
 * Numbered notifications serve as points in time to wait for where a fixed number of seconds would
 * be too coarse. Restarts in the middle of a test check what is remembered from one session to the
 * next. The last test runs the built program itself, twice over the same folders.
 */
#include "CMService.h"
#include "Director.h"
#include "Files.h"
#include "Label.h"
#include "Paths.h"
#include "RunProgram.h"
#include "ShownBook.h"
#include "Sprite.h"
#include "TextureCache.h"

// The sample book, as a child reads it.

namespace {

using testing::Contains;
using testing::HasSubstr;

struct Story : ShownBook {
    bool buttonShows(const std::string& image) const {
        // The object is found as reading/stop.png whatever it shows at the moment, so its texture
        // is compared instead. That relies on the cache giving one and the same texture for a file
        // each time.
        return dynamic_cast<stage::Sprite&>(showing("reading/stop.png")).texture() ==
               stage::Director::get().textures().add(WUX::CMService::lookForFile(image));
    }
    // The object is looked up by its English words even when German is shown, since only the
    // label's text is translated.
    std::string firstLine() const { return dynamic_cast<stage::Label&>(showing("frogs are asleep.")).text(); }
};

TEST_F(Story, isReadAloudLineByLine) {
    openStory();
    // No wait here, or the first line's notification could be over before it is waited for.
    press("readToMe.png", 0);
    ASSERT_TRUE(waitFor("99920"));
    frames(3);
    // The colour of a line being read isn't written down here but taken from the first line, once
    // three frames have let it change.
    const stage::Color3 lit = showing("asleep.").color();
    EXPECT_NE(showing("them up!").color(), lit);
    ASSERT_TRUE(waitFor("99921"));
    frames(3);
    EXPECT_EQ(showing("them up!").color(), lit);
    EXPECT_NE(showing("asleep.").color(), lit);
    EXPECT_EQ(played("voices/frogs"), 1);

    seconds(4);  // the panel has made room; only its buttons are left
    // Y grows upwards, so more than 768 is above the window's upper edge.
    EXPECT_GT(at("them up!").y, 768);
    EXPECT_LT(at("reading/stop.png").y, 768);
    EXPECT_TRUE(buttonShows("reading/play.png"));
    press("reading/stop.png");
    // The text had been read to its end, so this touch starts it from the beginning.
    EXPECT_EQ(played("voices/frogs"), 2);
    EXPECT_TRUE(buttonShows("reading/stop.png"));
    seconds(5);

    press("pictures/next.png", 2.5);
    EXPECT_LT(at("into the pond.").y, 768);
    EXPECT_EQ(played("voices/star"), 1);
    press("reading/stop.png");  // stops, though the page before was read to its end
    EXPECT_TRUE(buttonShows("reading/play.png"));
    // The count is still 1, so the touch only stopped the voice; the next one starts it again and
    // makes it 2.
    EXPECT_EQ(played("voices/star"), 1);
    press("reading/stop.png");
    EXPECT_EQ(played("voices/star"), 2);

    press("fold.png");
    press("pictures/next.png");
    // A folded panel stays folded on the following page, until its own button opens it.
    EXPECT_GT(at("star, up!").y, 768);
    press("fold.png");
    EXPECT_LT(at("star, up!").y, 768);
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_EQ(errors(), "");
}

TEST_F(Story, turnsItsPagesOnlyWhileItPlaysByItself) {
    openStory();
    press("playByItself.png", 3);
    EXPECT_TRUE(buttonShows("reading/playsByItself.png"));
    EXPECT_FALSE(showing("microphone.png").visible());
    // Nothing is touched in the meantime; the turn to star has to come from the book.
    EXPECT_TRUE(waitUntil([&] { return page() == "star"; }));
    seconds(1);
    choose("home");
    ASSERT_EQ(page(), "pip");

    forget();
    // In 25 seconds neither the voice nor a page turn may come by itself in this mode.
    press("readMyself.png", 25);  // nothing of the menu that was left open is in the way
    EXPECT_EQ(page(), "frogs");
    EXPECT_EQ(played("voices/frogs"), 0);
    EXPECT_TRUE(buttonShows("reading/play.png"));
    EXPECT_EQ(errors(), "");
}

TEST_F(Story, keepsTheChildsVoiceUntilTheNarratorIsChosenAgain) {
    openStory();
    press("readMyself.png", 2.5);
    press("microphone.png");
    press("reading/record.png", 1);
    EXPECT_FALSE(musicPlays());
    ASSERT_TRUE(waitFor("2742", 10));  // twice as long as the narrator takes
    seconds(1);
    EXPECT_TRUE(musicPlays());
    // The file's name is the page's name with _1, and it must be there before the restart for the
    // child's voice to be found.
    folders.writeSound("documents/frogs_1.3gp");  // there is no microphone here
    // The recorder's panel may have closed by now, and the narrator's button is on it.
    if (!layer("RecordNew")) press("microphone.png");
    press("narrator.png");

    restart();
    // Counting starts after the restart, so the sounds below all belong to the second session.
    forget();
    press("readToMe.png", 3);
    EXPECT_EQ(played("frogs_1.3gp"), 1);
    EXPECT_EQ(played("voices/frogs"), 0);
    press("microphone.png", 0.6);
    press("narrator.png", 2);
    // Choosing the narrator starts the reading at once, without a touch on the play button.
    EXPECT_EQ(played("voices/frogs"), 1);
}

TEST_F(Story, pagesStripRisesEquallyFarEachTimeAndOpensAPage) {
    openStory();
    for (int i = 0; i < 3; ++i) {
        choose("pages");
        // A fifth of the window's height, 153.6. If the strip rose from where it ended before, the
        // second round would already differ.
        EXPECT_NEAR(layer("pagesLayer")->position().y, 0.2 * 768, 0.1) << i;
        EXPECT_EQ(allShowing("dummyLayerMover").size(), 1u);
        // A touch above the strip closes it.
        tap(stage::Point{500, 500});
        seconds(1);
        EXPECT_FALSE(layer("pagesLayer"));
    }
    choose("pages");
    // A drag over the thumbnails must scroll them by 200 to the left and not open the page beneath
    // the finger.
    drag(stage::Point{700, 80}, {500, 80});
    seconds(2.5);
    EXPECT_EQ(page(), "pip");
    // Less than 1024 means that the last thumbnail has come into the window.
    EXPECT_LT(at("thumbnails/home.png").x, 1024);
    press("thumbnails/star.png");
    EXPECT_EQ(page(), "star");
    press("pictures/next.png");
    EXPECT_EQ(page(), "bubbles");
    EXPECT_EQ(errors(), "");
}

TEST_F(Story, menuSwitchesTheMusicAndClosesByItsToggle) {
    openStory();
    choose("sound", 0.2);
    press("am_sound.png");  // too soon
    EXPECT_FALSE(musicPlays());
    EXPECT_TRUE(showing("sound_x.png").visible());
    // Only one finger counts while the menu is open; closing it must allow several again.
    EXPECT_FALSE(WUX::CMService::isMultipleTouchEnabled());
    press("am_sound.png");
    EXPECT_TRUE(musicPlays());
    EXPECT_TRUE(showing("wave_3.png").visible());

    press("am_open.png");
    EXPECT_EQ(var("actionsMenuIsOpen"), "0");
    EXPECT_GT(at("am_home.png").y, 768);
    EXPECT_TRUE(WUX::CMService::isMultipleTouchEnabled());
    EXPECT_THAT(journal("analytics"), Contains(HasSubstr("QZ_Page Name=pip QZ_Button Name=QZ_Closed")));

    turnTo("playground/doors");
    // Both layers belong to the story, so neither may remain in the playground.
    EXPECT_FALSE(layer("actionsMenuLayer") || layer("pageControlLayer"));
}

TEST_F(Story, musicThatIsSwitchedOnAgainIsThatOfTheOpenPage) {
    openStory("frogs");
    seconds(1);
    choose("sound");
    forget();
    // The music is off while the page turns, so the new page must not start it but still has to be
    // the one whose music is chosen later.
    press("pictures/next.png", 2.5);
    EXPECT_FALSE(musicPlays());
    choose("sound");
    EXPECT_TRUE(musicPlays());
    EXPECT_THAT(journal("music"), Contains(HasSubstr("night.ogg")));
}

TEST_F(Story, gamesMenuLeftAtAnyMomentOffersItsGamesAgain) {
    openPlayground("games");
    // Half a second leaves the page while the menu is still opening, 3.5 seconds after it has
    // opened.
    for (const double time : {0.5, 3.5}) {
        seconds(0.2);
        press("menuOpen.png", time);
        EXPECT_TRUE(leavesNothingBehind()) << time;
        turnTo("playground/games");
    }
    seconds(0.2);
    // The text's place in the drawing order is remembered, because the menu goes above it for a
    // while and the order has to be restored after the game.
    const int text = layer("readAlongLayer")->zOrder();
    press("menuOpen.png", 3.5);
    EXPECT_LT(layer("readAlongLayer")->zOrder(), layer("gamesMenuLayerFull")->zOrder());
    press("findItemInScene.png", 1);
    for (int item = 0; item < 2; ++item) {
        seconds(5);
        // The variable tells which animal is being looked for: 0 is the frog, otherwise the owl.
        tap(var("findItemActiveItem") == "0" ? "games_frog" : "games_owl");
    }
    ASSERT_TRUE(waitFor("2731"));
    seconds(10);
    EXPECT_EQ(layer("readAlongLayer")->zOrder(), text);
    press("menuOpen.png", 3.5);
    EXPECT_EQ(var("gamesMenuIsOpen"), "1");
    EXPECT_EQ(errors(), "");
}

TEST_F(Story, speaksGermanAndEnglishAgain) {
    openStory();
    choose("language");
    press("de/lang_icon.png", 3);
    // The language has to outlast the restart.
    restart();
    press("readToMe.png", 3);
    EXPECT_EQ(firstLine(), "Drei Frösche schlafen fest.");
    EXPECT_EQ(played("de.lproj/voices/frogs"), 1);

    choose("language");
    press("en/lang_icon.png", 3);
    ASSERT_EQ(page(), "pip");
    press("readToMe.png", 3);
    EXPECT_EQ(firstLine(), "Three frogs are asleep.");
    // The German voice still counts 1 from before, so the English page didn't use it.
    EXPECT_EQ(played("de.lproj/voices/frogs"), 1);
    EXPECT_EQ(errors(), "");
}

TEST_F(Story, pianoPlaysTheChosenOctaveUnderAGlidingFinger) {
    openPlayground("piano");
    for (int visit = 1; visit <= 2; ++visit) {
        forget();
        // The first key sounds before an octave is chosen, hence owl1; the button after it
        // switches to the star notes.
        tap("piano-key1");
        tap("7103");
        seconds(0.5);
        // The finger goes down on key 3 and passes 4 and 5 to 6 without being lifted, which gives
        // star3 to star6.
        drag("piano-key3", "piano-key6");
        seconds(1);
        for (const char* note : {"owl1", "star3", "star4", "star5", "star6"})
            EXPECT_EQ(played(note), 1) << note;
        // One note from the first touch and four from the glide: a sum above 5 would mean a note
        // struck twice or a wrong octave.
        EXPECT_EQ(played("piano/owl") + played("piano/frog") + played("piano/star"), 5);
        EXPECT_EQ(posted("2628"), 1) << "the first key, at visit " << visit;
        EXPECT_EQ(errors(), "");
        turnTo("playground/doors");
        turnTo("playground/piano");
    }
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(Story, animalsAreThemselvesAgainWhenNothingWasRecorded) {
    openPlayground("echo");
    const stage::Point frogButton{205, 207}, pipButton{512, 207};
    const auto picture = [&] {
        return dynamic_cast<stage::Sprite&>(*allShowing("echo/record.png")[0]->getEngineNode()).texture();
    };
    const auto* before = picture();
    tap(frogButton);
    tap(pipButton);  // only one listens at a time
    EXPECT_EQ(played("listen"), 1);
    EXPECT_NE(picture(), before);
    // A second touch while the signal still sounds calls the recording off, so the old picture is
    // back at once.
    tap(frogButton);  // during the signal
    EXPECT_EQ(var("recording"), "0");
    EXPECT_EQ(picture(), before);
    seconds(1);
    EXPECT_EQ(errors(), "");

    tap(frogButton);
    // The signal passes and recording can't begin, so the button must return to its picture by
    // itself.
    seconds(1);  // there is no recorder
    EXPECT_EQ(played("listen"), 2);
    EXPECT_EQ(picture(), before);
    tap("echo-frog");
    // With nothing recorded, the frog answers with its own sound.
    EXPECT_EQ(played("frog-low"), 1);
    // The leak check follows while the other button has only just begun to listen.
    tap(pipButton);
    EXPECT_TRUE(leavesNothingBehind());
}

// The recorder is part of the Java side, whose memory the leak check can't look through.
TEST(StoryProgram, animalsRepeatWhatTheChildSaysAlsoOnTheNextDay) {
    // The folders outlive both runs, so the second finds the state and the recording that the
    // first left behind.
    const TestFolders folders;
    const auto play = [&](const std::string& input) {
        EXPECT_THAT(runProgram("ASAN_OPTIONS=detect_leaks=0 " + quoted(paths::build + "/bin/mirovel") + " " +
                               quoted(paths::sampleBook) + " --headless --size 100x75 --page echo --state " +
                               (folders / "state") + " --java " + quoted(paths::build + "/java") +
                               " --documents " + (folders / "documents") + " --journal " +
                               (folders / "journal") + " --input " + folders.write("input", input)),
                    testing::EndsWith("exit 0"));
        // If no journal was written the text is empty, and the expectations below fail instead of
        // the reading.
        return stage::readFile(folders / "journal").value_or("");
    };
    // A recorded file must be started, and the frog's own sound must not be heard.
    const auto repeats =
        testing::AllOf(testing::ContainsRegex("start[^\n]*pictures_frog_png_20_27_[0-9]+_0.3gp"),
                       HasSubstr("name=853"), testing::Not(HasSubstr("frog-low")));
    // The point 20 55 is the frog's button in the small window: 205 of 1024 is 20 of 100, and 207
    // of 768 from below is about 55 of 75 from above.
    EXPECT_THAT(play("0.5 down 1 20 55\n0.6 up 1 20 55\n5.5 quit\n"), repeats);
    // Nothing is recorded this time; the touch must find the file of the run before.
    EXPECT_THAT(play("0.5 tap echo-frog\n1 quit\n"), repeats);
}

}  // namespace
