from kit import *

for number, word in enumerate("one two three four five six seven eight nine ten".split(), 1):
    speak(f"{number}.ogg", f"{word}!")
    picture(f"{number}.png", svg(76, 76, f'''
        <circle cx="38" cy="38" r="35" fill="#efb849" stroke="#fff" stroke-width="5"/>
        <text x="38" y="54" text-anchor="middle" font-family="Comic Neue" font-weight="bold" font-size="48"
              fill="#46362f">{number}</text>'''))
for name in "frogs owls ducks stars fish flowers apples snails butterflies mushrooms".split():
    speak(f"{name}.ogg", name)
speak("count.ogg", "Count the")
speak("words.ogg", "Tap the green button, and count with Pip!")
picture("door.png", svg(128, 128, '''
    <image href="../things/apple.png" x="2" y="44" width="72" height="72"/>
    <image href="../things/apple.png" x="54" y="44" width="72" height="72"/>
    <image href="1.png" x="14" y="8" width="44" height="44"/><image href="2.png" x="68" y="8" width="44" height="44"/>'''))
