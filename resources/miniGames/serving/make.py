from arcade_art import *

SODAS = {"redSoda": RED, "greenSoda": GREEN, "yellowSoda": "#efb849"}


def soda(colour):
    return (line("M4-30l6-28h14", BLUE, 6) + shape("M-24-28h48l-7 84h-34Z", colour) + box(-29, -36, 58, 12, CREAM, 5) +
            oval(0, 14, 13, 13, CREAM) + oval(-8, 40, 3, 3, "#fff", .6) + oval(9, -10, 4, 4, "#fff", .6))


def coin(radius):
    return oval(0, 0, radius, radius, "#e0a231") + oval(0, 0, radius * .82, radius * .82, YELLOW) + star(radius * .5, "#e0a231")


# --- The stand
def stripes(shape):
    return "".join(f'<path d="M{x} {shape}Z" fill="{CREAM if x % 128 else RED}"/>' for x in range(-384, 1408, 64))


for name, pond, light in (("day", "pond.svg", ""), ("evening", "pond.svg", box(-384, 0, 1792, 768, "#f08a4b", 0, .28)), ("night", "pond-night.png", "")):
    backdrop(f"images/backgrounds/{name}.jpg", mirrored(borrowed(pond, 0, -60, 1024, 768)) + light + box(-8, 0, 24, 768, WOOD, 0) +
             box(1008, 0, 24, 768, WOOD, 0) + stripes("0h64v56a32 26 0 0 1-64 0"))
draw("images/roof.png", 768, 384, stripes("0h64v384h-64") + box(150, 100, 468, 220, WOOD, 30) + box(162, 112, 444, 196, CREAM, 22) +
     at(384, 206, bun(True) + dressing("mustard"), 1.9))
clock_frames("images/UI/timer.png", "images/UI/timer_alarm.png")
draw("images/UI/bar_empty.png", 420, 56, box(0, 0, 420, 56, WOOD, 28) + box(6, 6, 408, 44, CREAM, 22))
draw("images/UI/bar_full.png", 360, 32, box(0, 0, 360, 32, "#efb849", 16) + line("M16 10H344", "#fbe39a", 5))
draw("images/UI/coin.png", 72, 72, at(36, 36, coin(35)))
draw("images/UI/level.png", 72, 72, oval(36, 36, 35, 35, BLUE) + oval(36, 36, 29, 29, CREAM))
card("images/UI/popup.png", words(265, 110, 64, "Level") + at(130, 255, bun(True) + dressing("ketchup"), .9, -10) +
     at(470, 250, soda(GREEN), 1.1, 8))
go_button("images/UI/go.png")
burst("particles/hotDogSuccessCoins.plist", "0.98,0.8,0.3", gravity=-500)

# --- Customers and their orders
for kind in FURS:
    for mood in "normal", "happy", "angry", "veryAngry":
        draw(f"images/customers/{kind}_{mood}.png", 240, 300, animal_body(kind) + animal_head(kind, mood))
draw("images/customers/eyesOpened.png", 240, 300, eyes())
draw("images/customers/eyesClosed.png", 240, 300, eyes(False))
draw("images/customers/bubble.png", 250, 128, box(2, 7, 246, 98, "#2d4a5c", 36, .2) + box(2, 2, 246, 98, "#e4f1f2", 36) +
     shape("M106 96h38l-19 26Z", "#e4f1f2"))
draw("images/customers/heart.png", 34, 32, f'<path d="M17 29C-6 14 5-4 17 8 29-4 40 14 17 29Z" fill="{RED}" stroke="#fff" stroke-width="2"/>')
for toppings in (), ("ketchup",), ("mustard",), ("ketchup", "mustard"), ("mayo",):
    draw(f"images/orders/{'_'.join(('hotdog',) + toppings)}.png", 150, 76,
         at(75, 38, bun(True) + "".join(map(dressing, toppings)), .86))
for name, colour in SODAS.items():
    draw(f"images/orders/{name}.png", 48, 88, at(24, 45, soda(colour), .7))

# --- The counter
making = "images/hotdogMaking/"


def counter(height, plate, board):
    """1792 wide. The plate and the board lie around these points."""
    cloth = "".join(box(x, 22, 32, height - 22, "#f3dcb4", 0, .6) for x in range(-368, 1408, 64)) + \
            "".join(box(-384, y, 1792, 32, "#f3dcb4", 0, .6) for y in range(54, height, 64))
    return (box(-384, 0, 1792, height, "#fdf1d6", 0) + cloth + box(-384, 0, 1792, 22, WOOD, 0) +
            at(*plate, oval(0, 3, 104, 40, BLUE) + oval(0, 0, 92, 32, CREAM)) + at(*board, box(-100, -56, 200, 116, "#c79a68", 26) + box(-100, -60, 200, 112, "#dcb583", 26)))


draw(making + "counter.png", 1792, 310, at(384, 0, counter(310, (255, 87), (485, 186))))
planks = (box(0, 476, 768, 368, "#dcb583", 0) + "".join(line(f"M{x} 476v368", "#c79a68", 3) for x in range(64, 768, 128)) + box(0, 476, 768, 22, WOOD, 0) +
         line("M0 540q192 70 384 0 192 70 384 0", WOOD, 3) +
         "".join(shape(f"M{26 + 76 * i} {y}h38l-19 42Z", colour, 4) for i, (y, colour) in enumerate(zip((553, 567, 573, 568, 554) * 2, (RED, YELLOW, GREEN, BLUE, ORANGE) * 2))))
draw(making + "tallCounter.png", 768, 844, counter(480, (125, 336), (275, 126)) + planks)
draw(making + "grill.png", 220, 126, box(0, 0, 220, 126, "#55596e", 26) + box(12, 12, 196, 102, "#3b3548", 16) +
     "".join(oval(34 + i * 30, 44 + i % 2 * 38, 20, 17, (RED, ORANGE)[i % 3 == 1]) for i in range(6)) +
     line("".join(f"M{x} 16v94" for x in range(32, 200, 26)), "#b9bccb", 5))
for name, food in (("hotDogNotReady", sausage("#f2a9a0")), ("HD_stage1", sausage(stripes="#8f3f28")),
                   ("HD_stage2", sausage("#4a3a36", "#2b211f")), ("HD_stage3", puff("#b9bccb"))):
    draw(making + name + ".png", 156, 68, at(78, 34, food))
draw(making + "emptyBunOpen.png", 184, 90, at(92, 45, bun(False)))
draw(making + "bunFull.png", 184, 90, at(92, 45, bun(True)))
for name, (colour, _) in DRESSINGS.items():
    draw(making + name + ".png", 184, 90, at(92, 45, dressing(name)))
    draw(making + name + "Bottle.png", 56, 140, shape("M28 5l-8 30h16Z", WOOD, 4) + box(12, 30, 32, 14, WOOD, 4) +
         f'<rect x="3" y="42" width="50" height="95" rx="16" fill="{colour}" stroke="#00000030" stroke-width="3"/>' +
         oval(28, 92, 16, 20, "#e4f1f2") + shape("M28 80q14 20 0 22-14-2 0-22Z", colour, 2))
for name, colour in SODAS.items():
    draw(making + name + ".png", 62, 124, at(31, 63, soda(colour)))
front = shape("M8 26q47 22 94 0l-10 104q-37 14-74 0Z", BLUE) + line("M34 56l3 62M55 59v62M76 56l-3 62", "#5f97a8")
draw(making + "trashCan.png", 110, 144, oval(55, 24, 51, 18, "#5f97a8") + oval(55, 25, 42, 12, "#35566a") + front)
draw(making + "trashFront.png", 110, 144, front)

# --- Sounds
for name, samples in {
        "success": notes("G5 C6 E6"), "failure": notes("E4 C4", .16), "general_button1": click(), "clock_1_sec": tick(),
        "new_costumer_arrive": notes("E6 C6", .18, .8), "costumer_leaving": notes("G4 E4 C4", .1, .3),
        "Losing_heart": blob(620, 260, .35), "dressing_picking": blob(300, 520), "trash": mix(.4, (0, thump(190)), (0, hiss(.3, .3, 14))),
        "pick_up_soda": mix(.4, (0, blob(500, 1100, .08)), (.1, blob(700, 1400, .08)), (0, hiss(.4, .9, 9))),
        "squeez_bottle": mix(.4, (0, hiss(.3, .15, 6)), (0, blob(420, 180, .3))), "poof": hiss(.5, .12, 8),
        "put_bun_in_hot_dog": mix(.3, (0, thump(240, .15)), (.05, blob(300, 700)))}.items():
    save(f"sounds/{name}.mp3", samples)
save("sounds/sizeling_sound.mp3", hiss(1.5, .85), "highpass", "2500", "tremolo", "17", "50", "gain", "-n", "-22")
for kind, text in ("duck", "Thank you!"), ("frog", "Yummy!"), ("owl", "How kind of you!"), ("rabbit", "Delicious!"):
    speak(f"sounds/thanks_{kind}.mp3", text)

# --- Upright, the counter has two rows.
upright_scene("VodiradOdovCustomer.zvbi", {"m_customerPlaceholder": "128,110"})
upright_scene("hotdogServing.zvbi", {
    "counter": {"image": "miniGames/serving/" + making + "tallCounter.png", "pos": "384,38"}, "m_trashCan": "75,340", "m_trashFront": "75,340", "m_grill": "345,118", "m_grillPlacementHolder": "345,118",
    "m_hotDogPlacementHolder": "125,123", "m_hotDog": "125,123", "m_bun": "275,338", "m_ketchupBottle": "480,342", "m_mustardBottle": "580,342",
    "m_mayoBottle": "680,342", "m_redDrink": "530,124", "m_greenDrink": "615,124", "m_yellowDrink": "700,124"})
upright_scene("genericServing.zvbi", {
    "m_backgroundPlaceHolder": "384,640", "roof": {"image": "miniGames/serving/images/roof.png", "pos": "384,1216"},
    **{f"m_customerLocation{i}": {"pos": f"{256 * i},460", "size": "256,360"} for i in range(3)},
    "level": "722,892", "m_currentLevel": "722,892", "bar_empty": "336,982", "m_progressBarPlaceHolder": "174,966", "m_coin": "136,982",
    "m_timerFrame": "668,980", "m_digitalTimer": "691,982", "m_blockingView": {"pos": "0,-384", "size": "768,1792"},
    "m_startPopupPlaceHolder": "384,560", "m_debugWin": "550,880", "m_debugLoose": "640,880"})
