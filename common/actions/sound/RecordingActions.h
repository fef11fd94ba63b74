#pragma once

// While a child records its voice nothing is read aloud. Afterwards the book is read as before.
void restoreReadingMode();
