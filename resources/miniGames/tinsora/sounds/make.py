import plistlib
from arcade_art import *

with open("../config.plist", "rb") as file:
    config = plistlib.load(file)

SAID = {"color_brush": "any colour you like", "magic_wand": "magic wand", "bg_colors": "colours"}
for position in config["brushColors"]:
    name = config["colors"][position]["name"]
    speak(f"painter/ColorNames/{name}.mp3", SAID.get(name, name))
for name in (category["name"] for category in config["drawingCategories"] if category["name"] != "clear"):
    speak(f"drawing_selection_screen/{name}.mp3", SAID.get(name, name))
for name in (texture["name"] for texture in config["brushTextures"]):
    speak(f"more_brushes_modal/{name}_texture.mp3", name)
speak("painter/shake_to_paint.mp3", "Shake, or tap, to paint with fireworks!")

for name, tones in {
    "painter/bucket_select": "C4 G4", "painter/brush_select": "E5 G5", "painter/textures_select": "D5 F5 A5",
    "painter/gallery_select": "C5 E5 G5", "painter/backgrounds_select": "G4 B4 D5", "painter/stickers_select": "G5 C6",
    "painter/brushesType_select": "F5 A5 C6", "painter/info_select": "A4", "painter/save": "C5 E5 G5 C6",
    "painter/select_draw": "G5 E6", "painter/pick_category": "D5 G5", "painter/back_button": "G5 D5",
    "painter/paint_down": "G5 E5 C5", "painter/ColorNames/select_color": "A5", "more_brushes_modal/select_brush": "E5 A5",
    "brushes_type_modal/select_brush": "D5 A5", "sfx/open_app": "C5 G5 E5 C6", "sfx/buy_button_sound": "A4 E5",
    "painter/stickers/star": "E6 G6 C7", "painter/stickers/sun": "C5 G5 C6",
    **{f"sfx/sfx{i}": tone for i, tone in enumerate("C5 D5 E5 G5 A5".split())},
}.items():
    save(name + ".mp3", notes(tones))
for name, samples in {
    "color_bar_up": blob(300, 700, .2), "color_bar_down": blob(700, 300, .2), "trash": hiss(.5, .3, 6),
    "stickerTrash": mix(.6, (0, blob(700, 160, .3)), (.28, thump())), "drop_color": splash(),
    "camera": mix(.3, (0, hiss(.06, .8, 40)), (.12, hiss(.1, .5, 30))), "firework_shoot": blob(500, 1700, .6), "firework_boom": boom(),
    "stickers/pip": voice(lambda t: 520 - 160 * t, .25, ((1100, 400), (2400, 500))),
    "stickers/frog": voice(lambda t: 130 + 50 * t, .35, ((500, 250), (1300, 300)), 28),
    "stickers/owl": voice(lambda t: 400 - 40 * t, .5, ((400, 150),)),
    **{f"drop_anim_{i}": blob(1100 + 120 * i, 350 + 40 * i, .8) for i in range(5)},
}.items():
    save(f"painter/{name}.mp3", samples)
save("sfx/eraser_sfx.mp3", mix(.4, (0, hiss(.15, .15, 8)), (.18, hiss(.15, .25, 8))))
