from arcade_art import *

draw("door.png", 128, 128, line("M40 120 58 10M88 120 70 10", WOOD, 7) + box(16, 22, 96, 74, CREAM, 6) + borrowed("owl.svg", 33, 25, 62, 70))
draw("shelf.png", 1024, 110, box(0, 0, 1024, 110, "#e9c48f", 0) + box(0, 0, 1024, 5, "#dcb273", 0))
draw("stamp.png", 70, 70, at(35, 37, star(30, "#fff")))
for name, colour, sign in (
        ("brush", ORANGE, '<path d="M-24 13C-11-36 7 34 24-13" stroke-width="12"/>'),
        ("ring", VIOLET, "".join(at(0, 0, f'<circle cy="-21" r="10" fill="{c}" stroke-width="3"/>', turn=72 * i)
                                 for i, c in enumerate((RED, ORANGE, YELLOW, GREEN, BLUE)))),
        ("stars", "#efb849", star(26, "#fff")), ("rockets", RED, '<path d="M0-30C15-16 13 4 11 15L20 26H-20L-11 15C-13 4-15-16 0-30Z" fill="#fff" stroke-width="2"/>'),
        ("owl", GREEN, borrowed("owl.svg", -33, -38, 66, 75)), ("frog", BLUE, borrowed("frog.svg", -42, -38, 84, 70)),
        ("again", WOOD, '<path d="M22-10A24 24 0 1 0 23 8M24-28V-9H5"/>')):
    round_button(name + ".png", colour, sign)
draw("hopper.png", 168, 140, borrowed("frog.svg", 0, 0, 168, 140))
draw("flier.png", 132, 150, borrowed("owl.svg", 0, 0, 132, 150))

croak = voice(lambda p: pitch("E4") * (.94 + .08 * p), .3, ((700, 350), (1500, 400)), 42)
save("frog.ogg", mix(.8, (0, croak), (.3, croak)))
save("owl.ogg", mix(1.3, (0, voice(lambda p: 350 - 20 * p, .3, ((350, 160),))),
                    (.42, voice(lambda p: 370 - 60 * p * p, .75, ((350, 160),)))))
