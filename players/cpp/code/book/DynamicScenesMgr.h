#pragma once

#include <map>
#include <memory>
#include <vector>

class QzLayer;
class QzScenes;

// Pages with a file of their own are read when they are opened. Those that were open last are kept, as many
// as the book says; of the others only a placeholder stands in the book, so that they can be found.
class DynamicScenesMgr {
public:
    // Makes the page at this place of the book ready. False when its file is faulty, and authors were told.
    bool loadScene(QzScenes& book, int index);
    void unloadScene(QzScenes& book, int open);  // forgets at most one, and never the open page

private:
    void putPlaceholder(QzScenes& book, int index);

    std::vector<int> m_loadedScenes;  // the one that was opened last comes last
    // What the book shows on this page, too, like the page control. It belongs to no file of a scene.
    std::map<int, std::vector<std::shared_ptr<QzLayer>>> m_sharedLayers;
};
