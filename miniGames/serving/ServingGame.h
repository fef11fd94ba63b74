#pragma once

// "hotDogServing": customers walk up to a stand and order; the child grills, dresses and serves, until the
// money of the level is earned or its time is over. The page names the level by the parameter "initLevel",
// and hears "vodiradOdov-failure", "vodiradOdov-success-notLastLevel" or "vodiradOdov-success-lastLevel".
void registerServingGame();
