import plistlib
from kit import *
from shapes import *

CELL, KNOB, COLUMNS, ROWS = 170, 42, 3, 2
WIDTH, HEIGHT = COLUMNS * CELL, ROWS * CELL


def outline(column, row):
    """Clockwise from its top left corner. Knobs point to the right and down."""
    path = f"M{column * CELL} {row * CELL}"
    for dx, dy, out in (1, 0, -(row > 0)), (0, 1, column < COLUMNS - 1), (-1, 0, row < ROWS - 1), (0, -1, -(column > 0)):
        if out:
            path += f"l{dx * 69} {dy * 69}a23 23 0 1 {int(out > 0)} {dx * 32} {dy * 32}l{dx * 69} {dy * 69}"
        else:
            path += f"l{dx * CELL} {dy * CELL}"
    return path + "Z"


PICTURE = f'''<svg width="{WIDTH}" height="{HEIGHT}"><image href="../../pictures/pond.png" y="-20" width="{WIDTH}" height="383"/>
    <image href="../../pictures/sun.svg" x="20" y="8" width="130" height="130"/>
    <image href="../../pictures/owl-flying.svg" x="350" y="8" width="144" height="100"/>
    <image href="../../pictures/pip.svg" x="140" y="90" width="240" height="224"/>
    <image href="../../pictures/frog.svg" x="4" y="205" width="144" height="120"/>
    <image href="../things/fish.png" x="390" y="215" width="105" height="105"/></svg>'''
picture("picture.png", svg(WIDTH, HEIGHT, PICTURE))
cells = [(column, row) for row in range(ROWS) for column in range(COLUMNS)]
picture("seams.png", svg(WIDTH, HEIGHT, "".join(line(outline(*cell), PAPER, 3) for cell in cells)))

masks, frames, positions = "", {}, {}
for i, (column, row) in enumerate(cells):
    x, y, left = column * CELL, row * CELL, i * (CELL + KNOB + 2)
    masks += moved(f"translate({left - x} {-y})", shape(outline(column, row), "#fff"))
    frames[f"jigMask{i + 1}.png"] = f"{left},0,{min(CELL + KNOB, WIDTH - x)},{min(CELL + KNOB, HEIGHT - y)}"
    positions[f"piece{i + 1}"] = {"x": str(x), "y": str(y)}
picture("masks.png", svg(len(cells) * (CELL + KNOB + 2), CELL + KNOB, masks))
for name, content in ("masks", {"frames": frames}), ("positions", {"piecesData": positions}):
    with open(f"{name}.plist", "wb") as file:
        plistlib.dump(content, file)

picture("table.png", svg(1024, 768, box(0, 0, 1024, 768, "#f1d9a7", 0) + "".join(
    line(f"M0 {y}H1024", "#e8c58c", 4) for y in range(96, 768, 96)) +
    box(237, 169, 550, 380, "#d8b376", 22) + box(237, 163, 550, 380, WOOD, 22)))
draw("door", moved("scale(.5) translate(-105 -105)", shape(outline(0, 0), RED) + line(outline(0, 0), PAPER, 8) +
                   '<image href="../../pictures/frog.svg" x="7" y="20" width="156" height="130"/>'), 128)
speak("words.ogg", "Bring the colours back, piece by piece!")
