#pragma once

#include <string>

#include "QzObject.h"

namespace QZRecorder {

// Records a child's voice into the documents of the book.
class SimpleRecordEngine {
public:
    static SimpleRecordEngine& sharedEngine();

    // For this many seconds at most. When the recording ends by itself, the object hears
    // `Notification::recorderStopped`; so it does where nothing can be recorded.
    void startRecording(const std::string& name, int seconds, QzObject* object = nullptr);
    void stopRecording();
    bool isRecording() const;  // until it is stopped, even if it has ended by itself

    void notifyStopRecord();  // it has ended by itself

private:
    stage::Weak<QzObject> m_object;
};

}  // namespace QZRecorder
