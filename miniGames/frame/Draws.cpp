/*
 * Makes a weighted choice and splits a time at random; negative weights and counts are taken as 0.
 */
#include "Draws.h"

#include <algorithm>
#include <numeric>

#include "GameHelpers.h"
#include "Random.h"

namespace arcade {

int drawWeighted(std::span<const int> weights) {
    long long sum = 0;
    for (const int weight : weights) sum += std::max(weight, 0);
    if (sum == 0) return -1;
    long long drawn = stage::Random::next() % sum;
    // With weights 2, 0, 3 a draw of 2 goes to 0, 0, then −3, so index 2; a weight of 0 can't stop
    // the loop.
    int index = 0;
    while ((drawn -= std::max(weights[size_t(index)], 0)) >= 0) ++index;
    return index;
}

std::vector<float> drawShares(float seconds, int count, int unevenness) {
    std::vector<float> shares(size_t(std::max(count, 0)));
    for (float& share : shares)
        share = float(getRandomIntInRange(1000, 1000 + 10 * std::clamp(unevenness, -99, 1'000'000)));
    const float sum = std::accumulate(shares.begin(), shares.end(), 0.f);
    for (float& share : shares) share = seconds * (share / sum);
    return shares;
}

}  // namespace arcade
