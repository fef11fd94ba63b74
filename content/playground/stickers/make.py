from kit import *

# The friends of the story, with the white edge of a sticker. A sticker's picture faces left.
EDGE = '''<filter id="edge"><feComponentTransfer result="solid"><feFuncA type="discrete" tableValues="0 0 0 1"/></feComponentTransfer>
    <feGaussianBlur stdDeviation="3"/><feColorMatrix values="0 0 0 0 1  0 0 0 0 1  0 0 0 0 1  0 0 0 24 -1" result="edge"/>
    <feComposite in="SourceGraphic" in2="solid" operator="in"/><feComposite in2="edge"/></filter>'''


def sticker(name, size, width, height, mirrored=False):
    scale = (size - 16) / max(width, height)
    return f'''{EDGE}<g filter="url(#edge)"><rect width="{size}" height="{size}" fill="none"/>
        <g transform="translate({size / 2} {size / 2}) scale({-scale if mirrored else scale} {scale})">
        <image href="../../pictures/{name}.svg" x="{-width / 2}" y="{-height / 2}" width="{width}" height="{height}"/></g></g>'''


for name, width, height in (("pip", 300, 280), ("frog", 240, 200), ("owl", 220, 250), ("star", 160, 160),
                            ("sun", 220, 220), ("moon", 220, 220), ("cloud", 230, 110), ("owl-flying", 360, 250)):
    picture(f"{name}.png", svg(170, 170, sticker(name, 170, width, height, mirrored=name == "pip")))
    picture(f"small/{name}.png", svg(200, 200, sticker(name, 200, width, height, mirrored=name == "pip")))
picture("door.png", svg(128, 128, sticker("frog", 128, 240, 200)))

dots = "".join(f'<circle cx="{x}" cy="{y}" r="7"/>' for x in range(20, 912, 46) for y in (20, 640)) + \
       "".join(f'<circle cx="{x}" cy="{y}" r="7"/>' for x in (20, 894) for y in range(64, 630, 44))
picture("frame.png", svg(1024, 768, f'''
    <path d="M0 0H912V660H0ZM70 40a30 30 0 0 0-30 30V590a30 30 0 0 0 30 30H842a30 30 0 0 0 30-30V70a30 30 0 0 0-30-30Z"
          fill="#d9705a" fill-rule="evenodd"/><g fill="#fdf1d6">{dots}</g>'''))
picture("photo.jpg", svg(1024, 768, '<image href="../../pictures/lilies.svg" width="1024" height="768"/>'))

# A pencil is two pictures: the palette tints the first, and draws the second over it.
picture("lead.png", svg(64, 110, '<path d="M32 4 52 46V110H12V46Z" fill="#fff"/>'))
picture("wood.png", svg(64, 110, '''<path d="M24 21H40L52 46q-7 8-13 0-7 8-14 0-7 8-13 0Z" fill="#e9c48f"/>
    <path d="M12 47V110H25V47Z" fill="#fff" opacity=".25"/><path d="M39 47V110H52V47Z" fill="#2d4a5c" opacity=".15"/>'''))
picture("wand.png", svg(64, 110, '''<rect x="27" y="40" width="10" height="70" fill="#8d90b4"/>
    <path d="M32 8 39 24 56 26 43 37 47 54 32 45 17 54 21 37 8 26 25 24Z" fill="#efb849" stroke="#efb849" stroke-width="6"
          stroke-linejoin="round"/>'''))
picture("eraser.png", svg(64, 110, '''<rect x="10" y="24" width="44" height="96" rx="10" fill="#f4a88c"/>
    <rect x="10" y="58" width="44" height="52" fill="#7db4c4"/>'''))
picture("brush.png", svg(14, 14, '<circle cx="7" cy="7" r="6.500" fill="#fff"/>'))
picture("bin.png", svg(96, 96, '''<path d="M22 30H74L68 88H28Z" fill="#7db4c4" stroke="#7db4c4" stroke-width="6" stroke-linejoin="round"/>
    <g fill="none" stroke-linecap="round" stroke-linejoin="round"><path d="M16 22H80M38 20V10H58V20" stroke="#5b8fa0" stroke-width="8"/>
    <path d="M36 42 38 76M48 42V76M60 42 58 76" stroke="#fff" stroke-width="4" opacity=".7"/></g>'''))

round_button("stick.png", "#efb849", '<path d="M0-27 8-10 26-8 13 5 16 23 0 14-16 23-13 5-26-8-8-10Z" fill="#fff"/>')
round_button("night.png", "#8d90b4", '<path d="M4-27A27 27 0 1 0 27 9 23 23 0 0 1 4-27Z" fill="#fff" stroke-width="3"/>')
round_button("framed.png", "#d9705a", '<rect x="-25" y="-21" width="50" height="42" rx="4" stroke-width="10"/>')
round_button("camera.png", "#7db4c4", '<path d="M-27-13H-14L-9-21H9L14-13H27V21H-27Z"/><circle cy="3" r="9"/>')
round_button("keep.png", "#e99a62", '<path d="M0 25C-44-4-18-36 0-13 18-36 44-4 0 25Z" fill="#fff" stroke-width="3"/>')
round_button("shelf.png", "#8a6a4f", '<path d="M-30 22H30M-20 12V-18M-7 12V-24M10-18 20 11" stroke-width="9"/>')
picture("forget.png", svg(44, 44, '<image href="../../pictures/close.svg" width="44" height="44"/>'))

save("pick.ogg", blob(420, 820, .09))
save("stick.ogg", blob(620, 300, .09))
save("away.ogg", mix(.5, (0, blob(700, 160, .3)), (.28, pluck("C3", ring=.2))))
