/*
 * Writes texts into labels and text fields, moves the keyboard and refreshes countdowns. Label and
 * field texts are set as soon as the action is called, while the keyboard and countdown actions
 * return a Call that acts when it plays. Texts of fields are kept in UserDataService under
 * "TextField" and the id, the chosen field under "ActiveEditBox".
 */
#include "Actions.h"
#include "BitmapLabel.h"
#include "CActionsFactory.h"
#include "Countdown.h"
#include "DataStructs.h"
#include "FindLayers.h"
#include "ForEachLayer.h"
#include "ImageStructs.h"
#include "LabelStructs.h"
#include "LanguageDictionaryService.h"
#include "LogicStructs.h"
#include "PostNotification.h"
#include "TextField.h"
#include "UserDataService.h"

// What labels and text fields show.

using WUX::UserDataService;

namespace {

// A cast of a null node gives null, so callers may pass an object that has no node; nothing
// happens then, nor for a node that is neither kind of label.
void setText(stage::Node* node, const std::string& text) {
    if (auto* label = dynamic_cast<stage::Label*>(node)) label->setText(text);
    if (auto* label = dynamic_cast<stage::BitmapLabel*>(node)) label->setText(text);
}

void CQZSetLabelText(const QzActionStructTextAndInt& data, const ActionInfo& info) {
    const auto show = [&](const std::string& text) {
        setText(info.pQzObject->getEngineNode(), LanguageDictionaryService::instance().getTranslation(text));
    };
    // A text goes before the number. The number shows only if it differs from its default, and it
    // passes through the translation, too.
    if (data.text.getStringListSize())
        show(data.text.getStringSafely(0));
    else if (!data.integer.atDefault())
        show(std::to_string(data.integer.getInt()));
}

// Puts the text of the object into a text field, which keeps it for the next start of the app.
stage::Action* CQZSetTextField(const QzActionStructData& data, const ActionInfo& info) {
    const std::string field = data.data.getString(), text = info.pQzObject->image.getStringSafely(0);
    forEachLayer(info.pQzScene.get(), [&](const QzLayer& layer) {
        for (const auto& object : layer.m_childObjects) {
            // An object that isn't loaded is passed over, and then its text isn't kept either.
            if (object->id.getString() != field || !object->getEngineNode()) continue;
            setText(object->getEngineNode(), text);
            UserDataService::instance().put("TextField" + field, text);
            UserDataService::instance().save();
        }
    });
    return nullptr;
}

void CQZSetTextFieldSelected(const QzActionStructData& data, const ActionInfo&) {
    UserDataService::instance().put("ActiveEditBox", data.data.getString());
}

// The method is a template argument, so opening and closing share this code, and the lambda has
// nothing to capture.
template <bool (stage::TextField::*use)()>
stage::Action* keyboard(const QzActionStructBase&, const ActionInfo&) {
    return stage::Call::create([](stage::Node* node) {
        if (auto* field = dynamic_cast<stage::TextField*>(node)) (field->*use)();
    });
}

// The group repeats until the date has come. Then it tells so, once, and rests.
stage::Action* CQZRefreshCounter(const QzActionStructNotification& data, const ActionInfo& info) {
    const auto* countdown = dynamic_cast<const QzObjectStructCountdown*>(info.pQzObject.get());
    if (!countdown) return nullptr;
    int lines = 0;
    // The text is worked out now and only put up when the Call plays. lines comes back as -1 once
    // the date has come, and the last text is still shown then.
    const std::string text = CCreativeStructHelper::createStringForCountDown(*countdown, lines);
    if (lines == -1) {
        // A fresh group's default replaces the interval, which ends the repeating. That is also
        // why the notification isn't posted again with every refresh.
        if (info.pQzActionsGroup)
            info.pQzActionsGroup->autoActionRunEvery = QzActionsGroup().autoActionRunEvery;
        postNotification(data.notificationIdentifyer.getString(), info.pQzObject.get());
    }
    return stage::Call::create([text](stage::Node* label) { setText(label, text); });
}

}  // namespace

void registerTextActions(CActionsFactory& actions) {
    actions.add("setLabelText", CQZSetLabelText);
    actions.add("setTextField", CQZSetTextField);
    actions.add("setTextFieldSelected", CQZSetTextFieldSelected);
    actions.add("openKeyboard", keyboard<&stage::TextField::attachWithIME>);
    actions.add("closeKeyboard", keyboard<&stage::TextField::detachWithIME>);
    actions.add("refreshCounter", CQZRefreshCounter);
}
