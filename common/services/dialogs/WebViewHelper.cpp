/*
 * Opens a web view over the book's page and puts the page in order again once it is closed.
 * WebViewHelper::createAndShow checks the address, puts a blocking layer into the scene and asks
 * the web view service to open; from then on WebViewListener reacts to the notifications about
 * closing and clicked links. The two sides share the variable "webViewIsShown", which refuses a
 * second view, and the layer's name, by which the listener finds the popup in the current scene.
 * Links are followed only while that popup is there.
 */
#include "WebViewHelper.h"

#include <strings.h>

#include "Actions.h"
#include "BreadCrumbs.h"
#include "BuildObjects.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "DeviceServices.h"
#include "DialogStructs.h"
#include "Director.h"
#include "FindLayers.h"
#include "GroupBuilder.h"
#include "HubkitMoreAppsManager.h"
#include "IBannerAds.h"
#include "IContentController.h"
#include "Mail.h"
#include "NotificationCenter.h"
#include "ParentalGateManager.h"
#include "Scene.h"
#include "TraceScope.h"
#include "qzLog.h"

using Interfaces = CQZActionsInterfaces;
using qzServices::CWebViewService;
using qzServices::HubkitMoreAppsManager;
using qzServices::WebViewParams;
using WUX::CMService;
using WUX::NotificationCenter;
using WUX::NotificationData;

namespace {
constexpr const char* isShown = "webViewIsShown";
constexpr const char* layerName = "webViewLayer";

void showAds() {
    const TraceScope trace("ShowAds::run");
    if (Interfaces::ms_pBannerAds) Interfaces::ms_pBannerAds->showBannerAdsAndScale();
}

// The wait runs as an action of the running scene; without such a scene the banner isn't asked for
// at all.
void showAdsSoon() {
    if (stage::Scene* page = stage::Director::get().runningScene())
        page->run(stage::Sequence::create(stage::Delay::create(0.1f), stage::Call::create(showAds)));
}

class WebViewPopup : public QzLayer {
public:
    // The name is what both loadLayer and locateInCurrentScene go by. The layer isn't loaded with
    // its scene but by createAndShow, and its touch area spans the full 0 to 100 in both
    // directions.
    WebViewPopup() {
        name.setString(layerName);
        loadAtInit.setBool(false);
        group(CCreativeStructHelper::addTouchArea(*this, "Blocker", 0, 100, 0, 100), "onTouchesBegan");
    }

    // Gives null without a book, without a layer of that name, and also when the layer found is of
    // another type.
    static WebViewPopup* locateInCurrentScene() {
        const IContentController* book = Interfaces::ms_pContentController;
        return book ? dynamic_cast<WebViewPopup*>(
                          CCreativeStructHelper::getLayer(book->getCurrentScene(), layerName))
                    : nullptr;
    }

    // Called on what locateInCurrentScene has found, which needs the book, so the pointer is used
    // here without a check. The flag decides what keeps the banner away: with it a loaded
    // "appShelfLayer", without it the mere availability of more apps.
    void dismiss(bool flag) {
        IContentController& book = *Interfaces::ms_pContentController;
        book.unloadLayer(this);
        const bool isCovered =
            flag ? book.checkIfLayerIsLoaded("appShelfLayer") : HubkitMoreAppsManager::isMoreAppsAvailable();
        if (!isCovered) showAdsSoon();
    }
};

// Files of the book are called by their place in it.
void openFile(const std::string& name, const WebViewParams& params) {
    // A path inside the resource folder is shortened to its part below it: with the root "/res/",
    // "/res/pages/a.html" becomes "pages/a.html". Any other path is handed on whole.
    std::string path = CMService::lookForFile(name);
    qzPrint("WebViewPopup::init file before = %s", path.c_str());
    const std::string root = CMService::getResourcePath() + "/";
    if (path.starts_with(root)) path.erase(0, root.size());
    qzPrint("WebViewPopup::init file after = %s", path.c_str());
    CWebViewService::instance().openWebViewWithLocalFile(path, params);
}

bool isWebAddress(const std::string& address) {
    return strncasecmp(address.c_str(), "http://", 7) == 0 ||
           strncasecmp(address.c_str(), "https://", 8) == 0;
}

// The gate is drawn on the book's page, which the web view covers.
void leaveBook(const char* action, void (*leave)()) {
    // Without a gate before this action, the way out is taken at once and the web view stays open.
    // Otherwise `leave` runs only after the gate is passed; a failed gate leaves the reader on the
    // page with the web view closed.
    const IParentalGateManager* gate = Interfaces::ms_pParentalGateManager;
    if (!gate || !gate->standsBefore(action)) return leave();
    CWebViewService::instance().closeWebView();
    ParentalExternalGateManager::createReadAndTapGate(leave);
}

void closed(NotificationData* end) {
    // Reset before the popup is looked for: if it stayed 1, createAndShow would refuse every later
    // page.
    WUX::variables().setVar(isShown, 0);  // also when the page was turned meanwhile
    // A notification without data counts as flag 0.
    if (WebViewPopup* popup = WebViewPopup::locateInCurrentScene())
        popup->dismiss(end && end->number("flag") != 0);
}

void urlClicked(NotificationData* link) {
    if (!link || !WebViewPopup::locateInCurrentScene()) return;
    const std::string scheme = link->text("scheme");
    qzPrint("WebViewPopup requests %s", scheme.c_str());
    if (scheme == "mail") sendMail(link->text("recepient"), link->text("subject"));
    // Availability is tested before the gate, so that nobody has to pass it for nothing.
    if (scheme == "moreapps" && HubkitMoreAppsManager::isMoreAppsAvailable())
        leaveBook("startBookshelf", [] {
            // Asked for again here, because the gate may be answered much later than the link was
            // clicked.
            if (auto* shelf = HubkitMoreAppsManager::get()) shelf->show(false);
        });
    if (scheme == "rate") leaveBook("rateUs", [] { WUX::AppLauncher::openStoreApp(); });
}
}  // namespace

WebViewParams WebViewHelper::paramsOf(const QzActionStructWebView& webView) {
    const auto [x, y] = webView.webViewPosition.getPos();
    const auto [buttonX, buttonY] = webView.webViewCloseButtonPosition.getPos();
    // The values go by position, so their order has to stay that of the members of WebViewParams.
    return {x,
            y,
            webView.webViewWidth.getFloat(),
            webView.webViewHeight.getFloat(),
            buttonX,
            buttonY,
            webView.webViewCloseButtonImage.getStringSafely(0),
            webView.webViewCloseSound.getString()};
}

void WebViewHelper::createAndShow(QzScene& scene, const std::string& address, const WebViewParams& params,
                                  bool isLocalFile) {
    const WUX::ScopedCrumbClass crumb("WebView", "createAndShow", __FILE__, __LINE__);
    IContentController* book = Interfaces::ms_pContentController;
    if (!book || WUX::variables().getFloatVar(isShown) == 1) return;
    // A local file must be one that the book can look up; anything else must begin with http or
    // https. A refusal ends like a close: the variable is 0 and the banner is asked back.
    if (isLocalFile ? CMService::lookForFile(address).empty() : !isWebAddress(address)) {
        qzLog(6, "QZ", "'%s' isn't opened: it is no %s", address.c_str(),
              isLocalFile ? "file of the book" : "http or https address");
        WUX::variables().setVar(isShown, 0);
        return showAdsSoon();
    }
    WUX::variables().setVar(isShown, 1);
    // The layer has to be in the scene before the book can load it by its name.
    scene.reinsertLayer(std::make_shared<WebViewPopup>());
    book->loadLayer(layerName);
    if (isLocalFile)
        openFile(address, params);
    else
        CWebViewService::instance().openWebView(address, params);
}

WebViewListener::WebViewListener() {
    NotificationCenter& center = NotificationCenter::sharedNotificationCenter();
    // `this` is only the key under which both observers are kept; the callbacks use no member. The
    // destructor removes both by the same key.
    center.addObserver("WebViewClosed", this,
                       [](const std::string&, NotificationData* data) { closed(data); });
    center.addObserver("WebViewURLClicked", this,
                       [](const std::string&, NotificationData* data) { urlClicked(data); });
}

WebViewListener::~WebViewListener() { NotificationCenter::sharedNotificationCenter().removeObserver(this); }
