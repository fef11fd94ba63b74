#pragma once

#include <mutex>

namespace WUX {

// Recursive: dialogs load scripts that ask the same manager again.
using Mutex = std::recursive_mutex;
using LockGuard = std::lock_guard<Mutex>;

}  // namespace WUX
