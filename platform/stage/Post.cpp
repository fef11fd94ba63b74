/*
 * Queues functions from any thread for whoever calls runPosted, and keeps the engine thread's id
 * and the file resolver. One mutex guards the queue and the resolver. Posted functions and the
 * resolver are called after it is released, so they may post or resolve files themselves without a
 * deadlock.
 */
#include "Post.h"

#include <mutex>
#include <thread>
#include <vector>

namespace stage {

namespace {
std::mutex mutex;
std::vector<std::function<void()>> queue;
std::thread::id engineThread = std::this_thread::get_id();
std::function<std::string(const std::string&)> fileResolver;
}  // namespace

void post(std::function<void()> function) {
    std::lock_guard lock(mutex);
    queue.push_back(std::move(function));
}

void runPosted() {
    std::vector<std::function<void()>> functions;
    {
        std::lock_guard lock(mutex);
        if (queue.empty()) return;
        // With the whole queue taken out, what a function posts waits for the next run instead of
        // prolonging this one.
        functions.swap(queue);
    }
    for (auto& function : functions) function();
}

void dropPosted() {
    std::vector<std::function<void()>> functions;  // freed after the lock: what they hold may post again
    {
        std::lock_guard lock(mutex);
        functions.swap(queue);
    }
}

// Written without the lock, so this has to come before other threads ask onEngineThread.
void markEngineThread() { engineThread = std::this_thread::get_id(); }
bool onEngineThread() { return std::this_thread::get_id() == engineThread; }

void setFileResolver(std::function<std::string(const std::string&)> resolver) {
    std::lock_guard lock(mutex);
    fileResolver = std::move(resolver);
}

std::string resolveFile(const std::string& name) {
    std::function<std::string(const std::string&)> resolver;
    {
        std::lock_guard lock(mutex);
        resolver = fileResolver;
    }
    return resolver ? resolver(name) : name;
}

}  // namespace stage
