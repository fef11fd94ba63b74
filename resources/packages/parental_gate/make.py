from kit import *

PICTURES = "../../../content/pictures"
picture("Gate_ReadAndTap_BG.png", svg(760, 420, '''
    <rect x="6" y="16" width="748" height="398" rx="44" fill="#16203f" opacity=".35"/>
    <rect x="6" y="6" width="748" height="398" rx="44" fill="#fdfaf2"/>
    <path d="M6 130V50Q6 6 50 6H710Q754 6 754 50V130C640 112 560 146 440 128S160 112 6 130Z" fill="#4f9fb5"/>
    <g fill="#a9dcdc"><circle cx="700" cy="170" r="9"/><circle cx="722" cy="200" r="5"/><circle cx="50" cy="370" r="8"/></g>'''))
picture("Gate_Close.png", svg(80, 80, f'<image href="{PICTURES}/close.svg" width="80" height="80"/>'))
picture("Gate_Star.png", svg(48, 48, f'<image href="{PICTURES}/twinkle.svg" width="48" height="48"/>'))

arms = "".join(f'<path d="M{110 + side * a} 120q{side * b} {c} {side * d} {e}" fill="none" stroke="{colour}" '
               'stroke-width="22" stroke-linecap="round"/>'
               for a, b, c, d, e, colour in ((40, 30, 44, 56, 10, "#7b7ea6"), (10, -8, 56, 8, 84, "#7b7ea6"),
                                             (34, 8, 62, 50, 58, "#8d90b4"), (20, 0, 60, 28, 78, "#8d90b4"))
               for side in (-1, 1))
picture("Gate_Octopus.png", svg(220, 220, arms + '''
    <ellipse cx="110" cy="78" rx="66" ry="68" fill="#9a9dc6"/>
    <g fill="#c0c2e2"><circle cx="86" cy="34" r="7"/><circle cx="108" cy="24" r="4"/><circle cx="138" cy="38" r="5"/></g>
    <g fill="#fff"><circle cx="86" cy="80" r="16"/><circle cx="134" cy="80" r="16"/></g>
    <g fill="#46362f"><circle cx="88" cy="82" r="8"/><circle cx="132" cy="82" r="8"/></g>
    <g fill="#f4a88c" opacity=".8"><circle cx="66" cy="104" r="9"/><circle cx="154" cy="104" r="9"/></g>
    <path d="M96 108q14 14 28 0" fill="none" stroke="#46362f" stroke-width="5" stroke-linecap="round"/>'''))

save("Gate_tap_lock.mp3", mix(.3, (0, blob(320, 900))))
save("Gate_Close.mp3", mix(.4, (0, pluck("E5", .5, .3))))
save("Gate_success.mp3", mix(1, *((i * .08, pluck(note, .4, .7)) for i, note in enumerate(("C5", "E5", "G5", "C6")))))
save("Gate_failure.mp3", mix(.8, (0, pluck("E4", .5, .4)), (.18, pluck("C4", .5, .6))))
