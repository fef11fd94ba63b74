/*
 * Describes the settings of the instructions window, the finding, counting and memory games and
 * the closing star messages as records whose fields are tied to XML elements by name. Each field
 * gets its owner through *this, then its element name, a description with optional limits, and
 * where needed a default and a mark such as File or Check. The finding game builds on the
 * instructions window, while the others do not. The order strings repeat element names as plain
 * text, so a renamed element has to change there too.
 */
#pragma once

#include "LabelStructs.h"

// What the built-in games are made from. A load-time pass reads these records, and the game while it runs.

// Files the records of games, menus, instruments and the book's own panels with the factory of objects.
void registerBoardStructs();

inline constexpr MemberClass CInstructionsButtonPosition{
    "the upper left position of the find item button when its closed"};
// A share of the screen from 0 to 100; the record below starts with 5, a twentieth of it.
inline constexpr MemberClass CInstructionsButtonSize{
    "the size (in screen precentage ) of the instruction button", 0, 100};

// A window that says and reads aloud what to do: one text and one sound for each task. A button with the
// images given here repeats it.
class QzObjectStructInstructions : public Declared<QzObjectStructInstructions, QzObjectStructLabel> {
public:
    // The empty braces fill the place of the default value, so that Check can come after it.
    CBaseXYPos instructionsWindowUpperLeftPosition{
        *this, "qzInstructionsWindowUpperLeftPosition", CInstructionsWindowUpperLeftPosition, {}, Check};
    CBaseXYPos instructionsButtonPosition{
        *this, "qzInstructionsButtonPosition", CInstructionsButtonPosition, {}, Check};
    CMultipleItem instructionsButtonImage{*this, "qzInstructionsButtonImage", CImages, File};
    // Texts and sounds are matched by place: a task added to one list needs its entry at the same
    // place in the other.
    CBaseStringList text{*this, "qzText", CText};
    CBaseStringList soundList{*this, "qzSoundList", CSoundList, File};
    CBaseFloat instructionsButtonSize{*this, "qzInstructionsButtonSize", CInstructionsButtonSize, 5, Check};

    // Four of the six elements are named; the window position and the button size are not among
    // them.
    static constexpr const char* rowOrder =
        "qzInstructionsButtonImage qzText qzSoundList qzInstructionsButtonPosition";
};

// Two separate waits: this one runs once, before the first notification, and CIntervalDelay sets
// the gap between later ones. With the defaults of 5 the notifications would come at 5, 10, 15 and
// so on.
inline constexpr MemberClass CInitialDelay{"the initial delay before the first pickbo notification is sent.",
                                           0, 100};
inline constexpr MemberClass CIntervalDelay{"The interval that the pickbo notification will be sent.", 0,
                                            100};
inline constexpr MemberClass COrderRandom{"mix the oredr of the item to look for"};
inline constexpr MemberClass CBlockScene{"block all other item but the item that we search for."};
inline constexpr MemberClass CFailureSoundList{
    "A list of sound file that will be randomaly played when user failed its mission"};
inline constexpr MemberClass CHighlightTypeEnum{"The highlight type", CHighlightNotificationEnumData};

// A game in which one item after the other is to be found on the page.
class QzObjectStructFindItemInScene
    : public Declared<QzObjectStructFindItemInScene, QzObjectStructInstructions> {
public:
    CMultipleItem gameStartButton{*this, "qzGameStartButton", CImages, File};
    CBaseStringList successSoundList{*this, "qzSuccessSoundList", CGameSuccessSoundList, File};
    CBaseStringList failureSoundList{*this, "qzFailureSoundList", CFailureSoundList, File};
    // Ids of groups, where the lists around it name files; hence no File mark here.
    CBaseStringList groupOfObjectsIdList{*this, "qzGroupOfObjectsIdList", CGroupObjectsIdList};
    CBaseInt highlightNotification{*this, "qzHighlightNotification", CHighlightNotification};
    CBaseFloat initialDelay{*this, "qzInitialDelay", CInitialDelay, 5, Check};
    CBaseFloat intervalDelay{*this, "qzIntervalDelay", CIntervalDelay, 5, Check};
    CBaseBool orderRandom{*this, "qzOrderRandom", COrderRandom};
    // Blocking is on unless content turns it off, so books that leave the element out depend on
    // this default.
    CBaseBool blockScene{*this, "qzBlockScene", CBlockScene, true};
    CBaseString highlightParticle{*this, "qzHighlightParticle", CParticlesPlist, "", File};
    CBaseString successParticle{*this, "qzSuccessParticle", CParticlesPlist, "", File};
    CBaseString gameOpenSound{*this, "qzGameOpenSound", CGameOpenSound, "", File};
    // The default is looked up by name, so it still means "color" if the numbers in the table
    // change.
    CBaseEnum highlightType{*this, "qzHighlightType", CHighlightTypeEnum,
                            valueOf(CHighlightNotificationEnumData, "color")};
    CBaseBool showStarsDialog{*this, "qzShowStarsDialog", CShowStarsDialog, true};

    // The compiler joins the two literals, so the blank at the end of the first keeps
    // "qzSuccessSoundList" and "qzHighlightNotification" apart. Highlight particle, open sound,
    // highlight type and stars dialog are not listed.
    static constexpr const char* writeOrder =
        "qzGameStartButton qzFailureSoundList qzGroupOfObjectsIdList qzSuccessSoundList "
        "qzHighlightNotification qzInitialDelay qzIntervalDelay qzOrderRandom qzBlockScene qzSuccessParticle";
    // One string serves both orders: a change for writing also moves the rows.
    static constexpr const char* rowOrder = writeOrder;
};

inline constexpr MemberClass CInstructionsTextPosition{"define the position of the instruction text.", 0,
                                                       100};
inline constexpr MemberClass CNumberTextPosition{"define the position of the numbers text - counting game.",
                                                 0, 100};

// A game in which the items of a group are counted: one on the first level, ten on the last. Entry i of the
// group list and of the item sounds belong together, as do entries of the lists about numbers.
class QzObjectStructCountingGame : public Declared<QzObjectStructCountingGame, QzObjectStructLabel> {
public:
    CMultipleItem gameStartButton{*this, "qzGameStartButton", CImages, File};
    CMultipleItem gameBackgroundImage{*this, "qzGameBackgroundImage", CImages, File};
    // Counting runs from one to ten, so a full set has ten entries here and ten in numberSound and
    // in numberText.
    CMultipleItem numberImages{*this, "qzNumberImages", CImages, File};
    CMultipleItem gameCloseButtonImage{*this, "qzGameCloseButtonImage", CImages, File};
    CBaseStringList groupOfObjectsIdList{*this, "qzGroupOfObjectsIdList", CGroupObjectsIdList};
    CBaseStringList successSoundList{*this, "qzSuccessSoundList", CGameSuccessSoundList, File};
    CBaseXYPos gameCloseButtonPosition{*this, "qzGameCloseButtonPosition", CGameCloseButtonPos};
    CBaseXYPos instructionsTextPosition{*this, "qzInstructionsTextPosition", CInstructionsTextPosition};
    CBaseXYPos numberTextPosition{*this, "qzNumberTextPosition", CNumberTextPosition};
    CBaseStringList numberSound{*this, "qzNumberSound", CSoundList, File};
    // Goes with groupOfObjectsIdList: the third sound belongs to the third group, so inserting a
    // group in the middle means inserting its sound there as well.
    CBaseStringList itemSound{*this, "qzItemSound", CSoundList, File};
    CBaseStringList instructionsPrefixSound{*this, "qzInstructionsPrefixSound", CSoundList, File};
    CBaseStringList instructionsSuffixSound{*this, "qzInstructionsSuffixSound", CSoundList, File};
    CBaseStringList instructionsText{*this, "qzInstructionsText", CText};
    CBaseStringList numberText{*this, "qzNumberText", CText};
    CBaseString startLevelSound{*this, "qzStartLevelSound", CSoundFile, "", File};
    CBaseString endLevelSound{*this, "qzEndLevelSound", CSoundFile, "", File};
    CBaseString gameOpenSound{*this, "qzGameOpenSound", CGameOpenSound, "", File};
    CBaseBool showStarsDialog{*this, "qzShowStarsDialog", CShowStarsDialog, true};
    // What each item does when it is touched.
    SharedRecord<QzActionsGroup> interactionActionGroup{*this, "qzInteractionActionGroup", "qzActionsGroup"};

    // This and AddResourcesToList are overridden for interactionActionGroup: they add its row and
    // its files, and leave the fields to the inherited versions.
    std::string getChildren() const override;
    void AddResourcesToList(FileList& files) const override;
    // Only hasNode is set; the other parts of Appearance keep their defaults. The game works on
    // the objects of the named groups and has no node itself.
    Appearance appearance() const override { return {.hasNode = false}; }
};

// Limited below only: the time may not be negative, but no upper limit is given. The record starts
// from 2.
inline constexpr MemberClass CCardPeekTime{
    "the amount of time cards are displayed face up before turning face down and starting the memory game",
    0};
inline constexpr MemberClass CNumberOfLevels{"the number of levels in the game.", 1, 10};
inline constexpr MemberClass CCardFlipSound{"The sound effect when a card is flipped"};
inline constexpr MemberClass CCardFlipSuccessSound{
    "The sound effect when the user correctly flips a card pair"};
inline constexpr MemberClass CCardFlipFailSound{
    "The sound effect when the user incorrectly flips a card pair"};
inline constexpr MemberClass CInstructionsSound{"The instructions to play when the game is started"};

// A game in which pairs of cards are to be found. Each group of objects is on one pair.
class QzObjectStructMemoryGame : public Declared<QzObjectStructMemoryGame, QzObject> {
public:
    CMultipleItem gameStartButton{*this, "qzGameStartButton", CImages, File};
    CMultipleItem gameCloseButtonImage{*this, "qzGameCloseButtonImage", CImages, File};
    CMultipleItem gameBackgroundImage{*this, "qzGameBackgroundImage", CImages, File};
    CMultipleItem cardFrontImage{*this, "qzCardFrontImage", CImages, File};
    CMultipleItem cardBackImage{*this, "qzCardBackImage", CImages, File};
    CMultipleItem cardGlowImage{*this, "qzCardGlowImage", CImages, File};
    CMultipleItem starDialogImage{*this, "qzStarDialogImage", CImages, File};
    CMultipleItem nextButtonImage{*this, "qzNextButtonImage", CImages, File};
    CMultipleItem emptyStarImage{*this, "qzEmptyStarImage", CImages, File};
    CBaseFloat cardPeekTime{*this, "qzCardPeekTime", CCardPeekTime, 2, Check};
    // Six levels when content names none, within the limits of 1 to 10 given above.
    CBaseInt numberOfLevels{*this, "qzNumberOfLevels", CNumberOfLevels, 6};
    CBaseString cardFlipSound{*this, "qzCardFlipSound", CCardFlipSound, "", File};
    CBaseString cardFlipSuccessSound{*this, "qzCardFlipSuccessSound", CCardFlipSuccessSound, "", File};
    CBaseString cardFlipFailSound{*this, "qzCardFlipFailSound", CCardFlipFailSound, "", File};
    // Each id here stands for a whole group, and a group appears on one pair, so the length of
    // this list bounds how many different pairs there are.
    CBaseStringList groupOfObjectsIdList{*this, "qzGroupOfObjectsIdList", CGroupObjectsIdList};
    CBaseStringList successSoundList{*this, "qzSuccessSoundList", CGameSuccessSoundList, File};
    CBaseString gameOpenSound{*this, "qzGameOpenSound", CGameOpenSound, "", File};
    CBaseString gameCloseSound{*this, "qzGameCloseSound", CGameCloseSound, "", File};
    CBaseString instructionsSound{*this, "qzInstructionsSound", CInstructionsSound, "", File};
    CBaseXYPos gameCloseButtonPosition{*this, "qzGameCloseButtonPosition", CGameCloseButtonPos};
    CBaseBool showStarsDialog{*this, "qzShowStarsDialog", CShowStarsDialog, true};

    static constexpr const char* writeOrder =
        "qzGameStartButton qzGameCloseButtonImage qzGroupOfObjectsIdList qzSuccessSoundList";
    Appearance appearance() const override { return {.hasNode = false}; }
};

inline constexpr MemberClass CRatingMessageImageList{"A list of images for Stars Dialog rating messages"};
inline constexpr MemberClass CRatingMessageSoundList{"A list of sounds for Stars Dialog rating messages"};

// What the book says at the end of a game that earned one to five stars: each time one image and the sound at
// the same place in its list.
class QzObjectStructStarsDialog : public Declared<QzObjectStructStarsDialog, QzObject> {
public:
    // Index 0 is for one star, so a result of three stars takes ratingMessageImage[2], which is
    // tied to "qzRatingMessageImage3". Each entry is written out because each has its own element
    // name.
    CBaseStringList ratingMessageImage[5]{
        {*this, "qzRatingMessageImage1", CRatingMessageImageList, File},
        {*this, "qzRatingMessageImage2", CRatingMessageImageList, File},
        {*this, "qzRatingMessageImage3", CRatingMessageImageList, File},
        {*this, "qzRatingMessageImage4", CRatingMessageImageList, File},
        {*this, "qzRatingMessageImage5", CRatingMessageImageList, File},
    };
    // Indexed like the images. Both lists for a star count should be equally long, since an image
    // and its sound share a place: the second image of ratingMessageImage[4] goes with the second
    // sound of ratingMessageSound[4].
    CBaseStringList ratingMessageSound[5]{
        {*this, "qzRatingMessageSound1", CRatingMessageSoundList, File},
        {*this, "qzRatingMessageSound2", CRatingMessageSoundList, File},
        {*this, "qzRatingMessageSound3", CRatingMessageSoundList, File},
        {*this, "qzRatingMessageSound4", CRatingMessageSoundList, File},
        {*this, "qzRatingMessageSound5", CRatingMessageSoundList, File},
    };
};
