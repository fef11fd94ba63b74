#pragma once

#include <string>
#include <vector>

#include "IConfigurationService.h"
#include "Scheduler.h"

namespace qzServices {
// Each request gets one answer, in a later frame: `fileLoaded`, `fileDoesntExist` or `fileNotReachable` with
// its path, or `notificationRecieved`. Before it, `fileInProgress` tells the bytes since its last call.
class FtpDelegateInterface : public WUX::IRemoteConfigurationFilesDelegate {
public:
    virtual void notificationRecieved(bool ok) = 0;
};
}  // namespace qzServices

// Where a transport for the authors' servers would be plugged in. There is none: whatever "ftp://" address is
// given, the server is the local folder that the switch "server FOLDER" names.
class FtpHelperWrapper {
public:
    explicit FtpHelperWrapper(std::string server) : m_server(std::move(server)) {}

    bool isReachable() const;
    // One file at a time, from a path on the server to a full one. A request ends with the wrapper.
    void AsyncDownloadFile(const std::string& path, const std::string& target,
                           qzServices::FtpDelegateInterface& delegate);
    std::vector<std::string> listFilesOnServer() const;  // folders, too; sorted

private:
    std::string m_server;
    stage::Timer m_request;
};
