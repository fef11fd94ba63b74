from kit import *

for name in "frog", "snail", "mushrooms", "butterfly", "owl":
    speak(f"{name}.ogg", f"Where {'are' if name.endswith('s') else 'is'} the {name}?")
speak("words.ogg", "Tap the green button. Who is hiding here?")
picture("door.png", svg(128, 128, '''
    <path d="M84 84 114 114" stroke="#8a6a4f" stroke-width="14" stroke-linecap="round"/>
    <circle cx="56" cy="56" r="44" fill="#dff0f2" stroke="#7db4c4" stroke-width="9"/>
    <image href="../things/snail.png" x="23" y="21" width="66" height="66"/>'''))
