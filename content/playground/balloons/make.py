from arcade_art import *

draw("door.png", 128, 128, "".join(
    at(x, y, f'<image href="../../../resources/images/bubbles/bubble_{number}.png" x="-33" width="66" height="92"/>', 1, turn)
    for number, x, y, turn in ((2, 32, 22, -14), (1, 96, 22, 14), (0, 64, 30, 0))))
speak("words.ogg", "Pop the balloons!")
