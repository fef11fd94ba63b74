from kit import *

COLOURS = "#d9705a", "#e99a62", "#efb849", "#86c08d", "#5b9a78", "#7db4c4", "#4a6c96", "#c98bb0"
CASE = "#8a6a4f"


def key(colour, down):
    return f'''<rect x="2" y="10" width="100" height="270" rx="24" fill="#2d4a5c" opacity=".3"/>
        <rect x="2" y="{8 if down else 0}" width="100" height="270" rx="24" fill="{colour if down else "#fdfaf2"}"/>
        <circle cx="52" cy="{222 if down else 214}" r="30" fill="{"#fdfaf2" if down else colour}"/>'''


# On upright pages the keys overlap, and rims tell them apart. In the colour of the case, they don't show on it.
for number, colour in enumerate(COLOURS, 1):
    for name, down in (f"key{number}.png", False), (f"key{number}-down.png", True):
        rim = f'<rect y="{6 if down else -2}" width="104" height="274" rx="26" fill="{CASE}"/>'
        picture(name, svg(104, 280, rim + key(colour, down)))

for octave, singer in (3, "owl"), (4, "frog"), (5, "star"):
    for number, note in enumerate([f"{name}{octave}" for name in "CDEFGAB"] + [f"C{octave + 1}"], 1):
        save(f"{singer}{number}.ogg", pluck(note, .6, .9))
    face = f'<image href="../../pictures/{singer}.svg" x="{{0}}" y="{{0}}" width="{{1}}" height="{{1}}"/>'
    picture(f"{singer}.png", svg(96, 96, face.format(0, 96)))
    picture(f"{singer}-button.png", svg(150, 150, badge(150, "#7db4c4", "") + face.format(33, 84)))
    picture(f"{singer}-chosen.png", svg(150, 150, badge(150, "#d9705a", "") + face.format(17, 116)))

picture("case.png", svg(940, 330, f'''<rect width="940" height="330" rx="44" fill="{CASE}"/>
    <rect x="12" y="12" width="916" height="306" rx="34" fill="none" stroke="#fdf1d6" stroke-width="3" stroke-dasharray="10 8"/>'''))
picture("door.png", svg(128, 128, f'<rect x="4" y="34" width="120" height="84" rx="12" fill="{CASE}"/>' + "".join(
    f'<g transform="translate({10 + 27 * i} 41) scale(.26)">{key(COLOURS[2 * i], i == 1)}</g>' for i in range(4)) +
    '<image href="../../pictures/star.svg" x="28" y="-4" width="48" height="48"/>'))
speak("words.ogg", "Play a song! Who shall sing it?")
