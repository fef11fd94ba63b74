#pragma once

#include "SelectionDialog.h"

// The thumbnails of a selection dialog as a vertical slide menu, which springs open when it is shown.
class ThumbnailsMenu : public QzObject {
public:
    ThumbnailsMenu(const std::vector<QzObject*>& items,
                   std::shared_ptr<CSelectionDialogTouchInterface> handler,
                   const SelectionDialogParams& params, const QzObject& closeButton);

    Appearance appearance() const override { return {.needsImage = false, .placed = false}; }
    stage::Node* createEngineNode(QzLayer*) override;
    void dismiss();

private:
    struct Content;
    class Menu;
    std::shared_ptr<Content> m_content;  // shared with the menu, which may outlive this record
};
