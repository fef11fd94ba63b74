#pragma once

class QzPlatformDialog;

// The dialogs that the book opens itself: rate us, contact support, exit and so on. Types are those of
// CPlatformDialogTypeEnumData.
class IPlatformDialogManager {
public:
    virtual ~IPlatformDialogManager() = default;
    virtual void addDialog(
        QzPlatformDialog* dialog) = 0;  // not owned; a later one of its type takes its place
    virtual bool loadDialog(int type) = 0;
    virtual bool unloadDialog(int type) = 0;
    virtual bool isDialogLoaded(int type) const = 0;
};
