/*
 * Opacity and tint actions for objects and layers. The fades share one template, which decides
 * whether the node itself fades or the children of a layer do. Colours and opacities are worked
 * out while the action is made, so later changes to the data or the variables don't reach an
 * action that already exists.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "CVarsContainer.h"
#include "ColorStructs.h"
#include "FindObjects.h"
#include "Units.h"

// Fading and colouring.

using stage::Node;

namespace {

// A layer's own opacity doesn't reach what is on it: each of its children fades.
template <class Fade, class... Opacity>
stage::Action* fade(const QzActionStructEaseDuration& data, const ActionInfo& info, Opacity... opacity) {
    const float seconds = data.actionDuration.getFloat();
    if (!info.onLayer()) return Fade::create(seconds, opacity...);
    // The children's fades run on their own, and the Call is over at once. The Delay makes this
    // action last as long as they do: with 2 seconds, what follows in a sequence waits those 2
    // seconds.
    return stage::Together::create(stage::Delay::create(seconds), stage::Call::create([=](Node* layer) {
                                       for (const auto& child : layer->children())
                                           child->run(Fade::create(seconds, opacity...));
                                   }));
}

stage::Action* CQZFadeInAction(const QzActionStructEaseDuration& data, const ActionInfo& info) {
    return fade<stage::FadeIn>(data, info);
}

stage::Action* CQZFadeOutAction(const QzActionStructEaseDuration& data, const ActionInfo& info) {
    return fade<stage::FadeOut>(data, info);
}

stage::Action* CQZFadeToAction(const QzActionStructFadeTo& data, const ActionInfo& info) {
    // Opacity goes from 0 to 255. The cast keeps the low eight bits, so 256 would become 0.
    return fade<stage::FadeTo>(data, info, static_cast<uint8_t>(data.opacity.getInt()));
}

stage::Action* CQZOpacityAction(const QzActionStructOpacity& data, const ActionInfo&) {
    // Takes no time: the number is read now, and the node changes in one step when the action
    // plays.
    return stage::Call::create(
        [opacity = static_cast<uint8_t>(data.opacity.getInt())](Node* node) { node->setOpacity(opacity); });
}

stage::Color3 color(const QzActionStructRgb& data) {
    return Qz2Engine::color3B(CCreativeStructHelper::getColor(data));
}

stage::Action* CQZTintBy(const QzActionStructDurationRgb& data, const ActionInfo&) {
    const stage::Color3 by = color(data);
    return stage::TintBy::create(data.actionDuration.getFloat(), by.r, by.g, by.b);
}

stage::Action* CQZTintToAction(const QzActionStructDurationRgb& data, const ActionInfo&) {
    return stage::TintTo::create(data.actionDuration.getFloat(), color(data));
}

stage::Action* CQZColorActionVars(const QzActionStructDurationRgbVars& data, const ActionInfo&) {
    // Reads one channel from the variable whose name stands in the data. The three numbers then
    // take the same way through color3B as a colour written in the book.
    const auto value = [](const CBaseString& variable) {
        return WUX::variables().getFloatVar(variable.getString());
    };
    return stage::TintTo::create(data.actionDuration.getFloat(),
                                 Qz2Engine::color3B({value(data.redPercentage), value(data.greenPercentage),
                                                     value(data.bluePercentage)}));
}

}  // namespace

void registerColorActions(CActionsFactory& actions) {
    actions.addEased("fadeIn", CQZFadeInAction);
    actions.addEased("fadeOut", CQZFadeOutAction);
    actions.addEased("fadeTo", CQZFadeToAction);
    actions.add("opacity", CQZOpacityAction);
    actions.add("tintBy", CQZTintBy);
    actions.add("tintTo color", CQZTintToAction);
    actions.add("colorVars", CQZColorActionVars);
}
