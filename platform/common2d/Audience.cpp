#include "Audience.h"

#include "Numbers.h"
#include "UserDataService.h"

Audience* Audience::getSharedInstance() {
    static auto* audience = new Audience;  // scripts may hold it as long as the program runs
    return audience;
}

int Audience::getAudienceType() const {
    int type = 0;
    stage::leadingNumber(WUX::UserDataService::instance().get("audienceType"), type);
    return type;
}
