#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace stage {

std::optional<std::string> readFile(const std::string& path);  // null when there is no such file

// The full path of what came with the program: it lies in share/mirovel/ of the folder that the program was
// built or installed in.
std::string installedFile(const std::string& name);

// Nothing that a child made is lost halfway: the new content is written beside the target, flushed, checked
// and renamed. After a failure (false, one log line) the old file is untouched.
bool writeFile(const std::string& path, std::string_view bytes);

// Whoever keeps what he read from files, or where he found them, forgets it when one changes. `writeFile`
// and the file service report their changes; code that writes in another way does it by hand. Any thread.
void onFileChanged(std::function<void(const std::string& path)> listener);  // "" = anything may have changed
void fileChanged(const std::string& path);

}  // namespace stage
