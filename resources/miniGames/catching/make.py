from arcade_art import *


def bomb():
    return (line("M22-58q14-26 40-16", "#c79a68", 6) + at(64, -74, star(15, YELLOW, 8)) + at(20, -52, box(-15, -10, 30, 20, "#3b3548", 5), 1, 22) +
            oval(0, 6, 62, 62, "#55596e") + line("M-44-8q6-24 28-32", "#ffffff66", 7) + oval(-20, 8, 12, 12, "#fff") +
            oval(20, 8, 12, 12, "#fff") + oval(-17, 10, 6, 6, INK) + oval(17, 10, 6, 6, INK) +
            line("M-32-12l22 8M32-12 10-4M-14 42q14-12 28 0", "#2b211f"))


hot_dog = bun(True) + dressing("mustard")

# --- The field
backdrop("images/meadow.jpg", mirrored(
    borrowed("pond.svg", 0, -130, 1024, 768) +
    shape("M0 330C260 290 700 290 1024 330V768H0Z", "#a3cf9d") + shape("M0 520C300 470 700 560 1024 500V768H0Z", "#94c690") +
    shape("M0 670C300 630 700 700 1024 650V768H0Z", "#86bd84")))
backdrop("images/meadow_portrait.jpg", countryside(64) +
         "".join(shape(f"M0 {y}C{200 + 60 * i} {y - 50} {520 - 40 * i} {y + 50} 768 {y - 10}V1408H0Z", colour)
                 for i, (y, colour) in enumerate(((500, "#a3cf9d"), (680, "#94c690"), (880, "#86bd84"), (1080, "#79b37b"), (1270, "#6eaa73")))) +
         "".join(at(x, y, star(8 + i % 3 * 2, (CREAM, YELLOW, "#f4a88c")[i % 3])) for i, (x, y) in enumerate(
             ((70, 610), (690, 640), (250, 760), (560, 800), (90, 930), (420, 960), (700, 985), (220, 1130), (610, 1160), (90, 1330), (450, 1320)))))
clock_frames("images/timer.png", "images/timer_alarm.png")
count_down_pictures([f"images/countToStart{number}.png" for number in (3, 2, 1)])
draw("images/level.png", 72, 72, oval(36, 36, 35, 35, BLUE) + oval(36, 36, 29, 29, CREAM))
draw("images/barFrame.png", 80, 424, box(0, 0, 80, 424, WOOD, 26) + box(6, 6, 68, 412, CREAM, 20))
draw("images/bluePlate.png", 60, 400, "".join(shape(f"M3 {y}h54l-9 11H12Z", (BLUE, "#5f97a8")[y // 20 % 2]) for y in range(4, 400, 20)))
portrait("images/player.png", "duck")
pointing_hand("images/hand.png")
tap_hint("images/tap.png")
go_button("images/go.png")
ok_button("images/ok.png")
card("images/startPopup.png", words(265, 110, 64, "Level") + at(125, 255, hot_dog, .9, -10) + at(475, 255, hot_dog, .9, 10))
card("images/tutorialPopup.png", at(160, 120, hot_dog, 1.1, -8) + words(160, 235, 40, "Tap these,", GREEN) +
     at(440, 125, bomb(), .9) + words(440, 235, 40, "not those!", RED))

# --- What flies
draw("images/flyingHotdog.png", 240, 150, at(120, 75, hot_dog, 1.3, -10))
draw("images/flyingHotdog_squashed.png", 240, 150, at(120, 75, f'<g transform="scale(1.35 .8)">{hot_dog}</g>', 1, 8))
draw("images/bomb.png", 180, 180, at(90, 100, bomb()))
draw("images/bat.png", 160, 520, at(80, 0, shape("M-34 50a34 34 0 0 1 68 0L12 480h-24Z", "#dcb583") + box(-15, 380, 30, 110, RED, 8) + oval(0, 496, 24, 13, WOOD)))
draw("images/explosion.png", 200, 200, at(100, 100, star(88, ORANGE, 9, .62) + star(56, YELLOW, 9, .62)))

# --- The cooks and their cannon
for kind in "frog", "owl", "rabbit":
    draw(f"images/opponents/{kind}Body.png", 240, 300, animal_body(kind) + shape("M84 220h72l10 76H74Z", CREAM) + box(104, 252, 32, 22, RED, 6))
    hat = "" if kind == "rabbit" else at(120, 44, puff("#fff"), .9) + box(86, 52, 68, 30, "#fff", 6)
    draw(f"images/opponents/{kind}Head.png", 240, 300, animal_head(kind) + hat)
draw("images/opponents/eyesOpened.png", 240, 300, eyes())
draw("images/opponents/eyesClosed.png", 240, 300, eyes(False))
draw("images/cannon.png", 190, 160, box(8, 76, 28, 82, WOOD, 12) + box(154, 76, 28, 82, WOOD, 12) + box(30, 108, 130, 18, "#c79a68", 4) +
     oval(95, 78, 66, 68, RED) + oval(95, 66, 54, 54, "#efb849") + oval(95, 66, 41, 41, "#3b3548"))
draw("images/pot.png", 150, 140, at(52, 44, sausage(), .6, -65) + at(96, 42, sausage(), .6, 70) + box(16, 56, 118, 80, BLUE, 20) +
     box(6, 50, 138, 16, "#5f97a8", 8) + "".join(oval(x, 100, 8, 8, CREAM) for x in (45, 75, 105)))
draw("images/hose.png", 150, 70, line("M10 20q60 70 130 10", GREEN, 18) + f'<path d="M10 20q60 70 130 10" {STITCH}/>')

burst("particles/cannonShot.plist", "1,0.97,0.85", count=14, speed=160, life=.45, gravity=0)
for name, colour in ("Blue", "0.35,0.65,0.9"), ("Red", "0.9,0.3,0.25"):
    burst(f"particles/starsFlying{name}.plist", colour, speed=50, life=.5, gravity=0, seconds=.35)
for name, colour in ("Blue", "0.35,0.65,0.9"), ("Green", "0.3,0.75,0.4"):
    burst(f"particles/FW_{name}.plist", colour, count=60, speed=300, life=1.2)

for name, samples in {
        "general_button1": click(), "canon_shot": mix(.4, (0, thump(170)), (0, blob(200, 700))), "bomb_explode": boom(),
        "hiting_hot_dog": mix(.3, (0, thump(420, .12)), (0, hiss(.1, .5, 40))), "fill_up_bar": notes("C5 E5 G5", .06),
        "lossing_score_bar": notes("G4 Eb4 C4", .09), "fireworks1": fireworks()}.items():
    save(f"sounds/{name}.mp3", samples)
count_down_sounds([f"sounds/countdown_{number}.mp3" for number in (3, 2, 1)])
for occasion, texts in (("start", ("Here they come!", "Get ready!", "Catch them all!")),
                        ("success", ("Well done!", "What a catch!", "Wonderful!"))):
    for number, text in enumerate(texts):
        speak(f"sounds/catching_narration_{occasion}_{number}.mp3", text)

# --- Upright, the bar lies at the top, and the cook stands where the meadow begins.
upright_scene("catchingGame.zvbi", {
    "meadow": "384,512", "m_opponentNode": {"scale": "1.2"}, "bar": {"pos": "144,942", "rotation": "90", "scale": "0.95"}, "m_progressBarIcon": {"rotation": "-90"},
    "level": "668,862", "m_levelLabel": "668,862", "m_timerFrame": "668,942", "m_digitalTimer": "691,944",
    "m_fireworks": "230,700", "m_tapToHit": "172,600", "m_pointingHand": "417,418", "m_countToStart": "384,330",
    "m_blockingView": {"pos": "0,-384", "size": "768,1792"}, "m_tutorialPopup": "384,540", "m_startPopup": "384,540"})
upright_settings("catchingGameConfiguration.plist", {
    "x": 46, "y": 70, "jumpHeight": [480, 500, 520], "minBallSpeed": [5, 4, 3], "maxBallSpeed": [5, 6, 5], "targetOriginX": 12, "targetWidth": 76})
