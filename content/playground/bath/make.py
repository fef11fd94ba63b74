from kit import *
from shapes import *

MUD = "#7a5a40"


def splat(colour, size=1):
    return moved(f"scale({size})", shape("M-34-8C-40-34-10-26 0-36 16-44 18-22 34-18 50-6 30 6 32 22 28 42 8 26-6 34-28 42-22 20-34-8Z", colour) +
                 dot(42, -30, 6, colour) + dot(-40, 28, 5, colour))


def foam(*bubbles):
    return "".join(dot(x, y, r + 2, "#cfe6ee") for x, y, r in bubbles) + "".join(dot(x, y, r, "#fff") for x, y, r in bubbles)


PIP = (shape("M-70 40C-86 22-92 6-86 0-76-6-54 10-40 22Z", "#efb849") + dot(0, 48, 66, YELLOW, 1, 56) +
       shape("M-44 40c18-16 48-14 58 4 4 20-26 34-46 24-10-6-16-16-12-28Z", "#f1bd4d") + dot(28, -28, 47, YELLOW) +
       shape("M20-72c-8-16-2-26 4-32 2 8 4 12 2 18 6-8 12-10 18-10-2 10-8 18-12 24Z", YELLOW) +
       shape("M62-32c18-4 34 0 42 8-8 12-30 18-46 12Z", ORANGE) + dot(44, -36, 7.5, INK) + dot(46.5, -38.5, 2.6, "#fff") +
       dot(32, -14, 9, PINK, .7))
TUB = (both(line("M200 120 220 150", "#efb849", 26)) + shape("M-290 0H290C290 100 240 130 180 130H-180C-240 130-290 100-290 0Z", PAPER) +
       line("M-296 0H296", "#dbe5e6", 30) + line("M-230 66q29-20 58 0t58 0 58 0 58 0 58 0 58 0 58 0 58 0", BLUE, 10))
tiles = "".join(line(f"M{i * 96} 0V600M0 {i * 96 + 24}H1024", "#fff", 4) for i in range(11))
picture("room.png", svg(1024, 768, box(0, 0, 1024, 768, "#bfe3ee", 0) + tiles + box(0, 600, 1024, 168, "#d9b07c", 0) +
                        box(836, 290, 170, 14, WOOD, 6) + box(836, 470, 170, 14, WOOD, 6) +
                        moved("translate(470 310) scale(2.3)", PIP) + moved("translate(470 500)", TUB)))
draw("door", moved("translate(0 -10) scale(.45)", PIP) + moved("translate(0 26) scale(.2)", TUB), 128)

draw("mud", splat(MUD), 100)
for number, (colour, size) in enumerate(((MUD, 1.3), ("#9a7a56", 1), ("#c4a468", .7), ("none", 1))):
    draw(f"crust{number}", splat(colour, size), 130)
draw("foam", foam((-30, 8, 28), (0, -16, 32), (32, 6, 26), (2, 22, 26), (50, -30, 9)), 130)
draw("sponge", box(-58, -36, 116, 72, PINK, 22) + box(-58, 12, 116, 24, RED, 12) +
     "".join(dot(x, y, 6, RED, .4) for x, y in ((-34, -14), (-4, -22), (10, -2), (36, -16))), 120, 76)
draw("towel", box(-60, -44, 120, 88, SKIN, 16) + line("M-34-42V42M34-42V42", PAPER, 9), 124, 92)
particles("bubbles.plist", "../../pictures/bubble.png", totalCount=16, life=.9, speed=90, speedVar=40, angle=90, angleVar=70,
          positionVar=(24, 16), startSize=20, endSize=44, endColor=(1, 1, 1, 0))
save("squeak.ogg", mix(.5, (0, blob(900, 1400, .12)), (.25, blob(1300, 850, .12))), "gain", "-n", "-18")
speak("words.ogg", "Scrub muddy Pip, then dry off the foam!")
