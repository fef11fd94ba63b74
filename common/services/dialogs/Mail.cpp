/*
 * Plays a mail request as a one-off action group: a hidden object joins the front layer of the
 * current scene, gets a group with the mail action, and the engine plays that group on it.
 */
#include "Mail.h"

#include "BuildObjects.h"
#include "CQZActionsInterfaces.h"
#include "CaptureStructs.h"
#include "ConfigurationService.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "Journal.h"
#include "NewActions.h"
#include "QzScene.h"

using Interfaces = CQZActionsInterfaces;

void sendMail(const std::string& recipient, const std::string& subject) {
    if (WUX::ConfigurationService::instance().getSendMailEnabled() != "yes")
        return stage::messageBox("Sending emails is not allowed", "Error");
    const IContentController* book = Interfaces::ms_pContentController;
    const QzScene* scene = book ? book->getCurrentScene() : nullptr;
    QzLayer* layer = scene && !scene->m_layers.empty() ? scene->m_layers.front().get() : nullptr;
    // When the book, a layer with an engine node or the engine is absent, the request ends here
    // without a message.
    if (!layer || !layer->getEngineNode() || !Interfaces::ms_pGraphicInteface) return;

    QzObject* object = CCreativeStructHelper::createAndAddNewObject(*layer, 0);
    object->image.setStringList("sendMail");
    object->visible.setBool(false);
    auto mail = action<QzActionSendMail>("sendMail", [&](auto& data) {
        data.takeCapture.setBool(false);
        data.subject.setString(subject);
        data.recepient.setString(recipient);
    });
    // Deleting comes last in the group, so that repeated mails leave no hidden objects behind on
    // the layer.
    QzActionsGroup& sending =
        group(*object, "onTouchesBegan").onLayer().then(std::move(mail)).then(action("deleteObject")).get();
    Interfaces::ms_pGraphicInteface->playActionGroup(layer, object, &sending, 0, false, nullptr);
}
