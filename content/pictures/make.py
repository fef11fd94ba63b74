from kit import *

picture("pond-night.png", open("pond.svg").read(), style="night.css")
