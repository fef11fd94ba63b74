from arcade_art import *

# The balloons of the game "balloonsHelper".
for number, colour in enumerate((RED, "#efb849", GREEN, VIOLET)):
    draw(f"bubble_{number}.png", 150, 210, line("M75 168q-12 12 0 20t-2 19", CREAM, 3) + shape("M75 156l-9 14h18Z", colour) +
         f'<path d="M75 162C36 150 4 116 4 74a71 71 0 0 1 142 0c0 42-32 76-71 88Z" fill="{colour}"/>' +
         line("M26 62q4-28 30-38", "#ffffff99", 8) + oval(56, 84, 6, 7, INK) + oval(94, 84, 6, 7, INK) +
         oval(40, 102, 10, 9, "#fff", .3) + oval(110, 102, 10, 9, "#fff", .3) + line("M63 104q12 13 24 0", width=4))
burst("BalloonsParticles.plist", "0.85,0.7,0.55", count=30, speed=300, size=34, startColorVar="0.3,0.3,0.45,0")
