/*
 * Checks that the scenes listed by activities exist and are listed once, and finds the activity of
 * a scene by searching those lists in order.
 */
#include "Activities.h"

#include <algorithm>
#include <set>

#include "FindLayers.h"

std::string faultsOfActivities(const QzScenes& book) {
    std::string faults;
    // The first listing of a scene takes it and each later one is a fault, even within the same
    // activity. With A listing s1 and s2, and B listing s2, one fault is reported. Scenes that
    // don't exist aren't entered.
    std::set<std::string> taken;
    for (const auto& activity : book.m_activities)
        for (const std::string& scene : activity->sceneNameList.getStringList())
            if (CCreativeStructHelper::findSceneByName(&book, scene) < 0)
                faults += "Activity name " + activity->name.getString() + " contains non existing scene " +
                          scene + "\n";
            else if (!taken.insert(scene).second)
                faults +=
                    "Scene name " + scene + " appears in more than 1 activities. Use it only in 1 activity\n";
    return faults;
}

std::string getActivityNameBySceneName(const QzScenes& book, const std::string& scene) {
    for (const auto& activity : book.m_activities) {
        // A local list, so that both iterators belong to the same container. If two activities
        // list the scene, the earlier one is returned.
        const auto scenes = activity->sceneNameList.getStringList();
        if (std::find(scenes.begin(), scenes.end(), scene) != scenes.end()) return activity->name.getString();
    }
    return "";
}
