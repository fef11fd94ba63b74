from kit import *

picture("puzzleClose.png", svg(80, 80, '<image href="../../../../content/pictures/close.svg" width="80" height="80"/>'))
