from arcade_art import *

# The catching game plays these, too.
save("clock_1_sec.mp3", tick())
speak("winning_contest_ohh_yeah.mp3", "Oh yeah!")
