/*
 * Plays the recording buttons of a page without a real recorder and checks what recording
 * silences, when it ends and which voice is heard afterwards. Each button is triggered by a
 * notification of its own name, so press() stands for a tap. The fixture notes the notifications
 * that mark the course of a recording, and heard() plays the narrator's line to find out which
 * file sounds, if any. Static flags and stored user data are involved too, so the page alone
 * doesn't hold the whole state.
 */
#include <gmock/gmock.h>

#include "Layer.h"
#include "NewActions.h"
#include "NotificationCenter.h"
#include "PageResets.h"
#include "PlayedBook.h"
#include "QZSimpleAudioEngine.h"
#include "SoundActions.h"
#include "UserDataService.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

// Its first page has a text to read, music of the book's own, and buttons that work by notifications.
struct Recording : PlayedBook {
    Recording() {
        folders.writeSound("content/day.wav");
        folders.writeSound("content/narrator.wav");
        const auto button = [](const std::string& notification, const std::string& action) {
            return "<qzObject qzType='lable' qzImage='" + notification +
                   "'><qzActionsGroup qzTrigger='notification' qzNotificationIdentifyer='" + notification +
                   "'><qzAction " + action + "/></qzActionsGroup></qzObject>";
        };
        open("<qzBackgroundMusicFile>day.wav</qzBackgroundMusicFile>",
             "<qzLayer qzName='readAlongLayer'>" +
                 button("speak", "qzType='playSound' qzFile='narrator.wav'") + "</qzLayer>" +
                 "<qzLayer qzName='buttons'>" +
                 button("record", "qzType='startrecord' qzActionDuration='7.5'") +
                 button("stop", "qzType='stoprecord'") + button("mine", "qzType='userecorededsound'") +
                 button("yours", "qzType='usereadersound'") + "</qzLayer>");
        for (const char* name : {"2742", "99920", "2011"})
            WUX::NotificationCenter::sharedNotificationCenter().addObserver(
                name, this, [this](const std::string& posted, WUX::NotificationData*) { note(posted); });
        // Set to 1 so that the tests can see recording put it to 0 and bring it back.
        book.setVar("readingMode", 1);
        // Drops what opening the page has posted, so that the tests count from here.
        notes();
    }
    ~Recording() override {
        WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
        // The service is shared, and what it holds in memory must not reach the next test.
        WUX::UserDataService::instance().forget();
    }

    void press(const char* name) {
        // The action is triggered by the notification, and one frame passes before anything is
        // checked.
        book.sendNotification(name, nullptr);
        frame();
    }
    bool textIsTouched() const {
        return dynamic_cast<stage::Layer&>(
                   *CCreativeStructHelper::getLayer(book.getCurrentScene(), "readAlongLayer")
                        ->getEngineNode())
            .touchEnabled();
    }
    // The file that was played last, without its folder; none since the last question is "".
    std::string heard() {
        // Compares the number of sounds with that of the last call: if there were two and there
        // still are two, nothing was played. Otherwise the newest entry is the answer, so a sound
        // played between two calls counts as well.
        const size_t before = m_sounds;
        press("speak");
        const auto sounds = journal("sound");
        m_sounds = sounds.size();
        return m_sounds == before ? "" : sounds.back();
    }

private:
    size_t m_sounds = 0;
};

TEST_F(Recording, silencesThePageUntilItIsStopped) {
    auto& audio = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
    EXPECT_TRUE(textIsTouched());
    press("record");
    seconds(0.2);
    EXPECT_FALSE(textIsTouched());
    EXPECT_EQ(heard(), "");
    EXPECT_FALSE(audio.isBackgroundMusicPlaying());
    EXPECT_EQ(book.getFloatVar("readingMode"), 0);
    EXPECT_EQ(book.getFloatVar("blockReadAlongSound"), 1);
    EXPECT_THAT(journal("log"), Contains(HasSubstr("There is no recorder: nothing is recorded for first_1")));
    seconds(7.5);
    // The two notes are 450 frames apart, which is the 7.5 seconds of qzActionDuration at 60
    // frames a second.
    EXPECT_EQ(notes(), "8 99920, 458 2742");

    press("stop");
    EXPECT_TRUE(textIsTouched());
    EXPECT_TRUE(audio.isBackgroundMusicPlaying());
    EXPECT_THAT(heard(), HasSubstr("narrator.wav"));
    // "readingMode" is given a moment to return, unlike touch and music, which are back at once.
    seconds(0.2);
    EXPECT_EQ(book.getFloatVar("readingMode"), 1);
}

TEST_F(Recording, ofNewTakesIsNotCutShortByTheFirst) {
    press("record");
    seconds(2);
    press("stop");
    press("record");
    seconds(1);
    // Starts a new take without stopping the one before.
    press("record");
    seconds(7.5);
    // 451 frames have passed since the last press, and a recording ends at 458 as in the test
    // above. The first two takes would have ended long ago, so a timer left over from either would
    // show here.
    EXPECT_THAT(notes(), Not(HasSubstr("2742")));
    // Twelve more frames make 463, which is past the end of the last take.
    seconds(0.2);
    EXPECT_THAT(notes(), HasSubstr("2742"));
    press("stop");
    seconds(0.2);
    EXPECT_EQ(book.getFloatVar("readingMode"), 1);
}

TEST_F(Recording, endsWhenThePageIsLeftOrTheTextMakesRoom) {
    // The page is turned first, which also brings a fresh panel for the round that hides it.
    for (const bool turns : {true, false}) {
        press("record");
        seconds(0.5);
        if (turns)
            book.goTo(0, fade, 0, true);
        else
            book.hideReadAlong();
        seconds(0.2);
        EXPECT_FALSE(CQZPlaySoundAction::m_bRecording);
        EXPECT_EQ(book.getFloatVar("readingMode"), 1);
    }
}

TEST_F(Recording, isHeardInsteadOfTheNarrator) {
    // Stands in for a finished recording, under the name that the log gives for this page:
    // first_1.
    folders.writeSound("documents/first_1.3gp");
    book.setVar("readingMode", 0);
    const stage::Weak<stage::Node> before =
        CCreativeStructHelper::getLayer(book.getCurrentScene(), "readAlongLayer")->getEngineNode();
    press("mine");
    EXPECT_FALSE(before) << "the page is read anew";
    EXPECT_THAT(heard(), HasSubstr("first_1.3gp"));
    // The value can still be read after this, so the choice has been stored and not just kept in
    // memory.
    WUX::UserDataService::instance().forget();
    EXPECT_EQ(WUX::UserDataService::instance().get("sound_mode"), "1");
    press("yours");
    EXPECT_THAT(heard(), HasSubstr("narrator.wav"));
    WUX::UserDataService::instance().forget();
    EXPECT_EQ(WUX::UserDataService::instance().get("sound_mode"), "0");
}

}  // namespace
