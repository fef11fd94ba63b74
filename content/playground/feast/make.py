from arcade_art import *

draw("door.png", 128, 128, '<image href="../../../resources/miniGames/eating/images/melon0.png" width="128" height="128"/>')
speak("words.ogg", "Drag the food to your plate, and tap to eat it!")
