#pragma once

#include <map>

#include "ProgressTimer.h"
#include "PropertyList.h"

namespace Qz2dCommon {

// From a dictionary with the pictures "bar" and, if wanted, "frame", "star" and "starDone"; and "vertical".
class ProgressViewModel : public virtual stage::Counted {
public:
    static ProgressViewModel* create(stage::Dictionary* look) {  // null for null
        return stage::createPooled<ProgressViewModel>(look);
    }
    bool init(stage::Dictionary* look) { return static_cast<bool>(m_look = look); }
    void setTotal(float total) { m_total = total; }  // with 0 the bar is always full
    void setAchievementGoal(int star, float value) { m_goals[star] = value; }

private:
    friend class ProgressView;
    float share(float value) const;  // 0 to 1

    stage::Ptr<stage::Dictionary> m_look;
    float m_total = 0;
    std::map<int, float> m_goals;
};

// A bar around its own origin that fills rightwards or upwards, with a star at each goal.
class ProgressView : public stage::Node {
public:
    // Null without a model or a bar; `getLastErrorMsg` tells why.
    static ProgressView* create(ProgressViewModel* model) { return stage::createPooled<ProgressView>(model); }
    static const std::string& getLastErrorMsg();
    using Node::init;
    bool init(ProgressViewModel* model);

    using Node::update;
    void update(float value, float seconds);

private:
    stage::Sprite* addPicture(const char* key);

    stage::Ptr<ProgressViewModel> m_model;
    stage::Ptr<stage::ProgressTimer> m_bar;
    std::vector<std::pair<float, stage::Ptr<stage::Sprite>>> m_stars;  // with their goals
};

}  // namespace Qz2dCommon
