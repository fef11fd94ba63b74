#pragma once

#include <string>

#include "ScriptServices.h"

namespace qzServices {

// Asks for a rating, once for each version of the app, and reports how it went.
class RateUsServiceNew : public WUX::RateUsInterface {
public:
    bool showRateUsDialog(const std::string& location) override;  // location: for the report
    void vote(int stars) override;                                // 1 to 5
    void onClose() override;                                      // the dialog went away, voted or not
    void pause() override { m_paused = true; }                    // who closes it now isn't asked again
    void resume() override { m_paused = false; }
    void arm(bool armed) override;
    void reset() override;  // as if nobody had ever been asked

private:
    void stopService();

    bool m_paused = false;
    int m_lastVote = 0;
    std::string m_location;
};

// What scripts know as "rateUsService". It asks only when content has armed it, not on the cover, and not
// twice within some minutes.
class RateUsServiceDeprecated : public WUX::RateUsInterface {
public:
    bool showRateUsDialog(const std::string& location) override;
    void vote(int stars) override;
    void onClose() override;
    void pause() override;
    void resume() override;
    void arm(bool armed) override;
    void reset() override;

private:
    bool isBelowMinimumTimeBetweenDialogs() const;

    bool m_paused = false;
    bool m_shownThisRun = false;
    double m_lastShownTime = 0;
};

}  // namespace qzServices
