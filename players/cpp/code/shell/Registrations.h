#pragma once

// Fills the factories through which content finds its classes by name. Called once, before content is read.
void registerEverything();
