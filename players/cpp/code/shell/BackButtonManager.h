#pragma once

#include "IBackButtonManager.h"

// A press of the back button belongs to the topmost one that wants it: the scripts of the dialog in front, or
// of the page when no dialog is open; then the dialog itself, which closes; then what the page says.
class BackButtonManager : public IBackButtonManager {
public:
    void onBackButtonPressed();
    bool activatePlatformBackButton() override;
    void disableBackButton() override { m_bBackButtonEnabled = false; }
    void enableBackButton() override { m_bBackButtonEnabled = true; }

private:
    bool m_bBackButtonEnabled = true;
};
