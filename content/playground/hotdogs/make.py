from arcade_art import *

draw("door.png", 128, 128, at(64, 68, bun(True) + dressing("ketchup") + dressing("mustard"), .7, -18))
speak("words.ogg", "Grill a sausage, put it in the bun, and serve your friends!")
