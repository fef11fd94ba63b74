#pragma once

// Pictures that react to touches, the words of narrated texts, and the end of the book.
void registerCompounds();
