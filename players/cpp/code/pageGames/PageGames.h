#pragma once

// Games that are written into a page as ordinary objects and groups. Each has a folder here.
void registerPageGames();
