#pragma once

#include "ModalMenuBase.h"

// The screen of what lies under the painting: a colour, a new photo, or the last one again. It stays open
// until a photo has come.
class BackgroundSelectionModalViewController : public ModalMenuBase {
public:
    static constexpr const char* lastImage = "lastImage.png";  // in the documents folder
    static stage::Image thumbnailOf(const stage::Image& photo);

private:
    void build() override;
    void createCameraButtons();
    void itemSelected(int index);
    void cameraButtonPressed();
    void galleryButtonPressed();
    void lastImageButtonPressed();
    void closeMenu(const std::string& sound);

    bool m_cameraButtonLocked = false, m_menuIsClosing = false;
};
