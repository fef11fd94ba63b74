#pragma once

#include <string>

namespace qzServices {

// Places and sizes in percent of the window; files by resource name.
struct WebViewParams {
    float positionX = 50, positionY = 50, width = 100, height = 100;
    float closeButtonX = 100, closeButtonY = 100;
    std::string closeButtonImage, closeSound;
};

// Shows a web page over the book's page; on a desktop a panel with its address. Every view ends in the
// notification "WebViewClosed" with the number "flag".
class CWebViewService {
public:
    static CWebViewService& instance();
    void openWebView(const std::string& address, const WebViewParams& params);
    void openWebViewWithLocalFile(const std::string& path, const WebViewParams& params);
    void closeWebView();  // the one that is open, if any

private:
    int m_opened = 0, m_open = 0;  // views are numbered from 1
};

}  // namespace qzServices
