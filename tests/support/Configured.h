#pragma once

#include "ConfigurationService.h"
#include "TestFolders.h"

// Folders of a test's own, with settings for the application that end with them.
struct Configured {
    ~Configured() { configure("{}"); }
    void configure(const std::string& json) const {
        folders.write("content/config.json", json);
        WUX::ConfigurationService::instance().loadLocalConfigFile();
    }
    TestFolders folders;
};
