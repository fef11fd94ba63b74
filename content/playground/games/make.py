from kit import *

FAN = "".join(f'<g transform="translate({x} {y})">{badge(64, colour, "")}</g>'
              f'<image href="../../pictures/{name}.svg" x="{x + 12}" y="{y + 11}" width="40" height="40"/>'
              for x, y, colour, name in ((0, 14, "#d9705a", "owl"), (64, 14, "#4a6c96", "star"), (32, 62, "#efb849", "frog")))
picture("door.png", svg(128, 128, FAN))
speak("words.ogg", "So many games! Which one shall we play?")
