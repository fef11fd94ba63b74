/*
 * Opens message boxes, the achievements dialog, a choice between objects, web pages and the
 * parental gate. The achievements dialog is a layer composed here and loaded by the content
 * controller, while the choice is left to SelectionDialog, which gets the objects and a handler
 * for their sequences. A choice once built is kept in the page and shown again as long as it
 * belongs to the same button. Services are reached through interface pointers; where one is null,
 * the step that needs it is left out.
 */
#include "BuildObjects.h"
#include "CActionsFactory.h"
#include "CMessageBoxLayer.h"
#include "CQZActionsInterfaces.h"
#include "Composites.h"
#include "DataStructs.h"
#include "DialogStructs.h"
#include "Director.h"
#include "FindObjects.h"
#include "GameStructs.h"
#include "GroupBuilder.h"
#include "IBannerAds.h"
#include "IContentController.h"
#include "IParentalGateManager.h"
#include "InstantActions.h"
#include "Journal.h"
#include "Motions.h"
#include "NewActions.h"
#include "Numbers.h"
#include "PostNotification.h"
#include "QzScene.h"
#include "Ranges.h"
#include "Scene.h"
#include "SelectionDialog.h"
#include "SliderStructs.h"
#include "WebViewHelper.h"
#include "qzLog.h"

// What opens over the page.

using Interfaces = CQZActionsInterfaces;

namespace {

void CQZShowMessageBox(const QzActionStructShowMessageBox& data, const ActionInfo& info) {
    if (!info.pQzScene) return;
    // The names are copied into the callback because it is called after this function has
    // returned.
    CMessageBoxLayer::show(
        *info.pQzScene.get(), data.title.getString(), data.text.getStringSafely(0),
        data.buttonText.getStringList(),
        [names = data.notificationIdentifyerList.getStringList(), sender = info.pQzObject](size_t button) {
            // There may be more buttons than names: with three buttons and two names, the third
            // posts nothing.
            if (button < names.size()) postNotification(names[button], sender.get());
        });
}

// The reader puts it in place of actions that it doesn't know.
void CQZShowErrorMessage(const QzActionStructErrorMessage& data, const ActionInfo&) {
    stage::messageBox(data.messageText.getString(), data.messageHeader.getString());
}

// Of the book's dialogs the one with this id; otherwise the first, if its id is empty.
const QzObjectStructAchievementsDialog* findAchievementsDialog(const QzScenes& book, const std::string& id) {
    const auto& dialogs = book.m_achievementsDialogs;
    for (const auto& dialog : dialogs)
        if (dialog->id.getString() == id) return dialog.get();
    // With the ids "" and "a", a request for "b" gets the first dialog. With "a" and "b", a
    // request for "c" gets null.
    return !dialogs.empty() && dialogs.front()->id.getString().empty() ? dialogs.front().get() : nullptr;
}

void CQZShowAchievmentsDialog(const QzActionStructOpenAchievementsDialog& data, const ActionInfo& info) {
    if (!info.pQzScenes || !info.pQzScene || !Interfaces::ms_pContentController) return;
    const std::string id = data.achievementsDialogId.getString();
    const QzObjectStructAchievementsDialog* dialog = findAchievementsDialog(*info.pQzScenes.get(), id);
    if (!dialog) return qzLog(6, "QZ", "the book has no achievements dialog %s", id.c_str());

    // The layer is composed anew for each opening, from the picture and position in the dialog's
    // data.
    const auto layer = std::make_shared<QzLayer>();
    layer->name.setString("achievementsDialogLayer");
    layer->loadAtInit.setBool(false);
    // Starts at nothing, so that the group below can let the whole layer spring up to scale 1 in
    // half a second.
    layer->scale.setFloat(0);
    layer->setGenerated(true);
    QzObject& panel = CCreativeStructHelper::addPicture(*layer, dialog->backGroundImage.getString(),
                                                        dialog->basePosition.getPos());
    group(panel, "automatic").onLayer().then(springy(scaleTo(1, 0.5f)));
    // The layer has to be in the scene before it is loaded, since the controller is given only its
    // name.
    info.pQzScene->reinsertLayer(layer);
    Interfaces::ms_pContentController->loadLayer(layer->name.getString());
}

// --- A choice between objects of the page. The chosen one's first sequence plays on its thumbnail.

struct ItemSequences : CSelectionDialogTouchInterface {
    // The index counts in items. The dialog is created with the same list, so both must keep the
    // same order. The sequence is copied, which leaves the object's own untouched; an object
    // without one gives null.
    std::unique_ptr<QzSequenceGroup> addOnTouchEndActionsToItem(unsigned index) override {
        const QzSequenceGroup* first = CCreativeStructHelper::getActionSequenceStruct(*items[index], 0, 0);
        return first ? copyOf(*first) : nullptr;
    }
    // Plain pointers to objects of the page; the handler doesn't own them.
    std::vector<QzObject*> items;
};

// The filters name positions to leave out, from 1; "#name" stands for the value of a variable.
std::vector<std::string> filterItems(const std::vector<std::string>& ids, const CBaseStringList& filters) {
    // A set, so a position named twice is dropped once.
    std::set<int> dropped;
    // A filter that yields no number is passed over.
    for (size_t i = 0; i < filters.getStringListSize(); ++i)
        if (int position; stage::leadingNumber(filters.getStringSafely(i), position))
            dropped.insert(position);
    std::vector<std::string> kept;
    // Positions count from 1, the index from 0: of a, b and c the filters "2" and "7" leave a and
    // c, as there is no seventh to drop.
    for (size_t i = 0; i < ids.size(); ++i)
        if (!dropped.contains(int(i + 1))) kept.push_back(ids[i]);
    return kept;
}

void CQZOpenSelectionDialog(const QzActionStructBase&, const ActionInfo& info) {
    // The settings are in the button itself, so the action needs an object of this type and has no
    // data of its own.
    auto* button = dynamic_cast<QzObjectStructSelectionDialog*>(info.pQzObject.get());
    QzScene* page = info.pQzScene.get();
    if (!button || !page)
        return qzLog(6, "QZ", "openSelectionDialog plays only on a compoundSelectionDialog");
    const SelectionDialog::LayerNames names{"selectionDialogLayer", "selectionDialogThumbnailsLayer",
                                            "selectionDialogCoseLayer"};
    // Looked up anew at each call, because the layer in the page is another one after a dialog has
    // been built.
    const auto dialog = [&] { return CCreativeStructHelper::getLayer(page, names.dialog); };
    // Built again if the button asks for it, if the page has no such layer, or if the layer there
    // belongs to another button. The last can happen because all buttons use the same layer names.
    if (button->rebuildOnReload.getBool() || !dialog() || button->m_dialog != dialog()) {
        const auto handler = std::make_shared<ItemSequences>();
        handler->items = CCreativeStructHelper::getObjectsByQzId(
            filterItems(qzUtils::getVectorFromRange(button->groupOfObjectsIdList.getStringSafely(0)),
                        button->groupOfFiltersIndexList),
            page);
        // Leaves before anything is created or shown; a dialog built earlier stays in the page.
        if (handler->items.empty())
            return qzLog(6, "QZ", "the selection dialog %s has no items", button->id.getString().c_str());
        SelectionDialogParams params;
        params.backgroundImage = button->backGroundImage.getStringSafely(0);
        params.closeButtonImage = button->closeButtonImage.getStringSafely(0);
        params.enterSound = button->openSound.getString();
        params.buttonTapSound = button->buttonTapSound.getString();
        params.widthPercent = button->selectionDialogWidth.getInt();
        params.heightPercent = button->selectionDialogHeight.getInt();
        params.position = button->selectionDialogPosition.getPos();
        params.closeButtonPosition = button->closeButonPosition.getPos();
        params.closeOnSelect = button->closeOnSelect.getBool();
        params.createThumbnails = true;
        SelectionDialog::create(*page, names, handler->items, handler, params);
        // Remembered only after create(), when the page has the new layer. The next press compares
        // against it and can skip the building.
        button->m_dialog = dialog();
    }
    SelectionDialog::show(names);
}

// It opens when the page has taken back the room of the banner.
void CQZWebViewAction(const QzActionStructWebView& data, const ActionInfo& info) {
    // Holds copies of all it needs, as it may run half a second later. The scene is checked at
    // that time, not now.
    const auto showWebView = [scene = info.pQzScene, address = data.webViewURL.getString(),
                              params = WebViewHelper::paramsOf(data),
                              isFile = data.webViewIsLocalFile.getBool()] {
        if (scene) WebViewHelper::createAndShow(*scene.get(), address, params, isFile);
    };
    IBannerAds* banner = Interfaces::ms_pBannerAds;
    // The banner has to be asked before it is hidden below; afterwards the answer would no longer
    // tell whether there is room to take back.
    stage::Scene* waiting =
        banner && banner->bannerAdsShown() ? stage::Director::get().runningScene() : nullptr;
    if (banner) banner->hideBannerAdsAndScale();
    // Without a visible banner, or without a running scene to carry the delay, the page opens at
    // once.
    if (!waiting) return showWebView();
    waiting->run(stage::Sequence::create(stage::Delay::create(0.5), stage::Call::create(showWebView)));
}

void CQZLoadParentalGate(const QzActionStructData&, const ActionInfo&) {
    if (Interfaces::ms_pParentalGateManager) Interfaces::ms_pParentalGateManager->createReadAndTapGate();
}

}  // namespace

void registerDialogActions(CActionsFactory& actions) {
    actions.add("showMessageBox", CQZShowMessageBox);
    actions.add("showErrorMessage", CQZShowErrorMessage);
    actions.add("showAchievementsDialog", CQZShowAchievmentsDialog);
    actions.add("openSelectionDialog", CQZOpenSelectionDialog);
    actions.add("webView", CQZWebViewAction);
    actions.add("loadParentalGate", CQZLoadParentalGate);
}
