/*
 * Draws a picture on a grid of crossings that others move about in space. Each cell is a quad
 * whose picture coordinates stay fixed while its corners move, so the picture bends along. Cells
 * are sorted into those seen from the front and from behind, and brightness comes from the slope
 * at the crossings. A bent page is built up in layers: the shadow beside it, its front, the
 * shadows of sides that have turned over, and its back as paper with the picture showing through
 * faintly.
 */
#include "GridMesh.h"

#include <algorithm>
#include <cmath>

#include "Image.h"
#include "Renderer.h"

namespace stage {

namespace {
constexpr Color3 paper{250, 246, 236};
constexpr float showsThrough = 0.12f;  // of the picture, seen from behind

Vec3 operator-(const Vec3& a, const Vec3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
Vec3 cross(const Vec3& a, const Vec3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

Color4 tint(Color3 color, float light, float opacity) {
    const auto part = [=](uint8_t value) {
        return static_cast<uint8_t>(std::lround(static_cast<float>(value) * light * opacity));
    };
    // The colours are premultiplied, while light leaves the alpha alone: 250 at light 0.8 and
    // opacity 0.5 becomes 100, with an alpha of 128.
    return {part(color.r), part(color.g), part(color.b), static_cast<uint8_t>(std::lround(255 * opacity))};
}
}  // namespace

void GridMesh::init(int columns, int rows, Size size) {
    // These and the size must be set before the loop, since rest() divides by both counts; each
    // has to be at least 1.
    m_columns = columns;
    m_rows = rows;
    m_size = size;
    m_mirrored = false;
    m_vertices.clear();
    for (int j = 0; j <= rows; ++j)
        for (int i = 0; i <= columns; ++i) m_vertices.push_back(rest(i, j));
    // There is one for each crossing, but a cell reads the one at its lower left corner.
    m_shares.assign(m_vertices.size(), {1, 1});
}

Vec3 GridMesh::rest(int i, int j) const {
    return {m_size.width * static_cast<float>(i) / static_cast<float>(m_columns),
            m_size.height * static_cast<float>(j) / static_cast<float>(m_rows), 0};
}

void GridMesh::move(float x, float y) {
    for (Vec3& vertex : m_vertices) vertex.x += x, vertex.y += y;
}

void GridMesh::mirror() {
    m_mirrored = true;
    for (int j = 0; j <= m_rows; ++j)
        for (int i = 0; i < m_columns - i; ++i) std::swap(vertex(i, j), vertex(m_columns - i, j));
    // The swap before and this reflection cancel out for a flat page, so its picture isn't
    // reversed and just the bend changes sides. With width 100, a row at 0, 50, 80 is swapped to
    // 80, 50, 0 and ends at 20, 50, 100.
    for (Vec3& vertex : m_vertices) vertex.x = m_size.width - vertex.x;
}

bool GridMesh::seenFromBehind(int i, int j) const {
    // The cross product of the diagonals: a flat cell gives twice its area, a turned one a
    // negative number. A cell seen edge on gives 0 and counts as front.
    return cross(at(i + 1, j + 1) - at(i, j), at(i, j + 1) - at(i + 1, j)).z < 0;
}

// From above and a little from the left, where the page is bound; 1 where it lies flat.
float GridMesh::light(int i, int j, bool behind) const {
    // The slope is taken between the neighbours on both sides, and at the border between the
    // crossing itself and its one neighbour.
    Vec3 across = at(std::min(i + 1, m_columns), j) - at(std::max(i - 1, 0), j);
    Vec3 up = at(i, std::min(j + 1, m_rows)) - at(i, std::max(j - 1, 0));
    across.z *= flattened;
    up.z *= flattened;
    const Vec3 normal = cross(across, up);
    const float length = std::sqrt(normal.x * normal.x + normal.y * normal.y + normal.z * normal.z);
    // Crossings that coincide have no slope, and dividing by their length would fail.
    if (!(length > 0)) return 1;
    const float side = behind ? -1 : 1;  // that is seen
    const float fromLeft = m_mirrored ? -0.2f : 0.2f;
    // Flat paper gives 0.65 + 0.35 = 1, also when turned over, as side and normal.z are then both
    // negative. Standing upright, a front that faces left gets 0.85 and one that faces right 0.45;
    // mirrored, it is the other way round.
    return std::clamp(0.65f + side * (0.35f * normal.z - fromLeft * normal.x) / length, 0.4f, 1.f);
}

void GridMesh::drawCell(Renderer& renderer, Texture* texture, const std::vector<float>& lights, int i, int j,
                        Color3 color, float opacity) const {
    const Point share = m_shares[index(i, j)];
    if (share.x <= 0 || share.y <= 0) return;
    const auto corner = [&](int right, int up) -> Vertex {
        const Vec3& place = at(i + right, j + up);
        return {place.x,
                place.y,
                place.z,
                static_cast<float>(i + right) / static_cast<float>(m_columns),
                static_cast<float>(j + up) / static_cast<float>(m_rows),
                tint(color, lights[index(i + right, j + up)], opacity)};
    };
    Vertex corners[] = {corner(0, 0), corner(1, 0), corner(0, 1), corner(1, 1)};
    if (share != Point{1, 1}) {  // such pages lie flat: what is left of the cell is cut on all sides
        // Copies, since the loop overwrites the corners that it measures from.
        const Vertex low = corners[0], high = corners[3];
        for (Vertex& each : corners) {
            const auto cut = [](float& value, float from, float to, float part) {
                // Moves a value towards the middle: for a cell from 0 to 10 and a share of 0.5,
                // the ends become 2.5 and 7.5. Place and picture are cut alike, so the picture is
                // cropped and not squeezed.
                value = (from + to) / 2 + (value - (from + to) / 2) * part;
            };
            cut(each.x, low.x, high.x, share.x), cut(each.u, low.u, high.u, share.x);
            cut(each.y, low.y, high.y, share.y), cut(each.v, low.v, high.v, share.y);
        }
    }
    renderer.quad(texture, {}, corners);
}

// On what lies below, where the page no longer reaches its right or left side.
void GridMesh::drawShadowBeside(Renderer& renderer) const {
    const float reach = m_size.width / 10;
    for (const float side : {1.f, -1.f}) {
        const auto outermost = [&](int j) {
            // A bent row may be widest in the middle, so all its crossings are compared.
            const Vec3* result = &at(0, j);
            for (int i = 1; i <= m_columns; ++i)
                if ((at(i, j).x - result->x) * side > 0) result = &at(i, j);
            return *result;
        };
        const float margin = side > 0 ? m_size.width : 0;
        for (int j = 0; j < m_rows; ++j) {
            const Vec3 low = outermost(j), high = outermost(j + 1);
            // No shadow where both ends of the strip come within a point of the page's border or
            // go beyond it.
            if ((margin - low.x) * side < 1 && (margin - high.x) * side < 1) continue;
            // From dark inside the outline to nothing outside it: a page 500 wide has a shadow
            // from 50 points within to 50 beyond.
            const Color4 dark{0, 0, 0, 110}, none{0, 0, 0, 0};
            renderer.quad(nullptr, {},
                          {{low.x - side * reach, low.y, 0, 0, 0, dark},
                           {low.x + side * reach, low.y, 0, 0, 0, none},
                           {high.x - side * reach, high.y, 0, 0, 0, dark},
                           {high.x + side * reach, high.y, 0, 0, 0, none}});
        }
    }
}

// Of a side that has turned over, on the page itself.
void GridMesh::drawShadowOfEdge(Renderer& renderer, int edge, int inner) const {
    const auto outwards = [&](int j) {
        const Vec3 way = at(edge, j) - at(inner, j);
        const float length = std::hypot(way.x, way.y), reach = m_size.width / 25;
        // A step in the direction in which the paper ends, 20 points for a page 500 wide. Where
        // the two crossings lie above each other there is no direction, and the strip has no
        // width.
        return length > 0 ? Vec3{way.x / length * reach, way.y / length * reach, 0} : Vec3{};
    };
    for (int j = 0; j < m_rows; ++j) {
        // The cell between both columns has the smaller of them as its index, on either side of
        // the page.
        if (!seenFromBehind(std::min(edge, inner), j)) continue;
        const Vec3 low = at(edge, j), high = at(edge, j + 1), fromLow = outwards(j),
                   fromHigh = outwards(j + 1);
        const Color4 dark{0, 0, 0, 90}, none{0, 0, 0, 0};
        renderer.quad(nullptr, {},
                      {{low.x, low.y, low.z, 0, 0, dark},
                       {low.x + fromLow.x, low.y + fromLow.y, low.z, 0, 0, none},
                       {high.x, high.y, high.z, 0, 0, dark},
                       {high.x + fromHigh.x, high.y + fromHigh.y, high.z, 0, 0, none}});
    }
}

void GridMesh::draw(Renderer& renderer, Texture* texture, uint8_t opacity) const {
    std::vector<float> lights;
    const auto drawCells = [&](bool behind, Texture* picture, Color3 color, float part) {
        lights.clear();
        // In the same order as the crossings, since index() is used for both. Cells that meet at a
        // crossing share its light, so no seams show.
        for (int j = 0; j <= m_rows; ++j)
            for (int i = 0; i <= m_columns; ++i) lights.push_back(light(i, j, behind));
        for (int j = 0; j < m_rows; ++j)
            for (int i = 0; i < m_columns; ++i)
                if (seenFromBehind(i, j) == behind)
                    drawCell(renderer, picture, lights, i, j, color,
                             part * static_cast<float>(opacity) / 255);
    };
    // A page of one column or one that lies flat needs neither shadows nor a back, and is done
    // after its front.
    const bool bent = m_columns > 1 && std::any_of(m_vertices.begin(), m_vertices.end(),
                                                   [](const Vec3& vertex) { return vertex.z > 1; });
    if (bent) drawShadowBeside(renderer);
    drawCells(false, texture, {}, 1);
    if (!bent) return;
    drawShadowOfEdge(renderer, m_columns, m_columns - 1);
    drawShadowOfEdge(renderer, 0, 1);
    drawCells(true, nullptr, paper, 1);
    // Over the paper just drawn: at an opacity of 255 the picture covers it with 0.12, at 51 with
    // 0.024.
    drawCells(true, texture, {}, showsThrough);
}

}  // namespace stage
