#pragma once

// What the buttons of a book's debug menu do.
void registerDebugActions();
