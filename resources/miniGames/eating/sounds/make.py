from arcade_art import *

# The catching game plays these two, too.
save("clock_1_sec.mp3", tick())
speak("winning_contest_ohh_yeah.mp3", "Oh yeah!")

bite = mix(.2, (0, hiss(.12, .35, 25)), (0, thump(260, .1)))
for name, samples in {
        "general_button1": click(), "fill_up_bar": notes("C5 E5 G5", .06), "fireworks1": fireworks(), "bite": bite,
        "pick_up_hotdog": blob(300, 700), "chewing": mix(.6, (0, blob(210, 130, .2)), (.3, blob(170, 110, .2))),
        "win": notes("C5 E5 G5 C6 G5 C6", .11), "lose": notes("G4 E4 C4", .2)}.items():
    save(f"{name}.mp3", samples)
count_down_sounds([f"countdown_{number}.mp3" for number in (3, 2, 1)])
for occasion, texts in (("start", ("Dig in!", "Are you hungry?", "Eat them all!")), ("success", ("Yummy!", "Delicious!", "Keep going!"))):
    for number, text in enumerate(texts):
        speak(f"eating_narration_{occasion}_{number}.mp3", text)
