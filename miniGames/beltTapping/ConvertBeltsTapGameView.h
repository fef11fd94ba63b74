#pragma once

#include "ConvertBeltsTapGameConfiguration.h"
#include "GameController.h"
#include "Label.h"
#include "ProgressTimer.h"

namespace beltTapping {

class TapSprite : public stage::Sprite {
public:
    std::function<bool()> onTap;  // true consumes the touch
};

// Builds itself from the table "resources", and decides nothing. The belts run sideways in a landscape app,
// otherwise upwards. What can't be made is null, after a message for the author.
class ConvertBeltsTapGameView : public arcade::GameView {
public:
    using Then = std::function<void()>;
    using Layer::init;
    bool init(const ConvertBeltsTapGameConfiguration* configuration);

    void runBelts();
    void pauseBelts();
    void resumeBelts();
    void stop();

    // --- Things on the belts
    TapSprite* createItem(const std::string& image, Then missed);
    bool isNodeOnConvertBelts(const stage::Node& item) const;
    void addBombParticles(stage::Node& bomb, const char* entry) const;
    void runTapFinishedAnimation(stage::Node& item, bool toTheClock, Then then);
    void runBombAnimation(stage::Node& bomb, Then onFire, Then then);

    // --- Displays
    void setCountDownClock(int seconds);
    void increaseClock();
    void showIce(const char* entry);  // null hides it
    void updateProgressBar(int score);
    void updateDebugLabel(const std::string& text);
    TapSprite* addEntry(const std::string& entry, int z);  // named after it

    // --- Pop-ups, in PopUps.cpp. Each calls `onDrop` for each piece that begins to fall.
    TapSprite* showWelcome(const Then& onDrop);  // answers the button
    TapSprite* showTutorial(const std::string& image);
    TapSprite* showLevel(const Then& onDrop, Then faded);
    void removePopup();

private:
    void onFirstEntry() override;
    bool onTouchBegan(stage::Touch& touch, const stage::TouchEvent&) override;

    ResourcesConfig entry(const std::string& name) const { return m_configuration->getResourceConfig(name); }
    TapSprite* addSprite(const std::string& image, stage::Point position, int z,
                         stage::Node* parent = nullptr);
    stage::Label* addLabel(const std::string& name, const std::string& text, int z, const char* onPicture);
    stage::ProgressTimer* addLiquid(const std::string& name, int z);
    void addBelt(stage::Point offset, bool reversed);
    void addProgressBars();
    void addProgressBarStars();
    void drop(stage::Node* piece, double wait, const Then& onDrop);

    // Between the window's axes and those of the belts, where x runs along and y across; either way.
    stage::Point turned(stage::Point point) const {
        return m_isLandscape ? point : stage::Point{point.y, point.x};
    }
    stage::Point turned(stage::Size size) const { return turned(stage::Point{size.width, size.height}); }
    float windowLength() const;
    void fitBar(stage::Node& picture, const char* entry) const;

    struct Belt {
        stage::Ptr<stage::Node> tiles;
        bool reversed;
    };
    const ConvertBeltsTapGameConfiguration* m_configuration = nullptr;  // the controller's
    bool m_isLandscape = false;
    std::vector<Belt> m_belts;
    float m_beltWidth = 0, m_tileLength = 1;
    stage::Ptr<stage::ProgressTimer> m_progressLiquid, m_timerLiquid;
    stage::Ptr<stage::Label> m_countDown, m_debugLabel;
    stage::Ptr<stage::Sprite> m_timerIce, m_stars[3];
    bool m_starShown[3]{};
    std::vector<stage::Ptr<stage::Node>> m_popup;
};

}  // namespace beltTapping
