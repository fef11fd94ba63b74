from arcade_art import *

draw("door.png", 128, 128, '<image href="../../../resources/miniGames/catchingV2/images/berry.png" width="128" height="128"/>')
speak("words.ogg", "Catch the berries, but not the prickly ones!")
