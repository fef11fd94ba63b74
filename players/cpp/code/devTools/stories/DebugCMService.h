#pragma once

#include "CMService.h"

// The files of a story that an author has downloaded into a folder of the documents. What the story lacks
// comes from the book around it.
class DebugCMService : public WUX::CMService {
public:
    explicit DebugCMService(std::string story) : m_story(std::move(story)) {}

    std::string resolveFilename(const std::string& name, bool flag) override;
    std::string folder() const {
        return m_story.empty() ? getResourcePath() : getDocumentsDir() + "/" + m_story;
    }

private:
    std::string m_story;
};
