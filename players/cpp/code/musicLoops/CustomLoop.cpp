/*
 * Two toggles work alike here: a running timer marks a recording or a playback, and a second press
 * or the timer's end stops it. A recording can also be ended by the recorder's own callback. Each
 * way of stopping it goes through handleStopRecording, which lets useRecording point the loop at
 * the new file. Neither toggle starts before a custom loop has been placed.
 */
#include <filesystem>

#include "CMService.h"
#include "CreativeStructInterface.h"
#include "MusicLoopsController.h"
#include "Numbers.h"
#include "QZSimpleAudioEngine.h"
#include "SimpleRecordEngine.h"
#include "qzLog.h"

// The loop that the child records, and listens to on its own.

namespace MusicLoopsGame {

using QZRecorder::SimpleRecordEngine;

namespace {
bool staysInDocuments(const std::string& name) {
    // Normalised first, so "a/../b.wav" passes as "b.wav", while "a/../../b.wav" becomes
    // "../b.wav" and is refused. Empty and absolute names are refused too.
    const std::filesystem::path path = std::filesystem::path(name).lexically_normal();
    return !path.empty() && path.is_relative() && *path.begin() != "..";
}
}  // namespace

bool MusicLoopsController::hasCustomLoop() const {
    if (!m_customLoop) qzLog(6, "QZ", "%s: no custom loop has been placed yet", name().c_str());
    return m_customLoop;
}

// The timer tells whether a recording runs: without a microphone the recorder never says so, and the page
// must get its "onStopRecord" all the same.
void MusicLoopsController::toggleRecording(QzObject* sender) {
    if (m_recordTimer) return handleStopRecording(sender);
    if (!hasCustomLoop()) return;
    if (const std::string& file = m_customLoop->customFileName; staysInDocuments(file))
        SimpleRecordEngine::sharedEngine().startRecording(file, m_loopsLength,
                                                          [this] { handleStopRecording(nullptr); });
    else
        qzLog(6, "QZ", "'%s' isn't in the documents folder: nothing is recorded", file.c_str());
    // Also set when the name was refused, so the page still gets its start and its stop.
    m_recordTimer = m_scope.after(m_loopsLength, [this] { handleStopRecording(nullptr); });
    m_creative.executeNotification("onStartRecord", sender);
}

void MusicLoopsController::handleStopRecording(QzObject* sender) {
    m_scope.cancel(std::exchange(m_recordTimer, 0));
    SimpleRecordEngine::sharedEngine().stopRecording();
    m_creative.setVariable("customRecordLength", stage::sixDigits(useRecording(*m_customLoop)));
    m_creative.executeNotification("onStopRecord", sender);
}

// Answers its seconds. Until there is one, the loop keeps the book's song.
float MusicLoopsController::useRecording(MusicLoop& loop) {
    const std::string& file = loop.customFileName;
    const std::string path = staysInDocuments(file) ? WUX::CMService::getDocumentsSoundFile(file) : "";
    if (path.empty()) return 0;
    // Each recording goes to the same file name, so a sound loaded earlier must go before the new
    // one is used.
    audio().unloadEffect(path);
    const float seconds = audio().getFileDuration(path);
    if (seconds > 0) loop.soundFullPath = path;
    return seconds;
}

void MusicLoopsController::toggleCustomPlay(QzObject* sender) {
    const auto stop = [this](QzObject* by) {
        m_scope.cancel(std::exchange(m_customTimer, 0));
        m_creative.executeNotification("onStopPlayingCustom", by);
    };
    // Only a press has to silence the sound. When the timer fires, its length has passed.
    if (m_customTimer) {
        audio().stopEffect(m_customSoundId);
        return stop(sender);
    }
    if (!hasCustomLoop()) return;
    const std::string& path = m_customLoop->soundFullPath;
    m_customSoundId = m_scope.playEffect(path);
    // Without a path the delay is 0, so "onStopPlayingCustom" is still scheduled.
    m_customTimer =
        m_scope.after(path.empty() ? 0 : audio().getFileDuration(path), [stop] { stop(nullptr); });
    m_creative.executeNotification("onPlayCustom", sender);
}

}  // namespace MusicLoopsGame
