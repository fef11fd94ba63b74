from kit import *

MICROPHONE = '<rect x="-7" y="-28" width="14" height="32" rx="7" fill="#fff"/><path d="M-21-2a21 21 0 0 0 42 0M0 20v10" stroke-width="7"/>'
picture("record.png", badge(112, "#d9705a", MICROPHONE))
picture("again.png", badge(112, "#e99a62", MICROPHONE))
picture("stop.png", badge(112, "#4a6c96", '<path d="M-16-16h32v32h-32Z" fill="#fff"/>'))
BALLOON = '''<path d="M34 4H76a30 30 0 0 1 0 60H50L26 84 32 64A30 30 0 0 1 34 4Z" fill="#fdfaf2" stroke="#7db4c4" stroke-width="4" stroke-linejoin="round"/>
    <path d="M33 28v12M44 20v28M55 26v16M66 17v34M77 28v12" stroke="#e99a62" stroke-width="6" stroke-linecap="round"/>'''
picture("balloon.png", svg(110, 88, BALLOON))
picture("door.png", svg(128, 128, f'''<image href="../../pictures/frog.svg" y="40" width="104" height="87"/>
    <g transform="translate(56 0) scale(.65)">{BALLOON}</g>'''))
picture("tip.png", svg(200, 200, '''<circle cx="100" cy="100" r="84" fill="#fdfaf2" fill-opacity=".35" stroke="#efb849"
    stroke-width="14" stroke-dasharray="26 18" stroke-linecap="round"/>'''))
picture("help.png", badge(112, "#efb849", '<path d="M-14-13a14 14 0 1 1 20 13q-6 3-6 10M0 25v1" stroke-width="9"/>'))
save("listen.ogg", mix(.45, (0, pluck("C5", .5, .25)), (.15, pluck("G5", .5, .3))))
save("heard.ogg", mix(.3, (0, pluck("G5", .3, .15)), (.1, pluck("C5", .3, .2))), "gain", "-n", "-16")
speak("words.ogg", "Say something. They say it back!")
