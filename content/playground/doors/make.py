from kit import *

for number, colour in enumerate(("#d9705a", "#e99a62", "#efb849", "#6fae7c", "#7db4c4", "#8d90b4")):
    picture(f"doorway{number}.png", svg(180, 200, f'''
        <ellipse cx="90" cy="190" rx="86" ry="9" fill="#2d4a5c" opacity=".2"/>
        <path d="M8 188V88a82 82 0 0 1 164 0v100Z" fill="{colour}"/>
        <path d="M14 186V88a76 76 0 0 1 152 0v98" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="3"
              stroke-dasharray="9 8" stroke-linecap="round"/>
        <path d="M21 188V88a69 69 0 0 1 138 0v100Z" fill="#fdf1d6"/>
        <rect x="2" y="181" width="176" height="11" rx="5" fill="#8a6a4f"/>'''))

chance = random.Random(5)
flowers = "".join(f'<circle cx="{chance.randrange(1024)}" cy="{chance.randrange(170, 768)}" r="{chance.choice((3, 4, 5))}" '
                  f'fill="{chance.choice(("#fdfaf2", "#f9d366", "#f4a88c"))}"/>' for _ in range(90))
picture("meadow.png", svg(1024, 768, f'''
    <rect width="1024" height="768" fill="#bfe3ee"/>
    <image href="../../pictures/sun.svg" x="900" y="-50" width="170" height="170"/>
    <image href="../../pictures/cloud.svg" x="170" y="6" width="140" height="67"/>
    <path d="M0 110C200 50 380 130 560 90S880 60 1024 120V768H0Z" fill="#c4dfc0"/>
    <path d="M0 190C240 120 420 200 640 160S920 150 1024 180V768H0Z" fill="#a3cf9d"/>
    <path d="M0 470C260 400 520 500 760 450S960 440 1024 460V768H0Z" fill="#94c690"/>
    <path d="M0 660C300 620 700 690 1024 640V768H0Z" fill="#86bd84"/>{flowers}'''))
