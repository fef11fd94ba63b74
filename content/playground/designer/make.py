from kit import *

SHIRT = "M104 34C124 62 196 62 216 34L300 82 268 146 234 130V286H86V130L52 146 20 82Z"
for name, colour, collar in ("white", "#fdfaf2", "#dbe5e6"), ("blue", "#a9dcdc", "#7db4c4"):
    picture(f"shirt-{name}.png", svg(320, 320, f'''<path d="{SHIRT}" fill="{colour}" stroke="#46362f" stroke-width="5" stroke-linejoin="round"/>
        <path d="M104 34C124 62 196 62 216 34L228 41C204 82 116 82 92 41Z" fill="{collar}" stroke="#46362f" stroke-width="4" stroke-linejoin="round"/>'''))

# Pip stands upright, and the shirt covers his body.
picture("pip-body.png", svg(400, 420, '''<g fill="#ee8b4a"><path d="M160 350 120 410H196ZM240 350 204 410H280Z" stroke="#ee8b4a" stroke-width="14" stroke-linejoin="round"/></g>
    <g fill="#f1bd4d"><ellipse cx="72" cy="186" rx="26" ry="58" transform="rotate(36 72 186)"/><ellipse cx="328" cy="186" rx="26" ry="58" transform="rotate(-36 328 186)"/></g>
    <rect x="142" y="70" width="116" height="300" rx="60" fill="#f9d366"/>'''))
picture("pip-head.png", svg(200, 200, '''<path d="M90 36c-8-16-2-26 4-32 2 8 4 12 2 18 6-8 12-10 18-10-2 10-8 18-12 24Z" fill="#f9d366"/>
    <circle cx="100" cy="112" r="80" fill="#f9d366"/><g fill="#46362f"><circle cx="70" cy="100" r="11"/><circle cx="130" cy="100" r="11"/></g>
    <g fill="#fff"><circle cx="74" cy="96" r="4"/><circle cx="134" cy="96" r="4"/></g>
    <g fill="#f4a88c" opacity=".7"><circle cx="48" cy="130" r="14"/><circle cx="152" cy="130" r="14"/></g>
    <path d="M72 128Q100 110 128 128 100 158 72 128Z" fill="#ee8b4a" stroke="#ee8b4a" stroke-width="8" stroke-linejoin="round"/>'''))
picture("room.png", svg(1024, 768, f'''<rect width="1024" height="768" fill="#fbe6c8"/>
    <g fill="#f7dab4">{"".join(f'<rect x="{x}" width="48" height="600"/>' for x in range(24, 1024, 112))}</g>
    <rect y="590" width="1024" height="178" fill="#c9986b"/><rect y="580" width="1024" height="16" fill="#fdfaf2"/>
    <ellipse cx="420" cy="640" rx="230" ry="44" fill="#d9705a"/><ellipse cx="420" cy="640" rx="190" ry="32" fill="#e99a62"/>
    <circle cx="150" cy="290" r="84" fill="#8a6a4f"/><circle cx="150" cy="290" r="72" fill="#bfe3ee"/>
    <image href="../../pictures/cloud.svg" x="96" y="270" width="110" height="53"/>'''))
picture("board.png", svg(1024, 768, '''<rect width="1024" height="768" fill="#d9b68c"/>
    <rect x="152" y="26" width="146" height="624" rx="24" fill="#a9825a"/>
    <rect x="400" y="44" width="504" height="600" rx="28" fill="#fff" stroke="#e99a62" stroke-width="8"/>'''))
picture("door.png", svg(128, 128, f'''<g transform="scale(.4)"><path d="{SHIRT}" fill="#a9dcdc" stroke="#46362f" stroke-width="8" stroke-linejoin="round"/>
    <path d="M100 240Q130 200 160 240T220 240" fill="none" stroke="#d9705a" stroke-width="22" stroke-linecap="round"/>
    <image href="../../pictures/star.svg" x="90" y="72" width="140" height="140"/></g>'''))
speak("words.ogg", "Tap Pip's shirt, and paint it!")
