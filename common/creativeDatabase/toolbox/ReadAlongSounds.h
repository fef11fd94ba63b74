#pragma once

class QzScenes;

namespace CCreativeStructHelper {

// Pages are read aloud by the child, as far as the child has recorded them, or by the book's narrator.
void replaceSoundFiles(QzScenes& book, bool useRecordings);

}  // namespace CCreativeStructHelper
