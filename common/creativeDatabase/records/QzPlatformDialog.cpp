/*
 * Runs a dialog that belongs to the whole book, from the end of its loading to the clean-up after
 * it closes. onLoadFinished puts a touch area under the content's objects, loadDialog and
 * unloadDialog hand the layer to the content controller, and unloadCompleted reverses what
 * loadDialog changed for the dialog's type. The rating dialog closes through a notification, which
 * links a touch on the area to unloadDialog.
 */
#include "QzPlatformDialog.h"

#include "ActionTypes.h"
#include "Analytics.h"
#include "Audience.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "IBackButtonManager.h"
#include "IBannerAds.h"
#include "IContentController.h"
#include "NotificationCenter.h"
#include "ScriptServices.h"
#include "StructFactories.h"

namespace {
using Interfaces = CQZActionsInterfaces;

// These are computed at compile time because the switch in unloadCompleted needs constants as its
// case labels.
constexpr int rateUs = valueOf(CPlatformDialogTypeEnumData, "rateUs");
constexpr int exitApp = valueOf(CPlatformDialogTypeEnumData, "exitApp");
constexpr int ageGate = valueOf(CPlatformDialogTypeEnumData, "ageGate");

// Used when content gives the rating dialog no close notification of its own.
constexpr const char* internalCloseNotification = "GeneralPlatformDialogCloseNotification";

struct AreaWithoutPicture : Declared<AreaWithoutPicture, QzObject> {
    Appearance appearance() const override { return {.hasNode = false, .needsImage = false}; }
};

// An invisible object over the whole screen.
std::unique_ptr<QzObject> touchArea() {
    auto area = std::make_unique<AreaWithoutPicture>();
    // Positions are in percent of the screen with y growing upwards: the top corners have y = 100,
    // the bottom ones y = 0, and the centre is 50, 50.
    area->basePosition.setPos({50, 50});
    area->topLeftX.setFloat(0);
    area->topLeftY.setFloat(100);
    area->topRightX.setFloat(100);
    area->topRightY.setFloat(100);
    area->bottomLeftX.setFloat(0);
    area->bottomLeftY.setFloat(0);
    area->bottomRightX.setFloat(100);
    area->bottomRightY.setFloat(0);
    area->setGenerated(true);
    return area;
}
}  // namespace

QzPlatformDialog::~QzPlatformDialog() {
    // The observer's lambda holds a bare this pointer, so it must be gone before the dialog is.
    WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
}

// Must run a single time: another call would insert a second touch area and, for a rating dialog
// without its own notification, add the observer again. The target id is settled first because the
// close action below is given it.
void QzPlatformDialog::onLoadFinished() {
    if (hasDefaultId() || getTargetId().empty()) setTargetId(type.getStringValue());

    // Touches outside the dialog's own objects go no further; they close the one that asks for a rating.
    auto area = touchArea();
    area->setLayer(this);
    auto group = std::make_unique<QzActionsGroup>();
    group->trigger.setFlags(valueOf(CTriggerFlagsData, "onTouchesBegan"));
    group->applyOn.setEnum(valueOf(CApplyOnEnumData, "layer"));  // the area has no node to run it
    if (type.getEnum() == rateUs) {
        std::string close = onCloseNotification.getString();
        if (close.empty()) {
            close = internalCloseNotification;
            WUX::NotificationCenter::sharedNotificationCenter().addObserver(
                close, this, [this](const std::string&, WUX::NotificationData*) { unloadDialog(); });
        }
        auto sequence = std::make_unique<QzSequenceGroup>();
        auto action = CCreativeStructActionsFactory::instance().create(
            valueOf(CActionTypeEnumData, "sendNotification"));
        std::string error;
        // If the action cannot be made or refuses the attribute, the sequence stays empty and a
        // touch sends nothing.
        if (action && action->putAttributeVal("qzNotificationIdentifyer", close, getTargetId(), error))
            sequence->actions.push_back(std::move(action));
        group->sequences.push_back(std::move(sequence));
    }
    area->m_actionGroups.push_back(std::move(group));
    // Goes ahead of the content's objects, as it is meant to catch just the touches that they
    // leave.
    m_childObjects.insert(m_childObjects.begin(), std::move(area));
}

// Changes the variable or the back button only after the controller has accepted the layer, so a
// failed load leaves nothing to undo. What is changed here is put back in unloadCompleted.
bool QzPlatformDialog::loadDialog() {
    IContentController* book = Interfaces::ms_pContentController;
    if (!book || !book->loadLayer(this)) return false;
    if (type.getEnum() == exitApp) WUX::variables().setVar("exitDialogUsed", 1);
    if (type.getEnum() == ageGate && Interfaces::ms_pBackButtonManager)
        Interfaces::ms_pBackButtonManager->disableBackButton();
    return true;
}

void QzPlatformDialog::unloadDialog() {
    if (Interfaces::ms_pContentController) Interfaces::ms_pContentController->unloadLayer(this);
}

// The counterpart of loadDialog: without it the back button would stay disabled after an age gate
// and exitDialogUsed would stay 1. The base class's own step comes last and runs for types that
// have no case here, too.
void QzPlatformDialog::unloadCompleted() {
    switch (type.getEnum()) {
        case rateUs:
            if (Interfaces::ms_pRateUsService) Interfaces::ms_pRateUsService->onClose();
            break;
        case exitApp:
            WUX::Analytics::logEvent(false, "QZ_Close dialog", {{"QZ_Button Name", "QZ_No"}});
            WUX::variables().setVar("exitDialogUsed", 0);
            break;
        case ageGate:
            if (Interfaces::ms_pBackButtonManager) Interfaces::ms_pBackButtonManager->enableBackButton();
            if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->showBannerAdsAndScale();
            break;
    }
    QzDialogLayer::unloadCompleted();
}

// The handle is a new object on each successful call, while the Audience inside it is the shared
// one. Any other component name or dialog type gives null.
WUX::ComponentHandle* QzPlatformDialog::getComponent(const std::string& component, const std::string&) {
    return component == "IAudienceComponent" && type.getEnum() == ageGate
               ? new WUX::ComponentHandle(Audience::getSharedInstance())
               : nullptr;
}
