#pragma once

// What the device's back button does.
class IBackButtonManager {
public:
    virtual ~IBackButtonManager() = default;
    virtual bool activatePlatformBackButton() = 0;  // as if pressed, but scripts aren't asked
    virtual void disableBackButton() = 0;           // presses are ignored
    virtual void enableBackButton() = 0;
};
