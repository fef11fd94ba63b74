from arcade_art import *


def channel(path, width):
    waves = "".join(line(f"M{x} {52 + x // 70 % 2 * 22}q8-8 16 0t16 0", "#ffffff88", 3) for x in range(50, width - 60, 70))
    draw(path, width, 120, box(0, 6, width, 114, "#2d4a5c", 57, .2) + box(0, 0, width, 114, CREAM, 57) +
         box(10, 10, width - 20, 94, "#5fa8bd", 47) + waves)


def zone(path, width):
    draw(path, width, 94, box(0, 0, width, 94, YELLOW, 14) + f'<rect x="8" y="8" width="{width - 16}" height="78" rx="9" {STITCH}/>')


channel("channel.png", 880)
zone("zone.png", 130)
draw("star.png", 150, 150, borrowed("star.svg", 0, 0, 150, 150))
draw("boat.png", 180, 168, borrowed("pip.svg", 0, 0, 180, 168))
draw("close.png", 96, 96, borrowed("close.svg", 0, 0, 96, 96))

# --- Upright, the way is shorter, and so is the zone.
channel("shortChannel.png", 700)
zone("narrowZone.png", 98)
upright_scene("progressBar.zvbi", {
    "channel": {"image": "miniGames/progressBar/shortChannel.png", "pos": "384,390"},
    "m_successZone": {"image": "miniGames/progressBar/narrowZone.png", "pos": "352,393"},
    "star": {"pos": "352,660", "scale": "1.3"}, "m_startPoint": "124,380", "m_endPoint": "644,380", "m_closeButton": "61,962"})
