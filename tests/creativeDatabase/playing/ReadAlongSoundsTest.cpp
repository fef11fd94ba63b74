/*
 * Checks that the sounds of a read-along text give way to a recording and come back again. A page
 * with three layers is built, each with two sounds, and a recording is put in the folder of
 * documents. The replacement is switched on twice and then off, and what would be heard is
 * compared after each change.
 */
#include "ReadAlongSounds.h"

#include <gtest/gtest.h>

#include "QzScene.h"
#include "SoundStructs.h"
#include "TestFolders.h"

namespace {

TEST(ReadAlongSounds, comeFromTheChildWhereThereIsARecording) {
    const TestFolders folders;
    // The name starts with that of the page, forest. Of the three layers, readAlongLayer2 is the
    // one this recording replaces.
    const std::string recording = folders.write("documents/forest_1.3gp");

    QzScene page;
    // These pointers do not own the sounds. They stay valid because moving a unique_ptr leaves the
    // object where it is, and the page keeps it to the end of the test.
    std::vector<QzActionStructPlaySound*> sounds;
    page.name.setString("forest");
    for (const char* name : {"background", "readAlongLayer2", "readAlongLayer3"}) {
        auto layer = std::make_shared<QzLayer>();
        layer->name.setString(name);
        QzObject& text = *layer->add(std::make_unique<QzObject>());
        text.m_actionGroups.push_back(std::make_unique<QzActionsGroup>());
        for (const char* file : {"one.mp3", "two.mp3"}) {
            auto sound = std::make_unique<QzActionStructPlaySound>();
            sound->file.setStringList(file);
            sounds.push_back(sound.get());
            auto sequence = std::make_unique<QzSequenceGroup>();
            sequence->actions.push_back(std::move(sound));
            text.m_actionGroups[0]->sequences.push_back(std::move(sequence));
        }
        page.m_layers.push_back(layer);
    }
    // Gives one file for each sound in the order of building: 0 and 1 background, 2 and 3
    // readAlongLayer2, 4 and 5 readAlongLayer3.
    const auto heard = [&] {
        std::vector<std::string> files;
        for (const auto* sound : sounds) files.push_back(sound->getSounds().at(0));
        return files;
    };
    const auto narrated = heard();

    CCreativeStructHelper::replaceSoundFiles(page, true);
    // The second call must not mistake the recording for the original sound, or switching off
    // could not bring that back.
    CCreativeStructHelper::replaceSoundFiles(page, true);
    EXPECT_EQ(heard(),
              (std::vector<std::string>{"one.mp3", "two.mp3", recording, recording, "one.mp3", "two.mp3"}));
    // The recording affects only what is played; the field that gets saved keeps its file.
    EXPECT_EQ(sounds[2]->file.getStringSafely(0), "one.mp3") << "a saved book names its own sounds";
    CCreativeStructHelper::replaceSoundFiles(page, false);
    EXPECT_EQ(heard(), narrated);
}

}  // namespace
