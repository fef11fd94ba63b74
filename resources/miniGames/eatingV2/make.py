from arcade_art import *

# What is not made here, the configuration takes from the first eating contest.
HERE, FIRST = "miniGames/eatingV2/", "miniGames/eating/"

backdrop("images/evening.jpg", mirrored(borrowed("sky.svg", 0, -170, 1024, 768)) + table(430, BLUE, .35))
stars = parts("sky.svg", "s", *((x, y, .3) for x, y in ((90, -300), (610, -340), (330, -210), (700, -150), (140, -90), (480, -40))))
backdrop("images/evening_portrait.jpg", box(0, -384, 768, 512, "#182549", 0) + borrowed("sky.svg", -130, -36, 1024, 768) + f'<g opacity=".55">{stars}</g>' +
         parts("sky.svg", "fir", (112, 572, .7), (166, 574, .5), (650, 572, .75)) + borrowed("moon.svg", 560, 150, 100, 100) +
         line("M-10 96Q384 190 778 90", CREAM, 3) + table(564, BLUE, .35))
draw("images/lantern.png", 160, 240, oval(80, 160, 78, 78, YELLOW, .15) + line("M80 0v110", CREAM, 3) + oval(80, 160, 50, 48, ORANGE) +
     oval(80, 160, 26, 48, YELLOW) + box(60, 106, 40, 12, RED, 4) + box(60, 202, 40, 12, RED, 4))
for name, rim in ("timer", VIOLET), ("timerAlarm", RED):
    draw(f"images/{name}.png", 112, 112, oval(56, 56, 55, 55, rim) + oval(56, 56, 49, 49, CREAM))
draw("images/timerRing.png", 112, 112, f'<circle cx="56" cy="56" r="41" fill="none" stroke="{GREEN}" stroke-width="11"/>')
draw("images/freeze.png", 120, 124, at(60, 60, booster(BLUE, snowflake(34))))
draw("images/double.png", 120, 124, at(60, 60, booster(ORANGE, words(0, 20, 62, "x2", "#fff"))))
draw("images/ice.png", 280, 310, box(4, 4, 272, 302, "#bfe6f5", 34, .62) + line("M36 90l54-54M36 130l94-94", "#ffffffb0", 10) + at(226, 250, snowflake(26)))
count_down_pictures([f"images/count{name}.png" for name in ("Three", "Two", "One", "Go")])
burst("particles/double.plist", "1,0.85,0.3", count=30, speed=110, life=.8, gravity=0, seconds=3)
speak("sounds/go.mp3", "Go!")
for name, samples in {"freeze": notes("C7 G6 E6 C6", .06), "unfreeze": notes("C6 E6 G6", .06), "double": notes("G5 G6 G5 G6", .07),
                      "gulp": blob(420, 160, .18)}.items():
    save(f"sounds/{name}.mp3", samples)

OPPONENT = '''<!-- An opponent of "hotDogEatingContestV2". Made by make.py. -->
<zvbi>
  <layer class="EatingContestOpponentView">
    <node outlet="m_rootNode">
      <sprite class="EatingContestOpponentSprite" image="@KIND.png"/>
      <sprite name="eyes" image="@eyesOpen.png"/>
      <sprite name="mouth" image="@mouthNormal.png"/>
      <node outlet="m_opponentItemPlaceHolder" scale="0.8"/>
      <sprite name="hand" image="@KINDHandNormal.png"/>
      <node outlet="m_biteParticles" pos="0,-35"/>
      <sprite name="ice" image="miniGames/eatingV2/images/ice.png" opacity="0"/>
    </node>
  </layer>
  <timeline name="automatic" length="3">
    <track node="eyes" property="image" keys="0:@eyesOpen.png 2.8:@eyesClose.png"/>
  </timeline>
  <!-- It outlasts the last round of "eat". -->
  <timeline name="normal" length="0.4">
    <track node="hand" property="image" keys="0:@KINDHandNormal.png"/>
    <track node="mouth" property="image" keys="0:@mouthNormal.png"/>
  </timeline>
  <timeline name="preGrabbing" length="0.2">
    <track node="hand" property="image" keys="0:@KINDHandGrabbing.png"/>
    <track node="m_opponentItemPlaceHolder" property="pos" keys="0:180,-130"/>
  </timeline>
  <timeline name="grabbing" length="0.3">
    <track node="hand" property="image" keys="0:@KINDHandHolding1.png 0.15:@KINDHandHolding2.png"/>
    <track node="m_opponentItemPlaceHolder" property="pos" keys="0:150,-100 0.3:70,-45"/>
  </timeline>
  <timeline name="eat" length="0.4">
    <track node="hand" property="image" keys="0:@KINDHandEating.png"/>
    <track node="m_opponentItemPlaceHolder" property="pos" keys="0:70,-45 0.2:60,-45 0.4:70,-45"/>
    <track node="mouth" property="image" keys="0:@mouthOpen.png 0.2:@mouthClose.png 0.4:@mouthNormal.png"/>
  </timeline>
  <!-- It ends the timelines that move the eyes or the mouth. -->
  <timeline name="freeze" length="0.3">
    <track node="ice" property="opacity" keys="0:0 0.3:255"/>
    <track node="eyes" property="image" keys="0:@eyesOpen.png"/>
    <track node="mouth" property="image" keys="0:@mouthOpen.png"/>
  </timeline>
  <timeline name="unfreeze" length="0.5">
    <track node="ice" property="opacity" keys="0:255 0.5:0"/>
    <track node="mouth" property="image" keys="0:@mouthNormal.png"/>
  </timeline>
</zvbi>
'''


def level(kind, seconds, fewest, melons):
    open(f"{kind}.zvbi", "w").write(OPPONENT.replace("@", FIRST + "images/opponents/").replace("KIND", kind))
    return {"timeForLevel": seconds, "timeForStopOpponentBooster": 5, "opponentZVBIPath": f"{HERE}{kind}.zvbi",
            "minNumOfItemsForOpponent": fewest, "maxNumOfItemsForOpponent": fewest + 2, "itemTypeProbabilty": f"{100 - melons},{melons}",
            "progressBarMaxItems": fewest + 8, "numOfItemsTwoStars": fewest + 3, "numOfItemsThreeStars": fewest + 6,
            "progressBarOpponentIcon": f"{FIRST}images/icons/{kind}.png", "opponentBiteSound": FIRST + "sounds/chewing.mp3",
            "boosters": [{"type": name, "amount": 1, "minStartTime": start, "maxEndTime": start + 6, "minDuration": 3, "maxDuration": 5}
                         for name, start in (("stopOpponent", 4), ("doubleValue", 12))]}


steps = ("Three", "Two", "One")
NOTES = {
    **CONTEST_NOTES,
    "gameName": "For analytics.",
    "gameResources": "A sound or picture that is left out here is left out of the game.",
    "zvbFilePath": "The scene file of the table.",
    "startNarrationSound0": "One of three voices starts the level, and one of three praises some of the items.",
    "timeForStopOpponentBooster": "Seconds for which the opponent is frozen.",
    "boosters": 'Offered on a plate, one at a time: "stopOpponent" freezes the opponent, "doubleValue" makes the next item count twice.',
    "amount": "How often it comes, each time between these seconds of the level.",
    "minDuration": "Seconds for which it waits on the plate."}
settings("feast.plist", 'A configuration of the game "hotDogEatingContestV2".', NOTES, {
    "gameName": "Feast", "usesStarSystem": True, "bitesPerItemType": "3,4",
    "itemsImages": [[f"{FIRST}images/{name}{bite}.png" for bite in range(bites)] for name, bites in (("hotdog", 3), ("melon", 4))],
    "progressBarPlayer": FIRST + "images/barPlayer.png", "progressBarOpponent": FIRST + "images/barOpponent.png",
    "playerBiteSound": FIRST + "sounds/bite.mp3", "winLevelSound": FIRST + "sounds/win.mp3", "loseLevelSound": FIRST + "sounds/lose.mp3",
    "particlesConfig": FIRST + "particles/eatingCrumbs.plist",
    "gameResources": {
        "zvbFilePath": HERE + "feast.zvbi", "radialTimer": HERE + "images/timerRing.png", "timerFrameStart": HERE + "images/timer.png",
        "timerFrameAlarm": HERE + "images/timerAlarm.png", "soundOneSecClock": FIRST + "sounds/clock_1_sec.mp3",
        **{f"countToStart{name}": f"{HERE}images/count{name}.png" for name in (*steps, "Go")},
        **{f"countToStart{name}Sound": f"{FIRST}sounds/countdown_{3 - i}.mp3" for i, name in enumerate(steps)},
        "countToStartGoSound": HERE + "sounds/go.mp3",
        **{f"startNarrationSound{i}": f"{FIRST}sounds/eating_narration_start_{i}.mp3" for i in range(3)},
        **{f"successNarrationSounds{i}": f"{FIRST}sounds/eating_narration_success_{i}.mp3" for i in range(3)},
        "pickedUpItemSound": FIRST + "sounds/pick_up_hotdog.mp3", "fillUpProgressBarSound": FIRST + "sounds/fill_up_bar.mp3",
        "particlesFinishedItem": FIRST + "particles/eatingCrumbs.plist", "particlesFinishedItemProgressBar": FIRST + "particles/starsFlying.plist",
        "doublePointsParticles": HERE + "particles/double.plist", "itemFinishedSound": HERE + "sounds/gulp.mp3",
        "doubleItemFinishedSound": FIRST + "sounds/winning_contest_ohh_yeah.mp3", "doublePointsBoosterTakenSound": HERE + "sounds/double.mp3",
        "opponentFreezeSound": HERE + "sounds/freeze.mp3", "opponnetUnfreezeSound": HERE + "sounds/unfreeze.mp3"},
    "levels": [level("rabbit", 30, 5, 20), level("frog", 35, 8, 40), level("owl", 40, 12, 60)]})
upright_scene("feast.zvbi", {
    "evening": "384,512", "lantern": "190,895", "m_opponentNode": {"pos": "384,645", "scale": "1.25"}, "m_progressBarPlayerFilling": "50,530",
    "m_progressBarOpponentFilling": "718,530", "m_timerFrame": "695,942", "m_radialTimerPlaceHolder": "695,942", "m_digitalTimer": "695,944",
    "boosters": "645,250", **CONTEST_PLACES})
