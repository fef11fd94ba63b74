#include "Tree.h"

#include <algorithm>

namespace {

class Tree {
public:
    void add(const QzScene& scene) {
        line("scene", "", scene.name.getString());
        const Deeper deeper(*this);
        for (const auto& layer : scene.m_layers) add(*layer);
    }
    std::string text;

private:
    struct Deeper {
        explicit Deeper(Tree& of) : tree(of) { ++tree.m_depth; }
        ~Deeper() { --tree.m_depth; }
        Tree& tree;
    };

    void line(const std::string& kind, const std::string& type, const std::string& name) {
        text.append(size_t(2 * m_depth), ' ') += kind;
        for (std::string word : {type, name}) {
            std::replace(word.begin(), word.end(), '\n', ' ');
            if (!word.empty()) text += " " + word;
        }
        text += "\n";
    }

    void add(const QzLayer& layer) {
        static constexpr const char* types[]{"", "dialog", "game"};
        line("layer", types[layer.layerType()], layer.name.getString());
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
};

}  // namespace

std::string treeOf(const QzScenes& book) {
    Tree tree;
    for (const auto& scene : book.m_scenes) tree.add(*scene);
    return std::move(tree.text);
}
