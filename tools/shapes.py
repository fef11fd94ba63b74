"""The colours of Pip's world, and pieces of SVG to draw it with, for the files "make.py"."""
from kit import picture, svg

INK, RED, PINK, ORANGE, YELLOW, PAPER = "#46362f", "#d9705a", "#f4a88c", "#ee8b4a", "#f9d366", "#fdfaf2"
BLUE, NAVY, STEEL, WOOD, SKIN, DARK, BELLY = "#7db4c4", "#4a6c93", "#a9bcc4", "#8a6a4f", "#8ac866", "#6fae4f", "#d9efb4"


def draw(name, body, width=120, height=None):
    """About its middle."""
    height = height or width
    picture(f"{name}.png", svg(width, height, f'<g transform="translate({width / 2} {height / 2})">{body}</g>'))


def line(path, colour=INK, width=5):
    return (f'<path d="{path}" fill="none" stroke="{colour}" stroke-width="{width}" stroke-linecap="round" '
            'stroke-linejoin="round"/>')


def box(x, y, width, height, colour, radius=8, opacity=1):
    return f'<rect x="{x}" y="{y}" width="{width}" height="{height}" rx="{radius}" fill="{colour}" opacity="{opacity}"/>'


def oval(x, y, rx, ry, colour, opacity=1):
    return f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="{colour}" opacity="{opacity}"/>'


def dot(x, y, radius, colour, opacity=1, tall=None):
    return oval(x, y, radius, tall or radius, colour, opacity)


def shape(path, colour):
    return f'<path d="{path}" fill="{colour}"/>'


def moved(transform, body):
    return f'<g transform="{transform}">{body}</g>'


def both(body):
    return body + moved("scale(-1 1)", body)
