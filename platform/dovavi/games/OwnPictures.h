#pragma once

#include <string>

#include "Sprite.h"

// The player's own pictures, those in resources/, are drawn for a page of 1024 x 768 points, lying or
// upright. On a larger page they are shown as many times as large. A book's own pictures stay as they were
// drawn, also when one has the name of a picture of the player.

float ownPictureScale();  // of the page that is shown; letters beside such pictures need it, too
float ownPictureScale(stage::Size page);
// What stays when the page changes its size keeps its place from the middle, and grows as those pictures do.
stage::Affine fromPageOf(stage::Size before);
// Of something in the middle of another. Middles are whole points, so that what isn't scaled stays sharp and
// nothing drifts on its way through several sizes.
stage::Affine aroundMiddle(stage::Size own, stage::Size other, float scale);
bool isOwnPicture(const std::string& name);
// Of a picture or particle file: 1 for a book's.
float pointsPerPixel(const std::string& name);

// Of what stands on a panel that was drawn to reach across the page: 0.75 on an upright one, and never more
// than 1. A book's own panel stays as it is.
float narrowing(const std::string& panel);
// Of a panel in the middle of the page, in percent of that: it reaches so many points beyond the close button
// on its upper right corner.
stage::Size panelSizeBy(stage::Point closeButton, stage::Point beyond);

stage::Sprite* createOwnPicture(const std::string& name);  // null when it is missing
void growOwnPicture(stage::Sprite& sprite, const std::string& name);
// In the middle of the page, one of the player's own grows until it covers it.
void coverPage(stage::Sprite& backdrop, const std::string& name);
