#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Scheduler.h"

namespace qzServices {
class FtpDelegateInterface {
public:
    virtual ~FtpDelegateInterface() = default;
    virtual void fileInProgress(uint64_t bytes) = 0;  // that came since the last call
    virtual void notificationRecieved(bool ok) = 0;   // once for each request, in a later frame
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
