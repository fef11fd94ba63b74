from kit import *

quack = voice(lambda p: 330 - 90 * p, .17, ((1150, 420), (2600, 500)))
save("quack.ogg", mix(.5, (0, quack), (.21, quack)))
for name, note in ("low", "C4"), ("middle", "E4"), ("high", "G4"):
    croak = voice(lambda p: pitch(note) * (.94 + .08 * p), .3, ((700, 350), (1500, 400)), 42)
    save(f"frog-{name}.ogg", mix(.8, (0, croak), (.3, croak), (0, pluck(note, .5, .7))))
save("hoot.ogg", mix(1.3, (0, voice(lambda p: 350 - 20 * p, .3, ((350, 160),))),
                 (.42, voice(lambda p: 370 - 60 * p * p, .75, ((350, 160),)))))
save("splash.ogg", mix(1.3, (0, splash()), (.28, blob(300, 800)), (.45, blob(420, 980)), (.58, blob(520, 1200, .1))))
save("bubble.ogg", mix(.5, (0, blob(280, 760)), (.14, blob(380, 1000)), (.26, blob(520, 1300, .1))))
knock = sound(.14, lambda t: math.sin(2 * math.pi * 165 * t) * math.exp(-t * 42) +
              .4 * math.sin(2 * math.pi * 420 * t) * math.exp(-t * 90))
save("knock.ogg", mix(.9, (.02, knock), (.22, knock), (.42, knock)))
save("chime.ogg", mix(1.3, *((i * .07, pluck(note, .4, .9)) for i, note in enumerate(("G5", "C6", "E6", "G6")))))
save("plink.ogg", mix(.6, (0, pluck("E5", .6, .4)), (.08, pluck("A5", .6, .5))))

save("day.ogg", tune("E5 . G5 . A5 G5 E5 . | C5 . E5 . D5 . C5 . | A4 . C5 . F5 E5 C5 . | D5 . . B4 D5 . G4 . |"
                     "E5 . G5 . A5 G5 E5 . | G5 . B5 . A5 G5 E5 . | F5 E5 D5 . G5 . D5 . | C5 . . . E5 G5 . .",
                     "C3 . G3 . E4 . G3 . | A2 . E3 . C4 . E3 . | F2 . C3 . A3 . C3 . | G2 . D3 . B3 . D3 . |"
                     "C3 . G3 . E4 . G3 . | E3 . B3 . G4 . B3 . | F2 . C3 . G2 . D3 . | C3 . G3 . E4 . . .",
                 step=.27, ring=1.2), "gain", "-n", "-13")
save("night.ogg", tune("C5 . A4 . F4 . | A4 . . . . . | D5 . Bb4 . F4 . | G4 . . . . . |"
                   "A4 . C5 . F5 . | E5 . D5 . . . | Bb4 . G4 . E4 . | F4 . . . . . |"
                   "C5 . A4 . F4 . | A4 . . . D5 . | C5 . Bb4 . G4 . | A4 . . . . . |"
                   "D5 . C5 . A4 . | G4 . Bb4 . . . | A4 . G4 . E4 . | F4 . . . . .",
                   "F3 . C4 . A4 . | D3 . A3 . F4 . | Bb2 . F3 . D4 . | C3 . G3 . E4 . |"
                   "F3 . C4 . A4 . | D3 . A3 . F4 . | C3 . G3 . E4 . | F3 . C4 . . . |"
                   "F3 . C4 . A4 . | D3 . A3 . F4 . | C3 . G3 . E4 . | F3 . C4 . A4 . |"
                   "Bb2 . F3 . D4 . | G2 . D3 . Bb3 . | C3 . G3 . E4 . | F3 . C4 . . .",
                   step=.36, ring=1.9), "gain", "-n", "-14")
