#pragma once

#include "Node.h"

namespace stage {

// The root of a page, of the window's size. Its position is its lower-left corner; the anchor is only the
// pivot of scale and rotation.
class Scene : public Node {
public:
    static Scene* create() { return createPooled<Scene>(); }
    Scene();
    bool init() override;
};

}  // namespace stage
