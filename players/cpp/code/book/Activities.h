#pragma once

#include <string>

class QzScenes;

// Activities are groups of scenes, for statistics.

// Says which entries name no scene, or one that another activity has; "" when all is well.
std::string faultsOfActivities(const QzScenes& book);
std::string getActivityNameBySceneName(const QzScenes& book, const std::string& scene);  // "" for none
