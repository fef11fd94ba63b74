/*
 * Describes the games in which pieces go from a deck to their places, as records whose members are
 * each tied to a key in the book's content. The placement puzzle holds the common settings, the
 * ids of the pieces and the lookup by category. The vocabulary, memorizing and jigsaw games derive
 * from it and add only what is special to them. The files of a game are gathered along this chain,
 * each override of AddResourcesToList passing the call to its base before it adds its own. A few
 * plain fields have no key and are filled in while the book is loaded.
 */
#pragma once

#include "LabelStructs.h"

// A member takes its type by reference, as the constructor of CMaskList shows, so a type has to
// outlive the records that use it. At namespace scope it does, and inline makes it one object for
// all sources that include this header.
inline constexpr MemberClass CPuzzleMenuBordersSize{
    "The size of the puzzle deck border (used to define the 'visibily' area of the puzzle obejcts inside the "
    "deck",
    0, 100};
inline constexpr MemberClass CMenuHovering{
    "YES - The Puzzle menu enter the screen hovering above the other layers, NO - The scene will Squeeze to "
    "on X"};
inline constexpr MemberClass CPuzzleClickScaleDuration{
    "define the time the puzzle object scale to original position when the user touch the puzzle in the "
    "menu.",
    0,
    20,
    {0, 1}};
inline constexpr MemberClass CPuzzleInstructionsSound{"The puzzle instructions sound file"};
// Shared by the delays of the open, touch, success and in-place sounds, so a change of its limits
// reaches all four.
inline constexpr MemberClass CPuzzleSoundDelay{"The delay between puzzle sound effect.", 0, 10, {0, 2}};
inline constexpr MemberClass CPuzzleOpenSound{"The sound effect when user open the puzzle menu"};
inline constexpr MemberClass CPuzzleTouchSound{"The puzzle or dressup touch sounds list"};
inline constexpr MemberClass CPuzzleNamesSoundList{
    "A list of sound files represent the name of the puzzle object"};
inline constexpr MemberClass CFadeOutObjects{
    "define if the puzzle objects will fadeOut or will be black when openning the puzzle"};
inline constexpr MemberClass CHideReadAlong{"define if the read along will be hidded"};

// A game in which pieces are dragged from a menu, the deck, to their places: a puzzle or a doll to dress.
class QzObjectStructPlacementPuzzle : public Declared<QzObjectStructPlacementPuzzle, QzObjectStructLabel> {
public:
    // The quoted key ties the member to its row in content. Where rowOrder names it too, both must
    // agree letter for letter. The File flag marks a value that names a file, not plain text.
    CBaseString puzzleInstructionsSound{*this, "qzPuzzleInstructionsSound", CPuzzleInstructionsSound, "",
                                        File};
    CBaseString menuOpenSound{*this, "qzMenuOpenSound", CPuzzleOpenSound, "", File};
    CBaseString stretchSound{*this, "qzStretchSound", CPuzzleStretchSound, "", File};
    CBaseString snapBackSound{*this, "qzSnapBackSound", CPuzzleSnapBackSound, "", File};
    CBaseString inPlaceSound{*this, "qzInPlaceSound", CPuzzleInPlaceSound, "", File};
    CBaseString menuBackgroundImage{*this, "qzMenuBackgroundImage", CMenuBackgroundImage, "", File};
    CBaseString successParticle{*this, "qzSuccessParticle", CParticlesPlist, "", File};
    CBaseString tailParticle{*this, "qzTailParticle", CParticlesPlist, "", File};
    // The default is looked up by its name, so it follows the table if the numbers there change.
    // The name itself must stay in the table.
    CBaseEnum menuPosition{*this, "qzMenuPosition", CMenuPositionEnum, valueOf(CPositionEnumData, "left")};
    CBaseString hideSound{*this, "qzHideSound", CPuzzleHideSound, "", File};
    CBaseStringList successSoundList{*this, "qzSuccessSoundList", CGameSuccessSoundList, File};
    CBaseStringList puzzleNamesSoundList{*this, "qzPuzzleNamesSoundList", CPuzzleNamesSoundList, File};
    CMultipleItem gameStartButton{*this, "qzGameStartButton", CImages, File};
    CMultipleItem menuUpArrow{*this, "qzMenuUpArrow", CImages, File};
    CMultipleItem menuDownArrow{*this, "qzMenuDownArrow", CImages, File};
    // Holds ids, not files, and so has no File flag. A sound in an item's touchSound attribute is
    // therefore collected separately by AddResourcesToList.
    CBaseStringList groupOfObjectsIdList{*this, "qzGroupOfObjectsIdList", CGroupObjectsIdList};
    // One item holds the ids of several pieces, and its category attribute says where they belong.
    // If this list and the groups both have an item for category 2, only the ids from here are
    // found.
    CBaseStringList objectsIdList{*this, "qzObjectsIdList", CObjectsIdList};
    // A group may also name a sound in its own touchSound attribute, which is not part of this
    // list.
    CBaseStringList touchSound{*this, "qzTouchSound", CPuzzleTouchSound, File};
    CBaseFloat clickScaleDuration{*this, "qzClickScaleDuration", CPuzzleClickScaleDuration, 0.1f};
    CBaseFloat snapBackDuration{*this, "qzSnapBackDuration", CPuzzleSnapBackDuration, 0.5};
    CBaseFloat openSoundDelay{*this, "qzOpenSoundDelay", CPuzzleSoundDelay, 0.5};
    CBaseFloat touchSoundDelay{*this, "qzTouchSoundDelay", CPuzzleSoundDelay, 0.5};
    CBaseFloat successSoundDelay{*this, "qzSuccessSoundDelay", CPuzzleSoundDelay, 0.5};
    CBaseFloat inPlaceSoundDelay{*this, "qzInPlaceSoundDelay", CPuzzleSoundDelay, 0.5};
    CBaseInt notificationAfterXClicks{*this, "qzNotificationAfterXClicks", CIntValue, 5};
    CBaseInt inPlaceTolerance{*this, "qzInPlaceTolerance", CPositionTolerance, 2};
    CBaseInt objectOpacity{*this, "qzObjectOpacity", COpacity, 255};
    CBaseFloat menuWidth{*this, "qzMenuWidth", CMenuWidth, 20};
    CBaseFloat menuWidthStart{*this, "qzMenuWidthStart", CMenuWidthStart};
    CBaseFloat menuHeightStart{*this, "qzMenuHeightStart", CMenuHeightStart};
    CBaseFloat menuHeightEnd{*this, "qzMenuHeightEnd", CMenuHeightEnd, 100};
    CBaseFloat menuBordersSize{*this, "qzMenuBordersSize", CPuzzleMenuBordersSize, 0.6f};
    CBaseBool menuIsOpenOnStart{*this, "qzMenuIsOpenOnStart", CLoadAtInit};
    CBaseBool usingNewSlider{*this, "qzUsingNewSlider", CEnabled};
    CBaseBool menuHovering{*this, "qzMenuHovering", CMenuHovering, true};
    CBaseBool fadeOutPuzzleObjects{*this, "qzFadeOutPuzzleObjects", CFadeOutObjects};
    CBaseBool hideReadAlong{*this, "qzHideReadAlong", CHideReadAlong, true};
    CBaseBool showStarsDialog{*this, "qzShowStarsDialog", CShowStarsDialog, true};
    // Need not be whole: the default is four and a half items.
    CBaseFloat visibleItemsInSlider{*this, "qzVisibleItemsInSlider", CFloatValue, 4.5};

    // One string with a space between the keys. The pieces of the literal are joined as they
    // stand, so each line but the last must end with a space, or two keys would run together.
    // Seven members are not in it: hideSound, menuBordersSize, usingNewSlider,
    // fadeOutPuzzleObjects, hideReadAlong, showStarsDialog and visibleItemsInSlider.
    static constexpr const char* rowOrder =
        "qzObjectsIdList qzMenuWidth qzMenuWidthStart qzMenuHeightStart qzMenuHeightEnd qzSnapBackDuration "
        "qzSnapBackSound qzMenuOpenSound qzOpenSoundDelay qzPuzzleInstructionsSound qzTouchSound "
        "qzStretchSound qzInPlaceSound qzTouchSoundDelay qzSuccessSoundDelay qzInPlaceSoundDelay "
        "qzClickScaleDuration qzMenuBackgroundImage qzSuccessSoundList qzPuzzleNamesSoundList "
        "qzMenuPosition qzMenuHovering qzSuccessParticle qzGameStartButton qzInPlaceTolerance "
        "qzObjectOpacity qzGroupOfObjectsIdList qzMenuIsOpenOnStart qzMenuUpArrow qzMenuDownArrow "
        "qzTailParticle qzNotificationAfterXClicks";

    // An override in a derived game has to pass the call on, or the touch sounds of the groups and
    // the files of the deck are left out.
    void AddResourcesToList(FileList& files) const override;  // those of the categories deck, too

    // The pieces of the first item of "qzObjectsIdList" with this category, else of the first such group.
    std::vector<std::string> getObjectIdsByCategoryIndex(int category) const;

    // Set while the book is loaded
    int vocabularyMode = valueOf(CVocabularyTypeEnumData, "vocabularyOff");
    // Stays −1 until loading sets it. Like vocabularyMode it is a plain int without a key, so
    // content can't give it directly.
    int puzzleGameType = -1;  // the type of this object
};

inline constexpr MemberClass CVocabularyTypeEnum{"The type of the vocabulary (word, letters, off)",
                                                 CVocabularyTypeEnumData};
inline constexpr MemberClass CVocabularyNamesList{
    "A list of vocabulary words represent the name of the puzzle object"};
inline constexpr MemberClass CVocabularyBackToPlace{
    "define if the vocabulary object will move back to the original place or stay in place and disapeer"};

// A puzzle that names each piece in writing as soon as it is in place.
class QzObjectStructVocabulary : public Declared<QzObjectStructVocabulary, QzObjectStructPlacementPuzzle> {
public:
    // Starts with the same value as the inherited vocabularyMode but is a field of its own: this
    // one has a key in content, the other is set while the book is loaded. Changing one doesn't
    // change the other.
    CBaseEnum vocabularyType{*this, "qzVocabularyType", CVocabularyTypeEnum,
                             valueOf(CVocabularyTypeEnumData, "vocabularyOff")};
    CBaseStringList vocabularyNamesList{*this, "qzVocabularyNamesList", CVocabularyNamesList};
    CMultipleItem backgroundImage{*this, "qzBackgroundImage", CImages, File};
    // The highlight colour is spread over three members, each with its own key, so a new colour
    // usually means changing all three.
    CBaseInt redHighlight{*this, "qzRedHighlight", CRedHighlight};
    CBaseInt greenHighlight{*this, "qzGreenHighlight", CGreenHighlight};
    CBaseInt blueHighlight{*this, "qzBlueHighlight", CBlueHighlight};
    // closeButtonImage takes the first entry only. Further entries are still files of this member.
    CMultipleItem closeButton{*this, "qzCloseButton", CImages, File};
    CBaseBool vocabularyBackToPlace{*this, "qzVocabularyBackToPlace", CVocabularyBackToPlace, true};

    // Has another name than rowOrder, so the order inherited from the placement puzzle stays
    // visible beside it. It leaves out the three highlight colours and vocabularyBackToPlace. The
    // rule about spaces at line ends holds here too once it grows.
    static constexpr const char* writeOrder =
        "qzVocabularyType qzVocabularyNamesList qzBackgroundImage qzCloseButton";

    std::string closeButtonImage() const;  // the player's own when content gives none
    void AddResourcesToList(FileList& files) const override;
};

inline constexpr MemberClass CMarkItemsOrSendNotification{
    "Define if to change the object (fade or color) or send notification"};

// A puzzle whose finished picture shows for a while before the pieces are to be placed.
class QzObjectMemorizeAndPlace : public Declared<QzObjectMemorizeAndPlace, QzObjectStructPlacementPuzzle> {
public:
    // The jigsaw doesn't derive from this class and declares a member with the same key and
    // default again. A change here doesn't reach it.
    CBaseFloat memorizeDuration{*this, "qzMemorizeDuration", CMemorizeDuration, 2};
    CBaseInt highlightNotification{*this, "qzHighlightNotification", CHighlightNotification};
    CBaseBool markItemsOrSendNotification{*this, "qzMarkItemsOrSendNotification",
                                          CMarkItemsOrSendNotification, true};
    CBaseXYPos instructionsWindowUpperLeftPosition{*this, "qzInstructionsWindowUpperLeftPosition",
                                                   CInstructionsWindowUpperLeftPosition};
    CBaseStringList text{*this, "qzText", CText};
    CBaseStringList soundList{*this, "qzSoundList", CSoundList};
};

inline constexpr MemberClass CGameBackgroundImageList{"A list of backgrounds"};
inline constexpr MemberClass CGameMaskImageList{"A list of masks"};
inline constexpr MemberClass COpenInNewScene{"Open Game in new scene"};
inline constexpr MemberClass CShowSelectionDialogAtStartup{"Start the game with selection dialog"};

// The masks that come with the player stand first. They aren't written.
class CMaskList : public CBaseStringList {
public:
    // Fills the list before any mask from content is added: first the whole masks of the four
    // grids, then their "full_TN" versions, then the pieces by number. Within each number the
    // grids keep their order, so piece 1 of all four grids comes before piece 2 of any. Code that
    // picks masks by index depends on this order.
    CMaskList(CStrMemberContainer& record, const char* key, const MemberClass& type, MemberFlags flags);
    // With 39 masks of the player and two from content, it writes the entries 39 and 40. With none
    // from content it writes nothing.
    void AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const;

private:
    // How many entries at the front belong to the player, set once at the end of the constructor.
    // These entries must stay where they are: one more put in front would push a built-in mask
    // into the written part, and one removed would pull a mask from content out of it.
    size_t m_builtIn;
};

// Pictures that fall into pieces, each cut out by a mask. One picture belongs to each object and each group
// of objects, in that order.
class QzObjectStructJigsawPuzzle
    : public Declared<QzObjectStructJigsawPuzzle, QzObjectStructPlacementPuzzle> {
public:
    CMultipleItem gameCloseButtonImage{*this, "qzGameCloseButtonImage", CImages, File};
    CMultipleItem imagesSelectionRightArrowImage{*this, "qzImagesSelectionRightArrowImage", CImages, File};
    CMultipleItem imagesSelectionLeftArrowImage{*this, "qzImagesSelectionLeftArrowImage", CImages, File};
    CMultipleItem imagesSelectionButtonImage{*this, "qzImagesSelectionButtonImage", CImages, File};
    CMultipleItem imagesSelectionCloseButtonImage{*this, "qzImagesSelectionCloseButtonImage", CImages, File};
    CMultipleItem imagesSelectionDialogImage{*this, "qzImagesSelectionDialogImage", CImages, File};
    CMultipleItem puzzleThumbnail{*this, "qzPuzzleThumbnail", CImages, File};
    CMultipleItem puzzleFrameImage{*this, "qzPuzzleFrameImage", CImages, File};
    // Not to be mixed up with gameBackgroundImage further down, a separate member whose key lacks
    // the "List".
    CBaseStringList gameBackgroundImageList{*this, "qzGameBackgroundImageList", CGameBackgroundImageList,
                                            File};
    // Indexes count the built-in masks too, so the first mask from content stands at 39, not at 0.
    // A size above zero doesn't mean that content gave any.
    CMaskList gameMaskImageList{*this, "qzGameMaskImageList", CGameMaskImageList, File};
    CBaseXYPos gameCloseButtonPosition{*this, "qzGameCloseButtonPosition", CGameCloseButtonPos};
    CBaseXYPos imagesSelectionDialogPosition{
        *this, "qzImagesSelectionDialogPosition", CImagesSelectionDialogPosition, {50, 57.5}};
    CBaseXYPos imagesSelectionCloseButtonPosition{*this, "qzImagesSelectionCloseButtonPosition",
                                                  CImagesSelectionCloseButtonPosition};
    CMultipleItem gameBackgroundImage{*this, "qzGameBackgroundImage", CImages, File};
    CBaseString gameOpenSound{*this, "qzGameOpenSound", CGameOpenSound, "", File};
    CBaseString gameCloseSound{*this, "qzGameCloseSound", CGameCloseSound, "", File};
    CBaseString arrowTapSound{*this, "qzArrowTapSound", CArrowTapSound, "", File};
    CBaseString buttonTapSound{*this, "qzButtonTapSound", CButtonTapSound, "", File};
    CBaseString selectionDialogEnterSound{*this, "qzSelectionDialogEnterSound", CSelectionDialogEnterSound,
                                          "", File};
    CBaseFloat memorizeDuration{*this, "qzMemorizeDuration", CMemorizeDuration, 2};
    CBaseInt selectionDialogWidth{*this, "qzSelectionDialogWidth", CSelectionDialogWidth, 80};
    CBaseInt selectionDialogHeight{*this, "qzSelectionDialogHeight", CSelectionDialogHeight, 65};
    CBaseBool openInNewScene{*this, "qzOpenInNewScene", COpenInNewScene, true};
    CBaseBool showSelectionDialogAtStartup{*this, "qzShowSelectionDialogAtStartup",
                                           CShowSelectionDialogAtStartup, true};
    CBaseFloat backgroundMusicVolume{*this, "qzBackgroundMusicVolume", CBackgroundMusicVolume, 1};
    CBaseString backgroundMusicFile{*this, "qzBackgroundMusicFile", CBackgroundMusicFile, "", File};

    // Covers only what the jigsaw adds itself, without selectionDialogWidth,
    // selectionDialogHeight, openInNewScene and showSelectionDialogAtStartup. The inherited
    // members have their own order in rowOrder.
    static constexpr const char* writeOrder =
        "qzGameCloseButtonImage qzImagesSelectionRightArrowImage qzImagesSelectionLeftArrowImage "
        "qzImagesSelectionButtonImage qzImagesSelectionCloseButtonImage qzImagesSelectionDialogImage "
        "qzPuzzleThumbnail qzPuzzleFrameImage qzGameBackgroundImage qzGameBackgroundImageList "
        "qzGameMaskImageList qzGameOpenSound qzGameCloseSound qzArrowTapSound qzButtonTapSound "
        "qzSelectionDialogEnterSound qzBackgroundMusicFile qzGameCloseButtonPosition "
        "qzImagesSelectionDialogPosition qzImagesSelectionCloseButtonPosition qzMemorizeDuration "
        "qzBackgroundMusicVolume";

    // The game itself asks for no node on the page, although it derives from a label. Code that
    // handles placement puzzles in general must not count on one here.
    Appearance appearance() const override { return {.hasNode = false}; }
};
