/*
 * Sets up a page's root node and, if it has a sheet, draws the tree into that before drawing the
 * sheet itself.
 */
#include "Scene.h"

#include "BentPage.h"
#include "Director.h"

namespace stage {

Scene::Scene() {
    setIgnoreAnchor(true);
    setAnchor({0.5f, 0.5f});
}

Scene::~Scene() = default;

bool Scene::init() {
    setContentSize(Director::get().winSize());
    return Node::init();
}

void Scene::setSheet(BentPage* sheet) { m_sheet = sheet; }

void Scene::visit(Renderer& renderer, const Affine& parentTransform, unsigned flags) {
    if (!m_sheet) return Node::visit(renderer, parentTransform, flags);
    if (!visible() || !m_sheet->begin()) return;
    // The parent's transform is left out while drawing into the sheet.
    Node::visit(renderer, {}, flags);
    m_sheet->end();
    m_sheet->draw(renderer);
}

}  // namespace stage
