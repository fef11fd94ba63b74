#pragma once

#include "ColorLayer.h"
#include "ImageMenuItem.h"
#include "PaintModel.h"
#include "SceneRoot.h"
#include "WUSlideMenu.h"

class PaintSceneViewController;

// The root of the scene file "PaintSceneView": the place of the canvas, the menu bar, and what lies over a
// drawing. It shows what the model says, and keeps the controller alive.
//
// The bar has two rows. Markers or stickers are always seen; lowering it hides the buttons below them.
class PaintSceneView : public stage::ColorLayer, public arcade::SceneRoot, public WUSlideMenuProtocol {
    template <class T = stage::Node>
    using Outlet = arcade::Outlet<T>;
    using Button = Outlet<stage::SpriteMenuItem>;

public:
    PaintSceneView();
    ~PaintSceneView() override;
    void setViewController(PaintSceneViewController* controller);  // and builds the menus for it

    Outlet<> _paintEnginePaintArea{*this, "_paintEnginePaintArea"};
    Outlet<> _stickerManagerArea{*this, "_stickerManagerArea", arcade::mayLack};
    Outlet<> _zoomObjectsLayer{*this, "_zoomObjectsLayer", arcade::mayLack};
    Outlet<> _modalPlaceHolder{*this, "_modalPlaceHolder"};
    void zoomToInitalScale();

    // --- The bar. Points are those of the window. A hidden bar is nowhere.
    void showMenuBar(bool shown) { _menusNode->setVisible(shown); }
    bool isTouchAboveMenus(stage::Point point) const;
    bool isOnMenuMoveButton(stage::Point point) const;
    bool isMenuRaised() const { return _menusNode->position().y == 0; }
    void raiseMenuWithAnimation() { moveMenu(true, 0, 0.5f); }
    void raiseMenuImmediately();
    void lowerMenuWithDelay(float delay = 0) { moveMenu(false, delay, 0.2f); }

    // --- What is on it
    void updateMarkerSlideMenu();         // for the current texture
    void showStickersMenu(bool instead);  // of the markers
    void showCustomBrushColor();
    void setCurrentBrushOnView();
    void showMoreAppsButton();

    // --- Overlay, eyes and pupils of the model's drawing
    void showDrawing();
    void movePupils(stage::Point finger);
    void returnPupilsToBasePosition();

    void onEnterStage() override;
    void onLeaveStage() override;
    void onAcceleration(const stage::Acceleration& sample) override;
    void informTouch(WUSlideMenu* menu) override;
    void informItemActivated(stage::Node* picture, WUSlideMenu* menu) override;
    void informItemDeactivated(stage::Node* picture, WUSlideMenu* menu) override;

private:
    void fitIntoPage();

    struct Pupil {
        stage::Ptr<stage::Node> node;
        stage::Point base;
        float radius;
    };

    WUSlideMenu* addSlideMenu(stage::Node& holder, stage::Size cell, const WUSlideMenu::Items& items);
    void createButtonsMenu();
    bool ringsStickers() const;
    void createStickersMenu();
    stage::Node* createMarker(const ColorDescriptor& color);
    void liftMarker(stage::Node& picture, bool lifted);
    void moveMenu(bool raised, float delay, float seconds);

    Outlet<> _menusNode{*this, "_menusNode"}, _menuMoveButton{*this, "_menuMoveButton"};
    Outlet<> _markersMenuNode{*this, "_markersMenuNode"}, _buttonsMenuNode{*this, "_buttonsMenuNode"};
    Outlet<> _stickersMenuNode{*this, "_stickersMenuNode", arcade::mayLack};
    Outlet<> _buttonsMenuPlaceHolder{*this, "_buttonsMenuPlaceHolder"};
    Button _bucketMenuItem{*this, "_bucketMenuItem", arcade::mayLack};
    Button _brushMenuItem{*this, "_brushMenuItem", arcade::mayLack};
    Button _stickersMenuItem{*this, "_stickersMenuItem", arcade::mayLack};
    Button _saveMenuItem{*this, "_saveMenuItem", arcade::mayLack};
    Button _moreAppsButton{*this, "_moreAppsButton", arcade::mayLack};
    Outlet<> _overlayPlaceHolder{*this, "_overlayPlaceHolder", arcade::mayLack};
    Outlet<> _blinkNodePlaceHolder{*this, "_blinkNodePlaceHolder", arcade::mayLack};
    Outlet<> _pupilsNodePlaceHolder{*this, "_pupilsNodePlaceHolder", arcade::mayLack};
    // Scene files name these too; nothing is done with them.
    Button _moreBrushesButton{*this, "_moreBrushesButton", arcade::mayLack};
    Button _backgroundsButtonMenuItem{*this, "_backgroundsButtonMenuItem", arcade::mayLack};
    Outlet<> _pallatePlaceHolder{*this, "_pallatePlaceHolder", arcade::mayLack};

    stage::Ptr<PaintSceneViewController> _viewController;
    stage::Ptr<WUSlideMenu> _markersSlideMenu, _stickersSlideMenu, _buttonsSlideMenu;
    stage::Weak<stage::Node> _customBrushColorLayer;
    std::vector<stage::Ptr<stage::Node>> _overlayAndEyes;
    std::vector<Pupil> _pupils;
};
