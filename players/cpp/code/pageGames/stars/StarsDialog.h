#pragma once

#include "MiscCallBacks.h"

// The rating at the end of a game: a panel drops in, stars fly onto it, and the book says "well done". It is
// written into the layer "starsDialog", which a menu file brings to all pages, or a page for itself.
class CStarsDialogActionMgr : public MiscCallBacks {
public:
    static CStarsDialogActionMgr& instance() { return WUX::pageState<CStarsDialogActionMgr>(); }

    // For games that are rated by time alone. The timer runs on over page turns.
    static void startTimer();
    static int starsByTimer();  // 1 when it was never started

    // Whether the open game is left to the dialog, which ends it when it closes. A page without the layer has
    // no dialog, and objects that a book puts there itself don't tell when they are done.
    bool show(int stars);
    static bool willEndGame();
    void end();
    void onEnd() override;

private:
    void addWellDoneMessage(QzLayer& dialog, int stars);
    void removeWellDoneMessage();

    stage::Weak<QzLayer> m_dialog;
    stage::Weak<QzObject> m_message;
};

void registerStarsDialog();
