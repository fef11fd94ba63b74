#pragma once

#include <functional>
#include <utility>
#include <vector>

// Callbacks that wait for the next event of a kind, and run once.
class SingleCallPublisher {
public:
    void subscribe(std::function<void()> callback) {
        if (callback) m_callbacks.push_back(std::move(callback));
    }
    void invokeAllSubscribers() {  // who subscribes meanwhile waits for the event after
        for (const auto& callback : std::exchange(m_callbacks, {})) callback();
    }

private:
    std::vector<std::function<void()>> m_callbacks;
};
