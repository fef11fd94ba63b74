#pragma once

#include <cstddef>
#include <vector>

#include "Values.h"

namespace stage {

class Renderer;
class Texture;

// A flat picture as a grid whose crossings can be moved: pages bend, turn and slide with it.
class GridMesh {
public:
    void init(int columns, int rows, Size size);  // everything at rest
    int columns() const { return m_columns; }
    int rows() const { return m_rows; }

    // i counts from 0 on the left to `columns`, j from 0 at the bottom to `rows`.
    Vec3 rest(int i, int j) const;
    Vec3& vertex(int i, int j) { return m_vertices[index(i, j)]; }
    void move(float x, float y);

    // The texture is one that was drawn into: its first row is at the bottom.
    void draw(Renderer& renderer, Texture* texture, uint8_t opacity) const;

private:
    size_t index(int i, int j) const { return static_cast<size_t>(j) * (m_columns + 1) + i; }

    int m_columns = 0, m_rows = 0;
    Size m_size;
    std::vector<Vec3> m_vertices;
};

}  // namespace stage
