"""The pages in the strip."""
from kit import *

for page, ground, who in (("pip", "pond", "pip"), ("frogs", "lilies", "frog"), ("star", "pond-night", "star"),
                          ("bubbles", "sky", "bubble"), ("owl", "tree", "owl"), ("flight", "clouds", "owl-flying"),
                          ("home", "sky", "pip-asleep")):
    picture(page + ".png", svg(192, 144, f'''<clipPath id="c"><rect x="6" y="6" width="180" height="132" rx="12"/></clipPath>
        <rect width="192" height="144" rx="17" fill="#fdfaf2"/>
        <image href="../pictures/{ground}.png" width="192" height="144" clip-path="url(#c)"/>
        <image href="../pictures/{who}.png" x="54" y="24" width="104" height="104"/>
        {'<circle cx="34" cy="114" r="24" fill="#fdfaf2"/>' * (page != "pip")}'''))
