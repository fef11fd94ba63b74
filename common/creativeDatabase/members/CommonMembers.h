/*
 * Describes properties once for the records that share them: the text shown in the reference, and
 * where they apply the limits or the table of names. A record passes such a constant to the
 * constructor of its field, next to the key and the default. The class's row refers back to it,
 * which is why these are constants that live as long as the program. A change here therefore
 * reaches every record that uses the constant, both in its reference and in its checks.
 */
#pragma once

#include "Enumerations.h"
#include "RecordClass.h"

// Properties that several families of records use. One of a single family stands beside its record.

// --- Names, ids and plain values
inline constexpr MemberClass CId{"The object Id"};
// With a text alone, an entry sets no limits of its own.
inline constexpr MemberClass CName{"The name"};
inline constexpr MemberClass CType{"The type of the operator/operation/object"};
inline constexpr MemberClass CText{"Text."};
inline constexpr MemberClass CData{"Private string data"};
// Adjacent literals are joined without a separator, so each piece has to end with its own space.
// The quotes need no escaping for HTML here, as toString encodes the text.
inline constexpr MemberClass CDataList{
    "Private strings list data (define the app name in the \"openLocalApp\" and in \"visibleIfInstalled\" "
    "actions)."};
inline constexpr MemberClass CIntValue{"Private int data"};
inline constexpr MemberClass CFloatValue{"a float value"};
inline constexpr MemberClass CBehaviorProperties{"Behavior properties"};
inline constexpr MemberClass CBoolValue{"General boolean"};
inline constexpr MemberClass CYesNo{"yes/no value."};
inline constexpr MemberClass CScript{"A Lua expresion used by operator/operation"};
inline constexpr MemberClass CVariable{"The name of the variable used by operator/operation"};
// Both ranges are advice to authors: they stand in the text only, and no limits follow it. A
// number such as 700 isn't refused on account of this entry.
inline constexpr MemberClass CNotificationIdentifyer{
    "The notification ID (please use ID in range of 1-500 for notifications inside layer and in range of "
    "1000-1500 for notifications between layers)"};
inline constexpr MemberClass COnCloseNotification{"on close notification"};
inline constexpr MemberClass CObjectsIdList{"A list of objects ids (0-4,10,11-13 format)"};
inline constexpr MemberClass CGroupObjectsIdList{"A list of object ids (one list for every group)"};
inline constexpr MemberClass CFile{"The file name use for this action (full path)"};
inline constexpr MemberClass CImages{"A list of images full path (in case of label, define the label text)"};
inline constexpr MemberClass CImageFile{"useds as a container for images"};
inline constexpr MemberClass CSoundFile{"The sound file that linked to the id for a specific octave"};
inline constexpr MemberClass CSoundList{
    "A list of sound file that will be used as read along for the find item in scene"};
inline constexpr MemberClass CParticlesPlist{"A pList full path define the particle system"};
// The numbers after the text are the lowest and the highest value, in this order.
inline constexpr MemberClass CVolume{"The volume of the sound", 0, 1};
inline constexpr MemberClass CPitch{"Pitch definition for sound", 0, 60, {0, 2}};

// --- How objects and layers look, and where they are
inline constexpr MemberClass CVisible{"The object visibility state"};
inline constexpr MemberClass CEnabled{"The object enable/disable state"};
inline constexpr MemberClass CZOrder{"The Z-Order of the object"};
// The limits are enforced where the field is marked Check: an opacity of 256 then makes the
// record's validate() return false. Without that flag, validate() passes over the member and the
// limits are just documented.
inline constexpr MemberClass COpacity{"The object opacity level (0-255, 0=transparent 255=solid)", 0, 255};
// The three colors go down to -100, although the text explains only 0 and 100. A new lower limit
// of 0 would reject content that uses negative percentages.
inline constexpr MemberClass CRedPercentage{
    "The red color percentage (0 is without red color, 100 is with full red color)", -100, 100};
inline constexpr MemberClass CGreenPercentage{
    "The green color percentage (0 is without green color, 100 is with full green color)", -100, 100};
inline constexpr MemberClass CBluePercentage{
    "The blue color percentage (0 is without blue color, 100 is with full blue color)", -100, 100};
// Unlike the colors, alpha can't be negative.
inline constexpr MemberClass CAlphaPercentage{"The alpha color percentage (0 is transperent)", 0, 100};
// The lower limit is -1 rather than 0, so -1 passes the check; there is no upper limit.
inline constexpr MemberClass CImageGroupIndex{
    "The image group id - used for using the same image index through scenes", -1};
inline constexpr MemberClass CBasePosition{"The object base position"};
// The common factor has no lower limit, while the factors for one axis below start at 0. A
// negative factor is thus out of range for CScaleX and CScaleY, but not here.
inline constexpr MemberClass CScale{"The object scale factor"};
inline constexpr MemberClass CScaleX{"The scaling factor on X axis", 0};
inline constexpr MemberClass CScaleY{"The scaling factor on Y axis", 0};
// No limits, so negative angles and those beyond a full turn, such as 450, are accepted.
inline constexpr MemberClass CRotate{"The object base rotate angle in degrees"};
// An enumeration gets its table of names in place of limits. The table is defined in
// Enumerations.h, which has to be included before this point.
inline constexpr MemberClass CAlignmentEnum{"Define the aligment of object", CAlignmentEnumData};
inline constexpr MemberClass CRadius{"The radius of the body - used in joint sprits", 0};
// The active area is described by four separate numbers, each with a lower limit of 0 and no upper
// one. Nothing here relates them to each other or to the size of the object.
inline constexpr MemberClass CGesturesActiveAreaX{"gesture active area origin x", 0};
inline constexpr MemberClass CGesturesActiveAreaY{"gesture active area origin y", 0};
inline constexpr MemberClass CGesturesActiveAreaWidth{"gesture active area width", 0};
inline constexpr MemberClass CGesturesActiveAreaHeight{"gesture active area height", 0};

// --- Scenes and layers
inline constexpr MemberClass CSceneName{"The name of the scene to move too"};
// The text sends authors to qzSceneName, yet the entry stays usable for records that still declare
// an id, from 0 upwards.
inline constexpr MemberClass CSceneId{"The id of the scene to move too - deprecate, please use qzSceneName",
                                      0};
inline constexpr MemberClass CPageTransitionEnum{
    "The transition type when moving to the next/prev scene, in case this is define in scene it overide the "
    "scenes definition",
    CPageTransitionEnumData};
// The limit follows the last piece of the text; a comma between the pieces would turn the second
// one into a separate argument.
inline constexpr MemberClass CTransactionNextTime{
    "The transition duration when moving to the next scene, in case defind in scene it overide the scenes "
    "definition",
    0};
inline constexpr MemberClass CLayerName{"The name of the layer"};
inline constexpr MemberClass CLayerNamesList{"A list of layer names"};
inline constexpr MemberClass CTargetLayer{"the layer in next scene to handle to result objects on"};
inline constexpr MemberClass CInitParam{"initialization params for external layer"};
// The numbers behind these names have a gap: exitApp is 2 and iOSLocalNotificationRequest is 4.
inline constexpr MemberClass CPlatformDialogTypeEnum{"The type of the platform dialog",
                                                     CPlatformDialogTypeEnumData};
// The text lists the sides in another order than the table, where down comes first and up second.
// Numbers follow the table.
inline constexpr MemberClass CMenuPositionEnum{"Defines the menu position (up, down, left or right)",
                                               CPositionEnumData};
inline constexpr MemberClass CBackgroundMusicFile{"The background music sound file"};
inline constexpr MemberClass CBackgroundMusicVolume{"The background music volume", 0, {0, 1}};

// --- Actions
inline constexpr MemberClass CActionDuration{"The action duration in seconds"};
// The lowest count is 1, so 0 is out of range.
inline constexpr MemberClass CActionRepeat{"The number of time action will repeat", 1};
inline constexpr MemberClass CEaseModeEnum{"The ease action mode", CEaseModeEnumData};
inline constexpr MemberClass CActionEaseRate{"The the acceleration rate"};
inline constexpr MemberClass CScaleTo{"The scaling factor", 0};
// A percentage without an upper limit: 150 is in range, for an object that grows beyond its
// present width. The same holds for the height.
inline constexpr MemberClass CActionWidth{"The width of the adjust object (in percentage)", 0};
inline constexpr MemberClass CActionHeigth{"The height of the adjust object (in percentage)", 0};
// This duration can't be negative, whereas CActionDuration above sets no limit.
inline constexpr MemberClass CDuration{"The duration used by the compound object", 0};
inline constexpr MemberClass CReplaceSpriteFadeTypeEnum{"The fade type", CReplaceSpriteFadeTypeEnumData};
inline constexpr MemberClass CScreenshotDimensions{"The dimensions of the screnshot", 0, {0, 100}};
inline constexpr MemberClass CPercentageCompleted{
    "the percentage from the area that needs to be cleared befor the notification will be sent.",
    0,
    {0, 100}};

// --- Applications and stores
inline constexpr MemberClass CBundleID{"The application bundle ID"};
inline constexpr MemberClass CAppleAppID{
    "The Apple app ID, used to generate a link to the application in the app store"};
inline constexpr MemberClass CLink{
    "The link that we will go to when pressing on the of of the books in the bookshelf"};

// --- Games and their dialogs
inline constexpr MemberClass CArrowTapSound{"sound for clicking on one of the arrows (paint game)"};
inline constexpr MemberClass CButtonTapSound{
    "sound for clicking on one of the left panel buttons (paint game)"};
// For a member of type CBaseXYPos, one pair of limits holds for both coordinates: (50, 100) passes
// and (50, 101) fails.
inline constexpr MemberClass CGameCloseButtonPos{"define the position of the close button.", 0, 100};
inline constexpr MemberClass CGameCloseSound{"The sound effect when the game is closed"};
inline constexpr MemberClass CGameOpenSound{"The sound effect when user opens the game"};
inline constexpr MemberClass CGameSuccessSoundList{
    "A list of sound file that will be randomaly played when user place a puzzle object in place"};
// Only the lower limit of 0 is set; the ranges advised for CNotificationIdentifyer aren't repeated
// here.
inline constexpr MemberClass CHighlightNotification{
    "the notification number that will be sent in order to activate the pickbo action", 0};
inline constexpr MemberClass CImagesSelectionCloseButtonPosition{
    "define the position of close button for the selection dialog.", 0, 100};
inline constexpr MemberClass CImagesSelectionDialogPosition{"define the position of the selection dialog.", 0,
                                                            100};
// Unlike the positions of the dialogs above, this one isn't limited to 0 to 100.
inline constexpr MemberClass CInstructionsWindowUpperLeftPosition{
    "the upper left position of the find item read along"};
inline constexpr MemberClass CMemorizeDuration{
    "The duration in seconds that we give the user to memorize items"};
inline constexpr MemberClass COctaveMarkedImage{
    "The image that will be shown when the octave button is clicked"};
// The tolerance ends at 50, not at 100 as the other percentages of the games do.
inline constexpr MemberClass CPositionTolerance{"The tolerance in % for success puzzle positioning", 0, 50};
inline constexpr MemberClass CPuzzleHideSound{"The dressup hide item sounds list"};
inline constexpr MemberClass CPuzzleInPlaceSound{
    "The sound effect of the puzzle object when position in the puzzle place"};
// The time lies between 0 and 20, so a piece can't be given a longer way back than that.
inline constexpr MemberClass CPuzzleSnapBackDuration{
    "define the time the puzzle object return to the menu in case the user didn't put the puzzle object in "
    "the position.",
    0, 20};
inline constexpr MemberClass CPuzzleSnapBackSound{
    "The sound effect of the puzzle object flying back to the puzzle menu"};
inline constexpr MemberClass CPuzzleStretchSound{"The sound effect when user stretch the puzzle object"};
inline constexpr MemberClass CSelectionDialogEnterSound{"sound for the selection dialog enter"};
// Height and width are shares of the screen, each checked by itself: 100 fills the screen in that
// direction, and 120 is out of range.
inline constexpr MemberClass CSelectionDialogHeight{
    "the height of the selection dialog in precentage from the screen height.", 0, 100};
inline constexpr MemberClass CSelectionDialogWidth{
    "the width of the selection dialog in precentage from the screen width.", 0, 100};
inline constexpr MemberClass CShowStarsDialog{
    "Determine if we want to display the stars dialog at the end of a game"};
