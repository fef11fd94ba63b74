#pragma once

#include "BookReader.h"

// From records as authors wrote them to what is played. The order is the same for a whole book and for a
// scene that is read later: merge what stands in files of its own, upgrade, adjust, expand. False, and
// authors were told why, when the result can't be played.
namespace CCreativeStructHelper {

bool finishBook(BookRoots& roots);  // everything ends up in `roots.book`
bool finishScene(QzScenes& book, QzScene& scene);

}  // namespace CCreativeStructHelper
