#pragma once

#include <functional>

#include "ColorLayer.h"

namespace stage {
class Dictionary;
}

// A question that only a reading adult can answer: how often to tap the octopus. A touch beside the panel or
// on its close button fails. Its pictures, sounds and texts are in packages/parental_gate; without a picture
// of the octopus nobody passes.
//
// It leaves the page before it tells the result. When the application goes to the background it leaves
// and has failed.
class ReadAndTapGateView : public stage::ColorLayer {
public:
    using Result = std::function<void(bool passed)>;

    static ReadAndTapGateView* create(Result result) {
        return stage::createPooled<ReadAndTapGateView>(std::move(result));
    }
    using ColorLayer::init;
    bool init(Result result);

    void onEnterStage() override;
    void onLeaveStage() override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;

private:
    void build(const stage::Dictionary& texts);
    void tapOctopus(stage::Point point);
    void close(bool passed);

    Result m_result;
    stage::Node* m_panel = nullptr;
    stage::Node *m_background = nullptr, *m_octopus = nullptr, *m_closeButton = nullptr;  // may be missing
    int m_taps = 0;                                                                       // still needed
    bool m_closing = false;
};
