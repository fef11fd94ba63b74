from arcade_art import *

draw("door.png", 128, 128, '<image href="../../../resources/miniGames/beltTapping/images/pip4.png" width="128" height="128"/>')
speak("words.ogg", "Tap the toys, but not the bombs!")
