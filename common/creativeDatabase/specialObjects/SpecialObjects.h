#pragma once

void registerSpecialObjects();  // their records and their expanders
