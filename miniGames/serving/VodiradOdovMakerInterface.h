#pragma once

#include <string>

#include "Node.h"

// The corner in which dishes are made, as the stand sees it. It begins paused.
class VodiradOdovMakerInterface {
public:
    virtual ~VodiradOdovMakerInterface() = default;

    // The two answers to a dish that was dropped.
    virtual void removeDishFromScene(const std::string& type) = 0;
    virtual void returnDishToPlace() = 0;

    virtual void pauseGame() = 0;  // it takes no touches
    virtual void unPauseGame() = 0;
    virtual stage::Node* getView() = 0;
};
