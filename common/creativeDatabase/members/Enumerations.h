/*
 * Maps the names that authors write in the XML to the numbers used in code. A name without a
 * number takes the one after its predecessor, starting at 0, and an explicit number restarts the
 * count. In the blend table, GL_ZERO and GL_ONE are 0 and 1, then GL_SRC_COLOR jumps to 768 and
 * the rest run on to GL_SRC_ALPHA_SATURATE at 776. Inserting or moving a name therefore renumbers
 * those behind it, up to the next explicit number.
 */
#pragma once

#include "NameTable.h"

// Book, scenes and layout
inline constexpr Names COrientationEnumData{{"LandscapeRight", "LandscapeLeft", "OrientationPortrait"}};
// "Heb" turns the page from right to left; B, T, L and R are the side from which a page moves in.
inline constexpr Names CPageTransitionEnumData{
    {"pageTurn", "pageTurnBack", "pageTurnHeb", "pageTurnBackHeb", "fade", "flipAngular", "shrinkGrow",
     "moveInB", "moveInT", "moveInL", "moveInR", "fadeTR", "fadeUp", "flipX", "flipY", "crossFade"}};
inline constexpr Names CReadAlongClosePosEnumData{{"up", "down", "auto"}};
// Down is 0 and up is 1, the reverse of CReadAlongClosePosEnumData, so the numbers of the two
// tables can't be exchanged.
inline constexpr Names CPositionEnumData{{"down", "up", "left", "right"}};
inline constexpr Names CAlignmentEnumData{{"left", "right", "center"}};
// Center is 2 here as in CAlignmentEnumData; the other two differ in meaning between the tables.
inline constexpr Names CVerticalAlignmentEnumData{{"top", "bottom", "center"}};
inline constexpr Names CPreserveAspectRatioScaleTypeEnumData{{"min", "average", "max"}};

// Motion, particles, physics and drawing
inline constexpr Names CEaseModeEnumData{
    {"easeIn", "easeOut", "easeInOut", "easeExponentialIn", "easeExponentialOut", "easeExponentialInOut",
     "easeSineIn", "easeSineOut", "easeSineInOut", "easeElasticIn", "easeElasticOut", "easeElasticInOut",
     "easeBounceIn", "easeBounceOut", "easeBounceInOut", "easeBackIn", "easeBackOut", "easeBackInOut"}};
inline constexpr Names CParticlesTypeEnumData{{"explosion", "fire", "fireworks", "flower", "galaxy", "meteor",
                                               "rain", "smoke", "snow", "spiral", "sun"}};
// The names are spelled with their full prefix, and authors have to write them that way.
inline constexpr Names CParticlesPositionTypeEnumData{
    {"kZEPositionTypeFree", "kZEPositionTypeRelative", "kZEPositionTypeGrouped"}};
// Numbered as in Box2D.
inline constexpr Names CBodyTypeEnumData{{"staticBody", "kinematicBody", "dynamicBody"}};
// Numbered as in OpenGL ES.
inline constexpr Names CBlendEnumData{{
    "GL_ZERO",
    "GL_ONE",
    {"GL_SRC_COLOR", 768},
    "GL_ONE_MINUS_SRC_COLOR",
    "GL_SRC_ALPHA",
    "GL_ONE_MINUS_SRC_ALPHA",
    "GL_DST_ALPHA",
    "GL_ONE_MINUS_DST_ALPHA",
    "GL_DST_COLOR",
    "GL_ONE_MINUS_DST_COLOR",
    "GL_SRC_ALPHA_SATURATE",
}};
inline constexpr Names CReplaceSpriteFadeTypeEnumData{{"follow", "parallel"}};
inline constexpr Names CApplyOnEnumData{{"object", "layer", "scene"}};
inline constexpr Names CInPlaceModeEnumData{{"tolerance", "pointRect", "rectRect"}};
inline constexpr Names CMoveDirectionEnumData{{"topLeft", "topRight", "bottomLeft", "bottomRight"}};

// Games and special objects
inline constexpr Names CHighlightNotificationEnumData{{"color", "move", "particle"}};
inline constexpr Names CVocabularyTypeEnumData{{"vocabularyOff", "vocabularyLetters", "vocabularyWord"}};
// Runs from Cleanup at 0 to RestartRequestTimer at 9. A new name belongs at the end if the present
// numbers are to stay.
inline constexpr Names CServeItTypeEnumData{{"Cleanup", "Start", "Restart", "Stop", "SelectProduct",
                                             "GameTimerTick", "ShowRequest", "ServeRequest",
                                             "StartRequestTimer", "RestartRequestTimer"}};
inline constexpr Names CEffectTypeEnumData{{"fade", "replaceSprite", "scaleDown"}};
inline constexpr Names CActiveAreaTypeEnumData{{"dragInside", "cross"}};
// Directions come in opposite pairs: 0 and 1 turn, 2 and 3 run sideways, 4 and 5 run vertically.
inline constexpr Names CProgressViewTypeEnumData{
    {"Clockwise", "Counterclockwise", "LeftToRight", "RightToLeft", "BottomUp", "TopDown"}};
inline constexpr Names CDataTypeEnumData{{"score", "milestone", "timedMission"}};
inline constexpr Names CFieldNameEnumData{{"name", "description"}};
inline constexpr Names CAppTypeEnumData{{"book", "game", "banner"}};

// Dialogs and popups of the platform
inline constexpr Names CPlatformDialogTypeEnumData{
    {"rateUs", "contactSupport", "exitApp", {"iOSLocalNotificationRequest", 4}, "ageGate"}};
inline constexpr Names CImagePickerSourceEnumData{{"cameraAndGallery", "camera", "gallery"}, 0};
// Counting starts at 1, so the number matches the digit in the name, up to location5 at 5, and 0
// has no name.
inline constexpr Names CPopupLocationEnumData{
    {{"location1", 1}, "location2", "location3", "location4", "location5"}};
