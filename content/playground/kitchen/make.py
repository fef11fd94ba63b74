from kit import *
from shapes import *

DOUGH, CRUST, BERRY, CREAM, OAK = "#f6e3b4", "#dfa55c", "#6d5a9c", "#fdf1d6", "#d9b07c"


def around(count, radius, body, start=0):
    return "".join(moved(f"rotate({start + 360 * i / count}) translate({radius} 0)", body) for i in range(count))


def heart(colour):
    return shape("M0 22C-34 0-26-24-11-24-5-24-1-20 0-15 1-20 5-24 11-24 26-24 34 0 0 22Z", colour)


def biscuit(colour, berry=BERRY):
    return (around(14, 82, dot(0, 0, 18, colour)) + dot(0, 0, 88, colour) + dot(0, 0, 74, "#fff", .13) +
            around(7, 56, dot(0, 0, 8, berry), 10) + around(3, 22, dot(0, 0, 8, berry), 50))


# --- The rooms: a table from above, and one from the side

checks = "".join(box(i * 128 + 32, 0, 64, 768, "#fff", 0, .3) + box(0, i * 128 + 32, 1024, 64, "#fff", 0, .3) for i in range(8))
picture("cloth.png", svg(1024, 768, box(0, 0, 1024, 768, "#9ccbd6", 0) + checks))
tiles = "".join(line(f"M{i * 64} 330V768M0 {330 + i * 64}H1024", "#fff", 3) for i in range(17))
jars = "".join(box(x, 84, 48, 62, colour, 10) + box(x + 4, 72, 40, 14, WOOD, 4) + dot(x + 24, 118, 13, PAPER)
               for x, colour in ((150, RED), (216, YELLOW), (282, BERRY)))
picture("wall.png", svg(1024, 768, box(0, 0, 1024, 768, CREAM, 0) + box(0, 330, 1024, 440, "#d5e8e4", 0) + tiles + jars +
                        box(130, 146, 220, 14, WOOD, 6) + box(806, 120, 180, 170, WOOD, 16) + box(818, 132, 156, 146, "#bfe3ee") +
                        '<image href="../../pictures/sun.svg" x="880" y="134" width="90" height="90"/>' +
                        shape("M818 250q70-40 156-6v34H818Z", "#a3cf9d") + line("M896 130V280M816 205H976", WOOD, 7)))
doors = "".join(box(28 + i * 248, 56, 224, 220, "#c99c66", 14) + dot(140 + i * 248, 88, 9, WOOD) for i in range(4))
picture("counter.png", svg(1024, 248, box(0, 0, 1024, 248, OAK, 0) + doors + box(0, 0, 1024, 30, WOOD, 0)))

HAT = box(-28, -8, 56, 26, "#e6ebe8", 5) + both(dot(24, -20, 21, PAPER)) + dot(0, -30, 24, PAPER) + box(-28, -16, 56, 20, PAPER)
PIP = (shape("M-70 40C-86 22-92 6-86 0-76-6-54 10-40 22Z", "#efb849") + both(dot(26, 104, 24, ORANGE, 1, 9)) +
       dot(0, 48, 66, YELLOW, 1, 56) + shape("M-44 40c18-16 48-14 58 4 4 20-26 34-46 24-10-6-16-16-12-28Z", "#f1bd4d") +
       dot(28, -28, 47, YELLOW) + shape("M62-32c18-4 34 0 42 8-8 12-30 18-46 12Z", ORANGE) + dot(44, -36, 7.5, INK) +
       dot(46.5, -38.5, 2.6, "#fff") + dot(32, -14, 9, PINK, .7) + line("M-8 6C12 24 40 26 58 16", RED, 16) +
       moved("translate(20 -80) rotate(-10)", HAT))
draw("pip", PIP, 220, 280)
draw("door", moved("scale(.48) translate(-6 12)", PIP), 128)
draw("hint", f'<circle r="40" fill="#fff" fill-opacity=".25" stroke="{ORANGE}" stroke-width="7" stroke-dasharray="14 11" '
     'stroke-linecap="round"/>', 96)

# --- Mixing and rolling

draw("bowl", dot(6, 10, 186, NAVY, .25) + dot(0, 0, 186, RED) + around(20, 172, dot(0, 0, 5, PAPER)) + dot(0, 0, 158, "#e6ebe8") +
     dot(0, 4, 126, PAPER), 400)
draw("flour", shape("M-46-44H46L56 62H-56Z", OAK) + dot(0, -46, 42, "#fff", 1, 24) + box(-52, -46, 104, 20, "#c99c66") +
     dot(0, 18, 30, PAPER) + line("M0 40V2M0 14-11 4M0 14 11 4M0 28-11 18M0 28 11 18", "#efb849", 5), 150)
draw("egg", dot(4, 8, 40, NAVY, .2, 48) + shape("M0-52C26-52 42-10 42 12A42 40 0 0 1-42 12C-42-10-26-52 0-52Z", "#f7dcc0") +
     dot(-14, -16, 8, "#fff", .7, 14), 130)
BERRIES = "".join(dot(x, y, 17, BERRY) + dot(x - 5, y - 6, 4, "#fff", .5) for x, y in ((-20, -14), (14, -20), (26, 12), (-4, 6), (-26, 20), (6, 32)))
draw("berries", dot(0, 4, 60, DARK) + dot(0, 4, 51, BELLY) + BERRIES, 130)
HEAP, YOLK = around(7, 52, dot(0, 0, 52, "#f4ead8")) + dot(0, 0, 66, "#fff"), dot(30, -26, 44, "#fbf3d0") + dot(30, -26, 25, "#efb849")
LOOSE = moved("translate(-38 40)", BERRIES)
for name, body in ("heap", HEAP), ("yolk", YOLK), ("loose", LOOSE), ("mix0", HEAP + YOLK + LOOSE):
    draw(name, body, 280)
for number, (streak, width) in enumerate((("#efb849", 20), (YELLOW, 12), ("#edd49a", 6)), 1):
    draw(f"mix{number}", around(9, 72, dot(0, 0, 46, DOUGH)) + dot(0, 0, 96, DOUGH) +
         around(3, 0, line("M6 0C40-30 84 10 62 66", streak, width)) + around(6, 46 + number * 12, dot(0, 0, 15 - number * 2, BERRY), 30), 280)
draw("spoon", moved("rotate(-20)", line("M0 30V150", "#b98a56", 20) + dot(0, 0, 36, "#b98a56", 1, 48) + dot(0, -2, 25, OAK, 1, 36)), 140, 320)
draw("board", box(-246, -216, 500, 450, NAVY, 50, .25) + box(-250, -225, 500, 450, OAK, 50) +
     "".join(line(f"M-210 {y}q100-14 200 0t220 0", "#c99c66", 4) for y in range(-170, 200, 68)) + around(9, 180, dot(0, 0, 16, "#fff", .4)), 520, 480)
draw("dough", moved("scale(1.9)", biscuit(DOUGH)), 390)
draw("pin", line("M-130 0H130", RED, 22) + box(-92, -30, 184, 60, "#b98a56", 14) + line("M-76-14H76", "#fff", 6).replace("/>", ' opacity=".4"/>'), 290, 80)

# --- Baking

draw("oven", box(-190, -190, 380, 380, RED, 30) + box(-174, -176, 348, 66, "#c75f4b", 18) + box(-152, -92, 304, 240, "#5a4238", 20) +
     line("M-130 76H130", STEEL, 6) + line("M-120 124q15-16 30 0t30 0 30 0 30 0 30 0 30 0 30 0 30 0", ORANGE, 6) +
     "".join(dot(x, -143, 16, PAPER) + line(f"M{x}-143v-10", INK, 4) for x in (-130, -80)), 380)
draw("closed", f'<rect x="-150" y="-118" width="300" height="236" rx="20" fill="#bfe3ee" fill-opacity=".25" stroke="{CREAM}" '
     'stroke-width="22"/>' + line("M-80-88H80", STEEL, 16) + line("M84-40 114-64M90-14 118-36", "#fff", 5), 380, 330)
draw("open", shape("M-160 120H160L188 162H-188Z", CREAM) + shape("M-132 128H132L148 152H-148Z", "#bfe3ee"), 380, 330)
draw("button", dot(0, 0, 34, PAPER) + dot(0, 0, 27, DARK) + line("M-9-10A14 14 0 1 0 9-10M0-17V0", PAPER, 5), 76)
draw("buttonOn", dot(0, 0, 34, YELLOW) + dot(0, 0, 27, ORANGE) + line("M-9-10A14 14 0 1 0 9-10M0-17V0", PAPER, 5), 76)
for name, colour, berry in ("raw", DOUGH, BERRY), ("ready", CRUST, BERRY), ("burned", "#3a2c26", "#1f1815"):
    draw(name, dot(0, 10, 116, STEEL, 1, 40) + dot(0, 6, 106, "#cfdadd", 1, 34) + moved("scale(.95 .36)", biscuit(colour, berry)), 240, 110)
draw("scale", box(-30, -170, 60, 340, WOOD, 30) + box(-20, -160, 40, 320, CREAM, 20) + box(-20, -160, 40, 90, INK, 20) +
     box(-20, -105, 40, 120, SKIN, 0), 70, 344)
for number, colour in enumerate((DOUGH, CRUST, "#3a2c26")):
    draw(f"needle{number}", shape("M-44 0-14-16V16Z", RED) + dot(10, 0, 31, RED) + moved("translate(10 0) scale(.26)", biscuit(colour)), 96, 70)

# --- Biting

draw("plate", dot(6, 10, 290, NAVY, .25) + dot(0, 0, 290, PAPER) + around(24, 270, dot(0, 0, 6, BLUE)) + dot(0, 0, 250, "#e6ebe8") +
     moved("scale(4)", heart(PINK)), 610)
draw("biscuit", moved("scale(2.5)", biscuit(CRUST)), 504)
draw("bite", dot(0, 0, 38, "#000") + around(9, 34, dot(0, 0, 13, "#000")), 96)

# --- Drinks. A liquid is a picture that rises from behind the counter.

GLASS = f'fill="#fff" fill-opacity=".3" stroke="{BLUE}" stroke-width="9" stroke-linejoin="round"'
draw("blender", f'<path d="M-90-140V92H90V-140" {GLASS}/>' + line("M94-100h36v120H94", BLUE, 14) + line("M-34 78 34 86M-34 86 34 78", STEEL, 7) +
     shape("M-100 90H100L116 176H-116Z", NAVY), 280, 352)
draw("glass", f'<path d="M-90-115V110H90V-115" {GLASS}/>' + line("M-66-80V40", "#fff", 8), 200, 232)
draw("milk", box(-86, -90, 172, 180, "#fff", 0) + box(-86, -90, 172, 12, "#eef3f1", 0), 172, 180)
draw("shake", box(-86, -90, 172, 180, "#f4a3a8", 0) + box(-86, -90, 172, 14, "#fbd3d2", 0) + around(5, 50, dot(0, 0, 6, "#fff", .5)), 172, 180)
draw("straw", line("M40 150 10-110-70-140", YELLOW, 22) + line("M40 150 10-110-70-140", RED, 22).replace('linecap="round"', 'dasharray="20 20"'), 180, 330)
for name, colour, sign in ("jug", BLUE, PAPER), ("pitcher", PINK, RED):
    draw(name, line("M-42-32C-84-36-84 30-42 28", colour, 13) + shape("M-44-56H66L42-28C58 10 54 62 36 62H-36C-56 62-56 0-44-56Z", colour) +
         moved("translate(0 12) scale(.8)", heart(sign)), 170, 130)
STRAWBERRY = (shape("M0 34C-40 10-34-26 0-24 34-26 40 10 0 34Z", RED) + shape("M-20-28 0-12 20-28 4-26 0-38-4-26Z", DARK) +
              around(5, 13, dot(0, 0, 2.2, YELLOW), 18))
draw("fruit", shape("M-70-34C-50 6 30 10 66-46 76 30-60 56-70-34Z", YELLOW) + dot(66, -46, 5, WOOD) +
     moved("translate(-32 20)", STRAWBERRY) + moved("translate(30 20)", STRAWBERRY), 160, 112)

# --- The health meter

draw("panel", box(-170, -38, 340, 76, WOOD, 38) + box(-164, -32, 328, 64, PAPER, 32), 340, 76)
draw("tab", dot(0, 0, 38, WOOD) + dot(0, 0, 32, PAPER), 76)
draw("empty", heart("#e3dccd"), 56)
draw("half", '<clipPath id="left"><rect x="-30" y="-30" width="30" height="60"/></clipPath>' + f'<g clip-path="url(#left)">{heart(RED)}</g>', 56)
draw("full", heart(RED), 56)
draw("glow", dot(0, 0, 40, YELLOW, .4) + dot(0, 0, 31, YELLOW, .6), 80)

# --- Particles

draw("puff", dot(0, 0, 15, "#fff"), 32)
for name, colour in ("steam", (1, 1, 1)), ("aroma", (1, .83, .4)), ("smoke", (.2, .17, .16)):
    particles(f"{name}.plist", "puff.png", totalCount=14, duration=8, life=1.6, speed=70, speedVar=20, angle=90, angleVar=15,
              positionVar=(70, 0), startSize=16, endSize=54, startColor=(*colour, .7), endColor=(*colour, 0))
particles("crumbs.plist", "puff.png", totalCount=18, duration=.1, emissionRate=180, life=.6, speed=220, speedVar=90, angleVar=180,
          gravity=(0, -700), startSize=14, startSizeVar=6, endSize=6, startColor=(.8, .56, .28, 1), endColor=(.8, .56, .28, 1))
for name, colour in ("milk", (1, 1, 1, 1)), ("shake", (.96, .64, .66, 1)):  # from a vessel that lies on its side
    particles(f"{name}.plist", "puff.png", totalCount=40, life=.5, speed=260, angleVar=3, gravity=(500, 0), positionType=2,
              startSize=20, endSize=16, startColor=colour, endColor=colour)


# --- Sounds

def rustle(seconds, bright, loud):
    """Noise; `loud` tells its height at a time."""
    noise, low = random.Random(1), 0

    def wave(t):
        nonlocal low
        low += (noise.uniform(-1, 1) - low) * bright
        return low * loud(t)
    return sound(seconds, wave)


QUIET = "gain", "-n", "-14"
save("stir.ogg", rustle(.6, .08, lambda t: math.sin(math.pi * t / .6) ** 2), *QUIET)
save("roll.ogg", rustle(.3, .03, lambda t: math.sin(math.pi * t / .3)), *QUIET)
save("tick.ogg", mix(.5, (0, blob(1500, 1300, .02)), (.25, blob(1100, 950, .02))), *QUIET)
save("hiss.ogg", rustle(1, .7, lambda t: math.exp(-3 * t)), *QUIET)
for number, bright in enumerate((.35, .6)):
    save(f"crunch{number}.ogg", rustle(.3, bright, lambda t: math.exp(-9 * t) * math.exp(-70 * (t % .06))))
save("whirr.ogg", sound(3, lambda t: .3 * min(1, t * 5) * ((t * 130 + .4 * math.sin(t * 40)) % 1 - .5)), "lowpass", "1800", *QUIET)
save("pour.ogg", mix(.6, *((i * .075, blob(380 + i * 53 % 160, 720, .07)) for i in range(8))), *QUIET)
save("gulp.ogg", mix(.45, (0, blob(330, 150, .16))))
save("slurp.ogg", rustle(.5, .4, lambda t: math.sin(t * 90) ** 2), *QUIET)
for name, text in (("mix", "Flour, egg and berries. Then stir!"), ("rolling", "Roll it up and down, left and right!"),
                   ("oven", "Bake it, and stop when it is golden!"), ("biting", "What a big biscuit! Take a bite."),
                   ("blender", "Fruit, then milk, then the button!"), ("drinking", "Pour it out, and hold the straw!")):
    speak(f"{name}Words.ogg", text)
