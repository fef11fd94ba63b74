#pragma once

#include <span>
#include <vector>

namespace arcade {

// An index, each as often as its weight says; −1, without a draw, when all weights are 0.
int drawWeighted(std::span<const int> weights);

// Cuts a time into so many parts of random length. None is `unevenness` percent longer than another, or more.
std::vector<float> drawShares(float seconds, int count, int unevenness);

}  // namespace arcade
