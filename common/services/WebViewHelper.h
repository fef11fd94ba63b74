#pragma once

#include <string>

#include "CWebViewService.h"

class QzScene;
struct QzActionStructWebView;

// Opens web pages over the page of the book. Each has a layer of that page, which takes the touches
// meanwhile.
class WebViewHelper {
public:
    // The layer to which the links and the end of a web page belong.
    static constexpr const char* layerName = "webViewLayer";

    static qzServices::WebViewParams paramsOf(const QzActionStructWebView& webView);
    // Nothing happens while another one is open: the variable "webViewIsShown" is 1. The banner may come back
    // when it is closed.
    static void createAndShow(QzScene& scene, const std::string& layer, const std::string& address,
                              const qzServices::WebViewParams& params, bool isLocalFile,
                              bool showAdsWhenClosed);
};

// Hears when a web page is closed, and follows the links that lead into the app: "mail", "moreapps" and
// "rate".
class WebViewListener {
public:
    WebViewListener();
    ~WebViewListener();
    WebViewListener(const WebViewListener&) = delete;
};
