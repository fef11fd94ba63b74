/*
 * Brings the layers of separately kept structures into the pages of a book or menu, and builds the
 * layer that asks whether to start again. mergeScenes shares the layers between pages by copying
 * pointers, while the debug menu's layers move to a single page. In both cases the source page is
 * left without layers, so it can be merged only once.
 */
#include "MergeBooks.h"

#include <algorithm>
#include <iterator>

#include "BuildObjects.h"
#include "FindLayers.h"
#include "ForEachLayer.h"
#include "GroupBuilder.h"
#include "NewActions.h"
#include "ScaleStructs.h"
#include "SoundStructs.h"

namespace {
void moveLayers(Layers& to, Layers& from) {
    std::move(from.begin(), from.end(), std::back_inserter(to));
    // The moved pointers are empty by now; clearing removes them from the source.
    from.clear();
}
}  // namespace

namespace CCreativeStructHelper {

void mergeScenes(QzScenes& book, QzScene& source, int start, const std::string& guard) {
    // The marks are set once, before the pages get their pointers: a page shares the layer itself,
    // so a change to it shows on all of them.
    for (const auto& layer : source.m_layers) layer->setGenerated(true);
    forEachLayer(&source, [](QzLayer& layer) { layer.m_isMenu = true; });
    // With −1 the loop ends after page 0.
    for (size_t i = 0; i < book.m_scenes.size() && (start != -1 || i == 0); ++i) {
        QzScene& scene = *book.m_scenes[i];
        // With `start` 2 and five pages, pages 0 and 1 get only the stars dialog and pages 2 to 4
        // get all layers. −1 has to be tested first, since as a size_t it would be larger than any
        // page index.
        const bool all = start == -1 || i >= size_t(start);
        const auto isGuard = [&](const auto& layer) { return layer->name.getString() == guard; };
        if (all && !guard.empty() && std::any_of(scene.m_layers.begin(), scene.m_layers.end(), isGuard))
            continue;
        std::copy_if(source.m_layers.begin(), source.m_layers.end(), std::back_inserter(scene.m_layers),
                     [&](const auto& layer) { return all || layer->name.getString() == "starsDialog"; });
    }
    source.m_layers.clear();
}

void mergeTransistionInfo(QzScenes& book, const QzScenes& pageControl) {
    // Overwrites what the book had, whatever page control holds.
    book.transactionNext.setEnum(pageControl.transactionNext.getEnum());
    book.transactionPrev.setEnum(pageControl.transactionPrev.getEnum());
    book.transactionNextTime.setFloat(pageControl.transactionNextTime.getFloat());
    book.transactionPrevTime.setFloat(pageControl.transactionPrevTime.getFloat());
}

void addDebugMenuToMenuStructure(QzScenes& menu, QzScenes& debugMenu) {
    if (debugMenu.m_scenes.empty()) return;
    // The menu needs a page to take the layers; only the first page of the debug menu is moved.
    if (menu.m_scenes.empty()) menu.add(std::make_unique<QzScene>());
    moveLayers(menu.m_scenes[0]->m_layers, debugMenu.m_scenes[0]->m_layers);
}

void addPagesLayerToMenuStructure(QzScenes& menu) {
    // One such layer on any page is enough; a menu without pages gets none.
    for (const auto& scene : menu.m_scenes)
        if (getLayer(scene.get(), "pagesLayer")) return;
    if (!menu.m_scenes.empty()) addClosedLayer(*menu.m_scenes[0], "pagesLayer");
}

QzLayer& addClosedLayer(QzScene& scene, const std::string& name) {
    QzLayer& layer = addLayer(scene, name);
    layer.loadAtInit.setBool(false);
    return layer;
}

void buildRestartLayer(QzScene& scene) {
    constexpr const char* asking = "backFromBackground";
    constexpr int currentScene = 1000000;
    QzLayer& layer = addClosedLayer(scene, "restartLayer");

    // Covers the whole window with an area that answers touches but has no actions.
    group(addTouchArea(layer, "BlockingObject", 0, 100, 0, 100), "onTouchesBegan");

    // Plays as the layer appears. It sets the variable to 1, and both answers set it back to 0.
    group(addPicture(layer, "goToStartDialog.jpg", {50, 50}), "automatic")
        .then(action<QzActionStructWidthHeigth>("adjustImage",
                                                [](auto& a) {
                                                    a.actionWidth.setFloat(68.3f);
                                                    a.actionHeigth.setFloat(40.3f);
                                                }),
              show(), setVariable(asking, "1"), notify(Notification::panelMakesRoom),
              action<QzActionStructSoundInfo>("stopSound",
                                              [](auto& a) { a.data.setString("stopSoundOnAllObjects"); }));

    // The areas for the two answers lie side by side on the picture: 19 to 47 and 53 to 81 across,
    // both 34 to 45 up.
    group(addTouchArea(layer, "YES", 19, 47, 34, 45), "onTouchesBegan")
        .then(goToScene(0), setVariable(asking, "0"));
    // The layer is closed by name and the move goes to the page that is already open.
    group(addTouchArea(layer, "NO", 53, 81, 34, 45), "onTouchesBegan")
        .then(unloadLayer("restartLayer"), goToScene(currentScene), setVariable(asking, "0"));
}

}  // namespace CCreativeStructHelper
