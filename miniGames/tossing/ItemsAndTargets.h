#pragma once

#include "PixelAwareBaseSprite.h"
#include "SceneRoot.h"
#include "TossableSprite.h"
#include "TossingGameModel.h"

// Of both scene files only the root node is shown.
namespace TossingGame {

using arcade::Outlet;

// Its timelines are "spawnItemAnimation", "tossingAnimation", "hitAnimation" and "missAnimation".
class TossingGameItemView : public stage::Node, public arcade::SceneRoot {
public:
    static TossingGameItemView* read(const std::string& file);  // null after `refuse`
    static stage::Ptr<WUX::NodeLoaderLibrary> classes();

    Outlet<> rootNode{*this, "m_rootNode"};
    Outlet<TossableSprite> sprite{*this, "m_tossableSprite"};
};

// A part of a target that can be hit where its property "pixelData" names a picture that isn't transparent.
class TossingGameActiveSprite : public PixelAwareBaseSprite {
public:
    bool isTargetHit(const stage::Rect& inWorld) const;  // by the middle or a corner

    std::string animationToRun;
    float pointsPercentage = 0;
};

// Its timelines are "backgroundAnimation" (again and again) and those that its active sprites name.
class TossingGameTargetView : public stage::Node, public arcade::SceneRoot {
public:
    static TossingGameTargetView* read(const LevelTargetData& data);             // null after a log line
    TossingGameActiveSprite* getActiveSprite(const stage::Rect& inWorld) const;  // the first that it hits

    Outlet<> rootNode{*this, "m_rootNode"};
    LevelTargetData data{};

private:
    std::vector<stage::Ptr<TossingGameActiveSprite>> m_activeAreas;
};

}  // namespace TossingGame
