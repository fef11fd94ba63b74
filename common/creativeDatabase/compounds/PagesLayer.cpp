/*
 * Builds the strip of thumbnails anew on each call: it removes what the last build left, chooses
 * the pages, and sets their pictures side by side just beyond the upper or lower edge of the
 * window. The layer itself then moves, for sliding in and out as well as for scrolling, so the
 * thumbnails keep their places on it. Two script variables carry the state between touches:
 * whether a finger is dragging, and whether the strip is open.
 */
#include "PagesLayer.h"

#include <algorithm>

#include "BuildObjects.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ContentLanguages.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "IGraphicsInfoInterface.h"
#include "NewActions.h"
#include "OwnPictures.h"
#include "qzLog.h"

using namespace CCreativeStructHelper;

namespace {

constexpr const char* builtForStrip = "12800";  // the id of all that the next build removes
constexpr const char *isMoving = "isMoving", *stripIsOpen = "pagesLayerIsOpen";

QzObject& mark(QzObject& object) {
    object.setGenerated(true);
    object.id.setString(builtForStrip);
    return object;
}

float adjustFontSize(const QzScenes& book, float size) { return size * ownPictureScale(book.pageSize()); }

// Tells a tap from a drag by isMoving. A moving finger drags the layer and sets it to 1; when the
// finger is lifted, 1 lets the strip scroll on and resets it, while 0 means a tap, which hides the
// strip and opens the page.
void addThumbnailGroups(QzObject& thumbnail, int page) {
    auto follow = action<QzActionStructLayerInfo>("moveToTouchX");
    follow->variable.setString(isMoving);
    follow->variableOperator = std::make_unique<QzOperator>();
    follow->variableOperator->constant.setString("1");

    group(thumbnail, "onTouchesBegan").then(action("smoothScrollStop"), delay(0));
    group(thumbnail, "onTouchesMoved").onLayer().then(std::move(follow));
    group(thumbnail, "onTouchesEnded")
        .onLayer()
        .whenIs(isMoving, 1)
        .then(setVariable(isMoving, "0"), action<QzActionStructLayerInfo>("smoothScrollX"));
    group(thumbnail, "onTouchesEnded")
        .onLayer()
        .whenIs(isMoving, 0)
        .then(hide())
        .then(unloadLayer(PagesLayer::name), goToScene(page));
}

void addStripMover(QzLayer& layer, float way) {
    QzObject& mover = mark(addHiddenLabel(layer, "dummyLayerMover"));
    mover.basePosition.setPos({50, 50});
    group(mover, "automatic").then(setVariable(isMoving, "0"));
    notificationGroup(mover, PagesLayer::slideIn)
        .onLayer()
        .then(moveBy({0, way}, 0.5f), setVariable(stripIsOpen, "1"));
    // Both slides are relative moves, so closing is tied to the variable: without it, a strip that
    // is already outside would move further away.
    notificationGroup(mover, PagesLayer::slideOut)
        .onLayer()
        .whenIs(stripIsOpen, 1)
        .then(moveBy({0, -way}, 0.5f), setVariable(stripIsOpen, "0"));
}

}  // namespace

void CreativeStruct::BuildMenuPagesLayer::buildPagesLayer(QzLayer& layer) {
    qzPrint("In building pages");
    const IContentController& player = *CQZActionsInterfaces::ms_pContentController;
    const QzScenes& book = *player.getScenes();
    QzScene& current = *player.getCurrentScene();
    IGraphicsInfoInterface& graphics = *player.getGraphicsInfoInterface();
    layer.fontType.setEnum("Georgia");
    layer.fontSize.setFloat(adjustFontSize(book, 40));
    // Without this, loading the layer a second time would put a second strip on top of the first.
    layer.forEachObject([&](QzObject& object) {
        if (object.id.getString() == builtForStrip) layer.remove(object);
    });

    std::vector<const QzScene*> pages;
    for (const auto& scene : book.m_scenes)
        if (!scene->thumbnail.getString().empty() && isPageInPagesFilter(current, scene->m_sceneIndex))
            pages.push_back(scene.get());

    const bool fromRight = CCreativeStructLanguageHelper::isPageTurnDirectionFromLeft(book);
    const bool atTop = book.menuPosition.getEnum() == valueOf(CPositionEnumData, "up");
    const float scaleX = book.menuPagesScaleWidth.getFloat(), scaleY = book.menuPagesScaleHeight.getFloat();
    // Turns a distance from the window's edge into a height in percent: a depth of 10 gives 110 at
    // the top and -10 at the bottom.
    const auto outside = [&](float depth) { return atTop ? 100 + depth : -depth; };
    stage::Point size;  // in percent; the first thumbnail's counts for all
    float rightEnd = 0;
    for (size_t slot = 0; slot < pages.size(); ++slot) {
        // From the right the order is reversed: of 5 pages, slot 0 takes number 4 and slot 4 takes
        // number 0.
        const size_t number = fromRight ? pages.size() - 1 - slot : slot;
        const std::string file = WUX::CMService::lookForFile(pages[number]->thumbnail.getString());
        if (file.empty()) continue;  // its slot stays empty

        qzPrint("BuildMenuPagesLayer::CreatePagesLayer - %s %d", current.menuPagesList.getString().c_str(),
                pages[number]->m_sceneIndex);
        QzObject& thumbnail = mark(addPicture(layer, file, {}));
        // Measured before the thumbnail gets its scale, so the scale is multiplied in here. Later
        // thumbnails skip the measuring because size.x is no longer 0.
        if (stage::Rect box;
            size.x == 0 && graphics.getSpriteBoundingBox(&current, &layer, &thumbnail, box, true))
            size = locationToPercentage({box.width * scaleX, box.height * scaleY});
        // With a width of 15 and a gap of 1, slot 2 starts at 32, has its middle at 39.5 and ends
        // at 47.
        const float left = float(slot) * (size.x + book.pagesMenuGap.getFloat());
        rightEnd = left + size.x;
        thumbnail.scaleX.setFloat(scaleX);
        thumbnail.scaleY.setFloat(scaleY);
        thumbnail.basePosition.setPos({left + size.x / 2, outside(size.y / 2)});
        addThumbnailGroups(thumbnail, pages[number]->m_sceneIndex);

        // The first page of the list bears no number. The labels count the pages in the strip, not
        // the scenes of the book, so pages left out make no gaps.
        if (number == 0) continue;
        QzObject& label = mark(*createAndAddNewObject(layer, valueOf(CObjectsTypeEnumData, "lable")));
        label.image.setStringList(std::to_string(number));
        label.enabled.setBool(false);
        label.basePosition.setPos({left + 0.175f * size.x, outside(0.8f * size.y)});
    }

    // Shifts the layer so that the last thumbnail ends at 100: a strip that ends at 160 moves by
    // -60, one that ends at 60 by 40.
    if (fromRight)  // the first page stands at the right edge
        group(mark(addHiddenLabel(layer, "dummy")), "automatic")
            .onLayer()
            .then(moveTo({100 - rightEnd, 0}, 0));
    // The sign leads into the window: down from the top edge, up from the bottom.
    addStripMover(layer, atTop ? -20 : 20);
    qzPrint("After building pages");
}
