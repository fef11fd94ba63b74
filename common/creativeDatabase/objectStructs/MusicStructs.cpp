/*
 * Describes the child rows of instruments, octaves and recordable objects and collects the files
 * they use. For an instrument the collecting runs downwards: its action groups, its own files and
 * picture, then the octaves, which add their groups, their own files and those of their keys. The
 * instrument is handed down to the groups of its octaves.
 */
#include "MusicStructs.h"

#include "CMService.h"
#include "XmlText.h"

namespace {
// A group that content leaves out is null here and is skipped.
void addFilesOf(std::initializer_list<const QzActionsGroup*> groups, const QzObject& object,
                FileList& files) {
    for (const QzActionsGroup* group : groups)
        if (group) group->addFiles(object, files);
}

std::string rowsOfGroups() {
    return childRow("qzKeyActionGroup", "ActionGroup", "Holds a group for every key") +
           childRow("qzInteractionActionGroup", "ActionGroup",
                    "Holds a group for the picture behind a pressed key");
}
}  // namespace

std::string QzOctave::getChildren() const {
    return childRow("qzSoundList", "SoundList",
                    "hold a description of all objects ids and the sound file that should be linked to "
                    "them") +
           rowsOfGroups();
}

// An octave is no QzObject, while a group needs one to collect its files, so the instrument is
// passed in for it.
void QzOctave::addFiles(const QzObject& instrument, FileList& files) const {
    addFilesOf({keyActionGroup.get(), interactionActionGroup.get()}, instrument, files);
    AddResourcesToList(files);
    for (const auto& key : soundLists) key->AddResourcesToList(files);
}

std::string QzObjectStructCompoundMusicalInstrument::getChildren() const {
    return Declared::getChildren() + childRow("qzOctaveList", "Octave", "One octave") + rowsOfGroups();
}

void QzObjectStructCompoundMusicalInstrument::AddResourcesToList(FileList& files) const {
    addFilesOf({keyActionGroup.get(), interactionActionGroup.get()}, *this, files);
    Declared::AddResourcesToList(files);
    const std::string picture = image.getStringSafely(0);  // or only a name
    // Only a picture for which a file is found is listed; a bare name adds nothing here.
    if (!WUX::CMService::lookForFile(picture).empty()) files.add(picture);
    for (const auto& octave : octaves) octave->addFiles(*this, files);
}

std::string QzObjectStructCompoundRecordable::getChildren() const {
    return Declared::getChildren() +
           childRow("qzInteractionActionGroup", "ActionGroup", "Holds a group for the record button") +
           childRow("qzPlayActionGroup", "ActionGroup", "Holds a group for the play image");
}

void QzObjectStructCompoundRecordable::AddResourcesToList(FileList& files) const {
    addFilesOf({interactionActionGroup.get(), playActionGroup.get()}, *this, files);
    Declared::AddResourcesToList(files);
}
