from kit import *

PICTURES = "../../../../content/pictures"
STAR = "M0-48 14-18 47-14 23 9 29 42 0 26-29 42-23 9-47-14-14-18Z"

# The corners of the panel keep their shape, so all that is drawn stands in them; the rest lies on it as pictures
# of its own. On a narrow panel there is no room for twinkles beside Pip.
picture("rating_panel.png", svg(800, 540, f'''
    <rect x="10" y="20" width="780" height="510" rx="56" fill="#16203f" opacity=".35"/>
    <rect x="10" y="10" width="780" height="510" rx="56" fill="#3b5785"/>
    <rect x="28" y="28" width="744" height="474" rx="42" fill="none" stroke="#fbdf8c" stroke-width="4"
          stroke-dasharray="12 10" stroke-linecap="round"/>
    <image href="{PICTURES}/moon.svg" x="60" y="46" width="130" height="130"/>''' + "".join(
    f'<image href="{PICTURES}/twinkle.svg" x="{x}" y="{y}" width="{size}" height="{size}"/>'
    for x, y, size in ((630, 140, 26), (70, 400, 32), (700, 420, 30)))))
PIP = f'<image href="{PICTURES}/pip.svg" x="82" width="165" height="154"/>'
picture("rating_pipAlone.png", svg(346, 154, PIP))
picture("rating_pip.png", svg(346, 154, PIP + f'''<image href="{PICTURES}/twinkle.svg" y="44" width="30" height="30"/>
    <image href="{PICTURES}/twinkle.svg" x="310" y="34" width="36" height="36"/>'''))
picture("rating_star.png", svg(132, 132, f'<image href="{PICTURES}/star.svg" width="132" height="132"/>'))
picture("rating_hollow.png", svg(132, 132, f'''<path d="{STAR}" fill="#2b4169" stroke="#2b4169" stroke-width="14"
    stroke-linejoin="round" transform="translate(66 66) scale(.8)"/>'''))
picture("rating_close.png", svg(96, 96, f'<image href="{PICTURES}/close.svg" width="96" height="96"/>'))
picture("rating_particle.png", svg(32, 32, f'<path d="{STAR}" fill="#fff" transform="translate(16 17) scale(.32)"/>'))

for stars, words in enumerate(("You did it!", "Good work!", "Well done!", "Very good!", "Wonderful!"), 1):
    picture(f"rating_welldone{stars}.png", svg(460, 110, f'''
        <text x="230" y="78" text-anchor="middle" font-family="Comic Neue" font-weight="bold" font-size="78"
              fill="#d9705a" stroke="#fdfaf2" stroke-width="16" stroke-linejoin="round"
              paint-order="stroke">{words}</text>'''))
    speak(f"rating_welldone_sound{stars}.mp3", words)


def chord(*notes):
    return mix(1.2, *((i * .08, pluck(note, .5, .8)) for i, note in enumerate(notes)))


save("rating_open_sound.mp3", chord("C5", "E5", "G5", "C6"))
save("rating_close_sound.mp3", chord("G5", "E5", "C5"))
save("star_flying.mp3", blob(500, 1500, .4), "gain", "-n", "-16")
save("star_in_place.mp3", pluck("E6", ring=.6))

for name, settings in (("starsTail", dict(duration=-1, totalCount=40, emissionRate=70, life=.5, speed=30)),
                       ("starsExplosion", dict(duration=.1, totalCount=30, emissionRate=400, life=.7, speed=380))):
    particles(f"{name}.plist", "rating_particle.png", angleVar=180, speedVar=settings["speed"] / 3, startSize=36,
              endSize=10, startColor="1,0.88,0.5,1", endColor="1,0.95,0.8,0", **settings)
