/*
 * Drives the recorder of the Java side and remembers who wants to hear that it ended, an object or
 * a callback. stopRecording forgets both first, so a deliberate stop tells nobody. After cutShort
 * the engine still says it is recording, until stopRecording or a new start resets it.
 */
#include "SimpleRecordEngine.h"

#include <algorithm>
#include <utility>

#include "Call.h"
#include "PostNotification.h"
#include "TraceScope.h"
#include "qzLog.h"

namespace QZRecorder {

SimpleRecordEngine& SimpleRecordEngine::sharedEngine() {
    static SimpleRecordEngine engine;
    return engine;
}

void SimpleRecordEngine::startRecording(const std::string& name, int seconds, QzObject* object) {
    const TraceScope trace("SimpleRecordEngine::startRecording");
    m_object = object;
    m_onCutShort = nullptr;
    m_wasCutShort = false;
    // A length of 0 or less becomes one second.
    java::call("AudioRecorder", "start", "(Ljava/lang/String;I)V", name, std::max(seconds, 1));
    if (!isRecording()) qzLog(6, "QZ", "There is no recorder: nothing is recorded for %s", name.c_str());
}

void SimpleRecordEngine::startRecording(const std::string& name, int seconds,
                                        std::function<void()> onCutShort) {
    startRecording(name, seconds);
    // Set after the call above, which clears the callback.
    m_onCutShort = std::move(onCutShort);
}

void SimpleRecordEngine::stopRecording() {
    const TraceScope trace("SimpleRecordEngine::stopRecording");
    m_object = nullptr;
    m_onCutShort = nullptr;
    m_wasCutShort = false;
    java::call("AudioRecorder", "stop", "()V");
}

void SimpleRecordEngine::cutShort() {
    // The flag is tested first because it makes isRecording true by itself; a second call would
    // otherwise stop and notify again.
    if (!m_wasCutShort && isRecording()) {
        java::call("AudioRecorder", "stop", "()V");
        // Set before the notification, so a listener that asks isRecording hears true and one that
        // calls stopRecording clears it for good.
        m_wasCutShort = true;
        notifyStopRecord();
    }
    // Emptied before the call, so a callback that starts a new recording doesn't lose the one it
    // sets.
    if (const auto heard = std::exchange(m_onCutShort, nullptr)) heard();
}

bool SimpleRecordEngine::isRecording() const {
    const TraceScope trace("SimpleRecordEngine::isRecording");
    return m_wasCutShort || java::call<bool>("AudioRecorder", "isRecording", "()Z");
}

void SimpleRecordEngine::notifyStopRecord() {
    if (m_object) postNotification(Notification::recorderStopped, m_object.get());
}

}  // namespace QZRecorder
