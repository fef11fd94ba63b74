/*
 * Ties the names used in content to the record types of games, menus, instruments and panels,
 * through the one shared factory of objects. The registration has to run before that factory is
 * asked for one of them. The counting game also has its action group to report: both of its
 * methods join what the group contributes to what the inherited version gives.
 */
#include "BoardStructs.h"

#include "BookshelfStructs.h"
#include "CleaningStructs.h"
#include "MenuStructs.h"
#include "MusicStructs.h"
#include "PanelStructs.h"
#include "QzObjectStructPaintGame.h"
#include "StructFactories.h"
#include "XmlText.h"

void registerBoardStructs() {
    auto& objects = CCreativeStructObjectsFactory::instance();
    objects.add<QzObjectStructDelayedItem>("delayed");
    objects.add<QzObjectActivityIndicator>("activityIndicator");
    objects.add<QzObjectStructBookshelfTab>("BookshelfTab");
    objects.add<QzObjectStructCompoundBookshelfItem>("compoundBookshelfItem");
    objects.add<QzObjectStructCompoundMainMenu>("compoundMainMenu");
    objects.add<QzObjectStructGamesMenu>("gamesMenu");
    objects.add<QzObjectStructActionsMenu>("actionsMenu");
    objects.add<QzObjectStructMenu>("menu");
    objects.add<QzObjectStructCompoundMusicalInstrument>("compoundMusicalInstruments");
    objects.add<QzObjectStructCompoundRecordable>("recordable");
    objects.add<QzObjectStructFindItemInScene>("findItemInScene");
    objects.add<QzObjectStructCountingGame>("countingGame");
    objects.add<QzObjectStructMemoryGame>("memoryGame");
    objects.add<QzObjectStructPaintGame>("paintGame paintDesigner");
    objects.add<QzObjectStructStarsDialog>(45);
    objects.add<QzObjectStructCountdown>("countdown");
    objects.add<QzObjectStructDirt>("dirtObject");
    objects.add<QzObjectStructCleanObject>("cleanToolObject");
    objects.add<QzObjectStructBlockingViewObject>("blockingViewObject");
    objects.add<QzObjectStructAdsBlockingBanner>("adsBlockingBanner");
}

// The row shows the element's name and links it to the section "#ActionGroup".
std::string QzObjectStructCountingGame::getChildren() const {
    return Declared::getChildren() +
           childRow("qzInteractionActionGroup", "ActionGroup", "Holds a group for each item to count");
}

// The group is optional, hence the test. It gets this record along with the list, and the record's
// own files follow after the group's.
void QzObjectStructCountingGame::AddResourcesToList(FileList& files) const {
    if (interactionActionGroup) interactionActionGroup->addFiles(*this, files);
    Declared::AddResourcesToList(files);
}
