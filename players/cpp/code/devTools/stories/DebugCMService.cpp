#include "DebugCMService.h"

std::string DebugCMService::resolveFilename(const std::string& name, bool flag) {
    const std::string own = m_story.empty() ? "" : getDocumentsFile(m_story + "/" + name);
    return own.empty() ? CMService::resolveFilename(name, flag) : own;
}
