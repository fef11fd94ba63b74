#pragma once

#include <string>

#include "Values.h"

namespace WUX {

// A mail that the reader may send. A desktop writes it into the folder "outbox" beside the user data, as a
// file that mail programs open. The switch "mail off" means that no mail can be written.
class MailComposerViewController {
public:
    bool Init();
    void SendMail();
    static std::string getHTMLContents(const std::string& path);

    std::string attachment;                 // a file of the book or its documents
    std::string subject, recipients, body;  // the body is HTML
    bool takeCapture = false;               // attaches a picture of the page …
    stage::Rect captureRect;                // … or of a part of it, in percent
};

}  // namespace WUX

using WUX::MailComposerViewController;
