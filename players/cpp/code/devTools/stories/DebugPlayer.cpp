#include "DebugPlayer.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "CMService.h"
#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "Files.h"
#include "Journal.h"
#include "ReportTexts.h"
#include "StoryStatus.h"
#include "UserDataService.h"
#include "ZipUtilities.h"
#include "qzLog.h"

using WUX::CMService;
using WUX::UserDataService;

namespace {
const std::string bookFile = "Mirovel.xml";
const std::vector<std::string> otherMainFiles{"MirovelPageControl.xml", "MirovelMenu.xml",
                                              "MirovelDebugMenu.xml", "MirovelGames.xml",
                                              "MirovelMacros.xml"};
// Tells a story's folder from those in which books keep what children made.
const std::string storyMark = ".story";

bool staysInside(const std::filesystem::path& name) {
    return name.is_relative() && std::ranges::find(name, "..") == name.end();
}

bool mayBeMissing(const std::string& entry) {
    return entry == "camera.jpg" || std::ranges::count(otherMainFiles, entry) ||
           CMService::isAppResource(entry);
}
}  // namespace

namespace Player {

DebugPlayer::DebugPlayer(const std::string& server, const std::string& story)
    : m_ftp(server),
      m_zipMode(story.ends_with(".zip")),
      m_story(story.substr(0, story.size() - (m_zipMode ? 4 : 0))),
      m_folder(CMService::getDocumentsDir() + "/" + m_story) {}

// Says why not.
bool DebugPlayer::mayUseFolder() const {
    const std::string marker = UserDataService::instance().get(m_story);
    const bool isFree = !m_story.starts_with('.') && m_story.find('/') == m_story.npos &&
                        m_story != "Saves" && m_story != "cache" && (marker.empty() || marker == "yes");
    const bool holdsNothingElse = !CMService::checkFileExistence(m_folder) ||
                                  CMService::checkFileExistence(path(storyMark)) ||
                                  CMService::checkFileExistence(path(bookFile));
    if (WUX::ConfigurationService::instance().getValue("debugPlayer") != "yes")
        storyStatus::fail("Stories need the setting \"debugPlayer\"");
    else if (m_story.empty())
        storyStatus::say("No story name specified...");
    else if (!isFree || !holdsNothingElse)
        storyStatus::fail(m_story + " is no story");
    else
        return true;
    return false;
}

void DebugPlayer::deleteContent() const {
    if (!mayUseFolder()) return;
    if (!CMService::checkFileExistence(m_folder) ||
        !CMService::instance().deleteDirectoryInDocumentsDir(m_story))
        return storyStatus::fail("Story " + m_story + " can't be deleted");
    UserDataService& data = UserDataService::instance();
    for (const std::string& key : {m_story, "isZVB_" + m_story, std::string("storyName")}) data.remove(key);
    data.save();
    storyStatus::removeProgress();
    storyStatus::say("Story " + m_story + " has been deleted");
}

// --- Downloading

void DebugPlayer::downloadXMLs() {
    if (!mayUseFolder()) return;
    if (!m_ftp.isReachable() || !CMService::createDir(m_folder, false) ||
        !stage::writeFile(path(storyMark), ""))
        return storyStatus::fail("Error downloading file: " + m_story);
    qzPrint("Debug Player download start");
    UserDataService::instance().remove(m_story);
    UserDataService::instance().save();
    storyStatus::removeProgress();
    // What an earlier download left must not pass for this one.
    for (const std::string& old : {bookFile, sceneFile()}) CMService::deleteFile(path(old));
    m_files.imports.add(bookFile);
    for (const std::string& file : otherMainFiles) m_files.imports.add(file);
    if (!m_zipMode) return downloadNextResource();
    m_phase = Phase::archive;
    request(m_story + ".zip", m_story + ".zip");
}

const std::vector<std::string>& DebugPlayer::list() const {
    return (m_phase == Phase::xmls ? m_files.imports : m_files.resources).names();
}

void DebugPlayer::request(const std::string& entry, const std::string& onServer) {
    qzPrint("Downloading %s ", onServer.c_str());
    storyStatus::say("Downloading: " + entry);
    m_ftp.AsyncDownloadFile(onServer, path(entry), *this);
}

// Goes on until a file has to be waited for.
void DebugPlayer::downloadNextResource() {
    while (m_index < list().size()) {
        const std::string entry = list()[m_index];
        const bool isHere = staysInside(entry) && CMService::checkFileExistence(path(entry));
        if (m_phase == Phase::resources && !m_zipMode) {
            const float percent = 100.f * float(m_index) / float(list().size());
            char text[16];
            std::snprintf(text, sizeof text, "%.2f%%", percent);
            storyStatus::showProgress(text, percent);
            if (isHere) qzPrint("File %s exists on disk", entry.c_str());
        }
        if (!m_zipMode && staysInside(entry) && (m_phase == Phase::xmls || !isHere))
            return request(entry, m_story + "/" + entry);
        take(entry, isHere);
    }
    if (m_phase == Phase::resources) return complete();
    storyStatus::say("Analyzing downloaded XMLs to fetch resources...");
    m_phase = Phase::resources;
    m_index = 0;
    downloadNextResource();
}

// --- What the transport reports

bool DebugPlayer::isPendingResource(const std::string& onServer) const {
    return m_phase == Phase::archive || (m_index < list().size() && onServer.ends_with(list()[m_index]));
}

void DebugPlayer::fileLoaded(const std::string& onServer) {
    if (isPendingResource(onServer)) notificationRecieved(true);
}

void DebugPlayer::fileDoesntExist(const std::string& onServer) {
    if (isPendingResource(onServer)) notificationRecieved(false);
}

// A single file is asked for six times in all, an archive once.
void DebugPlayer::fileNotReachable(const std::string& onServer) {
    if (!isPendingResource(onServer)) return;
    !m_zipMode && ++m_retries < 6 ? downloadNextResource() : notificationRecieved(false);
}

void DebugPlayer::fileInProgress(unsigned long bytes) {
    if (m_phase != Phase::archive) return;
    m_bytesReceived += bytes;
    storyStatus::showProgress(qzUtils::formatByteValue(double(m_bytesReceived), true, 0) + " KB", {});
}

void DebugPlayer::notificationRecieved(bool ok) {
    if (m_phase == Phase::archive) return unpack(ok);
    take(std::string(list()[m_index]), ok);
    downloadNextResource();
}

void DebugPlayer::take(const std::string& entry, bool arrived) {
    ++m_index;
    m_retries = 0;
    if (arrived && (m_phase != Phase::xmls || m_files.scan(path(entry)))) return;
    if (!arrived && entry == bookFile) return void(m_files.imports.add(sceneFile()));
    if (!arrived && (mayBeMissing(entry) || m_files.written.contains(entry)))
        return qzPrint("Missing optional resource %s", entry.c_str());
    m_missing.push_back(entry == sceneFile() && !CMService::checkFileExistence(path(bookFile)) && !arrived
                            ? bookFile
                            : entry);
    qzPrint("Missing resource %s", m_missing.back().c_str());
}

void DebugPlayer::unpack(bool arrived) {
    const std::string name = m_story + ".zip", archive = path(name);
    storyStatus::removeProgress();
    if (!arrived) return storyStatus::fail("Error downloading file: " + name);
    const bool unpacked = qzUtils::ZipUtilities::unzipAllFilesToPath(archive, m_folder, m_story + "/");
    CMService::deleteFile(archive);
    if (!unpacked) {
        qzPrint("Failed to unzip: %s", archive.c_str());
        return storyStatus::fail("Failed to unzip: " + name);
    }
    m_phase = Phase::xmls;
    downloadNextResource();
}

void DebugPlayer::complete() {
    if (!CMService::checkFileExistence(path(bookFile))) {
        if (!CMService::checkFileExistence(path(sceneFile()))) {
            stage::messageBox(
                "A Mirovel.xml or zvbi file to play were not found. Please check your resources validity and "
                "structure",
                "Resource error");
        } else if (!handleZVBDownloaded()) {
            m_missing.push_back(bookFile);
            stage::messageBox(
                "If this resource is a game there is a missing Mirovel.xml file, check the structure and the "
                "existence of Mirovel.xml. If this resource is a zvbi animation, check the valid structure "
                "of it",
                "Resource error");
        }
    }
    if (!m_missing.empty()) {
        std::string names;
        for (const std::string& name : m_missing) names += (names.empty() ? "" : ", ") + name;
        return storyStatus::fail("Error downloading file: " + names);
    }
    UserDataService::instance().put(m_story, "yes");
    UserDataService::instance().save();
    if (!m_zipMode) storyStatus::showProgress("100.00%", 100);
    storyStatus::say("Story is ready to play...");
    qzPrint("Debug Player download complete");
}

// Puts a book beside the scene file that plays its timelines.
bool DebugPlayer::handleZVBDownloaded() const {
    UserDataService::instance().put("isZVB_" + m_story, "1");
    const std::string book = WUX::ConfigurationService::instance().isLandscape() ? "zvbTemplate_landscape.zip"
                                                                                 : "zvbTemplate_portrait.zip";
    if (!qzUtils::ZipUtilities::unzipAllFilesToPath(CMService::lookForFile(book), m_folder)) {
        qzPrint("Failed to unzip: %s", book.c_str());
        return false;
    }
    WUX::variables().setVar("zvbi_filename", sceneFile(), false);
    return CMService::checkFileExistence(path(bookFile));
}

}  // namespace Player
