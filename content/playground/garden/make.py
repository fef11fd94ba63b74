from kit import *

# A slider shows its items as they are, so each has a small picture.
for name in "flower", "mushroom", "apple", "butterfly", "snail", "fish":
    picture(f"{name}.png", svg(110, 110, f'<image href="../things/{name}.png" width="110" height="110"/>'))
for name, sign in ("plants", "flower"), ("animals", "snail"):
    for ending, ring in ("", "#e8c58c"), ("-chosen", "#5c9c6e"):
        picture(f"{name}{ending}.png", svg(100, 100, f'''<circle cx="50" cy="50" r="45" fill="#fff" stroke="{ring}" stroke-width="8"/>
            <image href="{sign}.png" x="16" y="16" width="68" height="68"/>'''))
round_button("stamps.png", "#4a6c93", '<path d="M0-26 7-8 26-8 11 4 16 23 0 12-16 23-11 4-26-8-7-8Z" fill="#fff" stroke-width="4"/>')
picture("door.png", svg(128, 128, '<image href="flower.png" y="4" width="96" height="96"/>'
                        '<image href="snail.png" x="48" y="50" width="78" height="78"/>'))
speak("words.ogg", "Decorate the pond, or stamp some stars!")
