#pragma once

#include "Node.h"

namespace stage {

class BentPage;

// The root of a page, of the window's size. Its position is its lower-left corner; the anchor is only the
// pivot of scale and rotation.
class Scene : public Node {
public:
    static Scene* create() { return createPooled<Scene>(); }
    Scene();
    ~Scene() override;
    bool init() override;

    // As long as it has a sheet, its picture is drawn on that instead; see GridAction.
    void setSheet(BentPage* sheet);
    using Node::visit;
    void visit(Renderer& renderer, const Affine& parentTransform, unsigned flags) override;

private:
    Ptr<BentPage> m_sheet;
};

}  // namespace stage
