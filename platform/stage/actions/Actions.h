#pragma once

// All kinds of actions.
#include "Composites.h"
#include "Ease.h"
#include "FrameAnimation.h"
#include "InstantActions.h"
#include "Motions.h"
