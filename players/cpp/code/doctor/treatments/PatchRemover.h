#pragma once

#include "Tray.h"

namespace DoctorGame {

// Used plasters, "N.patch.…", are dragged to the tray: "patch.toolpickedup", then either "patch.removing" and
// "patch.removed" or "patch.tooldropped". "patch.allremoved" follows the last activated one.
class PatchRemover : public TrayUser {
protected:
    using TrayUser::TrayUser;

    void patchPickedUp() {
        callTray();
        postAndTell(m_heldPatch, "patch.toolpickedup");
    }
    void patchOnTray() {
        postAndTell(m_heldPatch, "patch.removing");
        putOnTray(m_heldPatch);
    }
    void patchDropped() {
        dismissTray();
        postAndTell(m_heldPatch, "patch.tooldropped");
    }
    void carriedAway(const Object& patch) override {
        postAndTell(patch, "patch.removed");
        m_activePatches.remove(patch);
        patchRemoved();
        if (m_activePatches.empty()) post("patch.allremoved");
    }
    virtual void patchRemoved() {}

    ObjectList m_activePatches;
    Object m_heldPatch;
};

}  // namespace DoctorGame
