/*
 * Builds an engine label whose text is the score named like the object's id. A temporary plain
 * label record carries the font and colours to the shared engine builder; the text is then set,
 * and a component is attached that rewrites it on each matching score change. Other kinds of data
 * get an empty text and no such component.
 */
#include "QzObjectStructDataBoundLabel.h"

#include "CQZActionsInterfaces.h"
#include "GameDataManager.h"
#include "GameScope.h"
#include "IGraphicInteface.h"
#include "Label.h"
#include "qzLog.h"

using namespace stage;

namespace {
// Writes a score into its label, and ends with it.
class ScoreFollower : public Component {
public:
    ScoreFollower(Label& label, const std::string& scoreName) {
        // The label is captured by plain reference, so this component must not outlive it; being
        // attached to that label ties the two lifetimes together.
        m_scope.observe("ScoreChanged", [&label, scoreName](const std::string&, WUX::NotificationData* data) {
            const auto* score = data ? dynamic_cast<const WUX::Score*>(data->object()) : nullptr;
            if (score && score->name() == scoreName) label.setText(std::to_string(score->value()));
        });
    }

private:
    WUX::GameScope m_scope;
};
}  // namespace

std::string QzObjectStructDataBoundLabel::getLabelString() const {
    if (showsScore())
        return std::to_string(WUX::GameDataManager::sharedGameDataManager().scores().get(id.getString()));
    // A milestone with a field of 0 or more gives the empty text without a log entry.
    if (dataType.getEnum() != valueOf(CDataTypeEnumData, "milestone"))
        qzLog(6, "QZ", "QzObjectStructDataBoundLabel::getLabelString::Data Type does not exist %d",
              dataType.getEnum());
    else if (fieldName.getEnum() < 0)
        qzLog(6, "QZ", "QzObjectStructDataBoundLabel::getLabelString::Field name does not exist %d",
              fieldName.getEnum());
    return "";
}

// It looks as a plain label with the same keys would.
Node* QzObjectStructDataBoundLabel::createEngineNode(QzLayer* layer) {
    QzObjectStructLabel plain;
    plain.type.setEnum("lable");
    plain.image.setStringList("0");
    plain.fontType = fontType;
    plain.fontSize = fontSize;
    plain.redPercentage = redPercentage;
    plain.greenPercentage = greenPercentage;
    plain.bluePercentage = bluePercentage;
    IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    auto* label =
        engine ? dynamic_cast<Label*>(engine->buildEngineSpriteFromQZObject(layer, &plain, true)) : nullptr;
    // Null when there is no engine, or when the builder returned something other than a Label.
    if (!label) return nullptr;
    label->setText(getLabelString());
    if (showsScore()) label->addComponent(make<ScoreFollower>(*label, id.getString()).get());
    return label;
}
