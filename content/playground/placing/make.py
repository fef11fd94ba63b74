from kit import *

speak("words.ogg", "Tap the green button, and find the shadows!")
speak("how.ogg", "Drag each one onto its shadow.")
picture("door.png", svg(128, 128, '''<filter id="dark"><feColorMatrix values="0 0 0 0 .03 0 0 0 0 .07 0 0 0 0 .1 0 0 0 1 0"/></filter>
    <image href="../things/fish.png" x="40" y="2" width="84" height="84" filter="url(#dark)"/>
    <image href="../things/fish.png" x="4" y="46" width="84" height="84"/>'''))
