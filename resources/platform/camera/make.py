"""The bar and the buttons of the image editor and the camera."""
from kit import *


def button(name, colour, sign):
    picture(name, svg(96, 82, f'''<g transform="translate(48 40)">
        <circle cy="3" r="36" fill="#2d4a5c" opacity=".25"/><circle r="35" fill="{colour}"/>
        <circle r="30" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="2.500" stroke-dasharray="6 5.800"/>
        <path d="{sign}" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/></g>'''))


picture("bar.png", svg(1024, 82, '''<rect width="1024" height="82" fill="#fdf1d6"/>
    <path d="M0 5H1024" stroke="#e99a62" stroke-width="3" stroke-dasharray="10 8"/>'''))
button("ok_button.png", "#6fae7c", "M-14 1-4 12 15-11")
# The editor shows "back_press.png" at rest, and "back.png" under a finger.
button("back_press.png", "#e99a62", "M15 0H-13M-3-12-15 0-3 12")
button("back.png", "#c96a33", "M15 0H-13M-3-12-15 0-3 12")
# The device's own camera screen, when a picture is taken together.
button("wu_image_picker_take.png", "#7db4c4", "M-16-7h7l3-6h12l3 6h7v20h-32Z")
button("wu_image_picker_back.png", "#e99a62", "M15 0H-13M-3-12-15 0-3 12")
button("wu_image_picker_switch.png", "#8d90b4", "M-14-7h26l-6-7M14 7h-26l6 7")
save("../../sounds/button_tap_new.mp3", blob(520, 760, .08))
save("../../sounds/buy_more_info_menu_sfx.mp3", mix(.6, (0, pluck("C5", ring=.4)), (.08, pluck("G5", ring=.4))))
