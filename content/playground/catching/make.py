from arcade_art import *

draw("door.png", 128, 128, '<image href="../../../resources/miniGames/catching/images/cannon.png" x="14" y="44" width="100" height="84"/>' +
     at(64, 30, bun(True) + dressing("mustard"), .48, -14))
speak("words.ogg", "Tap the hot dogs, but not the bombs!")
