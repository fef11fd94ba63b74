from kit import *

PIECE = "M-30-26H-9C-22-52 22-52 9-26H30V-6C56-19 56 25 30 12V34H9C22 10-22 10-9 34H-30Z"
speak("words.ogg", "Tap the green button, and choose a jigsaw!")
speak("choose.ogg", "Choose a picture!")
picture("door.png", svg(128, 128, f'''<path d="{PIECE}" transform="translate(54 72) rotate(-10) scale(1.2)"
    fill="#6fae7c" stroke="#4c8a60" stroke-width="3" stroke-linejoin="round"/>'''))
picture("table.png", svg(512, 384, '<rect width="512" height="384" fill="#e8c58c"/>' + "".join(
    f'<path d="M0 {y}H512" stroke="#d6ad70" stroke-width="2"/>' for y in range(32, 384, 64))))
picture("frame.png", svg(640, 480, '<rect width="640" height="480" fill="none" stroke="#8a6a4f" stroke-width="10"/>'))

BUTTON = '''<circle cy="3" r="40" fill="#2d4a5c" opacity=".25"/><circle r="40" fill="#e99a62"/>
    <circle r="34" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="3" stroke-dasharray="7 6.3"/>'''
ARROW = '<path d="M-8-16 10 0-8 16" fill="none" stroke="#fff" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"'
for name, sign in (("next", ARROW + "/>"), ("back", ARROW + ' transform="scale(-1 1)"/>'),
                   ("choose", f'<path d="{PIECE}" fill="#fff" transform="translate(-4 3) scale(.52)"/>')):
    picture(f"{name}.png", svg(90, 90, f'<g transform="translate(45 44)">{BUTTON}{sign}</g>'))
for name, turn in ("up", -90), ("down", 90):
    picture(f"{name}.png", svg(204, 56, f'''<rect x="6" y="3" width="192" height="50" rx="22" fill="#e99a62"/>
        {ARROW} transform="translate(102 28) rotate({turn})"/>'''))
