#pragma once

#include "MusicStructs.h"

class QzScene;

// A character that says what the child has recorded for it. Its record button starts and stops the recording;
// a touch on it, or on an object of its group, plays it.
void registerRecordable();

namespace Recordable {

// They reach the play image only.
constexpr const char *announceRecording = "852", *showPlayImage = "853";

// The name under which the recorder keeps it, and the file; "" while there is none.
std::string calculateRecordedFile(const QzScene& scene, const QzObjectStructCompoundRecordable& character);
std::string recordingOf(const QzScene& scene, const QzObjectStructCompoundRecordable& character);

}  // namespace Recordable
