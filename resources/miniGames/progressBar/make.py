from arcade_art import *

waves = "".join(line(f"M{x} {52 + x // 70 % 2 * 22}q8-8 16 0t16 0", "#ffffff88", 3) for x in range(50, 820, 70))
draw("channel.png", 880, 120, box(0, 6, 880, 114, "#2d4a5c", 57, .2) + box(0, 0, 880, 114, CREAM, 57) +
     box(10, 10, 860, 94, "#5fa8bd", 47) + waves)
draw("zone.png", 130, 94, box(0, 0, 130, 94, YELLOW, 14) + f'<rect x="8" y="8" width="114" height="78" rx="9" {STITCH}/>')
draw("star.png", 150, 150, borrowed("star.svg", 0, 0, 150, 150))
draw("boat.png", 180, 168, borrowed("pip.svg", 0, 0, 180, 168))
draw("close.png", 96, 96, borrowed("close.svg", 0, 0, 96, 96))
