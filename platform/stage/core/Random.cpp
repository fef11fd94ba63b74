/*
 * Two separate generators serve the games and the effects, and the games' static draws all move
 * the first one on. `seed` and `reseed` replace that one alone, while `fixSeed` replaces both and
 * shuts out later seeding from the clock.
 */
#include "Random.h"

#include "Clock.h"

namespace stage {

namespace {
Random::Generator games(1), sparks(2);
bool fixed = false;
}  // namespace

// SplitMix64: any seed gives a good sequence, and a copy of the state is one number.
uint32_t Random::Generator::next() {
    uint64_t z = m_state += 0x9e3779b97f4a7c15;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
    z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
    return static_cast<uint32_t>((z ^ (z >> 31)) >> 32);
}

void Random::seed(uint32_t n) { games = Generator(n); }

void Random::fixSeed(uint32_t n) {
    fixed = true;
    games = Generator(n);
    sparks = Generator(n + 1);
}

void Random::reseed() {
    // A direct call of `seed` still takes effect after `fixSeed`.
    if (!fixed) seed(static_cast<uint32_t>(static_cast<uint64_t>(Clock::now() * 1e6)));
}

int Random::next() { return static_cast<int>(games.next() >> 1); }

int Random::below(int n) {
    // The upper half of the 64-bit product is the result: a draw of 0x80000000 with n = 6 gives 3.
    return n <= 0 ? 0
                  : static_cast<int>(static_cast<uint64_t>(games.next()) * static_cast<uint32_t>(n) >> 32);
}

double Random::real() { return games.real(); }

Random::Generator& Random::effects() { return sparks; }

}  // namespace stage
