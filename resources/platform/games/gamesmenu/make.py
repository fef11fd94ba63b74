"""The fan of games. A caption lies on its button and has the same size."""
from kit import *

PICTURES = "../../../../content/pictures/"
PIECE = '<path d="M-26-30h16a10 10 0 1 1 18 0h16v16a10 10 0 1 1 0 18v16h-50v-16a10 10 0 1 0 0-18Z" fill="#fff" stroke="none"/>'
CARD = '<rect x="-16" y="-22" width="32" height="44" rx="6" fill="{}" stroke-width="4" transform="translate({} -8) rotate({})"/>'
GAMES = {
    "countingGame": ("Count", "#e99a62", lettering("123", 0, 8, 46, "#fff")),
    "findItemInScene": ("Find it", "#7db4c4", '<circle cx="-5" cy="-14" r="18"/><path d="M9 0 24 15"/>'),
    "memoryGame": ("Pairs", "#8d90b4", CARD.format("#d9705a", -15, -12) + CARD.format("#f9d366", 15, 12)),
    "placementPuzzle": ("Shapes", "#6fae7c", '<path d="M-32 10-17-18-2 10Z" fill="#fff" stroke-width="5"/>'
                        '<circle cx="17" cy="-14" r="14" stroke-width="4" stroke-dasharray="4 7"/>'),
    "vocabularyPuzzle": ("Words", "#d9705a", lettering("abc", 0, 8, 46, "#fff")),
    "dressUpPuzzle": ("Dress up", "#c98bb0", '<path d="M-11-32-31-21-24-8-16-12V16H16V-12L24-8 31-21 11-32Q0-20-11-32Z" '
                      'fill="#fff" stroke-width="4"/>'),
    "memorizeAndPlace": ("Remember", "#4a6c96", '<path d="M-30-8Q0-40 30-8 0 24-30-8Z" stroke-width="6"/>'
                         '<circle cy="-8" r="6" fill="#fff"/>'),
    "paint": ("Paint", "#efb849", '<path d="M22-32-2-6" stroke-width="11"/>'
              '<path d="M-10-2c-14 0-8 14-20 18 16 6 30 0 28-10Z" fill="#d9705a" stroke-width="4"/>'),
    "jigsawPuzzle": ("Jigsaw", "#5b9a78", f'<g transform="translate(-2 0) scale(.8)">{PIECE}</g>'),
}
for game, (caption, colour, sign) in GAMES.items():
    picture(game + ".png", badge(165, colour, sign))
    picture(game + "Text.png", svg(165, 165, '<rect x="16" y="120" width="133" height="36" rx="18" fill="#fdfaf2"/>' +
                                   lettering(caption, 82, 146, 25)))

picture("menuOpen.png", badge(104, "#6fae7c", f'<g transform="translate(-3 8) scale(.9)">{PIECE}</g>'))
picture("homeButton.png", badge(104, "#e99a62", '<path d="M-28-2 0-27 28-2M-19-6V24H19V-6"/>'))
picture("BlockingView.png", svg(64, 48, '<rect width="64" height="48" fill="#1d2f4c" opacity=".5"/>'))
picture("MenuBackground.png", svg(1020, 510, '''
    <circle cx="510" r="412" fill="none" stroke="#fdf1d6" stroke-width="190"/>
    <g fill="none" stroke="#e99a62" stroke-width="4" stroke-dasharray="12 10">
        <circle cx="510" r="498"/><circle cx="510" r="326"/></g>'''))

NOTES = "C5", "E5", "G5", "A5", "C6"
save("menuOpenSound.mp3", mix(1.1, *((i * .11, pluck(note, .4, .6)) for i, note in enumerate(NOTES))))
save("menuCloseSound.mp3", mix(1.1, *((i * .11, pluck(note, .4, .6)) for i, note in enumerate(reversed(NOTES)))))
save("buttonClickSound.mp3", mix(.4, (0, pluck("G5", .6, .3)), (.07, pluck("C6", .6, .3))))
