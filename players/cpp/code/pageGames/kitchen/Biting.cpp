/*
 * Lets the player eat a picture bite by bite on a page of its own. The compound's object shows
 * nothing itself: at page start it reloads two layers, which are built for each scene from the
 * same record. One holds a hidden label that takes the touches, the other an optional picture that
 * starts the page afresh. A touch on the label plays the reward and cuts the mask out in the same
 * step, while a repeated check, if switched on, watches how much has been eaten.
 */
#include "BuildObjects.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "CookingStructs.h"
#include "GameActionStructs.h"
#include "IGraphicInteface.h"
#include "ITouchPointProvider.h"
#include "Kitchen.h"
#include "LayerStructs.h"
#include "MaskStructs.h"
#include "MiscCallBacks.h"
#include "Node.h"
#include "ObjectSounds.h"
#include "SceneStructs.h"

// Each touch cuts a bite out of the pictures of a layer. "checkTransparent" tells when they are eaten.

namespace kitchen::biting {
namespace {
using namespace CCreativeStructHelper;

constexpr const char* foodAreaLayer = "bitingLayer";
constexpr const char* resetLayer = "bitingResetLayer";

void CQZCompoundBiting(QzObjectStructBiting& game, const CompoundPlace&) {
    game.type.setEnum("regularSprite");
    game.visible.setBool(false);
    // Both layers are unloaded before either is loaded again, and the food comes before the reset
    // layer because each load is a step of its own.
    group(game, "automatic")
        .then(unloadLayer(foodAreaLayer), unloadLayer(resetLayer))
        .then(loadLayer(foodAreaLayer))
        .then(loadLayer(resetLayer));
}

void addFoodArea(const QzObjectStructBiting& game, QzLayer& layer) {
    QzObject& area = addHiddenLabel(layer, "dummy object for biting");
    // The label takes over the four corners, so touches count on the same quadrilateral that the
    // record describes, even if it isn't a rectangle.
    for (const auto corner :
         {&QzObject::topLeftX, &QzObject::topLeftY, &QzObject::topRightX, &QzObject::topRightY,
          &QzObject::bottomLeftX, &QzObject::bottomLeftY, &QzObject::bottomRightX, &QzObject::bottomRightY})
        area.*corner = game.*corner;

    // A value of 40 or 80 gives the same check against 95, and 0 leaves the group out.
    if (game.percentageCompleted.getFloat() != 0)  // content only switches the test on
        group(area, "automatic")
            .every(1)
            .then(action<QzActionStructTransparentCheck>("checkTransparent", [&](auto& a) {
                a.data.setString(game.name.getString());
                a.percentageCompleted.setFloat(95);
            }));

    auto reward = action<QzActionStructBiting>("bitingAction");
    reward->successSoundList = game.successSoundList;
    reward->successParticle = game.successParticle;
    auto cut = action<QzActionStructMask>("mask");
    cut->name.setString(game.name.getString());
    if (game.maskImage.getStringListSize()) cut->image.setStringList(game.maskImage.getStringSafely(0));
    group(area, "onTouchesBegan").then(std::move(reward), std::move(cut));
}

// It opens its page again.
void addResetButton(const QzObjectStructBiting& game, QzLayer& layer, const std::string& page) {
    group(addPicture(layer, game.image.getStringSafely(0), game.basePosition.getPos()), "onTouchesBegan")
        .then(playSound(game.resetSound.getString()))
        .then(delay(0.2f))
        .then(action<QzActionStructMoveToScene>(
            "moveToScene", [&](auto& a) { a.sceneName.setString(page.empty() ? "bitingScene" : page); }));
}

// The reset layer is added even without a picture for the button, so the name that the compound
// loads at page start exists in either case.
void addBitingLayers(QzObjectStructBiting& game, const CompoundPlace& place) {
    addFoodArea(game, addLayer(place.scene, foodAreaLayer));
    QzLayer& buttons = addLayer(place.scene, resetLayer);
    if (game.image.getStringListSize()) addResetButton(game, buttons, place.scene.name.getString());
}

// The sound needs no touch point and comes first; the particles are left out if the engine, its
// main layer or the touch is missing.
void CQZBiting(const QzActionStructBiting& data, const ActionInfo& info) {
    playSoundOf(info.pQzObject.get(), MiscCallBacks::anyOf(data.successSoundList));

    stage::Point point;
    const ITouchPointProvider* touch = CQZActionsInterfaces::ms_pTouchPointProvider;
    const IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    // The touch is asked last because it fills in the point, which is read only after a true
    // answer.
    if (stage::Node* page = engine ? engine->getMainLayer() : nullptr;
        page && touch && touch->getTouchPoint(point))
        MiscCallBacks::addParticles(data.successParticle.getString(), info.pQzObject.get(), page, 100,
                                    page->toNode(point));
}

}  // namespace
}  // namespace kitchen::biting

void registerBiting() {
    using namespace kitchen::biting;
    // One name has two entries: this one prepares the compound's object, the next one adds the
    // layers to a scene.
    CCompundsFactory::instance().add("compoundBiting", CQZCompoundBiting);
    CCompundsFactory::instance().addForEachScene("compoundBiting", addBitingLayers);
    CActionsFactory::instance().add("bitingAction", CQZBiting);
}
