#pragma once

// A page to look at until books open.
void showDemo();
