/*
 * Adds a hidden dialog layer to a scene, with a blocker, a panel, two answers and a close button.
 * It starts at scale 0 and springs open by its automatic group once it is loaded. Each way out
 * ends by unloading the layer by its name.
 */
#include "CAreYouSureDialogHelper.h"

#include "BuildObjects.h"
#include "CannedGroups.h"
#include "FindLayers.h"
#include "GameActionStructs.h"
#include "NewActions.h"
#include "OwnPictures.h"
#include "QzDialogLayer.h"

using namespace CCreativeStructHelper;

void CAreYouSureDialogHelper::buildDialog(QzScene& scene) {
    if (getLayer(&scene, layerName)) return;
    const std::string folder = "platform/games/paint/", tap = folder + "button_tap_new.mp3",
                      panel = folder + "AreYouSureBackground.png";
    QzLayer& dialog = *scene.m_layers.emplace_back(std::make_shared<QzDialogLayer>());
    dialog.setGenerated(true);
    dialog.name.setString(layerName);
    dialog.loadAtInit.setBool(false);
    dialog.scale.setFloat(0);

    // The group has no steps; it is there to take touches, so that nothing beneath the dialog gets
    // them.
    group(addTouchArea(dialog, "BlockingObject", 0, 100, 0, 100), "onTouchesBegan");
    const stage::Size size = panelSizeBy({80, 75}, {22.8f, 28});
    group(addPanel(dialog, panel, {50, 50}, size, 44), "automatic").onLayer().then(springy(scaleTo(1, 0.5f)));
    if (isOwnPicture(panel)) addPicture(dialog, folder + "AreYouSureQuestion.png", {50, 61.2f});

    const auto addAnswer = [&](const char* image, float x) {  // the dialog goes while the button bounces
        QzObject& button = addPicture(dialog, folder + image, {x, 33});
        addButtonAnimation(group(button, "onTouchesBegan"), tap, false, 1);
        return group(button, "onTouchesBegan")
            .onLayer()
            .then(delay(0.5f))
            .then(eased(scaleTo(0, 0.5f), "easeBackIn"));
    };
    addAnswer("AreYouSureNo.png", 37).then(unloadLayer(layerName));
    // Erasing starts when the dialog has shrunk to nothing, 1 second after the touch. The layer
    // stays loaded for 2 more seconds.
    addAnswer("AreYouSureYes.png", 63)
        .then(action<QzActionStructPaintGame>("paintGame",
                                              [](auto& a) { a.command = PaintGameCommand::erase; }))
        .then(delay(2))
        .then(unloadLayer(layerName));

    QzObject& close = addPicture(dialog, folder + "AreYouSureClose.png", {80, 75});
    group(close, "onTouchesBegan")
        .onLayer()
        .then(eased(scaleTo(0, 0.5f), "easeBackIn"), playSound(tap))
        .then(unloadLayer(layerName));
    // In the background there is no one to watch, so the layer goes without shrinking first.
    notificationGroup(close, "applicationEnterBackground").then(unloadLayer(layerName));
}
