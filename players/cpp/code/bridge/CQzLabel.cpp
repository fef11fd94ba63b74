/*
 * Makes the engine nodes that show text. buildLabel picks the kind of node by the type of the
 * record, from bitmap label through editable field to plain or framed label, and gives null for a
 * record that is none of these; buildCountdown serves countdowns. Both take font and colour from
 * the layer where the label sets none of its own.
 */
#include "CQzLabel.h"

#include <algorithm>
#include <cmath>

#include "BitmapLabel.h"
#include "CMService.h"
#include "CVarsContainer.h"
#include "Countdown.h"
#include "Director.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "LanguageDictionaryService.h"
#include "Numbers.h"
#include "QZTextField.h"
#include "TouchAreas.h"
#include "Units.h"

using namespace stage;

namespace {
// A variable that is a number shows without its fraction, and as 0 until it is set.
std::string textOf(const QzObject& object, size_t index) {
    std::string text = object.image.getStringSafely(index);
    const std::string written = object.image.asWritten(index);
    // A lone # is plain text. The test needs the text as written, because the other one has the
    // variable's value in its place.
    if (written.size() > 1 && written[0] == '#') {
        // The cast cuts towards zero, so 7.9 shows as 7 and -7.9 as -7. A value that is no number
        // is shown as it is.
        if (float number; readNumber(text, number)) text = std::to_string(static_cast<int64_t>(number));
        if (!WUX::variables().find(written.substr(1))) text = "0";
    }
    return LanguageDictionaryService::instance().getTranslation(text);
}

// Font and size are settled separately, so a label may set one and take the other from its layer.
std::pair<std::string, float> fontOf(const QzLayer& layer, const QzObjectStructLabel& label) {
    return {(label.fontType.atDefault() ? layer.fontType : label.fontType).getStringValue(),
            (label.fontSize.atDefault() ? layer.fontSize : label.fontSize).getFloat()};
}

Color3 colorOf(const QzLayer& layer, const QzObject& object) {
    const Color3 own = Qz2Engine::color3B(CCreativeStructHelper::getColor(object));
    // Black counts as not set: a black label takes the colour of its layer.
    return own == Color3{0, 0, 0} ? Qz2Engine::color3B(CCreativeStructHelper::getColor(layer)) : own;
}

Size frameOf(const QzObject& object) {
    const std::vector<Point> corners = touchCorners(object);
    const Point bottomLeft = corners[0], bottomRight = corners[1], topRight = corners[2],
                topLeft = corners[3];
    // Opposite sides may differ, so the longer one counts: 80 above and 100 below give a width of
    // 100.
    return {std::max(topRight.x - topLeft.x, bottomRight.x - bottomLeft.x),
            std::max(topRight.y - bottomRight.y, topLeft.y - bottomLeft.y)};
}

// Two lines instead of one that is too wide, broken at the space nearest to the middle.
std::string broken(const std::string& text, const std::string& font, float size, float width) {
    if (width <= 0 || Label::create(text, font, size)->contentSize().width <= width) return text;
    const size_t middle = text.size() / 2, before = text.rfind(' ', middle), after = text.find(' ', middle);
    // In "one two three" the middle is 6 and the spaces are at 3 and 7, so the break comes at 7.
    // If both are equally near, the later one is taken.
    const size_t place =
        before == std::string::npos || (after != std::string::npos && after - middle <= middle - before)
            ? after
            : before;
    std::string lines = text;
    // A break at 0 would only add an empty line above. Without any space the text stays in one
    // line.
    if (place != std::string::npos && place != 0) lines[place] = '\n';
    return lines;
}
}  // namespace

Node* buildLabel(const QzLayer& layer, const QzObject& object, size_t index) {
    std::string text = textOf(object, index);
    if (const auto* lettered = dynamic_cast<const QzObjectStructLabelBMFont*>(&object)) {
        Node* label = BitmapLabel::create(lettered->fontFile.getString(), text, HorizontalAlign::left);
        if (label) label->setColor(colorOf(layer, object));
        return label;
    }
    const auto* data = dynamic_cast<const QzObjectStructLabel*>(&object);
    if (!data) return nullptr;
    const auto [font, size] = fontOf(layer, *data);
    const HorizontalAlign align = HorizontalAlign(data->alignment.getEnum());
    // An editable label is also a QzObjectStructLabel, so it must be recognised before a plain
    // label is built.
    if (const auto* editable = dynamic_cast<const QzObjectStructEditableLabel*>(data)) {
        // CBook::openPage switches the keyboard off, so a page with a field has to switch it on
        // again.
        WUX::CMService::setKeyboardEnabled(true);
        const auto field = make<QZTextField>(*editable);
        if (!field->init("", font, size, frameOf(object), align)) return nullptr;
        const std::string path = editable->path.getString();
        // The text is used only if there is one and the object has no id of its own; otherwise the
        // path is.
        field->showStoredText(text.empty() || !object.id.atDefault() ? path : text);
        field->setPlaceholderColor(field->color());
        // The local pointer ends with this function; without this the field would be gone before
        // the caller gets it.
        releaseLater(field);
        return field.get();
    }
    // Stays empty except for lableWithFrame, the one type whose text may be broken into two lines.
    Size frame;
    if (object.type.getEnum() == valueOf(CObjectsTypeEnumData, "lableWithFrame")) {
        frame = frameOf(object);
        if (data->adjustable.getBool()) text = broken(text, font, size, frame.width);
    }
    const auto label = make<CQzLabel>(object);
    if (!label->init(text, font, size, frame, align, VerticalAlign(data->vAlignment.getEnum())))
        return nullptr;
    label->setColor(colorOf(layer, object));
    releaseLater(label);
    return label.get();
}

Node* buildCountdown(const QzLayer& layer, const QzObjectStructCountdown& countdown) {
    int lines = 0;
    const std::string text = CCreativeStructHelper::createStringForCountDown(countdown, lines);
    const auto [font, size] = fontOf(layer, countdown);
    // As wide as the window and one line higher than counted: size 20 with 2 lines gives a height
    // of 60.
    const Size box{Director::get().winSize().width, size * float(lines + 1)};
    Label* label = Label::create(text, font, size, box, HorizontalAlign(countdown.alignment.getEnum()));
    if (!label) return nullptr;
    label->setPosition(percentageToLocation(countdown.basePosition.getPos()));
    label->setVisible(countdown.visible.getBool());
    label->setColor(colorOf(layer, countdown));
    return label;
}
