#pragma once

#include "CCompundsFactory.h"

// The menus that come with the player: games, settings ("actionsMenu") and languages.
void registerMenus();

// What asks the games menu to open; the other menus post it.
constexpr const char* openGamesMenu = "2733";

// The layer that a menu's compound has made is shown on each page that has the compound.
void addMenuLayer(Layers& layers, const std::shared_ptr<QzLayer>& menu);
// Logged, and shown in a box whatever the configuration.
void reportWrongButtonId(const std::string& id, const std::string& key);

// Small children tap twice. No touch counts until what the first tap opens has come in, so the second one neither
// closes it nor chooses anything in it.
void ignoreSecondTap();
