/*
 * Sends mails and opens the camera or the gallery for the actions of a book. The mail handler
 * fills a composer from the record, the book and the page, and returns a Call that sends it later.
 * The two picture handlers return no action: they go straight to the picker and hand it the
 * ImagePickerSceneSwitcher from the state of the book.
 */
#include "Actions.h"
#include "CActionsFactory.h"
#include "CaptureStructs.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "ImagePickerSceneSwitcher.h"
#include "MailBody.h"
#include "MailComposerViewController.h"
#include "View.h"
#include "qzLog.h"

// Mails, and pictures from the camera or the gallery.

namespace {

// It is written when the group starts. Without a file it shows the page.
stage::Action* CQZSendMail(const QzActionSendMail& data, const ActionInfo& info) {
    if (!info.pQzScenes || !info.pQzScene) return nullptr;
    const QzScenes& book = *info.pQzScenes.get();
    MailComposerViewController mail;
    // An empty subject in the record falls back to the subject of the book.
    mail.subject = (data.subject.getString().empty() ? book.mailSubject : data.subject).getString();
    mail.recipients = data.recepient.getString();
    mail.body = CCreativeStructHelper::buildMailBody(book, *info.pQzScene.get());
    mail.attachment = data.fileName.getString();
    mail.takeCapture = data.takeCapture.getBool();
    mail.captureRect = {data.originX.getFloat(), data.originY.getFloat(), data.width.getFloat(),
                        data.height.getFloat()};
    qzPrint("CQZSendMail::applyData <---");
    // The composer is captured as a copy, so the Call doesn't read the record again. The setting
    // is asked only when the Call runs.
    return stage::Call::create([mail]() mutable {
        qzPrint("CQZSendMail::execute()-->");
        if (WUX::ConfigurationService::instance().getSendMailEnabled() == "yes") mail.SendMail();
    });
}

void CQZOpenCamera(const QzActionStructBase&, const ActionInfo&) {
    ImagePickerController::openCamera(&WUX::bookState<ImagePickerSceneSwitcher>());
}

void CQZOpenGallery(const QzActionStructBase&, const ActionInfo&) {
    ImagePickerController::openGallery(&WUX::bookState<ImagePickerSceneSwitcher>(),
                                       stage::Director::get().view().frameSize());
}

}  // namespace

void registerDeviceActions(CActionsFactory& actions) {
    actions.add("sendMail", CQZSendMail);
    actions.add("openCamera", CQZOpenCamera);
    actions.add("openGallery", CQZOpenGallery);
}
