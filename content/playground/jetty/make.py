from arcade_art import *

draw("door.png", 128, 128, '<image href="../../../resources/miniGames/tossing/images/ring.png" width="128" height="128"/>')
speak("words.ogg", "Flick the ball into the ring!")
