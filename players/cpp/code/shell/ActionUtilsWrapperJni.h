#pragma once

// What the app's Java side asks of the running book. Without a book nothing happens, and numbers are 0.
void registerActionUtilsWrapperJni();
