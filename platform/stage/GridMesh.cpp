/*
 * Keeps a grid of movable points and draws it as textured quads. init lays the points out at rest,
 * and draw pairs their current places with texture coordinates fixed to the grid, so the picture
 * stretches with them. At least one column and one row are needed, as rest divides by both.
 */
#include "GridMesh.h"

#include "Image.h"
#include "Renderer.h"

namespace stage {

void GridMesh::init(int columns, int rows, Size size) {
    m_columns = columns;
    m_rows = rows;
    m_size = size;
    m_vertices.clear();
    // Row by row from the bottom, as index() counts: with 2 columns, (0, 1) is point 3.
    for (int j = 0; j <= rows; ++j)
        for (int i = 0; i <= columns; ++i) m_vertices.push_back(rest(i, j));
}

Vec3 GridMesh::rest(int i, int j) const {
    return {m_size.width * static_cast<float>(i) / static_cast<float>(m_columns),
            m_size.height * static_cast<float>(j) / static_cast<float>(m_rows), 0};
}

void GridMesh::move(float x, float y) {
    // Adds to the current places, so calls add up until the next init.
    for (Vec3& vertex : m_vertices) vertex.x += x, vertex.y += y;
}

void GridMesh::draw(Renderer& renderer, Texture* texture, uint8_t opacity) const {
    const Color4 tint = premultiplied({}, opacity);
    const auto corner = [&](int i, int j) -> Vertex {
        const Vec3& p = m_vertices[index(i, j)];
        return {p.x,
                p.y,
                p.z,
                static_cast<float>(i) / static_cast<float>(m_columns),
                static_cast<float>(j) / static_cast<float>(m_rows),
                tint};
    };
    for (int j = 0; j < m_rows; ++j)
        for (int i = 0; i < m_columns; ++i)
            renderer.quad(texture, {},
                          {corner(i, j), corner(i + 1, j), corner(i, j + 1), corner(i + 1, j + 1)});
}

}  // namespace stage
