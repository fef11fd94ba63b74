#pragma once

#include <functional>
#include <memory>

namespace WUX {

// The end of a span of time: callbacks registered here run once when it comes.
class TimeFrame {
public:
    virtual ~TimeFrame() = default;
    virtual void registerToTimeFrameEvent(std::function<void()> callback) const = 0;
};

// The spans that the player knows; it puts its factory here at the start.
class TimeFrameFactory {
public:
    virtual ~TimeFrameFactory() = default;
    virtual TimeFrame* getSceneTimeFrame() = 0;               // until the next page
    virtual TimeFrame* getSessionTimeFrame() = 0;             // until a return after a longer pause
    virtual TimeFrame* getRestartApplicationTimeFrame() = 0;  // until the book starts anew

    static void setSharedFactory(std::unique_ptr<TimeFrameFactory> factory) { s_shared = std::move(factory); }
    static TimeFrameFactory* getSharedFactory() { return s_shared.get(); }

private:
    static std::unique_ptr<TimeFrameFactory> s_shared;
};

}  // namespace WUX

using WUX::TimeFrame;
using WUX::TimeFrameFactory;
