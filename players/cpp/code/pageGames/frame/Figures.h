#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "QzScenes.h"

// Pictures that are made of several objects of a page.
namespace CGamesHelper {

struct Composite {
    stage::Size size;     // of all together, without the scale of the first source
    stage::Point offset;  // of their middle from that of the first source, as they stand on the page
    stage::Point anchor;  // this middle, as a fraction of the first source's picture
};
void lookLike(QzObject& object, const QzObject& source);  // turned and mirrored as the source is
// For a part of a picture: as the page shows it, also half clear. A shadow has its own colours instead, and is
// as solid as it can be.
void colorLike(QzObject& object, const QzObject& source, const std::vector<QzObject*>& picture);
// Without those that the page hides, as eyelids, and mere touch areas, unless that leaves none.
std::vector<QzObject*> shownOf(const std::vector<QzObject*>& objects);
// The target shows the first source already; the others become its parts, behind or in front of it as on the
// page. They have their own colours if they are to look as there.
Composite addObjectsToObject(QzObject& target, const std::vector<QzObject*>& sources, bool colored,
                             size_t image = 0);

struct Figure {
    std::unique_ptr<QzObject> object;  // on no layer; it turns and grows about the middle of the whole
    stage::Size size;
    stage::Point stretch;  // its scales for a size of 1: it may be flat or mirrored on its page
};
// Of the objects with these ids, "1-3,5". Nothing, and a log line, when there is none.
std::optional<Figure> figureOf(const std::string& ids, const QzScene& scene, const QzScenes& book);

}  // namespace CGamesHelper
