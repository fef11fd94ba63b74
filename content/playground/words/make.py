from kit import *

speak("words.ogg", "Tap the green button, and learn to spell!")
picture("door.png", svg(128, 128, '''<image href="../../pictures/owl.svg" x="26" width="76" height="86"/>
    <text x="64" y="118" text-anchor="middle" font-family="Comic Neue" font-weight="bold" font-size="42"
          fill="#d9705a">OWL</text>'''))

# The player looks for the names of letters here, in the book that wants them spoken.
for letter, name in dict(f="eff", g="gee", l="ell", n="en", o="oh", r="are", s="ess", u="you", w="double you").items():
    speak(f"../../platform/games/puzzle/letters/letter_{letter}.mp3", name)
