from kit import *

RED, ORANGE, YELLOW, GREEN, BLUE, LILAC, CREAM, WOOD = (
    "#d9705a", "#e99a62", "#efb849", "#6fae7c", "#7db4c4", "#8d90b4", "#fdf1d6", "#8a6a4f")

TARGET = "".join(f'<circle cx="100" cy="100" r="{radius}" fill="{colour}"/>' for radius, colour in
                 ((98, WOOD), (92, RED), (72, CREAM), (52, BLUE), (32, CREAM), (15, YELLOW)))
picture("target.png", svg(200, 200, TARGET))
picture("door.png", svg(128, 128, f'<g transform="translate(9 9) scale(.55)">{TARGET}</g>'))
picture("ball.png", svg(96, 96, f'''<circle cx="48" cy="48" r="46" fill="{YELLOW}"/>
    <path d="M16 16q26 32 0 64M80 16q-26 32 0 64" fill="none" stroke="{RED}" stroke-width="5" stroke-dasharray="8 6" stroke-linecap="round"/>'''))
picture("clock.png", svg(150, 150, f'<circle cx="75" cy="75" r="73" fill="{WOOD}"/><circle cx="75" cy="75" r="67" fill="{CREAM}"/>'))
picture("ring.png", svg(150, 150, f'<circle cx="75" cy="75" r="56" fill="none" stroke="{GREEN}" stroke-width="16"/>'))
picture("board.png", svg(150, 150, f'''<circle cx="75" cy="75" r="73" fill="{WOOD}"/><circle cx="75" cy="75" r="67" fill="{CREAM}"/>
    <image href="../../pictures/star.svg" x="43" y="6" width="64" height="64"/>'''))
picture("cannon.png", svg(180, 160, f'''<g transform="rotate(-60 70 100)"><rect x="30" y="70" width="125" height="60" rx="30" fill="{LILAC}"/>
    <rect x="135" y="63" width="22" height="74" rx="9" fill="{YELLOW}"/><path d="M112 71v58" stroke="{CREAM}" stroke-width="7"/></g>
    <circle cx="68" cy="122" r="31" fill="{CREAM}" stroke="{RED}" stroke-width="10"/>
    <path d="M42 122h52M68 96v52M50 104l36 36M86 104l-36 36" stroke="{RED}" stroke-width="5"/>'''))
picture("rosette.png", svg(300, 380, f'''<path d="M110 220 60 370l52-18 26 26 22-150ZM190 220l50 150-52-18-26 26-22-150Z" fill="{BLUE}"/>''' + "".join(
    f'<circle cx="{150 + 108 * math.cos(i * math.pi / 8):.1f}" cy="{140 + 108 * math.sin(i * math.pi / 8):.1f}" r="28" fill="{RED}"/>'
    for i in range(16)) + f'''<circle cx="150" cy="140" r="108" fill="{CREAM}"/>
    <image href="../../pictures/star.svg" x="45" y="35" width="210" height="210"/>'''))

awning = "".join(f'<path d="M{x} 60h70v90a35 30 0 0 1-70 0Z" fill="{CREAM if i % 2 else RED}"/>' for i, x in enumerate(range(267, 757, 70)))
flags = "".join(f'<path d="M{x} {y}l44 2-22 40Z" fill="{(YELLOW, BLUE, GREEN, LILAC)[i % 4]}"/>'
                for i, (x, y) in enumerate(((20, 262), (80, 262), (140, 252), (200, 234), (782, 234), (842, 252), (902, 262), (962, 262))))
picture("fair.png", svg(1024, 768, f'''<rect width="1024" height="768" fill="#bfe3ee"/>
    <path d="M0 430C200 370 380 450 560 410S880 380 1024 440V768H0Z" fill="#c4dfc0"/>
    <path d="M0 520C260 470 520 540 760 500S960 490 1024 510V768H0Z" fill="#94c690"/>
    <path d="M0 258Q150 276 280 212M1024 258Q874 280 744 212" fill="none" stroke="{WOOD}" stroke-width="3"/>{flags}
    <rect x="282" y="130" width="460" height="350" fill="#4a5578"/><path d="M280 130v410M744 130v410" stroke="{WOOD}" stroke-width="18"/>
    {awning}<path d="M257 66 512 4l255 62Z" fill="{ORANGE}"/><rect x="262" y="456" width="500" height="92" rx="10" fill="{ORANGE}"/>
    <path d="M280 502H744" stroke="{CREAM}" stroke-width="6" stroke-dasharray="16 12" stroke-linecap="round"/>
    <image href="../../pictures/owl.svg" x="780" y="420" width="132" height="150"/>'''))

save("whoosh.ogg", blob(200, 900, .3))
save("boom.ogg", mix(.4, (0, blob(190, 50, .22)), (0, blob(500, 120, .07))))
speak("words.ogg", "Flick the ball at the target!")
speak("again.ogg", "Try again!")
