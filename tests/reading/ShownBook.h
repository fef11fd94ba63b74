/*
 * Lets a test look for what the open page shows, touch it and wait. Lookups search the layers of
 * the current scene anew each time, so a page must be open, and what they return shouldn't be kept
 * over a page turn. Small helpers write the markup of scenes for books made in a test.
 */
#pragma once

#include "FindObjects.h"
#include "IContentController.h"
#include "InputScript.h"
#include "Node.h"
#include "QZSimpleAudioEngine.h"
#include "RealBook.h"

// What the player generates has no ids: these tests find it by the end of its picture's name, or by its text.
struct ShownBook : RealBook {
    void openStory(const std::string& name = "pip") {
        openPlayground("doors");
        turnTo(name);
    }

    std::vector<QzObject*> allShowing(const std::string& image) const {
        std::vector<QzObject*> found;
        findObject(book().getCurrentScene()->m_layers, [&](QzObject& each) {
            // An object without a node is passed over, as nothing of it is on the page.
            if (each.getEngineNode() && each.image.getStringSafely(0).ends_with(image))
                found.push_back(&each);
            // False lets the search go on to the next object.
            return false;
        });
        return found;
    }
    stage::Node& showing(const std::string& image) const {
        const auto found = allShowing(image);
        if (found.empty()) throw std::runtime_error(image + " isn't shown on " + page() + "\n" + errors());
        // Of several matches the last is taken, so what was added later hides earlier objects with
        // the same picture.
        return *found.back()->getEngineNode();
    }
    stage::Point at(const std::string& image) const { return stage::InputScript::middleOf(showing(image)); }
    void press(const std::string& image, double wait = 1.5) {
        tap(at(image));
        seconds(wait);
    }
    void choose(const std::string& button, double wait = 1.5) {  // of the actions menu
        press("am_open.png");
        press("am_" + button + ".png", wait);
    }

    // Null if the scene has no such layer or the layer has no node, so the result can serve as a
    // condition.
    stage::Node* layer(const std::string& name) const {
        const QzLayer* found = CCreativeStructHelper::getLayer(book().getCurrentScene(), name);
        return found ? found->getEngineNode() : nullptr;
    }
    static bool musicPlays() {
        return qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().isBackgroundMusicPlaying();
    }
    static std::string scenes(const std::string& attributes, const std::string& inside) {
        return "<qzScenes " + attributes + ">" + inside + "</qzScenes>";
    }
    static std::string sceneWith(const std::string& name, const std::string& inside = "") {
        // Names stand in single quotes and aren't escaped, so they mustn't contain one.
        return "<qzScene qzName='" + name + "'><qzLayer qzName='all'>" + inside + "</qzLayer></qzScene>";
    }
};
