#pragma once

// Opponents shoot balls and bombs; the child catches the balls and leaves the bombs alone. The page names the
// level by the parameter "initLevel", and hears "catchingGame-failure", "catchingGame-success-notLastLevel"
// or "catchingGame-success-lastLevel".
//
// "catchingGame" (first/) has one opponent, popups and a bat; its files have fixed names and it moves by
// code. "catchingGameV2" (second/) has several opponents and pauses; the configuration that the parameter
// "gameConfiguration" names lists its files, and it moves by their timelines.
void registerCatchingGame();
void registerCatchingGameV2();
