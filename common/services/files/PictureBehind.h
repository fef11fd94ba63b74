#pragma once

#include <string>

class QzLayer;
class QzScene;

// The page into which a creation was brought back shows the picture that was behind it: its own photo, or the book's
// picture if it is from before the first one. All other pages show the child's latest photo.
namespace PictureBehind {

void bringBack(const std::string& creation, const QzScene& page, const QzLayer& saved);
void show(const QzScene& page);  // before it is built
void forget();                   // a new photo shows on all pages
// The photo that is behind what is saved on the open page; "" for the book's picture.
std::string photo();

}  // namespace PictureBehind
