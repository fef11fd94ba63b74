/*
 * Carries work between threads: any thread queues functions, and the engine takes out the whole
 * queue once per frame and runs it. Background work runs in threads of its own and hands its
 * results back through the same queue. One mutex guards the queue and the file resolver, and is
 * released before any of their functions is called.
 */
#include "Post.h"

#include <SDL.h>

#include <future>
#include <mutex>
#include <thread>
#include <vector>

#include "IgnoreLocale.h"

namespace stage {

namespace {
std::mutex postMutex;
std::vector<std::function<void()>> queue;
std::thread::id engineThread = std::this_thread::get_id();
std::function<std::string(const std::string&)> fileResolver;
// Not under the mutex: only the engine's thread may start background work or wait for it.
std::vector<std::future<void>> background;
}  // namespace

void post(std::function<void()> function) {
    std::lock_guard lock(postMutex);
    queue.push_back(std::move(function));
}

void inBackground(std::function<void()> work) {
    // Destroying a future of `std::async` waits for its work, so only finished ones are dropped
    // here. The new one must be kept for the same reason.
    std::erase_if(background, [](const auto& done) {
        return done.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    });
    background.push_back(std::async(std::launch::async, [work = std::move(work)] {
        ignoreLocale();
        work();
        SDL_TLSCleanup();  // what it keeps for a thread that it didn't start
    }));
}

// Clearing destroys the futures, and each waits until its work is done.
void waitForBackground() { background.clear(); }

void runPosted() {
    std::vector<std::function<void()>> functions;
    {
        std::lock_guard lock(postMutex);
        if (queue.empty()) return;
        // Swapped out under the lock and run without it, so that a function can post again without
        // a deadlock.
        functions.swap(queue);
    }
    for (auto& function : functions) function();
}

void dropPosted() {
    // Comes first, as background work may still post; its functions would otherwise land in the
    // queue after it was emptied.
    waitForBackground();
    std::vector<std::function<void()>> functions;  // freed after the lock: what they hold may post again
    {
        std::lock_guard lock(postMutex);
        functions.swap(queue);
    }
}

void markEngineThread() { engineThread = std::this_thread::get_id(); }
bool onEngineThread() { return std::this_thread::get_id() == engineThread; }

void setFileResolver(std::function<std::string(const std::string&)> resolver) {
    std::lock_guard lock(postMutex);
    fileResolver = std::move(resolver);
}

std::string resolveFile(const std::string& name) {
    std::function<std::string(const std::string&)> resolver;
    {
        std::lock_guard lock(postMutex);
        resolver = fileResolver;
    }
    return resolver ? resolver(name) : name;
}

}  // namespace stage
