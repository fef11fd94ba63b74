"""The menu of languages. Each book brings the icons of its own: language/CODE/lang_icon.png, about 160 x 160."""
from kit import *

picture("lang_background.png", svg(666, 384, '''<rect width="666" height="384" rx="36" fill="#fdfaf2"/>
    <rect x="10" y="10" width="646" height="364" rx="28" fill="none" stroke="#e99a62" stroke-width="3" stroke-dasharray="10 8"/>'''))
picture("lang_glow.png", svg(190, 190, '''<circle cx="95" cy="93" r="81" fill="none" stroke="#f9d366" stroke-width="20" opacity=".4"/>
    <circle cx="95" cy="93" r="77" fill="none" stroke="#efb849" stroke-width="8"/>'''))
picture("lang_left.png", badge(76, "#e99a62", '<path d="M10-22-12 0 10 22" stroke-width="12"/>'))
picture("lang_right.png", badge(76, "#e99a62", '<path d="M-10-22 12 0-10 22" stroke-width="12"/>'))
picture("lang_close.png", badge(84, "#d9705a", '<path d="M-17-17 17 17M17-17-17 17" stroke-width="12"/>'))
save("lang_open.mp3", mix(.8, *((i * .09, pluck(note, .4, .6)) for i, note in enumerate(("E5", "G5", "C6")))))
save("lang_button_tap.mp3", mix(.4, (0, pluck("E5", .6, .3)), (.07, pluck("A5", .6, .3))))
