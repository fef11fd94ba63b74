/*
 * Settles which layer lies above another and which gets touches first. Layers whose names are in
 * the table have fixed places from 2155 up, and other layers keep the z order they were given.
 * initLayersZOrder gives out those ordinary numbers in page order, parents before their sublayers,
 * and getLayerPriority turns a z order into a touch priority that falls as the layer rises.
 */
#include "SpecialLayers.h"

#include <algorithm>
#include <climits>

namespace {
// From bottom to top.
constexpr Names layersZorder{{{"loadSavedLayer", 2155},
                              "loadSavedLayerThumbs",
                              "loadSavedLayerCloseLayer",
                              "selectionDialogLayer",
                              "selectionDialogThumbnailsLayer",
                              "selectionDialogCoseLayer",
                              "RecordNew",
                              "findItemInSceneLayer",
                              "puzzleButtonLayer",
                              "dressUpLayer",
                              "jigsawPuzzleBoardLayer",
                              "jigsawPuzzlePiecesLayer",
                              "puzzleDeckItemsLayer",
                              "jigsawPuzzleDeckLayer",
                              "dressUpLayerDeck",
                              "dressUpCategoriesBgLayer",
                              "dressUpCategoriesLayer",
                              "dressUpCategoriesArrowsLayer",
                              "puzzleArrowsLayer",
                              "jigsawPuzzleSelectionDialogLayer",
                              "jigsawPuzzleSelectionDialogThumbnailsLayer",
                              "jigsawPuzzleSelectionDialogCoseLayer",
                              "bitingLayer",
                              "bitingResetLayer",
                              "memoryGameGameBoard",
                              "memoryGameComplete",
                              "countingGameGameBoard",
                              "countingGameComplete",
                              "helthButtonLayer",
                              "helthPanelLayer",
                              "actionsMenuLayer",
                              "languagesMenuLayer",
                              "languagesMenuIconsLayer",
                              "languagesMenuButtonsLayer",
                              "gamesMenuLayerFull",
                              "gamesMenuLayer",
                              "readAlongLayer",
                              "pageControlLayer",
                              "slideMenu",
                              "paintGameDrawingBoard",
                              "paintGameDecorations",
                              "paintGameColorPalette",
                              "paintGameBrushes",
                              "paintGameSettings",
                              "paintGameStickers",
                              "paintGamePageSelection",
                              "areYouSureDialogLayer",
                              "paintSelectionDialogLayer",
                              "paintSelectionDialogThumbnailsLayer",
                              "paintSelectionDialogCloseLayer",
                              "debugMenu",
                              "achievementsDialogLayer",
                              "starsDialog",
                              "webViewLayer",
                              "pagesLayer",
                              {"appShelfLayer", 2213},
                              "appShelfBlockerLayer",
                              "appShelfMainLayer",
                              "exitDialogLayer",
                              "takePictureTogether",
                              "takePictureTogetherButtons",
                              "photoSavedMessageBoxLayer",
                              "messageBox",
                              "analyticsLayer"}};
// A name without a number of its own follows the one before it by 1, so adding or losing a name
// shifts those behind it. From appShelfLayer at 2213, analyticsLayer is the eighth name on, hence
// 2221. A changed count before pagesLayer or after appShelfLayer stops the build here; the gap
// between these two, 2210 to 2212, is not checked.
static_assert(valueOf(layersZorder, "pagesLayer") == 2209 && valueOf(layersZorder, "analyticsLayer") == 2221);
}  // namespace

namespace CCreativeStructHelper {

int getLayerZorder(int zOrder, const std::string& name) {
    // The table answers -1 for a name it does not have, so no entry may ever have that number.
    const int fixed = layersZorder.resolve(name);
    return fixed == -1 ? zOrder : fixed;
}

// Z order 2 gives 999, 1000 gives 1, 1001 gives -1 and 2221 gives -1221: the base changes between
// 1000 and 1001 so that 0 is left out while the order stays strict. The lower bound on the z order
// keeps the subtraction from overflowing, as the largest result is exactly INT_MAX.
int getLayerPriority(int zOrder) { return (zOrder <= 1000 ? 1001 : 1000) - std::max(zOrder, 1001 - INT_MAX); }

int initLayersZOrder(const Layers& layers, int last) {
    for (const auto& layer : layers) {
        // Such a layer uses up no number, and its sublayers are not numbered either.
        if (layer->m_bKeepsZOrder) continue;
        // Numbers only ever rise. If the last one was 5, a new layer gets 6, but one that has 9
        // from another page keeps 9 and the next gets 10.
        last = layer->m_zOrder = std::max(layer->m_zOrder, last + 1);
        // Sublayers come directly after their parent, so the next sibling lies above the whole
        // subtree.
        last = initLayersZOrder(layer->m_subLayers, last);
    }
    return last;
}

}  // namespace CCreativeStructHelper
