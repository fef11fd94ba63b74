#pragma once

#include <string>

namespace WUX {

// Settings of the app by name. An unset one reads "" or the default given.
class IConfigurationService {
public:
    virtual ~IConfigurationService() = default;
    virtual std::string getValue(const std::string& key) const = 0;
    virtual bool getBool(const std::string& key, bool fallback = false) const = 0;
    virtual int getInt(const std::string& key, int fallback = 0) const = 0;
    virtual float getFloat(const std::string& key, float fallback = 0) const = 0;
};

// Hears how the configuration files were loaded: one report per file, then `configurationUpdateDone` once.
class IRemoteConfigurationFilesDelegate {
public:
    virtual ~IRemoteConfigurationFilesDelegate() = default;
    virtual void fileLoaded(const std::string& /*path*/) {}
    virtual void fileDoesntExist(const std::string& /*path*/) {}
    virtual void fileNotReachable(const std::string& /*path*/) {}  // there, but unreadable or damaged
    virtual void configurationUpdateDone() {}
    virtual void fileInProgress(unsigned long /*bytes*/) {}
    virtual void muteTestResponse(bool /*muted*/) {}
};

}  // namespace WUX
