#pragma once

#include <map>

#include "IPlatformDialogManager.h"

// Opens the dialogs of the book by their type. Their content decides what is in them.
class PlatformDialogManager : public IPlatformDialogManager {
public:
    void addDialog(std::shared_ptr<QzPlatformDialog> dialog) override;
    bool loadDialog(int type) override;
    void unloadDialog(int type) override;
    bool isDialogLoaded(int type) const override;
    void unloadAllDialogs() override;

private:
    std::shared_ptr<QzPlatformDialog> find(int type) const;

    // Dialogs run scripts, which may ask for dialogs: everybody works on a copy.
    std::map<int, std::shared_ptr<QzPlatformDialog>> m_dialogs;
};
