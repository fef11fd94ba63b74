from kit import *
from shapes import *


def borrowed(file, x, y, size):
    return f'<image href="{file}" x="{x - size / 2}" y="{y - size / 2}" width="{size}" height="{size}"/>'


stripes = "".join(shape(f"M{i * 128} 0h128v70a64 40 0 0 1-128 0Z", PAPER if i % 2 else RED) for i in range(8))
picture("stall.png", svg(1024, 768, '<image href="../../pictures/pond.svg" width="1024" height="768"/>' + stripes))

BISCUIT = borrowed("../kitchen/biscuit.png", 0, 0, 92)
SHAKE = (line("M6 0 14-46 32-52", RED, 7) + shape("M-30-32H30L23 48H-23Z", "#f4a3a8") + box(-33, -38, 66, 14, "#fbd3d2", 7) +
         line("M-17-12-13 32", "#fff", 5))
BERRIES = borrowed("../kitchen/berries.png", 0, 0, 104)
CLOUD = dot(0, -8, 68, PAPER) + dot(-46, 58, 13, PAPER) + dot(-66, 76, 7, PAPER)
for name, body in ("biscuit", BISCUIT), ("shake", SHAKE), ("berries", BERRIES):
    draw(name, dot(0, 0, 62, WOOD) + dot(0, 0, 57, PAPER) + body, 128)
    draw(f"{name}Wish", CLOUD + moved("translate(0 -8)", body), 170)
draw("right", CLOUD + borrowed("../kitchen/full.png", 0, -6, 100), 170)
draw("wrong", CLOUD + both(dot(20, -24, 7, INK)) + line("M-24 22Q0 0 24 22", INK, 7), 170)
draw("door", moved("translate(-24 -10)", SHAKE) + moved("translate(24 24) scale(.8)", BISCUIT), 128)
for name, file in ("frog", "frog.svg"), ("owl", "owl.svg"):
    draw(name, borrowed(f"../../pictures/{file}", 0, 0, 200), 200)

draw("meterFrame", box(-28, -118, 56, 236, WOOD, 28) + box(-22, -112, 44, 224, PAPER, 22) + borrowed("../kitchen/full.png", 0, -142, 56), 60, 340)
draw("meter", box(-18, -108, 36, 216, RED, 18), 36, 216)
draw("clockFrame", dot(0, 0, 56, WOOD) + dot(0, 0, 50, PAPER), 112)
draw("clock", dot(0, 0, 46, YELLOW), 92)
speak("words.ogg", "Tap a treat, then the guest who wants it!")
