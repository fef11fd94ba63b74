/*
 * Sets up a character that can be recorded, before anything is recorded. The compound handler adds
 * the record button and makes touches on the character and its group play; a page worker adds the
 * image that shows there is something to play. Both only attach actions, which the manager of the
 * "recordable" action carries out. All of them find a recording by the name computed here from
 * page and character, so that name is the one link between recorder, button and playback.
 */
#include "Recordable.h"

#include <algorithm>

#include "BuildObjects.h"
#include "CCompundsFactory.h"
#include "CGamesHelper.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "CurrentPage.h"
#include "FindObjects.h"
#include "ForEachLayer.h"
#include "GameActionStructs.h"
#include "GameHelpers.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "IGraphicsInfoInterface.h"
#include "NewActions.h"
#include "Numbers.h"
#include "PageWorkers.h"
#include "Ranges.h"

using namespace CCreativeStructHelper;

// Defined next to the action's manager and declared only here, so both signatures have to be
// changed together.
void registerRecordableAction();

namespace Recordable {
namespace {

using Character = QzObjectStructCompoundRecordable;

auto tell(Character& character, RecordableCommand command) {
    return CGamesHelper::gameAction<QzActionStructRecordableObject>("recordable", command, &character);
}

// One id may belong to several objects of the page, and all of them are taken.
std::vector<QzObject*> groupOf(const Character& character, const QzScene& scene) {
    std::vector<QzObject*> objects;
    for (const std::string& id :
         qzUtils::getVectorFromRange(character.groupOfObjectsIdList.getStringSafely(0)))
        for (QzObject* found : getObjectsByQzId({id}, &scene)) objects.push_back(found);
    return objects;
}

// Pages may share the character, but each has a recording of its own: it is asked for when the page opens.
struct RecordButton : Declared<RecordButton, QzObject> {
    // The image list is refilled before the base class picks from it. A button on a shared layer
    // therefore shows "record again" only on pages that have a recording, and the plain image if
    // no image for recording again is set.
    unsigned getCurrentImageId(bool& isVisible) override {
        const QzScene* page = getCurrentScene();
        if (character && page) {
            const std::string again = character->recordImageRerecord.getString();
            const bool changes = !again.empty() && !recordingOf(*page, *character.get()).empty();
            image.clearStringList();
            image.setStringList(changes ? again : character->recordImageRecord.getString());
        }
        return QzObject::getCurrentImageId(isVisible);
    }
    // Weak, and tested above before use, so that the button does not rely on the character
    // outliving it.
    stage::Weak<const Character> character;
};

void CQZCompoundRecordable(Character& character, const CompoundPlace& place) {
    // With this store value the character gets neither a record button nor the touches that play
    // it.
    if (WUX::ConfigurationService::instance().getValue("store") == "amazon") return;
    auto& button = static_cast<RecordButton&>(*place.layer.add(std::make_unique<RecordButton>()));
    button.character = &character;
    button.basePosition = character.recordImagePos;
    button.setGenerated(true);
    if (character.interactionActionGroup) copyOfGroup(button, *character.interactionActionGroup);

    // Odd triggers start, even ones stop.
    group(button, "onTouchesBegan").then(tell(character, RecordableCommand::start)).get().runEvery.setInt(2);
    // Runs on touches and also on recorderStopped, which the manager posts when a start is
    // refused.
    QzActionsGroup& stop = notificationGroup(button, Notification::recorderStopped)
                               .orOn("onTouchesBegan")
                               .then(tell(character, RecordableCommand::stop))
                               .get();
    stop.runEvery.setInt(2);
    // The first run is at the second trigger; otherwise the touch that starts a recording would
    // stop it as well.
    stop.firstSequenceToRun.setInt(2);
    notificationGroup(button, Notification::hideRecordButtons).then(hide());
    notificationGroup(button, Notification::showRecordButtons).then(show());

    group(character, "onTouchesBegan").then(tell(character, RecordableCommand::play));
    for (QzObject* other : groupOf(character, place.scene))
        group(*other, "onTouchesBegan").then(tell(character, RecordableCommand::play));
}

// A child of the character, in the middle of its group and at its natural size.
QzObject& addPlayImageInTheMiddle(Character& character, const CompoundPlace& place) {
    IGraphicsInfoInterface& graphics =
        *CQZActionsInterfaces::ms_pContentController->getGraphicsInfoInterface();
    stage::Rect own;
    graphics.getSpriteBoundingBox(&place.scene, &place.layer, &character, own, false);
    // Grows from the character's own box by those of its group; objects whose box cannot be had
    // are left out.
    stage::Rect all = own;
    for (QzObject* other : groupOf(character, place.scene))
        if (stage::Rect box; graphics.getSpriteBoundingBox(&place.scene, &place.layer, other, box, false))
            all = all.united(box);

    // A scale of 0 counts as 1, since it is a divisor here and below.
    const float scale = character.scale.getFloat() == 0 ? 1 : character.scale.getFloat();
    // A child's place is measured from the character's origin and in its unscaled size. With the
    // origin at (100, 100), the middle of the group at (250, 200) and a scale of 0.5, it is (150,
    // 100) / 0.5 = (300, 200), which is then turned into percent.
    const auto [x, y] = locationToPercentage((stage::Point{all.midX(), all.midY()} - own.origin()) / scale);
    QzObject& play = *character.m_children.emplace_back(std::make_unique<QzObject>());
    play.image.setStringList(character.playImage.getString());
    play.basePosition.setPos({x, y});
    // Cancels the character's scale: 0.5 * 2 = 1.
    play.scale.setFloat(1 / scale);
    play.zOrder.setInt(1);
    return play;
}

void addPlayImage(Character& character, const CompoundPlace& place) {
    // On a shared layer the character comes by once for each page; the stored pointer keeps it
    // from getting a second image.
    if (character.playImage.getString().empty() || character.playImageObject) return;
    const bool isPlaced = !character.playImagePos.atDefault();
    QzObject& play =
        isPlaced ? addPicture(place.layer, character.playImage.getString(), character.playImagePos.getPos())
                 : addPlayImageInTheMiddle(character, place);
    play.setGenerated(true);
    // An image with a place of its own stays hidden until showPlayImage; one in the middle of the
    // group is visible from the start.
    play.visible.setBool(!isPlaced);
    character.playImageObject = &play;
    if (!character.playActionGroup) return;
    // The copied group answers to announceRecording, so it runs when a recording is found or has
    // just been made.
    copyOfGroup(play, *character.playActionGroup).onNotification(announceRecording);
    notificationGroup(play, showPlayImage).then(show());
    // On opening the page, init looks for a recording and posts both notices only if there is one.
    group(play, "automatic").then(tell(character, RecordableCommand::init));
}

void CRecordableWorker(QzScenes& book, QzScene& scene) {
    forEachLayer(&scene, [&](QzLayer& layer) {
        layer.forEachObject([&](QzObject& object) {
            if (auto* character = dynamic_cast<Character*>(&object))
                addPlayImage(*character, {book, scene, layer});
        });
    });
}

}  // namespace

// Position and page index keep characters with the same image apart, and the active image gives
// each look its own recording. Image "a/b.png" on page 3 with look 0 begins with "a_b_png_" and
// ends in "_3_0". Any change to this format means that recordings already stored are no longer
// found.
std::string calculateRecordedFile(const QzScene& scene, const Character& character) {
    const auto [x, y] = character.recordImagePos.getPos();
    std::string name = character.image.getStringSafely(0) + '_' + stage::sixDigits(x) + '_' +
                       stage::sixDigits(y) + '_' + std::to_string(scene.m_sceneIndex) + '_' +
                       std::to_string(character.activeImageIndex.getInt());
    // Slashes would make folders and dots would look like a file ending; those in the coordinates
    // are replaced too.
    std::ranges::replace_if(
        name, [](char letter) { return letter == '/' || letter == '.'; }, '_');
    return name;
}

std::string recordingOf(const QzScene& scene, const Character& character) {
    return WUX::CMService::getDocumentsSoundFile(calculateRecordedFile(scene, character));
}

}  // namespace Recordable

void registerRecordable() {
    CCompundsFactory::instance().add("recordable", Recordable::CQZCompoundRecordable);
    // The worker asks for the boxes of the objects to find the middle of a group, hence the pass.
    PageWorkers::add(Recordable::CRecordableWorker, PageWorkers::Pass::measuring);
    registerRecordableAction();
}
