#pragma once

#include "ColorLayer.h"

namespace stage {

// Lies above the page and stays there when the page turns, until it is closed. Shown before the first page,
// it waits for it.
class Overlay : public ColorLayer {
public:
    void show();
    void close();
    void onLeaveStage() override;

private:
    void showLater();
    bool m_closed = false;
};

}  // namespace stage
