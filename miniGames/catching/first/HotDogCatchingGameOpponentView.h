#pragma once

#include "GameSettings.h"
#include "Layer.h"
#include "SceneRoot.h"

namespace CatchingGame {

using arcade::Outlet;

// The figure behind the cannon. Only its root node is shown.
class HotDogCatchingGameOpponentView : public stage::Layer, public arcade::SceneRoot {
public:
    ~HotDogCatchingGameOpponentView() override;
    void setResources(const arcade::Texts& images);  // "body", "head", "eyesOpened" and "eyesClosed"
    void startAnimations();
    void addShotAnimation(const std::string& particleFile);
    void pauseGame();

    stage::Node* getRootNode() const { return m_rootNode; }
    stage::Point getCannonPosition() const;  // its mouth, in the world

private:
    Outlet<> m_rootNode{*this, "m_rootNode"}, m_cannonPositionNode{*this, "m_cannonPositionNode"};
    Outlet<> m_bodyPlaceHolder{*this, "m_bodyPlaceHolder"}, m_headPlaceHolder{*this, "m_headPlaceHolder"};
    Outlet<> m_eyesPlaceHolder{*this, "m_eyesPlaceHolder"};
    Outlet<stage::Sprite> m_cannon{*this, "m_cannon"}, m_explosion{*this, "m_explosion"};
    Outlet<stage::Sprite> m_cannonPot{*this, "m_cannonPot"}, m_cannonHose{*this, "m_cannonHose"};

    stage::Ptr<stage::Sprite> m_eyes;
    std::string m_eyesOpened, m_eyesClosed;
};

}  // namespace CatchingGame
