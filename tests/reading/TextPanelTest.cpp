/*
 * Checks the panel that carries the lines of a page: its layout in windows of several sizes, its
 * folding, its reading and the recorder that opens beside it. The fixture writes pictures and one
 * voice, and small functions put together the markup of lines, of the layer and of a book whose
 * settings give the panel its buttons. Positions are in a window 1024 wide and 768 high unless a
 * test resizes it, with y growing upwards, so a folded panel is below 0. Notifications and
 * variables tell what the reader and the recorder are doing. Many tests return to a page or touch
 * a button repeatedly, since the same panel has to go on working after each change.
 */
#include "Director.h"
#include "QzEngineRestartScene.h"
#include "QzScenes.h"
#include "ShownBook.h"
#include "View.h"

namespace {

struct TextPanel : ShownBook {
    TextPanel() {
        writePicture("frame.png", 400, 100);
        // Each button is 40 wide, so its middle is 20 from its edge; limits such as 19.9 below
        // come from this.
        for (const char* button : {"stop", "play", "fold", "tab", "mic", "on", "off"})
            writePicture(std::string(button) + ".png", 40, 40);
        folders.writeSound("content/voice.wav");
    }
    static std::string text(const std::string& lines, const std::string& ofFrame = "") {
        // Other tests edit this string: insert(8, ...) puts attributes right behind the opening
        // <qzLayer, and replace looks for x='50' y='30'. Changing the beginning or the position
        // breaks them.
        return "<qzLayer qzName='readAlongLayer'><qzObject qzType='regularSprite' qzImage='frame.png' " +
               ofFrame + "><qzBasePosition x='50' y='30'/></qzObject>" + lines + "</qzLayer>";
    }
    static std::string line(const std::string& words, const std::string& more = "") {
        // The words stand where a picture's name would, so a line is found by how it ends. No two
        // lines of a test should end alike unless the last is meant.
        return "<qzObject qzType='compoundReadAlong' qzFile='voice.wav' qzStopTime='9' qzImage='" + words +
               "' " + more + "/>";
    }
    void open(const std::string& pages, const std::string& settings = "") {
        // The two pairs of pictures stand in opposite order. An object is found by its first
        // picture whatever it shows, so off.png is always the record button and on.png the button
        // for the child's own voice.
        openBook(
            scenes("qzReadAlongWhiteBox='frame.png' qzReadAlongStopButton='stop.png' "
                   "qzReadAlongPlayButton='play.png' qzReadAlongOpenCloseButton='fold.png' "
                   "qzReadAlongButtonsBackground='tab.png' qzReadAlongRecordButton='mic.png' " +
                       settings,
                   "<qzRecordImage>off.png</qzRecordImage><qzRecordImage>on.png</qzRecordImage>"
                   "<qzUseMyRecordingImage>on.png</qzUseMyRecordingImage>"
                   "<qzUseMyRecordingImage>off.png</qzUseMyRecordingImage>" +
                       pages));
    }
    void openText(const std::string& layer, const std::string& settings = "") {
        open("<qzScene qzName='text'>" + layer + "</qzScene>", settings);
    }
    void expectFrameAround(const std::string& first, const std::string& last) const {
        const stage::Rect frame = showing("frame.png").boundingBox();
        // Only the first and the last line are measured, so one of the two has to be the widest.
        const stage::Rect lines = showing(first).boundingBox().united(showing(last).boundingBox());
        EXPECT_NEAR(frame.width, lines.width * 1.05, 0.1);
        EXPECT_NEAR(frame.height, lines.height * 1.05, 0.1);
        EXPECT_NEAR(frame.midY(), lines.midY(), 0.1);
        // A mirrored frame would have the same bounding box, so the sign of the scale is checked
        // apart.
        EXPECT_GT(showing("frame.png").scaleX(), 0);
    }
};

TEST_F(TextPanel, isBuiltOnceWhateverIsReadOnDemand) {
    folders.write("content/later.xml", "<qzScene>" + text(line("The next") + line("day")) + "</qzScene>");
    open("<qzScene qzName='text'>" + text(line("Once upon") + line("a time"), "qzScale='1.5'") +
         "</qzScene><qzSceneImport dynamic='yes'>later.xml</qzSceneImport>");
    // A page's text reads itself when it opens, even if no object there has a group of actions.
    EXPECT_EQ(played("voice"), 1) << "without any action on the first page";
    for (int i = 0; i < 2; ++i) {
        turnTo("later");
        // A panel built anew at each visit would leave more than one stop button.
        EXPECT_EQ(allShowing("stop.png").size(), 1u);
        expectFrameAround("The next", "day");
        turnTo("text");
        EXPECT_EQ(allShowing("stop.png").size(), 1u);
        expectFrameAround("Once upon", "a time");
    }
    // The frame keeps the width of 400 times 1.5 as its reference: 512 less 300 is 212, and the
    // text begins 2 percent of 1024, or 20.48, further in.
    EXPECT_NEAR(showing("a time").boundingBox().minX(), 212 + 20.48, 0.1);
    EXPECT_GT(at("stop.png").y, showing("frame.png").boundingBox().maxY());
    press("fold.png");
    EXPECT_LT(at("Once upon").y, 0);
    EXPECT_EQ(errors(), "");
}

TEST_F(TextPanel, keepsTogetherInWindowsThatAreResized) {
    std::string overTheEdge = text(line("Once upon") + line("a time"));
    // The replaced text is 13 characters long. At 1 percent of the height the frame would hang out
    // of the window below, so it has to be moved in.
    overTheEdge.replace(overTheEdge.find("x='50' y='30'"), 13, "x='70' y='1'");
    openText(overTheEdge, "qzResolutionPolicy='FixedHeight'");
    // Measured before any resizing, to compare with at the end.
    const stage::Rect usual = showing("frame.png").boundingBox();
    // The last width is the first one again, so anything that adds up over the changes would show.
    for (const float width : {1600, 150, 1024}) {
        SCOPED_TRACE(width);
        stage::Director::get().view().setFrameSize({width, 768});
        turnTo("text");
        expectFrameAround("Once upon", "a time");
        const stage::Rect frame = showing("frame.png").boundingBox();
        EXPECT_TRUE(frame.minX() > -0.1 && frame.maxX() < width + 0.1);
        EXPECT_TRUE(frame.minX() < at("stop.png").x && at("fold.png").x < frame.maxX());
        // At 150 the frame is limited to the window's width; at 1600 it keeps its usual size
        // instead of growing along.
        EXPECT_NEAR(frame.width, std::min(width, usual.width), 0.1);
        EXPECT_NEAR(frame.midY(), usual.midY(), 0.1);
        // The horizontal place depends on the width, so it can be compared only when the window
        // has its old size back.
        if (width == 1024) {
            EXPECT_NEAR(frame.midX(), usual.midX(), 0.1);
        }
        press("fold.png");
        EXPECT_LT(at("Once upon").y, 0);
        // Opened again, because the next round measures the unfolded panel.
        press("fold.png");
    }
}

TEST_F(TextPanel, isLaidOutForTheWindowInWhichItsBookIsLoadedAnew) {
    openText(text(line("Once upon") + line("a time")), "qzResolutionPolicy='FixedHeight'");
    stage::Director::get().view().setFrameSize({1600, 768});
    // The page isn't turned after the resize, so the layout has to come from loading the book,
    // which starts from the new width.
    stage::Director::get().replaceScene(QzEngineRestartScene::create(false, false));
    seconds(2);
    expectFrameAround("Once upon", "a time");
}

TEST_F(TextPanel, shrinksTheFontOnlyForLinesThatUseIt) {
    // The second line ends with an exclamation mark, so looking for "at all" finds only the first.
    const std::string wide = "a very long line that goes on and on and never seems to end at all";
    openText(text(line(wide) + line("own " + wide + "!", "qzFontSize='40'")),
             "qzReadAlongAlignment='center'");
    // The limit of 819.2 is 80 percent of 1024. The lower bound shows that the font was reduced
    // just as far as needed, and the line with its own size isn't considered.
    EXPECT_THAT(showing("at all").boundingBox().width, testing::AllOf(testing::Gt(770), testing::Le(819.2)));
    EXPECT_NEAR(at("at all").x, 512, 0.1);
}

TEST_F(TextPanel, fitsWordsOfAnySizeIntoTheWindow) {
    // The size stands on the layer, so it holds for the line. However huge it is, the line must
    // end up just under the same 80 percent.
    openText(text(line("Once upon a time")).insert(8, " qzFontSize='1e9'"));
    EXPECT_THAT(showing("a time").boundingBox().width, testing::AllOf(testing::Gt(700), testing::Le(819.2)));
}

TEST_F(TextPanel, beginsEachLineBeneathTheOneBefore) {
    // The &#10; is a line break inside one object, which makes it two rows high and must push the
    // third line down accordingly.
    openText(text(line("one") + line("two&#10;rows") + line("three")));
    const stage::Rect one = showing("one").boundingBox(), two = showing("rows").boundingBox(),
                      three = showing("three").boundingBox();
    EXPECT_GT(two.height, 1.9 * one.height);
    EXPECT_NEAR(one.minY(), two.maxY(), 0.1);
    EXPECT_NEAR(two.minY(), three.maxY(), 0.1);
}

TEST_F(TextPanel, hasItsMicrophoneWhereLinesEnd) {
    for (const char* align : {"left", "right", "center", ""})
        for (const char* language : {"english", "hebrew"}) {
            // An alignment of left or right decides alone; with center or none the language does.
            // So center with hebrew runs from the right, and the microphone is at the left edge.
            const bool fromRight = align[0] == 'r' || (align[0] != 'l' && language[0] == 'h');
            openText(
                text(line("Once upon a time")).insert(8, " qzLayerLanguage='" + std::string(language) + "'"),
                "qzBookLanguage='" + std::string(language) + "'" +
                    (*align ? " qzReadAlongAlignment='" + std::string(align) + "'" : ""));
            const stage::Rect frame = showing("frame.png").boundingBox(),
                              button = showing("mic.png").boundingBox();
            EXPECT_NEAR(fromRight ? button.minX() - frame.minX() : button.maxX() - frame.maxX(), 0, 0.1)
                << align << " " << language;
        }
}

TEST_F(TextPanel, growsWhereItsMicrophoneWouldCoverLetters) {
    const std::string longer = "Once upon a time";
    for (const char* language : {"english", "hebrew"})
        for (const int x : {3, 50, 97})
            for (const auto& [lines, widest, grows] : {std::tuple{line("Hi"), "Hi", true},
                                                       {line("Hop") + line(longer), "a time", true},
                                                       {line(longer) + line("Hop"), "a time", false},
                                                       {line(longer + "&#10;Hop"), "Hop", false}}) {
                SCOPED_TRACE(lines + language + std::to_string(x));
                std::string layer = text(lines).insert(8, " qzLayerLanguage='" + std::string(language) + "'");
                layer.replace(layer.find("x='50'"), 6, "x='" + std::to_string(x) + "'");
                openText(layer, "qzBookLanguage='" + std::string(language) + "'");
                const stage::Rect frame = showing("frame.png").boundingBox(),
                                  words = showing(widest).boundingBox(),
                                  button = showing("mic.png").boundingBox();
                EXPECT_TRUE(frame.minX() > -0.1 && frame.maxX() < 1024.1);
                // Ungrown, the frame has 2.5 percent of the words' width on either side. Grown,
                // one of the sides is replaced by the button's whole width, hence 1.025.
                EXPECT_NEAR(frame.width, grows ? 1.025 * words.width + button.width : 1.05 * words.width,
                            0.1);
                if (grows) {
                    EXPECT_LT(button.intersected(words).width, 0.1);
                }
            }
}

TEST_F(TextPanel, keepsItsButtonsInTheWindowAlsoWhenItIsFolded) {
    for (const char* place : {"x='3' y='92'", "x='97' y='92'", "x='3' y='8'", "x='97' y='8'"}) {
        std::string layer = text(line("Hi"));
        layer.replace(layer.find("x='50' y='30'"), 13, place);
        openText(layer, "qzReadAlongAlignment='right' qzResolutionPolicy='FixedHeight'");
        // The narrow window lies between two visits at the usual width, so a place kept from it
        // would show in the last round.
        for (const float width : {1024, 500, 1024}) {
            SCOPED_TRACE(place + std::to_string(width));
            stage::Director::get().view().setFrameSize({width, 768});
            turnTo("text");
            // The buttons are checked once open and once folded; the second touch unfolds the
            // panel for the next width.
            for (int i = 0; i < 2; ++i) {
                EXPECT_GT(at("stop.png").x, 19.9);
                EXPECT_LT(at("fold.png").x, width - 19.9);
                press("fold.png");
            }
            EXPECT_GT(at("Hi").y, 0);
        }
    }
}

// The recorder's panel, wherever the text stands. The pages of a menu file's text share it.
TEST_F(TextPanel, hasTheRecorderBesideItInTheWindow) {
    const auto placed = [](int x, int y, const std::string& words) {
        return "<qzLayer qzName='readAlongLayer'><qzObject qzType='regularSprite' qzImage='frame.png'>"
               "<qzBasePosition x='" +
               std::to_string(x) + "' y='" + std::to_string(y) + "'/></qzObject>" + line(words) +
               "</qzLayer>";
    };
    // A tenth is allowed on each side for rounding.
    const auto isInside = [](const stage::Rect& inner, const stage::Rect& outer) {
        return inner.minX() > outer.minX() - 0.1 && inner.maxX() < outer.maxX() + 0.1 &&
               inner.minY() > outer.minY() - 0.1 && inner.maxY() < outer.maxY() + 0.1;
    };
    const auto expectClear = [&](const std::string& name) {
        press("mic.png", 0.6);
        // The recorder's panel has the same picture as the frame of the text. The later match is
        // taken, so this is the recorder, provided it is open by now.
        const stage::Rect panel = showing("frame.png").boundingBox();
        const stage::Size window = stage::Director::get().winSize();
        EXPECT_TRUE(isInside(panel, {0, 0, window.width, window.height})) << name;
        for (const char* button : {"stop.png", "fold.png", "mic.png"}) {
            const stage::Size common = panel.intersected(showing(button).boundingBox()).size();
            // The area is measured and not just contact, so edges may touch.
            EXPECT_LT(common.width * common.height, 0.1) << button << " of " << name;
        }
        // The last two are the ends of the texts given in the settings below; the longer one tests
        // that words are fitted in too.
        for (const char* part : {"on.png", "off.png", "Mine", "recording"})
            EXPECT_TRUE(isInside(showing(part).boundingBox(), panel)) << part << " of " << name;
    };
    const std::string texts =
        "qzUseMyRecordingText='Mine' qzRecordText='A long recording' qzResolutionPolicy='FixedHeight'";
    std::string pages;
    // Nine places and three lengths of text make 27 pages, each checked at three widths.
    for (const int y : {5, 50, 95})
        for (const int x : {3, 50, 97})
            for (const char* words :
                 {"Hi", "Once upon a time", "Once upon a time there was a small green frog"})
                pages += "<qzScene qzName='" + std::to_string(x) + " " + std::to_string(y) + " " + words +
                         "'>" + placed(x, y, words) + "</qzScene>";
    open(pages, texts);
    for (const float width : {1024, 700, 1600}) {  // the window is resized
        SCOPED_TRACE(width);
        stage::Director::get().view().setFrameSize({width, 768});
        for (size_t i = 0; i < book().getScenes()->m_scenes.size(); ++i) {
            const std::string name = book().getScenes()->m_scenes[i]->name.getString();
            // The first page is already open at the start.
            if (page() != name) turnTo(name);
            expectClear(name);
        }
    }

    // Only one of the two layers is shown. The recorder has to go by that one, though the hidden
    // one stands first and in another corner.
    open("<qzScene qzName='two languages'>" +
             placed(3, 95, "Es war einmal").insert(8, " qzLayerLanguage='german'") +
             placed(50, 50, "Once upon a time there was a small green frog") + "</qzScene>",
         texts);
    expectClear("the text that is shown");
    // The panel's upper edge is within 20 of the lower end of the words that are shown.
    EXPECT_NEAR(showing("frame.png").boundingBox().maxY(), showing("green frog").boundingBox().minY(), 20);

    // Neither page has a text of its own, so the same panel is placed, left and used again.
    folders.write("content/MirovelMenu.xml",
                  "<qzScenes><qzScene qzName='menu'>" + placed(50, 5, "Hi") + "</qzScene></qzScenes>");
    open(sceneWith("first") + sceneWith("second"), texts);
    expectClear("first");
    turnTo("second");
    expectClear("second");
}

TEST_F(TextPanel, ofTheShownLanguageMakesRoomForGamesAndComesBack) {
    const std::string german = text(line("Es war")), english = text(line("Once"));
    const auto in = [](std::string layer, const std::string& language) {
        return layer.insert(8, " qzLayerLanguage='" + language + "'");
    };
    // Like text, this begins with <qzLayer, so a language can be inserted at the same place.
    const auto below = [](const std::string& layer) {
        return "<qzLayer qzName='below'><qzLayers>" + layer + "</qzLayers></qzLayer>";
    };
    // In the first book the language stands on the inner layer, in the second on the layer around
    // it. Both must give the same result.
    for (const std::string& texts : {in(german, "german") + below(in(english, "english")),
                                     in(below(german), "german") + in(below(english), "english")}) {
        openText(texts);
        const stage::Point place = at("Once");
        book().hideReadAlong();
        EXPECT_TRUE(allShowing("Once").empty());
        for (const bool anew : {false, true}) {
            // The two ways back are tried one after the other; the second meets a text that is
            // already shown and must leave it where it was.
            anew ? book().resetReadAlong(true) : book().unhideReadAlong(true);
            seconds(1.5);
            EXPECT_EQ(at("Once"), place);
            EXPECT_TRUE(allShowing("Es war").empty());
        }
    }
}

TEST_F(TextPanel, endsARecordingAsItFolds) {
    openText(text(line("Once upon")));
    press("mic.png");
    press("off.png");
    EXPECT_EQ(var("start_record"), "1");
    forget();
    // Both come in the same moment, while the recording runs.
    for (const char* notification : {"918", "2017"}) post(notification);
    seconds(1);
    EXPECT_EQ(var("start_record"), "0");
    EXPECT_EQ(posted("913"), 1) << "the page may have groups that hear it";
    EXPECT_LT(at("Once upon").y, 0);
    press("fold.png");
    // The fold button must still work afterwards, which it wouldn't if the panel took itself for
    // one that is still recording.
    EXPECT_GT(at("Once upon").y, 0);
}

TEST_F(TextPanel, answersAlsoWhenARecordingBeginsJustAsItFolds) {
    // Beginning 0, 1 or 2 frames late moves the touch across the moment when the panel starts to
    // fold.
    for (int late = 0; late < 3; ++late) {  // frames after the last word
        SCOPED_TRACE(late);
        openText(text(line("Once upon")));
        press("mic.png");
        forget();
        ASSERT_TRUE(waitFor("912"));
        frames(late);
        tap(at("off.png"));
        seconds(1);
        // Whichever came first, no recording may be left running in a panel that is out of sight.
        EXPECT_EQ(var("start_record"), "0");
        press("fold.png");
        EXPECT_GT(at("Once upon").y, 0);
    }
}

TEST_F(TextPanel, staysAsItIsAfterARecordingOnceItWasReadToItsEnd) {
    openText(text(line("Once upon")).insert(8, " qzRedHighlight='100'"));
    // The line stops at 9 seconds, so after 10 it has been read and the panel has folded by
    // itself; the button then opens it.
    seconds(10);
    press("fold.png");
    // The colour of a line already read, which a recording must not reset.
    const stage::Color3 dark = showing("Once upon").color();
    // Opens the recorder, then starts and ends a recording.
    for (const char* button : {"mic.png", "off.png", "off.png"}) press(button);
    EXPECT_EQ(showing("Once upon").color(), dark);
    seconds(10);
    // Longer than the line takes: the end of the recording must not set off another folding.
    EXPECT_GT(at("Once upon").y, 0);
}

TEST_F(TextPanel, isReadAtTheFirstTouchAfterARecording) {
    openText(text(line("Once upon")));
    press("mic.png");
    for (const char* button : {"stop.png", "on.png"}) {  // to play, and the child's voice
        // The first touch starts a recording and the second ends it.
        for (int i = 0; i < 2; ++i) press("off.png");
        forget();
        press(button);
        EXPECT_EQ(played("voice"), 1) << button;
    }
    // The voice plays, so this touch stops it, which the variable shows as 1.
    press("stop.png");
    EXPECT_EQ(var("readingMode"), "1");

    // The voice is stopped at this point, so the first button starts it and the recording
    // interrupts it.
    for (const char* button : {"stop.png", "off.png"}) press(button);
    press("off.png", 0);
    for (int i = 0; i < 2; ++i) press("stop.png");  // at once, and to stop
    EXPECT_EQ(var("readingMode"), "1");

    for (const char* button : {"stop.png", "off.png", "off.png"}) press(button);
    book().unloadLayer("readAlongLayer");
    book().loadLayer("readAlongLayer");  // which reads by itself
    seconds(1);
    // The text is already reading, so one touch must stop it. If the finished recording were still
    // remembered, the touch would start the voice instead.
    press("stop.png");
    EXPECT_EQ(var("readingMode"), "1");
}

TEST_F(TextPanel, isReadByOneVoiceWhenItIsTouchedBeforeItBegins) {
    for (const int touches : {1, 2, 3})
        for (const int pause : {1, 30}) {  // frames
            SCOPED_TRACE(std::to_string(touches) + " touches, every " + std::to_string(pause));
            openText(text(line("Once upon")), "qzReadAlongDelay='4'");
            forget();
            for (int i = 0; i < touches; ++i) {
                tap(at("Once upon"));
                frames(pause);
            }
            seconds(5);
            // A single touch calls off the reading that was due after 4 seconds, so nothing is
            // heard. Two or three touches give one voice, never two; the comparison yields 0 or 1.
            EXPECT_EQ(played("voice"), touches > 1);
        }
}

TEST_F(TextPanel, thatPagesShareIsReadInTheRecordingOfEach) {
    folders.write("content/MirovelMenu.xml",
                  "<qzScenes><qzScene qzName='menu'>" + text(line("Once")) + "</qzScene></qzScenes>");
    for (const char* page : {"first", "second"})
        folders.writeSound("documents/" + std::string(page) + "_1.3gp");
    folders.write("content/third.xml", sceneWith("third"));
    open(sceneWith("first") + sceneWith("second") + "<qzSceneImport dynamic='yes'>third.xml</qzSceneImport>");
    for (const char* button : {"mic.png", "on.png"}) press(button);
    EXPECT_EQ(played("first_1"), 1) << "with the change of voice";
    // Loads the third page without turning to it; the panel must not take that page for the open
    // one.
    book().loadScene(2);
    // The first touch stops the voice that the change began, and the second starts it again, which
    // makes the count 2.
    for (int i = 0; i < 2; ++i) press("stop.png");
    EXPECT_EQ(played("first_1"), 2) << "while another page is made ready";
    // Ends at first, so the recording is found again after a page that has none.
    for (const std::string name : {"second", "third", "first"}) {
        forget();
        turnTo(name);
        EXPECT_EQ(played(name == "third" ? "voice" : name + "_1"), 1) << name;
    }
    for (const char* button : {"mic.png", "off.png", "off.png"}) press(button);
    forget();
    press("stop.png");
    // The recording must be looked up under the page that is open, not under one visited before.
    EXPECT_EQ(played("first_1"), 1) << "after a recording";
}

// Translations may be longer than the text for which the frame was placed.
TEST_F(TextPanel, staysInTheWindowWithItsLines) {
    const std::string wide = "a very long line that goes on and on and on and on for ever";
    for (const char* align : {"left", "right"}) {
        openText(text(line(wide) + line("a last one")), "qzReadAlongAlignment='" + std::string(align) + "'");
        const stage::Rect frame = showing("frame.png").boundingBox(),
                          words = showing("for ever").boundingBox(), last = showing("last one").boundingBox(),
                          button = showing("mic.png").boundingBox();
        EXPECT_GT(frame.width, 700);
        EXPECT_TRUE(frame.minX() > -0.1 && frame.maxX() < 1024.1);
        EXPECT_NEAR(frame.midX(), words.midX(), 0.1);
        // Unlike the wide line, the last one is short, so the microphone has room beside it.
        EXPECT_FALSE(button.intersects(last)) << align;
        // A frame moved into the window must take its lines along together: on the aligned side
        // both begin or end at the same x.
        EXPECT_NEAR(align == std::string("left") ? last.minX() - words.minX() : last.maxX() - words.maxX(), 0,
                    0.1);
    }
}

TEST_F(TextPanel, leavesAFrameWithoutLinesAsItIs) {
    openText(text(""));
    // The size of the picture itself: without lines there is nothing to fit the frame to.
    EXPECT_EQ(showing("frame.png").boundingBox().size(), (stage::Size{400, 100}));
}

TEST_F(TextPanel, withoutButtonsStaysOpenAndStopsAtATouch) {
    // The pictures of the buttons are still set by openText; this setting alone leaves them out.
    openText(text(line("Once upon")), "qzAutoHideReadAlong='NO'");
    EXPECT_TRUE(allShowing("stop.png").empty() && allShowing("mic.png").empty());
    // The layer must stay at its origin after this, and the touch then goes to the line itself.
    post("918");
    press("Once upon");
    EXPECT_EQ(layer("readAlongLayer")->position(), stage::Point{});
    EXPECT_EQ(var("readingMode"), "1");
}

TEST_F(TextPanel, isNotNeededForReadingAloud) {
    const auto page = [](const std::string& name, const std::string& layer) {
        return "<qzScene qzName='" + name + "'>" + layer + "</qzScene>";
    };
    open(page("words", "<qzLayer qzName='story'>" + line("Once") + "</qzLayer>") +
         page("game", text(line("Later"))));
    EXPECT_EQ(played("voice"), 1);
    turnTo("game");
    // Hidden while a page with a panel is open, which must not silence a page whose lines stand in
    // an ordinary layer.
    book().hideReadAlong();
    forget();
    turnTo("words");
    EXPECT_EQ(played("voice"), 1);
}

TEST_F(TextPanel, ofAPageReadOnDemandPlaysTheChildsRecordingAfterARestart) {
    folders.write("content/later.xml", "<qzScene>" + text(line("Later")) + "</qzScene>");
    open(sceneWith("first") + "<qzSceneImport dynamic='yes'>later.xml</qzSceneImport>");
    turnTo("later");
    // This name ends in _0, whereas the recordings of the shared text above end in _1.
    folders.writeSound("documents/later_0.3gp");
    for (const char* button : {"mic.png", "on.png"}) press(button, 1);
    // The page is read on demand again afterwards, so the choice of voice has to be found although
    // the page wasn't loaded at the start.
    restart();
    forget();
    turnTo("later");
    EXPECT_EQ(played("later_0.3gp"), 1);
}

}  // namespace
