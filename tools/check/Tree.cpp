/*
 * Turns a book into indented lines, one for each scene, layer, object, group, sequence and action.
 * Scenes are walked depth first, and each level of nesting raises a depth counter that sets the
 * indent of the lines below it. Layers are remembered across scenes, so a shared one is unfolded
 * once and afterwards only referred to.
 */
#include "Tree.h"

#include <algorithm>
#include <map>

#include "SpecialLayers.h"

namespace {

class Tree {
public:
    void add(const QzScene& scene) {
        line("scene", "", scene.name.getString());
        const Deeper deeper(*this);
        for (const auto& layer : scene.m_layers) {
            // The address is the key, not the name, so two different layers of one name are both
            // unfolded.
            const auto [first, isNew] = m_layers.emplace(layer.get(), scene.name.getString());
            if (isNew)
                add(*layer);
            else
                line("layer", layer->name.getString(), "as in " + first->second);
        }
    }
    std::string text;

private:
    // Indents for as long as it lives, so the depth is right again however the block is left.
    struct Deeper {
        explicit Deeper(Tree& of) : tree(of) { ++tree.m_depth; }
        ~Deeper() { --tree.m_depth; }
        Tree& tree;
    };

    void line(const std::string& kind, const std::string& type, const std::string& name) {
        text.append(size_t(2 * m_depth), ' ') += kind;
        // A line break in a name would split the record, so it becomes a space.
        for (std::string word : {type, name}) {
            std::replace(word.begin(), word.end(), '\n', ' ');
            if (!word.empty()) text += " " + word;
        }
        text += "\n";
    }

    void add(const QzLayer& layer) {
        static constexpr const char* types[]{"", "dialog", "game"};
        const std::string name = layer.name.getString();
        const int z = CCreativeStructHelper::getLayerZorder(layer.m_zOrder, name);
        // An order is printed only if the layer sets one; -1 counts as none.
        line("layer", types[layer.layerType()],
             layer.m_zOrder == -1 ? name : name + " z " + std::to_string(z));
        const Deeper deeper(*this);
        for (const auto& object : layer.m_childObjects) add(*object);
        for (const auto& inner : layer.m_subLayers) add(*inner);
    }

    void add(const QzObject& object) {
        line("object", object.getType(),
             object.hasDefaultId() ? object.image.getStringSafely(0) : object.getTargetId());
        const Deeper deeper(*this);
        for (const auto& group : object.m_actionGroups) add(*group);
        for (const auto& child : object.m_children) add(*child);
    }

    void add(const QzActionsGroup& group) {
        line("group", group.trigger.getStringValue(), group.name.getString());
        const Deeper deeper(*this);
        for (const auto& sequence : group.sequences) {
            line("sequence", "", "");
            const Deeper inside(*this);
            for (const auto& action : sequence->actions)
                line("action", action->getType(), action->call.getString());
        }
    }

    int m_depth = 0;
    std::map<const QzLayer*, std::string> m_layers;  // and the scene where each was shown
};

}  // namespace

std::string treeOf(const QzScenes& book) {
    Tree tree;
    for (const auto& scene : book.m_scenes) tree.add(*scene);
    // A plain return would copy a member, so the move is spelled out.
    return std::move(tree.text);
}
