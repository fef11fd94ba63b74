from kit import *

picture("tip.png", svg(200, 200, '''<circle cx="100" cy="100" r="84" fill="#fdfaf2" fill-opacity=".35" stroke="#efb849"
    stroke-width="14" stroke-dasharray="26 18" stroke-linecap="round"/>'''))
picture("help.png", badge(112, "#efb849", '<path d="M-14-13a14 14 0 1 1 20 13q-6 3-6 10M0 25v1" stroke-width="9"/>'))
FAN = "".join(f'<g transform="translate({x} {y})">{badge(64, colour, "")}</g>'
              f'<image href="../../pictures/{name}.svg" x="{x + 12}" y="{y + 11}" width="40" height="40"/>'
              for x, y, colour, name in ((0, 14, "#d9705a", "owl"), (64, 14, "#4a6c96", "star"), (32, 62, "#efb849", "frog")))
picture("door.png", svg(128, 128, FAN))
speak("words.ogg", "So many games! Which one shall we play?")
