"""The buttons of the first page, and the panel on which the text is read aloud."""
from kit import *

MODES = {
    "readToMe": ("#e99a62", '<path d="M-26-9h10l16-14v46l-16-14h-10Z" fill="#fff" stroke-width="5"/><path d="M13-12q9 12 0 24" stroke-width="6"/>',
                 "Read to me", "Lies mir vor"),
    "readMyself": ("#6fae7c", '<path d="M0-15C-9-23-20-23-29-20V20C-20 17-9 17 0 25 9 17 20 17 29 20V-20C20-23 9-23 0-15V23" stroke-width="7"/>',
                   "Read it myself", "Ich lese selbst"),
    "playByItself": ("#4a6c96", '<path d="M-13-21 23 0-13 21Z" fill="#fff"/>', "Play by itself", "Von allein"),
    "playground": ("#d9705a", '<path d="M-19 26V-6a19 19 0 0 1 38 0V26Z" fill="#fff"/><circle cx="9" cy="8" r="5" fill="#d9705a" stroke="none"/>',
                   "Playground", "Spielplatz"),
}
for name, (colour, sign, english, german) in MODES.items():
    for folder, words in ("", english), ("../de.lproj/reading/", german):
        picture(f"{folder}{name}.png", svg(330, 92, f'''<rect x="30" y="15" width="298" height="68" rx="34" fill="#2d4a5c" opacity=".22"/>
            <rect x="30" y="10" width="298" height="68" rx="34" fill="#fdfaf2"/>{badge(92, colour, sign)}{lettering(words, 204, 56, 34)}'''))

MICROPHONE = '<rect x="-7" y="-28" width="14" height="32" rx="7" fill="#fff"/><path d="M-21-2a21 21 0 0 0 42 0M0 20v10" stroke-width="7"/>'
PLAY, STOP = '<path d="M-13-21 23 0-13 21Z" fill="#fff"/>', '<path d="M-16-16h32v32h-32Z" fill="#fff"/>'
for name, size, colour, sign in (
        ("play", 72, "#6fae7c", PLAY), ("stop", 72, "#e99a62", STOP), ("playsByItself", 72, "#b4b6cc", PLAY),
        ("fold", 72, "#7db4c4", '<path d="M-22 10 0-12 22 10" stroke-width="12"/>'),
        ("microphone", 58, "#d9705a", MICROPHONE), ("record", 68, "#d9705a", '<circle r="18" fill="#fff"/>'),
        ("recording", 68, "#d9705a", STOP), ("narrator", 68, "#b4b6cc", ""),
        ("myVoice", 68, "#6fae7c", '<path d="M-22 2-7 18 23-17" stroke-width="12"/>')):
    picture(name + ".png", badge(size, colour, sign))
picture("glow.png", svg(72, 72, '<circle cx="36" cy="35" r="34" fill="#f9d366" opacity=".7"/>'))
picture("frame.png", svg(460, 110, '<rect width="460" height="110" rx="14" fill="#fdfaf2"/>'))
picture("tab.png", svg(160, 80, '<rect y="-40" width="160" height="118" rx="34" fill="#fdfaf2"/>'))
