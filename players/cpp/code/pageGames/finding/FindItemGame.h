#pragma once

// The find-item game, which is played on the page itself: it asks for one thing after the other, and gives a
// hint when the search takes long.
void registerFindItemGame();
