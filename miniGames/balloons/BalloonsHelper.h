#pragma once

// "balloonsHelper": balloons drift in, batch by batch, and the child pops them. The stages stand in
// "PopTheBalloonsConfig.plist". After each the game posts "BUBBLES LEVEL FINISHED" or "BUBBLES GAME
// FINISHED", and waits for "BUBBLES CONTINUE TO NEXT LEVEL" or "BUBBLES PLAY LEVEL AGAIN".
void registerBalloonsHelper();
