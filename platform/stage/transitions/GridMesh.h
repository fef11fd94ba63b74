#pragma once

#include <cstddef>
#include <vector>

#include "Values.h"

namespace stage {

class Renderer;
class Texture;

// A flat picture as a grid whose crossings can be moved: pages bend, turn and slide with it. What is bent is
// shaded, throws a shadow, and shows its paper from behind.
class GridMesh {
public:
    void init(int columns, int rows, Size size);  // everything at rest
    int columns() const { return m_columns; }
    int rows() const { return m_rows; }
    Size size() const { return m_size; }

    // i counts from 0 on the left to `columns`, j from 0 at the bottom to `rows`. Heights (z) are a seventh
    // of the real ones: a page seen from so near would be torn apart by its perspective.
    Vec3 rest(int i, int j) const;
    Vec3& vertex(int i, int j) { return m_vertices[index(i, j)]; }
    static constexpr float flattened = 7;
    void move(float x, float y);
    void mirror();  // bent from the other side, and lit from there
    // How much is left of a cell's width and height, for pages that go tile by tile.
    Point& share(int i, int j) { return m_shares[index(i, j)]; }

    // The texture is one that was drawn into: its first row is at the bottom.
    void draw(Renderer& renderer, Texture* texture, uint8_t opacity) const;

private:
    size_t index(int i, int j) const { return static_cast<size_t>(j) * (m_columns + 1) + i; }
    const Vec3& at(int i, int j) const { return m_vertices[index(i, j)]; }
    bool seenFromBehind(int i, int j) const;
    float light(int i, int j, bool behind) const;
    void drawCell(Renderer& renderer, Texture* texture, const std::vector<float>& lights, int i, int j,
                  Color3 color, float opacity) const;
    void drawShadowBeside(Renderer& renderer) const;
    void drawShadowOfEdge(Renderer& renderer, int edge, int inner) const;

    int m_columns = 0, m_rows = 0;
    Size m_size;
    bool m_mirrored = false;
    std::vector<Vec3> m_vertices;
    std::vector<Point> m_shares;
};

}  // namespace stage
