from kit import *
from shapes import *

HATS = {
    "sunhat": dot(0, 40, 96, "#f1bd4d", tall=20) + shape("M-56 38C-56-44 56-44 56 38Z", "#fbe29a") + box(-56, 14, 112, 22, RED, 4)
    + dot(34, 24, 15, PAPER) + dot(34, 24, 6, ORANGE),
    "crown": shape("M-62 56-74-30-34 6 0-52 34 6 74-30 62 56Z", "#efb849") + both(dot(-74, -32, 10, RED) + dot(-34, 36, 8, BLUE))
    + dot(0, -54, 11, RED) + dot(0, 34, 11, RED),
    "bobble": shape("M-66 44C-66-58 66-58 66 44Z", NAVY) + line("M-46 6-30-8-15 6 0-8 15 6 30-8 46 6", PAPER, 6)
    + box(-72, 30, 144, 30, BLUE, 14) + dot(0, -44, 19, PAPER),
    "party": shape("M-48 58 0-52 48 58Z", DARK) + dot(-14, 34, 9, PAPER) + dot(18, 40, 8, YELLOW) + dot(4, 2, 8, PINK) + dot(0, -52, 13, RED),
    "topper": box(-48, -56, 96, 106, INK, 10) + box(-48, 18, 96, 22, RED, 0) + box(-80, 40, 160, 18, INK, 9),
    "wreath": line("M-70 46Q0 14 70 46", DARK, 10) + "".join(
        dot(x, y, 19, colour) + dot(x, y, 7, ORANGE) for x, y, colour in ((-62, 40, PINK), (-22, 28, PAPER), (22, 28, PINK), (62, 40, PAPER))),
}
SHOES = {
    "boots": both(shape("M-66-42H-14V44H-100C-104 14-84 8-66 2Z", RED) + box(-70, -46, 60, 14, PAPER, 6) + box(-103, 36, 92, 11, INK, 5)),
    "slippers": both(shape("M-96 46C-100-8-60-22-40-22S0 4-3 46Z", BLUE) + dot(-50, 4, 16, PAPER)),
    "skates": both(shape("M-64-42H-14V28H-98C-100 2-80 0-64-6Z", PAPER) + line("M-56-26H-36M-56-12H-36", NAVY, 5)
                   + dot(-80, 36, 12, NAVY) + dot(-30, 36, 12, NAVY)),
}
SHIRT = "M-56-126C-36-98 36-98 56-126L140-78 108-14 74-30V126H-74V-30L-108-14-140-78Z"
for name, body in HATS.items():
    draw(name, body, 200, 140)
for name, body in SHOES.items():
    draw(name, body, 220, 100)

# The colour of an item shows through the hole of "frame".
draw("swatch", moved("scale(.34)", shape(SHIRT, "#fff")), 110, 100)
draw("frame", moved("scale(.34)", line(SHIRT, INK, 9)), 110, 100)

for name, sign in (("hats", moved("scale(.4)", HATS["sunhat"])), ("shirts", moved("scale(.26)", shape(SHIRT, BLUE))),
                   ("shoes", moved("scale(.36)", SHOES["boots"]))):
    draw(name, dot(0, 0, 48, "#e8c58c") + dot(0, 0, 44, "#fdf1d6") + sign, 100)
    draw(name + "-chosen", dot(0, 0, 50, "#5c9c6e") + dot(0, 0, 42, "#fff") + sign, 100)
draw("shelf", box(-60, -350, 120, 700, "#c9986b", 0) + both(box(-60, -350, 5, 700, WOOD, 0)), 120, 700)
for name, way in ("up", 1), ("down", -1):
    draw(name, box(-80, -22, 160, 44, "#e8c58c", 0) + line(f"M-20 {8 * way} 0 {-8 * way} 20 {8 * way}", WOOD, 8), 160, 44)

picture("door.png", svg(128, 128, '<image href="../designer/pip-head.png" x="12" y="24" width="104" height="104"/>'
                        '<image href="sunhat.png" x="10" y="-8" width="108" height="76"/>'))
speak("words.ogg", "Tap the green button, and dress Pip!")
save("off.ogg", mix(.3, (0, blob(620, 260))))
