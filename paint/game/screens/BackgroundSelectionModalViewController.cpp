/*
 * Offers what goes under the painting: a grid of colours and, where the model allows, a row of up
 * to three photo buttons above it. A colour or the last photo is written into the model and the
 * screen closes. The camera and gallery buttons only ask the delegate for a capture and leave the
 * screen open. Once `closeMenu` has set `m_menuIsClosing`, which is not reset here, the colour and
 * photo buttons do nothing.
 */
#include "BackgroundSelectionModalViewController.h"

#include "Actions.h"
#include "CMService.h"
#include "GameHelpers.h"
#include "ImageUtils.h"
#include "OwnPictures.h"
#include "PaintResources.h"
#include "SpriteMenuItem.h"

using namespace stage;

namespace {

void logBackgroundClick(const std::string& what) { tinsora::logEvent("Backgrounds_Screen", "Clicks", what); }

Sprite* colorButtonFrame() {
    return tinsora::sprite("backgrounds_modal/menu_icons/color_button_overlay.png");
}

// The z of -1 puts the child under the front node's own picture, centred on it.
void putBehind(Node& front, Node* behind) {
    behind->setPosition(front.contentSize().width / 2, front.contentSize().height / 2);
    front.addChild(behind, -1);
}

}  // namespace

Image BackgroundSelectionModalViewController::thumbnailOf(const Image& photo) {
    return ImageUtils::scaleImageToTargetSize(photo, {180, 178}, false);
}

void BackgroundSelectionModalViewController::build() {
    const PaintModel& model = paintModel();
    const bool hasCameraRow = model.hasCamera() || model.hasGallery();
    addBackground(hasCameraRow || model.hasLastImage()
                      ? tinsora::find("drawing_selection_screen/selection_page_bg_camera_menu.jpg")
                      : "");
    if (hasCameraRow) createCameraButtons();

    // The order of the buttons is that of the model's colours, because `itemSelected` uses the
    // button's index to look up the colour.
    std::vector<Node*> buttons;
    for (const ColorDescriptor& color : model.getBgColorsArray()) {
        Sprite* fill = tinsora::sprite("backgrounds_modal/menu_icons/color_button.png");
        fill->setColor(color.getColor3B());
        putBehind(*buttons.emplace_back(colorButtonFrame()), fill);
    }
    // The height is in percent of the window and `rows` says how many rows fit into it. With the
    // camera row a cell is 69 / 2.3 = 30 percent high, without it 89 / 3.3, about 27. The fraction
    // leaves part of a further row in sight.
    const float width = contentSize().width, height = hasCameraRow ? 69 : 89,
                rows = hasCameraRow ? 2.3f : 3.3f;
    WUSlideMenu* grid = addGrid("background", buttons, {width / 3, yPercentageToPoint(height) / rows}, height,
                                2.5f, 2, [this](int index) { itemSelected(index); });
    // With a camera row the area that takes touches is 67 percent high from the grid's lower edge
    // at 2.5. It thus ends below the photo buttons, whose centres are at 84.5 percent.
    grid->setTouchArea({0, grid->position().y, width, yPercentageToPoint(hasCameraRow ? 67 : 100)});

    addButton(*addButtonsMenu(), "painter/close_button", true, model.getBackButtonPosition(), [this] {
        logBackgroundClick("Close");
        closeMenu("paint_down");
    });
}

void BackgroundSelectionModalViewController::createCameraButtons() {
    const PaintModel& model = paintModel();
    Menu& menu = *addButtonsMenu(3);
    if (model.hasCamera())
        addButton(menu, "backgrounds_modal/menu_icons/camera_button", false, {},
                  [this] { cameraButtonPressed(); });
    if (model.hasGallery())
        addButton(menu, "backgrounds_modal/menu_icons/gallery_button", false, {},
                  [this] { galleryButtonPressed(); });
    // The model's flag alone is not enough: the file must also be found and must load as an image,
    // or the third button is left out.
    const bool hasPhoto = model.hasLastImage() && !WUX::CMService::lookForFile(lastImage).empty();
    if (const Image photo = hasPhoto ? Image::fromFile(lastImage) : Image(); !photo.empty()) {
        Sprite* thumbnail = Sprite::create(Texture::create(thumbnailOf(photo)));
        thumbnail->setPixelSize(ownPictureScale());
        auto* button = SpriteMenuItem::create(thumbnail, nullptr, nullptr,
                                              [this](MenuItem*) { lastImageButtonPressed(); });
        button->setName("last_image_button");
        putBehind(*button, colorButtonFrame());
        menu.addChild(button);
    }

    // The row is picked by the number of buttons less one: two stand at 35 and 70 percent of the
    // width. The menu holds at most three, one from each branch above. With none the loop does not
    // run, so the index of -1 is never used.
    constexpr float places[][3]{{50}, {35, 70}, {17.5f, 50, 83.5f}};  // of one, two and three buttons
    const auto& buttons = menu.children();
    for (size_t i = 0; i < buttons.size(); ++i)
        buttons[i]->setPosition(percentageToLocation({places[buttons.size() - 1][i], 84.5f}));
}

void BackgroundSelectionModalViewController::itemSelected(int index) {
    if (m_menuIsClosing) return;
    logBackgroundClick("Background_" + std::to_string(index));
    paintModel().setBackgroundColor(paintModel().getBgColorsArray()[size_t(index)].getColor3B());
    closeMenu("select_draw");
}

void BackgroundSelectionModalViewController::cameraButtonPressed() {
    // A second press within two seconds is ignored, so that one tap too many does not start
    // another capture. The closing flag is tested first, and then the lock stays untouched.
    if (m_menuIsClosing || std::exchange(m_cameraButtonLocked, true)) return;
    run(Sequence::create(Delay::create(2), Call::create([this] { m_cameraButtonLocked = false; })));
    logBackgroundClick("Camera");
    tinsora::playUnmuted("painter/camera");
    delegate().startImageCapture(ImagePickerOptions::camera);
}

void BackgroundSelectionModalViewController::galleryButtonPressed() {
    if (m_menuIsClosing) return;
    logBackgroundClick("Photo_Album");
    tinsora::playUnmuted("painter/select_draw");
    delegate().startImageCapture(ImagePickerOptions::gallery);
}

void BackgroundSelectionModalViewController::lastImageButtonPressed() {
    if (m_menuIsClosing) return;
    // The photo is read from its file again, since the button holds only a small copy.
    paintModel().setBackgroundImage(Image::fromFile(lastImage));
    closeMenu("select_draw");
}

void BackgroundSelectionModalViewController::closeMenu(const std::string& sound) {
    tinsora::playUnmuted("painter/" + sound);
    m_menuIsClosing = true;
    moveBackToDrawing();
}
