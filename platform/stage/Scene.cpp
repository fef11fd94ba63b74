/*
 * Gives a page's root the window's size before the node's own initialisation.
 */
#include "Scene.h"

#include "Director.h"

namespace stage {

Scene::Scene() {
    setIgnoreAnchor(true);
    setAnchor({0.5f, 0.5f});
}

bool Scene::init() {
    setContentSize(Director::get().winSize());
    return Node::init();
}

}  // namespace stage
