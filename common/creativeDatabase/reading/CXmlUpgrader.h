#pragma once

#include "QzScenes.h"

// Brings content of the older form of the language to the current one, so that the player meets only that.
// Members that it converts count as never set: they aren't written. Objects inside objects stay as they are.
class CXmlUpgrader {
public:
    static constexpr int currentVersion = 1;

    static void upgrade(QzScenes& book);  // changes nothing the second time
    static void upgrade(QzScene& scene);
};
