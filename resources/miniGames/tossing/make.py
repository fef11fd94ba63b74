from arcade_art import *

HERE = "miniGames/tossing/"

backdrop("images/pond.jpg", mirrored(borrowed("lilies.svg", 0, 0, 1024, 768)) + shape("M392 640h240l40 128H352Z", "#dcb583") +
         line("M382 682h260M368 724h288", "#c79a68", 4))
backdrop("images/pond_portrait.jpg", borrowed("pond.svg", -128, -545, 1024, 768) + shape("M0-70C200-90 560-40 768-64V240H0Z", "#a3cf9d") +
         borrowed("lilies.svg", -120, 0, 1024, 768) +
         '<linearGradient id="deep" x2="0" y2="1"><stop stop-color="#4f9fb5"/><stop offset="1" stop-color="#3c869f"/></linearGradient>' +
         box(0, 768, 768, 640, "url(#deep)", 0) + line("M60 850h90M520 900h110M200 1060h60M610 1040h90M60 1180h80M560 1320h100", "#ffffff80", 5) +
         parts("lilies.svg", "pad", (110, 690, .8), (640, 800, "-.9 .9"), (90, 940, 1), (660, 1180, 1), (120, 1290, "-.8 .8")) +
         shape("M264 896h240l120 512H144Z", "#dcb583") + line("M254 938h260M244 980h280M234 1022h300M222 1070h324M210 1122h348M197 1178h374M183 1238h402M168 1302h432M153 1368h462", "#c79a68", 4))
draw("images/ball.png", 116, 116, at(58, 58, toy("ball")))
hoop = '<ellipse cx="120" cy="74" rx="90" ry="50" fill="none" stroke-width="34" stroke="{}" stroke-dasharray="{}"/>'
draw("images/ring.png", 240, 150, hoop.format(CREAM, "none") + hoop.format(RED, "56 56"))
draw("images/middle.png", 150, 70, oval(75, 35, 75, 35, "#4f93ab") + at(75, 36, star(22, YELLOW)))
draw("images/frog.png", 220, 190, oval(110, 150, 108, 38, "#5fa377") + borrowed("frog.svg", 30, 0, 160, 170))
draw("images/barFrame.png", 52, 424, box(0, 0, 52, 424, WOOD, 24) + box(5, 5, 42, 414, CREAM, 20))
draw("images/bar.png", 32, 400, box(0, 0, 32, 400, ORANGE, 15))
draw("images/counter.png", 170, 80, box(0, 0, 170, 80, CREAM, 40) + at(42, 40, toy("ball"), .55))
draw("images/cheer.png", 420, 130, words(210, 95, 100, "Hooray!", RED, CREAM))
star_marks("images/star.png", "images/starFull.png")
pointing_hand("images/hand.png")
burst("particles/drops.plist", "0.85,0.95,1", count=16, speed=170, life=.5, size=22, gravity=-400)
burst("particles/stars.plist", "0.98,0.8,0.3", speed=50, life=.5, gravity=0, seconds=.35)
SOUNDS = {"startLevel": notes("G4 C5 E5"), "tossing": blob(250, 900, .3), "tossingMiss": splash(), "endLevelFail": notes("G4 E4 C4", .2),
          "endLevel1Star": notes("C5 E5 G5", .12), "endLevel2Stars": notes("C5 E5 G5 C6", .12), "endLevel3Stars": notes("C5 E5 G5 C6 G5 C6", .11),
          "firstStarAchieved": notes("C6 E6"), "secondStarAchieved": notes("E6 G6"), "thirdStarAchieved": notes("G6 C7")}
for name, samples in {**SOUNDS, "hit": mix(.5, (0, blob(500, 1200, .1)), (.05, pluck("G5", .5, .4)))}.items():
    save(f"sounds/{name}.mp3", samples)
save("sounds/background.mp3", mix(2, (0, blob(300, 500)), (.9, blob(380, 620))), "gain", "-n", "-26")


def level(items, goals, *targets):
    return {"tossingGameZvbiFile": HERE + "jetty.zvbi", "tossingItemZvbiFile": HERE + "ball.zvbi", "numberOfItems": items,
            **dict(zip(("levelGoal", "twoStarsGoal", "threeStarsGoal"), goals)),
            "tossingDuration": .9, "maxTossTime": 2.0, "minImpactHeight": 45, "maxImpactHeight": 68, "leftBoundary": 5, "rightBoundary": 90,
            "targets": [dict(zip(("name", "xPosition", "yPosition", "scale", "points", "delay"), target)) for target in targets]}


NOTES = {
    "gameName": "For analytics.",
    "useStarSystem": "True: the bar has stars, and a success tells how many were earned.",
    "useTossingAnimation": 'True: a flying item plays its timeline "tossingAnimation".',
    "/targets": "The kinds of targets.",
    "levels": 'The parameter "initLevel" of the page counts them from 0. Level 0 is the tutorial, without a bar.',
    "numberOfItems": 'The parameter of this name replaces it; "extraNumberOfItems" adds to it, except in the tutorial.',
    "levelGoal": "The points for one, two and three stars. The third star ends the level at once.",
    "tossingDuration": 'Seconds of a flight. The keys "gravity", "wind" and "curve" can bend it.',
    "maxTossTime": "A flick that takes more seconds is no throw.",
    "minImpactHeight": "Where the gentlest and the fastest flick come down, in percent of the window height.",
    "leftBoundary": "Items come down between these, in percent of the window width.",
    "levels/targets": "Each names its kind, and stands at a place in percent of the window.",
    "points": 'A hit earns the "pointsPercentage" of these that its area has in the scene file.',
    "delay": "Seconds before the target begins to move."}
settings("jetty.plist", 'A configuration of the game "tossingGame".', NOTES, {
    "gameName": "Jetty", "useStarSystem": True, "useTossingAnimation": True,
    "resources": {**{f"{name}Sound": f"{HERE}sounds/{name}.mp3" for name in (*SOUNDS, "background")},
                  "progressBarImage": HERE + "images/bar.png", "progressBarParticles": HERE + "particles/stars.plist",
                  **{f"{star}Star{full}Image": f"{HERE}images/star{full}.png" for star in ("first", "second", "third") for full in ("", "Full")}},
    "targets": [{"name": name, "zvbiFile": f"{HERE}{name}.zvbi", "hitSound": HERE + "sounds/hit.mp3", "hitParticles": HERE + "particles/drops.plist"}
                for name in ("ring", "frog")],
    "levels": [level(5, (5, 5, 5), ("ring", 50, 55, 1.6, 10, 0)),
               level(8, (20, 35, 50), ("ring", 50, 54, 1.2, 10, 0), ("ring", 22, 60, 1, 10, .7), ("ring", 76, 60, 1, 10, 1.4)),
               level(8, (30, 50, 70), ("frog", 50, 66, .9, 20, 0), ("ring", 26, 50, 1, 10, .5), ("ring", 72, 50, 1, 10, 1)),
               level(10, (50, 80, 110), ("frog", 32, 68, .75, 20, 0), ("frog", 64, 56, .85, 20, 1.5), ("ring", 18, 48, .8, 10, 0))]})

# --- Upright
upright_scene("jetty.zvbi", {
    "pond": "384,512", "m_progressBarPlaceholder": "715,330", "counter": "652,60", "m_numberOfItemsLabel": "687,61", "m_levelNumberLabel": "384,972",
    "m_itemPlaceholder": "384,100", "hint": "384,100", "cheer": "384,330"})
upright_settings("jetty.plist", {
    "minImpactHeight": 44, "maxImpactHeight": 76, "xPosition": [50, 49, 22, 71, 46, 24, 70, 34, 57, 19],
    "yPosition": [56, 52, 66, 66, 72, 53, 53, 73, 60, 48]})
