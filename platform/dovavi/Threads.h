#pragma once

#include <mutex>

#include "VMService.h"

namespace WUX {

// Recursive: dialogs load scripts that ask the same manager again.
using Mutex = std::recursive_mutex;
using LockGuard = std::lock_guard<Mutex>;

// The last call of every worker.
inline void endNativeThread() { VMService::instance().detachThread(); }

}  // namespace WUX
