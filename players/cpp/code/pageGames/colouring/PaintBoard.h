#pragma once

#include <array>

#include "NewActions.h"
#include "Values.h"

// What the builder and the managers of the colouring game and the designer agree on. Places are percentages
// of the window.
namespace paintBoard {

constexpr const char* sceneName = "paint_game";  // of the game; the designer opens over its own page

constexpr const char *boardLayer = "paintGameDrawingBoard", *decorationsLayer = "paintGameDecorations",
                     *arrowsLayer = "paintGamePageSelection", *paletteLayer = "paintGameColorPalette",
                     *stickersLayer = "paintGameStickers", *brushesLayer = "paintGameBrushes",
                     *settingsLayer = "paintGameSettings";

// Which column is shown, as the variable "paint_mode" tells.
enum Mode { colorMode, stickersMode, brushMode, settingsMode };
constexpr const char* panelOf[]{paletteLayer, stickersLayer, brushesLayer, settingsLayer};

enum : int { fillBrush = -2, eraser = -1 };  // values of "active_brush" beside those of "qzBrushImage"

// Notifications
constexpr const char *panelOpens = "2747", *pencilChosen = "2748", *pageShown = "2749", *modeChanged = "2757",
                     *brushChosen = "2758", *showDesigner = "showDesigner", *closeGame = "2746";

constexpr stage::Rect drawingArea{30.815f, 18.489f, 67.285f, 79.111f};
constexpr Percentages designerCentre{63.665f, 53.84f};

// One pencil each.
constexpr std::array<stage::Color3, 65> palette{{
    // clang-format off
    {255, 56, 0}, {255, 103, 8}, {253, 229, 0}, {255, 190, 0}, {255, 220, 0},
    {255, 255, 0}, {223, 255, 0}, {167, 252, 0}, {124, 252, 0}, {80, 200, 15},
    {23, 167, 37}, {0, 120, 50}, {0, 66, 17}, {0, 30, 17}, {1, 95, 50},
    {2, 150, 52}, {3, 192, 60}, {0, 255, 111}, {127, 255, 212}, {0, 255, 255},
    {48, 213, 200}, {30, 165, 165}, {0, 123, 167}, {0, 51, 153}, {24, 42, 113},
    {0, 35, 102}, {0, 33, 71}, {14, 17, 56}, {30, 16, 89}, {49, 12, 90},
    {105, 53, 156}, {143, 100, 200}, {181, 126, 220}, {210, 159, 220}, {251, 204, 231},
    {240, 155, 215}, {230, 85, 200}, {255, 0, 255}, {255, 0, 127}, {200, 15, 110},
    {165, 23, 100}, {130, 0, 96}, {76, 0, 31}, {101, 0, 11}, {128, 0, 0},
    {190, 0, 0}, {230, 15, 8}, {255, 0, 0}, {255, 87, 87}, {255, 163, 163},
    {255, 221, 221}, {0, 0, 0}, {50, 50, 50}, {100, 100, 100}, {175, 175, 175},
    {255, 255, 255}, {248, 238, 196}, {255, 179, 71}, {204, 119, 34}, {150, 75, 0},
    {123, 63, 0}, {100, 50, 10}, {50, 20, 20}, {116, 23, 14}, {180, 55, 11},
    // clang-format on
}};

}  // namespace paintBoard
