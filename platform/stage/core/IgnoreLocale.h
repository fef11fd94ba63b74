#pragma once

#include <clocale>

namespace stage {

// From now on this thread reads and writes numbers with a point, also in scripts and libraries, and knows only the
// letters of ASCII, whichever locale Java or the app sets for the program. Each thread that plays a book calls it.
inline void ignoreLocale() {
    static const locale_t plain = newlocale(LC_ALL_MASK, "C.UTF-8", nullptr);
    uselocale(plain);
}

}  // namespace stage
