/*
 * Defines the shared factory, which is null until setSharedFactory() is called.
 */
#include "TimeFrame.h"

namespace WUX {

std::unique_ptr<TimeFrameFactory> TimeFrameFactory::s_shared;

}  // namespace WUX
