#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "FtpHelperWrapper.h"
#include "StoryFiles.h"

namespace Player {

// Brings one story from an author's server into a folder of the documents that has the story's name, and
// writes nothing outside it. A story is a book, or a single scene file, which gets a small book around it.
//
// First come the XML files, each of which may import more, then the resources that they name. An archive
// ("pond.zip") comes in one piece, and is then checked in the same way. A download ends with its player.
class DebugPlayer : private qzServices::FtpDelegateInterface {
public:
    DebugPlayer(const std::string& server, const std::string& story);

    const std::string& story() const { return m_story; }
    void downloadXMLs();
    void deleteContent() const;

private:
    enum class Phase { archive, xmls, resources };

    bool mayUseFolder() const;
    void request(const std::string& entry, const std::string& path);
    void downloadNextResource();
    bool isPendingResource(const std::string& onServer) const;
    void fileLoaded(const std::string& onServer) override;
    void fileDoesntExist(const std::string& onServer) override;
    void fileNotReachable(const std::string& onServer) override;
    void fileInProgress(unsigned long bytes) override;
    void notificationRecieved(bool ok) override;
    void take(const std::string& entry, bool arrived);
    void unpack(bool arrived);
    void complete();
    bool handleZVBDownloaded() const;

    const std::vector<std::string>& list() const;
    std::string path(const std::string& entry) const { return m_folder + "/" + entry; }
    std::string sceneFile() const { return m_story + ".zvbi"; }

    FtpHelperWrapper m_ftp;
    const bool m_zipMode;
    const std::string m_story, m_folder;
    Phase m_phase = Phase::xmls;
    StoryFiles m_files;
    size_t m_index = 0;  // in the list of the phase
    int m_retries = 0;   // of the entry at the index
    uint64_t m_bytesReceived = 0;
    std::vector<std::string> m_missing;
};

}  // namespace Player
