from arcade_art import *

draw("door.png", 128, 128, borrowed("star.svg", 24, -10, 80, 80) + borrowed("pip.svg", 19, 46, 90, 84))
speak("words.ogg", "Tap when Pip is under the star!")
