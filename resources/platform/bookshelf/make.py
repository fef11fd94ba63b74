from kit import *

save("Xbutton.mp3", mix(.35, (0, blob(800, 380, .1)), (.05, pluck("E5", .4, .25))))
