#pragma once

#include <cstdint>

namespace stage {

// Random numbers of the games. `fixSeed` makes a run repeat; the layer's own effects draw from `effects()`,
// so that more sparks on a page never change a game.
class Random {
public:
    static void seed(uint32_t n);
    static void fixSeed(uint32_t n);  // seeds, and makes `reseed` do nothing from now on
    static void reseed();             // from the clock
    static int next();                // 0 to 2^31 − 1
    static int below(int n);          // 0 to n − 1; 0 when n is 0 or less
    static double real();             // 0 to 1, without 1

    class Generator {
    public:
        explicit Generator(uint32_t n = 1) : m_state(n) {}
        uint32_t next();  // all 32 bits
        double real() { return next() / 4294967296.0; }
        float spread(float variance) { return static_cast<float>((real() * 2 - 1) * variance); }

    private:
        uint64_t m_state;
    };
    static Generator& effects();
};

}  // namespace stage
