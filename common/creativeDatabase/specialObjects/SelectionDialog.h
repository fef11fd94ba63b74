#pragma once

#include <memory>
#include <string>
#include <vector>

#include "QzScene.h"

// Hears what a child does in a dialog. Items count as they were given, also after others were deleted.
class CSelectionDialogTouchInterface {
public:
    virtual ~CSelectionDialogTouchInterface() = default;

    // Asked while the dialog is built: what a tap on a thumbnail of the grid plays last, and what the close
    // button plays besides closing. Null for nothing.
    virtual std::unique_ptr<QzSequenceGroup> addOnTouchEndActionsToItem(unsigned /*index*/) {
        return nullptr;
    }
    virtual std::unique_ptr<QzActionStructBase> addOnTouchEndActionCloseButton() { return nullptr; }

    virtual bool registerCallbacks() const { return false; }  // whether the grid calls `handleItemSelection`
    virtual void handleItemSelection(unsigned /*index*/) {}
    virtual void handleItemDeletion(unsigned /*index*/) {}
};

// Sizes and positions are percentages of the window. What names no file is left out.
struct SelectionDialogParams {
    std::string backgroundImage, closeButtonImage, enterSound, buttonTapSound;
    int widthPercent = 80, heightPercent = 65;
    stage::Point position{50, 50}, closeButtonPosition{50, 50};
    bool createThumbnails = false;  // a grid of objects, four in a row; otherwise a slide menu

    // --- The grid
    int thumbnailThickFactor = 1;
    bool closeOnSelect = false, scrollable = true;

    // --- The slide menu
    bool allowDeletion = false;
    std::string deleteButtonImage, deleteSound;
    stage::Point deleteButtonPosition{50, 50};  // percentages of the thumbnail
    std::string frameImage;                     // over each thumbnail
    float frameScaleX = 1, frameScaleY = 1;
    std::string moveToSceneImage;  // a last item, which turns to a page
    int moveToSceneIndex = 0;
};

// A panel with pictures, of which the child picks one. `Notification::closeSelection` closes it.
namespace SelectionDialog {

struct LayerNames {
    std::string dialog, thumbnails, close;
};

// Writes the dialog into a page as three layers that aren't loaded, in the place of those of an earlier one.
// A thumbnail shows the first image of its item, and in the grid the item's children, too. The items are read
// only during the call; the layers keep the handler.
void create(QzScene& page, const LayerNames& names, const std::vector<QzObject*>& items,
            const std::shared_ptr<CSelectionDialogTouchInterface>& handler,
            const SelectionDialogParams& params);
void show(const LayerNames& names);  // on the open page, any number of times

}  // namespace SelectionDialog
