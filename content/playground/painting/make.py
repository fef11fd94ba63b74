from arcade_art import *

draw("door.png", 128, 128, "".join(
    shape(f"M{x - 15} 116V{top + 28}L{x} {top}L{x + 15} {top + 28}V116Z", colour) +
    shape(f"M{x - 15} {top + 42}h30v9h-30Z", "#fff") for x, top, colour in ((28, 26, RED), (64, 10, GREEN), (100, 34, BLUE))))
