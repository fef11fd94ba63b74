"""What the arcade games' files "make.py" share: animals, food, clocks, bars, particles and sounds.

Functions with a path write a file; the others answer a piece of SVG or a list of samples.
"""
import textwrap

from kit import *
from shapes import BLUE, INK, PAPER as CREAM, RED, WOOD, YELLOW, box, line, oval

ORANGE, GREEN, VIOLET = "#e99a62", "#6fae7c", "#8d90b4"
STITCH = 'fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="4" stroke-dasharray="10 9" stroke-linecap="round"'


def draw(path, width, height, body):
    """From its upper left corner; `shapes.draw` draws about the middle."""
    picture(path, svg(width, height, body))


def borrowed(name, x, y, width, height):
    """A picture of Pip's book."""
    source = os.path.relpath(f"{ROOT}/content/pictures/{name}")
    return f'<image href="{source}" x="{x}" y="{y}" width="{width}" height="{height}"/>'


def parts(name, part, *places):
    """One element of such a picture, again and again: (x, y, scale) or (x, y, "x-scale y-scale")."""
    source = os.path.relpath(f"{ROOT}/content/pictures/{name}")
    return "".join(f'<use href="{source}#{part}" transform="translate({x} {y}) scale({scale})"/>' for x, y, scale in places)


def backdrop(path, body):
    """Behind a game; `body` is drawn on the game's page. The picture goes on for 384 pixels beyond both ends of the
    longer side, and so covers longer pages."""
    if "_portrait." in path:
        draw(path, 768, 1792, at(0, 384, body))
    else:
        draw(path, 1792, 768, at(384, 0, body))


def mirrored(body):
    """What is drawn on a page of 1024 x 768 goes on beyond its left and right side."""
    page = f'<svg width="1024" height="768">{body}</svg>'
    return page + "".join(f'<g transform="matrix(-1 0 0 1 {x} 0)">{page}</g>' for x in (0, 2048))


def at(x, y, body, scale=1, turn=0):
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({scale})">{body}</g>'


def shape(path, colour, round_by=6):
    """With round corners, and so a little larger than `shapes.shape`."""
    return f'<path d="{path}" fill="{colour}" stroke="{colour}" stroke-width="{round_by}" stroke-linejoin="round"/>'


def words(x, y, size, text, colour=INK, halo=None):
    style = f'x="{x}" y="{y}" font-family="Comic Neue" font-weight="bold" font-size="{size}" text-anchor="middle"'
    behind = f'<text {style} stroke="{halo}" stroke-width="{size / 5}" stroke-linejoin="round">{text}</text>' if halo else ""
    return f'{behind}<text {style} fill="{colour}" stroke="{colour}" stroke-width="{size / 30}">{text}</text>'


def star(radius, colour, points=5, inner=.5):
    corners = ((radius * (inner if i % 2 else 1), math.pi * i / points) for i in range(2 * points))
    return shape("M" + " ".join(f"{r * math.sin(a):.1f} {-r * math.cos(a):.1f}" for r, a in corners) + "Z", colour, radius / 5)


# --- Animals from the front, 240 x 300. Body, head and eyes lie on each other.

FURS = {"duck": (YELLOW, "#fbe39a"), "frog": ("#8ac866", "#d9efb4"), "owl": ("#a5836f", "#f1dfc4"),
        "rabbit": ("#d8d3dc", CREAM)}


def animal_body(kind):
    fur, belly = FURS[kind]
    return (oval(44, 245, 20, 38, fur) + oval(196, 245, 20, 38, fur) + oval(120, 240, 74, 60, fur) +
            oval(120, 254, 46, 42, belly))


def animal_head(kind, mood="normal"):
    """Moods: happy, normal, angry, veryAngry."""
    fur, light = FURS[kind]
    head = {
        "duck": shape("M108 66c-8-18-2-30 5-36 2 9 4 13 2 20 7-9 14-11 21-11-2 11-9 20-14 27Z", fur, 2) +
                shape("M58 190q62 44 124 0l4 16q-66 44-132 0Z", RED) + oval(120, 135, 80, 74, fur),
        "frog": oval(86, 118, 35, 38, fur) + oval(154, 118, 35, 38, fur) + oval(120, 160, 94, 54, fur),
        "owl": shape("M46 100 40 40 96 68ZM194 100l6-60-56 28Z", "#8a6a5c", 8) + oval(120, 138, 88, 78, fur) +
               oval(86, 127, 36, 36, light) + oval(154, 127, 36, 36, light),
        "rabbit": oval(84, 52, 21, 50, fur) + oval(156, 52, 21, 50, fur) + oval(84, 52, 10, 36, "#f4b9b0") +
                  oval(156, 52, 10, 36, "#f4b9b0") + oval(120, 142, 80, 70, fur) + oval(120, 155, 9, 6, RED)}[kind]
    cheek = {"angry": ("#ee8b6a", 14), "veryAngry": ("#e0553f", 18)}.get(mood, ("#f4a88c", 11))
    head += "".join(oval(x, 163, cheek[1], cheek[1], cheek[0], .8) for x in (64, 176))
    if kind in ("duck", "owl"):
        beak = oval(120, 158, 27, 13, "#ee8b4a") if kind == "duck" else shape("M109 146h22l-11 20Z", "#ee8b4a")
    else:
        beak = ""
    return head + {
        "happy": shape("M98 170h44c-2 30-42 30-44 0Z", "#a8483a", 4),
        "normal": "" if beak else line("M100 173q20 16 40 0"),
        "angry": line("M105 183h30M70 93l30 4M170 93l-30 4"),
        "veryAngry": line("M102 190q18-16 36 0M70 86l34 14M170 86l-34 14", width=6)}[mood] + beak


def eyes(are_open=True):
    if not are_open:
        return line("M72 124q14 14 28 0M140 124q14 14 28 0")
    return "".join(oval(x, 125, 19, 19, "#fff") + oval(x + dx, 127, 10, 10, INK) + oval(x + dx + 3, 123, 3.5, 3.5, "#fff")
                   for x, dx in ((86, 3), (154, -3)))


def portrait(path, kind):
    draw(path, 84, 84, oval(42, 42, 41, 41, CREAM) + at(-1, -5, animal_head(kind) + eyes(), .36))


# --- Food, around (0, 0)

DRESSINGS = {"ketchup": ("#e02a1c", -9), "mustard": ("#f6c722", 0), "mayo": ("#fffbea", 9)}


def sausage(colour="#c9603f", stripes=None):
    return (line("M-56 3q56-14 112 0", colour, 34) + line("M-50-6q24-6 46-6", "#ffffff55", 5) +
            (line("M-36 10l10-22M-12 8l10-22M12 8l10-22M36 10l10-20", stripes, 4) if stripes else ""))


def bun(filled):
    return (box(-82, -36, 164, 52, "#e3a95f", 26) + box(-72, -22, 144, 36, "#fbe9c4", 18) +
            (at(0, -8, sausage(stripes="#8f3f28"), 1.18) if filled else "") +
            box(-84, 2, 168, 38, "#eebb72", 19) + line("M-62 14h70", "#f8d9a4", 5))


def dressing(name):
    colour, shift = DRESSINGS[name]
    zigzag = "M-52 0q7-14 14 0t14 0 14 0 14 0 14 0 14 0 14 0"
    return at(shift, -14 + shift / 2, line(zigzag, "#ffe9d6" if name == "ketchup" else "#00000030", 11) + line(zigzag, colour, 7))


def puff(colour):
    return "".join(oval(x, y, r, r, colour) for x, y, r in ((-42, 4, 20), (-18, -8, 24), (12, -6, 26), (42, 4, 19), (0, 10, 22)))


def countryside(y):
    """The hills of Pip's book at this height of an upright backdrop, below a high sky."""
    return (box(0, -384, 768, 768, "#9fd8ea", 0) + borrowed("pond.svg", -110, y, 1024, 768) +
            "".join(borrowed("cloud.svg", *place, width, width / 2) for *place, width in
                    ((240, -300, 220), (520, -130, 170), (90, y + 110, 130), (560, y + 170, 150))))


def table(edge, colour, strength):
    """With a checked cloth, for a backdrop."""
    return (box(-384, edge, 1792, 1408 - edge, CREAM, 0) + "".join(box(x, edge, 64, 1408 - edge, colour, 0, strength) for x in range(-384, 1408, 128)) +
            "".join(box(-384, y, 1792, 48, colour, 0, strength) for y in range(edge, 1408, 96)) + box(-384, edge - 6, 1792, 10, WOOD, 0))


# --- Displays

def go_button(path):
    round_button(path, GREEN, shape("M-14-24 26 0-14 24Z", "#fff", 9))


def ok_button(path):
    round_button(path, GREEN, line("M-24 2-7 20 25-18", "#fff", 13))


def card(path, body=""):
    """600 x 380."""
    draw(path, 600, 380, borrowed("card.svg", 0, 0, 600, 380) + body)


def clock_frames(calm, alarm):
    """170 x 76, with room for the digits around (108, 38)."""
    for path, rim, paper in (calm, BLUE, CREAM), (alarm, RED, "#fde6d8"):
        draw(path, 170, 76, box(2, 6, 166, 68, "#2d4a5c", 34, .2) + box(2, 2, 166, 68, rim, 34) + box(8, 8, 154, 56, paper, 28) +
             oval(38, 36, 21, 21, rim) + oval(38, 36, 16, 16, "#fff") + line("M38 25v11l8 5", width=3.5))


def count_down_pictures(paths):
    """Three, two, one and, with a fourth path, go."""
    for path, text, colour in zip(paths, ("3", "2", "1", "Go!"), (RED, ORANGE, "#efb849", GREEN)):
        draw(path, 220, 220, oval(110, 110, 106, 106, colour) + f'<circle cx="110" cy="110" r="94" {STITCH}/>' +
             words(110, 160 if text.isdigit() else 140, 150 if text.isdigit() else 92, text, "#fff"))


def pointing_hand(path):
    glove = "M38 14a11 11 0 0 1 22 0v40l32 6q14 4 12 20l-6 30q-3 14-18 14H52q-10 0-16-10L10 78q2-16 16-8l12 12Z"
    draw(path, 116, 132, f'<path d="{glove}" fill="#fff" stroke="{INK}" stroke-width="4" stroke-linejoin="round"/>')


def tap_hint(path):
    draw(path, 240, 100, words(120, 70, 76, "Tap!", RED, CREAM))


def burst(path, colour, count=24, speed=220, life=.7, size=30, gravity=-200, seconds=.1, **more):
    """A particle file, and its picture "spark.png" beside it. The colour is "r,g,b", from 0 to 1."""
    particles(path, "spark.png", totalCount=count, emissionRate=count / seconds, duration=seconds, life=life,
              lifeVar=life / 4, speed=speed, speedVar=speed / 2, angleVar=180, gravity=f"0,{gravity}", startSize=size,
              endSize=size / 4, endSpinVar=180, startColor=f"{colour},1", endColor=f"{colour},0.6", **more)
    draw(os.path.join(os.path.dirname(path), "spark.png"), 40, 40, at(20, 21, star(16, "#fff")))


# --- Sounds

def notes(names, step=.08, ring=.5):
    names = names.split()
    return mix(step * len(names) + ring, *((i * step, pluck(name, .5, ring)) for i, name in enumerate(names)))


def hiss(seconds, bright, fade=0):
    """Noise; `bright` runs from 0 to 1, and `fade` tells how fast it dies away."""
    noise, low = random.Random(7), 0

    def wave(t):
        nonlocal low
        low += (noise.uniform(-1, 1) - low) * bright
        return low * min(1, t * 200) * math.exp(-t * fade) * .5 / math.sqrt(bright)
    return sound(seconds, wave)


def thump(hertz=150, seconds=.3):
    return sound(seconds, lambda t: math.sin(2 * math.pi * hertz * t * (1 - t / seconds / 3)) * math.exp(-t * 5 / seconds))


def boom():
    return mix(.7, (0, thump(110, .5)), (0, hiss(.7, .08, 7)))


def tick():
    return mix(.2, (0, pluck("A6", .6, .06)), (0, thump(700, .05)))


def click():
    return notes("E5 A5")


def fireworks():
    return mix(1.3, (0, blob(500, 1500, .3)), *((.3 + i * .17, hiss(.3, .6, 16)) for i in range(5)))


def count_down_sounds(paths):
    for path, text in zip(paths, ("Three", "Two", "One", "Go!")):
        speak(path, text)


# --- What the games with belts and stars share

def toy(name):
    """A ball, Pip, the frog or the owl, about 130 wide around (0, 0)."""
    if name == "ball":
        return oval(0, 0, 54, 54, RED) + shape("M-52-12Q0 14 52-12V10Q0 36-52 10Z", CREAM, 2) + at(0, -26, star(13, YELLOW))
    return borrowed(f"{name}.svg", -65, -65, 130, 130)


def parcel(content, colour, step):
    """160 x 160. Steps: 0 the bare toy, 1 in its box, 2 closed, 3 with a ribbon, 4 with a bow."""
    body = at(80, 78 - 16 * step, content, 1 - step / 8) if step < 2 else ""
    if step >= 1:
        body += box(22, 70, 116, 80, colour, 10) + "".join(oval(x, y, 6, 6, "#fff", .5) for x, y in ((42, 96), (56, 130), (104, 98), (120, 130)))
    if step >= 2:
        body += box(22, 70, 116, 12, INK, 0, .15) + box(14, 46, 132, 30, colour, 8)
    if step >= 3:
        body += box(69, 46, 22, 104, YELLOW, 0)
    if step >= 4:
        body += shape("M80 44C40 0 26 44 80 44C134 44 120 0 80 44Z", "#efb849", 9) + oval(80, 44, 10, 9, YELLOW)
    return body


def belt_tile(height):
    """128 wide, and seamless in a row."""
    return (box(0, 0, 128, height, WOOD, 0) + box(0, 10, 128, height - 20, "#8b93a3", 0) +
            "".join(box(x, 14, 56, height - 28, "#a3abb9", 8) + oval(x + 28, 5, 3, 3, CREAM) + oval(x + 28, height - 5, 3, 3, CREAM) for x in (4, 68)))


def workshop(path, wall):
    pennants = line("M330 130q182 70 364 0", WOOD, 3) + "".join(
        shape(f"M{358 + 56 * i} {y}h36l-18 40Z", colour, 4)
        for i, (y, colour) in enumerate(zip((146, 160, 166, 164, 156, 142), (RED, YELLOW, GREEN, BLUE, VIOLET, ORANGE))))
    backdrop(path, box(-384, 0, 1792, 768, wall, 0) + "".join(box(x, 0, 32, 768, "#fff", 0, .25) for x in range(-368, 1408, 64)) +
             "".join(box(x - 8, 112, 176, 136, WOOD, 10) + borrowed("pond.svg", x, 120, 160, 120) + line(f"M{x + 80} 122v116", WOOD, 6) for x in (150, 714)) +
             pennants + "".join(at(x, 69, pennants, .7) for x in (-522, 829)) +
             box(-384, 280, 1792, 488, "#dcb583", 0) + "".join(line(f"M-384 {y}h1792", "#c79a68", 3) for y in range(280, 768, 70)))


def booster(colour, sign):
    """120 wide around (0, 0)."""
    return oval(0, 4, 57, 57, "#2d4a5c", .25) + oval(0, 0, 57, 57, colour) + f'<circle r="49" {STITCH}/>' + sign


def snowflake(radius, colour="#fff"):
    arm = line(f"M0 0v-{radius}M0 -{radius * .55}l-{radius / 4}-{radius / 4}M0 -{radius * .55}l{radius / 4}-{radius / 4}", colour, radius / 6)
    return "".join(at(0, 0, arm, 1, turn) for turn in range(0, 360, 60))


def star_marks(empty, full):
    for path, rim, colour in (empty, WOOD, "#e6dcc8"), (full, "#d99a2b", YELLOW):
        draw(path, 68, 68, at(34, 36, star(29, rim) + star(23, colour)))


def settings(path, about, notes, values):
    """A property list of dictionaries, lists, texts, numbers and booleans.

    Each note becomes a comment above the first occurrence of its key, which it names as "key" or "parent/key".
    """
    notes = dict(notes)

    def comment(parent, key, indent):
        note = notes.pop(f"{parent}/{key}", None) or notes.pop(key, None)
        return "<!-- " + f"\n{indent}     ".join(textwrap.wrap(note, 112 - len(indent))) + f" -->\n{indent}" if note else ""

    def write(value, indent, parent=""):
        deeper = indent + "    "
        if isinstance(value, dict):
            tag, parts = "dict", [f"{comment(parent, key, deeper)}<key>{key}</key>{write(each, deeper, key)}"
                                  for key, each in value.items()]
        elif isinstance(value, list):
            tag, parts = "array", [write(each, deeper, parent) for each in value]
        elif isinstance(value, bool):
            return f"<{str(value).lower()}/>"
        else:
            tag = {int: "integer", float: "real", str: "string"}[type(value)]
            return f"<{tag}>{value}</{tag}>"
        return f"<{tag}>" + "".join(f"\n{deeper}{part}" for part in parts) + f"\n{indent}</{tag}>"
    open(room_for(path), "w").write(f'<?xml version="1.0" encoding="UTF-8"?>\n<!-- {about} Made by make.py. -->\n'
                                    f'<plist version="1.0">\n{write(values, "")}\n</plist>\n')
    assert not notes, f"{path} lacks the keys {list(notes)}"


# --- Twins for upright pages: "NAME_portrait" beside a file, the same but for some values. Pictures have twins, too, which
# a book gets as well: what fits only one arrangement has a name of its own in place of a twin.

def upright_scene(path, changes):
    """For a page of 768 x 1024. A node, named by its outlet, its name or its picture, gets another place or other
    attributes."""
    text = open(path).read().replace('size="1024,768"', 'size="768,1024"', 1)
    for name, attributes in changes.items():
        node = re.search(rf'<\w+ [^<>]*"([^"]*/)?{name}(\.\w+)?"[^<>]*?(?=/?>)', text)
        assert node, f"{path} has no {name}"
        tag = node[0]
        for key, value in (attributes if isinstance(attributes, dict) else {"pos": attributes}).items():
            tag = re.sub(rf' {key}="[^"]*"', "", tag) + f' {key}="{value}"'
        text = text[:node.start()] + tag + text[node.end():]
    save_upright(path, text)


def upright_settings(path, changes):
    """A key gets another value wherever it stands, or each time the next of a list."""
    text = open(path).read()
    for key, values in changes.items():
        text, count = re.subn(rf"(<key>{key}</key><\w+>)[^<]*",
                              lambda found: found[1] + str(values.pop(0) if isinstance(values, list) else values), text)
        assert count and not (isinstance(values, list) and values), f"{path} and the values for {key} don't fit"
    save_upright(path, text)


def save_upright(path, text):
    text = re.sub(r"\s*<!--.*?-->", "", text, flags=re.S)
    about = f"<!-- {path} for upright pages. Made by make.py. -->\n"
    start = text.index("\n<plist") + 1 if "<plist" in text else 0
    open("_portrait".join(os.path.splitext(path)), "w").write(text[:start] + about + text[start:].lstrip())


CONTEST_NOTES = {
    "usesStarSystem": "True: a success also tells its stars.",
    "itemsImages": "For each type of food: the whole item, then what is left after each bite but the last.",
    "bitesPerItemType": "The taps that eat an item of each type.",
    "particlesConfig": "At each bite of the opponent.",
    "levels": 'The parameter "initLevel" of the page counts them from 1. Level 1 begins with an item that does not count.',
    "timeForLevel": "Seconds. The child wins with more items than the opponent; a draw is lost.",
    "minNumOfItemsForOpponent": "What the opponent eats in that time. The maximum is never drawn, unless both are equal.",
    "itemTypeProbabilty": "A weight for each type of food. The child's first item is always of the first type.",
    "progressBarMaxItems": "So many items fill a bar.",
    "numOfItemsTwoStars": "Any other success has one star."}
# Upright, the bars stand on both sides of the opponent, and the child's things before it.
CONTEST_PLACES = {
    "m_opponentStack": {"pos": "655,428", "scale": "0.7"}, "m_playerEmptyPlate": "384,120", "m_playerStack": "150,290",
    "m_stacksStartingPoint": "0,-480", "m_levelLabel": "330,942", "m_progressBarParticlesHolder": "384,120",
    "m_tutorialHand": "150,290", "m_tapToEatText": "384,235", "m_countToStart": "400,330",
    **{f"m_{name}{side}": f"{x},{y}" for side, x in (("Player", 50), ("Opponent", 718))
       for name, y in (("startPointProgressBar", 535), ("endPointProgressBar", 825))},
    "m_progressBarPlayerEmpty": "50,680", "m_progressBarOpponentEmpty": "718,680"}
