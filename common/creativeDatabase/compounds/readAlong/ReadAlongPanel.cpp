/*
 * Lays out the panel of a narrated text and gives it its behaviour. buildReadAlongPanel places the
 * lines, fits the frame around them, and adds the buttons and the hidden handlers that react to
 * touches and to the narration. For another window size fitReadAlongPanels moves and scales the
 * finished parts, starting from the layout it noted first. When a page is shown,
 * readAlongAdjustment brings its buttons and layer into line with the script variables, which
 * carry the reading mode and the open state from page to page. Parts are found again by their
 * first image, so these images must stay as they are.
 */
#include "ReadAlongPanel.h"

#include <algorithm>
#include <optional>
#include <set>
#include <sstream>

#include "AuthorMessage.h"
#include "BuildObjects.h"
#include "CMService.h"
#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "ContentLanguages.h"
#include "FeatureState.h"
#include "FindObjects.h"
#include "ForEachAction.h"
#include "ForEachLayer.h"
#include "GroupBuilder.h"
#include "LabelStructs.h"
#include "PanelLayout.h"
#include "ReadAlongSounds.h"
#include "Sprite.h"
#include "TextureCache.h"
#include "Units.h"
#include "qzLog.h"

using namespace CCreativeStructHelper;
using stage::Point;
using stage::Rect;

namespace {

// The names also serve as the marks by which findShowing recognises the hidden labels later.
constexpr const char *playStopHandler = "RaPlayStopHandler", *openCloseHandler = "RaOpenCloseHandler";
// The first holds for the page in view, the second is carried over. The open button changes both;
// when the narration closes the panel only the first changes, so the next page still starts open.
constexpr const char *isOpen = "readAlongIsOpen", *isOpenOnNextPage = "readAlongIsOpenOnNextPage";
constexpr const char *readingMode = "readingMode", *autoReadingMode = "autoReadingMode";
constexpr const char *slideIn = "910", *readingBegan = "915", *buttonTouched = "2012";

// An empty name matches nothing, or a picture that the book leaves out would be found in any
// object without an image.
bool shows(const QzObject& object, const std::string& image) {
    return !image.empty() && object.image.getStringSafely(0) == image;
}

QzObject* findShowing(const QzLayer& layer, const std::string& image) {
    for (const auto& object : layer.m_childObjects)
        if (shows(*object, image)) return object.get();
    return nullptr;
}

// --- The text

constexpr float frameToText = 1.05f;

// Lines that nobody gives a place lie in the lower left corner.
std::string faultOfText(const QzScenes& book, const QzLayer& layer) {
    // A line counts as lost only while it still has its read-along type. setTextLinesPosition
    // turns lines into plain labels, and after that they are no longer reported.
    const auto isLost = [](const auto& object) {
        const int type = object->type.getEnum();
        return object->basePosition.atDefault() && object->basePositionX.atDefault() &&
               object->basePositionY.atDefault() &&
               (type == valueOf(CObjectsTypeEnumData, "compoundReadAlong") ||
                type == valueOf(CObjectsTypeEnumData, "compoundManualReadAlong"));
    };
    const std::string frame = book.readAlongWhiteBox.getString();  // which asks to define it
    const bool hasPanel = isReadAlongLayer(layer);
    // A frame on a panel layer is enough, since the lines will be laid out by it. Otherwise a
    // single line without a place makes a fault.
    if ((hasPanel && findShowing(layer, frame)) || std::ranges::none_of(layer.m_childObjects, isLost))
        return "";
    return "The text of \"" + layer.name.getString() + "\" has no frame and no place of its own: " +
           (!hasPanel                            ? "only a \"readAlongLayer\" gives it one"
            : book.readAlongWhiteBox.atDefault() ? frame
                                                 : "there is no picture " + frame + " on its layer");
}

std::vector<QzObjectStructLabel*> linesOf(const QzLayer& layer) {
    std::vector<QzObjectStructLabel*> lines;
    size_t position = 0;
    for (const int type : {valueOf(CObjectsTypeEnumData, "compoundManualReadAlong"),
                           valueOf(CObjectsTypeEnumData, "compoundReadAlong")})
        for (size_t next = position; QzObject* line = getNextObjectByType(layer, type, next); position = next)
            if (auto* label = dynamic_cast<QzObjectStructLabel*>(line)) lines.push_back(label);
    return lines;
}

stage::HorizontalAlign alignOfLines(const PanelLayout& panel) {
    using Align = stage::HorizontalAlign;
    // Centring is asked first and wins over the other two; right is what remains.
    if (CCreativeStructLanguageHelper::isReadAlongAlignToCenter(panel.book)) return Align::centre;
    const bool left = CCreativeStructLanguageHelper::isReadAlongAlignToLeft(panel.book, panel.layer);
    return left ? Align::left : Align::right;
}

// Where lines end.
bool hasRecordButtonLeft(const PanelLayout& panel) {
    return !CCreativeStructLanguageHelper::isReadAlongAlignToLeft(panel.book, panel.layer);
}

// Of a line that has several, by its words as they are written: a translation counts as one.
std::vector<Rect> rowsOf(const PanelLayout& panel, const QzObjectStructLabel& line, const Rect& box) {
    std::istringstream text(line.image.getStringSafely(0));
    std::vector<float> widths;
    // Each row is measured as a label of its own with the font and scale of the line, because the
    // box of the whole line tells only the widest row.
    for (std::string words; std::getline(text, words);) {
        QzObjectStructLabel row;
        row.type.setEnum("lable");
        row.image.setStringList(words);
        row.fontType = line.fontType;
        row.fontSize = line.fontSize;
        row.scale = line.scale;
        widths.push_back(panel.measure(row).width);
    }
    // If the widest row differs from the box by more than a point, the text on screen is not
    // broken as it is written, and the rows can't be trusted. The whole box then stands for the
    // line.
    if (widths.size() < 2 || std::abs(std::ranges::max(widths) - box.width) > 1) return {box};
    std::vector<Rect> rows;
    const float height = box.height / float(widths.size());
    const auto align = stage::HorizontalAlign(line.alignment.getEnum());
    // Goes down from the top edge. In a centred box of 200 by 60, rows 200 and 120 wide are each
    // 30 high, and the second is set in by 40; aligned right it would be set in by 80.
    for (float top = box.maxY(); const float width : widths) {
        const float free = box.width - width;
        const float inset = align == stage::HorizontalAlign::centre  ? free / 2
                            : align == stage::HorizontalAlign::right ? free
                                                                     : 0;
        rows.push_back({box.x + inset, top -= height, width, height});
    }
    return rows;
}

// The frame grows where a row would end beneath the record button, which may only touch the tails of letters.
void makeRoomForRecordButton(const PanelLayout& panel, Rect& frame, const std::vector<Rect>& rows) {
    QzObject button;
    button.image.setStringList(panel.book.readAlongRecordButton.getString());
    const auto [width, height] = panel.measure(button).size();
    const bool left = hasRecordButtonLeft(panel);
    float missing = 0;
    for (const Rect& row : rows)
        if (frame.minY() + height > row.minY() + row.height / 4)
            missing =
                std::max(missing, width + (left ? frame.minX() - row.minX() : row.maxX() - frame.maxX()));
    // The frame may grow up to the width of the window and no further; one that is wider already
    // stays as it is.
    missing = std::min(missing, std::max(0.f, panel.window.width - frame.width));
    frame.width += missing;
    // Growing to the left moves the left edge, so that the right one keeps its place.
    if (left) frame.x -= missing;
}

// Answers the place of the frame around all lines, which are plain labels from now on.
std::optional<Rect> setTextLinesPosition(const PanelLayout& panel, const Rect& frame, bool hasRecordButton) {
    const auto lines = linesOf(panel.layer);
    const auto [width, height] = panel.window;
    CBaseFloat& fontSize = panel.layer.fontSize;
    if (fontSize.getFloat() > height) fontSize.setFloat(height);  // far above it, less 1 is the same number
    for (QzObjectStructLabel* line : lines) {
        if (CDevices::isLowResDevice()) line->scale.setFloat(panel.book.smallScreenFontScale.getFloat());
        // Lines without a size of their own share the layer's, so it shrinks until this one takes
        // at most 0.8 of the window or the size reaches 2. Any line may still shrink it, which is
        // why no line is placed before this loop has seen them all.
        while (line->fontSize.atDefault() && fontSize.getFloat() > 2 &&
               panel.measure(*line).width > 0.8f * width)
            fontSize.setFloat(fontSize.getFloat() - 1);
    }

    const stage::HorizontalAlign align = alignOfLines(panel);
    std::optional<Rect> text;
    std::vector<Rect> rows;
    for (float top = 0; QzObjectStructLabel * line : lines) {
        const auto [w, h] = panel.measure(*line).size();
        // The first line hangs a sixth of its height below the top of the frame. With a window 800
        // high, a frame top at 600 and a line of 60, it starts at 589.2 and the second at 529.2.
        if (!text) top = frame.maxY() - 0.001f * height - h / 6;
        const float inset = 0.02f * width + w / 2;
        const Point middle{align == stage::HorizontalAlign::centre ? width / 2
                           : align == stage::HorizontalAlign::left ? frame.minX() + inset
                                                                   : frame.maxX() - inset,
                           top - h / 2};
        top -= h;
        line->basePosition.setPos(locationToPercentage(middle));
        line->anchorPositionX.setFloat(0.5f);
        line->anchorPositionY.setFloat(0.5f);
        if (line->alignment.atDefault()) line->alignment.setEnum(int(align));  // of rows within the line
        // The type also marks the line as done: linesOf finds it no more, so a second call would
        // have nothing to place.
        line->type.setEnum("lable");
        const Rect box{middle.x - w / 2, middle.y - h / 2, w, h};
        text = text ? text->united(box) : box;
        if (hasRecordButton) std::ranges::move(rowsOf(panel, *line, box), std::back_inserter(rows));
    }
    if (!text) return text;
    // The frame is 5 percent larger than the text around the same middle: 400 by 200 becomes 420
    // by 210.
    const stage::Size size{text->width * frameToText, text->height * frameToText};
    Rect around{text->midX() - size.width / 2, text->midY() - size.height / 2, size.width, size.height};
    if (hasRecordButton) makeRoomForRecordButton(panel, around, rows);

    // The frame stays inside the window, and the lines in the frame.
    const float half = std::min(around.width, width) / 2;
    // A frame 300 wide with its middle at 100 moves by 50 in a window of 1000. This comes after
    // the room for the record button, which may have pushed the frame over the edge.
    const float inwards = std::clamp(around.midX(), half, width - half) - around.midX();
    around.x += inwards;
    for (QzObjectStructLabel* line : lines) {
        line->basePosition.setPos(line->basePosition.getPos() + locationToPercentage({inwards, 0}));
    }
    return around;
}

// Both measured lengths must be above 0; buildReadAlongPanel turns back before this when they are
// not.
void fitFrame(QzObject& frame, const Rect& measured, const Rect& wanted) {
    const auto fit = [&](CBaseFloat& scale, float length, float present) {
        // An axis without a scale of its own starts from the general one: 0.5, a present length of
        // 200 and a wanted one of 300 give 0.75.
        scale.setFloat((scale.atDefault() ? frame.scale : scale).getFloat() * length / present);
    };
    fit(frame.scaleX, wanted.width, measured.width);
    fit(frame.scaleY, wanted.height, measured.height);
    frame.anchorPositionX.setFloat(0.5f);
    frame.anchorPositionY.setFloat(0.5f);
    frame.basePosition.setPos(locationToPercentage({wanted.midX(), wanted.midY()}));
}

// The page's setting goes before the book's, and -1 means that the page has none. With "auto", a
// frame whose middle is at half the height or above closes up. An unknown value is logged and
// counts as up.
bool closesUp(const PanelLayout& panel, const QzObject& frame) {
    const int ofScene = panel.scene.readAlongClosePosition.getEnum();
    switch (ofScene != -1 ? ofScene : panel.book.readAlongClosePosition.getEnum()) {
        case valueOf(CReadAlongClosePosEnumData, "up"):
            return true;
        case valueOf(CReadAlongClosePosEnumData, "down"):
            return false;
        case valueOf(CReadAlongClosePosEnumData, "auto"):
            return frame.basePosition.getPos().y >= 50;
    }
    qzLog(6, "QZ", "Invalid value for qzReadAlongClosePosition");
    return true;
}

// --- Buttons, on the edge of the frame that stays in view when the panel is closed

void addPlayStopGroups(QzObject& button, const QzScenes& book) {
    // The touch only announces itself; the handler decides between reading and stopping. The
    // picture follows the notifications, so it also changes when the reading ends without a touch.
    group(button, "onTouchesBegan")
        .whenIs("isReadAlongEnabled", 1)
        .then(notify(Notification::readOrStop), notify(buttonTouched));
    notificationGroup(button, Notification::readingEnded)
        .whenIs(autoReadingMode, 0)
        .then(changeTexture(book.readAlongPlayButton.getString()));
    notificationGroup(button, Notification::panelIsBack)
        .whenIs(autoReadingMode, 1)
        .then(changeTexture(book.readAlongGrayedOutButton.getString()));
    notificationGroup(button, readingBegan).then(changeTexture(book.readAlongStopButton.getString()));
}

void addOpenCloseGroups(QzObject& button) {
    // Two groups on the same touch, told apart by isOpen. Each turns the button by half a circle
    // and writes both variables, so the next page opens the way this one was left.
    for (const auto& [was, slide, becomes] :
         {std::tuple{1, Notification::panelSlidesOut, "0"}, {0, slideIn, "1"}})
        group(button, "onTouchesBegan")
            .whenIs(isOpen, was)
            .then(notify(slide), rotate(180, 0.1f), setVariable(isOpen, becomes),
                  setVariable(isOpenOnNextPage, becomes));
    // Turns the button without sending the slide, which the end of the narration sends beside this
    // notification. isOpenOnNextPage stays untouched.
    notificationGroup(button, Notification::panelButtonCloses)
        .whenIs(isOpen, 1)
        .then(rotate(180, 0.1f), setVariable(isOpen, "0"));
    group(button, "automatic").whenIs(isOpenOnNextPage, 1).then(setVariable(isOpen, "1"));
}

struct PanelButtons {
    QzObject *background, *openClose, *playStop;  // added in this order

    static std::optional<PanelButtons> of(const PanelLayout& panel) {
        const QzScenes& book = panel.book;
        const auto& all = panel.layer.m_childObjects;
        // Looks for the three pictures as neighbours, in the order in which addPanelButtons adds
        // them. Another object added between them would make this answer nothing.
        for (size_t i = 2; i < all.size(); ++i)
            if (shows(*all[i - 2], book.readAlongButtonsBackground.getString()) &&
                shows(*all[i - 1], book.readAlongOpenCloseButton.getString()) &&
                shows(*all[i], book.readAlongStopButton.getString()))
                return PanelButtons{all[i - 2].get(), all[i - 1].get(), all[i].get()};
        return {};
    }
};

// Inside the window, also when the text is folded: answers where it is then.
Percentages putPanelButtons(const PanelLayout& panel, const PanelButtons& buttons, const Rect& frame,
                            bool up) {
    const CBaseFloat& ofScene = panel.scene.readAlongButtonsXOffset;
    const float offset = (ofScene.atDefault() ? panel.book.readAlongButtonsXOffset : ofScene).getFloat();
    const auto [width, height] = panel.measure(*buttons.playStop).size();
    const float openClose = panel.measure(*buttons.openClose).width;
    const stage::Size background = panel.measure(*buttons.background).size();
    const float toLeft = std::max(width, background.width / 2),
                toRight = std::max(openClose, background.width / 2);
    // The line between the two buttons, not the edge of one. With the frame at 100, a play button
    // 60 wide and an offset of 50 points it is at 210: the play button has its middle at 180, an
    // open button 40 wide at 230.
    const float wanted = std::max(frame.minX(), 0.f) + width + xPercentageToPoint(offset);
    // Keeps both buttons and their background inside the window. In one too narrow for that, the
    // left side wins.
    const float between = std::max(toLeft, std::min(wanted, panel.window.width - toRight));

    const auto put = [&](QzObject& object, float x, float tall) {
        // The buttons hang on the edge that stays in view: the lower one when the panel closes up,
        // the upper one otherwise. The 0.35 percent added below pulls them a little over the
        // frame, so that no gap shows.
        const auto [across, upward] =
            locationToPercentage({x, up ? frame.minY() - tall / 2 : frame.maxY() + tall / 2});
        object.basePosition.setPos({across, upward + (up ? 0.35f : -0.35f)});
    };
    put(*buttons.playStop, between - width / 2, height);
    put(*buttons.openClose, between + openClose / 2, height);
    put(*buttons.background, between, background.height);
    // The way of the layer that takes the whole frame out of the window and leaves the buttons at
    // its edge. In a window 768 high a frame that begins at 500 goes up by 268. Closing up also
    // moves the panel left until the frame or the buttons touch the left edge; closing down leaves
    // x alone.
    return locationToPercentage(
        up ? Point{-std::min(frame.minX(), between - toLeft), panel.window.height - frame.minY()}
           : Point{0, -frame.maxY()});
}

PanelButtons addPanelButtons(const PanelLayout& panel, int frameOpacity, bool up) {
    const QzScenes& book = panel.book;
    QzObject& background = addPicture(panel.layer, book.readAlongButtonsBackground.getString(), {});
    QzObject& openClose = addPicture(panel.layer, book.readAlongOpenCloseButton.getString(), {});
    QzObject& playStop = addPicture(panel.layer, book.readAlongStopButton.getString(), {});
    background.opacity.setInt(frameOpacity);
    // flipY also keeps the direction in which the panel closes: fitReadAlongPanels reads it from
    // the open button.
    background.flipY.setBool(!up);
    openClose.flipY.setBool(!up);
    addPlayStopGroups(playStop, book);
    addOpenCloseGroups(openClose);
    return {&background, &openClose, &playStop};
}

// --- What the buttons and the narration set off

void addPlayStopHandler(QzLayer& layer) {
    // Both conditions ask for autoReadingMode 0, so a touch changes nothing while the pages read
    // themselves.
    constexpr const char* reads = "return ((readingMode == 0) and (autoReadingMode == 0))";
    constexpr const char* rests =
        "return (((readingMode == 1) or (finishReadAlong == 1)) and (autoReadingMode == 0))";
    QzObject& handler = addHiddenLabel(layer, playStopHandler);
    notificationGroup(handler, Notification::readOrStop)
        .when(reads)
        .then(notify(Notification::readingEnded), setVariable(readingMode, "1"),
              setVariable("finishReadAlong", "0"), notify(Notification::wordIsOver),
              notify(Notification::stopReading));
    notificationGroup(handler, Notification::readOrStop)
        .when(rests)
        .then(notify(readingBegan), setVariable(readingMode, "0"), setVariable("finishReadAlong", "0"))
        .then(notify(Notification::readAgain));
}

void addOpenCloseHandler(QzLayer& layer, Percentages closed) {
    QzObject& handler = addHiddenLabel(layer, openCloseHandler);
    handler.basePosition.setPos({50, 50});
    notificationGroup(handler, slideIn).onLayer().then(moveTo({0, 0}, 0.3f));
    // The panel beside the text is told to close first, as it would otherwise stay behind alone.
    // The target of this motion is also the one record of the closed place, which other functions
    // read back from here.
    notificationGroup(handler, Notification::panelSlidesOut)
        .onLayer()
        .then(notify(ReadAlongNames::closeRecordingPanel))
        .then(moveTo(closed, 0.3f));
    // The same motion without closing the recording panel, for when the text goes away to make
    // room.
    notificationGroup(handler, Notification::panelMakesRoom).onLayer().then(moveTo(closed, 0.3f));
}

// --- In windows of other sizes

struct LaidOut {
    // A weak reference, so that this record does not keep a layer alive after its page is gone.
    stage::Weak<QzLayer> layer;
    stage::Size window;
    Point middle;  // of the frame
    stage::Size size;
    float growth = 1;  // in the present window
};

// As they were laid out: each window is fitted from this, whatever came between.
struct PanelsLaidOut : WUX::FeatureState {
    std::vector<LaidOut> all;

    // Answers the first record of a layer and ignores the new values if there is one. The
    // reference holds until the next call, which may erase entries or let the vector grow.
    LaidOut& of(const LaidOut& now) {
        std::erase_if(all, [](const LaidOut& each) { return !each.layer; });
        const auto known = std::ranges::find_if(
            all, [&](const LaidOut& each) { return each.layer.get() == now.layer.get(); });
        return known != all.end() ? *known : all.emplace_back(now);
    }
};

// --- On a new page

void fixReadAlongPosition(const QzObject& handler, stage::Node& layer) {
    for (const auto& slide : handler.m_actionGroups)
        if (slide->notificationIdentifyer.getString() == Notification::panelSlidesOut)
            for (const auto& sequence : slide->sequences)
                for (const auto& step : sequence->actions)
                    if (const auto* motion =
                            dynamic_cast<const QzActionStructDurationFinalPosition*>(step.get()))
                        layer.setPosition(Qz2Engine::point(motion->finalPosition));
}

// Leaves the button as it is when the file is not found or the node is no sprite.
void showPicture(stage::Node& button, const CBaseString& image) {
    const std::string path = WUX::CMService::lookForFile(image.getString());
    auto* sprite = dynamic_cast<stage::Sprite*>(&button);
    if (sprite && !path.empty()) sprite->setTexture(stage::Director::get().textures().add(path));
}

}  // namespace

Rect besideText(const PanelLayout& panel, stage::Size size) {
    const auto around = [&](std::initializer_list<const CBaseString*> images) {
        Rect all;
        for (const CBaseString* image : images)
            if (QzObject* part = findShowing(panel.layer, image->getString()))
                if (const Rect box = panel.measure(*part); box.width > 0)
                    all = all.width > 0 ? all.united(box) : box;
        return all;
    };
    const QzScenes& book = panel.book;
    const Rect text = around({&book.readAlongWhiteBox, &book.readAlongRecordButton}),
               buttons = around({&book.readAlongStopButton, &book.readAlongOpenCloseButton,
                                 &book.readAlongButtonsBackground});
    const float right = panel.window.width - size.width, top = panel.window.height - size.height;
    // Right-aligned with the text but inside the window: a box 300 wide beside a text that ends at
    // 900 stands at 600.
    const float x = std::max(0.f, std::min(text.maxX() - size.width, right));
    for (const bool below : {true, false}) {
        Rect place{x, below ? text.minY() - size.height : text.maxY(), size.width, size.height};
        if (place.intersects(buttons)) {
            // Beside the buttons if the box still fits to their right, otherwise beyond them in
            // the direction being tried.
            if (buttons.maxX() <= right)
                place.x = buttons.maxX();
            else
                place.y = below ? buttons.minY() - size.height : buttons.maxY();
        }
        // With a height of 100 and a text that begins at 150, the box stands at 50. If the text
        // begins at 80 it would stand at -20, so the place above is tried next.
        if (place.y >= 0 && place.y <= top) return place;
    }
    // Neither side has room, so the box goes to the end of the window that is farther from the
    // buttons: the bottom if they are above the middle of the text, else the top.
    return {x, buttons.midY() > text.midY() ? 0 : top, size.width, size.height};
}

// Answers false only when the frame has no measurable size, in which case nothing has been
// changed. A layer without a frame needs no panel and counts as done.
bool buildReadAlongPanel(const CompoundPlace& place, IGraphicsInfoInterface& graphics) {
    const PanelLayout panel{place, graphics};
    QzScenes& book = place.book;
    QzObject* frame = findShowing(place.layer, book.readAlongWhiteBox.getString());
    if (!frame) return true;
    Rect box = panel.measure(*frame);
    if (box.width == 0 || box.height == 0) return false;
    // Must come before the next line, which reads this setting.
    if (WUX::ConfigurationService::instance().getValue("store") == "amazon") book.disableRecord.setBool(true);
    const bool records = !book.disableRecord.getBool(), hasButtons = book.autoHideReadAlong.getBool();
    const int opacity = frame->opacity.getInt();

    // The play handler marks a finished panel. The recording layer belongs to the page and not to
    // the shared text, so it may still be missing here.
    if (findShowing(place.layer, playStopHandler)) {  // a shared layer, built for another page
        if (records && !getLayer(&place.scene, ReadAlongNames::recordingLayer))
            addRecordLayer(panel, opacity);
        return true;
    }
    if (const auto around = setTextLinesPosition(panel, box, hasButtons && records)) {
        fitFrame(*frame, box, *around);
        // Measured again because the fit has changed scale and place, and the buttons are set by
        // the real edges.
        box = panel.measure(*frame);
    }
    // Asked after the frame has its final place, since "auto" depends on it.
    const bool up = closesUp(panel, *frame);
    WUX::variables().setVar("isReadAlongEnabled", 1);
    group(*frame, "onTouchesBegan").whenIs("isReadAlongEnabled", 1).then(notify(Notification::readOrStop));

    Percentages closed;
    if (hasButtons) closed = putPanelButtons(panel, addPanelButtons(panel, opacity, up), box, up);
    if (hasButtons && records) addRecordButton(panel, box, hasRecordButtonLeft(panel));
    if (records) addRecordLayer(panel, opacity);
    // Added without buttons too: a touch on the frame sends the same notification, and the mark of
    // a finished panel is needed in any case.
    addPlayStopHandler(place.layer);
    if (hasButtons) addOpenCloseHandler(place.layer, closed);
    return true;
}

void fitReadAlongPanels(QzScenes& book, IGraphicsInfoInterface& graphics, stage::Size before) {
    std::set<const QzLayer*> fitted;  // pages may share them
    const std::string frameImage = book.readAlongWhiteBox.getString();
    // Positions are kept in percent, so the old window is needed to get back to points: 50 percent
    // of a width of 1000 is 500.
    const auto pointBefore = [&](const QzObject& object) {
        const auto [x, y] = object.basePosition.getPos();
        return Point{x * before.width / 100, y * before.height / 100};
    };
    const auto laidOut = [&](const PanelLayout& panel, QzLayer& layer, QzObject& frame) -> LaidOut& {
        return WUX::bookState<PanelsLaidOut>().of(
            {&layer, before, pointBefore(frame), panel.measure(frame).size()});
    };
    // The parts of a panel keep together about its middle.
    const auto apply = [&](LaidOut& first, const QzObject& frame, Point to, float growth) {
        // The parts already carry the growth of the last fit, so only the ratio is applied: from
        // 0.8 to 0.6 the change is 0.75, and a part 100 points from the middle comes to 75.
        const float change = growth / std::exchange(first.growth, growth);
        // The old middle is read before the loop, because the frame is one of the objects that the
        // loop moves.
        for (const Point from = pointBefore(frame); const auto& object : first.layer->m_childObjects) {
            object->basePosition.setPos(locationToPercentage(to + (pointBefore(*object) - from) * change));
            if (change == 1) continue;
            for (CBaseFloat* scale : {&object->scale, &object->scaleX, &object->scaleY})
                if (scale == &object->scale || !scale->atDefault())
                    scale->setFloat(scale->getFloat() * change);
        }
    };
    const auto fit = [&](QzScene& scene, QzLayer& layer) {
        QzObject* frame = findShowing(layer, frameImage);
        if (!frame || !findShowing(layer, playStopHandler)) return;
        const PanelLayout panel{{book, scene, layer}, graphics};
        const auto [width, height] = panel.window;
        // A layer that several pages share is moved once, since a second pass would take its new
        // percentages for places in the old window.
        if (fitted.insert(&layer).second) {
            LaidOut& first = laidOut(panel, layer, *frame);
            // A panel shrinks for a narrow window but does not grow beyond its first size: 800 in
            // a window of 600 gives 0.75.
            const float growth = std::min(1.f, width / first.size.width);
            const stage::Size size{first.size.width * growth, first.size.height * growth};
            const auto inside = [](float place, float length, float was, float window) {
                if (window == was) return place;  // it may reach over the edge, as it was laid out
                // Keeps the relative place, then pulls the panel inside: a middle at 100 of 1000
                // becomes 50 in a window of 500, and 80 for a length of 160. The inner max keeps
                // the bounds in order when the panel is longer than the window.
                return std::clamp(place * window / was, length / 2,
                                  std::max(length / 2, window - length / 2));
            };
            const Point middle{inside(first.middle.x, size.width, first.window.width, width),
                               inside(first.middle.y, size.height, first.window.height, height)};
            apply(first, *frame, middle, growth);
            const QzObject* slides = findShowing(layer, openCloseHandler);
            if (const auto buttons = slides ? PanelButtons::of(panel) : std::nullopt) {
                const auto [x, y] = middle - Point{size.width, size.height} / 2;
                const Percentages closed = putPanelButtons(panel, *buttons, {x, y, size.width, size.height},
                                                           !buttons->openClose->flipY.getBool());
                forEachAction<QzActionStructDurationFinalPosition>(*slides, [&](auto& way) {
                    // Tells the two kinds of motion apart: sliding in ends at 0, so any other
                    // height is a closed place and gets the new one.
                    if (way.finalPosition.getPos().y != 0) way.finalPosition.setPos(closed);
                });
            }
        }
        // A text that is filtered out must not decide where the recording panel stands. It returns
        // before the recording layer is marked as fitted, so the text that is shown can still
        // place it.
        if (CCreativeStructLanguageHelper::doFilterLayerOut(book, layer)) return;
        QzLayer* recording = getLayer(&scene, ReadAlongNames::recordingLayer);
        QzObject* box = recording ? findShowing(*recording, frameImage) : nullptr;
        if (!box || !fitted.insert(recording).second) return;
        // Copied as a number, because the next call of laidOut may move the records in memory.
        const float ofText = laidOut(panel, layer, *frame).growth;
        LaidOut& first = laidOut(panel, *recording, *box);
        const float growth = std::min(ofText, width / first.size.width);
        // Measures the text and its buttons where they are now, so it must follow their fit above.
        const Rect place = besideText(panel, {first.size.width * growth, first.size.height * growth});
        apply(first, *box, {place.midX(), place.midY()}, growth);
    };
    for (const auto& scene : book.m_scenes)
        forEachLayer(scene->m_layers, [&](QzLayer& layer) {
            if (isReadAlongLayer(layer)) fit(*scene, layer);
        });
}

std::vector<std::string> faultsOfReadAlong(const QzScenes& book) {
    std::vector<std::string> faults;
    bool hasPanel = false;
    for (const auto& scene : book.m_scenes)
        forEachLayer(scene->m_layers, [&](const QzLayer& layer) {
            hasPanel |=
                isReadAlongLayer(layer) && findShowing(layer, book.readAlongWhiteBox.getString()) != nullptr;
            if (const std::string fault = faultOfText(book, layer); !fault.empty())
                faults.push_back(scene->name.getString() + ": " + fault);
        });
    // The three button pictures matter only where a panel exists and the book wants buttons on it.
    if (hasPanel && book.autoHideReadAlong.getBool())
        for (const CBaseString* button :
             {&book.readAlongStopButton, &book.readAlongOpenCloseButton, &book.readAlongButtonsBackground})
            if (button->atDefault()) faults.push_back(button->getString());  // which asks to define it
    return faults;
}

// Sets the variables to the state in which a book begins: the text is read aloud, the pages don't
// turn by themselves, and the panel is open or closed as the book asks.
void resetReadingMode(const QzScenes& book) {
    for (const char* name : {readingMode, autoReadingMode, "backFromBackground"})
        WUX::variables().setVar(name, 0);
    for (const char* name : {isOpen, isOpenOnNextPage})
        WUX::variables().setVar(name, book.readAlongStartsOpen.getBool() ? 1 : 0);
}

void readAlongAdjustment(const QzScenes& book, QzLayer& layer) {
    if (const std::string fault = faultOfText(book, layer); !fault.empty())
        authorMessage(fault, "Read along");
    const bool playsByItself = WUX::variables().getFloatVar(autoReadingMode) == 1;
    // Automatic reading goes first: while it is on, readingMode does not count and the grey
    // picture is shown instead of the play button.
    const bool childReads = !playsByItself && WUX::variables().getFloatVar(readingMode) != 0;
    const bool closed = WUX::variables().getFloatVar(isOpenOnNextPage) == 0;
    if (closed && !childReads)
        for (const char* name : {isOpen, isOpenOnNextPage}) WUX::variables().setVar(name, 0);

    for (const auto& object : layer.m_childObjects) {
        stage::Node* node = object->getEngineNode();
        // An object without a node is not on screen, so there is nothing to adjust.
        if (!node) continue;
        if (closed && shows(*object, openCloseHandler)) fixReadAlongPosition(*object, *layer.getEngineNode());
        // The turned button is the look of a closed panel, which a touch would otherwise have
        // reached by turning it.
        if (closed && shows(*object, book.readAlongOpenCloseButton.getString())) node->setRotation(180);
        if (shows(*object, book.readAlongStopButton.getString())) {
            if (childReads) showPicture(*node, book.readAlongPlayButton);
            if (playsByItself) showPicture(*node, book.readAlongGrayedOutButton);
        } else if (shows(*object, book.readAlongRecordButton.getString()) ||
                   shows(*object, book.readAlongRecordGlowImage.getString())) {
            if (playsByItself) node->setVisible(false);
            // Written in both cases, because the value stays on the object and would keep the
            // button disabled after automatic reading has ended.
            object->enabled.setBool(!playsByItself);
        }
    }
}
