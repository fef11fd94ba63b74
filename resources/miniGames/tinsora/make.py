# The paint game's pictures. Their names, the colours and the places of the eyes stand in config.plist too.
#
# What fills the page is drawn for 1024 x 768 points, and as a twin, "NAME_portrait.png", for 768 x 1024. Wider and
# taller pages show more of it: whatever mustn't end there goes on beyond these edges.
import plistlib
from arcade_art import *

COLOURS = {"red": "#e0523f", "orange": "#f08c3a", "yellow": "#f9d348", "green": "#74bd58", "blue": "#4592cf",
           "purple": "#9671c4", "pink": "#f6a5be", "brown": "#8a5f3f", "black": "#2e2724", "white": "#ffffff",
           "cream": "#fdf1d6", "sky": "#cfeaf3", "mint": "#d9efb4", "rose": "#fbdcd5", "night": "#34486e"}
BACKGROUNDS = "white cream sky mint rose night".split()
TEXTURES, BRUSHES = ["marker", "crayon", "dots", "stripes"], ["stars", "thin", "regular", "hearts", "thick"]
FRIENDS = {"pip": (300, 280), "frog": (240, 200), "owl": (220, 250), "star": (160, 160), "sun": (220, 220)}
WHITE = "#fff"


def plist(path, values):
    with open(room_for(path), "wb") as file:
        plistlib.dump(values, file, sort_keys=False)


def centred(path, width, height, body):
    draw(path, width, height, at(width / 2, height / 2, body))


def sheet(path, width, height, frames):
    """Side by side, each about its middle. Small computers take no picture wider than 2048, so further ones go below."""
    step, row = width + 2, height + 2
    columns = min(len(frames), 2048 // step)
    places = [(i % columns * step, i // columns * row) for i in range(len(frames))]
    draw(path + ".png", step * columns, places[-1][1] + height,
         "".join(at(x + width / 2, y + height / 2, body) for (x, y), body in zip(places, frames.values())))
    plist(path + ".plist", {"frames": {f"{name}.png": f"{x},{y},{width},{height}" for (x, y), name in zip(places, frames)}})


def friend(name, size):
    width, height = FRIENDS[name]
    return at(0, 0, borrowed(name + ".svg", -width / 2, -height / 2, width, height), size / max(width, height))


def tile(body, width=220, height=170, colour=WHITE):
    x, y = -width / 2 + 4, -height / 2 + 2
    return box(x, y + 5, width - 8, height - 8, "#2d4a5c", 20, .2) + box(x, y, width - 8, height - 8, colour, 20) + body


def rainbow(radius, width, steps=12):
    def piece(i):
        a, b = ((i + way) * 2 * math.pi / steps for way in (-.52, .52))
        return (f'<path d="M{radius * math.sin(a):.2f} {-radius * math.cos(a):.2f}A{radius} {radius} 0 0 1 {radius * math.sin(b):.2f} '
                f'{-radius * math.cos(b):.2f}" fill="none" stroke="hsl({i * 360 // steps}, 78%, 58%)" stroke-width="{width}"/>')
    return "".join(map(piece, range(steps)))


HEART = "M0 18C-32-3-13-26 0-9 13-26 32-3 0 18Z"
CAMERA = line("M-27-13H-14L-9-21H9L14-13H27V21H-27Z", WHITE, 6) + oval(0, 3, 10, 10, WHITE)
PICTURE = line("M-25-20H25V20H-25Z", WHITE, 5) + shape("M-18 13-6-4 3 7 9 1 18 13Z", WHITE, 3) + oval(12, -9, 4, 4, WHITE)
CROSS = line("M-15-15 15 15M15-15-15 15", WHITE, 9)
ROCKET = shape("M0-21C11-12 10 2 8 11L15 19H-15L-8 11C-10 2-11-12 0-21Z", WHITE, 2) + oval(0, -5, 4, 4, "#888")

WIDE, TALL = (1664, 768), (768, 1664)  # the largest pages


def filling(path, lying, upright=None):
    """Bodies are drawn from the upper left corner of the usual page, which lies in the middle."""
    name, ending = path.rsplit(".", 1)
    draw(path, *WIDE, at((WIDE[0] - 1024) / 2, 0, lying))
    draw(f"{name}_portrait.{ending}", *TALL, at(0, (TALL[1] - 1024) / 2, upright or lying))


# --- Drawings: outlines of 683 x 456, upright 512 x 608, which the game shows one and a half times as large. On wider pages
# the lines at their sides go on.



def uncoloured(name, x, y, scale):
    source = open(f"{ROOT}/content/pictures/{name}.svg").read()
    source = re.sub(r'<path [^>]*stroke="#e8f6f6"[^>]*>', "", source)  # ripples would cross the boat
    source = re.sub(r'</?svg[^>]*>| (stroke[\w-]*|opacity|id)="[^"]*"', "", source).replace(f'fill="{INK}"', 'fill="black"')
    return at(x, y, '<g stroke-width="%.1f">%s</g>' % (3.4 / scale, re.sub(r' fill="#\w+"', "", source)), scale)


def around(count, body):
    return "".join(at(0, 0, body, turn=360 * i / count) for i in range(count))


SUN = around(10, '<path d="M-10-40 0-64 10-40Z"/>') + '<circle r="33"/>'
CLOUD = '<path d="M-50 25a23 23 0 0 1 12-42 35 35 0 0 1 66-7 26 26 0 0 1 20 49Z"/>'
FLOWER = '<path d="M0 0V150" fill="none"/><path d="M0 120Q10 70 55 72 50 120 0 120Z"/>' + \
         around(7, '<ellipse cy="-42" rx="19" ry="28"/>') + '<circle r="24"/>'
FISH = '''<path d="M50 0 105-42V42ZM-20-40 20-72 36-30Z"/><ellipse rx="76" ry="48"/><circle cx="-48" cy="-10" r="6" fill="#000"/>
    <path d="M-24-45Q-4 0-24 45M14-47Q34 0 14 47M-68 16q10 8 20 2" fill="none"/>'''
HOUSE = '''<path d="M50-150V-200H80V-130Z"/><path d="M-110 0V-120H110V0Z"/><path d="M-135-120 0-220 135-120Z"/><circle cy="-158" r="18"/>
    <path d="M20 0V-60a28 28 0 0 1 56 0V0ZM-82-90h64v56h-64Z"/><path d="M-50-90v56M-82-62h64" fill="none"/>'''
FACE = '<circle cx="232" cy="120" r="72"/><circle cx="452" cy="120" r="72"/><ellipse cx="342" cy="250" rx="215" ry="140"/>'
SMILE = '<path d="M240 275Q342 350 444 275" fill="none"/>'
LONG_FACE = '<circle cx="174" cy="153" r="72"/><circle cx="339" cy="153" r="72"/><ellipse cx="256" cy="340" rx="215" ry="185"/>'
LONG_SMILE = '<path d="M145 375Q256 475 367 375" fill="none"/>'


def horizon(y):
    return f'<path d="M-9 {y}q58-20 117 0t117 0 117 0 117 0 117 0 117 0" fill="none"/>'


DRAWINGS = {
    "friends": [horizon(335) + at(590, 90, SUN) + at(150, 110, CLOUD) + uncoloured("pip", 160, 50, 1.2),
                horizon(250) + at(160, 95, SUN) + at(570, 90, CLOUD) + uncoloured("frog", 140, 70, 1.7),
                horizon(60) + at(210, 180, FISH, 1.1) + at(480, 280, FISH, 1.2) + at(190, 335, FISH, .6) +
                '<circle cx="350" cy="205" r="12"/><circle cx="372" cy="160" r="17"/><circle cx="420" cy="115" r="22"/>'],
    "garden": [horizon(310) + at(590, 85, SUN) + at(160, 95, CLOUD) + at(330, 350, HOUSE, 1.15) + at(570, 265, FLOWER, .7),
               horizon(335) + at(140, 205, FLOWER, 1.1) + at(340, 140, FLOWER, 1.5) + at(545, 205, FLOWER, 1.1)],
    "faces": [FACE + SMILE],
}
UPRIGHT = {
    "friends": [horizon(475) + at(415, 95, SUN) + at(130, 125, CLOUD) + uncoloured("pip", 76, 190, 1.2),
                horizon(400) + at(105, 100, SUN) + at(385, 115, CLOUD) + uncoloured("frog", 52, 220, 1.7),
                horizon(60) + at(180, 185, FISH, 1.1) + at(325, 345, FISH, 1.2) + at(150, 500, FISH, .8) +
                '<circle cx="392" cy="215" r="12"/><circle cx="418" cy="170" r="17"/><circle cx="400" cy="115" r="22"/>'],
    "garden": [horizon(400) + at(405, 95, SUN) + at(135, 120, CLOUD) + at(205, 450, HOUSE, 1.15) + at(435, 350, FLOWER, .8),
               horizon(400) + at(105, 340, FLOWER, 1.1) + at(256, 190, FLOWER, 1.7) + at(407, 340, FLOWER, 1.1)],
    "faces": [LONG_FACE + LONG_SMILE],
}


for twin, drawings, width, height, small in ("", DRAWINGS, 683, 456, (204, 136, -70)), ("_portrait", UPRIGHT, 512, 608, (160, 190, -94)):
    for name, pages in drawings.items():
        for i, body in enumerate(pages):
            outlines(room_for(f"colorings/{name}/{name}{i}{twin}.png"), width, height, body)
        size = small[0] + 16, small[1] + 34
        sheet(f"colorings/{name}/{name}_reduced{twin}", *size, {f"{name}_reduced{i}": tile(
            f'<image href="colorings/{name}/{name}{i}{twin}.png" x="{-small[0] // 2}" y="{small[2]}" width="{small[0]}" height="{small[1]}"/>',
            *size) for i in range(len(pages))})
sheet("colorings/bg_colors/bg_colors_reduced", 220, 170, {f"{name}_reduced": tile("", colour=COLOURS[name]) for name in BACKGROUNDS})

# A face to make up: paint stays on it, and it has a picture below, eyes above, and lids and pupils that move.
def eyes(y, *places):
    return "".join(oval(x, y, 56, 56, INK) + oval(x, y, 52, 52, WHITE) for x in places)


def on_sky(face):
    return box(-400, -400, 2000, 2000, COLOURS["sky"], 0) + at(0, 0, f'<g fill="#b5e096">{face}</g>', 1.5)


filling("colorings/faces/faces0_Mask.png", at(0, 0, FACE, 1.5), at(0, 0, LONG_FACE, 1.5))
filling("colorings/faces/faces0_Base.jpg", on_sky(FACE), on_sky(LONG_FACE))
draw("colorings/faces/faces0_Overlay.png", 1024, 768, eyes(150, 348, 678))
draw("colorings/faces/faces0_Overlay_portrait.png", 768, 1024, eyes(200, 261, 508.5))
centred("colorings/faces/pupil.png", 48, 48, oval(0, 0, 23, 23, INK) + oval(8, -8, 7, 7, WHITE))
centred("colorings/faces/open.png", 112, 112, "")
centred("colorings/faces/closed.png", 112, 112, oval(0, 0, 53, 53, "#8ac866") + line("M-44 14Q0 44 44 14"))

for name, body in {
    "friends": friend("pip", 150), "faces": friend("frog", 170),
    "garden": at(0, 0, around(7, oval(0, -40, 18, 26, RED)) + oval(0, 0, 23, 23, YELLOW)),
    "bg_colors": "".join(oval(x, y, 36, 36, COLOURS[c]) for x, y, c in ((-42, -20, "yellow"), (42, -20, "blue"), (0, 24, "pink"))),
    "clear": '<rect x="-62" y="-48" width="124" height="92" rx="10" %s/>' % STITCH.replace("#fff", WOOD),
}.items():
    centred(f"drawing_selection_screen/menu_icons/{name}.png", 220, 170, tile(body))

# --- Brushes and what the paper does to them

for i, (size, body) in enumerate([(44, star(19, WHITE)), (10, oval(0, 0, 5, 5, WHITE)), (24, oval(0, 0, 12, 12, WHITE)),
                                  (44, shape(HEART, WHITE, 1)), (52, oval(0, 0, 26, 26, WHITE))]):
    centred(f"painter/brush{i}.png", size, size, body)

specks = random.Random(2)
GRAIN = {"marker": "",
         "crayon": "".join(box(specks.randrange(62), specks.randrange(63), specks.randint(1, 3), 1, WHITE, 0, .7) for _ in range(520)),
         "dots": "".join(oval(x + 8, y + 8, 3.5, 3.5, WHITE) for x in range(0, 64, 16) for y in range(0, 64, 16)),
         "stripes": "".join(line(f"M{x} 72l80-80", WHITE, 3) for x in range(-72, 72, 16))}


def grained(name, x, y, width, height):
    return (f'<pattern id="{name}" width="64" height="64" patternUnits="userSpaceOnUse">{GRAIN[name]}</pattern>' +
            box(x, y, width, height, f"url(#{name})", 0))


PEN = "M0-46Q5-46 8-38L24-6V42Q24 48 18 48H-18Q-24 48-24 42V-6L-8-38Q-5-46 0-46Z"
for name in TEXTURES:
    filling(f"painter/textures/{name}_texture.png", grained(name, -320, -320, 1664, 1664))
    centred(f"painter/colorsMenu/{name}_bottom.png", 84, 100, shape(PEN, WHITE, 1))
    centred(f"painter/colorsMenu/{name}_top.png", 84, 100, grained(name, -24, 4, 48, 34) + box(-24, -7, 48, 8, CREAM, 0) + line(PEN, INK, 2.5))
STICK = box(-5, -10, 10, 58, VIOLET, 5)
for name, body in {"eraser": box(-24, -32, 48, 80, "#f4a88c", 12) + box(-24, 2, 48, 46, BLUE, 4),
                   "magic_wand": STICK + at(0, -18, rainbow(20, 16) + star(17, WHITE)),
                   "color_brush": at(0, -8, rainbow(28, 16)), "fireworks": at(0, 2, ROCKET.replace(WHITE, RED).replace("#888", CREAM), 2)}.items():
    centred(f"painter/colorsMenu/{name}.png", 84, 100, body)
centred("painter/colorsMenu/color_brush_inside.png", 84, 100, oval(0, -8, 22, 22, WHITE) + box(-7, 20, 14, 28, WHITE, 6))

# --- The menu bar


def button(path, size, colour, sign, chosen=False):
    ring = oval(0, 0, 46, 46, INK) + oval(0, 0, 43, 43, WHITE) if chosen else oval(0, 3, 41, 41, "#2d4a5c", .22)
    centred(path, size, size, at(0, 0, ring + oval(0, 0, 40, 40, colour) + sign, size / 94))


def stroke(width):
    return line("M-22 12C-10-34 6 32 22-12", WHITE, width)


BUCKET = shape("M-19-8H19L14 23H-14Z", WHITE, 4) + line("M-17-8C-15-32 15-32 17-8", WHITE, 4)
for name, colour, sign in (("bucket", BLUE, BUCKET), ("small_brush", RED, stroke(4)), ("medium_brush", RED, stroke(10)),
                           ("big_brush", RED, stroke(18)), ("stickers", "#efb849", star(24, WHITE))):
    button(f"painter/iconsMenu/{name}_button.png", 94, colour, sign)
    button(f"painter/iconsMenu/{name}_button_selected.png", 94, colour, sign, True)
for name, colour, sign in (
        ("textures", ORANGE, "".join(oval(x, y, 5.5, 5.5, WHITE) for x in (-17, 0, 17) for y in (-17, 0, 17))),
        ("drawings", GREEN, line("M-20 21V-3L0-22 20-3V21ZM-5 21V7H6V21", WHITE, 5)), ("backgrounds", VIOLET, PICTURE),
        ("save", "#e58aa4", at(0, 2, shape(HEART, WHITE), 1.1)),
        ("trash", WOOD, shape("M-14-8H14L11 22H-11Z", WHITE, 4) + line("M-19-16H19M-6-22H6", WHITE, 5)),
        ("info", "#a9bcc4", oval(0, -18, 6, 6, WHITE) + line("M0-2V20", WHITE, 10)),
        ("more_apps", "#4a6c93", "".join(box(x, y, 18, 18, WHITE, 4) for x in (-21, 3) for y in (-21, 3)))):
    button(f"painter/iconsMenu/{name}_button.png", 94, colour, sign)
draw("painter/bar.png", 1024, 208, box(0, 0, 1024, 208, "#f3e2bf", 0) + box(0, 0, 1024, 4, "#dcc08e", 0) + box(0, 108, 1024, 100, "#e9c48f", 0))
button("painter/handle.png", 64, "#dcb273", line("M-17 8 0-10 17 8", WHITE, 10))
upright_scene("../../PaintSceneView.zvbi", {
    "_menusNode": {"size": "768,208"}, "bar": {"pos": "384,104", "size": "768,208"}, "_menuMoveButton": "380,214",
    "_markersMenuNode": {"size": "788,100"}, "_stickersMenuNode": {"size": "768,100"},
    "_buttonsMenuNode": {"pos": "4,5", "size": "423,100", "scale": ".9"}})  # so nine of them fit
draw("painter/white_bg.jpg", 8, 8, box(0, 0, 8, 8, WHITE, 0))

# --- Stickers; their pictures face left

FACING_LEFT = {name: f'<g transform="scale({-1 if name == "pip" else 1} 1)">{friend(name, 170)}</g>' for name in FRIENDS}
for name, body in FACING_LEFT.items():
    centred(f"painter/stickers/{name}.png", 170, 170, body)
sheet("painter/stickers/stickers", 96, 96, {name: at(0, 0, body, .55) for name, body in FACING_LEFT.items()})
centred("painter/stickers/trash-can.png", 90, 84, shape("M-34-36H34L27 37H-27Z", BLUE) + line("M-15-20-12 22M0-20V22M15-20 12 22", WHITE, 4))
centred("painter/stickers/trash-cover.png", 96, 36, line("M-40 4H40M-11 2V-10H11V2", "#5b8fa0", 9))

# --- The selection screens

for twin, width, height, row in ("", 1024, 768, 200), ("_portrait", 768, 1024, 276):
    table = box(0, 0, width, height, "#f3e2bf", 0) + f'<rect x="14" y="14" width="{width - 28}" height="{height - 28}" rx="26" {STITCH}/>'
    draw(f"drawing_selection_screen/selection_page_bg{twin}.jpg", width, height, table)
    draw(f"drawing_selection_screen/selection_page_bg_camera_menu{twin}.jpg", width, height,
         table + box(28, 22, width - 56, row, "#e9c48f", 20))
for name, sign in ("close_button", CROSS), ("backToCategories", line("M8-18-11 0 8 18", WHITE, 10)):
    button(f"painter/{name}.png", 76, RED, sign)
    button(f"painter/{name}_selected.png", 76, RED, sign, True)
ICONS = "backgrounds_modal/menu_icons/"
button(ICONS + "camera_button.png", 170, BLUE, CAMERA)
button(ICONS + "gallery_button.png", 170, GREEN, PICTURE)
centred(ICONS + "color_button.png", 196, 196, box(-92, -92, 184, 184, WHITE, 14))
centred(ICONS + "color_button_overlay.png", 196, 196, line("M-92-92H92V92H-92Z", WOOD, 9))
MARKS = {"brush_selected": oval(0, 0, 26, 26, GREEN) + line("M-12 0-3 10 13-10", WHITE, 7), "empty_selection": oval(0, 0, 26, 26, "#f3e2bf")}
for twin, width, height, scale in ("", 440, 170, 1), ("_portrait", 366, 104, .78):
    sheet("more_brushes_modal/brushes_select" + twin, width, height, {**MARKS, **{f"{name}_brush": tile(at(0, 0, line(
        "M-70 20C-20-70 70 70 150-20", COLOURS["blue"], 56) + grained(name, -110, -60, 300, 120), scale), width, height) for name in TEXTURES}})
SAMPLES = star(40, RED), stroke(3), stroke(8), at(0, 0, shape(HEART, RED), 2), stroke(17)
for twin, width, height in ("", 300, 200), ("_portrait", 240, 160):
    sheet("brushes_type_modal/brushes_type_select" + twin, width, height, {"brush_selected": MARKS["brush_selected"], **{
        f"{name}_brush_type": tile(at(40, 0, body.replace(WHITE, RED), (2.6 if WHITE in body else 1.2) * height / 200), width, height)
        for name, body in zip(BRUSHES, SAMPLES)}})
centred("brushes_type_modal/emptySelection.png", 56, 56, MARKS["empty_selection"])

RING = "pallate_selection_screen/"
centred(RING + "color_ring.png", 420, 420, rainbow(149, 116, 72) + "".join(
    f'<circle r="{radius}" fill="none" stroke="{colour}" stroke-width="32" opacity=".45"/>' for radius, colour in ((107, WHITE), (191, "#000"))))
centred(RING + "frame.png", 470, 470, oval(0, 5, 229, 229, "#2d4a5c", .25) + oval(0, 0, 229, 229, CREAM))
centred(RING + "current_color.png", 130, 130, oval(0, 0, 64, 64, WHITE))
centred(RING + "circle.png", 150, 150, f'<circle r="66" fill="none" stroke="{INK}" stroke-width="4"/>' + line("M-22 0-6 18 24-18", WHITE, 10))

# --- Effects

centred("fire.png", 32, 32, '<radialGradient id="glow"><stop stop-color="#fff"/><stop offset="1" stop-color="#fff" stop-opacity="0"/>'
        '</radialGradient>' + oval(0, 0, 16, 16, "url(#glow)"))
centred("painter/rocket.png", 34, 46, ROCKET)
centred("painter/drop.png", 56, 76, shape("M0-34C10-14 25-2 25 11A25 25 0 0 1-25 11C-25-2-10-14 0-34Z", WHITE, 2))
draw("painter/brush_stick.png", 200, 200, line("M122 78 186 14", "#bbb", 13) + shape("M100 100C104 82 110 68 122 68L132 78C132 90 118 96 100 100Z", WHITE, 2))
HINT, SKIN = "painter/shakeToPaintPopup/", "#f4c3a0"
for twin, width, height, bursts in ("", 410, 290, ((-80, -30), (10, 45), (85, -45))), ("_portrait", 290, 410, ((-45, -85), (25, 5), (-40, 95))):
    centred(f"{HINT}shake_to_paint{twin}.png", width, height, box(1 - width / 2, 1 - height / 2, width - 2, height - 2, INK, 30) +
            box(27 - width / 2, 21 - height / 2, width - 54, height - 42, COLOURS["night"], 10) +
            "".join(at(*place, around(10, line("M0-18V-44", colour, 6))) for place, colour in zip(bursts, (YELLOW, RED, BLUE))))
for side, way in ("left", 1), ("right", -1):
    centred(f"{HINT}hand_{side}.png", 150, 260, at(way * 14, 20, oval(0, 0, 56, 96, SKIN), turn=way * 8))
    centred(f"{HINT}fingers_{side}.png", 150, 260, line(f"M{way * 10} 40 {way * 52}-14", "#eeb38a", 40))
