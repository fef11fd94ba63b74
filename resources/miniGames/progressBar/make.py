from arcade_art import *

waves = "".join(line(f"M{x} {52 + x // 70 % 2 * 22}q8-8 16 0t16 0", "#ffffff88", 3) for x in range(50, 820, 70))
draw("channel.png", 880, 120, box(0, 6, 880, 114, 57, "#2d4a5c", .2) + box(0, 0, 880, 114, 57, CREAM) +
     box(10, 10, 860, 94, 47, "#5fa8bd") + waves)
draw("zone.png", 130, 94, box(0, 0, 130, 94, 14, YELLOW) + f'<rect x="8" y="8" width="114" height="78" rx="9" {STITCH}/>')
draw("star.png", 150, 150, borrowed("star.svg", 0, 0, 150, 150))
draw("boat.png", 180, 168, borrowed("pip.svg", 0, 0, 180, 168))
draw("close.png", 96, 96, borrowed("close.svg", 0, 0, 96, 96))
