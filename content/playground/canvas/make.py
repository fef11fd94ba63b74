from kit import *

rays = "".join(f'<path d="M-15-62 0-98 15-62Z" transform="rotate({turn})"/>' for turn in range(0, 360, 36))
pip = '''<path d="M62 150C48 132 40 118 46 112 56 106 78 122 92 134Z"/><ellipse cx="132" cy="160" rx="68" ry="52"/>
    <path d="M92 150c18-16 52-14 62 4 4 22-28 36-50 26-10-6-16-18-12-30Z"/>
    <path d="M172 44c-8-16-2-26 4-32 2 8 4 12 2 18 6-8 12-10 18-10-2 10-8 18-12 24Z"/><circle cx="180" cy="88" r="47"/>
    <path d="M216 84c18-4 32 0 40 8-8 12-28 18-44 12Z"/><circle cx="196" cy="78" r="6" fill="#000"/>
    <circle cx="184" cy="100" r="8"/><path d="M146 128c-10 14-26 24-44 28l6 16c22-4 42-16 54-34Z"/>
    <path d="M138 112c18 18 50 24 74 14 4 6 4 12 0 18-26 12-62 6-82-16 0-8 2-12 8-16Z"/>
    <path d="M150 150 222 196 78 196Z"/><path d="M8 176 78 196H222L292 176 236 262H64Z"/>
    <path d="M78 196 64 262M222 196 236 262M70 234H230" fill="none"/>'''
frog = '''<path d="M120 152 214 128C244 152 200 190 120 190 40 190-6 160 22 138 44 120 110 114 176 122Z"/>
    <path d="M58 142C36 132 40 104 66 102 60 124 78 138 92 146ZM182 142C204 132 200 104 174 102 180 124 162 138 148 146Z"/>
    <ellipse cx="120" cy="106" rx="62" ry="50"/><ellipse cx="120" cy="131" rx="38" ry="21"/>
    <circle cx="88" cy="54" r="24"/><circle cx="152" cy="54" r="24"/><circle cx="88" cy="52" r="15"/>
    <circle cx="152" cy="52" r="15"/><circle cx="91" cy="54" r="5" fill="#000"/><circle cx="149" cy="54" r="5" fill="#000"/>
    <path d="M92 88C104 102 136 102 148 88" fill="none"/>
    <ellipse cx="90" cy="152" rx="20" ry="9"/><ellipse cx="150" cy="152" rx="20" ry="9"/>'''
outlines("pond.png", 1024, 768, f'''
    <g transform="translate(770 120)">{rays}<circle r="52"/></g>
    <path d="M190 150a34 34 0 0 1 18-62 52 52 0 0 1 98-10 38 38 0 0 1 30 72Z"/>
    <path d="M-9 330C120 220 260 240 420 330S800 220 1033 320V777H-9Z"/>
    <path d="M760 350V295H850V350Z"/><path d="M746 297 805 250 864 297Z"/><path d="M792 350V317H818V350Z"/>
    <path d="M-9 380C200 360 700 400 1033 372V777H-9Z"/>
    <g transform="translate(110 170) scale(1.600)" stroke-width="2.500">{pip}</g>
    <g transform="translate(610 400) scale(1.150)" stroke-width="3.500">{frog}</g>
    <path d="M40 560q15-12 30 0t30 0M70 615q15-12 30 0t30 0M540 620q15-12 30 0t30 0" fill="none"/>''')

picture("brush.png", svg(22, 22, '<circle cx="11" cy="11" r="10.500" fill="#fff"/>'))
picture("table.png", svg(1024, 768, '''<path d="M0 658H910V0H1024V768H0Z" fill="#fdf1d6"/>
    <path d="M0 667H919V0" fill="none" stroke="#e99a62" stroke-width="3" stroke-dasharray="10 8"/>'''))

# A blob of paint is white, and the page gives it its colour.
BLOB = "M40 6C58 2 76 16 74 36 80 56 62 78 42 73 20 80 2 60 7 40 2 20 22 3 40 6Z"
SHINE = '<path d="M20 32q3-12 16-14" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".7"/>'
picture("blob.png", svg(80, 80, f'<path d="{BLOB}" fill="#fff" stroke="#ccc" stroke-width="3"/>'))
stripes = "".join(f'<rect x="{i * 14}" width="15" height="80" fill="{colour}"/>' for i, colour in
                  enumerate(("#d9705a", "#e99a62", "#f9d366", "#8ac866", "#7db4c4", "#8d90b4")))
picture("rainbow.png", svg(80, 80, f'<clipPath id="c"><path d="{BLOB}"/></clipPath><g clip-path="url(#c)">{stripes}</g>{SHINE}'))
picture("eraser.png", svg(80, 80, '''<g transform="rotate(-35 40 40)"><rect x="8" y="24" width="64" height="32" rx="8" fill="#f4a88c"/>
    <path d="M34 24H64a8 8 0 0 1 8 8v16a8 8 0 0 1-8 8H34Z" fill="#7db4c4"/></g>'''))

round_button("draw.png", "#6fae7c", '<path d="M24-26 0 2" stroke-width="11"/><path d="M-8 8c-14 0-8 14-20 17 16 7 30 0 27-11Z" fill="#fff" stroke-width="4"/>')
round_button("fill.png", "#7db4c4", '<path d="M-6-26 20 0-4 24-30-2Z"/><path d="M-26 0H18L-4 22Z" fill="#fff"/><path d="M28 12q9 14 0 15-9-1 0-15Z" fill="#fff" stroke-width="3"/>')
round_button("zoom.png", "#8d90b4", '<circle cx="-6" cy="-6" r="19"/><path d="M9 9 25 25" stroke-width="11"/>')
picture("chosen.png", svg(112, 112, '<circle cx="56" cy="56" r="54" fill="#f9d366"/>'))
picture("spark.png", svg(24, 24, '<image href="../../pictures/twinkle.svg" width="24" height="24"/>'))
picture("door.png", svg(128, 128, f'''
    <path d="M62 14C104 10 126 44 120 72 114 96 92 80 84 92 78 104 88 118 60 116 24 114 4 88 8 60 12 34 34 17 62 14Z" fill="#e9c48f"/>
    <circle cx="58" cy="92" r="10" fill="#fdf1d6"/><circle cx="30" cy="72" r="11" fill="#d9705a"/><circle cx="40" cy="42" r="11" fill="#f9d366"/>
    <circle cx="70" cy="33" r="11" fill="#6fae7c"/><circle cx="98" cy="54" r="11" fill="#7db4c4"/>'''))

save("in.ogg", blob(300, 900, .4))
save("out.ogg", blob(900, 300, .4))
