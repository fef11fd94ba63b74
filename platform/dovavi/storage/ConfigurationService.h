#pragma once

#include <map>
#include <mutex>
#include <vector>

#include "IConfigurationService.h"

namespace WUX {

// Flat JSON objects, the later one wins: "config.json" of the content folder, then the files of the folder
// "configuration" in the state folder by name, then the story's own. Values are read from any thread, and
// before the engine runs.
class ConfigurationService : public IConfigurationService {
public:
    static ConfigurationService& instance();

    std::string getValue(const std::string& key) const override;
    bool getBool(const std::string& key, bool fallback = false) const override;
    int getInt(const std::string& key, int fallback = 0) const override;
    float getFloat(const std::string& key, float fallback = 0) const override;

    void loadLocalConfigFile();
    void loadExteranlConfigFiles();
    void setBookConfigFilePath(const std::string& path);  // "" = none

    bool isLandscape() const { return getValue("orientation") == "landscape"; }     // otherwise upright
    std::string getSendMailEnabled() const { return getValue("sendMailEnabled"); }  // "yes" enables
    std::string getApplicationLink() const { return getValue("applicationLink"); }  // of the store; "" = none
    std::string getConfigValuesAsString() const;  // "key = value" lines for a report, secrets masked

    // Engine thread; not owned.
    void addDelegate(IRemoteConfigurationFilesDelegate* delegate);
    void removeDelegate(IRemoteConfigurationFilesDelegate* delegate);

private:
    using Values = std::map<std::string, std::string>;
    enum Source { local, external, book, sources };  // later ones win

    ConfigurationService() = default;
    void load(Source source, const std::vector<std::string>& paths);

    mutable std::mutex m_mutex;
    Values m_values[sources];
    std::vector<IRemoteConfigurationFilesDelegate*> m_delegates;
};

}  // namespace WUX
