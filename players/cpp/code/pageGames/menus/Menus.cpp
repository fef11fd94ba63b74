#include "Menus.h"

#include <algorithm>

#include "Journal.h"

void registerActionsMenu();
void registerGamesMenu();
void registerLanguagesMenu();

void addMenuLayer(Layers& layers, const std::shared_ptr<QzLayer>& menu) {
    if (menu && std::ranges::find(layers, menu) == layers.end()) layers.push_back(menu);
}

void reportWrongButtonId(const std::string& id, const std::string& key) {
    const std::string text = "Wrong button Id - " + id;
    stage::log(6, "QZ", "%s", text.c_str());
    stage::messageBox(text, "Error in " + key);
}

void registerMenus() {
    registerActionsMenu();
    registerGamesMenu();
    registerLanguagesMenu();
}
