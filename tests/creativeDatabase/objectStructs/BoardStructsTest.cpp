/*
 * Checks records that contain other records or bring along files of the platform. One test reads
 * an instrument with nested octaves, sounds and action groups, writes it back, and copies it. The
 * other creates menu records by the name of their type and compares the files they list. Both go
 * through filesOf, so the order of the files is part of what is checked.
 */
#include "BoardStructs.h"

#include <gtest/gtest.h>

#include "ActionXml.h"
#include "MusicStructs.h"

namespace {

// A space follows each name, the last one too, so the expected texts end with a space.
std::string filesOf(const CStrMemberContainer& record) {
    FileList files;
    record.AddResourcesToList(files);
    std::string names;
    for (const std::string& name : files.names()) names += name + " ";
    return names;
}

TEST(BoardStructs, instrumentsConsistOfOctavesWithSoundsAndGroups) {
    // The text already stands in the order of writing, so it can be compared unchanged with what
    // the record writes after reading it.
    const std::string text =
        "<qzOctaveMarkedImage>on.png</qzOctaveMarkedImage>"
        "<qzKeyActionGroup><qzActionsGroup><qzName>press</qzName></qzActionsGroup></qzKeyActionGroup>"
        "<qzOctaveList><qzInterActionImage>low.png</qzInterActionImage><qzButonId>12</qzButonId>"
        "<qzSoundList><qzSoundFile>c.mp3</qzSoundFile><qzKeyObjectId>1</qzKeyObjectId></qzSoundList>"
        "<qzSoundList><qzSoundFile>d.mp3</qzSoundFile><qzInterActionImage>d.png</qzInterActionImage>"
        "</qzSoundList><qzInteractionActionGroup><qzActionsGroup /></qzInteractionActionGroup></qzOctaveList>"
        "<qzOctaveList />";
    QzObjectStructCompoundMusicalInstrument instrument;
    // The empty action group added here is read without error but not written again, while the
    // empty octave at the end of the text is kept.
    ASSERT_EQ(fill(instrument, text + "<qzInteractionActionGroup />"), "");
    EXPECT_EQ(written(instrument), text);

    // The action is put in by code, after the comparison with the text. Its sound comes first in
    // the list, before the image of the instrument, and within a sound list the picture stands
    // before the sound.
    instrument.keyActionGroup->sequences.push_back(std::make_unique<QzSequenceGroup>());
    instrument.keyActionGroup->sequences[0]->actions.push_back(
        actionFrom("playSound", "<qzFile>press.mp3</qzFile>"));
    EXPECT_EQ(filesOf(instrument), "press.mp3 on.png low.png c.mp3 d.png d.mp3 ");

    // Octaves and sound lists hang on pointers. Were these shared with the copy, the new name
    // would show up in its list as well.
    const QzObjectStructCompoundMusicalInstrument copy(instrument);
    instrument.octaves[0]->soundLists[0]->soundFile.setString("other.mp3");
    EXPECT_EQ(filesOf(copy), "press.mp3 on.png low.png c.mp3 d.png d.mp3 ");
}

TEST(BoardStructs, menusListTheFilesOfTheirButtons) {
    // The bookshelf tab lists only the first of its open images. A games menu without any known
    // game lists nothing, not even the shared files. Otherwise the files follow the order of the
    // menu's own table and not that of the content: paint,countingGame gives countingGame first,
    // and home,info gives info first. The shared pictures and sounds come after those of the
    // buttons.
    const struct {
        const char *type, *xml, *files;
    } cases[] = {
        {"BookshelfTab",
         "<qzOpenImage>open.png</qzOpenImage><qzOpenImage>b.png</qzOpenImage><qzCoverImage>a.png</"
         "qzCoverImage>",
         "a.png open.png "},
        {"gamesMenu", "", ""},
        {"gamesMenu", "<qzGamesIdList>chess</qzGamesIdList>", ""},
        {"gamesMenu", "<qzGamesIdList>paint,countingGame</qzGamesIdList>",
         "platform/games/gamesmenu/countingGame.png platform/games/gamesmenu/countingGameText.png "
         "platform/games/gamesmenu/paint.png platform/games/gamesmenu/paintText.png "
         "platform/games/gamesmenu/homeButton.png platform/games/gamesmenu/menuOpenSound.mp3 "
         "platform/games/gamesmenu/menuCloseSound.mp3 platform/games/gamesmenu/menuOpen.png "
         "platform/games/gamesmenu/MenuBackground.png platform/games/gamesmenu/BlockingView.png "
         "platform/games/gamesmenu/buttonClickSound.mp3 "},
        {"actionsMenu", "<qzButtonsIdList>home,info</qzButtonsIdList>",
         "platform/actionsmenu/am_info.png platform/bookshelf/Xbutton.mp3 platform/actionsmenu/am_home.png "
         "platform/actionsmenu/am_button_tap.mp3 platform/actionsmenu/am_background.png "
         "platform/actionsmenu/am_open.png platform/actionsmenu/am_close.png "
         "platform/actionsmenu/am_blocking_view.png "},
    };
    for (const auto& [type, xml, files] : cases) {
        // Creating the record by the number of its type name also checks that the factory knows
        // the type.
        const auto record = CCreativeStructObjectsFactory::instance().get(CObjectsTypeEnumData.resolve(type));
        EXPECT_EQ(fill(*record, xml), "");
        EXPECT_EQ(filesOf(*record), files);
    }
}

}  // namespace
