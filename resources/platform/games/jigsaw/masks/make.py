"""The masks that cut a picture into pieces: one of the picture's size for each piece, and two with all outlines."""
from kit import *

WIDTH, HEIGHT = 1024, 768
# Half an edge with a knob, as curves: (along the edge from its middle, across it), in sizes of the knob.
KNOB = [(-1.2, 0), (-.25, -.15), (-.4, .35), (-.5, .6), (-.8, .85), (-.6, 1.2), (-.45, 1.45), (-.15, 1.5), (0, 1.5)]


def edge(start, end, side, size):
    """Points of the curves behind `start`; straight for side 0."""
    (x0, y0), (x1, y1) = start, end
    length = math.hypot(x1 - x0, y1 - y0)
    ux, uy = (x1 - x0) / length, (y1 - y0) / length
    shape = KNOB + [(-along, across) for along, across in reversed(KNOB[:-1])]
    return [((x0 + x1) / 2 + size * (a * ux - b * side * uy), (y0 + y1) / 2 + size * (a * uy + b * side * ux))
            for a, b in shape] + [end]


def outline(column, row, columns, rows):
    w, h = WIDTH / columns, HEIGHT / rows
    corners = [(x * w, y * h) for x, y in ((column, row), (column + 1, row), (column + 1, row + 1), (column, row + 1))]
    out = 1 if (column + row) % 2 else -1  # knobs and holes take turns, so neighbours fit
    sides = (out * (row > 0), -out * (column < columns - 1), out * (row < rows - 1), -out * (column > 0))
    points = [p for i in range(4) for p in edge(corners[i], corners[(i + 1) % 4], sides[i], min(w, h) * .17)]
    return "M%g %gC" % corners[0] + " ".join("%.2f %.2f" % p for p in points) + "Z"


for columns, rows in (2, 2), (3, 2), (3, 3), (4, 3):
    folder = f"Puzzle_{columns}_{rows}"
    pieces = [outline(column, row, columns, rows) for row in range(rows) for column in range(columns)]
    for number, piece in enumerate(pieces, 1):
        mask = f"{folder}/{number}.png"
        picture(mask, svg(WIDTH, HEIGHT, f'<path d="{piece}" fill="#fff"/>'))
        # Grey and packed lightly: a board reads up to twelve at once, in a fifth of the time.
        run("convert", mask, "-strip", "-define", "png:color-type=4", "-quality", "30", mask)
    lines = f'd="{"".join(pieces)}" fill="none" stroke-linejoin="round"'
    picture(f"{folder}/full.png", svg(WIDTH, HEIGHT, f'''
        <rect width="{WIDTH}" height="{HEIGHT}" fill="#fdfaf2"/><path {lines} stroke="#46362f" stroke-width="6"/>'''))
    picture(f"{folder}/full_TN.png", svg(WIDTH // 2, HEIGHT // 2, f'''
        <path {lines} stroke="#fff" stroke-opacity=".8" stroke-width="14" transform="scale(.5)"/>'''))
