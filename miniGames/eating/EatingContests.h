#pragma once

// The child drags food from a pile to a plate and taps it away, bite by bite, to eat more than an opponent
// before the time is up. The page names the level by the parameter "initLevel", and hears
// "eatingContest-failure", "eatingContest-success-notLastLevel" or "eatingContest-success-lastLevel"; with
// the star system a success goes on with "-numOfStars-" and 1, 2 or 3.
//
// "hotDogEatingContest" (first/) has files of fixed names and an opponent made of pictures.
// "hotDogEatingContestV2" (second/) takes its files from the configuration that the parameter
// "gameConfiguration" names, has an opponent with timelines, and offers boosters.
void registerEatingContest();
void registerEatingContestV2();
