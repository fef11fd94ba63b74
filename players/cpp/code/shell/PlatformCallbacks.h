#pragma once

// What the Java side tells of reminders, of the splash and of its services.
void registerPlatformCallbacks();
