#pragma once

#include <optional>
#include <string>
#include <vector>

// What "stickerbook.xml" says of a canvas, and of a sticker book around it. Pictures are named as the look-up
// finds them; those that the child made lie beside the file.
struct StickerBookFile {
    static constexpr const char* usualName = "stickerbook.xml";

    struct Sticker {
        std::string image, sound;
        float flipX = 0, positionX = 0, positionY = 0, rotate = 0, scaleX = 0, scaleY = 0;
    };
    std::vector<std::string> backgroundLayers;
    std::string customBackground;  // the picture of `customLayer`
    std::string canvas;            // the painting
    // "" = none. What a file doesn't tell, as older ones do with the last two, is left to the page.
    std::optional<std::string> background, frame, outlines, mask;
    std::vector<Sticker> stickers;  // from back to front
    bool tellsStickers = true;
    bool isCreation = false;  // a child's; else the author has prepared it

    // The background layer that shows the child's own picture, as its first object.
    static constexpr const char* customLayer = "customBackgroundlayer";

    static std::optional<StickerBookFile> read(const std::string& path);
    bool write(const std::string& path) const;
    void forgetMissing();  // what it names in vain, it doesn't tell
};

// The path of a file that a creation names; "" when it is gone, which the log tells.
std::string findSaved(const std::string& name);

// A full path as a name for the look-up, which still holds when the app has moved.
std::string removeDirectoryPrefix(const std::string& path);
