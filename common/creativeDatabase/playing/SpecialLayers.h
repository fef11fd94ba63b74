#pragma once

#include <string>

#include "QzLayer.h"

// How the layers of a page lie on each other. Those of menus, dialogs and games have fixed places far above
// all others, which follow the order of the page.
namespace CCreativeStructHelper {

int getLayerZorder(int zOrder, const std::string& name);  // the fixed one of that name, else `zOrder`
// Layers on top get touches first: the lower, the sooner, and never 0.
int getLayerPriority(int zOrder);

// Numbers the layers of a page from 2 on, each before those on top of it. A layer that several pages share
// gets the highest number it has on any of them, and what follows it is above it. Answers the last number.
int initLayersZOrder(const Layers& layers, int last = 1);

}  // namespace CCreativeStructHelper
