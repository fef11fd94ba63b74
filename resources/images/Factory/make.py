from arcade_art import *

# The fireworks after the tutorial of the first eating contest.
for name, colour in ("Blue", "0.35,0.65,0.9"), ("Green", "0.3,0.75,0.4"):
    burst(f"FW_{name}.plist", colour, count=60, speed=300, life=1.2)
