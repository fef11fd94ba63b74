/*
 * Declares the content of musical instruments and of objects that record a voice. An instrument
 * owns its octaves, and an octave owns the entries of its keys, so the whole tree belongs to the
 * instrument. The keys and octave buttons themselves are not part of that tree; they are objects
 * of the scene, referred to by id. Action groups hang on the instrument, the octave and the
 * recordable object, and any of them may be missing. Members are bound to their owner through
 * *this and a name that starts with qz, which the order strings repeat.
 */
#pragma once

#include "QzObject.h"

inline constexpr MemberClass CKeyObjectId{"the ID of the musical instrument"};
inline constexpr MemberClass CInteractionImage{
    "The image that will be hidden behind the musical instrument and the interaction will work on"};
inline constexpr MemberClass CButtonId{"the ID of the button link to the octave"};
inline constexpr MemberClass CKeyPressedDuration{"the duration before the key is lifted", 0, 100};

// What one key of an instrument does in one octave.
class QzSoundList : public Declared<QzSoundList> {
public:
    CBaseString interActionImage{*this, "qzInterActionImage", CInteractionImage, "", File};
    CBaseString soundFile{*this, "qzSoundFile", CSoundFile, "", File};
    // Text, though the default looks like a number; it refers to the scene object that serves as
    // the key.
    CBaseString keyObjectId{*this, "qzKeyObjectId", CKeyObjectId, "0"};

    static constexpr const char* writeOrder = "qzSoundFile";
    // Names of members separated by blanks, as in writeOrder; they have to match the qz names
    // above letter for letter, so rename both together.
    static constexpr const char* rowOrder = "qzKeyObjectId qzSoundFile";
};

// One octave of an instrument. What it leaves out it has from the instrument.
class QzOctave : public Declared<QzOctave> {
public:
    CBaseString octaveMarkedImage{*this, "qzOctaveMarkedImage", COctaveMarkedImage, "", File};
    CBaseString interActionImage{*this, "qzInterActionImage", CInteractionImage, "", File};
    CBaseString butonId{*this, "qzButonId", CButtonId, "0"};
    OwnedRecords<QzSoundList> soundLists{*this, "qzSoundList"};
    // Null when content gives the octave no group of its own; check it before use, as addFilesOf
    // does.
    OwnedRecord<QzActionsGroup> keyActionGroup{*this, "qzKeyActionGroup", "qzActionsGroup"};
    OwnedRecord<QzActionsGroup> interactionActionGroup{*this, "qzInteractionActionGroup", "qzActionsGroup"};

    static constexpr const char* writeOrder = "qzInterActionImage";
    static constexpr const char* rowOrder = "qzButonId qzInterActionImage";

    std::string getChildren() const override;
    // Not an override of AddResourcesToList: the action groups need the instrument as their
    // object, and that signature has no place for it.
    void addFiles(const QzObject& instrument, FileList& files) const;  // its own and those of its parts

    // A plain string and no declared member, so it has no qz name and is not read from content.
    std::string octaveNotification;  // posted when it is chosen; set while the book is loaded
};

// The picture of an instrument. Its keys and the buttons of its octaves are objects of the same scene.
class QzObjectStructCompoundMusicalInstrument
    : public Declared<QzObjectStructCompoundMusicalInstrument, QzObject> {
public:
    CBaseString octaveMarkedImage{*this, "qzOctaveMarkedImage", COctaveMarkedImage, "", File};
    CBaseFloat keyPressedDuration{*this, "qzKeyPressedDuration", CKeyPressedDuration, 0.5, Check};
    OwnedRecord<QzActionsGroup> keyActionGroup{*this, "qzKeyActionGroup", "qzActionsGroup"};
    OwnedRecord<QzActionsGroup> interactionActionGroup{*this, "qzInteractionActionGroup", "qzActionsGroup"};
    OwnedRecords<QzOctave> octaves{*this, "qzOctaveList"};

    std::string getChildren() const override;
    void AddResourcesToList(FileList& files) const override;
};

inline constexpr MemberClass CRecordTime{
    "The time (in sec) that the record session will continue.", 1, {1, 60}};
inline constexpr MemberClass CRecordImagePos{"Absulote position of the record image"};
inline constexpr MemberClass CPlayImagePos{
    "Absulote position of the play image - in case this is not defined the play image will be positioned in "
    "the middle of the group as a child of the recordable object."};

// An object for which children record their own voice.
class QzObjectStructCompoundRecordable : public Declared<QzObjectStructCompoundRecordable, QzObject> {
public:
    // In whole seconds; the default of 5 lies within the 1 to 60 that CRecordTime gives.
    CBaseInt recordTime{*this, "qzRecordTime", CRecordTime, 5, Check};
    CBaseFloat pitch{*this, "qzPitch", CPitch, 1, Check};
    CSingleImage recordImageStop{*this, "qzRecordImageStop", CImageFile, "", File};
    CSingleImage recordImageRecord{*this, "qzRecordImageRecord", CImageFile, "", File};
    CSingleImage recordImageRerecord{*this, "qzRecordImageRerecord", CImageFile, "", File};
    CBaseString soundFile{*this, "qzSoundFile", CSoundFile, "", File};  // as long as nothing is recorded
    CBaseString startRecord{*this, "qzStartRecord", CSoundFile, "", File};
    CBaseString stopRecord{*this, "qzStopRecord", CSoundFile, "", File};
    CSingleImage playImage{*this, "qzPlayImage", CImageFile, "", File};
    CBaseStringList groupOfObjectsIdList{*this, "qzGroupOfObjectsIdList", CGroupObjectsIdList};
    CBaseXYPos recordImagePos{*this, "qzRecordImagePos", CRecordImagePos, {}, Check};
    CBaseXYPos playImagePos{*this, "qzPlayImagePos", CPlayImagePos, {}, Check};
    // Two separate groups: this one serves the record button, playActionGroup the play image;
    // AddResourcesToList collects the files of both.
    OwnedRecord<QzActionsGroup> interactionActionGroup{*this, "qzInteractionActionGroup", "qzActionsGroup"};
    OwnedRecord<QzActionsGroup> playActionGroup{*this, "qzPlayActionGroup", "qzActionsGroup"};

    static constexpr const char* writeOrder = "qzRecordTime qzPitch qzSoundFile qzStartRecord qzStopRecord";
    static constexpr const char* rowOrder =
        "qzRecordTime qzPitch qzRecordImageStop qzRecordImageRecord qzRecordImageRerecord qzRecordImagePos "
        "qzGroupOfObjectsIdList qzSoundFile qzStopRecord";

    std::string getChildren() const override;
    void AddResourcesToList(FileList& files) const override;

    // Weak, so it does not keep the play image alive; it is empty before that pass has run and may
    // be so again once the image is gone.
    stage::Weak<QzObject> playImageObject;  // made by the read-along pass
    bool startedRecording = false;          // the last one was its own
};
