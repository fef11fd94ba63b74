#pragma once

#include "SelectionDialog.h"

// Brings back the creation that a child picks, into the layer from which it was saved.
class SavedLayerLoader : public CSelectionDialogTouchInterface {
public:
    explicit SavedLayerLoader(std::string notification);  // instead of turning to its page

    void handleItemSelection(unsigned index) override;
    void handleItemDeletion(unsigned index) override;

    const std::vector<std::string>& folders() const { return m_folders; }  // the oldest first

private:
    std::vector<std::string> m_folders;
    std::string m_afterLoadNotification;
};

// Shows the pictures of a folder, and deletes some.
class PictureGalleryLoader : public CSelectionDialogTouchInterface {
public:
    explicit PictureGalleryLoader(const std::string& folder);  // in the documents folder

    void handleItemSelection(unsigned) override {}
    void handleItemDeletion(unsigned index) override;

    const std::vector<std::string>& pictures() const { return m_pictures; }

private:
    std::vector<std::string> m_pictures;
};
