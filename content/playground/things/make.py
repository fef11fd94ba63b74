"""What the pages of counting, memory, finding and the puzzles share."""
from kit import *

EYE = '<circle cx="{0}" cy="{1}" r="9" fill="#fff"/><circle cx="{0}" cy="{1}" r="5" fill="#46362f"/>'
SMILE = '<path d="M{} {}c4 7 14 7 18 0" fill="none" stroke="#46362f" stroke-width="3.5" stroke-linecap="round"/>'
petals = "".join(f'<ellipse cy="-36" rx="19" ry="27" transform="rotate({60 * i})"/>' for i in range(6))
wing = '''<path d="M0-4C20-70 92-78 84-24 80 0 50 6 40 6 80 14 76 70 38 64 14 60 4 30 0 10Z" fill="#8d90b4"/>
          <circle cx="54" cy="-32" r="15" fill="#fdf1d6"/><circle cx="40" cy="38" r="11" fill="#f4a88c"/>'''
things = {
    "fish": f'''<path d="M40 0 86-40Q74 0 86 40ZM-20-40Q10-76 30-28Z" fill="#d9705a"/>
        <ellipse cx="-16" rx="70" ry="48" fill="#e99a62"/><path d="M-14 4Q18-6 20 24 0 28-14 4Z" fill="#d9705a"/>
        <path d="M-34-44Q-16 0-34 44" fill="none" stroke="#fdf1d6" stroke-width="6" stroke-linecap="round"/>
        {EYE.format(-56, -12)}{SMILE.format(-76, 14)}''',
    "flower": f'''<path d="M0 0V88" stroke="#5c9c6e" stroke-width="9" stroke-linecap="round"/>
        <path d="M0 78Q10 40 52 46 44 82 0 78ZM0 82Q-8 50-46 56-38 86 0 82Z" fill="#6fae7c"/>
        <g transform="translate(0 -24)"><g fill="#f4a88c">{petals}</g><circle r="27" fill="#f9d366"/>
        <g fill="#46362f"><circle cx="-10" cy="-5" r="4"/><circle cx="10" cy="-5" r="4"/></g>{SMILE.format(-9, 6)}</g>''',
    "apple": f'''<path d="M0-44Q0-68-12-80" fill="none" stroke="#8a6a4f" stroke-width="8" stroke-linecap="round"/>
        <path d="M2-56Q14-90 52-78 42-46 2-56Z" fill="#6fae7c"/>
        <path d="M0-42C50-72 88-30 72 24 60 70 28 90 0 78-28 90-60 70-72 24-88-30-50-72 0-42Z" fill="#d9584a"/>
        <path d="M-56-4Q-54-30-34-34" fill="none" stroke="#f4a88c" stroke-width="8" stroke-linecap="round"/>
        {EYE.format(-20, 10)}{EYE.format(20, 10)}{SMILE.format(-9, 32)}''',
    "snail": f'''<path d="M-66-8-76-46M-48-8-42-48" stroke="#e8c58c" stroke-width="7" stroke-linecap="round"/>
        <path d="M-84 10C-84-24-32-24-32 10V36H60Q80 50 88 66H-50Q-84 66-84 10Z" fill="#e8c58c"/>
        <circle cx="20" cy="2" r="52" fill="#b9784e"/>{EYE.format(-76, -48)}{EYE.format(-42, -50)}{SMILE.format(-68, 14)}
        <path d="M20 4a8 8 0 0 1 14 2 18 18 0 0 1-34 2 28 28 0 0 1 54-14" fill="none" stroke="#fdf1d6" stroke-width="6"
              stroke-linecap="round"/>''',
    "butterfly": f'''{wing}<g transform="scale(-1 1)">{wing}</g>
        <path d="M0-40Q-6-66-20-72M0-40Q6-66 20-72" fill="none" stroke="#46362f" stroke-width="4" stroke-linecap="round"/>
        <rect x="-9" y="-30" width="18" height="78" rx="9" fill="#6b5446"/><circle cy="-34" r="15" fill="#6b5446"/>
        <g fill="#fff"><circle cx="-6" cy="-36" r="3.5"/><circle cx="6" cy="-36" r="3.5"/></g>''',
    "mushroom": f'''<path d="M-30 0Q-46 82-20 82H20Q46 82 30 0Z" fill="#fdf1d6" stroke="#e8c58c" stroke-width="3"/>
        <path d="M-82 4C-82-100 82-100 82 4Q0 26-82 4Z" fill="#d9705a"/>
        <g fill="#fdfaf2"><circle cx="-44" cy="-22" r="13"/><circle cx="2" cy="-48" r="14"/><circle cx="46" cy="-16" r="11"/></g>
        <g fill="#46362f"><circle cx="-13" cy="40" r="4.5"/><circle cx="13" cy="40" r="4.5"/></g>{SMILE.format(-9, 52)}''',
}
for name, body in things.items():
    picture(f"{name}.png", svg(180, 180, f'<g transform="translate(90 90)">{body}</g>'))

THREAD = 'rx="21" fill="none" stroke="#e99a62" stroke-width="4" stroke-dasharray="12 10" stroke-linecap="round"'
picture("board.png", svg(920, 580, f'''
    <rect x="3" y="9" width="914" height="568" rx="30" fill="#16203f" opacity=".3"/>
    <rect x="3" y="3" width="914" height="568" rx="30" fill="#fdfaf2"/>
    <rect x="14" y="14" width="892" height="546" {THREAD}/>'''))
picture("deck.png", svg(205, 700, f'''<rect width="205" height="700" fill="#fdf1d6"/>
    <rect x="199" width="6" height="700" fill="#e8c58c"/><rect x="9" y="9" width="182" height="682" {THREAD}/>'''))

round_button("play.png", "#5c9c6e", '<path d="M-13-22 24 0-13 22Z" fill="#fff"/>')
picture("close.png", svg(84, 84, '<image href="../../pictures/close.svg" width="84" height="84"/>'))

sparks = dict(angleVar=180, startSize=44, endSize=12, startColor="1,1,1,1", endColor="1,1,1,0")
picture("spark.png", svg(48, 48, '<image href="../../pictures/twinkle.svg" width="48" height="48"/>'))
particles("sparks.plist", "spark.png", duration=.1, totalCount=24, emissionRate=300, life=.9, speed=200, speedVar=60,
          **sparks)
particles("tail.plist", "spark.png", duration=-1, totalCount=30, emissionRate=40, life=.6, speed=40, **sparks)

for name in *things, "frog", "owl", "duck", "star", "sun":
    speak(f"{name}.ogg", f"{name}!")
for name, words in ("good", "Very good!"), ("great", "Great!"), ("again", "Look again!"):
    speak(f"{name}.ogg", words)
save("open.ogg", mix(.8, *((i * .07, pluck(note, .5, .5)) for i, note in enumerate(("G4", "C5", "E5", "G5")))))
save("oops.ogg", blob(420, 240, .25), "gain", "-n", "-12")
