from arcade_art import *

HERE = "miniGames/eating/"


def food(name, body, bites):
    """A picture for each bite, 200 x 130."""
    for bite in range(bites):
        edge = 200 - 170 * bite / bites
        teeth = "".join(oval(edge + abs(y - 65) / 4, y, 20, 17, "#000") for y in range(13, 130, 26)) + box(edge, 0, 200, 130, "#000", 0)
        draw(f"images/{name}{bite}.png", 200, 130, f'<mask id="left">{box(0, 0, 200, 130, "#fff", 0)}{teeth if bite else ""}</mask>'
             f'<g mask="url(#left)">{at(100, 65, body, 1.1)}</g>')
    return [f"{HERE}images/{name}{bite}.png" for bite in range(bites)]


hot_dog = bun(True) + dressing("mustard")
melon = (shape("M-80-30h160a80 72 0 0 1-160 0Z", GREEN) + shape("M-68-30h136a68 60 0 0 1-136 0Z", "#ec6f66") +
         "".join(oval(x, y, 3, 6, INK) for x, y in ((-44, -12), (-20, 6), (0, -12), (20, 6), (44, -12))))
items = [food("hotdog", hot_dog, 3), food("melon", melon, 4)]

# --- The table
backdrop("images/picnic.jpg", mirrored(borrowed("pond.svg", 0, -100, 1024, 768)) + table(430, RED, .3))
backdrop("images/picnic_portrait.jpg", countryside(34) + table(564, RED, .3))
dish = oval(130, 86, 128, 62, "#2d4a5c", .2) + oval(130, 78, 128, 62, BLUE) + oval(130, 76, 112, 51, "#fff") + oval(130, 78, 80, 34, "#eef3f4")
draw("images/plate.png", 260, 150, dish)
draw("images/stack.png", 260, 200, at(0, 50, dish) + "".join(at(x, y, hot_dog, .72) for x, y in ((88, 125), (172, 125), (130, 84), (130, 46))))
clock_frames("images/timer_start.png", "images/timer_alarm.png")
draw("images/barEmpty.png", 44, 300, box(0, 0, 44, 300, WOOD, 20) + box(5, 5, 34, 290, CREAM, 16))
for name, colour in ("Player", YELLOW), ("Opponent", VIOLET):
    draw(f"images/bar{name}.png", 44, 300, box(7, 7, 30, 286, colour, 14))
for kind in FURS:
    portrait(f"images/icons/{kind}.png", kind)
pointing_hand("images/hand.png")
tap_hint("images/tap.png")
go_button("images/startlevelpopup/go.png")
card("images/startlevelpopup/card.png", words(265, 110, 64, "Level") + at(125, 255, hot_dog, .9, -10) + at(475, 255, melon, .9, 10))
count_down_pictures([f"images/startlevelpopup/countToStart{number}.png" for number in (3, 2, 1)])
card("images/tutorial.png", words(300, 95, 48, "Who eats the most?") + at(130, 200, hot_dog) + line("M240 200h70m-22-20 22 20-22 20", GREEN, 10) +
     at(340, 140, dish, .8) + words(300, 320, 36, "Drag it to your plate, then tap!", RED))
burst("particles/eatingCrumbs.plist", "0.89,0.66,0.37", count=14, speed=150, life=.5, size=20, gravity=-500)
burst("particles/starsFlying.plist", "0.98,0.8,0.3", speed=50, life=.5, gravity=0, seconds=.35)

# --- Opponents. Their parts lie on each other; the arm is 400 x 400 with the body in its middle.
draw("images/opponents/eyesOpen.png", 240, 300, eyes())
draw("images/opponents/eyesClose.png", 240, 300, eyes(False))
for name, mouth in {"Normal": "", "Open": oval(120, 184, 26, 19, "#a8483a") + oval(120, 194, 14, 7, "#f4a88c"),
                    "Close": oval(120, 181, 27, 11, "#a8483a") + line("M96 181h48", "#fff", 6)}.items():
    draw(f"images/opponents/mouth{name}.png", 240, 300, mouth)
HANDS = {"Normal": (290, 335), "Grabbing": (372, 340), "Holding1": (340, 300), "Holding2": (310, 265), "Eating": (285, 250)}
for kind in "frog", "rabbit", "owl":
    fur, belly = FURS[kind]
    draw(f"images/opponents/{kind}.png", 240, 300, oval(44, 255, 20, 38, fur) + oval(120, 250, 74, 70, fur) + oval(120, 264, 46, 48, belly) + animal_head(kind))
    for name, (x, y) in HANDS.items():
        draw(f"images/opponents/{kind}Hand{name}.png", 400, 400, line(f"M255 275Q290 320 {x} {y}", fur, 34) + oval(x, y, 23, 23, fur))


def level(kind, seconds, fewest, melons):
    opponent = HERE + "images/opponents/"
    return {"timeForLevel": seconds, "minNumOfItemsForOpponent": fewest, "maxNumOfItemsForOpponent": fewest + 2,
            "itemTypeProbabilty": f"{100 - melons},{melons}", "progressBarMaxItems": fewest + 7,
            "numOfItemsTwoStars": fewest + 4, "numOfItemsThreeStars": fewest + 6,
            "progressBarOpponentIcon": f"{HERE}images/icons/{kind}.png", "opponentBiteSound": HERE + "sounds/chewing.mp3",
            "opponentBody": f"{opponent}{kind}.png", "opponentMouthEndLevel": opponent + "mouthNormal.png",
            **{f"opponentEyes{name}": f"{opponent}eyes{name}.png" for name in ("Open", "Close")},
            **{f"opponentMouth{name}": f"{opponent}mouth{name}.png" for name in ("Normal", "Open", "Close")},
            **{f"opponentHand{name}": f"{opponent}{kind}Hand{name}.png" for name in HANDS}}


NOTES = {
    **CONTEST_NOTES,
    "opponentBody": "Body, eyes, mouth and hand lie on each other. The mouth for the end of the level is never shown.",
    "opponentHandGrabbing": "This and the next two are the steps in which the opponent takes an item."}
settings("eatingContestConfiguration.plist", 'The configuration of the game "hotDogEatingContest".', NOTES, {
    "usesStarSystem": False, "itemsImages": items, "bitesPerItemType": "3,4",
    "progressBarPlayer": HERE + "images/barPlayer.png", "progressBarOpponent": HERE + "images/barOpponent.png",
    "playerBiteSound": HERE + "sounds/bite.mp3", "winLevelSound": HERE + "sounds/win.mp3", "loseLevelSound": HERE + "sounds/lose.mp3",
    "particlesConfig": HERE + "particles/eatingCrumbs.plist",
    "levels": [level("frog", 25, 3, 10), level("rabbit", 30, 5, 30), level("owl", 40, 9, 50)]})

upright_scene("images/eatingContest.zvbi", {
    "picnic": "384,512", **{f"m_opponent{part}": {"pos": "384,645", "scale": "1.25"} for part in ("", "Eyes", "Mouth", "Hand")},
    "m_opponentItemPlaceHolder": "640,480", "m_opponentHoldingItemPlaceHolder": "556,532", "m_opponentHoldingItemPlaceHolder_2": "519,570",
    "m_opponentEatingItemPlaceHolder": "481,576", "m_biteParticles": "384,601", "m_timerFrame": "668,942", "m_digitalTimer": "691,944",
    "m_blockingView": {"pos": "0,-384", "size": "768,1792"}, "m_tutorialText": "384,540", "m_startPopup": "384,540", **CONTEST_PLACES})
