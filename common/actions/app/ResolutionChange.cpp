/*
 * Fades a black sprite in over the running scene for half a second, then changes the resolution
 * and starts the book, in that order; without a scene or sprite it does both at once.
 */
#include "ResolutionChange.h"

#include "Actions.h"
#include "Director.h"
#include "Scene.h"
#include "Sprite.h"

using namespace stage;

void changeResolutionAndStartBook(const std::function<void()>& changeResolution,
                                  const std::function<void()>& startBook) {
    Scene* scene = Director::get().runningScene();
    Sprite* curtain = scene ? Sprite::create("platform/misc/black.png") : nullptr;
    if (!curtain) {
        changeResolution();
        return startBook();
    }
    const Size window = Director::get().winSize();
    // The large scale stretches the picture far beyond its own size.
    curtain->setScale(1000);
    curtain->setPosition(window.width / 2, window.height / 2);
    curtain->setOpacity(0);
    scene->addChild(curtain, 10000);
    curtain->run(
        Sequence::create(FadeIn::create(0.5), Call::create(changeResolution), Call::create(startBook)));
}
