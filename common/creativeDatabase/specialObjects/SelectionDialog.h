#pragma once

#include <memory>
#include <string>
#include <vector>

class QzScene;
struct SelectionDialogParameters;

// Hears what a child does in a dialog. Items count as they were given, also after others were deleted.
class CSelectionDialogTouchInterface {
public:
    virtual ~CSelectionDialogTouchInterface() = default;
    virtual void handleItemSelection(unsigned index) = 0;
    virtual void handleItemDeletion(unsigned index) = 0;
};

// A panel with pictures, of which the child picks one. It is written into the open page as three layers,
// which take the place of those that an earlier dialog left there. The notification "2771" closes it, "2917"
// tells that it has closed.
namespace SelectionDialog {

struct LayerNames {
    std::string dialog, thumbnails, close;
};
void show(QzScene& page, const LayerNames& names, const std::vector<std::string>& pictures,
          const std::shared_ptr<CSelectionDialogTouchInterface>& handler,
          const SelectionDialogParameters& look);

}  // namespace SelectionDialog
