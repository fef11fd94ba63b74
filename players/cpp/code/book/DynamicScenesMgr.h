#pragma once

#include <map>
#include <memory>
#include <vector>

#include "QzFunctionsManager.h"

class ContentFile;
class IGraphicsInfoInterface;
class QzLayer;
class QzScenes;

// Pages with a file of their own are read when they are opened. Those that were open last are kept, as many
// as the book says; of the others only a placeholder stands in the book, so that they can be found.
class DynamicScenesMgr {
public:
    DynamicScenesMgr(QzFunctionsManager& functions, IGraphicsInfoInterface& graphics)
        : m_bookFunctions(functions), m_graphics(graphics) {}

    // Makes the page at this place of the book ready. False when its file is faulty, and authors were told.
    // A worker may have parsed the file.
    bool loadScene(QzScenes& book, int index, std::shared_ptr<const ContentFile> parsed);
    void unloadScene(QzScenes& book, int open);  // forgets those that are too many, never the open page
    // That its actions can call: those of two files may have the same names.
    QzFunctionsManager& functionsOf(int index);

private:
    void putPlaceholder(QzScenes& book, int index);

    QzFunctionsManager& m_bookFunctions;
    IGraphicsInfoInterface& m_graphics;
    std::map<int, QzFunctionsManager> m_functions;  // of what is loaded
    std::vector<int> m_loadedScenes;                // the one that was opened last comes last
    // What the book shows on this page, too, like the page control. It belongs to no file of a scene.
    struct Shared {
        std::vector<std::shared_ptr<QzLayer>> layers;
        std::vector<std::string> initScripts;  // that their compounds need
    };
    std::map<int, Shared> m_shared;
};
