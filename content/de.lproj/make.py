from kit import *

picture("pictures/title.png", open("../pictures/title.svg").read().replace("and the Little Star", "und das Sternchen"))
