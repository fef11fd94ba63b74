#pragma once

#include <string>

#include "Image.h"
#include "Sprite.h"

// Pictures made of pictures, for games that cut, paint and collect. Files are full paths; false, and nothing
// written, for an empty one and for a picture that can't be read or saved.
class ImageUtils {
public:
    static stage::Image cropImage(const stage::Image& image);  // to what isn't transparent
    // The image in the middle of a picture of this size, inside the margin. To fit, it leaves transparent
    // bands on two sides; else it covers all, and what sticks out is cut off. One of that size stays as is.
    static stage::Image scaleImageToTargetSize(const stage::Image& image, stage::Size size, bool fit,
                                               int margin = 0);

    // This colour around the image, in whose place the mask is transparent. A side of 0 is that of the image.
    static bool createMaskFromImage(const std::string& image, const std::string& file, stage::Size size,
                                    stage::Color4F color);
    // Splits a picture into its darkness, in black, and its colours; the one over the other gives it again.
    static bool createOverlayFromImage(const std::string& image, const std::string& overlay,
                                       const std::string& back);
    // What the scene shows around a point of it, but for where the mask is opaque. The scene is scaled about
    // the point; a side of 0 is that of the mask. A thumbnail is what is left, fitted into 100 x 120.
    static bool createMaskedImageFromScene(stage::Node& scene, const std::string& mask,
                                           const std::string& file, stage::Point middle, stage::Size size,
                                           stage::Point scale, bool asThumbnail = false);

    // These two take a sprite's own picture, wherever the sprite stands and however it is shown.
    static stage::Image createGrayScaleImage(const stage::Sprite& sprite);
    // The mask in the colours of the source; `offset` is its lower left corner there, y up. Outside the
    // source it keeps its own colours.
    static stage::Image createMaskedImageFromSprite(const stage::Image& source, const stage::Sprite& mask,
                                                    stage::Point offset);

    // Draws a scene, with its layers unclipped, into the render texture that is being filled: scaled about a
    // point of it, which comes to lie at `place`.
    static void drawScene(stage::Node& scene, stage::Point point, stage::Point place, stage::Point scale);
    // The scale at which the scene shows this node in its own size, as it is without a banner.
    static stage::Point unscaling(const stage::Node& node);
};
