from kit import *

RED, ORANGE, YELLOW, GREEN, BLUE, LILAC, CREAM, WOOD = (
    "#d9705a", "#e99a62", "#efb849", "#6fae7c", "#7db4c4", "#8d90b4", "#fdf1d6", "#8a6a4f")


def friend(name, x, y, width, height):
    return f'<image href="../../pictures/{name}.svg" x="{x}" y="{y}" width="{width}" height="{height}"/>'


TOYS = {
    "ball": f'''<circle cx="60" cy="72" r="46" fill="{CREAM}"/><path d="M60 26a46 46 0 0 0 0 92C28 96 28 48 60 26Z" fill="{RED}"/>
        <path d="M60 26a46 46 0 0 1 0 92C92 96 92 48 60 26Z" fill="{BLUE}"/><circle cx="60" cy="72" r="9" fill="{YELLOW}"/>''',
    "blocks": f'''<rect x="10" y="70" width="48" height="48" rx="7" fill="{GREEN}"/><circle cx="34" cy="94" r="12" fill="{CREAM}"/>
        <rect x="62" y="70" width="48" height="48" rx="7" fill="{ORANGE}"/><path d="M86 81l13 24H73Z" fill="{CREAM}"/>
        <rect x="36" y="19" width="48" height="48" rx="7" fill="{LILAC}"/><rect x="49" y="32" width="22" height="22" rx="3" fill="{CREAM}"/>''',
    "drum": f'''<path d="M14 60v42a46 16 0 0 0 92 0V60Z" fill="{RED}"/><ellipse cx="60" cy="60" rx="46" ry="16" fill="{CREAM}"/>
        <path d="M16 70l14 40 15-33 15 39 15-39 15 33 14-40" fill="none" stroke="{YELLOW}" stroke-width="4" stroke-linejoin="round"/>
        <path d="M22 18l30 34M98 18 68 52" stroke="{WOOD}" stroke-width="5" stroke-linecap="round"/>''',
    "top": f'''<rect x="54" y="14" width="12" height="34" rx="6" fill="{WOOD}"/><path d="M12 66Q60 18 108 66 84 84 60 118 36 84 12 66Z" fill="{BLUE}"/>
        <path d="M14 66q46 18 92 0" fill="none" stroke="{CREAM}" stroke-width="8" stroke-linecap="round"/>''',
    "train": f'''<rect x="16" y="62" width="60" height="36" rx="14" fill="{GREEN}"/><rect x="66" y="36" width="42" height="62" rx="5" fill="{RED}"/>
        <rect x="76" y="46" width="22" height="20" rx="4" fill="{CREAM}"/><path d="M26 38h22l-5 26H31Z" fill="{WOOD}"/>
        <g fill="{YELLOW}" stroke="{WOOD}" stroke-width="5"><circle cx="36" cy="103" r="12"/><circle cx="86" cy="100" r="15"/></g>''',
    "rings": f'<rect x="55" y="20" width="10" height="90" fill="{WOOD}"/><circle cx="60" cy="22" r="12" fill="{RED}"/>' + "".join(
        f'<rect x="{36 - 8 * i}" y="{38 + 20 * i}" width="{48 + 16 * i}" height="20" rx="10" fill="{colour}"/>'
        for i, colour in enumerate((ORANGE, YELLOW, GREEN, BLUE))),
    "boat": f'''<path d="M62 12v72h44Z" fill="#fff"/><path d="M56 34v50H22Z" fill="{YELLOW}"/><path d="M59 10v80" stroke="{WOOD}" stroke-width="5"/>
        <path d="M8 90h104q-8 28-30 28H38q-22 0-30-28Z" fill="{LILAC}"/>''',
}
HATS = {
    "party": f'''<path d="M50 14 78 84q-28 12-56 0Z" fill="{BLUE}"/><circle cx="50" cy="14" r="9" fill="{RED}"/>
        <g fill="{CREAM}"><circle cx="50" cy="46" r="5"/><circle cx="39" cy="70" r="5"/><circle cx="61" cy="72" r="5"/></g>''',
    "crown": f'<path d="M18 86 10 32l24 22 16-32 16 32 24-22-8 54Z" fill="{YELLOW}" stroke="{ORANGE}" stroke-width="4" stroke-linejoin="round"/><circle cx="50" cy="68" r="8" fill="{RED}"/>',
    "cap": f'<path d="M16 76a34 44 0 0 1 68 0Z" fill="{RED}"/><rect x="12" y="72" width="76" height="16" rx="8" fill="#fff"/><circle cx="50" cy="27" r="11" fill="#fff"/>',
    "topper": f'<rect x="26" y="22" width="48" height="60" rx="6" fill="#4a5578"/><rect x="26" y="62" width="48" height="12" fill="{GREEN}"/><rect x="8" y="76" width="84" height="12" rx="6" fill="#4a5578"/>',
}
for name, body in TOYS.items():
    picture(f"{name}.png", svg(120, 120, body))
for name, body in HATS.items():
    picture(f"{name}.png", svg(100, 100, body))
    picture(f"{name}-chosen.png", svg(100, 100, f'<circle cx="50" cy="52" r="47" fill="{CREAM}" stroke="{ORANGE}" stroke-width="3" stroke-dasharray="7 6"/>{body}'))
for name, width, height in ("pip", 150, 140), ("frog", 150, 125), ("owl", 123, 140), ("star", 140, 140), ("sun", 140, 140):
    picture(f"{name}.png", svg(150, 140, friend(name, (150 - width) / 2, 140 - height, width, height)))
# White, for the page to colour.
picture("bell.png", svg(90, 120, '''<path d="M45 0v30" stroke="#bbb" stroke-width="4"/><circle cx="45" cy="103" r="10" fill="#aaa"/>
    <path d="M8 100q12-12 12-42a25 30 0 0 1 50 0q0 30 12 42Z" fill="#fff"/><path d="M20 86h50" stroke="#ddd" stroke-width="5" stroke-linecap="round"/>'''))
picture("chest.png", svg(150, 120, f'''<rect x="8" y="52" width="134" height="64" rx="8" fill="{ORANGE}"/>
    <path d="M4 56q0-44 36-44h70q36 0 36 44Z" fill="{RED}"/><path d="M36 13v103M114 13v103" stroke="{WOOD}" stroke-width="9"/>
    <rect x="63" y="44" width="24" height="28" rx="7" fill="{YELLOW}"/>'''))

stripes = "".join(f'<rect x="{x}" width="32" height="768" fill="#f6e3bd"/>' for x in range(16, 1024, 64))
boards = "".join(f'<rect x="122" y="{y}" width="596" height="16" rx="4" fill="{WOOD}"/>' for y in (186, 376, 586))
picture("room.png", svg(1024, 768, f'''<rect width="1024" height="768" fill="#faebcb"/>{stripes}
    <rect y="620" width="1024" height="148" fill="#d8b48a"/><rect y="612" width="1024" height="12" fill="#c39a6b"/>
    <rect x="108" y="26" width="624" height="616" rx="22" fill="#a9825d"/><rect x="123" y="41" width="594" height="586" rx="10" fill="#cfe5e4"/>
    {boards}<rect x="123" y="230" width="594" height="8" fill="{WOOD}"/><rect x="123" y="202" width="594" height="30" fill="#bcd7d8"/>
    <rect x="745" y="319" width="128" height="14" rx="4" fill="{WOOD}"/>
    <rect x="897" y="38" width="112" height="424" rx="30" fill="#c4dfc0"/><ellipse cx="868" cy="668" rx="130" ry="22" fill="{BLUE}"/>'''))
picture("door.png", svg(128, 128, f'<g transform="translate(4 0)">{TOYS["rings"]}</g>'))

save("tick.ogg", blob(900, 500, .03), "gain", "-n", "-20")
speak("words.ogg", "Slide the shelves, and pick a hat for Pip!")
