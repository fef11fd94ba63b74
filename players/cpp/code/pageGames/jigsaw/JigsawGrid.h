#pragma once

#include <string>

#include "Values.h"

// How a picture is cut. Pieces count from 0, row by row from the upper left one. A piece is two cells wide
// and high, with its own cell in the middle, which leaves room for its knobs.
struct JigsawGrid {
    int columns, rows;

    // The pictures of a game get 4, 6, 9 and 12 pieces in turn.
    static JigsawGrid ofPicture(size_t index) {
        constexpr JigsawGrid grids[] = {{2, 2}, {3, 2}, {3, 3}, {4, 3}};
        return grids[index % std::size(grids)];
    }

    int pieces() const { return columns * rows; }

    // "full" is the outline of all pieces, "full_TN" for thumbnails. A piece's mask has the size of "full".
    std::string mask(const std::string& name) const {
        return "platform/games/jigsaw/masks/Puzzle_" + std::to_string(columns) + "_" + std::to_string(rows) +
               "/" + name + ".png";
    }
    std::string mask(int piece) const { return mask(std::to_string(piece + 1)); }

    // Of a whole that covers this rectangle
    stage::Rect calcJigsawPuzzlePartRect(stage::Rect whole, int piece) const {
        const float width = whole.width / float(columns), height = whole.height / float(rows);
        return {whole.x + (float(piece % columns) - 0.5f) * width,
                whole.y + (float(rows - 1 - piece / columns) - 0.5f) * height, 2 * width, 2 * height};
    }

    // The size of the piece, and where in it the middle of the whole lies.
    stage::Rect calcJigsawPuzzlePartRectRelToRect(stage::Size whole, int piece) const {
        const stage::Rect part = calcJigsawPuzzlePartRect({0, 0, whole.width, whole.height}, piece);
        return {whole.width / 2 - part.x, whole.height / 2 - part.y, part.width, part.height};
    }
};
