/*
 * Connects the type names used for special objects with the classes behind them. One registry gets
 * the record classes; the other gets expanders, which finish a record by setting up its modes,
 * actions or layers. Four of the names have a record and no expander here, and one has an expander
 * and no record.
 */
#include "SpecialObjects.h"

#include "CCompundsFactory.h"
#include "GameStructs.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "QzCannon.h"
#include "QzObjectStructDataBoundLabel.h"
#include "QzProgressView.h"
#include "QzTimer.h"
#include "QzTransformableObject.h"
#include "TakePicTogetherObject.h"
#include "TossableObject.h"

void registerSpecialObjects() {
    auto& objects = CCreativeStructObjectsFactory::instance();
    objects.add<QzTransformableObject>("transformable");
    objects.add<QzTimer>("timer");
    objects.add<QzProgressView>("progress");
    objects.add<QzCannon>("cannon");
    objects.add<TakePicTogetherObject>("takePictureTogether");
    objects.add<TossableObject>("tossableObject");
    objects.add<QzTarget>("target");
    objects.add<QzObjectStructDataBoundLabel>("dataBoundLabel");

    auto& compounds = CCompundsFactory::instance();
    compounds.add<QzTransformableObject>(
        "transformable", [](auto& picture, auto& place) { picture.initTranformationMode(place.scene); });
    compounds.add<QzTimer>("timer", [](auto& timer, auto&) { timer.init(); });
    compounds.add<QzCannon>("cannon", [](auto& cannon, auto&) { cannon.init(); });
    // This expander ties the object's notification to show(). The one below writes the two layers
    // that show() loads, so the camera overlay needs both.
    compounds.add<TakePicTogetherObject>("takePictureTogether",
                                         [](auto& camera, auto&) { camera.callShowWhenNotified(); });
    compounds.addForEachScene<TakePicTogetherObject>(
        "takePictureTogether", [](auto& camera, auto& place) { camera.init(place.scene); });
    // The expander gives the button one action, which opens the dialog on a touch.
    compounds.add<QzObjectStructSelectionDialog>("compoundSelectionDialog", [](auto& button, auto&) {
        group(button, "onTouchesBegan").then(action("openSelectionDialog"));
    });
}
