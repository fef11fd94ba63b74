from kit import *

picture("msgBoxBackground.png", svg(600, 380, '<image href="../../../../content/pictures/card.svg" width="600" height="380"/>'))
picture("msgBoxCloseButton.png", svg(72, 72, '<image href="../../../../content/pictures/close.svg" width="72" height="72"/>'))
picture("msgBoxBlockingView.png", svg(8, 8, '<rect width="8" height="8" fill="#16203f" opacity=".5"/>'))
for number, colour, pressed in (1, "#6fae7c", "#5b9a78"), (2, "#e99a62", "#c96a33"), (3, "#5f9fb5", "#4d7f92"):
    for name, fill, y in ("Button", colour, 1), ("ButtonSelected", pressed, 4):
        picture(f"msgBox{name}{number}.png", svg(175, 63, f'''
            <rect x="4" y="6" width="167" height="56" rx="28" fill="#2d4a5c" opacity=".25"/>
            <rect x="4" y="{y}" width="167" height="56" rx="28" fill="{fill}"/>'''))
save("msgBoxTapButton.mp3", mix(.4, (0, pluck("A5", .6, .35))))
