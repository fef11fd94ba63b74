#pragma once

#include <optional>
#include <string>

// Downloaded content comes in archives. Names in them are case-sensitive.
namespace qzUtils::ZipUtilities {

bool doesFileExistsInZip(const std::string& archive, const std::string& name);
std::optional<std::string> getFileDataFromZip(const std::string& archive, const std::string& name);
bool unzipFileToPath(const std::string& archive, const std::string& name, const std::string& file);
// All of it or false. Nothing is written outside the folder, whatever the archive says. Names that
// begin with `leading` lose it.
bool unzipAllFilesToPath(const std::string& archive, const std::string& folder,
                         const std::string& leading = "");

}  // namespace qzUtils::ZipUtilities
