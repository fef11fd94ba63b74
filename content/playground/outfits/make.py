from kit import *
from shapes import *

SHIRT = "M-56-126C-36-98 36-98 56-126L140-78 108-14 74-30V126H-74V-30L-108-14-140-78Z"
for name, colour in ("blue", BLUE), ("red", RED), ("green", SKIN):
    draw(name, moved("scale(.34)", shape(SHIRT, colour) + line(SHIRT, INK, 9)), 110, 100)
draw("board", box(-200, -290, 400, 580, "#e8c58c", 30) + box(-192, -282, 384, 564, "#fdf1d6", 24), 400, 580)
picture("king.png", svg(110, 110, '<image href="red.png" x="14" y="36" width="82" height="74"/>'
                        '<image href="../wardrobe/crown.png" x="20" width="70" height="49"/>'))
for name, place in ("home", "../designer/room.png"), ("pond", "../../pictures/pond.png"):
    picture(f"{name}.png", svg(110, 86, f'''<image href="{place}" x="3" y="3" width="104" height="78"/>
        <rect x="3" y="3" width="104" height="78" rx="6" fill="none" stroke="{WOOD}" stroke-width="6"/>'''))
picture("door.png", svg(128, 128, '<image href="king.png" width="128" height="128"/>'))
speak("words.ogg", "What shall Pip wear today?")
