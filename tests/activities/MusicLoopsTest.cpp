/*
 * Plays a band whose frogs each stand for a loop, on a playground page with three pads and a
 * slider full of menu items. The tests tap, drag and pinch; seats() tells who stands on which pad,
 * and heard() which loops run and how loud. All loops run together from the first one on, the
 * unused ones at volume 0, so that a new one joins in step. The middle pad is filled first and
 * plays at 1, the outer ones at 0.7. Later tests record a loop of the child's own.
 */
#include <filesystem>

#include "Activity.h"
#include "Numbers.h"
#include "QZSimpleAudioEngine.h"
#include "Sprite.h"
#include "SpriteMenuItem.h"

using stage::Point;
using testing::HasSubstr;

namespace {

struct MusicLoops : Activity {
    using Activity::Activity;
    // The ids of the slider's items. The frogs on the pads have ids of their own, such as
    // "band.drum".
    static constexpr const char *drum = "0", *bass = "1", *bells = "2", *horn = "3", *singer = "4";  // items
    static inline const Point left{225, 400}, middle{512, 430}, right{799, 400}, water{370, 600};

    void openBand() {
        openPlayground("band");
        seconds(4);  // the narrator has spoken
    }
    // The loops that run, with their volumes. They must be in step.
    static std::string heard() {
        std::string all;
        std::set<double> positions;
        for (const auto& voice : qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().voices()) {
            // Other sounds of the page, such as the narrator, are left out. The remaining voices
            // must agree exactly in their position, or the answer says that they are out of step.
            if (voice.file.find("band/") == std::string::npos) continue;
            all += std::filesystem::path(voice.file).stem().string() + "=" + stage::text(voice.volume) + " ";
            positions.insert(voice.seconds);
        }
        return positions.size() > 1 ? "out of step: " + all : all;
    }
    static stage::Texture* pictureOf(const char* item) {
        // The item must exist and be a sprite item, as the casts aren't checked. Tests compare the
        // texture's address to see whether an item is shown as free or as taken.
        auto* shown = dynamic_cast<stage::SpriteMenuItem*>(node(item));
        return dynamic_cast<stage::Sprite*>(shown->normalImage())->texture();
    }
    // Who is seen on the left, the middle and the right pad.
    static std::string seats() {
        std::string all;
        for (const Point pad : {left, middle, right}) {
            for (const std::string frog : {"drum", "bass", "bells", "horn", "singer"})
                if (node("band." + frog) && place("band." + frog).distance(pad) < 2) all += frog;
            all += ",";
        }
        return all;
    }
    void press(const std::string& id) {
        tap(id);
        seconds(0.5);
    }
    void pull(Point from, std::initializer_list<Point> way) {  // the finger stays down
        down(from.x, from.y);
        frame();
        for (const Point to : way) {
            // Each leg takes 30 frames, so the page sees a moving finger and not a jump. The next
            // leg starts where this one ended.
            for (int i = 1; i <= 30; ++i, frame()) {
                const Point point = from + (to - from) * float(i) / 30;
                move(point.x, point.y);
            }
            from = to;
        }
    }
    void carry(Point from, Point to) {  // mostly up at first, or the slider would slide
        pull(from, {from + Point{60, 80}, to});
        up(to.x, to.y);
        seconds(0.5);
    }
};

TEST_F(MusicLoops, tapsFillThePadsAndReplaceTheOldestLoop) {
    openBand();
    const stage::Texture* free = pictureOf(drum);
    press(drum);
    press(bass);
    EXPECT_EQ(heard(), "bass=0.7 bells=0 drum=1 horn=0 singer=0 ");
    EXPECT_NE(pictureOf(drum), free);
    press(bells);
    press(horn);
    // The drum had come first and stood in the middle, so the fourth loop takes its pad. The
    // drum's item looks free again.
    EXPECT_EQ(seats(), "bass,horn,bells,");
    EXPECT_EQ(heard(), "bass=0.7 bells=0.7 drum=0 horn=1 singer=0 ");
    EXPECT_EQ(pictureOf(drum), free);
    press(bass);
    EXPECT_EQ(seats(), ",horn,bells,");
    // The drum's file was started only once: later loops are turned up or down, not started again.
    EXPECT_EQ(played("drum.ogg"), 1);
    press("band.reset");
    EXPECT_EQ(seats() + heard(), ",,,");

    press(drum);
    // The page is left in the middle of a drag. It must let go of everything, and the next visit
    // has to start with an empty band.
    pull(middle, {water});
    EXPECT_TRUE(leavesNothingBehind());
    up(water.x, water.y);
    turnTo("playground/band");
    seconds(4);
    press(bass);
    EXPECT_EQ(seats() + heard(), ",bass,,bass=1 bells=0 drum=0 horn=0 singer=0 ");
    EXPECT_EQ(complaints(), "");
}

TEST_F(MusicLoops, theyPlayUntilTheLastOneIsTakenAway) {
    openBand();
    press(drum);
    press(bass);
    // The sound runs on without any frames in between. The loops must still be there after it and
    // in step.
    audio().mix(nullptr, 3600 * 44100);  // an hour
    frame();
    press(drum);
    press(bells);
    EXPECT_EQ(heard(), "bass=0.7 bells=1 drum=0 horn=0 singer=0 ");
    press(bass);
    press(bells);
    EXPECT_EQ(heard(), "");
}

TEST_F(MusicLoops, dropsPlaceSwapAndRemoveLoops) {
    openBand();
    const stage::Texture* free = pictureOf(drum);
    // The places are read while the table is built, before the first drag. The rows follow on each
    // other: a drop beside the pads changes nothing, an item dragged again moves its frog, a drop
    // from pad to pad swaps the two, a new frog replaces the one below it, and the one dropped at
    // (512, 170) is removed.
    const struct {
        Point from, to;
        const char* seats;
    } moves[]{
        {place(drum), water, ",,,"},          {place(drum), left, "drum,,,"},
        {place(drum), right, ",,drum,"},  // out of the slider once more
        {place(bass), middle, ",bass,drum,"}, {middle, water, ",bass,drum,"},
        {middle, right, ",drum,bass,"},       {place(horn), right, ",drum,horn,"},
        {middle, {512, 170}, ",,horn,"},
    };
    for (const auto& each : moves) {
        carry(each.from, each.to);
        // A wrong row ends the test, since the later ones start from its result.
        ASSERT_EQ(seats(), each.seats) << &each - moves;
        EXPECT_EQ(pictureOf(drum) == free, seats().find("drum") == std::string::npos) << &each - moves;
    }
    EXPECT_EQ(heard(), "bass=0 bells=0 drum=0 horn=0.7 singer=0 ");
    EXPECT_EQ(complaints(), "");
}

struct MusicLoopsInAnUprightWindow : MusicLoops {
    MusicLoopsInAnUprightWindow() : MusicLoops(PageShape{"letterbox", true, {600, 900}, ""}) {}
};

TEST_F(MusicLoopsInAnUprightWindow, leaveTheSliderAndTheButtonsToTheChild) {
    openBand();
    press(drum);
    EXPECT_THAT(heard(), HasSubstr("drum=1 "));
    // Reaches the action that starts the controller through its position on the page: second
    // layer, first object, first action. The page is opened again afterwards, because a new
    // controller has to read the changed value.
    auto& start = *book().getCurrentScene()->m_layers[1]->m_childObjects[0]->m_actionGroups[0];
    auto* settings = dynamic_cast<QzInitMusicLoopsController*>(start.sequences[0]->actions[0].get());
    settings->gesturesActiveAreaY.setFloat(0);  // down to the slider
    turnTo("playground/band");
    seconds(4);
    press(drum);
    // In this window the pads lie elsewhere than the constants above say, so the place is asked
    // for.
    carry(place(bass), place("band.left"));
    EXPECT_THAT(heard(), HasSubstr("bass=0.7 bells=0 drum=1 "));
    tap(stage::Point{61, 706});  // the door
    EXPECT_TRUE(waitUntil([&] { return page() == "playground/doors"; }));
}

TEST_F(MusicLoops, brokenOffDragsAreDropsBesideTheTargetsAndBlockNothing) {
    openBand();
    carry(place(drum), middle);
    for (const bool cancelled : {true, false})
        for (const Point from : {middle, place(bass)}) {
            pull(from, {from + Point{0, 80}, left});
            cancelled ? input("cancel") : send("band", "onOpenRecordScreen");
            up(left.x, left.y);
            seconds(0.5);
            send("band", "onCloseRecordScreen");
            EXPECT_EQ(seats(), ",drum,,");
        }
    // A drag that starts on nothing mustn't keep the frog from answering the taps that follow.
    carry(water, water + Point{100, 0});
    for (int taps = 0; taps < 2; ++taps) {
        tap(middle);
        seconds(0.12);
        // Shortly after the tap the frog is still enlarged; the rest of the wait lets it shrink
        // again.
        EXPECT_GT(node("band.drum")->scale(), 1.1f);
        seconds(0.5);
    }
    EXPECT_EQ(heard(), "bass=0 bells=0 drum=1 horn=0 singer=0 ");
}

TEST_F(MusicLoops, aPinchChangesSizeAndVolumeWithinBounds) {
    openBand();
    press(drum);
    press("band.drum");
    input("pinch 512 400 0.2");
    frames(2);
    // The fingers ask for 0.2, but the size stops at 0.5 and the volume follows it. Dropping the
    // frog beside the pads brings the full volume back.
    EXPECT_EQ(node("band.drum")->scale(), 0.5f);
    EXPECT_THAT(heard(), HasSubstr("drum=0.5 "));
    carry(middle, water);
    EXPECT_THAT(heard(), HasSubstr("drum=1 "));
}

TEST_F(MusicLoops, theChildRecordsALoopOfItsOwn) {
    openBand();
    // Closing a record screen that isn't open must start nothing.
    send("band", "onCloseRecordScreen");
    EXPECT_EQ(heard(), "");
    press(drum);
    // The singer has no loop yet, so choosing it opens the record screen. The bass tapped
    // afterwards gets no pad and all loops are silent.
    press(singer);
    seconds(3);
    press(bass);
    EXPECT_EQ(seats() + heard(), "singer,drum,,") << "all rests behind the record screen";

    press("band.record");
    EXPECT_EQ(posted("onStartRecord"), 1);
    // Nobody presses stop here: the recording ends by itself.
    EXPECT_TRUE(waitFor("onStopRecord", 4));
    EXPECT_EQ(var("customRecordLength"), "0") << "there is no microphone";
    press("band.listen");
    EXPECT_EQ(heard(), "singer=1 ");
    press("band.listen");
    EXPECT_EQ(heard(), "");

    press("band.record");
    // Takes the recorder's part and puts a sound where the recording is expected, so the second
    // press finds a loop of half a second.
    folders.writeSound("documents/playground/band/singer.ogg.3gp");
    press("band.record");
    EXPECT_EQ(var("customRecordLength"), "0.5");
    press("band.listen");
    seconds(5);
    // Once stopped by hand and once at the end of the short listening. The recordings have also
    // stopped twice so far.
    EXPECT_EQ(posted("onStopPlayingCustom"), 2);
    EXPECT_EQ(posted("onStopRecord"), 2);
    press("band.record");
    // Going to the background ends a recording, and so does closing the record screen below.
    input("background");
    input("foreground");
    EXPECT_EQ(posted("onStopRecord"), 3);
    press("band.record");
    press("band.close");
    EXPECT_EQ(posted("onStopRecord"), 4);
    // The recorded file is singer.ogg.3gp, of which only the last ending is cut off here. On an
    // outer pad it plays at 0.7.
    EXPECT_THAT(heard(), HasSubstr("bass=0 bells=0 drum=1 horn=0 singer.ogg=0.7 "));

    // The first tap takes the singer away, the second brings it back together with the record
    // screen. The page is then left while a recording runs, which must stop the recorder.
    press(singer);
    press(singer);
    press("band.record");
    forget();
    EXPECT_TRUE(leavesNothingBehind());
    EXPECT_THAT(journal("java"), testing::Contains(HasSubstr("AudioRecorder.stop")));

    // The recording has to survive both a new visit and a restart of the program. The singer comes
    // alone now, so it stands in the middle at full volume.
    for (const bool onTheNextDay : {false, true}) {
        if (onTheNextDay) restart();
        turnTo("playground/band");
        seconds(4);
        press(singer);
        press("band.close");
        EXPECT_THAT(heard(), HasSubstr("singer.ogg=1 ")) << onTheNextDay;
    }
}

TEST_F(MusicLoops, aPageWithGapsIsToldAndRecordsNothingOutsideTheDocuments) {
    writePicture("item.png", 60, 60);
    // The loop and the target name objects that don't exist, the slider's second item has no loop,
    // and the loop's file leads out of the documents folder.
    openPage(
        R"(<qzLayer qzName="items" qzLoadAtInit="NO"><qzObject qzType="menuItem" qzId="0" qzImage="item.png"/>
            <qzObject qzType="menuItem" qzId="1" qzImage="item.png"/></qzLayer>
        <qzLayer qzName="l"><qzObject qzType="compoundDraggableSlider" qzId="slider" qzObjectsIdList="0-1" qzMenuWidth="40"
            qzMenuHeight="15" qzNumberOfItemInRow="2" qzIsLooped="NO"/>)" +
        atStart(R"(<qzAction qzType="initMusicLoopsController" qzControllerName="band"
                qzControllerType="MusicLoopsController">
                <qzMusicLoop qzObjectId="nobody" file="a/../../own" menuItemId="0" isCustom="true">own</qzMusicLoop>
                <qzMusicLoopsTarget qzObjectId="nowhere">pad</qzMusicLoopsTarget></qzAction>)") +
        "</qzLayer>");
    frames(3);
    for (const char* message : {"onToggleRecord", "onPlayStopCustom"}) send("band", message);
    for (const char* item : {"0", "1"}) {
        carry(place(item), middle);
        press(item);
    }
    send("band", "onToggleRecord");
    // Each gap is told while the page keeps running, and the recorder is never started.
    for (const char* told :
         {"corresponding to loop object id", "targetVolume is missing", "Removezone object is missing",
          "no custom loop", "no music loop has the menu item 1", "isn't in the documents folder"})
        EXPECT_THAT(complaints(), HasSubstr(told));
    EXPECT_THAT(journal("java"), testing::Not(testing::Contains(HasSubstr("AudioRecorder.start"))));
}

}  // namespace
