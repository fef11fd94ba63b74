import plistlib
from kit import *
from shapes import *

FLY = (both(moved("rotate(35)", dot(0, -30, 17, "#e4f3f7", .95, 28))) + dot(0, 10, 26, "#4a5578", tall=32) +
       line("M-22 22Q0 32 22 22", STEEL, 5) + both(dot(11, -4, 11, "#fff") + dot(9, -3, 5, INK)))
draw("fly", FLY, 110)
draw("berry", "".join(dot(x, y, 15, "#b8506e") + dot(x - 4, y - 4, 4, PINK) for x, y in (
    (-24, -8), (0, -14), (24, -8), (-15, 16), (15, 16), (0, 2), (0, 33))) +
    both(shape("M0-24Q10-52 36-40 24-18 0-24Z", DARK)), 110)
for name in "apple", "flower", "mushroom", "snail":
    draw(name, f'<image href="../things/{name}.png" x="-55" y="-55" width="110" height="110"/>', 110)

FROG = '<image href="../../pictures/frog.svg" x="-168" y="-140" width="336" height="280"/>'
MOUTH = shape("M-46-20Q0-8 46-20 46 34 0 34T-46-20Z", INK) + dot(0, 20, 25, RED, tall=12)
draw("hungry", FROG + MOUTH, 336, 280)
draw("chewing", FROG + both(dot(66, -8, 27, SKIN) + dot(68, -8, 15, PINK, .8)), 336, 280)
draw("door", moved("translate(0 16) scale(.38)", FROG + MOUTH) + moved("translate(40 -42) scale(.4)", FLY), 128)
draw("plate", dot(0, 6, 92, "#2d4a5c", .2, 30) + dot(0, 0, 92, PAPER, tall=30) + dot(0, 0, 64, "#efe6d2", tall=18), 190, 76)
draw("board", dot(0, 0, 73, WOOD) + dot(0, 0, 67, "#fdf1d6") +
     '<image href="../../pictures/star.svg" x="-32" y="-69" width="64" height="64"/>', 150)

# An item: its id, two unused numbers, what it gives to "hungerLevel" and "gameScore", its mass, an unused number.
# Every second one, from the first on, has no tosses.
with open("food.plist", "wb") as file:
    plistlib.dump({"items": [[f"feeding.{name}", "0", "0", "1", str(points), "0", "0"] for name, points in (
        ("flower", 0), ("fly", 1), ("mushroom", 0), ("berry", 1), ("snail", 0), ("apple", 2))],
        "levels": [{"windSpeedLow": "0", "windSpeedHigh": "8"}]}, file)

save("gulp.ogg", mix(.45, (0, blob(420, 140, .16)), (.18, blob(160, 380, .14))))
speak("words.ogg", "The frog is hungry. Flick him some food!")
speak("full.ogg", "Yum! The frog is full!")
