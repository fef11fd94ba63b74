#include "FtpHelperWrapper.h"

#include <algorithm>
#include <filesystem>

#include "CMService.h"
#include "Files.h"
#include "Switches.h"

bool FtpHelperWrapper::isReachable() const {
    return m_server.find("ftp://") != m_server.npos && !stage::Switches::get("server").empty();
}

void FtpHelperWrapper::AsyncDownloadFile(const std::string& path, const std::string& target,
                                         qzServices::FtpDelegateInterface& delegate) {
    m_request = stage::Timer(0, [=, this, &delegate] {
        if (!isReachable()) return delegate.fileNotReachable(path);
        const auto bytes = stage::readFile(stage::Switches::get("server") + "/" + path);
        if (!bytes) return delegate.fileDoesntExist(path);
        delegate.fileInProgress(bytes->size());
        const bool kept = WUX::CMService::createDir(std::filesystem::path(target).parent_path(), true) &&
                          stage::writeFile(target, *bytes);
        kept ? delegate.fileLoaded(path) : delegate.notificationRecieved(false);
    });
}

std::vector<std::string> FtpHelperWrapper::listFilesOnServer() const {
    std::vector<std::string> names;
    std::error_code error;
    if (isReachable())
        for (const auto& entry : std::filesystem::directory_iterator(stage::Switches::get("server"), error))
            names.push_back(entry.path().filename());
    std::ranges::sort(names);
    return names;
}
