#include <algorithm>

#include "BuildObjects.h"
#include "DataStructs.h"
#include "ForEachAction.h"
#include "GroupBuilder.h"
#include "LabelStructs.h"
#include "MergeBooks.h"
#include "PanelLayout.h"
#include "SoundStructs.h"
#include "Units.h"
#include "qzLog.h"

// Two rows below the text: "use my recording" and "record", each a button and a label.

using namespace CCreativeStructHelper;

namespace {

constexpr const char* recordingPanelIsShown = "2740";
constexpr const char *layerIsOpen = "recordLayerOpen", *soundMode = "sound_mode",
                     *isRecording = "start_record";

// For as long as the lines light up.
float narrationTime(const QzLayer& text) {
    float seconds = 0;
    for (const auto& line : text.m_childObjects)
        if (line->type.getEnum() == valueOf(CObjectsTypeEnumData, "lable") &&
            line->image.getStringSafely(0) != "autoPageTurn")
            forEachAction<QzActionStructEaseDuration>(*line, [&](const auto& step) {
                if (step.type.getEnum() == valueOf(CActionTypeEnumData, "delay"))
                    seconds += step.actionDuration.getFloat();
            });
    return seconds;
}

QzObject& addCaption(QzLayer& layer, const PanelLayout& panel, const std::string& text) {
    auto& label = static_cast<QzObjectStructLabel&>(
        *createAndAddNewObject(layer, valueOf(CObjectsTypeEnumData, "lable")));
    label.image.setStringList(text);
    label.fontSize.setFloat(panel.layer.fontSize.getFloat());
    label.fontType.setEnum(panel.layer.fontType.getEnum());
    label.redPercentage = panel.layer.redPercentage;
    label.greenPercentage = panel.layer.greenPercentage;
    label.bluePercentage = panel.layer.bluePercentage;
    if (CDevices::isLowResDevice()) label.scale.setFloat(panel.book.smallScreenFontScale.getFloat());
    return label;
}

void fadeInWithPanel(QzObject& object, int opacity = 255) {
    notificationGroup(object, recordingPanelIsShown).then(fadeTo(opacity, 0.5f));
}

void addUseMyRecordingImageActions(QzObject& button) {
    notificationGroup(button, recordingPanelIsShown).whenIs(soundMode, 0).then(fadeTo(255, 0.5f));
    notificationGroup(button, recordingPanelIsShown)
        .whenIs(soundMode, 1)
        .then(nextImage())
        .then(fadeTo(255, 0.5f));
    group(button, "onTouchesBegan")
        .whenIs(soundMode, 0)
        .then(nextImage(), action("userecorededsound"), setVariable(soundMode, "1"));
    group(button, "onTouchesBegan")
        .whenIs(soundMode, 1)
        .then(nextImage(), action("usereadersound"), setVariable(soundMode, "0"));
}

void addRecordImageActions(QzObject& button, float seconds) {
    qzPrint("Total scene read along time is %f", seconds);
    fadeInWithPanel(button);
    group(button, "onTouchesBegan")
        .whenIs(isRecording, 0)
        .then(nextImage())
        .then(action<QzActionStructDuration>("startrecord",
                                             [&](auto& a) { a.actionDuration.setFloat(seconds); }),
              setVariable(isRecording, "1"));
    notificationGroup(button, Notification::recordingTimeIsOver)
        .orOn("onTouchesBegan")
        .whenIs(isRecording, 1)
        .then(nextImage())
        .then(action("stoprecord"), setVariable(isRecording, "0"));
}

}  // namespace

void addRecordButton(const PanelLayout& panel, const stage::Rect& frame, bool inLeftCorner) {
    const std::string glowImage = panel.book.readAlongRecordGlowImage.getString();
    QzObject* glow = glowImage.empty() ? nullptr : &addPicture(panel.layer, glowImage, {});
    QzObject& button = addPicture(panel.layer, panel.book.readAlongRecordButton.getString(), {});
    const auto [width, height] = panel.measure(button).size();
    const float x = inLeftCorner ? frame.minX() + width / 2 : frame.maxX() - width / 2;
    button.basePosition.setPos(locationToPercentage({x, frame.minY() + height / 2}));

    group(button, "onTouchesBegan")
        .whenIs(layerIsOpen, 0)
        .then(setVariable(layerIsOpen, "1"),
              action<QzActionStructDataList>("loadLayerBeforeLayer",
                                             [](auto& a) {
                                                 a.dataList.setStringList(ReadAlongNames::recordingLayer);
                                                 a.dataList.setStringList("readAlongLayer");
                                             }))
        .then(notify(recordingPanelIsShown));
    notificationGroup(button, ReadAlongNames::closeRecordingPanel)
        .orOn("onTouchesBegan")
        .whenIs(layerIsOpen, 1)
        .then(unloadLayer(ReadAlongNames::recordingLayer))
        .then(setVariable(layerIsOpen, "0"));

    if (!glow) return;
    glow->basePosition = button.basePosition;
    glow->scale.setFloat(0.8f);
    group(*glow, "automatic").every(6).then(scaleTo(1, 2)).then(scaleTo(0.5f, 2));
}

void addRecordLayer(const PanelLayout& panel, const stage::Rect& frame, int frameOpacity) {
    const QzScenes& book = panel.book;
    if (book.useMyRecordingImage.getStringListSize() != 2 || book.recordImage.getStringListSize() != 2)
        return qzLog(
            6, "QZ",
            "ReadAlongScannerWorker::addRecordLayer - missing qzUseMyRecordingImage or qzRecordImage");
    QzLayer& layer = addClosedLayer(panel.scene, ReadAlongNames::recordingLayer);
    QzObject& box = addPicture(layer, book.readAlongWhiteBox.getString(), {});
    QzObject& useCaption = addCaption(layer, panel, book.useMyRecordingText.getString());
    QzObject& recordCaption = addCaption(layer, panel, book.recordText.getString());
    QzObject& use = addPicture(layer, book.useMyRecordingImage, {});
    QzObject& record = addPicture(layer, book.recordImage, {});
    for (const auto& object : layer.m_childObjects) object->opacity.setInt(0);
    const bool isSmall = CDevices::isLowResDevice();
    if (isSmall)
        for (QzObject* button : {&use, &record}) button->scale.setFloat(1.5f);

    const stage::Rect useText = panel.measure(useCaption), recordText = panel.measure(recordCaption);
    const stage::Rect useSize = panel.measure(use), recordSize = panel.measure(record),
                      plain = panel.measure(box);
    const float gapX = panel.window.width / 100, gapY = panel.window.height / 100;
    const float width = useSize.width + useText.width + 3 * gapX;
    const float height = std::max(2 * useText.height, useSize.height + recordSize.height) + 3 * gapY;
    const auto put = [](QzObject& object, float x, float y) {
        object.basePosition.setPos(locationToPercentage({x, y}));
    };
    box.scaleX.setFloat(width / plain.width);
    box.scaleY.setFloat(height / plain.height);
    put(box, frame.maxX() - width / 2, frame.minY() - height / 2);

    const bool fontSitsHigh = panel.layer.fontType.getEnum() == valueOf(CFontTypeEnumData, "HiraKakuProN-W3");
    const float lower = !fontSitsHigh ? 0 : isSmall ? 4 : 8;
    const float left = frame.maxX() - width + gapX;
    const float upperRow = frame.minY() - std::max(useText.height, useSize.height) / 2 - gapY;
    const float lowerRow = frame.minY() - height + std::max(recordText.height, recordSize.height) / 2 + gapY;
    put(use, left + useSize.width / 2, upperRow);
    put(useCaption, frame.maxX() - useText.width / 2 - gapX, upperRow - lower);
    put(record, left + recordSize.width / 2, lowerRow);
    put(recordCaption, left + recordSize.width + recordText.width / 2 + gapX, lowerRow - lower);

    fadeInWithPanel(box, frameOpacity);
    fadeInWithPanel(useCaption);
    fadeInWithPanel(recordCaption);
    addUseMyRecordingImageActions(use);
    addRecordImageActions(record, 2 * narrationTime(panel.layer));
}
