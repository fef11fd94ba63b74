from kit import *

speak("words.ogg", "Look well, then tap the green button!")
speak("how.ogg", "Remember where they are!")
picture("door.png", svg(128, 128, '''<image href="../things/flower.png" y="20" width="96" height="96"/>
    <text x="102" y="78" text-anchor="middle" font-family="Comic Neue" font-weight="bold" font-size="84"
          fill="#3b5785">?</text>'''))
