#pragma once

#include <string>
#include <vector>

#include "FeatureState.h"

class QzObject;
class QzScene;

// The designer game stores a coloured picture as a new first image of an object.
namespace CCreativeStructHelper {

// `reset`: the design shows at once; otherwise the object goes on showing what it shows.
void saveDesignToObject(QzObject& object, const std::string& image, const std::string& thumbnail, bool reset);
// Also to the objects of other scenes with the same id and image group.
void saveDesignToObjectsInScenes(QzObject& object, const std::string& image, const std::string& thumbnail,
                                 bool reset);
// For a page that was read only now: image groups count the designs that its objects have missed.
void restoreDesigns(QzScene& scene);

}  // namespace CCreativeStructHelper

// Like the file service's look-up, but a picture that a child has designed comes before its original.
std::string lookForDesignedFile(const std::string& name);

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
