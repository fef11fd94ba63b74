#pragma once

#include <string>

#include "CWebViewService.h"

class QzScene;
struct QzActionStructWebView;

// Opens web pages over the page of the book, whose layer "webViewLayer" takes the touches meanwhile.
class WebViewHelper {
public:
    static qzServices::WebViewParams paramsOf(const QzActionStructWebView& webView);
    // Nothing happens while another one is open: the variable "webViewIsShown" is 1. The banner comes back
    // when it is closed, unless the shelf with more apps needs the room. Only http and https addresses and
    // files that the book can look up are opened.
    static void createAndShow(QzScene& scene, const std::string& address,
                              const qzServices::WebViewParams& params, bool isLocalFile);
};

// Hears when a web page is closed, and follows the links that lead into the app: "mail", "moreapps" and
// "rate". Where the parental gate stands before the last two, the web page closes and the gate comes first.
class WebViewListener {
public:
    WebViewListener();
    ~WebViewListener();
    WebViewListener(const WebViewListener&) = delete;
};
