#pragma once

#include <string>

class QzObject;

// The designer game stores a coloured picture as a new first image of an object.
namespace CCreativeStructHelper {

// `reset`: the design shows at once; otherwise the object goes on showing what it shows.
void saveDesignToObject(QzObject& object, const std::string& image, const std::string& thumbnail, bool reset);
// Also to the objects of other scenes with the same id and image group.
void saveDesignToObjectsInScenes(QzObject& object, const std::string& image, const std::string& thumbnail,
                                 bool reset);

}  // namespace CCreativeStructHelper
