#pragma once

#include "Action.h"
#include "BentPage.h"

namespace stage {

// Bends a whole scene like a sheet of paper. A subclass writes the crossings of the grid in `update`; the
// scene stays as it was bent last until `StopGrid`.
class GridAction : public IntervalAction {
public:
    void init(int columns, int rows, double seconds);
    void start(Node* node) override;

    int columns() const { return m_sheet ? m_sheet->mesh.columns() : 0; }
    int rows() const { return m_sheet ? m_sheet->mesh.rows() : 0; }

protected:
    // i counts from 0 on the left to `columns`, j from 0 at the bottom to `rows`.
    Vec3 rest(int i, int j) const { return m_sheet->mesh.rest(i, j); }
    Vec3& vertex(int i, int j) { return m_sheet->mesh.vertex(i, j); }
    void mirror() { m_sheet->mesh.mirror(); }

private:
    Ptr<BentPage> m_sheet;
};

// Draws the scene flat again.
class StopGrid : public InstantAction {
public:
    static StopGrid* create() { return createPooled<StopGrid>(); }
    void update(float progress) override;
};

}  // namespace stage
