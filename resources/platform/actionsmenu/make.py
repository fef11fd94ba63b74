"""The menu of settings. The marks of the sound button lie on it, 5, 10 and 15 points to the right."""
from kit import *

ENVELOPE = '<rect x="-28" y="-19" width="56" height="40" rx="5" stroke-width="7"/><path d="M-26-15 0 6 26-15" stroke-width="7"/>'
for name, colour, sign in (
        ("open", "#4a6c96", '<path d="M-22-18H22M-22 0H22M-22 18H22"/>'),
        ("close", "#d9705a", '<path d="M-17-17 17 17M17-17-17 17" stroke-width="12"/>'),
        ("mail", "#7db4c4", ENVELOPE),
        ("camera", "#8d90b4", '<path d="M-29-14h14l6-9h18l6 9h14v37h-58Z" stroke-width="7"/><circle cy="3" r="9" stroke-width="7"/>'),
        ("info", "#7db4c4", '<path d="M0-5V25M0-24v.1" stroke-width="13"/>'),
        ("rate_us", "#efb849", '<path d="M0-29 9-11 29-8 14 6 18 26 0 16-18 26-14 6-29-8-9-11Z" fill="#fff" stroke-width="5"/>'),
        ("sound", "#6fae7c", '<path d="M-32-9h10l16-14v46l-16-14h-10Z" fill="#fff" stroke-width="5"/>'),
        ("home", "#e99a62", '<path d="M-28-2 0-27 28-2M-19-6V24H19V-6"/>'),
        ("pages", "#7db4c4", '<path d="M0-15C-9-23-20-23-29-20V20C-20 17-9 17 0 25 9 17 20 17 29 20V-20C20-23 9-23 0-15V23" stroke-width="7"/>'),
        ("games", "#5b9a78", '<rect x="-24" y="-24" width="48" height="48" rx="10" stroke-width="7"/><path d="M-10-10v.1M0 0v.1M10 10v.1"/>'),
        ("more_apps", "#c98bb0", '<path d="M-14-14v.1M14-14v.1M-14 14v.1" stroke-width="21"/><path d="M14 4v20M4 14h20" stroke-width="7"/>'),
        ("language", "#8d90b4", '<g stroke-width="5"><circle r="28"/><ellipse rx="12" ry="28"/><path d="M-28 0H28"/></g>')):
    picture(f"am_{name}.png", badge(82, colour, sign))

for number, high in enumerate((5, 9, 13), 1):
    picture(f"am_sound_wave_{number}.png", svg(32, 40, f'''<path d="M{11 + number} {17 - high}q{high * .6} {high} 0 {2 * high}"
        fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round"/>'''))
picture("am_sound_x.png", svg(64, 64, '<path d="M38 24 51 37M51 24 38 37" stroke="#fff" stroke-width="5" stroke-linecap="round"/>'))
picture("am_background.png", svg(100, 752, '''<rect x="2" y="2" width="96" height="800" rx="48" fill="#fdf1d6"/>
    <rect x="6" y="6" width="88" height="800" rx="44" fill="none" stroke="#e99a62" stroke-width="2" stroke-dasharray="8 7"/>'''))
picture("am_blocking_view.png", svg(64, 48, '<rect width="64" height="48" fill="#1d2f4c" opacity=".4"/>'))
save("am_button_tap.mp3", mix(.35, (0, blob(420, 900, .08)), (.04, pluck("A5", .5, .3))))
