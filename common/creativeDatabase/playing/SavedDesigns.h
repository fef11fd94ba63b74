#pragma once

#include <string>
#include <vector>

#include "FeatureState.h"

class QzLayer;
class QzObject;
class QzScene;

// The designer game stores a coloured picture as a new first image of an object.
namespace CCreativeStructHelper {

// `reset`: the design shows at once; otherwise the object goes on showing what it shows.
void saveDesignToObject(QzObject& object, const std::string& image, const std::string& thumbnail, bool reset);
// Also to the objects of other scenes with the same id and image group.
void saveDesignToObjectsInScenes(QzObject& object, const std::string& image, const std::string& thumbnail,
                                 bool reset);
// For an object of a creation: all pages count the same images from now on.
void shareDesign(QzObject& object);
// For a page that was read only now: image groups count the designs that its objects have missed.
void restoreDesigns(QzScene& scene);

}  // namespace CCreativeStructHelper

bool isDesign(const std::string& image);  // by its name

// Like the file service's look-up, but a picture that a child has designed comes before its original.
std::string lookForDesignedFile(const std::string& name);

// Where the picture is kept on which a design was painted. Items share the later names, which only older ones need.
std::vector<std::string> originalsOf(const std::string& design);

// The next painting of an item replaces its design, so each creation has a copy of its own. While the creation is
// open, another one lies where look-ups begin: the last painting stays as it is, and the creation may be deleted.
bool keepDesigns(const QzLayer& layer, const std::string& creation);
void showDesign(const std::string& image, const std::string& creation);  // "" = the last painting again

// The designer opens the category in which the child chose last. Dressing up tells it.
struct DesignerPriorities : WUX::FeatureState {
    static void updateDesignerPriorityQueue(bool isWorn, int categoryGroup);
    std::vector<int> groups;  // the latest first
};

// What the designer asks of the dress-up controller: a state of the book implements it.
class IDressUpWardrobe {
public:
    virtual ~IDressUpWardrobe() = default;
    virtual std::string getCategoryNameFromCategoryGroupIndex(int group) const = 0;  // "" for none
    virtual void changeCategoryItem(const std::string& category, int item) = 0;
};
