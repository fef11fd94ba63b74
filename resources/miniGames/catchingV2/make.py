from arcade_art import *

# What is not made here, the configuration takes from the first catching game.
berry = (shape("M0 66C-44 50-64-4-52-30-40-52-16-44 0-44s40-8 52 14C64-4 44 50 0 66Z", "#e0553f") +
         "".join(oval(x, y, 3, 5, "#fbe39a") for x, y in ((-32, -14), (0, -10), (32, -14), (-18, 14), (18, 14), (0, 40))) +
         shape("M0-34l-36-4 18-12-8-16L0-56l26-10-8 16 18 12Z", "#5fa377", 4))
burr = (star(74, "#7b8a4a", 16, .72) + oval(-18, -2, 12, 12, "#fff") + oval(18, -2, 12, 12, "#fff") + oval(-15, 0, 6, 6, INK) +
        oval(15, 0, 6, 6, INK) + line("M-30-24l22 9M30-24 8-15M-14 30q14-12 28 0"))
draw("images/pond.jpg", 1024, 768, borrowed("lilies.svg", 0, 0, 1024, 768))
draw("images/berry.png", 160, 160, at(80, 82, berry))
draw("images/berryCaught.png", 160, 160, at(80, 82, berry, 1, 20) + at(132, 30, star(20, YELLOW)))
draw("images/burr.png", 164, 164, at(82, 82, burr))
draw("images/ring.png", 200, 200, f'<circle cx="100" cy="100" r="90" fill="none" stroke="{CREAM}" stroke-width="14"/>')
pad = oval(140, 48, 138, 42, "#5fa377") + line("M140 48 30 40M140 48 90 80M140 48l70 30M140 48l108-10", "#7fbf8e", 4)
draw("images/pad.png", 280, 96, pad)
draw("images/basket.png", 280, 190, at(0, 94, pad) + line("M72 84C72-16 208-16 208 84", WOOD, 10) + at(116, 72, berry, .42, -15) +
     at(166, 72, berry, .42, 15) + shape("M62 82h156l-18 68H80Z", "#dcb583", 10) + line("M70 104h140M76 128h128M110 84l4 66M170 84l-4 66", "#c79a68", 4))
draw("images/frog.png", 240, 300, animal_body("frog") + animal_head("frog", "happy"))
draw("images/eyes.png", 240, 300, eyes())
draw("images/blink.png", 240, 300, oval(86, 125, 21, 21, FURS["frog"][0]) + oval(154, 125, 21, 21, FURS["frog"][0]) + eyes(False))
draw("images/crown.png", 90, 60, shape("M12 54 6 14l22 18L45 6l17 26 22-18-6 40Z", "#efb849"))
draw("images/bar.png", 60, 400, box(0, 0, 60, 400, "#e0553f", 16) + "".join(oval(18 + y // 25 % 2 * 24, y, 3, 5, "#fbe39a") for y in range(15, 400, 25)))
count_down_pictures([f"images/count{name}.png" for name in ("Three", "Two", "One", "Go")])
speak("sounds/go.mp3", "Go!")
save("sounds/spit.mp3", mix(.5, (0, blob(200, 320, .25)), (.3, blob(350, 1000))))
save("sounds/catch.mp3", mix(.4, (0, blob(500, 1200, .1)), (.05, pluck("G5", .5, .3))))
save("sounds/ouch.mp3", mix(.5, (0, blob(700, 200, .35)), (0, hiss(.2, .5, 20))))
burst("particles/drops.plist", "0.85,0.95,1", count=12, speed=150, life=.5, size=20, gravity=-400)
