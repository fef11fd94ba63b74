#pragma once

#include "Actions.h"
#include "Director.h"
#include "GameHelpers.h"
#include "QZSimpleAudioEngine.h"
#include "TextureCache.h"

// Short words for what games do with their nodes:
//
//     play(popup, delay(0.5), Show::create(), ScaleTo::create(0.3, 1), call([this] { begin(); }));
namespace arcade {

inline stage::Action* delay(double seconds) { return stage::Delay::create(seconds); }
inline stage::Action* call(std::function<void()> function) {
    return stage::Call::create(std::move(function));
}
stage::Action* inTurn(auto*... actions) { return stage::Sequence::create(actions...); }
stage::Action* together(auto*... actions) { return stage::Together::create(actions...); }

void play(stage::Node* node, auto*... actions) { node->run(inTurn(actions...)); }
void playForever(stage::Node* node, auto*... actions) {
    node->run(stage::RepeatForever::create(inTurn(actions...)));
}

// In the size that the sprite has. What is missing changes nothing.
inline void showPicture(stage::Sprite* sprite, const std::string& file) {
    if (sprite && !file.empty()) sprite->setTexture(stage::Director::get().textures().add(file));
}

// A new child; an empty one when the picture is missing.
inline stage::Sprite* addPicture(stage::Node* parent, const std::string& file) {
    stage::Sprite* sprite = stage::Sprite::create();
    showPicture(sprite, file);
    parent->addChild(sprite);
    return sprite;
}

// Null for a file that is "" or can't be read.
inline stage::Node* burst(const std::string& file, stage::Node* parent, stage::Point position = {}) {
    return file.empty() ? nullptr : addParticles(file, parent, position);
}

// In the node's own space.
inline stage::Point middleOf(const stage::Node* node) {
    return {node->contentSize().width / 2, node->contentSize().height / 2};
}
inline stage::Point worldPosition(const stage::Node* node) {
    return node->parentToWorld() * node->position();
}
// The position that puts a node on a point of the world.
inline stage::Point positionAt(const stage::Node* node, stage::Point world) {
    return node->parentToWorld().inverted() * world;
}

}  // namespace arcade
