#pragma once

#include <memory>

class QzPlatformDialog;

// The dialogs that the book opens itself, such as "rate us"; their types are in CPlatformDialogTypeEnumData.
class IPlatformDialogManager {
public:
    virtual ~IPlatformDialogManager() = default;
    virtual void addDialog(std::shared_ptr<QzPlatformDialog> dialog) = 0;  // in place of one of its type
    virtual bool loadDialog(int type) = 0;
    virtual void unloadDialog(int type) = 0;
    virtual bool isDialogLoaded(int type) const = 0;
    virtual void unloadAllDialogs() = 0;
};
