from kit import *

save("select_draw.mp3", mix(.4, (0, blob(420, 700, .07)), (.05, pluck("A5", ring=.3))))
