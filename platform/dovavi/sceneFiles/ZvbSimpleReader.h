#pragma once

#include <string>
#include <vector>

#include "NodeLoader.h"
#include "WUZVBAnimationManager.h"
#include "ZvbObject.h"

class TiXmlElement;

namespace WUX {

// Reads a scene file: a tree of nodes, and the timelines that move them.
//
//     <zvbi>
//       <layer class="Meadow">
//         <sprite name="ball" outlet="m_ball" image="ball.png" pos="512,100"/>
//       </layer>
//       <timeline name="jump" length="1">
//         <track node="ball" property="pos" keys="0:512,100 0.5:512,300 1:512,100"/>
//       </timeline>
//     </zvbi>
//
// Each outlet and menu handler is offered to the root node first, then to the owner, once the tree is
// complete. A node without a name is called like its outlet.
class ZvbSimpleReader {
public:
    explicit ZvbSimpleReader(NodeLoaderLibrary* library = nullptr) : m_library(library) {}

    // The root, pooled; null, with a log line, when the file is missing or broken.
    stage::Node* readNode(const std::string& path) { return readNodeWithOwner(path, nullptr); }
    stage::Node* readNodeWithOwner(const std::string& path, ZvbObject* owner);
    WUZVBAnimationManager* getAnimationManager() const { return m_timelines.get(); }  // of the last root

    // The pictures, sheets and particles that a scene file needs; no node is built.
    static std::vector<std::string> filesNamedIn(const std::string& path);

private:
    struct Named {  // by name or outlet
        std::string name, outlet, handler;
        bool isInSheet;  // its pictures are frames
        stage::Node* node;
    };
    stage::Node* build(const TiXmlElement& element, stage::Node* parent);
    void setProperties(const TiXmlElement& element, stage::Node& node, stage::Node* parent,
                       NodeLoader* loader);
    void bind(const ZvbObject* owner) const;
    void addTimeline(const TiXmlElement& element) const;

    stage::Ptr<NodeLoaderLibrary> m_library;
    stage::Ptr<WUZVBAnimationManager> m_timelines;
    std::vector<Named> m_nodes;  // of the tree, while it is read; the root first
};

}  // namespace WUX
