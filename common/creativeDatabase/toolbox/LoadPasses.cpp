/*
 * Upgrades a book's records if its executeWorkers is set, and those of a single scene whatever
 * that setting says.
 */
#include "LoadPasses.h"

#include "CXmlUpgrader.h"

namespace CCreativeStructHelper {

bool finishBook(BookRoots& roots) {
    if (!roots.book.executeWorkers.getBool()) return true;
    CXmlUpgrader::upgrade(roots.book);
    return true;
}

bool finishScene(QzScenes&, QzScene& scene) {
    CXmlUpgrader::upgrade(scene);
    return true;
}

}  // namespace CCreativeStructHelper
