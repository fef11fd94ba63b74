#pragma once

namespace stage {

// From now on messages (see `messageBox`) are shown above the page, one over the other; a tap takes one away.
void showMessagePanels();

}  // namespace stage
