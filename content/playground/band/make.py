from kit import *
from shapes import *

LILAC = "#8d90b4"


def frog(skin, dark, mouth=line("M-28-10C-16 4 16 4 28-10", INK, 4.5)):
    return (both(shape("M-62 42C-84 32-80 4-54 2-60 24-42 38-28 46Z", dark)) + dot(0, 6, 62, skin, tall=50) +
            dot(0, 26, 42, BELLY, tall=28) + mouth + both(
                dot(32, -46, 24, skin) + dot(32, -48, 16, "#fff") + dot(29, -46, 8.5, INK) + dot(46, -8, 10, PINK, .75) +
                dot(30, 54, 20, dark, tall=9)))


MICROPHONE = line("M0 10V60", INK, 7) + box(-14, -26, 28, 42, STEEL, 14) + line("M-14 0h28", RED, 5)
FROGS = {
    "drum": frog(SKIN, DARK) + box(-40, 32, 80, 42, RED) + line("M-36 38l18 32 18-32 18 32 18-32", YELLOW, 4) +
    dot(0, 32, 41, PAPER, tall=11) + both(line("M62 4 20 26", WOOD, 6)),
    "bass": frog(BLUE, NAVY) + moved("translate(-8 44) rotate(58)", box(-6, -96, 12, 90, INK, 4) + dot(0, 8, 29, ORANGE) +
                                     dot(0, -20, 21, ORANGE) + dot(0, -8, 9, INK) + line("M0-90V18", PAPER, 2)),
    "bells": frog("#eab0b8", "#d18a98") + "".join(box(-55 + 23 * i, 24 + 4 * i, 19, 52 - 8 * i, colour, 5) for i, colour in
                                                  enumerate((RED, ORANGE, YELLOW, DARK, NAVY))),
    "horn": frog("#f0a868", "#d9824a") + moved("rotate(24)", box(0, -6, 56, 13, YELLOW, 5) + shape(
        "M44-6Q70-8 82-28V29Q70 9 44 7Z", YELLOW) + dot(82, 0, 6, "#c99a2e", tall=29) + line("M22-6v-9M34-6v-9", "#c99a2e", 5)),
    "singer": frog("#b3a6d8", LILAC, dot(0, -4, 15, INK, tall=13) + dot(0, 3, 9, RED, tall=5)) +
    moved("translate(38 22) rotate(-25)", MICROPHONE),
}
for name, body in FROGS.items():
    draw(name, moved("scale(1.15)", body), 210, 190)
    draw(f"{name}-item", moved("scale(1.32)", body), 240, 220)
    draw(f"{name}-away", f'<g opacity=".25">{moved("scale(.66)", body)}</g>', 120, 110)
draw("door", moved("scale(.74)", FROGS["drum"]), 128)
draw("pad", moved("translate(-132 -112) scale(1.1 1.15)", shape(
    "M120 152 214 128C244 152 200 190 120 190 40 190-6 160 22 138 44 120 110 114 176 122Z", "#5fa377") +
    line("M120 152 40 146M120 152 90 180M120 152 170 178", "#7fbf8e", 4)), 260, 220)
draw("shelf", box(-350, -60, 700, 120, WOOD, 30) + box(-344, -54, 688, 108, "#fdf1d6", 25), 700, 120)
picture("stage.png", svg(1024, 768, '<image href="../../pictures/lilies.png" width="1024" height="768"/>' +
                         line("M0 110Q512 270 1024 110", WOOD, 3) + "".join(
    dot(x, 190 - 80 * ((x - 512) / 512) ** 2 + 22, 34, YELLOW, .25) +
    dot(x, 190 - 80 * ((x - 512) / 512) ** 2 + 22, 19, (RED, YELLOW, LILAC, ORANGE)[i % 4], tall=23)
    for i, x in enumerate(range(152, 900, 90)))))
draw("studio", '<image href="../../pictures/card.png" x="-300" y="-190" width="600" height="380"/>' +
     moved("translate(0 -76)", FROGS["singer"]), 600, 380)
round_button("record.png", RED, '<rect x="-10" y="-30" width="20" height="36" rx="10"/><path d="M-22-2a22 22 0 0 0 44 0M0 22v9"/>')
round_button("listen.png", DARK, '<path d="M-13-22 24 0-13 22Z" fill="#fff"/>')
round_button("stop.png", NAVY, '<rect x="-16" y="-16" width="32" height="32" fill="#fff"/>')


def loop(name, notes, play):
    """Sixteen eighths in four seconds."""
    save(f"{name}.ogg", mix(4, *((i / 4, play(note)) for i, note in enumerate(notes.split()) if note != ".")), "gain", "-n", "-11")


noise = random.Random(1)
DRUMS = {"B": blob(150, 40, .16), "S": sound(.14, lambda t: .4 * noise.uniform(-1, 1) * math.exp(-t * 24)),
         "t": sound(.04, lambda t: .12 * noise.uniform(-1, 1) * math.exp(-t * 70))}
loop("drum", "B t S t B B S t B t S t B B S S", DRUMS.get)
loop("bass", "C3 . C3 G2 A2 . A2 E3 F2 . F2 C3 G2 . G2 B2", lambda note: pluck(note, .5, .6, ((1, 1, 1), (2, .6, 1.5), (3, .3, 2))))
loop("bells", "E5 G5 C6 G5 E5 A5 C6 A5 F5 A5 C6 A5 D5 G5 B5 G5", lambda note: pluck(note, .25, .7))
loop("horn", ". E4 . G4 A4 . E4 . . F4 . A4 G4 . D4 .", lambda note: pluck(note, .25, .45, tuple((n, 1 / n, .6) for n in range(1, 8))))
loop("singer", "G3 . . . A3 . C4 . A3 . . . B3 . G3 .",
     lambda note: [.25 * s for s in voice(lambda t: pitch(note), .42, ((700, 220), (1150, 260)), 22)])
speak("words.ogg", "Put the frogs on the lily pads!")
speak("sing.ogg", "Press the red button, and sing!")
