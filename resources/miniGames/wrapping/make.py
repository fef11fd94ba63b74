from arcade_art import *

# Parcels, stars and most sounds are those of the other game with belts.
HERE, OTHER = "miniGames/wrapping/", "miniGames/beltTapping/"

workshop("images/workshop.jpg", "#cfe5df")
draw("images/belt.png", 128, 130, belt_tile(130))
curtain = "".join(box(x, 56, 15, 434, "#7d8c9e", 5) for x in range(289, 384, 16))
draw("images/machine.png", 384, 500, box(0, 10, 384, 500, BLUE, 0) + box(0, 0, 384, 30, WOOD, 0) + box(288, 30, 96, 470, "#55596e", 0) + curtain + box(272, 30, 16, 470, WOOD, 0) +
     oval(168, 200, 84, 84, CREAM) + oval(168, 200, 70, 70, "#5f97a8") + at(92, 122, parcel("", RED, 4), .95) +
     "".join(oval(x, 360, 16, 16, colour) for x, colour in ((108, RED), (168, YELLOW), (228, GREEN))))
draw("images/clock.png", 44, 160, box(0, 0, 44, 160, WOOD, 20) + box(5, 5, 34, 150, CREAM, 16))
draw("images/sand.png", 28, 144, box(0, 0, 28, 144, BLUE, 13))
draw("images/ready.png", 420, 130, words(210, 95, 100, "Wrap up!", RED, CREAM))
draw("images/puff.png", 200, 200, at(100, 100, star(88, YELLOW, 9, .62) + star(56, CREAM, 9, .62)))
SIGNS = {"time": (BLUE, oval(0, 0, 34, 34, "#fff") + line("M0-22V0l15 9")), "fast": (RED, shape("M-28-20-2 0-28 20ZM4-20 30 0 4 20Z", "#fff")),
         "slow": (GREEN, line("M-32 24h54q8 0 8-14v-14M-8 0a6 6 0 1 1 8 8 15 15 0 1 1 14-22q6 14-4 34", "#fff", 7)),
         "reverse": (VIOLET, line("M-26-12h52l-14-14M26 12h-52l14 14", "#fff", 8)), "clear": (ORANGE, star(34, "#fff", 9, .6))}
for name, (colour, sign) in SIGNS.items():
    draw(f"images/{name}.png", 120, 124, at(60, 60, booster(colour, sign)))
burst("particles/paper.plist", "1,0.85,0.4", count=12, speed=160, life=.4, size=22)
speak("sounds/start.mp3", "Wrap up!")
save("sounds/arrive.mp3", blob(300, 500), "gain", "-n", "-18")


def item(effect, taps, **looks):
    return {"effectType": effect, "numOfTaps": taps, **looks, "tapSounds": [f"{OTHER}sounds/tap{6 - taps + i}.mp3" for i in range(taps)],
            "tapParticles": [HERE + "particles/paper.plist"] * taps, "creationSound": HERE + "sounds/arrive.mp3",
            "destructionSound": OTHER + "sounds/tapMissed.mp3", "explosionZvbiPath": HERE + "puff.zvbi"}


def sign(effect, name):
    return item(effect, 1, tapImages=[f"{HERE}images/{name}.png"] * 2)


def event(seconds, **params):
    return {"secondsLeft": ",".join(map(str, seconds)), "params": {key: str(value) for key, value in params.items()}}


def belt(start, end, speed):
    return {"startPosition": dict(zip("xy", start)), "endPosition": dict(zip("xy", end)), "speed": speed, "maxOffset": 1,
            "imagePath": HERE + "images/belt.png"}


def level(seconds, goals, belts, **events):
    return {"levelTime": seconds, **dict(zip(("levelGoalOneStar", "levelGoalTwoStars", "levelGoal"), goals)),
            "mainZvbi": HERE + "workshop.zvbi", "belts": belts, "gameEvents": events}


NOTES = {
    "gameName": "For analytics.",
    "usesStarSystem": "True: a success also tells its stars.",
    "tutorialItemName": "One of the events of level 1. It waits in the middle of the first belt, and does not count.",
    "mainProgressView": 'The score and the time are bars. Only the picture "bar" is needed.',
    "items": 'The kinds of items, by the names that the "gameEvents" of a level use.',
    "effectType": '"points", "addTime", "changeSpeed", "reverseBelts" or "clearItems".',
    "tapImages": "One picture more than taps; a sound and particles for each tap.",
    "destructionSound": "When it leaves the belt unwrapped.",
    "explosionZvbiPath": "How it is cleared away. Without this it fades.",
    "type": 'A "dynamic" item has a scene file in place of pictures.',
    "levels": 'The parameter "level" of the page counts them from 1.',
    "levelGoalOneStar": 'The points for one, two and three stars. Reaching "levelGoal" ends the level at once.',
    "belts": "Positions are in percent of the window.",
    "speed": "Percent of the window width in a second; and how far from the middle of the belt items may lie.",
    "gameEvents": 'An item comes whenever so many seconds are left, on any belt or on one of its "beltIndices".',
    "params": '"amount" for points and for seconds; "multiplier" and "length" in seconds for a change of speed.'}
settings("presents.plist", 'A configuration of the wrapping game, "beltTapping".', NOTES, {
    "gameName": "Presents", "usesStarSystem": True, "tutorialItemName": "ball",
    "resources": {"startLevelSound": HERE + "sounds/start.mp3", "beltSound": OTHER + "sounds/belt.mp3"},
    "mainProgressView": {"frame": OTHER + "images/barFrame.png", "bar": OTHER + "images/bar.png", "star": OTHER + "images/star.png",
                         "starDone": OTHER + "images/starFull.png"},
    "timerProgressView": {"frame": HERE + "images/clock.png", "bar": HERE + "images/sand.png", "vertical": True},
    "items": {"ball": item("points", 1, tapImages=[f"{OTHER}images/ball{step}.png" for step in (0, 4)]),
              "frog": item("points", 2, type="dynamic", zvbiPath=HERE + "frog.zvbi"),
              "time": sign("addTime", "time"), "fast": sign("changeSpeed", "fast"), "slow": sign("changeSpeed", "slow"),
              "reverse": sign("reverseBelts", "reverse"), "clear": sign("clearItems", "clear")},
    "levels": [
        level(30, (5, 9, 13), [belt((-8, 34), (108, 34), 14)], ball=event(range(30, 3, -4), amount=1), frog=event(range(28, 3, -4), amount=2)),
        level(35, (10, 16, 22), [belt((-8, 48), (108, 48), 18), belt((108, 18), (-8, 18), 18)],
              ball=event(range(35, 3, -3), amount=1), frog=event(range(33, 3, -3), amount=2), time=event([19], amount=5),
              slow=event([25], multiplier=.5, length=4), reverse=event([13])),
        level(40, (16, 24, 32), [belt((-8, 42), (108, 54), 23), belt((108, 26), (-8, 12), 23)],
              ball=event(range(40, 3, -2), amount=1), frog=event(range(39, 3, -4), amount=2), time=event([21], amount=5),
              fast=event([33], multiplier=1.5, length=4), slow=event([13], multiplier=.5, length=4), reverse=event([29, 17]), clear=event([25]))]})

# --- Upright, the belts have more room, and cross the page as fast.
def stack(y, *things):
    return "".join(at(x, y - 150, parcel(toy(content) if content else "", colour, step)) for x, content, colour, step in things)


bunting = line("M110 108q274 110 548 0", WOOD, 3) + "".join(
    shape(f"M{110 + 548 * t - 20:.0f} {112 + 220 * t * (1 - t):.0f}h40l-20 44Z", colour, 4)
    for t, colour in zip((.1, .26, .42, .58, .74, .9), (RED, YELLOW, GREEN, BLUE, VIOLET, ORANGE)))
window = box(-8, -8, 176, 136, WOOD, 10) + borrowed("pond.svg", 0, 0, 160, 120) + line("M80 2v116", WOOD, 6)
backdrop("images/workshop_portrait.jpg", box(0, -384, 768, 784, "#cfe5df", 0) + "".join(box(x, -384, 32, 784, "#fff", 0, .25) for x in range(16, 768, 64)) +
         box(50, -90, 668, 18, WOOD, 6) + stack(-90, (50, "", RED, 4), (215, "owl", GREEN, 1), (385, "", YELLOW, 4), (550, "ball", BLUE, 1)) +
         bunting + at(94, 232, window) + at(514, 232, window) +
         box(0, 400, 768, 1008, "#dcb583", 0) + "".join(line(f"M0 {y}h768", "#c79a68", 3) for y in range(400, 1408, 70)) +
         stack(1320, (40, "", GREEN, 4), (190, "", RED, 4), (560, "", VIOLET, 4)) + stack(1216, (115, "", BLUE, 4)))
upright_scene("workshop.zvbi", {
    "workshop": "384,512", "pip": "384,626", "m_progressBarPlaceholder": "392,966", "m_timerPlaceHolder": "720,864", "clock": "720,964",
    "fast": "80,690", "slow": "80,690", "handPlace": "407,217", "ready": "384,560"})
upright_settings("presents.plist", {"y": [32, 32, 44, 44, 19, 19, 40, 47, 24, 14], "speed": [16, 20, 20, 26, 26]})
