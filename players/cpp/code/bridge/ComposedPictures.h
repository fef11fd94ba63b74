#pragma once

#include "PictureStructs.h"
#include "PuzzlePieces.h"

// Pictures drawn from pictures. They are drawn at once; all answers are pooled, and null when there is
// nothing to draw.

// The picture as far as the mask covers it or, cut out, as far as it doesn't. The mask stands at a place of
// the picture's box. Where both have the same size, the edge becomes transparent.
stage::Sprite* maskedSprite(stage::Sprite& picture, stage::Sprite& mask, stage::Point place, bool cutOut);

// What types that show a composed picture look like.
stage::Sprite* buildMasked(const QzObject& object, MaskedPicture& piece);
stage::Sprite* buildThumbnail(const QzThumbnailObject& thumbnail);
stage::Node* buildRenderTexture(const QzObject& object, size_t image);

stage::Sprite* flattened(const QzObject& object);  // with its parts, as far as they lie in its own box
stage::Node* pictureOfNode(stage::Node& node, stage::Size size);  // size 0 = the window
