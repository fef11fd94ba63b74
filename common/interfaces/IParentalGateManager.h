#pragma once

#include <string>

// Lets only grown-ups pass.
class IParentalGateManager {
public:
    virtual ~IParentalGateManager() = default;
    virtual void enable() = 0;
    virtual void disable() = 0;
    virtual bool standsBefore(const std::string& name) const = 0;  // as "parentalGateActions" names it
    virtual bool createReadAndTapGate() = 0;                       // false when nothing was shown
    // Ask first: true when a gate stands before it, which opens it once passed.
    virtual bool displayGateBeforeRateUs(const std::string& link, const std::string& storeId,
                                         bool deferred) = 0;
    virtual bool displayGateBeforeAppSheflf() = 0;
};
