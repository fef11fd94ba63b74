from kit import *
from shapes import *


def cross(size, colour):
    return line(f"M-{size} 0H{size}M0-{size}V{size}", colour, size * .75)


# --- The room, with Doctor Pip and the patient, whose face is a picture of its own

PIP = (shape("M-70 40C-86 22-92 6-86 0-76-6-54 10-40 22Z", "#efb849") + both(dot(26, 104, 24, ORANGE, 1, 9)) +
       dot(0, 48, 66, PAPER, 1, 56) + line("M30 8V98", "#dbe5e6", 4) + moved("translate(-18 52)", cross(13, DARK)) +
       dot(28, -28, 47, YELLOW) + shape("M62-32c18-4 34 0 42 8-8 12-30 18-46 12Z", ORANGE) + dot(44, -36, 7.5, INK) +
       dot(46.5, -38.5, 2.6, "#fff") + dot(32, -14, 9, PINK, .7) + line("M-8 6C12 24 40 26 58 16", RED, 16) +
       moved("translate(22 -70) rotate(-10)", box(-38, -24, 76, 38, PAPER, 12) + moved("translate(0 -5)", cross(10, DARK))))
FROG = (dot(0, 622, 270, "#5fa377", 1, 40) + both(line("M-125 365-205 475", DARK, 60) + dot(-214, 490, 38, DARK, 1, 32)) +
        dot(0, 445, 152, SKIN, 1, 160) + dot(0, 455, 104, BELLY, 1, 120) +
        both(dot(-140, 560, 84, DARK, 1, 56) + dot(-178, 614, 62, DARK, 1, 20) + dot(-78, 142, 56, SKIN)) +
        dot(0, 232, 158, SKIN, 1, 102) + both(dot(-112, 248, 22, PINK, .75)))
picture("room.png", svg(1024, 768, box(0, 0, 1024, 768, "#fdf1d6", 0) +
    "".join(box(x, 0, 32, 400, "#fae8c4", 0) for x in range(16, 1024, 80)) + box(0, 400, 1024, 200, "#c8ebe4", 0) +
    box(0, 392, 1024, 12, PAPER, 0) + box(0, 590, 1024, 178, "#d7a878", 0) + box(0, 582, 1024, 14, WOOD, 0) +
    box(790, 44, 226, 590, WOOD, 22) + box(802, 56, 202, 566, "#ffeab8", 14) +
    "".join(box(796, y, 214, 10, WOOD, 0) for y in (192, 334, 476)) +
    moved("translate(500 0)", FROG) + moved("translate(112 560) scale(.85)", PIP)))
draw("door", moved("translate(-4 -4) scale(.54)", PIP), 128)


def eyes(look):
    return both(dot(-78, -60, 38, "#fff") + dot(-72, -56 + look, 19, INK) + dot(-66, -62 + look, 6, "#fff"))


draw("happy", eyes(0) + shape("M-58 44C-40 104 40 104 58 44Z", INK) + dot(0, 77, 22, RED, 1, 11), 260, 220)
draw("sad", eyes(8) + both(shape("M-120-58A42 42 0 0 1-46-88Z", SKIN) + line("M-116-60-46-88", DARK, 6)) +
     line("M-46 76C-26 52 26 52 46 76", INK, 9), 260, 220)
draw("ouch", both(line("M-100-78-58-58-100-40", INK, 9)) + dot(0, 66, 24, INK, 1, 28) + dot(0, 80, 14, RED, 1, 9), 260, 220)
draw("tray", dot(0, 8, 118, "#7f98a3", 1, 66) + dot(0, 0, 118, STEEL, 1, 64) + dot(0, 2, 100, "#dbe5e6", 1, 49) +
     line("M-70-12C-56-28-30-34-8-34", "#fff", 6), 250, 170)

# --- Ailments

THORN = shape("M0 18 12-30 28-22Z", WOOD) + line("M18-24 6 4", "#b08a66", 3)
CUT = dot(0, 0, 40, PINK, .8, 28) + line("M-24 8-10-6 2 6 14-8 26 2", RED, 7)
RASH = "".join(dot(x, y, 11, PINK) + dot(x, y, 6, RED) for x, y in ((-20, -16), (6, -24), (22, -2), (-4, 2), (-22, 16), (10, 24)))
MUD = shape("M-36 4C-44-22-14-24-8-32 10-42 18-22 32-18 46-4 30 8 28 20 16 40 0 24-14 28-30 32-28 14-36 4Z", WOOD) + \
      dot(-10, -6, 7, "#a5836f") + dot(14, 8, 5, "#a5836f")
GNAT = both(dot(-16, -16, 16, "#fff", .9, 10)) + dot(0, 4, 15, "#54465d", 1, 19) + both(dot(-6, -2, 5, "#fff") + dot(-6, -1, 2.5, INK))


def plaster(colour, pad):
    return moved("rotate(-25)", box(-44, -17, 88, 34, colour, 17) + box(-15, -13, 30, 26, pad, 5) +
                 both(dot(-30, -5, 2, pad) + dot(-30, 5, 2, pad)))


def wrap(colour, seam):
    return box(-40, -32, 80, 64, colour, 16) + line("M-36-14 36-20M-36 2 36-4M-36 18 36 12", seam, 4)


for name, body in dict(
        thorn=dot(0, 16, 12, RED, .8, 7) + THORN, cut=CUT, rash=RASH, mud=MUD, gnat=GNAT,
        bruise=dot(0, 0, 32, "#8d90b4", .9, 26) + dot(2, 0, 19, "#6d5a8b", .9, 14),
        scratch=line("M-28-14 8-24M-22 4 22-8M-12 22 28 10", RED, 7),
        sunburn=dot(0, 0, 38, PINK, .9, 32) + dot(0, 0, 25, RED, .7, 20),
        gnats="".join(moved(f"translate({x} {y}) scale(.55)", GNAT) for x, y in ((-22, 12), (2, -20), (24, 16))),
        bubble=dot(0, 0, 42, "#bfe3ee", .85) + line("M-26-10C-22-22-14-27-6-28", "#fff", 6),
        leaf=shape("M-40 22C-40-20 0-36 42-26 36 14 4 38-40 22Z", ORANGE) + line("M-44 26 26-16", "#c96a33", 4),
        plaster=plaster(PINK, PAPER), oldPlaster=plaster("#c2a588", WOOD), bandage=wrap("#d8cbb2", "#b5a488"),
        cast=wrap(PAPER, BLUE), ring=f'<circle r="40" fill="#fff" fill-opacity=".35" stroke="{NAVY}" stroke-width="5" '
                                     'stroke-dasharray="10 11" stroke-linecap="round"/>',
        ache="".join(moved(f"rotate({a})", line("M0-22 6-30-4-34 2-44", RED, 5)) for a in range(0, 360, 60)),
        bone=box(-46, -46, 92, 92, "#26345f", 14) + both(line("M-28 18-8 0", PAPER, 11) + dot(-34, 16, 7, PAPER) + dot(-28, 26, 7, PAPER)),
        drip=shape("M0-26C10-8 17 0 17 10A17 17 0 0 1-17 10C-17 0-10-8 0-26Z", BLUE) + dot(-6, 8, 4, "#fff"),
        redEye=dot(0, 0, 40, RED, .45), throat=shape("M-30 6C-34-30 34-30 30 6 16 0 8-2 6-4 6 12-6 12-6-4-8-2-16 0-30 6Z", RED),
        hot=line("M-22 18q-10-10 0-18t0-18M0 18q-10-10 0-18t0-18M22 18q-10-10 0-18t0-18", RED, 6)).items():
    draw(name, body, 96)
draw("mouth", dot(0, 0, 56, INK, 1, 36) + shape("M-42 22C-30 2 30 2 42 22 24 38-24 38-42 22Z", PINK), 120, 80)
draw("sore", dot(0, 0, 72, PINK, .55, 44), 180, 130)

draw("lens", dot(0, 8, 226, "#2d4a5c", .3) + dot(0, 0, 224, NAVY) + dot(0, 0, 206, SKIN) +
     line("M-166-60C-150-110-110-150-60-166", "#b5e09a", 14), 470)
for name, body in dict(cut=CUT, rash=RASH, mud=MUD).items():
    draw(name + "Close", moved("scale(3.8)", body), 340)

draw("hand", both(line("M-50 0C-62 10-62 24-50 34M-64-6C-80 10-80 26-64 42", "#fff", 7)) +
     '<image href="../../../resources/miniGames/tossing/images/hand.png" x="-50" y="-58" width="100" height="116"/>', 180, 120)
draw("warmth", f'<circle r="88" fill="none" stroke="#fff" stroke-width="22"/><circle r="88" fill="none" stroke="{YELLOW}" '
               'stroke-width="14"/>' + "".join(moved(f"rotate({a})", line("M0-108V-114", YELLOW, 12)) for a in range(0, 360, 30)), 240)

# --- Tools

TWEEZERS = line("M-4 8 34-50 6 14", "#7f98a3", 9) + line("M26-38 36-52", NAVY, 13)


def bottle(colour):
    return (box(-12, -50, 24, 22, NAVY, 5) + box(-28, -32, 56, 84, colour, 16) + dot(0, 12, 20, PAPER) +
            moved("translate(0 12)", cross(10, DARK)))


def tube(colour):
    return moved("rotate(25)", shape("M-26-48H26L16 30H-16Z", PAPER) + box(-27, -52, 54, 9, colour, 3) +
                 box(-11, 30, 22, 20, colour, 4) + dot(0, -10, 13, colour))


for name, body in dict(
        tweezers=TWEEZERS, tweezersFull=moved("translate(-18 34)", THORN) + TWEEZERS, antiseptic=bottle("#8d90b4"),
        swab=line("M4-4 44-44", WOOD, 8) + dot(-4, 6, 22, "#fff") + dot(-18, 0, 14, "#fff") + dot(2, 20, 14, "#fff") + dot(-6, 8, 10, "#bfe3ee"),
        xray=box(-9, 30, 18, 28, NAVY) + box(-44, -44, 88, 80, NAVY, 14) + box(-35, -35, 70, 62, "#26345f") +
        line("M-18 8 18-16", PAPER, 8) + dot(-23, 6, 6, PAPER) + dot(-18, 14, 6, PAPER) + dot(23, -14, 6, PAPER) + dot(18, -22, 6, PAPER),
        cream=tube(ORANGE), ointment=tube(BLUE),
        net=line("M20 20 50 50", WOOD, 9) + dot(-6, -6, 40, RED) + dot(-6, -6, 33, PAPER) +
        line("M-34-18H22M-34 6H22M-18-34V22M6-34V22", STEEL, 3),
        sponge=box(-42, -26, 84, 58, "#efb849", 20) + "".join(dot(x, y, 6, "#d9982f") for x, y in ((-20, -6), (4, 14), (20, -8), (-18, 18))) +
        dot(-26, -32, 12, "#bfe3ee") + dot(-6, -40, 8, "#bfe3ee"),
        thermometer=moved("rotate(20)", box(-12, -54, 24, 92, "#fff", 12) + dot(0, 34, 19, "#fff") + dot(0, 34, 13, RED) +
                          line("M0 30V-16", RED, 8) + line("M5-40h7M5-28h7", NAVY, 3)),
        ekg=box(-40, -36, 80, 72, NAVY, 14) + box(-32, -28, 64, 56, "#26345f") + line("M-26 2H-12L-4-18 6 18 12 2H26", SKIN, 5),
        stethoscope=line("M-26-52C-32-10 26-10 22-52M-2-22C-2 0-30 4-20 26", NAVY, 7) + dot(2, 26, 24, "#7f98a3") + dot(2, 26, 15, "#dbe5e6"),
        torch=moved("rotate(30)", box(-12, 0, 24, 56, RED) + shape("M-25-22H25L12 8H-12Z", NAVY) + dot(0, -22, 25, "#fff6d8", 1, 9)),
        tissue=shape("M-40-30C-14-44 12-24 40-36 32-10 46 14 38 36 12 26-14 46-38 34-46 10-32-8-40-30Z", "#fff") +
        "".join(dot(x, y, 5, BLUE) for x, y in ((-20, -14), (16, -14), (-2, 4), (-20, 20), (18, 18))),
        drops=moved("rotate(25)", box(-14, -54, 28, 36, RED, 14) + box(-17, -24, 34, 9, NAVY, 4) + shape("M-10-15H10L8 20 0 36-8 20Z", BLUE)) +
        dot(-20, 48, 7, BLUE),
        spoon=line("M10-10 44-44", "#7f98a3", 10) + moved("rotate(-45)", dot(-6, 0, 32, STEEL, 1, 22) + dot(-6, 0, 24, RED, 1, 15))).items():
    draw(name, body)
draw("torchOn", dot(0, -8, 52, "#fff6a8", .6) + moved("rotate(30)", box(-12, 0, 24, 56, RED) + shape("M-25-22H25L12 8H-12Z", NAVY) +
                                                  dot(0, -22, 25, "#fff", 1, 9)))

# --- What is measured: the pictures count from 1

SCREEN = box(-62, -62, 124, 124, NAVY, 20) + box(-53, -53, 106, 106, PAPER, 13)
HEART = "M0 30C-50-4-30-44 0-18 30-44 50-4 0 30Z"
draw("screen", SCREEN, 128)
for level, colour in enumerate((DARK, "#efb849", ORANGE, RED), 1):
    draw(f"fever{level}", SCREEN + box(-12, -46, 24, 76, "#dbe5e6", 12) + dot(0, 28, 17, colour) +
         line(f"M0 28V{20 - level * 14}", colour, 12) + line("M20-36h12M20-22h12M20-8h12M20 6h12", NAVY, 3), 128)
draw("ekg1", SCREEN + line("M-44 4H-14L-6-22 6 22 12 4H44", DARK, 6), 128)
draw("ekg2", SCREEN + line("M-44 4-34-30-24 30-12-34 0 32 12-30 24 30 34-28 44 4", RED, 6), 128)
draw("heart1", SCREEN + shape(HEART, DARK), 128)
draw("heart2", SCREEN + shape(HEART, RED) + both(line("M-42-22q-8 18 2 36", RED, 4)), 128)

# --- The medicine

draw("recipe", box(-136, -50, 272, 104, "#e4d2ac", 14) + box(-136, -54, 272, 104, PAPER, 14) +
     both(f'<g transform="translate(-46 0)">{cross(7, WOOD)}</g>'), 278, 112)
draw("bowl", dot(0, -22, 62, NAVY, 1, 16) + dot(0, -21, 54, PINK, 1, 11) + shape("M-62-22C-40-2 40-2 62-22 60 54-60 54-62-22Z", BLUE), 130, 100)
draw("berry", dot(-11, 6, 15, RED) + dot(12, 10, 15, RED) + line("M-9-8 4-26 12-4", DARK, 4), 68)
draw("lemon", dot(0, 0, 27, "#efb849") + dot(0, 0, 21, "#fdf0a4") + line("M-17 0H17M-9-15 9 15M9-15-9 15", "#efb849", 3), 68)
draw("mint", shape("M-24 22C-28-12-4-28 26-26 28 4 10 28-24 22Z", DARK) + line("M-26 26 14-14", BELLY, 3), 68)
draw("honey", box(-24, -18, 48, 46, "#efb849", 14) + box(-22, -28, 44, 13, WOOD, 5) + dot(0, 6, 11, PAPER), 68)

save("ouch.ogg", mix(.4, (0, voice(lambda p: 420 - 150 * p, .3, ((750, 350), (1400, 400)), 30))))
save("clink.ogg", mix(.5, (0, pluck("B6", .5, .3)), (.06, pluck("F#6", .5, .4))))
save("rub.ogg", mix(.25, (0, blob(500, 700, .1)), (.1, blob(700, 560, .1))), "gain", "-n", "-14")
speak("aid.ogg", "Frog fell into the brambles. Help Doctor Pip!")
