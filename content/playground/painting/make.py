from arcade_art import *

draw("door.png", 128, 128, shape("M64 16C120 16 128 70 100 78 80 82 92 112 62 112 0 112-6 16 64 16Z", "#e9c48f") +
     "".join(oval(x, y, 12, 12, colour) for x, y, colour in ((40, 84, RED), (32, 54, YELLOW), (58, 35, GREEN), (90, 46, BLUE))))
