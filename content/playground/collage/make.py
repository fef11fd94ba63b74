from kit import *


def button(name, colour, sign):
    round_button(name, colour, f'<path d="{sign}" transform="scale(1.25)" stroke-width="6"/>')


button("camera.png", "#7db4c4", "M-22-11h11l4-7h14l4 7h11v29h-44ZM0-3a6 6 0 1 0 .1 0Z")
button("menu.png", "#8d90b4", "M-16-13h32M-16 0h32M-16 13h32")
button("cancel.png", "#d9705a", "M-14-14 14 14M14-14-14 14")
button("save.png", "#6fae7c", "M-17 1-5 14 18-13")
button("retake.png", "#e99a62", "M15 8A17 17 0 1 1 12-12M15-22v13H2")
button("home.png", "#efb849", "M-20 0 0-19 20 0M-14-3v21h28V-3")
button("mail.png", "#7db4c4", "M-21-14h42v28h-42ZM-21-14 0 4l21-18")
picture("basket.png", svg(120, 120, '''<path d="M14 30h92l-11 84H25Z" fill="#c39a6b"/><rect x="6" y="20" width="108" height="16" rx="8" fill="#8a6a4f"/>
    <path d="M38 46l4 58M60 46v58M82 46l-4 58" stroke="#8a6a4f" stroke-width="5" stroke-linecap="round"/>'''))
picture("door.png", svg(128, 128, '''<circle cx="64" cy="64" r="56" fill="none" stroke="#7db4c4" stroke-width="5" stroke-dasharray="13 9"/>
    <image href="../../pictures/frog.svg" x="16" y="22" width="96" height="80" transform="rotate(-20 64 64)"/>'''))
speak("words.ogg", "Move us, turn us, make us big!")
