#pragma once

#include <map>

#include "BookReader.h"

// From records as authors wrote them to what is played. The order is the same for a whole book and for a
// scene that is read later: merge what stands in files of its own, upgrade, expand. Nothing is done twice
// when the passes run again. False, and authors were told why, when the result can't be played.
namespace CCreativeStructHelper {

using Settings = std::map<std::string, std::string>;  // variables that have their value when the book begins

// Everything ends up in `roots.book`. A book that refuses the passes gets only the settings.
bool finishBook(BookRoots& roots, const Settings& settings = {});
// With the layers that its page shares with others; these were merged when the book was loaded.
bool finishScene(QzScenes& book, QzScene& scene);

// "" when every scene has a name of its own.
std::string faultOfSceneNames(const QzScenes& book);

}  // namespace CCreativeStructHelper
