#pragma once

#include <functional>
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
    // For those who measure the time themselves: they only hear that it was cut short.
    void startRecording(const std::string& name, int seconds, std::function<void()> onCutShort);
    void stopRecording();
    void cutShort();           // the book goes to the background; what was said until now is kept
    bool isRecording() const;  // until it is stopped, even if it has ended by itself

    void notifyStopRecord();  // it has ended by itself

private:
    stage::Weak<QzObject> m_object;
    std::function<void()> m_onCutShort;
    bool m_wasCutShort = false;
};

}  // namespace QZRecorder
