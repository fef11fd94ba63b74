#pragma once

#include "Components.h"

// Who uses the app, as the age gate found out.
class Audience : public WUX::IAudience {
public:
    static Audience* getSharedInstance();
    int getAudienceType() const override;  // 0 = unknown, 4 = pages make room only while a banner shows
};
