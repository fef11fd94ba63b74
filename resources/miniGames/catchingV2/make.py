from arcade_art import *

# What is not made here, the configuration takes from the first catching game.
berry = (shape("M0 66C-44 50-64-4-52-30-40-52-16-44 0-44s40-8 52 14C64-4 44 50 0 66Z", "#e0553f") +
         "".join(oval(x, y, 3, 5, "#fbe39a") for x, y in ((-32, -14), (0, -10), (32, -14), (-18, 14), (18, 14), (0, 40))) +
         shape("M0-34l-36-4 18-12-8-16L0-56l26-10-8 16 18 12Z", "#5fa377", 4))
burr = (star(74, "#7b8a4a", 16, .72) + oval(-18, -2, 12, 12, "#fff") + oval(18, -2, 12, 12, "#fff") + oval(-15, 0, 6, 6, INK) +
        oval(15, 0, 6, 6, INK) + line("M-30-24l22 9M30-24 8-15M-14 30q14-12 28 0"))
backdrop("images/pond.jpg", mirrored(borrowed("lilies.svg", 0, 0, 1024, 768)))
flowers = "".join(oval(x, y, r, r, colour) for x, y, r, colour in (
    (90, -310, 7, "#fdfaf2"), (430, -280, 6, "#f6cf6b"), (650, -330, 7, "#fdfaf2"), (250, -190, 7, "#f6cf6b"), (560, -150, 6, "#fdfaf2"),
    (120, -60, 6, "#fdfaf2"), (700, -40, 7, "#f6cf6b"), (400, -50, 7, "#fdfaf2"), (250, 32, 7, "#f6cf6b"), (560, 20, 6, "#fdfaf2")))
backdrop("images/pond_portrait.jpg", (
    '<linearGradient id="water" x2="0" y2="1"><stop offset=".3" stop-color="#b9e3de"/><stop offset=".85" stop-color="#4f9fb5"/></linearGradient>' +
    box(0, -384, 768, 1792, "url(#water)", 0) + shape("M0-384H768V176C640 226 520 176 400 194 260 214 130 166 0 206Z", "#86bd84") +
    shape("M0-384H768V136C640 176 520 136 400 150 260 166 130 126 0 160Z", "#a3cf9d") + flowers +
    parts("lilies.svg", "blade", (40, 212, 1), (76, 216, "-.9 .8"), (690, 214, ".8 .9"), (734, 218, "-1 1.1"), (752, 214, ".9 .7")) +
    parts("lilies.svg", "pad", (600, 300, .6), (110, 420, .7), (660, 560, "-.9 .9"), (560, 880, 1), (130, 1190, 1.1), (600, 1300, "-1 1")) +
    f'<g opacity=".5">{line("M90 330h90M210 330h24M420 262h110M540 420h90M60 620h60M330 740h110M640 740h60M240 930h100M420 1080h120M80 1040h60M330 1260h90", "#fff", 5)}</g>'))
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

upright_scene("pond.zvbi", {
    "pond": "384,512", "basket": "150,115", "bar": {"pos": "144,942", "rotation": "90", "scale": "0.95"}, "m_progressBarIcon": {"rotation": "-90"},
    "m_levelLabel": "340,876", "m_timerFrame": "668,942", "m_digitalTimer": "691,944",
    "m_fireworks": "230,700", "m_tapToHit": "172,600", "m_pointingHand": "417,418", "m_countToStart": "384,330"})
upright_settings("berries.plist", {
    "jumpHeight": 440, "minBallSpeed": [4.5, 4, 3], "maxBallSpeed": [5.5, 5, 4], "targetOriginX": 12, "targetWidth": 76, "originX": 17, "originY": 11, "width": 5, "height": 2,
    "xPosition": [50, 28, 70, 24, 52, 77], "yPosition": [64, 68, 58, 58, 72, 62],
    "scaleX": [1.1, .9, 1, .85, .8, .9], "scaleY": [1.1, .9, 1, .85, .8, .9]})
