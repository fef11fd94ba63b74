#pragma once

// Pictures that react to touches, the words of narrated texts, the main menu, instruments, blocking views,
// the strip of pages and the end of the book.
void registerCompounds();
