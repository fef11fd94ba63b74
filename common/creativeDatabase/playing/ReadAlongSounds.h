#pragma once

class QzLayer;
class QzScene;

namespace CCreativeStructHelper {

bool isReadAlongLayer(const QzLayer& layer);  // by its name: the text that is read aloud stands there

// A page is read aloud by the child, as far as the child has recorded it, or by the book's narrator.
void replaceSoundFiles(QzScene& scene, bool useRecordings);

}  // namespace CCreativeStructHelper
