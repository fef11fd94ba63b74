#include "Overlay.h"

#include "Director.h"
#include "Post.h"
#include "Scene.h"

namespace stage {

void Overlay::show() {
    constexpr int aboveAll = 1 << 30;  // leaves room for code that adds "one above the highest"
    if (m_closed) return;
    if (Scene* scene = Director::get().runningScene())
        scene->addChild(this, aboveAll);
    else
        showLater();
}

void Overlay::close() {
    m_closed = true;
    removeFromParent();
}

void Overlay::onLeaveStage() {
    ColorLayer::onLeaveStage();
    showLater();
}

void Overlay::showLater() {
    post([overlay = Ptr<Overlay>(this)] { overlay->show(); });
}

}  // namespace stage
