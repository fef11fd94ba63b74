#pragma once

#include <map>
#include <string>

#include "BrushSprite.h"
#include "ColorLayer.h"
#include "FloodFill.h"
#include "KeptPixels.h"
#include "WholePainting.h"

// The colouring canvas, of the window's size. From the bottom: its own colour, a background picture, the
// painting, a texture, and the outlines of a colouring page. Points are those of this node; "" is no file.
//
// Painting in the canvas's own colour erases, and so does a colour that isn't opaque. The bucket stops at
// outlines and at grey or black strokes.
class WUPaintEngine : public stage::ColorLayer {
public:
    using BrushSprite = Mirovel::Platform::Paint::BrushSprite;

    static WUPaintEngine* create() { return stage::createPooled<WUPaintEngine>(); }
    using ColorLayer::init;
    bool init() override;
    // For a canvas that is shown on the next page, too, which may have another size. All that is on it stays.
    void fitIntoPage();

    // --- Painting. Strokes and fills stay inside the paint area and the mask.
    void drawLineWithBrush(BrushSprite& brush, stage::Point from, stage::Point to);  // makes the brush opaque
    void fillColorFrom(stage::Point point, stage::Color4 color);
    void fillAfter(double seconds, stage::Point point, stage::Color4 color);  // unless a reset comes first
    void stampSpriteOnCanvas(stage::Sprite& sprite);                          // in the middle
    stage::Color4 determineActualUsedColor(stage::Color4 color) const;
    void resetPainting(bool animated = true);  // animated, it is cleared when it has faded out
    void finishReset();                        // at once, if one is under way
    void finishFills();                        // at once, after such a reset
    void callOffReset();                       // what was painted stays

    stage::Point convertToEnginePoint(stage::Point world) const { return toNode(world); }
    const stage::Rect& getCanvasPaintArea() const { return m_paintArea; }
    void setCanvasPaintArea(const stage::Rect& area);
    // Paint stays where the mask is opaque. What lies elsewhere goes with the next stroke or fill.
    void setMaskImageName(const std::string& name);

    // --- The colouring page, shown in black. Each change resets the painting.
    void setImageNamed(const std::string& name);  // in the middle
    // What it shows at its sides may go on to those of the canvas.
    void setImageNamed(const std::string& name, stage::Point scale, stage::Point position,
                       bool goesOn = false);
    // Stretched over the canvas first; the position is in percent of the window.
    void setImageNamedScaled(const std::string& name, stage::Point scale, stage::Point position,
                             bool keepAspect);
    void restorePreviousPaintImage();                    // and the mask before this one
    float imageScale() const { return m_page.scale.x; }  // a book's own grows with the canvas

    // --- Around the painting. The texture has the canvas's colour, or the colours of the background picture,
    // which covers the canvas, but shows only under a texture.
    void setColor(stage::Color3 color) override;
    void setTextureWithFileName(const std::string& name);
    void setBackgroundImage(stage::Image image);  // empty = none
    const stage::Image& getBackgroundImage() const { return m_backgroundImage; }

    // --- The painting alone
    const stage::Image& getPaintedImage() const { return painting().pixels(); }  // bottom row first
    bool saveCanvasToFile(const std::string& path) const;
    void restoreCanvasFromFile(const std::string& path);  // over what is there
    // For a painting that may come from a larger page. What this one doesn't show is saved with it until a reset.
    bool saveWholePainting(const std::string& path) const;
    void openPainting(const std::string& path);

private:
    struct Page {
        std::string name;
        stage::Point scale{1, 1}, position;
        bool goesOn = false;
    };

    struct Fill {
        stage::Point point;
        stage::Color4 color;
    };

    KeptPixels& painting() const { return KeptPixels::of(*m_canvasTexture); }
    bool spanPage();
    stage::Point middle() const;
    stage::RenderTexture* onCanvas(stage::Sprite& picture) const;
    void show(stage::Ptr<stage::Sprite>& shown, stage::Sprite* sprite, int z);
    void clearPainting();
    void showPage();
    void findOutlines();
    void refreshTextureImage();
    stage::Rect drawMask(stage::Rect changed);
    void updateTextureMap();
    void stampCanvasFromMap();
    PixelArea paintPixels() const;
    bool findGoodPixelToPaint(int& x, int& y) const;

    stage::Ptr<stage::RenderTexture> m_canvasTexture;
    WholePainting m_wholePainting;
    stage::Rect m_paintArea;
    // What the bucket works on, empty after every other change. Unlike the painting it isn't cut by the mask.
    stage::Image m_textureMap;
    std::vector<uint8_t> m_isOutline;  // for each pixel; empty without a page

    Page m_page, m_previousPage;
    std::string m_maskName, m_previousMaskName, m_textureName;
    stage::Image m_backgroundImage;
    stage::Ptr<stage::Sprite> m_pageSprite, m_maskSprite, m_textureSprite, m_backgroundSprite;
    bool m_isMasked = false;  // nothing lies outside the mask
    bool m_resetIsDue = false;
    std::map<int, Fill> m_fillsToCome;
    int m_lastFill = 0;
};
