#pragma once

#include "Arcade.h"
#include "FindLayers.h"
#include "IContentController.h"
#include "PaintSceneViewController.h"
#include "QzExternalLayer.h"

// The real book with the paint game in its layer "game".
struct PaintGamePage : Arcade, IExternalLayerCallback {
    using Point = stage::Point;
    static constexpr stage::Color4 red{224, 82, 63, 255}, blue{69, 146, 207, 255};
    static constexpr const char* config = "miniGames/tinsora/config.plist";

    // With the app's configuration, but for these values. What it tells its host is in `results`.
    void open(const Values& changes = {}, const std::string& inLayer = "") {
        if (!changes.empty()) changeKeys(config, changes);
        openPage("<qzExternalGameLayer qzName='game' qzType='tinsora'>" + inLayer + "</qzExternalGameLayer>",
                 ofBook);
        game().setCallback(this);
    }
    // Gives the book a configuration with one texture and these entries.
    void configureGame(const std::string& entries) {
        folders.write(
            std::string("content/") + config,
            "<plist><dict><key>brushTextures</key><array><dict><key>name</key><string>marker</string>"
            "</dict></array>" +
                entries + "</dict></plist>");
    }
    PaintSceneViewController& game() const {
        auto* layer =
            static_cast<QzExternalLayer*>(CCreativeStructHelper::getLayer(book().getCurrentScene(), "game"));
        return dynamic_cast<PaintSceneViewController&>(*layer->getIExternalLayer());
    }
    void notify(const std::vector<std::pair<std::string, std::string>>& pairs, IExternalLayer*) override {
        for (const auto& [key, value] : pairs) results += key + "=" + value + " ";
    }

    // A button of the bar, which is raised for it; then waits for the screen that it may open.
    void press(const std::string& button) {
        seconds(0.3);
        if (place(button).y < 0) tap("_menuMoveButton"), seconds(0.6);
        choose(button);
    }
    void choose(const std::string& item) { tap(item), seconds(1.5); }
    void chooseDrawing(int category, int page) {
        press("drawingsButton");
        choose("category-" + std::to_string(category));
        choose("page-" + std::to_string(page));
    }

    static WUPaintEngine& canvas() { return paintModel().getDefaultPaintEngine(); }
    static stage::Color4 paint(int x, int y) { return canvas().getPaintedImage().pixel(x, y); }
    static bool isEmpty() {
        return std::ranges::all_of(canvas().getPaintedImage().bytes(), std::logical_not());
    }
    static size_t stickerCount() {
        return paintModel().getStickerMgr()->getStickerEngine().stickers().size();
    }
    static stage::Sprite& topSticker() {
        return *static_cast<StickerItem&>(*paintModel().getStickerMgr()->getStickerEngine().stickers().back())
                    .getSprite();
    }
    // Fingers 0 and 1, which are down, go to these places in ten frames.
    void moveBoth(Point from0, Point to0, Point from1, Point to1) {
        for (float step = 1; step <= 10; ++step) {
            const Point first = from0 + (to0 - from0) * (step / 10),
                        second = from1 + (to1 - from1) * (step / 10);
            move(first.x, first.y, 0), move(second.x, second.y, 1), frame();
        }
    }
    void spreadTwoFingers() {
        down(500, 400, 0), frame(), down(600, 400, 1), frame();
        moveBoth({500, 400}, {450, 400}, {600, 400}, {650, 400});
        up(450, 400, 0), frame(), up(650, 400, 1), frame();
    }

    std::string results;
};
