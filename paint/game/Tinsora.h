#pragma once

void registerTinsora();  // the paint game, as the external game layer "tinsora"
