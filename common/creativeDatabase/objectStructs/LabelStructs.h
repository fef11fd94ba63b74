#pragma once

#include "QzLayer.h"

inline constexpr MemberClass CVerticalAlignmentEnum{"Define the vertical aligment of object",
                                                    CVerticalAlignmentEnumData};
inline constexpr MemberClass CAdjustable{"define whether a lable with frame is adjustable"};
inline constexpr MemberClass CStartTime{
    "The start time for the readAlong compound object (define the highlight start time)", 0};
inline constexpr MemberClass CStopTime{
    "The end time for the readAlong compound object (define the end time of the highlight)", 0};
inline constexpr MemberClass CPath{"The default path value for text filed object"};

// A text on a page; what it says stands in "qzImage". Font and size count only when content sets them, even
// to their defaults; otherwise those of the layer do.
class QzObjectStructLabel : public Declared<QzObjectStructLabel, QzObject> {
public:
    CBaseEnum fontType{*this, "qzFontType", CFontTypeEnum};
    CBaseFloat fontSize{*this, "qzFontSize", CFontSize};
    CBaseEnum alignment{*this, "qzAlignment", CAlignmentEnum, valueOf(CAlignmentEnumData, "center")};
    CBaseEnum vAlignment{*this, "qzVAlignment", CVerticalAlignmentEnum,
                         valueOf(CVerticalAlignmentEnumData, "top")};
    CBaseBool adjustable{*this, "qzAdjustable", CAdjustable};

    static constexpr const char* writeOrder = "qzFontType qzAlignment qzVAlignment";
};

// A part of the narrated text, highlighted while it is read.
class QzObjectStructReadAlong : public Declared<QzObjectStructReadAlong, QzObjectStructLabel> {
public:
    CBaseFloat startTime{*this, "qzStartTime", CStartTime};
    CBaseFloat stopTime{*this, "qzStopTime", CStopTime};
};

class QzObjectStructEditableLabel : public Declared<QzObjectStructEditableLabel, QzObjectStructLabel> {
public:
    CBaseString path{*this, "qzPath", CPath};
};

inline constexpr MemberClass CCountdownDays{"Text for 'Days' message in christmas countdown object"};
inline constexpr MemberClass CCountdownHours{"Text for 'Hours' message in christmas countdown object"};
inline constexpr MemberClass CCountdownMinutes{"Text for 'Minutes' message in christmas countdown object"};

// Shows how long it is until a date that comes every year, 20241225 or 20241225:1830 in "qzImage".
class QzObjectStructCountdown : public Declared<QzObjectStructCountdown, QzObjectStructLabel> {
public:
    CBaseString countdownDays{*this, "qzCountdownDays", CCountdownDays};
    CBaseString countdownHours{*this, "qzCountdownHours", CCountdownHours};
    CBaseString countdownMinutes{*this, "qzCountdownMinutes", CCountdownMinutes};
};

// A text in letters that are pictures. They show in their own colours unless content tints them.
class QzObjectStructLabelBMFont : public Declared<QzObjectStructLabelBMFont, QzObject> {
public:
    CBaseString fontFile{*this, "qzFontFile", CFile, "", File};

    QzObjectStructLabelBMFont() {
        redPercentage.setInt(100);
        greenPercentage.setInt(100);
        bluePercentage.setInt(100);
    }
};
