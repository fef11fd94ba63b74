/*
 * Brings together script calls, menu presses, modal screens and photo results, and passes them on
 * to the paint model, the view and the finger handler. Scripts' choices of colour, tool and canvas
 * go on at once, while the image rectangle and the palette's place wait in fields until setImage
 * or openColorSelectionModal reads them. A script therefore has to set those first. The open modal
 * and the has-left flag are shared state: some of the tool, colour and sound calls look at them
 * before they act.
 */
#pragma once

#include "GameController.h"
#include "IPaintGame.h"
#include "ImageEditorController.h"
#include "ModalMenuBase.h"
#include "PaintSceneView.h"
#include "PaintingFingers.h"
#include "PallateColorSelectionViewController.h"

// The paint game, for one visit of a page. The child chooses tools from its menu bar, unless a script has
// asked for "IPaintLayerComponent": such a page brings its own buttons.
//
// The page holds the view, and the view this controller. Canvas and stickers are the model's; the view
// borrows them when it enters the stage.
class PaintSceneViewController : public arcade::Game,
                                 public IPaintGame,
                                 public ImageEditorObserver,
                                 public IImagePickerObserver,
                                 public qzServices::GestureListener,
                                 private ModalMenuDelegate {
public:
    // The cast adjusts the pointer to the Counted base, and from there it is seen as a Watched. It
    // compiles only while Counted is one unambiguous base, which matters when a base class is
    // added.
    const Watched* watched() const { return static_cast<const Counted*>(this); }

    // --- The host. Results are "colorSelected", "fireworks", "pickImage" and "gallery".
    void init(const ExternalLayerConfig&, IExternalLayerCallback* callback) override;
    // Kept as a bare pointer: the host owns the callback, which must last for as long as results
    // can still be reported.
    void setCallback(IExternalLayerCallback* callback) override { m_callback = callback; }
    stage::Node* getMainView() override { return m_view.get(); }
    void behaviorsStarted() override;
    void scriptTookOver() override;
    void setBehaviorDelegate(WUX::Behavior* behavior) override;

    // --- The view
    void viewDidLoad();
    void leave();  // for good: the page ends, or the layer is unloaded
    void onAcceleration(const stage::Acceleration& sample);
    void markerPressed(int index);
    void stickerPressed(const std::string& name);

    // --- Scripts (PaintScripting.cpp)
    void setMask(const std::string& file) override;
    void setBackgroundColor(int r, int g, int b) override;
    void setBackgroundImage(const std::string& file) override;
    void setImageRectangle(float x1, float y1, float x2, float y2, bool keepProportions) override;
    void setImage(const std::string& file) override;
    void setTexture(const std::string& file) override;
    void resetPainting() override;
    void resetAll() override;
    void setCustomColor(int r, int g, int b) override;
    void setColorByName(const std::string& name) override;
    void changeToBrush() override;
    void changeToBucket() override;
    void setBrushType(const std::string& file, bool stamp) override;
    void setBrushSize(const std::string& name) override;
    void setColorByTag(int index) override;
    void setColorToCustom() override { setColorByName(ColorDescriptor::custom); }
    void disableFireWorks() override { setFireworksActive(false); }
    void setModeToFireWorks() override;
    void setModeToMagicWand() override { setColorByName(ColorDescriptor::magicWand); }
    // The eraser and the magic wand are chosen by name like any paint. They take the path of
    // setColorByName, which asks the model for the colour and doesn't itself touch the fireworks
    // flag.
    void setModeToEraser() override { setColorByName(ColorDescriptor::eraser); }
    void openColorSelectionModal() override;
    void setTrashShowPercentageLocationAndArea(float x, float y, float width, float height) override;
    void setColorSelectionModalScaleAndLocation(float scale, float x, float y) override;
    void addSticker(const std::string& file) override;
    void addSticker(const std::string& file, const std::string& sound) override;
    void setIdleAnimationTime(int seconds) override;
    // Once the game has left, the sounds stay off whatever a script asks: mute(false) then still
    // passes on true.
    void mute(bool muted) override { m_muteController.mute(muted || m_hasLeft); }

    // --- Saving and photos (PaintPhotos.cpp)
    void saveToGallery() override { save(false); }
    void savePaintLayerToPng(const std::string& name) override;
    void openGallery() override;
    void imagePickerOnSuccessfulPick(const stage::Image& photo, const ImagePickerManipulationState&) override;
    // Giving up is a result as well: whoever waits for "pickImage" learns that no photo will come.
    void imagePickerOnPickingCancelled() override { report("pickImage", "fail"); }
    void ImageEditorOnSuccess(stage::Image image) override;
    // The key differs from that of the picker, so the host can tell a cancelled editor from a
    // cancelled picker.
    void ImageEditorOnCancel() override { report("gallery", "fail"); }

    stage::Node* getGestureNode() override;

private:
    void borrowCanvasAndStickers();
    void report(const std::string& key, const std::string& value);
    void setFireworksActive(bool active);

    // --- The menu bar (PaintMenus.cpp)
    void addMenuHandlers(WUX::ZvbObject& owner);
    bool accepts(const char* click, const char* sound);
    // Button and mode must fit each other. changeToBucket passes the bucket for both,
    // changeToBrush the brush button with a mode that the model remembers.
    void chooseTool(eActiveButton button, eBrushMode mode);
    void bucketMenuItemPressed(stage::MenuItem*);
    void brushMenuItemPressed(stage::MenuItem*);
    void brushesTypeItemPressed(stage::MenuItem*);
    void moreBrushesPressed(stage::MenuItem*);
    void galleryMenuItemPressed(stage::MenuItem*);
    void backgroundsMenuItemPressed(stage::MenuItem*);
    void stickersMenuItemPressed(stage::MenuItem*);
    void saveMenuItemPressed(stage::MenuItem*);
    void trashMenuItemPressed(stage::MenuItem*);
    void moreMenuItemPressed(stage::MenuItem*);
    void infoItemPressed(stage::MenuItem*);
    // Takes the opener as a pointer to member, so that passing it doesn't run it. It has to be a
    // method without arguments, such as openMoreApps or createWebViewForInfo.
    void behindGate(void (PaintSceneViewController::*open)());
    void openMoreApps();
    void createWebViewForInfo();
    // The offset is in points. Scripts give percentages, which are converted before they are
    // stored.
    void openPallate(float scale, stage::Point offset);
    void openModal(ModalMenuBase* screen);

    // Answers with a reference, so the view and its place holder must both exist whenever a modal
    // can ask.
    stage::Node& viewToDisplayOn() override { return *m_view->_modalPlaceHolder; }
    stage::Node& viewToMoveUp() override { return *m_view.get(); }
    void closedModal() override;
    void setCategoryType(eCategoryType type) override;
    void modalReportsImageChange() override;
    void modalReportsBrushTypeChange() override;
    void startImageCapture(ImagePickerOptions::Source source) override;

    void save(bool movesMenu);
    void takeSnapShot();
    void usePhoto(const stage::Image& photo, bool closesModal);

    // Weak, because the view holds this controller: two strong references would keep each other
    // alive.
    stage::Weak<PaintSceneView> m_view;
    IExternalLayerCallback* m_callback = nullptr;
    WUX::GameScope m_scope;
    // Stands above m_fingers and is so destroyed after it, as members go in reverse order.
    // PaintingFingers plays its sounds through a bare reference to a MuteController and must not
    // outlive it.
    MuteController m_muteController;
    // setColorByTag uses this without a null test and relies on having checked m_hasLeft first.
    stage::Ptr<ShakeToPaintController> m_shakeToPaintController;  // null once it has left
    stage::Ptr<PaintingFingers> m_fingers;
    bool m_hasEntered = false, m_hasLeft = false, m_isScripted = false, m_fireworksActive = false;

    // While this is set, changeToBucket and setColorByTag return without changing the tool or the
    // colour.
    stage::Ptr<ModalMenuBase> m_currentOpenBaseModal;
    stage::Ptr<PallateColorSelectionViewController> m_currentOpenPallate;
    stage::Weak<stage::Node> m_imageEditor;
    stage::Ptr<stage::Sprite> m_whiteBackground;  // flashes while a picture is saved
    ImagePickerOptions::Source m_imagePickerSource = ImagePickerOptions::gallery;
    bool m_closeModalAfterPhoto = true;

    // What scripts have set for later calls.
    stage::Point m_imageRectPosition{50, 50}, m_imageRectSize{1, 1}, m_colorModalLocation;
    // Until a script calls setImageRectangle, the position, the size and this flag have the values
    // that the call (0, 0, 100, 100, true) would give: centre 50, 50, size 1, 1 and false.
    bool m_imageIsFitted = false;  // into the canvas; else it is stretched over it
    float m_colorModalScale = 1;
};
