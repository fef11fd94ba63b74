#pragma once

#include "ImagePickerController.h"
#include "PaintModel.h"
#include "WUSlideMenu.h"

// Who opens a selection screen, and closes it before it dies itself.
class ModalMenuDelegate {
public:
    virtual stage::Node& viewToDisplayOn() = 0;
    virtual stage::Node& viewToMoveUp() = 0;  // contains the other
    virtual void closedModal() = 0;
    virtual void setCategoryType(eCategoryType type) = 0;
    virtual void modalReportsImageChange() = 0;  // the model has another drawing, or none
    virtual void modalReportsBrushTypeChange() = 0;
    virtual void startImageCapture(ImagePickerOptions::Source source) = 0;

protected:
    ~ModalMenuDelegate() = default;
};

// A selection screen of the paint game. It hangs one window below the drawing and is seen while the game's
// view has slid up. Its menus hear a finger first; all other touches end at the screen.
class ModalMenuBase : public stage::Layer {
public:
    void displaySelectionScreenWithDelegate(ModalMenuDelegate& delegate);
    void moveBackToDrawingImmediately();
    void closeModalImmediately();  // the same, but the banner stays as it is

    bool onTouchBegan(stage::Touch&, const stage::TouchEvent&) override { return true; }

protected:
    using Choice = std::function<void(int index)>;

    virtual void build() = 0;  // positions are those of the window
    void moveBackToDrawing();
    ModalMenuDelegate& delegate() const { return *m_delegate; }

    void addBackground(const std::string& picture = {});  // "" = the plain one
    // A grid that scrolls up and down, with its lower edge at `bottom` percent. For scripted fingers its
    // items are called `name` + "-0" and so on.
    WUSlideMenu* addGrid(const std::string& name, const std::vector<stage::Node*>& pictures, stage::Size cell,
                         float heightPercent, float bottom, int z, const Choice& chosen);
    stage::Menu* addButtonsMenu(int z = 4);
    // The picture is a name below the game's folder; the button is called like its file.
    static void addButton(stage::Menu& menu, const std::string& picture, bool hasSelected,
                          stage::Point percent, std::function<void()> pressed);

private:
    ModalMenuDelegate* m_delegate = nullptr;
    stage::Point m_viewPosition;  // where the page has put it
};
