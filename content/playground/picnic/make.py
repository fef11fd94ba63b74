from arcade_art import *

draw("door.png", 128, 128, '<image href="../../../resources/miniGames/eating/images/stack.png" width="128" height="128"/>')
speak("words.ogg", "Can you eat more than your friend?")
