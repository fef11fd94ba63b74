#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

// Columns from `left` to before `right`, rows from `bottom` to before `top`.
struct PixelArea {
    int left = 0, bottom = 0, right = 0, top = 0;
    bool contains(int x, int y) const { return x >= left && x < right && y >= bottom && y < top; }
};

enum class Neighbours { sides, sidesAndCorners };

// Lets colour flow from a pixel, and no further than the area. `reach(x, y)` is called once for the first
// pixel and for each one that the colour gets to. It paints the pixel if it likes, and answers whether the
// colour flows on from there.
template <class Reach>
void floodFill(const PixelArea& area, int startX, int startY, Neighbours neighbours, Reach reach) {
    if (!area.contains(startX, startY)) return;
    struct Span {  // of pixels from which the colour flows on
        int y, first, last;
    };
    std::vector<Span> open;
    const size_t width = area.right - area.left;
    std::vector<uint8_t> reached(width * (area.top - area.bottom));

    const auto flowInto = [&](int y, int first, int last) {
        if (y < area.bottom || y >= area.top) return;
        uint8_t* const row = reached.data() + (y - area.bottom) * width;
        const auto flows = [&](int x) {
            if (x < area.left || x >= area.right || row[x - area.left]) return false;
            row[x - area.left] = 1;
            return static_cast<bool>(reach(x, y));
        };
        for (int x = first; x <= last; ++x) {
            if (!flows(x)) continue;
            int left = x;
            while (flows(left - 1)) --left;
            while (flows(x + 1)) ++x;
            open.push_back({y, left, x});
        }
    };

    const int corner = neighbours == Neighbours::sidesAndCorners;
    flowInto(startY, startX, startX);
    while (!open.empty()) {
        const Span span = open.back();
        open.pop_back();
        flowInto(span.y + 1, span.first - corner, span.last + corner);
        flowInto(span.y - 1, span.first - corner, span.last + corner);
    }
}
