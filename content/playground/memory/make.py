from kit import *


def card(name, fill, thread, body=""):
    picture(name, svg(200, 200, f'''
        <rect x="4" y="4" width="192" height="192" rx="26" fill="{fill}" stroke="#2d4a5c" stroke-opacity=".3" stroke-width="4"/>
        <rect x="14" y="14" width="172" height="172" rx="18" fill="none" stroke="{thread}" stroke-width="3"
              stroke-dasharray="9 8" stroke-linecap="round"/>{body}'''))


card("front.png", "#dff0f2", "#7db4c4")
card("back.png", "#3b5785", "#fbdf8c", '<image href="../../pictures/moon.svg" x="30" y="30" width="140" height="140"/>')
picture("glow.png", svg(270, 270, '''<filter id="soft"><feGaussianBlur stdDeviation="8"/></filter>
    <rect x="20" y="20" width="230" height="230" rx="40" fill="#f9c53f" filter="url(#soft)"/>'''))
picture("door.png", svg(128, 128, '''
    <image href="back.png" x="4" y="26" width="72" height="72" transform="rotate(-12 40 62)"/>
    <g transform="rotate(10 88 76)"><image href="front.png" x="50" y="38" width="72" height="72"/>
    <image href="../things/fish.png" x="58" y="46" width="56" height="56"/></g>'''))
speak("pairs.ogg", "Find two cards that are the same.")
speak("words.ogg", "Tap the green button, and find the pairs!")
