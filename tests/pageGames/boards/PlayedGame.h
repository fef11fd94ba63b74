/*
 * Gives tests a common way to reach a game on a page of the real book and to write small pages for
 * it. Layers are looked up by name in the current scene, and their objects by index, so a test
 * depends on the order in which a game fills its layer. The strings made by thing, at and list are
 * joined by the caller and handed to openGame, which wraps them in a layer and opens the page.
 */
#pragma once

#include "FindLayers.h"
#include "IContentController.h"
#include "InputScript.h"
#include "QZSimpleAudioEngine.h"
#include "QzScenes.h"
#include "RealBook.h"

// A game on a page of the real book. What games write has no ids: it is found by its layer.
struct PlayedGame : RealBook {
    QzLayer* layer(const std::string& name) const {
        return CCreativeStructHelper::getLayer(book().getCurrentScene(), name);
    }
    bool isLoaded(const std::string& name) const { return book().checkIfLayerIsLoaded(name); }
    // The layer has to be loaded, as its pointer is followed unchecked. An index past the end
    // throws.
    QzObject& objectOn(const std::string& name, size_t index = 0) const {
        return *layer(name)->m_childObjects.at(index);
    }
    static stage::Point middle(const QzObject& object) {
        return stage::InputScript::middleOf(*object.getEngineNode());
    }
    void tapOn(const std::string& name, size_t index = 0) { tap(middle(objectOn(name, index))); }

    static int stars() {
        int count = 0;
        // Sums the posts of five notifications, so five stars that are each posted once give 5.
        for (const char* star : {"2761", "2762", "2763", "2764", "2765"}) count += posted(star);
        return count;
    }
    static bool musicPlays() {
        const auto& audio = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
        return audio.isBackgroundMusicPlaying() && !audio.isBackgroundMusicPaused();
    }

    // --- Pages of a test's own, with music and words. "red.png" is 100 x 100.
    static std::string thing(const std::string& id, int x, int y, const std::string& inside = "",
                             const std::string& attributes = "") {
        return "<qzObject qzType='regularSprite' qzImage='red.png' qzId='" + id + "' " + attributes + ">" +
               at(x, y) + inside + "</qzObject>";
    }
    // The position is in percent of the page: x='45' lies at 0.45 * 1024.
    static std::string at(int x, int y) {
        return "<qzBasePosition x='" + std::to_string(x) + "' y='" + std::to_string(y) + "'/>";
    }
    // Gives each entry an element of its own: "1" and "2-3" under key k become <k>1</k><k>2-3</k>.
    static std::string list(const std::string& key, const std::vector<std::string>& entries) {
        std::string xml;
        for (const std::string& entry : entries) xml += "<" + key + ">" + entry + "</" + key + ">";
        return xml;
    }
    void openGame(const std::string& objects, const std::string& moreLayers = "",
                  const std::string& ofBook = "") {
        // The picture and the sound are written before the page that names them is opened.
        writePicture("red.png", 100, 100);
        folders.writeSound("content/music.wav");
        openPage("<qzLayer qzName='things'>" + objects + "</qzLayer><qzLayer qzName='readAlongLayer'/>" +
                     moreLayers,
                 "<qzBackgroundMusicFile>music.wav</qzBackgroundMusicFile>"
                 "<qzReadAlongWhiteBox>red.png</qzReadAlongWhiteBox>" +
                     ofBook);
        seconds(0.2);
    }
    // The layer isn't loaded with the page, so finding it loaded means that the dialog is open.
    static constexpr const char* starsLayer = "<qzLayer qzName='starsDialog' qzLoadAtInit='NO'/>";
};
