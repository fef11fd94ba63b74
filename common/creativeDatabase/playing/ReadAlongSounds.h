#pragma once

class QzLayer;
class QzScene;
class QzScenes;

namespace CCreativeStructHelper {

bool isReadAlongLayer(const QzLayer& layer);  // by its name: the text that is read aloud stands there

// Pages are read aloud by the child, as far as the child has recorded them, or by the book's narrator.
void replaceSoundFiles(QzScenes& book, bool useRecordings);
void replaceSoundFiles(QzScene& scene, bool useRecordings);

}  // namespace CCreativeStructHelper
