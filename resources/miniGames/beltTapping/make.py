from arcade_art import *

HERE = "miniGames/beltTapping/"


def image(name, width, height, body):
    draw(f"images/{name}.png", width, height, body)
    return f"{HERE}images/{name}.png"


UPRIGHT = {}  # what takes the place of these pictures


def along(name, width, height, body):
    """What lies along the belts; upright it stands."""
    lying = image(name, width, height, body)
    UPRIGHT[lying] = image(name + "_standing", height, width, at(0, width, body, 1, -90))
    return lying


def effect(name, samples):
    save(f"sounds/{name}.mp3", samples)
    return f"{HERE}sounds/{name}.mp3"


def sparks(name, colour, **how):
    burst(f"particles/{name}.plist", colour, **how)
    return f"{HERE}particles/{name}.plist"


def thing(name, colour, steps):
    return [image(f"{name}{step}", 160, 160, parcel(toy(name), colour, step)) for step in steps]


workshop("images/workshop.jpg", "#f6e3c0")
star_marks("images/star.png", "images/starFull.png")
pointing_hand("images/hand.png")
tap_hint("images/tap.png")
ok_button("images/ok.png")
card("images/card.png")
bomb = (line("M22-58q14-26 40-16", "#c79a68", 6) + at(20, -52, box(-15, -10, 30, 20, "#3b3548", 5), 1, 22) + oval(0, 6, 62, 62, "#55596e") +
        oval(-20, 8, 12, 12, "#fff") + oval(20, 8, 12, 12, "#fff") + oval(-17, 10, 6, 6, INK) + oval(17, 10, 6, 6, INK) +
        line("M-32-12l22 8M32-12 10-4M-14 42q14-12 28 0", "#2b211f"))
dial = oval(0, 0, 44, 44, BLUE) + oval(0, 0, 35, 35, "#fff") + line("M0-24V0l16 10")
card("images/levelStarts.png", at(130, 50, parcel("", RED, 4), .8) + words(310, 140, 60, "x") + at(194, 265, dial))
cover = along("cover", 56, 470, box(0, 0, 56, 470, RED, 22) + f'<path d="M28 24v422" {STITCH}/>')
welcome = (at(40, -10, parcel(toy("pip"), RED, 1), .9) + words(112, 180, 40, "Wrap these,", GREEN) +
           at(400, 76, bomb, .8) + words(400, 180, 40, "not those!", RED))
ice = box(4, 4, 122, 122, "#bfe6f5", 26, .7) + line("M22 50l28-28", "#fff", 7)
STYLE = "fontSize({}),fontColor(70,54,47),fontType(MarkerFelt-Bold)"

# Each entry is a file, or a file and its place in percent of the window.
resources = {
    "background": HERE + "images/workshop.jpg", "convertBelt": (along("belt", 128, 190, belt_tile(190)), 50, 44), "secondconvertBeltOffset": ("", 0, -28),
    "tapItemsOffset": ("", 0, 1), "convertBeltCoverTop": (cover, 0, 31), "convertBeltCoverButtom": (cover, 100, 31),
    "timerBackgound": (image("clock", 112, 112, oval(56, 56, 55, 55, CREAM)), 91, 91),
    "timerLiquid": (image("clockLiquid", 100, 100, oval(50, 50, 49, 49, "#b5dcc0")), 91, 91),
    "timerImage": (image("clockRim", 116, 116, f'<circle cx="58" cy="58" r="53" fill="none" stroke="{WOOD}" stroke-width="8"/>'), 91, 91),
    "timerCountDown": (STYLE.format(48), 91, 91), "timerIce": (image("ice", 130, 130, ice), 91, 91),
    "timerIceCracking": image("iceCracking", 130, 130, ice + line("M70 6 56 44l22 20-18 26 8 34M78 64l44-8", "#fff", 4)),
    "progressBackground": (along("barFrame", 520, 44, box(0, 0, 520, 44, WOOD, 22) + box(5, 5, 510, 34, CREAM, 17)), 52, 93),
    "progressLiquid": (along("bar", 500, 28, box(0, 0, 500, 28, GREEN, 14)), 52, 93),
    "progressImage": (image("barIcon", 80, 80, at(0, 0, parcel("", RED, 4), .5)), 25, 93.5),
    "bomb": image("bomb", 160, 160, at(76, 90, bomb, .95)),
    "bombSparks": (sparks("sparks", "1,0.8,0.3", count=300, speed=70, life=.3, size=18, gravity=0, seconds=10, sourcePosition=(133.12, 138.24)), 0, 0),
    "bombSmoke": (sparks("smoke", "0.6,0.6,0.65", speed=80, gravity=120, seconds=.4), 8, 12),
    "bombFire": (sparks("fire", "1,0.6,0.2", speed=90, size=14), 8, 10), "freezeTimeParticles": sparks("frost", "0.8,0.93,1", speed=70, gravity=0, seconds=.3),
    "welcomeBackground": (HERE + "images/card.png", 50, 52),
    "welcomeText": (image("welcome", 520, 200, welcome), 50, 60),
    "okButton": (HERE + "images/ok.png", 50, 39), "levelStarts": (HERE + "images/levelStarts.png", 50, 52),
    "numberOfItemsLabelPosition": (STYLE.format(84), 60, 61), "timeLabelPosition": (STYLE.format(84), 60, 42.5),
    "tapToWrapText": (HERE + "images/tap.png", 8, 28), "tapToWrapPointingImage": (HERE + "images/hand.png", -1, -1),
    "debugSuccess": (HERE + "images/starFull.png", 20, 75), "debugBomb": (HERE + "images/bomb.png", 35, 75), "debugTimeOut": (HERE + "images/clock.png", 50, 75),
    **{f"tap{i + 1}Sound": effect(f"tap{i + 1}", notes(note, ring=.3)) for i, note in enumerate(("C5", "D5", "E5", "G5", "C6"))},
    **{f"{name}Sound": effect(name, samples) for name, samples in {
        "bombThread": hiss(.6, .8, 3), "popup": blob(250, 600, .2), "progress": notes("E5 G5", .06), "bomb": boom(), "noTime": tick(),
        "bombClock": mix(.6, *((i * .15, tick()) for i in range(3))), "tapMissed": blob(380, 200, .2), "success": notes("C5 E5 G5 C6 G5 C6", .11),
        "background": tune("C5 E5 G5 E5 | F5 A5 G5 . | E5 G5 C6 G5 | D5 F5 E5 .", "C3 . G3 . | F3 . C3 . | C3 . E3 . | G3 . C3 .", .3, .7)}.items()},
    "beltSound": HERE + "sounds/belt.mp3", "buttonClicked": effect("click", click())}
save("sounds/belt.mp3", mix(1, *((i / 4, thump(90 + i % 2 * 25, .2)) for i in range(4))), "gain", "-n", "-24")


def entry(value):
    return dict(zip(("resource", "positionX", "positionY"), value if isinstance(value, tuple) else (value,)))


def level(items, seconds, speed, weights, **more):
    return {**dict(zip(("tap1", "tap2", "tap3", "bomb", "freezeTime", "doublePoints"), weights)), "speed": speed, "timer": seconds,
            "numberOfItems": items, "numberOfItemsForTwoStars": items * 3 // 2, "numberOfItemsForThreeStars": items * 2,
            "twoImagesProbability": 60, "freezeTimerDuration": 5.0, "multiPointsItemValue": 2, **more}


NOTES = {
    "gameName": "For analytics.",
    "usesStarSystem": 'False: the level is won as soon as its "numberOfItems" are collected.',
    "numOfTapsForMultiPoints": 'Taps on a double-points item. Its pictures are "doublePoints_1", "doublePoints_2" and so on.',
    "debug": "A start level other than 0 replaces that of the page. The debug info has a button for each result.",
    "tapGameConfigTable": 'The parameter "level" of the page names one of these. Level 1 begins with a guided tap.',
    "tap1": 'What comes, in percent that add up to 100: things of one to five taps ("tap1" to "tap5"), bombs that lose the level, ice for the clock, and double points.',
    "speed": "Seconds in which a belt crosses the window, and seconds of the level.",
    "numberOfItems": "The points for one, two and three stars. The third star ends the level at once.",
    "twoImagesProbability": "The chance in percent that a second thing joins a lone one.",
    "freezeTimerDuration": "Seconds for which ice holds the clock.",
    "secondBeltActive": '-1: one belt. 1: two that carry things. Otherwise the second runs empty.',
    "secondBeltReversed": 'Likewise "firstBeltReversed". Things on a reversed belt may overlap, so a bomb could hide there.',
    "tapObjects": "The pictures of each thing, from untouched to collected: one more than it takes taps.",
    "ProgressBarStarsConfig": "The ends of the score bar, in percent of the window. The third star looks like the second.",
    "resources": "Files, and where they stand in percent of the window; 50 when that is left out.",
    "convertBelt": "One tile. Belts run sideways in a landscape book, otherwise upwards.",
    "secondconvertBeltOffset": "From the first belt to the second.",
    "tapItemsOffset": "From the middle of a belt to its things. On a single belt that is wider than they are, they lie anywhere.",
    "timerCountDown": "A label has its style in place of a file.",
    "bombSparks": "The particles of a bomb count from its lower left corner. The file of the sparks brings their place, so that they stay on the fuse on every page.",
    "okButton": "Without this entry the welcome is skipped.",
    "tapToWrapText": "The two hints count from the lower left corner of the guided thing.",
    "tap1Sound": "The last tap of every thing plays the fifth sound, the one before it the fourth, and so on."}
values = {
    "gameName": "Workshop", "usesStarSystem": True, "numOfTapsForMultiPoints": 2, "debug": {"startLevel": 0, "showDebugInfo": 0},
    "tapGameConfigTable": {"level1": level(6, 30, 6.0, (100, 0, 0, 0, 0, 0), secondBeltActive=1, secondBeltReversed=True),
                           "level2": level(8, 35, 5.0, (45, 25, 0, 10, 10, 10), secondBeltActive=1),
                           "level3": level(12, 40, 4.0, (25, 25, 15, 15, 10, 10), secondBeltActive=1)},
    "tapObjects": [thing("ball", BLUE, (0, 4)), thing("pip", RED, (0, 4)), thing("frog", VIOLET, (0, 1, 4)), thing("owl", GREEN, (0, 1, 2, 4))],
    "boosterObjectsResources": {
        "freezeTime": image("freezeTime", 120, 124, at(60, 60, booster(BLUE, snowflake(34)))),
        **{f"doublePoints_{i + 1}": image(f"doublePoints{i + 1}", 120, 124, at(60, 60, booster(colour, words(0, 20, 62, "x2", "#fff"))))
           for i, colour in enumerate((ORANGE, RED))},
        **{f"{name}Sound": effect(name, samples) for name, samples in {
            "freezeTimeTap": notes("G6"), "freezeTime": notes("C7 G6 E6 C6", .06), "timerIceCracking": hiss(.3, .9, 14),
            "unfreezeTime": notes("C6 E6 G6", .06), "doublePointsTap": blob(500, 900), "doublePointsTaken": notes("G5 G6 G5 G6", .07)}.items()}},
    "ProgressBarStarsConfig": {
        "startPosX": 27.6, "startPosY": 93, "endPosX": 76.4, "endPosY": 93,
        **{f"{star}Star{full}Res": f"{HERE}images/star{full}.png" for star in ("first", "second") for full in ("", "Full")},
        **{f"{star}StarSound": effect(f"{star}Star", notes(names)) for star, names in (("first", "C6 E6"), ("second", "E6 G6"), ("third", "G6 C7"))}},
    "resources": {name: entry(value) for name, value in resources.items()}}
settings("workshop.plist", 'A configuration of the game "convertBeltsTap".', NOTES, values)

# --- Upright, the belts run upwards, with the bar beside them. What lies on a card counts from its middle, since pages
# may be longer.
wall = (box(0, -384, 768, 1792, "#f6e3c0", 0) + "".join(box(x, -384, 32, 1792, "#fff", 0, .25) for x in range(16, 768, 64)))
UPRIGHT[HERE + "images/welcome.png"] = image("tallWelcome", 520, 322, welcome)
numbers = at(150, 110, at(-80, -80, parcel("", RED, 4)), .9) + at(450, 110, dial, 1.25)
UPRIGHT[HERE + "images/levelStarts.png"] = image("tallLevelStarts", 600, 520, borrowed("card.svg", 0, 0, 600, 380) + numbers)


def shelf(y, *things):
    return box(6, y, 146, 14, WOOD, 5) + "".join(at(35 + 44 * i, y, thing) for i, thing in enumerate(things))


def spool(colour):
    return box(-18, -40, 36, 7, WOOD, 3) + box(-13, -34, 26, 28, colour, 2) + box(-18, -7, 36, 7, WOOD, 3)


def roll(colour, height):
    return box(-13, -height, 26, height, colour, 6) + "".join(oval(x, -y, 3, 3, "#fff", .6) for y in range(14, height - 14, 24) for x in (-5, 5)) + oval(0, 4 - height, 13, 5, CREAM)


window = box(16, 0, 126, 170, WOOD, 10) + at(24, 8, f'<svg width="110" height="154">{borrowed("pond.svg", -60, 0, 206, 154)}</svg>') + line("M79 10v150", WOOD, 6)
backdrop("images/workshop_portrait.jpg", wall + at(0, 170, window) + at(0, 1170, window) + shelf(-20, roll(VIOLET, 90), spool(RED), spool(GREEN)) +
         shelf(480, spool(BLUE), roll(RED, 96), spool(YELLOW)) + shelf(660, roll(GREEN, 80), roll(YELLOW, 104), roll(BLUE, 70)) +
         shelf(840, spool(VIOLET), spool(ORANGE), roll(VIOLET, 92)) + shelf(1140, spool(RED), roll(ORANGE, 100), spool(BLUE)))
PLACES = {"convertBelt": (33, 50), "secondconvertBeltOffset": (30, 0), "tapItemsOffset": (0, 0), "convertBeltCoverTop": (48, 100), "convertBeltCoverButtom": (48, 0),
          **{f"timer{part}": (88.5, 92) for part in ("Backgound", "Liquid", "Image", "CountDown", "Ice")},
          "progressBackground": (88.5, 46), "progressLiquid": (88.5, 46), "progressImage": (88.5, 18.5), "welcomeText": (50, 52), "okButton": (50, 41),
          "numberOfItemsLabelPosition": (30.5, 52), "timeLabelPosition": (69.5, 52), "bombSmoke": (10.7, 9), "bombFire": (10.7, 7.5), "tapToWrapText": (36.5, 8), "tapToWrapPointingImage": (-1, -1)}
for name, place in PLACES.items():
    values["resources"][name].update(zip(("positionX", "positionY"), place))
for each in values["resources"].values():
    each["resource"] = UPRIGHT.get(each["resource"], each["resource"])
values["ProgressBarStarsConfig"].update(startPosX=88.5, startPosY=21.6, endPosX=88.5, endPosY=70.4)
settings("workshop_portrait.plist", "workshop.plist for upright pages.", {}, values)
