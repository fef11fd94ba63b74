#pragma once

#include <string>

#include "Image.h"
#include "Node.h"

// Pictures made of pictures, for games that cut, paint and collect. Files are full paths; false, and nothing
// written, for an empty one and for a picture that can't be read or saved.
class ImageUtils {
public:
    static stage::Image cropImage(const stage::Image& image);  // to what isn't transparent
    // The image in the middle of a picture of this size, inside the margin. To fit, it leaves transparent
    // bands on two sides; else it covers all, and what sticks out is cut off. One of that size stays as it
    // is.
    static stage::Image scaleImageToTargetSize(const stage::Image& image, stage::Size size, bool fit,
                                               int margin = 0);

    // This colour around the image, in whose place the mask is transparent. A side of 0 is that of the image.
    static bool createMaskFromImage(const std::string& image, const std::string& file, stage::Size size,
                                    stage::Color4F color);
    // What the scene shows around a point of it, but for where the mask is opaque. The scene is scaled about
    // the point; a side of 0 is that of the mask.
    static bool createMaskedImageFromScene(stage::Node& scene, const std::string& mask,
                                           const std::string& file, stage::Point middle, stage::Size size,
                                           stage::Point scale);
};
