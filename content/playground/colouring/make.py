"""The board of the colouring game. The designer's page borrows its tools."""
from kit import *

PICTURES = "../../pictures"
INK, PAPER, RED, ORANGE, GREEN, BLUE, YELLOW = "#46362f", "#fdfaf2", "#d9705a", "#e99a62", "#6fae7c", "#5f9fb5", "#f9d366"
WHITE_LINE = 'fill="none" stroke="#fff" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"'


def button(name, sign, colour, size=92, pressed=None):
    """A round button, and NAME-down for while it is pressed or chosen."""
    for ending, fill, ring in ("", colour, ""), ("-down", pressed or colour, f'<circle r="60" fill="{YELLOW}"/>'):
        picture(f"{name}{ending}.png", svg(size, size, f'''<g transform="scale({size / 128}) translate(64 62)">
            <circle cy="4" r="56" fill="#2d4a5c" opacity=".25"/>{ring}<circle r="53" fill="{fill}"/>{sign}</g>'''))


def crayon(colour, turn):
    return (f'<g transform="rotate({turn} 0 40)"><path d="M-8 34V-18L0-36 8-18V34Z" fill="{colour}"/>'
            f'<path d="M-8-10H8M-8 22H8" stroke="{INK}" opacity=".3" stroke-width="3"/></g>')


BRUSH = (f'<g transform="rotate(40)"><rect x="-6" y="-40" width="12" height="46" rx="6" fill="#8a6a4f"/>'
         f'<rect x="-8" y="0" width="16" height="12" fill="#dbe5e6"/><path d="M-8 12H8C14 26 6 36 0 42-6 36-14 26-8 12Z" fill="{RED}"/></g>')
button("pencils", crayon(RED, -24) + crayon(BLUE, 24) + crayon(GREEN, 0), PAPER, 112)
button("brushes", BRUSH, PAPER, 112)
button("stickers", f'<image href="{PICTURES}/star.svg" x="-56" y="-56" width="112" height="112"/>', "#8d90b4", 112)
button("back", f'<path d="M22 0H-20M-4-18-22 0-4 18" {WHITE_LINE}/>', ORANGE, 76)
button("trash", f'<path d="M-24-18H24M-8-27H8M-17-16-13 28H13L17-16" {WHITE_LINE}/>', RED)
button("pages", '<g fill="#fff">' + "".join(f'<rect x="{x}" y="{y}" width="24" height="22" rx="4"/>'
                                           for x in (-27, 3) for y in (-25, 3)) + "</g>", BLUE)
button("album", f'<path d="M-30-14H-14L-9-24H9L14-14H30V24H-30Z" fill="#fff"/><circle cy="4" r="13" fill="{GREEN}"/>'
                '<circle cy="4" r="6" fill="#fff"/>', GREEN)
button("mail", f'<rect x="-29" y="-20" width="58" height="40" rx="5" fill="#fff"/><path d="M-26-16 0 5 26-16" fill="none" '
               f'stroke="{ORANGE}" stroke-width="5"/>', ORANGE)
button("done", f'<path d="M-24 2-8 20 24-18" {WHITE_LINE}/>', GREEN)
for name, turn in ("next", 0), ("previous", 180), ("up", -90), ("down", 90):
    sign = f'<path d="M-9-22 13 0-9 22" transform="rotate({turn})" {WHITE_LINE}/>'
    size = 64 if turn % 180 == 0 else 40
    picture(f"{name}.png", svg(size, size, f'<g transform="scale({size / 112}) translate(56 56)"><circle r="54" fill="{ORANGE}"/>{sign}</g>'))
picture("arrow-back.png", svg(120, 40, '<rect y="4" width="120" height="32" rx="16" fill="#e2cba4"/>'))

# The table. The sheet lies under the game's drawing area, the tray under its columns.
picture("board.png", svg(1024, 768, f'''<rect width="1024" height="768" fill="#d9b68c"/>
    <g stroke="#cba678" stroke-width="3">{"".join(f'<path d="M0 {y}H1024"/>' for y in range(96, 768, 96))}</g>
    <rect x="152" y="22" width="146" height="612" rx="24" fill="#a9825a"/>
    <rect x="312" y="22" width="700" height="614" rx="8" fill="#2d4a5c" opacity=".2"/>
    <rect x="311" y="14" width="698" height="616" rx="8" fill="#fff"/>'''))

# A pencil is two pictures: the first is tinted, the second holds the wood. Either may lie on top.
picture("pencil-colour.png", svg(120, 52, '<path d="M2 8H82V44H2ZM106 20 118 26 106 32Z" fill="#fff"/><path d="M2 32H82V44H2Z" fill="#d4d4d4"/>'))
picture("pencil-wood.png", svg(120, 52, '<path d="M82 8 106 20V32L82 44Z" fill="#e2b98a"/>'))

# Brushes are white, and take the pencil's colour. Each also shows itself in the column.
picture("brush-chosen.png", svg(128, 140, f'<rect x="6" y="30" width="116" height="80" rx="26" fill="{BLUE}"/>'))
for name, size in ("thin", 14), ("thick", 38):
    picture(f"brush-{name}.png", svg(size, size, f'<circle cx="{size / 2}" cy="{size / 2}" r="{size / 2 - 1}" fill="#fff"/>'))
picture("brush-stars.png", svg(48, 48, '<path d="M24 3 30 17 45 18 33 28 37 44 24 35 11 44 15 28 3 18 18 17Z" fill="#fff"/>'))
picture("rubber.png", svg(44, 44, '<circle cx="22" cy="22" r="21" fill="#fff"/>'))
picture("eraser.png", svg(76, 60, f'<g transform="rotate(-18 38 30)"><rect x="6" y="14" width="64" height="32" rx="7" fill="#f4a88c"/>'
                                  f'<path d="M36 14H63Q70 14 70 21V39Q70 46 63 46H36Z" fill="{PAPER}"/></g>'))
picture("bucket.png", svg(76, 70, f'''<g transform="rotate(24 34 38)"><path d="M12 22H56L51 62H17Z" fill="{PAPER}"/>
    <ellipse cx="34" cy="22" rx="22" ry="6" fill="{RED}"/><path d="M13 22C10-6 58-6 55 22" fill="none" stroke="{INK}" stroke-width="3"/></g>
    <path d="M66 36C76 50 72 58 66 58S56 50 66 36Z" fill="{RED}"/>'''))

for name, width, height in ("frog", 108, 90), ("star", 96, 96), ("owl", 84, 95), ("sun", 96, 96), ("pip", 104, 97), ("cloud", 116, 56):
    picture(f"sticker-{name}.png", svg(width, height, f'<image href="{PICTURES}/{name}.svg" width="{width}" height="{height}"/>'))
picture("saved.png", svg(8, 8, ""))
picture("dialog.png", svg(820, 500, f'''<rect y="8" width="820" height="492" rx="20" fill="#2d4a5c" opacity=".3"/>
    <rect width="820" height="492" rx="20" fill="#d6ecf2"/><path d="M0 390Q200 360 410 390T820 390V472Q820 492 800 492H20Q0 492 0 472Z" fill="#8cc7d6"/>
    <image href="{PICTURES}/pip.svg" x="130" y="230" width="250" height="234"/><image href="{PICTURES}/frog.svg" x="480" y="300" width="190" height="158"/>'''))
picture("frame.png", svg(180, 164, f'<rect x="4" y="4" width="172" height="156" rx="14" fill="#fff" stroke="{ORANGE}" stroke-width="6"/>'))


# Pages are lines on nothing: paint lies under them.
def page(name, shapes):
    """Later shapes hide the lines of earlier ones."""
    picture(name, svg(648, 576, f'''<mask id="lines"><g fill="#000" stroke="#fff" stroke-width="7" stroke-linejoin="round"
        stroke-linecap="round">{shapes}</g></mask><rect width="648" height="576" fill="{INK}" mask="url(#lines)"/>'''))


def eye(x, y, r):
    return f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" stroke="none"/>'


SKY = '<rect x="4" y="4" width="640" height="568" rx="20"/>'
WAVES = '<path d="M4 440Q60 410 116 440T228 440T340 440T452 440T564 440Q610 416 644 436V552Q644 572 624 572H24Q4 572 4 552Z"/>'
page("page-pip.png", SKY + '<circle cx="96" cy="96" r="54"/><path d="M470 130a34 34 0 0 1 6-66a44 44 0 0 1 84-4a36 36 0 0 1 14 70Z"/>' + WAVES + f'''
    <g transform="translate(70 60) scale(1.7)" stroke-width="4.1">
    <path d="M72 160C48 132 40 118 46 112 56 106 78 122 98 136Z"/><ellipse cx="132" cy="160" rx="68" ry="52"/>
    <path d="M172 48c-8-20-2-30 4-36 2 8 4 12 2 18 6-8 12-10 18-10-2 10-8 18-12 28Z"/><circle cx="180" cy="88" r="47"/>
    <path d="M216 84c18-4 32 0 40 8-8 12-28 18-44 12Z"/>{eye(196, 78, 7)}
    <path d="M138 112c18 18 50 24 74 14 4 6 4 12 0 18-26 12-62 6-82-16 0-8 2-12 8-16Z"/>
    <path d="M150 150 222 196 78 196Z"/><path d="M8 176 78 196H222L292 176 236 262H64Z"/><path d="M46 234H254" fill="none"/></g>''')
page("page-frog.png", SKY + '<path d="M4 300C160 260 480 260 644 300" fill="none"/><circle cx="560" cy="90" r="46"/><circle cx="90" cy="130" r="26"/><circle cx="130" cy="66" r="16"/>' + f'''
    <g transform="translate(36 70) scale(2.4)" stroke-width="2.9">
    <path d="M120 152 214 128C244 152 200 190 120 190 40 190-6 160 22 138 44 120 110 114 176 122Z"/>
    <ellipse cx="62" cy="124" rx="20" ry="22"/><ellipse cx="178" cy="124" rx="20" ry="22"/><ellipse cx="120" cy="106" rx="62" ry="50"/>
    <ellipse cx="120" cy="132" rx="38" ry="20"/><circle cx="88" cy="54" r="24"/><circle cx="152" cy="54" r="24"/>
    <circle cx="88" cy="53" r="15"/><circle cx="152" cy="53" r="15"/>{eye(91, 54, 7)}{eye(149, 54, 7)}
    <path d="M92 90C104 104 136 104 148 90" fill="none"/><ellipse cx="90" cy="154" rx="20" ry="9"/><ellipse cx="150" cy="154" rx="20" ry="9"/></g>''')
STAR = "M0-48 14-18 47-14 23 9 29 42 0 26-29 42-23 9-47-14-14-18Z"
page("page-owl.png", SKY + f'''<path d="M590 40A70 70 0 1 0 610 160 60 60 0 0 1 590 40Z"/><path d="{STAR}" transform="translate(76 90)"/>
    <path d="{STAR}" transform="translate(570 330) rotate(20)"/><path d="M4 500C200 480 440 486 644 506V546C440 526 200 520 4 540Z"/>
    <g transform="translate(100 24) scale(2)" stroke-width="3.5">
    <path d="M40 72 34 12 90 40ZM180 72 186 12 130 40Z"/><ellipse cx="110" cy="136" rx="88" ry="104"/>
    <path d="M26 120C8 170 20 212 54 226 44 190 44 156 52 124ZM194 120c18 50 6 92-28 106 10-36 10-70 2-102Z"/>
    <ellipse cx="110" cy="178" rx="50" ry="52"/><circle cx="74" cy="90" r="36"/><circle cx="146" cy="90" r="36"/>
    <circle cx="78" cy="92" r="20"/><circle cx="142" cy="92" r="20"/>{eye(82, 94, 10)}{eye(138, 94, 10)}<path d="M96 108h28L110 134Z"/>
    <ellipse cx="86" cy="238" rx="18" ry="9"/><ellipse cx="134" cy="238" rx="18" ry="9"/></g>''')

EASEL = f'''<path d="M64 4 22 124M64 4 106 124" stroke="#8a6a4f" stroke-width="7" stroke-linecap="round"/>
    <rect x="14" y="18" width="100" height="76" rx="5" fill="#fff" stroke="{ORANGE}" stroke-width="5"/>
    <g fill="none" stroke-width="9" stroke-linecap="round"><path d="M28 80a36 44 0 0 1 72 0" stroke="{RED}"/>
    <path d="M38 80a26 34 0 0 1 52 0" stroke="{YELLOW}"/><path d="M48 80a16 24 0 0 1 32 0" stroke="{BLUE}"/></g>'''
picture("door.png", svg(128, 128, EASEL))
picture("easel.png", svg(384, 384, f'<g transform="scale(3)">{EASEL}</g>'))

save("tap.ogg", mix(.3, (0, pluck("G5", .5, .25))))
rustle = random.Random(2)
save("crumple.ogg", sound(.9, lambda t: rustle.uniform(-1, 1) * (rustle.random() < .12) * math.sin(t / .9 * math.pi)), "gain", "-n", "-12")
speak("words.ogg", "Tap the easel, and colour a picture!")
