/*
 * Lists the files that a paint game needs: those its base class adds, then five fixed ones of the
 * platform.
 */
#include "QzObjectStructPaintGame.h"

void QzObjectStructPaintGame::AddResourcesToList(FileList& files) const {
    Declared::AddResourcesToList(files);
    for (const char* name : {"AreYouSureBackground.png", "AreYouSureYes.png", "AreYouSureNo.png",
                             "AreYouSureClose.png", "button_tap_new.mp3"})
        files.add(std::string("platform/games/paint/") + name);
}
