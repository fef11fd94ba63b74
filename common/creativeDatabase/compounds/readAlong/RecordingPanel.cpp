/*
 * Gives a text its recording controls: a button in a corner of the text's frame, and a closed
 * layer which that button loads and unloads. The two are built by separate calls and meet only
 * through names, the notifications and variables below. The variables decide what the next touch
 * does, and each touch that acts on one also sets it for the touch after. Objects of the layer
 * start invisible and wait for the notice that the panel is shown.
 */
#include <algorithm>

#include "BuildObjects.h"
#include "ContentLanguages.h"
#include "DataStructs.h"
#include "ForEachAction.h"
#include "GroupBuilder.h"
#include "LabelStructs.h"
#include "MergeBooks.h"
#include "PanelLayout.h"
#include "SoundStructs.h"
#include "Units.h"
#include "qzLog.h"

// Two rows beside the text: "use my recording" and "record", each a button and a caption.

using namespace CCreativeStructHelper;

namespace {

constexpr const char *recordingPanelIsShown = "2740", *recordingPanelIsGone = "recordingPanelIsGone";
constexpr const char *layerIsOpen = "recordLayerOpen", *soundMode = "sound_mode",
                     *isRecording = "start_record";

// For as long as the lines light up.
float narrationTime(const QzLayer& text) {
    // Adds up the delays in the actions of each label, except the one named "autoPageTurn", which
    // isn't a line of text. Lines with delays of 2, 3 and 1.5 give 6.5; a layer without labels
    // gives 0.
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
    // The cast isn't checked, so the type asked for here has to be the one that makes a label.
    auto& label = static_cast<QzObjectStructLabel&>(
        *createAndAddNewObject(layer, valueOf(CObjectsTypeEnumData, "lable")));
    label.image.setStringList(text);
    label.fontSize.setFloat(panel.layer.fontSize.getFloat());
    label.fontType.setEnum(panel.layer.fontType.getEnum());
    label.redPercentage = panel.layer.redPercentage;
    label.greenPercentage = panel.layer.greenPercentage;
    label.bluePercentage = panel.layer.bluePercentage;
    // Has to be set before the caption is measured, since the rows are laid out from the measured
    // size.
    if (CDevices::isLowResDevice()) label.scale.setFloat(panel.book.smallScreenFontScale.getFloat());
    return label;
}

// A button and its caption.
struct Row {
    QzObject &button, &caption;
    // Sizes as measured with the scale of that moment. Whoever changes a scale afterwards has to
    // change these too, as shrinkCaption() does.
    stage::Size picture, text;

    float height() const { return std::max(picture.height, text.height); }
    void shrinkCaption(float room) {
        // With room for 300, a picture of 100 and a text of 250, fit is 200 / 250 = 0.8 and the
        // text becomes 200 wide. A caption that fits already is left alone, and so is one whose
        // picture takes all the room. Written as a negation, the test also turns away the NaN of 0
        // / 0.
        const float fit = (room - picture.width) / text.width;
        if (!(fit > 0 && fit < 1)) return;
        caption.scale.setFloat(caption.scale.getFloat() * fit);
        text = {text.width * fit, text.height * fit};
    }
};

void fadeInWithPanel(QzObject& object, int opacity = 255) {
    notificationGroup(object, recordingPanelIsShown).then(fadeTo(opacity, 0.5f));
}

void addUseMyRecordingImageActions(QzObject& button) {
    notificationGroup(button, recordingPanelIsShown).whenIs(soundMode, 0).then(fadeTo(255, 0.5f));
    // The first image belongs to sound_mode 0. A panel that opens in mode 1 therefore steps to the
    // second image before it fades in, and each touch changes image and variable together to keep
    // them paired.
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
    // Time running out and a touch end the recording the same way. Once a touch has stopped it the
    // variable is 0, so a late notice doesn't turn the image again.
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
    // Positions are those of the middle, hence the half sizes. In a frame from 100 to 500 a button
    // 40 wide goes to 120 on the left or 480 on the right, and it stands on the lower edge.
    const float x = inLeftCorner ? frame.minX() + width / 2 : frame.maxX() - width / 2;
    button.basePosition.setPos(locationToPercentage({x, frame.minY() + height / 2}));

    // The notice is a step of its own after the loading, because its listeners are objects of the
    // layer being loaded.
    group(button, "onTouchesBegan")
        .whenIs(layerIsOpen, 0)
        .then(setVariable(layerIsOpen, "1"),
              action<QzActionStructDataList>("loadLayerBeforeLayer",
                                             [](auto& a) {
                                                 a.dataList.setStringList(ReadAlongNames::recordingLayer);
                                                 a.dataList.setStringList("readAlongLayer");
                                             }))
        .then(notify(recordingPanelIsShown));
    // The condition makes a request to close harmless while the panel isn't open.
    notificationGroup(button, ReadAlongNames::closeRecordingPanel)
        .orOn("onTouchesBegan")
        .whenIs(layerIsOpen, 1)
        .then(unloadLayer(ReadAlongNames::recordingLayer))
        .then(setVariable(layerIsOpen, "0"), notify(recordingPanelIsGone));
    notificationGroup(button, recordingPanelIsGone)  // and with it what would end a recording
        .whenIs(isRecording, 1)
        .then(action("stoprecord"));

    if (!glow) return;
    // Copied only now that the button has its place.
    glow->basePosition = button.basePosition;
    glow->scale.setFloat(0.8f);
    group(*glow, "automatic").every(6).then(scaleTo(1, 2)).then(scaleTo(0.5f, 2));
}

// Creates the objects first, then measures them, and only then sizes the box and places the rows.
// No layer is added when the text is filtered out by its language or a button lacks its images.
void addRecordLayer(const PanelLayout& panel, int frameOpacity) {
    const QzScenes& book = panel.book;
    // A page opens its first one: that of the text that is shown.
    if (CCreativeStructLanguageHelper::doFilterLayerOut(book, panel.layer)) return;
    // Exactly two images, off and on: a touch steps to the next, and two touches bring the
    // variable back to where it was.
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
    // An object added to this layer without a group that fades it in would stay unseen.
    for (const auto& object : layer.m_childObjects) object->opacity.setInt(0);
    const bool isSmall = CDevices::isLowResDevice();
    // Before the rows are measured, so that they reserve room for the enlarged buttons.
    if (isSmall)
        for (QzObject* button : {&use, &record}) button->scale.setFloat(1.5f);

    Row rows[]{{use, useCaption, panel.measure(use).size(), panel.measure(useCaption).size()},
               {record, recordCaption, panel.measure(record).size(), panel.measure(recordCaption).size()}};
    const float gapX = panel.window.width / 100, gapY = panel.window.height / 100;
    // Three gaps in height: above, between and below the rows. With rows of 60 and 50 and a gap of
    // 8 the box is 134 high.
    stage::Size size{0, 3 * gapY};
    for (Row& row : rows) {
        // Shrinks first, since the width of the box is taken from the caption's final size. The
        // three gaps are left, middle and right.
        row.shrinkCaption(panel.window.width - 3 * gapX);
        size.width = std::max(size.width, row.picture.width + row.text.width + 3 * gapX);
        size.height += row.height();
    }
    const stage::Rect place = besideText(panel, size), plain = panel.measure(box);
    // The box was measured before it is stretched, so wanted size over plain size is the factor:
    // 400 over a picture of 200 gives 2.
    box.scaleX.setFloat(size.width / plain.width);
    box.scaleY.setFloat(size.height / plain.height);
    const auto put = [](QzObject& object, float x, float y) {
        object.basePosition.setPos(locationToPercentage({x, y}));
    };
    put(box, place.midX(), place.midY());

    const bool fontSitsHigh = panel.layer.fontType.getEnum() == valueOf(CFontTypeEnumData, "HiraKakuProN-W3");
    // Only the caption is moved down by this, not its button.
    const float lower = !fontSitsHigh ? 0 : isSmall ? 4 : 8;
    // Works downwards, as y grows upwards. In a place from 366 to 500, with rows of 60 and 50 and
    // a gap of 8, the middles are 462 and 399, and 8 remain below the second row.
    for (float top = place.maxY() - gapY; const Row& row : rows) {
        const float left = place.minX() + gapX, middle = top - row.height() / 2;
        put(row.button, left + row.picture.width / 2, middle);
        put(row.caption, left + row.picture.width + gapX + row.text.width / 2, middle - lower);
        top -= row.height() + gapY;
    }

    fadeInWithPanel(box, frameOpacity);
    fadeInWithPanel(useCaption);
    fadeInWithPanel(recordCaption);
    addUseMyRecordingImageActions(use);
    // A recording may last twice as long as the narration: 15 seconds of delays allow 30.
    addRecordImageActions(record, 2 * narrationTime(panel.layer));
}
